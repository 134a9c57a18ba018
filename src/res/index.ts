import { bind } from '../engine/bind';
import { images } from '../engine/images';
import { netHost } from '../net/host';
import { alertPrefab, deleteAlertWin, onShowTip } from './alert';
import { broadCastPrefab } from './broad-cast-msg';
import { comBoBox } from './com-bo-box';
import { contentPrefab } from './content';
import { gameSceneProgressBar } from './game-scene-progress-bar';
import { loginSceneProgressBar } from './login-scene-progress-bar';
import { uiHandlers } from './net/handlers';
import { npcWindowHandlers } from './net/npc-window-handlers';
import { newNpcWin } from './new-npc-win';
import { checkAndDestroyNewNpcWin } from './npc-dialog-window';
import { loadPicture } from './pictures';
import { resourcesMgr } from './resources-mgr';
import { toastPrefab } from './toast';

export const prefabs = [
  alertPrefab,
  broadCastPrefab,
  comBoBox,
  contentPrefab,
  gameSceneProgressBar,
  loginSceneProgressBar,
  newNpcWin,
  toastPrefab,
];

export const handlers = { ...uiHandlers, ...npcWindowHandlers };

export function start() {
  // Layouts get their pictures from here.
  bind(images, { load: loadPicture });
  bind(resourcesMgr, { onEmptyFile: (path) => onShowTip(`文件格式错误：${path}`) });
  bind(netHost, {
    notice: (text, confirmed) => onShowTip(text, 1, confirmed),
    closeSessionWindows() {
      checkAndDestroyNewNpcWin();
      deleteAlertWin();
    },
  });
}
