import { Config } from '../../defs/config';
import { SHOW_SCREEN_TYPE } from '../../defs/enums';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { isStillWanted } from '../../ui/opening';
import { showScreen } from '../picker/screen-win';

/** The kinds of items that the NPC buys or repairs; undefined for all. */
const acceptedKinds = () => Config.SELL_ITEM_TYPE ?? undefined;

/** For choices that depend on no slot and no name. */
const ANY_ITEM = 0;

/** Opens the picker, unless the player has closed it since the request. */
function openPicker(slotOrName: number | string, mode: SHOW_SCREEN_TYPE, sellTypes?: readonly string[]) {
  if (isStillWanted('ScreenWin')) showScreen(slotOrName, mode, sellTypes);
}

/** Messages with which an NPC asks the player to choose an item. */
export const pickerHandlers: Handlers = {
  [SM.SENDUSERREPAIR]: () => openPicker(ANY_ITEM, SHOW_SCREEN_TYPE.REPAIR, acceptedKinds()),
  [SM.SENDUSERSELL]: () => openPicker(ANY_ITEM, SHOW_SCREEN_TYPE.SALE, acceptedKinds()),
  [SM.OPENUPGRADEDLG]: (message) => {
    // The NPC's text has the name of the item between "[" and "]".
    const [, itemName = ''] = /\[([^\]]*)\]/.exec(message.body) ?? [];
    openPicker(itemName, SHOW_SCREEN_TYPE.NPC_SUBMIT);
  },
  [SM.OPENITEMBOXEX]: ({ raw: text }) => {
    if (text) openPicker(ANY_ITEM, SHOW_SCREEN_TYPE.NPC_RESOLVE);
  },
  [SM.SELLOFFITEM]: () => openPicker(ANY_ITEM, SHOW_SCREEN_TYPE.AUCTION),
};
