import { bind } from '../engine/bind';
import { netHost } from '../net/host';
import { resourcesMgr } from '../res/loading/resources-mgr';
import { ALERT_TYPE, alertPrefab, deleteAlertWin, handlerAlert, onShowTip } from './alert';
import { gameSceneProgressBar } from './game-scene-progress-bar';
import { comBoBox } from './kit/com-bo-box';
import { loginSceneProgressBar } from './login-scene-progress-bar';
import { broadCastPrefab } from './messages/broad-cast-msg';
import { contentPrefab } from './messages/message-line';
import { toastPrefab } from './messages/toast';
import { uiHandlers } from './net/handlers';
import { checkAndDestroyNewNpcWin } from './npc-window';

export const prefabs = [
  alertPrefab,
  broadCastPrefab,
  comBoBox,
  contentPrefab,
  gameSceneProgressBar,
  loginSceneProgressBar,
  toastPrefab,
];

export const handlers = [uiHandlers];

/** Implements what the layers below need of this one: notices, and closing the windows of a lost session. */
export function start() {
  bind(resourcesMgr, { onEmptyFile: (path) => onShowTip(`文件格式错误：${path}`) });
  bind(netHost, {
    showNotice: (content, onOk) => handlerAlert({ type: ALERT_TYPE.NOTICE, content, sF: onOk, isVital: true }),
    closeSessionWindows() {
      checkAndDestroyNewNpcWin();
      deleteAlertWin();
    },
  });
}
