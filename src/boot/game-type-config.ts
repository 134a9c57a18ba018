import { Config } from '../defs/config';
import { LOGIN_TYPE, RELEASE_CHANNEL } from '../defs/login-type';
import { appEvents } from '../engine/device/app-events';
import { activeVariants } from '../engine/tree/layout';
import { resourcesMgr } from '../res/loading/resources-mgr';
import { desktopShell } from './host/desktop-shell';
import { external } from './host/external';
import { GameSdk } from './host/game-sdk';
import { currentSystem, platform } from './native/platform';

/** Browsers on these systems are treated like the phone application. */
const APP_LIKE_SYSTEMS: readonly string[] = ['android', 'ios', 'linux'];

const noop = () => {};
let hasLowMemoryListener = false;

/** Lets the screen turn with the device. */
function unlockOrientation() {
  try {
    globalThis.screen?.orientation?.unlock?.();
  } catch {
    // An embedded page may not be allowed to unlock the orientation.
  }
}

/** Finds out where the client runs: which device, which host, which way to log in. */
export const gameTypeConfig = {
  /** Where local copies of the resources lie; empty when there are none. */
  localFileDir: '',

  init() {
    if (!hasLowMemoryListener) appEvents.on('low-memory', () => globalThis.alert?.('《〈《内存不足》〉》'));
    hasLowMemoryListener = true;
    external.init();
    external.getisSimulator();
    console.log = noop;
    console.warn = noop;
    this.setFlags();
  },

  /** Sets the flags in `Config` that describe the device and the host. */
  setFlags() {
    Config.quorlNative = true;
    this.setReleaseChannel();
    this.packagePlatform();
  },

  /** Finds out whether a host provides the player's account. */
  setReleaseChannel() {
    Config.releaseChannel = RELEASE_CHANNEL.none;
    if (GameSdk.init()) {
      Config.releaseChannel = RELEASE_CHANNEL.host;
      if (!platform.native) {
        Config.cur_game_type = LOGIN_TYPE.host;
        Config.quorlAPP = true;
        unlockOrientation();
      }
    }
    if (platform.native && Config.quorlNative) Config.cur_game_type = LOGIN_TYPE.host;
  },

  /** Sets the flags for the desktop shell and the phone application, and finds the local copies of the resources. */
  packagePlatform() {
    const { native } = platform;
    Config.isDesktopShell = !native && desktopShell.detectShell();
    Config.g_isOnWindows = Config.isDesktopShell;
    const isAppBrowser = !Config.isDesktopShell && APP_LIKE_SYSTEMS.includes(currentSystem());
    Config.cur_use_app = native ? native.system !== 'windows' : isAppBrowser;
    this.localFileDir = native?.writablePath ?? '';
    if (Config.isDesktopShell) {
      activeVariants.add('desktop');
      desktopShell.init();
      this.localFileDir = desktopShell.getWritablePath(resourcesMgr.httpUrl);
      resourcesMgr.localCopy = desktopShell.filesIn(this.localFileDir);
    }
  },
};
