import { Config } from '../../defs/config';
import { returnBoxes } from '../../items/lists/npc-boxes';
import { checkAndDestroyNewNpcWin } from '../../ui/npc-window';
import { cleanNpcDiyRes } from '../dialog-pictures';

/** The player ends the talk: what lies in boxes is his again. */
export function closeDialog() {
  Config.G_NPC_ID = -1;
  returnBoxes();
  cleanNpcDiyRes();
  checkAndDestroyNewNpcWin();
}
