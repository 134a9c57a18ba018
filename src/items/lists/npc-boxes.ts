import { Config } from '../../defs/config';
import { send } from '../../net/send';
import { NpcDlgOptions } from '../net/requests';
import { addItemNewBag } from './bag';

/** The item in a box of the NPC's dialog goes back into the bag. */
export function emptyBox(box: number) {
  const item = Config.g_boxItemArr[box];
  if (!item) return;
  send(NpcDlgOptions(item, box, 2));
  send(NpcDlgOptions(item, box, 1));
  Config.g_boxItemArr[box] = null;
  addItemNewBag(item);
}
