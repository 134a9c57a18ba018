import { Config } from '../defs/config';
import { boundLater } from '../engine/bind';
import { recordClosing } from './opening';

/** Functions of `items` that the NPC window needs. */
export const npcWindowHost = boundLater('npcWindowHost', {
  /** Puts the items in the boxes of the dialog back into the bag. */
  returnBoxes() {},
});

/** The one window in which NPCs talk, while it stands open. */
export const npcWindowNode = () => Config.MainScene?.instanceOfMem('NewNpcWin') ?? null;

/** Closes the window but leaves the items in its boxes, because the server's next page may show the same boxes. */
export const checkAndDestroyNewNpcWin = () => Config.MainScene?.closeWindow('NewNpcWin');

/** Called when the player leaves the NPC. Closes the window and returns the items in its boxes to the bag. */
export function leaveNpc() {
  npcWindowHost.returnBoxes();
  checkAndDestroyNewNpcWin();
}

/** The player himself ends the talk: a page that is on its way does not begin it again. */
export function endTalk() {
  if (npcWindowNode()) recordClosing('NewNpcWin');
  leaveNpc();
}
