import { Config } from '../../defs/config';
import { platform } from '../native/platform';
import { external, notProvided } from './external';
import { GameSdk } from './game-sdk';
import { NativeMsgHandle } from './native-msg-handle';
import type { Purchase } from './reports';

type PaymentHook = 'OxvendPay' | 'OxvendH5Pay' | 'lumagatepay' | 'callpayforzz' | 'callpaylistforzz';

/** Pays if the host is there. Returns whether it is. */
function payIfAvailable(isAvailable: boolean, pay: () => void): boolean {
  if (isAvailable) pay();
  return isAvailable;
}

/** The ways to pay through a host. */
export const hostPayment = {
  callChannel: (hook: PaymentHook, ...values: (string | number)[]) =>
    payIfAvailable(external[hook] !== notProvided, () => external[hook](...values)),
  payWithHostSdk: (purchase: Purchase) => payIfAvailable(GameSdk.hasHost, () => external.openPayInRuMok(purchase)),
  payWithHostApp: (purchase: Purchase) =>
    payIfAvailable(platform.native !== null, () => NativeMsgHandle.openPay(purchase)),
  gotopay: (order: string) => payIfAvailable(platform.native !== null, () => NativeMsgHandle.gotopay(order)),
  hasAppPayList: () => Config.cur_use_app && (platform.native !== null || external.requestpaylist !== notProvided),
  requestpaylist: (query: string) => external.requestpaylist(query),
};
