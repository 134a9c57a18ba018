import { Config } from '../defs/config';
import { send } from '../net/send';
import { npcWindowNode } from '../ui/npc-window';
import type { ObjectRole } from '../world/actors/object-role';
import { sendNPCClick } from './net/requests';
import { player } from './player';

/** Makes the player speak to an NPC. The talk ends when he goes too far away. */
export function talkTo({ id, grid }: ObjectRole) {
  // The picture of the last dialog no longer counts.
  Config.g_Changerpak = -1;
  Config.g_ChangerIndex = -1;
  player.show_npcdlg_pos = { ...grid };
  // An open dialog window will show the answer, but another window may cover it.
  Config.MainScene?.touchStartSetIndex(npcWindowNode()?.parent ?? null);
  send(sendNPCClick(id));
}
