import { Config } from '../../defs/config';
import { endTalk } from '../../ui/npc-window';
import { cleanNpcDiyRes } from '../dialog-pictures';

/** Called when the player closes the dialog. */
export function closeDialog() {
  Config.G_NPC_ID = -1;
  endTalk();
  cleanNpcDiyRes();
}
