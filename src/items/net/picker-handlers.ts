import { Config } from '../../defs/config';
import { SHOW_SCREEN_TYPE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { showScreen } from '../picker/screen-win';

const sellTypes = () => Config.SELL_ITEM_TYPE ?? undefined;

/** An NPC waits for one of the player's things. */
export const pickerHandlers: Handlers = {
  [SM.SENDUSERREPAIR]: () => showScreen(0, SHOW_SCREEN_TYPE.REPAIR, sellTypes()),
  [SM.SENDUSERSELL]: () => showScreen(0, SHOW_SCREEN_TYPE.SALE, sellTypes()),
  [SM.OPENUPGRADEDLG]: (message) => {
    const [, name = ''] = /\[([^\]]*)\]/.exec(message.body) ?? [];
    showScreen(name, SHOW_SCREEN_TYPE.NPC_SUBMIT);
  },
  [SM.OPENITEMBOXEX]: ({ raw }) => {
    if (raw) showScreen(0, SHOW_SCREEN_TYPE.NPC_RESOLVE);
  },
  [SM.SELLOFFITEM]: () => showScreen(0, SHOW_SCREEN_TYPE.AUCTION),
};
