import { Config } from '../../defs/config';
import { endTalk } from '../../ui/npc-window';
import { cleanNpcDiyRes } from '../dialog-pictures';

const NO_NPC = -1;

/** Called when the player closes the dialog with an NPC. Also releases the pictures that only the dialog needed. */
export function closeDialog() {
  Config.G_NPC_ID = NO_NPC;
  endTalk();
  cleanNpcDiyRes();
}
