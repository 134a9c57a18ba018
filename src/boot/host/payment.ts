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
  /** Calls a payment function that a distribution channel may have put in the place of ours. */
  callChannel: (hook: PaymentHook, ...values: (string | number)[]) =>
    payIfAvailable(external[hook] !== notProvided, () => external[hook](...values)),
  payWithHostSdk: (purchase: Purchase) => payIfAvailable(GameSdk.hasHost, () => external.openPayInRuMok(purchase)),
  payWithHostApp: (purchase: Purchase) =>
    payIfAvailable(platform.native !== null, () => NativeMsgHandle.openPay(purchase)),
  /** Hands an order of the payment panel to the application. */
  gotopay: (order: string) => payIfAvailable(platform.native !== null, () => NativeMsgHandle.gotopay(order)),
  /** Whether the application has a list of its own of what the player can buy. */
  hasAppPayList: () => Config.cur_use_app && (platform.native !== null || external.requestpaylist !== notProvided),
  requestpaylist: (query: string) => external.requestpaylist(query),
};
