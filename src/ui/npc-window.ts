import { Config } from '../defs/config';
import { asks } from '../engine/bind';
import { noteClosed } from './opening';

/** What the dialog window asks of the items. */
export const npcWindowHost = asks('npcWindowHost', {
  /** What lies in the boxes of a dialog comes back into the bag. */
  returnBoxes() {},
});

/** The one window in which NPCs talk, while it stands open. */
export const npcWindow = () => Config.MainScene?.instanceOfMem('NewNpcWin') ?? null;

/** The server closes the window: its next page may show the same boxes. */
export const checkAndDestroyNewNpcWin = () => Config.MainScene?.closeWindow('NewNpcWin');

/** The player leaves the NPC behind, and takes his things along. */
export function leaveNpc() {
  npcWindowHost.returnBoxes();
  checkAndDestroyNewNpcWin();
}

/** The player himself ends the talk: a page that is on its way does not begin it again. */
export function endTalk() {
  if (npcWindow()) noteClosed('NewNpcWin');
  leaveNpc();
}
