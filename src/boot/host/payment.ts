import { Config } from '../../defs/config';
import { platform } from '../native/platform';
import { external, unserved } from './external';
import { GameSdk } from './game-sdk';
import { NativeMsgHandle } from './native-msg-handle';
import type { Purchase } from './reports';

type Hook = 'OxvendPay' | 'OxvendH5Pay' | 'lumagatepay' | 'callpayforzz' | 'callpaylistforzz';

/** Pays if the host is there. Returns whether it is. */
function through(host: unknown, pay: () => void): boolean {
  if (host) pay();
  return Boolean(host);
}

/** The ways to pay through a host. */
export const hostPayment = {
  channel: (hook: Hook, ...values: (string | number)[]) =>
    through(external[hook] !== unserved, () => external[hook](...values)),
  hostSdk: (purchase: Purchase) => through(GameSdk.isThere, () => external.openPayInRuMok(purchase)),
  hostApp: (purchase: Purchase) => through(platform.native, () => NativeMsgHandle.openPay(purchase)),
  gotopay: (order: string) => through(platform.native, () => NativeMsgHandle.gotopay(order)),
  hasPayList: () => Config.cur_use_app && (platform.native !== null || external.requestpaylist !== unserved),
  requestpaylist: (query: string) => external.requestpaylist(query),
};
