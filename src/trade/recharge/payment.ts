import { Config } from '../../defs/config';
import { LOGIN_TYPE } from '../../defs/login-type';
import { boundLater } from '../../engine/bind';
import { onShowTip } from '../../ui/alert';
import { cleanNumber, PRODUCTS_KIND, type Product, type RechargeOffer } from './products';

/** Functions that the script of a distribution channel may define. */
type ChannelFunction = 'OxvendPay' | 'OxvendH5Pay' | 'lumagatepay' | 'callpayforzz' | 'callpaylistforzz';

/** An order, as the host of the game expects it. */
export interface Purchase {
  readonly count: number;
  readonly productName: string;
  readonly exchangeRate: number;
  readonly money: number;
}

/** The payment services of this installation. A function returns false if its service isn't available. */
export const payment = boundLater('payment', {
  /** Calls a function that the distribution channel of this installation may have provided. */
  callChannel: (_name: ChannelFunction, ..._args: (string | number)[]): boolean => false,
  payWithHostSdk: (_purchase: Purchase): boolean => false,
  payWithHostApp: (_purchase: Purchase): boolean => false,
  /** Hands an order of the payment panel to the host app. */
  gotopay: (_order: string): boolean => false,
  /** Whether the host app has a pay list of its own. */
  hasAppPayList: (): boolean => false,
  /** Requests the pay list of the host app. */
  requestpaylist(_query: string) {},
});

export const showUnavailable = () => onShowTip('当前环境暂不支持充值。');

/** Reports a purchase as failed if no payment service has taken it. */
export function reportUnlessAccepted(isAccepted: boolean) {
  if (!isAccepted) showUnavailable();
}

/** Value of `cur_game_type` for a kind of login with which nothing can be bought. */
const LOGIN_WITHOUT_PAYMENT = 5;
/** `OxvendH5Pay` counts in hundredths. */
const CENTS_PER_UNIT = 100;

/**
 * Hands a purchase to the payment service that belongs to the kind of login. Returns false if the player must choose a
 * service first.
 */
export function openPay({ productNum: count, payMoney: money }: Product, { name, rate }: RechargeOffer): boolean {
  const purchase = { count, productName: name, exchangeRate: rate, money };
  switch (Config.cur_game_type) {
    // Here the player chooses a service.
    case LOGIN_TYPE.account:
      return false;
    // Two distribution channels take the money themselves.
    case LOGIN_TYPE.oxvend:
      reportUnlessAccepted(payment.callChannel('OxvendPay', money, name, rate, count));
      break;
    case LOGIN_TYPE.oxvendH5:
      reportUnlessAccepted(payment.callChannel('OxvendH5Pay', cleanNumber(CENTS_PER_UNIT * count), name));
      break;
    case LOGIN_WITHOUT_PAYMENT:
      break;
    // After a login through the host, the host takes the money.
    case LOGIN_TYPE.host:
      reportUnlessAccepted(payment.payWithHostApp(purchase) || payment.payWithHostSdk(purchase));
      break;
    // All other logins belong to a channel aggregator.
    default: {
      const { playerID, g_RoleName, g_levelForCaiji } = Config;
      reportUnlessAccepted(
        payment.callChannel('lumagatepay', playerID, g_RoleName, g_levelForCaiji, money, count, name),
      );
    }
  }
  return true;
}

/** The numbers of the payment services. */
export const PAY_SERVICE = { weChat: 2001, alipay: 1001 } as const;

/**
 * Pays with the service that the player has chosen. The host app gets an order if the server has sent a `payAddress` for
 * it. Otherwise the script of the distribution channel takes the payment.
 */
export function payWithService(
  serviceCode: number,
  { productNum, payMoney }: Product,
  offerKind: string,
  payAddress: string,
) {
  if (!Config.cur_use_app || !payAddress) {
    // The channel only sells what the server has listed.
    if (offerKind === PRODUCTS_KIND)
      reportUnlessAccepted(payment.callChannel('callpayforzz', `${productNum}`, serviceCode));
    return;
  }
  const areaId = /a=(.*?)(?:&|a=|$)/.exec(payAddress)?.[1];
  const { Charge_Value: chargeFile } = Config;
  // The second line of this configuration file is the address that takes orders.
  const url = chargeFile.split('\r\n')[1];
  // After any other login, the player can't choose a service.
  if (Config.cur_game_type !== LOGIN_TYPE.account || areaId === undefined || url === undefined) return;
  const order = { areaid: areaId, uid: Config.dataFromRoleScene.uid, yuanbao: `${productNum}`, money: `${payMoney}` };
  reportUnlessAccepted(payment.gotopay(JSON.stringify({ ...order, type: serviceCode, url })));
}
