import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { serverItemName } from '../../net/words';
import { clearNpcBox, putInNpcBox, returnBoxItem, sendBoxEmptied } from '../lists/npc-boxes';
import { dropRequests } from '../lists/requests-in-flight';
import { updateItems } from '../lists/worn';
import { BOX_STEP, NpcDlgOptions } from './requests';

/** Called when the NPC keeps the item in a box: empties the box. */
function consumeBox(box: number) {
  const item = Config.g_boxItemArr[box];
  if (item) {
    send(NpcDlgOptions(item, box, BOX_STEP.clear));
    // The request that put the item there is settled: if the server gives the item back later, it must not be ignored.
    dropRequests(item.MakeIndex);
  }
  clearNpcBox(box);
}

/** `G_NPC_ID` while no dialog is open. */
const NO_NPC = -1;

/**
 * Called when the server names an item for a box of the NPC's dialog: puts it there from the bag, unless the player has
 * closed the dialog meanwhile.
 */
function fillBoxFromBag(text: string) {
  // The client has no use for the third field, but ignores texts without it.
  const [boxNumber, itemName = '', thirdField] = text.split('/');
  const isWanted = ({ s }: TClientItem) => serverItemName(s.Name) === serverItemName(itemName);
  const item = Config.g_BagItemsList.find((bagItem) => bagItem && isWanted(bagItem));
  if (thirdField === undefined || !item || Config.G_NPC_ID === NO_NPC) return;
  const box = Number(boxNumber);
  const previousItem = Config.g_boxItemArr[box];
  if (putInNpcBox(item, box) && previousItem) sendBoxEmptied(previousItem, box);
}

/** Values of `record`: the item in a box goes back into the bag, or the NPC keeps it. */
const ITEM_RETURNED = 0;
const ITEM_KEPT = 1;

/**
 * Messages about the boxes in the dialog of an NPC, into which the player puts items for him. A body is a new record of
 * an item, or a text that names an item to be put into a box.
 */
export const boxHandlers: Handlers = {
  [SM.BOXITEM]: (message) => {
    const { record: result, param: box, raw, body } = message;
    const hasBody = raw !== '';
    if (result === ITEM_RETURNED && !hasBody) {
      returnBoxItem(box);
      EventMgr.raiseEvent('DRAW_NPC_ITEMS', { box, item: null });
    } else if (result === ITEM_KEPT && !hasBody) consumeBox(box);
    else if (body.item) updateItems(body.item);
    else if (body.text) fillBoxFromBag(body.text);
  },
};
