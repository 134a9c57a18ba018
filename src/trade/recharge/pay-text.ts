import { Config } from '../../defs/config';
import { netHost } from '../../net/host';
import { isStillWanted } from '../../ui/opening';
import { payment, tellUnavailable, tellUnlessTaken } from './payment';
import { RechargeWin } from './recharge-win';

/** In the alternate set, recharging is a tab of the shop. */
const windowName = () => (Config.isAlt ? 'ShopWin' : 'RechargeWin');
const rechargeWindow = () => Config.MainScene?.instanceOfMem(windowName())?.get(RechargeWin);

/** Opens the recharge window for a product text, or closes it. */
export function onClickRecharge(text: string) {
  if (rechargeWindow()) Config.MainScene?.closeWindow(windowName());
  else if (isStillWanted(windowName())) Config.MainScene?.open(windowName())?.get(RechargeWin)?.update2Money(text);
}

/** The text as a URL. Null for anything but a web page, because a "javascript:" URL would run code. */
function webAddress(text: string): string | null {
  try {
    const url = new URL(text.trim(), globalThis.location?.href);
    return ['http:', 'https:'].includes(url.protocol) ? url.href : null;
  } catch {
    return null;
  }
}

/** Shows the payment page in the frame that the page around the game provides. */
function showPayFrame(text: string) {
  const account = encodeURIComponent(Config.dataFromRoleScene.uid);
  const hasKind = text[1] === '|';
  const page = hasKind ? (text.split('|')[1] ?? '') : text;
  const address = webAddress(page.replaceAll('%account', account));
  const place = globalThis.document?.getElementById('div_cz');
  const frame = globalThis.document?.getElementById('chongzhi');
  if (!address || !place || !(frame instanceof HTMLIFrameElement)) return tellUnavailable();
  Object.assign(place.style, {
    display: 'block',
    left: `${innerWidth / 2 - 249}px`,
    top: `${innerHeight / 2 - 172}px`,
  });
  frame.src = address;
}

/** Requests the pay list of the host app. An open recharge window keeps the text as its pay address; else one opens. */
function keepAddress(text: string) {
  const areas = [...text.matchAll(/a=\d+/g)];
  if (areas.length === 0) return;
  const areasInside = areas.filter(({ 0: part, index }) => index > 0 && index + part.length < text.length);
  const area = areasInside.at(-1)?.[0] ?? text;
  payment.requestpaylist(`${area}&b=${(Config.MsgFromLogin[3] ?? '').toLowerCase()}`);
  const openWindow = rechargeWindow();
  if (openWindow) openWindow.weburl = text;
  else onClickRecharge(text);
}

function openWebPage(text: string) {
  const address = webAddress(text);
  if (!address) return;
  if (netHost.hasApp()) netHost.openWebPage(address);
  else globalThis.open?.(address, '_blank', 'noopener,noreferrer');
}

function showProducts(text: string) {
  const openWindow = rechargeWindow();
  if (openWindow) openWindow.update2Money(text);
  else onClickRecharge(text);
}

/** Handles the server's answer when the player wants to pay: a URL, the products, or the address for the host app. */
export function getMoneyPay(text: string) {
  if (!text) return;
  const [kind = '', detail] = text.split('|');
  if (detail === undefined) openWebPage(text);
  else if (kind === '2') tellUnlessTaken(payment.channel('callpaylistforzz', detail.split('id=')[1] ?? ''));
  else if (kind === '3') showProducts(text);
  else if (payment.hasPayList()) keepAddress(text);
  else showPayFrame(text);
}
