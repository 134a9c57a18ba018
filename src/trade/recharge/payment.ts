import { Config } from '../../defs/config';
import { asks } from '../../engine/bind';
import { onShowTip } from '../../ui/alert';
import type { Offer, Product } from './products';

type Hook = 'OxvendPay' | 'OxvendH5Pay' | 'lumagatepay' | 'callpayforzz' | 'callpaylistforzz';

/** What a host of the game takes as an order. */
export interface Purchase {
  readonly count: number;
  readonly productName: string;
  readonly exchangeRate: number;
  readonly money: number;
}

/** The way to those who take money. False: nobody does. */
export const payment = asks('payment', {
  /** A hook that the channel of this installation may have put in place. */
  channel: (_hook: Hook, ..._values: (string | number)[]): boolean => false,
  hostSdk: (_purchase: Purchase): boolean => false,
  hostApp: (_purchase: Purchase): boolean => false,
  /** An order of the payment panel, for the application around the page. */
  gotopay: (_order: string): boolean => false,
  /** The application around the page has a pay list of its own. */
  hasPayList: (): boolean => false,
  requestpaylist(_query: string) {},
});

/** What cannot be bought is never taken for bought. */
export function tellUnless(isTaken: boolean) {
  if (!isTaken) onShowTip('当前环境暂不支持充值。');
}

/** In cents. */
const CENTS = 100;

/** Hands a purchase to whoever takes the money in this installation. False: the player chooses how he pays. */
export function openPay({ productNum: count, payMoney: money }: Product, { name, rate }: Offer): boolean {
  const purchase = { count, productName: name, exchangeRate: rate, money };
  switch (Config.cur_game_type) {
    case 0:
      return false;
    case 3:
      tellUnless(payment.channel('OxvendPay', money, name, rate, count));
      break;
    case 4:
      tellUnless(payment.channel('OxvendH5Pay', CENTS * count, name));
      break;
    case 5:
      break;
    case 7:
      tellUnless(payment.hostApp(purchase) || payment.hostSdk(purchase));
      break;
    default: {
      const { playerID, g_RoleName, g_levelForCaiji } = Config;
      tellUnless(payment.channel('lumagatepay', playerID, g_RoleName, g_levelForCaiji, money, count, name));
    }
  }
  return true;
}

/** By the numbers that the services have. */
export const PAY = { weChat: 2001, alipay: 1001 } as const;

/** The player has chosen how he pays. `address` is the pay address that the server has named. */
export function payBy(code: number, { productNum, payMoney }: Product, kind: string, address: string) {
  if (!Config.cur_use_app || !address) {
    if (kind === '3') tellUnless(payment.channel('callpayforzz', `${productNum}`, code));
    return;
  }
  const area = /a=(.*?)(?:&|a=|$)/.exec(address)?.[1];
  const url = Config.Charge_Value.split('\r\n')[1];
  if (Config.cur_game_type !== 0 || area === undefined || url === undefined) return;
  const order = { areaid: area, uid: Config.dataFromRoleScene.uid, yuanbao: `${productNum}`, money: `${payMoney}` };
  tellUnless(payment.gotopay(JSON.stringify({ ...order, type: code, url })));
}
