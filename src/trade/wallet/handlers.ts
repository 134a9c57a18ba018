import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { send } from '../../net/send';
import { onShowTip } from '../../ui/alert';
import { isStillWanted } from '../../ui/opening';
import { ORE_TO_TOKENS, TOKENS_TO_DIAMONDS } from './exchange';
import { sendKxnInfo } from './requests';

/** Results of an exchange. */
const EXCHANGE_DONE = 1;
const EXCHANGE_FAILED = 2;

/** Creates a handler that shows the result of an exchange. `kind` tells what the player has exchanged. */
const exchangeHandler =
  (kind: number, successText: string, failureText: string) =>
  ({ record: code, body: result }: Message<string>) => {
    if (code === EXCHANGE_FAILED) onShowTip(failureText);
    if (code !== EXCHANGE_DONE) return;
    onShowTip(`${successText}，请等待砂贝钱包通信完成后查看账户！`);
    EventMgr.raiseEvent('UPDATE_KXNINFO', [result, kind]);
  };

/** Messages about the wallet, in which players exchange ore for tokens, and tokens for diamonds. */
export const walletHandlers: Handlers = {
  [SM.OPENCRISTALFORM]: () => {
    if (!isStillWanted('CrystalBg')) return;
    Config.MainScene?.open('CrystalBg');
    send(sendKxnInfo());
  },
  [SM.CRISTALINFO]: ({ body: info }) => {
    Config.g_crystalInfo = info;
    EventMgr.raiseEvent('UPDATE_CRYSTAL', [info]);
  },
  [SM.BUYCRISTAL]: exchangeHandler(ORE_TO_TOKENS, '冶炼砂贝成功', '冶炼砂贝失败！'),
  [SM.SELLCRISTAL]: exchangeHandler(TOKENS_TO_DIAMONDS, '兑换金刚石成功', '兑换金刚石失败！'),
};
