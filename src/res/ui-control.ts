import { deleteAlertWin, handlerAlert } from './alert';
import { showBigFontToast } from './big-font-toast';
import { showBroadCast } from './broad-cast-msg';
import { showGameSceneProgress } from './game-scene-progress-bar';
import { npcDiyWinContent, npcDiyWinPreLoad, npcResWinLoad } from './npc-dialog';
import { checkAndDestroyNewNpcWin } from './npc-dialog-window';
import { MyShopHandler, otherShop, showSetShopItemPrice } from './stall-windows';
import { deleteToast, showToast } from './toast';

/** The door for everyone who puts something short-lived on the screen. */
export const uiControl = {
  handlerAlert,
  deleteAlertWin,
  showToast,
  deleteToast,
  showBigFontToast,
  showBroadCast,
  showGameSceneProgress,
  MyShopHandler,
  otherShop,
  showSetShopItemPrice,
  npcDiyWinPreLoad,
  npcDiyWinContent,
  npcResWinLoad,
  checkAndDestroyNewNpcWin,
};
