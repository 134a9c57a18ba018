import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { UpGlobaInf } from '../../ui/mission-globals';
import { checkAndDestroyNewNpcWin, leaveNpc } from '../../ui/npc-window';
import { isStillWanted } from '../../ui/opening';
import { findNpcWindow } from '../new-npc-win';
import { npcDiyWinContent, npcDiyWinPreLoad, npcResWinLoad } from '../npc-dialog';
import { REVIVAL_COMMANDS } from '../talk/commands';

/** Reads a number of 16 bits with its sign. */
const toSigned = (word: number) => (word << 16) >> 16;

/** Whether a dead player can choose on this page how to revive. */
const offersRevival = (page: string) => REVIVAL_COMMANDS.some((command) => page.includes(command));
/** Whether a page that arrives now may open the dialog. The player may just have closed it. */
const isTalkWanted = () => Config.roledielock || isStillWanted('NewNpcWin');

/** Set if an NPC's own window arrives just after the player closed the dialog. The next page decides if it opens. */
let postponedMessage: Message<string> | undefined;

/**
 * Opens the window of an NPC that brings its own background. The message also says where the window and its close
 * button stand.
 */
function openOwnWindow(message: Message<string>) {
  const { record: packedOffset, param: xid, tag: nShowType, series: packedFlags } = message;
  const [closeButtonX = '', closeButtonY = '', num = ''] = message.body.split('/');
  const canMoveFlag = packedFlags & 255;
  const btnShow = packedFlags >> 8;
  Config.g_npcCanMove = canMoveFlag === 1;
  Config.testNpc_X = Number.parseInt(closeButtonX, 10) || 0;
  Config.testNpc_Y = Number.parseInt(closeButtonY, 10) || 0;
  // Closes the dialog that is still open, and returns the items in its boxes to the bag.
  if (findNpcWindow()) leaveNpc();
  const nWindowsX = toSigned(packedOffset);
  const nWindowsY = toSigned(packedOffset >> 16);
  npcDiyWinPreLoad({ num, xid, nShowType, btnShow, nWindowsX, nWindowsY });
  Config.g_Changerpak = Number.parseInt(num, 10);
  Config.g_ChangerIndex = xid;
}

/** Messages that open the dialog window, fill it with pages and close it. */
export const npcWindowHandlers: Handlers = {
  // An NPC's own window. If the player has just closed the dialog, the next page decides whether it opens.
  [SM.OPENBIGMERCHANTBIGDLG]: (message) => {
    const isWanted = isTalkWanted();
    postponedMessage = isWanted ? undefined : message;
    if (isWanted) openOwnWindow(message);
  },

  [SM.MERCHANTSAY]: ({ record: npcId, body: text }) => {
    // The text may also set mission globals, values that pages show.
    UpGlobaInf(text);
    const isFromMissionNpc = npcId === Config.rw_recog;
    // He only announces missions: his texts are no pages.
    if (isFromMissionNpc) return;
    const ownWindow = postponedMessage;
    postponedMessage = undefined;
    // The player has just closed the dialog, so the page is dropped, and so is the widget that was sent for it. Only a
    // dead player must still choose how to revive.
    if (!isTalkWanted() && !offersRevival(text)) {
      Config.g_hasHybridUI = false;
      return;
    }
    if (ownWindow) openOwnWindow(ownWindow);
    // The page may name the kinds of items that this NPC takes. Without them he takes all kinds.
    if (npcId !== Config.G_NPC_ID) Config.SELL_ITEM_TYPE = null;
    // If the text has several lines, the second one is the page.
    const page = text.split('\r')[1]?.replaceAll('\u3000', '  ') ?? text;
    const hasOwnWindow = Boolean(findNpcWindow()?.npcBgPosObj);
    if (hasOwnWindow) npcDiyWinContent(page);
    else npcResWinLoad(page);
    Config.g_NpcShowtxt = text;
    Config.G_NPC_ID = npcId;
  },

  // A widget, such as a list of buttons. It is drawn together with the page that follows.
  [SM.OPENNEWGUI]: (message) => {
    const { record, param, tag, series, body } = message;
    Config.g_hybirdData = { record, param, tag, series, body };
    Config.g_hasHybridUI = true;
  },

  [SM.MERCHANTDLGCLOSE]: checkAndDestroyNewNpcWin,
  [SM.CLOSEBIGMERCHANTBIGDLG]: checkAndDestroyNewNpcWin,
};
