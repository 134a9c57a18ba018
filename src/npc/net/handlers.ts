import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { UpGlobaInf } from '../../ui/mission-globals';
import { checkAndDestroyNewNpcWin, leaveNpc } from '../../ui/npc-window';
import { isStillWanted } from '../../ui/opening';
import { findNpcWindow } from '../new-npc-win';
import { npcDiyWinContent, npcDiyWinPreLoad, npcResWinLoad } from '../npc-dialog';
import { REVIVALS } from '../talk/commands';

const signed = (word: number) => (word << 16) >> 16;

/** The dead have to choose, whatever they closed before. */
const asksToRise = (page: string) => REVIVALS.some((command) => page.includes(command));
const isTalkWanted = () => Config.roledielock || isStillWanted('NewNpcWin');

/** An NPC's own window that came just after the talk was closed. Its page decides whether it opens. */
let heldBack: Message<string> | undefined;

function openOwnWindow(message: Message<string>) {
  const { record, param: xid, tag: nShowType, series } = message;
  const [x = '', y = '', num = ''] = message.body.split('/');
  Config.g_npcCanMove = (series & 255) === 1;
  Config.testNpc_X = Number.parseInt(x, 10) || 0;
  Config.testNpc_Y = Number.parseInt(y, 10) || 0;
  if (findNpcWindow()) leaveNpc();
  const btnShow = series >> 8;
  npcDiyWinPreLoad({ num, xid, nShowType, btnShow, nWindowsX: signed(record), nWindowsY: signed(record >> 16) });
  Config.g_Changerpak = Number.parseInt(num, 10);
  Config.g_ChangerIndex = xid;
}

/** The dialog window comes, gets its pages and goes. */
export const npcWindowHandlers: Handlers = {
  [SM.OPENBIGMERCHANTBIGDLG]: (message) => {
    heldBack = isTalkWanted() ? undefined : message;
    if (!heldBack) openOwnWindow(message);
  },

  [SM.MERCHANTSAY]: (message) => {
    const text = message.body;
    UpGlobaInf(text);
    // An answer about missions is no page.
    if (message.record === Config.rw_recog) return;
    const ownWindow = heldBack;
    heldBack = undefined;
    if (!isTalkWanted() && !asksToRise(text)) {
      Config.g_hasHybridUI = false;
      return;
    }
    if (ownWindow) openOwnWindow(ownWindow);
    const page = text.split('\r')[1]?.replaceAll('\u3000', '  ') ?? text;
    if (findNpcWindow()?.npcBgPosObj) npcDiyWinContent(page);
    else npcResWinLoad(page);
    Config.g_NpcShowtxt = text;
    Config.G_NPC_ID = message.record;
  },

  /** It is drawn with the page that follows. */
  [SM.OPENNEWGUI]: (message) => {
    const { record, param, tag, series, body } = message;
    Config.g_hybirdData = { record, param, tag, series, body };
    Config.g_hasHybridUI = true;
  },

  [SM.MERCHANTDLGCLOSE]: checkAndDestroyNewNpcWin,
  [SM.CLOSEBIGMERCHANTBIGDLG]: checkAndDestroyNewNpcWin,
};
