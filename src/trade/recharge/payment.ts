import { Config } from '../../defs/config';
import { boundLater } from '../../engine/bind';
import { onShowTip } from '../../ui/alert';
import type { Offer, Product } from './products';

type Hook = 'OxvendPay' | 'OxvendH5Pay' | 'lumagatepay' | 'callpayforzz' | 'callpaylistforzz';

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
  channel: (_hook: Hook, ..._values: (string | number)[]): boolean => false,
  hostSdk: (_purchase: Purchase): boolean => false,
  hostApp: (_purchase: Purchase): boolean => false,
  /** Hands an order of the payment panel to the host app. */
  gotopay: (_order: string): boolean => false,
  /** Whether the host app has a pay list of its own. */
  hasPayList: (): boolean => false,
  requestpaylist(_query: string) {},
});

export const tellUnavailable = () => onShowTip('当前环境暂不支持充值。');

/** Reports a purchase as failed if no payment service has taken it. */
export function tellUnlessTaken(isTaken: boolean) {
  if (!isTaken) tellUnavailable();
}

/** `OxvendH5Pay` counts in hundredths. */
const CENTS = 100;

/** Hands a purchase to the payment service. Returns false if the player must choose a service first. */
export function openPay({ productNum: count, payMoney: money }: Product, { name, rate }: Offer): boolean {
  const purchase = { count, productName: name, exchangeRate: rate, money };
  switch (Config.cur_game_type) {
    case 0:
      return false;
    case 3:
      tellUnlessTaken(payment.channel('OxvendPay', money, name, rate, count));
      break;
    case 4:
      tellUnlessTaken(payment.channel('OxvendH5Pay', CENTS * count, name));
      break;
    case 5:
      break;
    case 7:
      tellUnlessTaken(payment.hostApp(purchase) || payment.hostSdk(purchase));
      break;
    default: {
      const { playerID, g_RoleName, g_levelForCaiji } = Config;
      tellUnlessTaken(payment.channel('lumagatepay', playerID, g_RoleName, g_levelForCaiji, money, count, name));
    }
  }
  return true;
}

/** The numbers of the payment services. */
export const PAY = { weChat: 2001, alipay: 1001 } as const;

/** Pays with the service that the player has chosen. `address` is the pay address from the server. */
export function payBy(code: number, { productNum, payMoney }: Product, kind: string, address: string) {
  if (!Config.cur_use_app || !address) {
    if (kind === '3') tellUnlessTaken(payment.channel('callpayforzz', `${productNum}`, code));
    return;
  }
  const area = /a=(.*?)(?:&|a=|$)/.exec(address)?.[1];
  const url = Config.Charge_Value.split('\r\n')[1];
  if (Config.cur_game_type !== 0 || area === undefined || url === undefined) return;
  const order = { areaid: area, uid: Config.dataFromRoleScene.uid, yuanbao: `${productNum}`, money: `${payMoney}` };
  tellUnlessTaken(payment.gotopay(JSON.stringify({ ...order, type: code, url })));
}
