import { Config } from '../../defs/config';
import { platform } from '../native/platform';
import { external, notProvided } from './external';
import { GameSdk } from './game-sdk';
import { NativeMsgHandle } from './native-msg-handle';
import type { Purchase } from './reports';

type Hook = 'OxvendPay' | 'OxvendH5Pay' | 'lumagatepay' | 'callpayforzz' | 'callpaylistforzz';

/** Pays if the host is there. Returns whether it is. */
function payIf(isThere: boolean, pay: () => void): boolean {
  if (isThere) pay();
  return isThere;
}

/** The ways to pay through a host. */
export const hostPayment = {
  channel: (hook: Hook, ...values: (string | number)[]) =>
    payIf(external[hook] !== notProvided, () => external[hook](...values)),
  hostSdk: (purchase: Purchase) => payIf(GameSdk.isThere, () => external.openPayInRuMok(purchase)),
  hostApp: (purchase: Purchase) => payIf(platform.native !== null, () => NativeMsgHandle.openPay(purchase)),
  gotopay: (order: string) => payIf(platform.native !== null, () => NativeMsgHandle.gotopay(order)),
  hasPayList: () => Config.cur_use_app && (platform.native !== null || external.requestpaylist !== notProvided),
  requestpaylist: (query: string) => external.requestpaylist(query),
};
