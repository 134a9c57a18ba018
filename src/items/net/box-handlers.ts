import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { clearBox, fillBox, returnFromBox, tellTakenOut } from '../lists/npc-boxes';
import { dropRequests } from '../lists/requests-in-flight';
import { updateItems } from '../lists/worn';
import { BOX_STEP, NpcDlgOptions } from './requests';

/** The NPC keeps what is in a box. */
function consumeBox(box: number) {
  const item = Config.g_boxItemArr[box];
  if (item) {
    send(NpcDlgOptions(item, box, BOX_STEP.clear));
    // The request that put the item there is settled: if the server gives the item back later, it must not be ignored.
    dropRequests(item.MakeIndex);
  }
  clearBox(box);
}

/** No dialog stands open. */
const NOBODY = -1;

/** The server puts an item of the bag into a box, unless the player has closed the dialog meanwhile. */
function fillFromBag(text: string) {
  // The client has no use for the third field, but ignores texts without it.
  const [boxText, name, third] = text.split('/');
  const item = Config.g_BagItemsList.find((one) => one?.s.Name === name);
  if (third === undefined || !item || Config.G_NPC_ID === NOBODY) return;
  const box = Number(boxText);
  const former = Config.g_boxItemArr[box];
  if (fillBox(item, box) && former) tellTakenOut(former, box);
}

/** What happens to the item in a box: it goes back into the bag, or the NPC keeps it. */
const RETURNED = 0;
const KEPT = 1;

/** The boxes for items in the dialog of an NPC. */
export const boxHandlers: Handlers = {
  [SM.BOXITEM]: (message) => {
    const { record: kind, param: box, raw, body } = message;
    if (kind === RETURNED && !raw) {
      returnFromBox(box);
      EventMgr.raiseEvent('DRAW_NPC_ITEMS', { box, item: null });
    } else if (kind === KEPT && !raw) consumeBox(box);
    else if (body.item) updateItems(body.item);
    else if (body.text) fillFromBag(body.text);
  },
};
