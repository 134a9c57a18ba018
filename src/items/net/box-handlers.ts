import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { send } from '../../net/send';
import { clearBox, emptyBox, fillBox, tellTakenOut } from '../lists/npc-boxes';
import { dropRequests } from '../lists/requests-in-flight';
import { updateItems } from '../lists/worn';
import { NpcDlgOptions } from './requests';

/** The NPC keeps what is in a box. */
function consumeBox(box: number) {
  const item = Config.g_boxItemArr[box];
  if (item) {
    send(NpcDlgOptions(item, box, 1));
    // The request that put the item there is settled: if the server gives the item back later, it must not be ignored.
    dropRequests(item.MakeIndex);
  }
  clearBox(box);
}

/** No dialog stands open. */
const NOBODY = -1;

/** The server puts an item of the bag into a box, unless the player has closed the dialog meanwhile. */
function fillFromBag(text: string) {
  const [place, name, last] = text.split('/');
  const item = Config.g_BagItemsList.find((one) => one?.s.Name === name);
  if (last === undefined || !item || Config.G_NPC_ID === NOBODY) return;
  const box = Number(place);
  const former = Config.g_boxItemArr[box];
  if (fillBox(item, box) && former) tellTakenOut(former, box);
}

/** The boxes for items in the dialog of an NPC. */
export const boxHandlers: Handlers = {
  [SM.BOXITEM]: (message) => {
    const { record: kind, param: box, raw, body } = message;
    if (kind === 0 && !raw) {
      emptyBox(box);
      EventMgr.raiseEvent('DRAW_NPC_ITEMS', [null, null, box]);
    } else if (kind === 1 && !raw) consumeBox(box);
    else if (body.item) updateItems(body.item);
    else if (body.text) fillFromBag(body.text);
  },
};
