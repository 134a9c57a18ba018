import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { send } from '../../net/send';
import { emptyNpcBoxes, NpcDlgOptions } from '../net/requests';
import { addItemNewBag, delBagItems } from './bag';

/** An item of the bag goes into a box. False when the request did not leave: it then stays in the bag. */
export function fillBox(item: TClientItem, box: number): boolean {
  if (!send(NpcDlgOptions(item, box, 0))) return false;
  Config.g_npc_opt_boxid = box;
  EventMgr.raiseEvent('DRAW_NPC_ITEMS', [item]);
  delBagItems(item.MakeIndex);
  Config.g_boxItemArr[box] = item;
  return true;
}

/** The item in a box of the NPC's dialog goes back into the bag. */
export function emptyBox(box: number) {
  const item = Config.g_boxItemArr[box];
  if (!item) return;
  send(NpcDlgOptions(item, box, 2));
  send(NpcDlgOptions(item, box, 1));
  Config.g_boxItemArr[box] = null;
  addItemNewBag(item);
}

/** Whatever lies in boxes goes back into the bag. The NPC is told once. */
export function returnBoxes() {
  const items = Config.g_boxItemArr.filter((item) => item !== null);
  if (items.length === 0) return;
  send(emptyNpcBoxes());
  // The bag refuses what a box still holds.
  Config.g_boxItemArr.fill(null);
  for (const item of items) addItemNewBag(item);
}
