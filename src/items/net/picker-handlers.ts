import { Config } from '../../defs/config';
import { SHOW_SCREEN_TYPE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { isStillWanted } from '../../ui/opening';
import { showScreen } from '../picker/screen-win';

const sellTypes = () => Config.SELL_ITEM_TYPE ?? undefined;

function offer(...wish: Parameters<typeof showScreen>) {
  if (isStillWanted('ScreenWin')) showScreen(...wish);
}

/** Messages with which an NPC asks the player to choose an item. */
export const pickerHandlers: Handlers = {
  [SM.SENDUSERREPAIR]: () => offer(0, SHOW_SCREEN_TYPE.REPAIR, sellTypes()),
  [SM.SENDUSERSELL]: () => offer(0, SHOW_SCREEN_TYPE.SALE, sellTypes()),
  [SM.OPENUPGRADEDLG]: (message) => {
    const [, name = ''] = /\[([^\]]*)\]/.exec(message.body) ?? [];
    offer(name, SHOW_SCREEN_TYPE.NPC_SUBMIT);
  },
  [SM.OPENITEMBOXEX]: ({ raw }) => {
    if (raw) offer(0, SHOW_SCREEN_TYPE.NPC_RESOLVE);
  },
  [SM.SELLOFFITEM]: () => offer(0, SHOW_SCREEN_TYPE.AUCTION),
};
