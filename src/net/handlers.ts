import { Config } from '../defs/config';
import { SM } from '../defs/ids';
import { clock } from '../engine/time/clock';
import type { Handlers } from './dispatcher';
import { gameSocket } from './game-gate';
import { netHost, showRestartNotice } from './host';
import { reLogin } from './relogin';

/** Reasons that end the session for good; after any other the client logs in again by itself. */
const FINAL_REASONS = new Set([1, 2, 3]);

/** Messages of the game gate about the session itself. */
export const sessionHandlers: Handlers = {
  [SM.SERVERCLOSE]: ({ record: reason, body: explanation }) => {
    gameSocket.activeClose();
    if (FINAL_REASONS.has(reason)) {
      netHost.closeSessionWindows();
      showRestartNotice(explanation || '连接已中断,点击【确定】进行重连');
    } else if (Config.isForeground) reLogin();
    else Config.readyRelogin = true;
  },

  [SM.SERVERUNIXTIME]: (message) => {
    const time = Number.parseInt(message.body, 10);
    if (!Number.isFinite(time)) return;
    Config.g_serverRunixTime = time;
    Config.serverTimeArrivedAt = clock.now();
  },
};
