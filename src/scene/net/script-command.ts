import { sendQFCMD } from '../../net/requests';
import { send } from '../../net/send';
import { leaveNpc } from '../../ui/npc-window';

const MAIN_SCREEN_BUTTON = -1;

/** Presses a button that the server's scripts answer. An open NPC dialog closes. */
export function SendGameMainBtnMsg(command: string) {
  leaveNpc();
  send(sendQFCMD(command, MAIN_SCREEN_BUTTON));
}
