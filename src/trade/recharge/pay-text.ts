import { Config } from '../../defs/config';
import { netHost } from '../../net/host';
import { isStillWanted } from '../../ui/opening';
import { payment, reportUnlessAccepted, showUnavailable } from './payment';
import { PRODUCTS_KIND } from './products';
import { RechargeWin } from './recharge-win';

/** Kind of a pay text for the pay list of the distribution channel. */
const CHANNEL_LIST_KIND = '2';

/** Half the size of the payment frame, in pixels. */
const HALF_FRAME_WIDTH = 249;
const HALF_FRAME_HEIGHT = 172;

/** In the alternate set, recharging is a tab of the shop. */
const rechargeWindowName = () => (Config.isAlt ? 'ShopWin' : 'RechargeWin');
const findRechargeWindow = () => Config.MainScene?.instanceOfMem(rechargeWindowName())?.getComponent(RechargeWin);

/** Opens the recharge window with the products that the server's text lists, or closes it. */
export function onClickRecharge(text: string) {
  if (findRechargeWindow()) Config.MainScene?.closeWindow(rechargeWindowName());
  // It stays closed if the player has closed it while the text was on its way.
  else if (isStillWanted(rechargeWindowName()))
    Config.MainScene?.open(rechargeWindowName())?.getComponent(RechargeWin)?.update2Money(text);
}

/** Reads a text as a URL. Null for anything but a web page, because a "javascript:" URL would run code. */
function toWebUrl(text: string): string | null {
  try {
    const url = new URL(text.trim(), globalThis.location?.href);
    return ['http:', 'https:'].includes(url.protocol) ? url.href : null;
  } catch {
    return null;
  }
}

/** Shows the payment page in the frame that the page around the game provides. `text` is its URL or "kind|URL". */
function showPayFrame(text: string) {
  const account = encodeURIComponent(Config.dataFromRoleScene.uid);
  const hasKind = text[1] === '|';
  const pageUrl = hasKind ? (text.split('|')[1] ?? '') : text;
  const url = toWebUrl(pageUrl.replaceAll('%account', account));
  const container = globalThis.document?.getElementById('div_cz');
  const frame = globalThis.document?.getElementById('chongzhi');
  if (!url || !container || !(frame instanceof HTMLIFrameElement)) return showUnavailable();
  Object.assign(container.style, {
    display: 'block',
    left: `${innerWidth / 2 - HALF_FRAME_WIDTH}px`,
    top: `${innerHeight / 2 - HALF_FRAME_HEIGHT}px`,
  });
  frame.src = url;
}

/**
 * Requests the pay list of the host app for the game server that the text names, such as "a=12". An open recharge
 * window keeps the text as its pay address; else one opens.
 */
function requestAppPayList(text: string) {
  const areaParts = [...text.matchAll(/a=\d+/g)];
  if (areaParts.length === 0) return;
  // An area at the very beginning or end of the text does not count.
  const innerAreaParts = areaParts.filter(({ 0: part, index }) => index > 0 && index + part.length < text.length);
  const areaQuery = innerAreaParts.at(-1)?.[0] ?? text;
  const [, , , account = ''] = Config.MsgFromLogin;
  payment.requestpaylist(`${areaQuery}&b=${account.toLowerCase()}`);
  const shownWindow = findRechargeWindow();
  if (shownWindow) shownWindow.weburl = text;
  else onClickRecharge(text);
}

function openWebPage(text: string) {
  const url = toWebUrl(text);
  if (!url) return;
  if (netHost.hasHostApp()) netHost.openWebPage(url);
  else globalThis.open?.(url, '_blank', 'noopener,noreferrer');
}

/** Shows in the recharge window what can be bought for real money. The server's text lists it. */
function showProducts(text: string) {
  const shownWindow = findRechargeWindow();
  if (shownWindow) shownWindow.update2Money(text);
  else onClickRecharge(text);
}

/**
 * Handles the server's answer when the player wants to pay real money: a web page, the products to choose from, or an
 * address for payments, which the host app takes if it can, and else a frame of the page.
 */
export function getMoneyPay(text: string) {
  if (!text) return;
  const [kind = '', detail] = text.split('|');
  if (detail === undefined) openWebPage(text);
  else if (kind === CHANNEL_LIST_KIND)
    reportUnlessAccepted(payment.callChannel('callpaylistforzz', detail.split('id=')[1] ?? ''));
  else if (kind === PRODUCTS_KIND) showProducts(text);
  else if (payment.hasAppPayList()) requestAppPayList(text);
  else showPayFrame(text);
}
