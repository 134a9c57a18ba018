import { Config } from '../../defs/config';
import { SHOW_SCREEN_TYPE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { isStillWanted } from '../../ui/opening';
import { showScreen } from '../picker/screen-win';

const sellTypes = () => Config.SELL_ITEM_TYPE ?? undefined;

/** For choices that depend on no slot and no name. */
const ANY = 0;

function openPicker(slotOrName: number | string, mode: SHOW_SCREEN_TYPE, sellTypes?: readonly string[]) {
  if (isStillWanted('ScreenWin')) showScreen(slotOrName, mode, sellTypes);
}

/** Messages with which an NPC asks the player to choose an item. */
export const pickerHandlers: Handlers = {
  [SM.SENDUSERREPAIR]: () => openPicker(ANY, SHOW_SCREEN_TYPE.REPAIR, sellTypes()),
  [SM.SENDUSERSELL]: () => openPicker(ANY, SHOW_SCREEN_TYPE.SALE, sellTypes()),
  [SM.OPENUPGRADEDLG]: (message) => {
    const [, name = ''] = /\[([^\]]*)\]/.exec(message.body) ?? [];
    openPicker(name, SHOW_SCREEN_TYPE.NPC_SUBMIT);
  },
  [SM.OPENITEMBOXEX]: ({ raw }) => {
    if (raw) openPicker(ANY, SHOW_SCREEN_TYPE.NPC_RESOLVE);
  },
  [SM.SELLOFFITEM]: () => openPicker(ANY, SHOW_SCREEN_TYPE.AUCTION),
};
