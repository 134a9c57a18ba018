import { Config } from '../defs/config';
import { bind } from '../engine/bind';
import { EventMgr } from '../engine/event-bus';
import { director } from '../engine/tree/director';
import { netHost } from '../net/host';
import { loginSocket } from '../net/login-gate';
import { roleSocket } from '../net/role-gate';
import { GateScreen } from './gate-screen';
import { desktopShell } from './host/desktop-shell';
import { external, notProvided } from './host/external';
import { GameSdk } from './host/game-sdk';
import { hostHandlers } from './host/handlers';
import { NativeMsgHandle } from './host/native-msg-handle';
import { areaList } from './login/area-list';
import { loginScene } from './login/login-scene';
import { loginServer } from './login/login-server';
import { registerForm } from './login/register-form';
import { serverBar } from './login/server-bar';
import { noticeWindow } from './notice/notice';
import { resPreloadMgr } from './preload/res-preload-mgr';
import { createRole } from './role/create-role';
import { restoreRole } from './role/restore-role';
import { rolePreview } from './role/role-preview';
import { roleScene } from './role/role-scene';
import { roleSlot } from './role/role-slot';
import { launchScene, runningSceneCanvas } from './scene-canvas';
import { useAlternateSet } from './server-kind';
import { setDevicesValue } from './terminal';

export const prefabs = [
  launchScene,
  loginScene,
  loginServer,
  registerForm,
  areaList,
  serverBar,
  noticeWindow,
  roleScene,
  rolePreview,
  roleSlot,
  createRole,
  restoreRole,
];

export const handlers = [hostHandlers];

const LAUNCH_SCENE = 'LoginScene';

/** Restarts the launch scene and closes the connections that an earlier login left open. */
function backToLogin() {
  Config.g_backToRole = false;
  // The alternate windows are only for older servers, and the player may choose a newer one next.
  useAlternateSet(false);
  loginSocket.activeClose();
  roleSocket.activeClose();
  director.loadScene(LAUNCH_SCENE);
}

const findGateScreen = (path: string) => director.find(path)?.getComponent(GateScreen) ?? null;

/** Role select also loads the missing files, but a login after a lost connection skips it. */
export const listen = () => EventMgr.addEventListener('ENTERS_ANEW', resPreloadMgr.retryMissingFiles);

/**
 * Called once, when the program starts. Gives the host and the network code access to the launch scene and the login.
 */
export function start() {
  GameSdk.install(external);
  Object.assign(globalThis, { NativeMsgHandle });
  bind(desktopShell, { getStartScreen: runningSceneCanvas });
  bind(netHost, {
    backToLogin,
    isLoginScene: () => director.sceneName === LAUNCH_SCENE,
    showBusyIndicator: () => runningSceneCanvas()?.loadAnimControl(1),
    hideBusyIndicator: () => runningSceneCanvas()?.loadAnimControl(0),
    setDevicesValue,
    loginView: () => findGateScreen('Canvas/pref_login/Login'),
    roleView: () => findGateScreen('Canvas/pref_role/Role'),
    // `sendtonative` is looked up at each call, because a host may replace it.
    hasHostApp: () => Config.cur_use_app && external.sendtonative !== notProvided,
    openWebPage: (address) => external.sendtonative('gotowebview', `openurl:${address}`),
    sendtonative: (command, text) => external.sendtonative(command, text),
  });
}
