import { Config } from '../defs/config';
import { SM } from '../defs/ids';
import { clock } from '../engine/time/clock';
import { gameSocket } from './game-gate';
import { socketUrl } from './gate';
import { netHost, type ReloginView, showConnectionOverlay, showRestartNotice } from './host';
import { roleGateCredentials, STILL_LOGGED_IN, saveLoginAnswer } from './login-answer';
import { loginSocket } from './login-gate';
import type { Message } from './message';
import {
  sendLogin,
  sendQueryRole,
  sendreqserver,
  sendSelectRole,
  sendSelectServer,
  TOKEN_ACCOUNT_SUFFIX,
} from './requests';
import { roleSocket } from './role-gate';
import { send } from './send';

const RETRY_DELAY_MS = 1000;
const MAX_ATTEMPTS = 10;

const INTERRUPTED_NOTICE = '连接已中断请重连';

/** Logs in again by itself, through the login gate and the role gate back to where the player was. */
class Relogin {
  /** Whether to ask for the server list when the login gate next opens. */
  reqservering = false;
  private attempts = 0;
  private onLoggedIn: (() => void) | undefined;
  private onFailed: (notice: string) => void = showRestartNotice;

  /**
   * Logs in again to the chosen server. With `onLoggedIn` it stops before the choice of a character, so that the player
   * can make it. `onFailed` is called when a server refuses, is lost or stops answering; by default it shows a notice.
   */
  linkLoginSvr(onLoggedIn?: () => void, onFailed: (notice: string) => void = showRestartNotice) {
    const { serverAddr = '', port, passWord } = Config.g_server_area;
    this.onLoggedIn = onLoggedIn;
    this.onFailed = onFailed;
    // Some entries of the server list are links to a page. The host opens it, and there is nothing to log in to.
    const isWebPage = serverAddr.includes('http:');
    if (isWebPage) {
      netHost.openWebPage(serverAddr);
      if (onLoggedIn) this.fail();
      return;
    }
    this.attempts = 0;
    Config.g_isReLog = true;
    Config.GAME_IP = serverAddr;
    Config.GAME_PORT = Number.parseInt(String(port), 10);
    Config.port_key = passWord ?? '';
    const openLoginGate = () => {
      if (socketUrl(Config.GAME_IP, Config.GAME_PORT))
        loginSocket.createSocket(Config.GAME_IP, Config.GAME_PORT, this.loginGate);
      else this.fail();
    };
    if (onLoggedIn) {
      gameSocket.activeClose(openLoginGate);
    } else {
      gameSocket.activeClose();
      openLoginGate();
    }
  }

  private readonly loginGate: ReloginView = {
    onLost: (notice) => this.fail(notice),
    onSvrConnect: () => {
      if (this.reqservering) send(sendreqserver());
      this.reqservering = false;
    },
    onMsgFromSvr: (message) => {
      switch (message.ident) {
        case SM.SERVER_VERSION:
        case SM.WEBH5VERSION:
          return this.logIn();
        case SM.PASSWD_FAIL:
          if (message.record !== STILL_LOGGED_IN || this.attempts >= MAX_ATTEMPTS) return this.fail();
          this.attempts += 1;
          clock.after(RETRY_DELAY_MS, () => {
            if (Config.g_isReLog && loginSocket.isConnected) this.logIn();
          });
          return;
        case SM.PASSOK_SELECTSERVER:
          send(sendSelectServer(message.decodeText().split('/')[0] ?? ''));
          return;
        case SM.SELECTSERVER_OK:
          return this.onServerSelected(message);
      }
    },
  };

  /** Logs in again with the account and the password of the last login. */
  private logIn() {
    // On this platform players log in with a token.
    const accountSuffix = 'onPXOPlatform' in Config.g_serverconfigtxt ? TOKEN_ACCOUNT_SUFFIX : '';
    send(sendLogin(Config.g_relogname.toLowerCase() + accountSuffix, Config.g_relogpsw));
  }

  /** The login gate has sent the port and the code for the role gate. */
  private onServerSelected(message: Message) {
    saveLoginAnswer(message.decodeText());
    // Role select opens the role gate itself.
    if (Config.g_backToRole) {
      Config.g_isReLog = false;
      loginSocket.activeClose(this.onLoggedIn);
      return;
    }
    loginSocket.activeClose();
    const { port } = roleGateCredentials();
    if (!socketUrl(Config.GAME_IP, port)) return this.fail();
    // Requests are sent only while this is true.
    Config.verify_through = true;
    roleSocket.createSocket(Config.GAME_IP, port, this.roleGate);
  }

  private readonly roleGate: ReloginView = {
    onLost: (notice) => this.fail(notice),
    onSvrConnect: () => {
      const { uid, code } = roleGateCredentials();
      send(sendQueryRole(uid, code));
    },
    onMsgFromSvr: (message) => {
      switch (message.ident) {
        case SM.QUERYCHR:
          send(sendSelectRole(roleGateCredentials().uid, Config.g_playerName));
          return;
        case SM.STARTPLAY: {
          const [ip = '', port = ''] = message.decodeText().split('/');
          const { uid, code } = roleGateCredentials();
          Config.dataFromRoleScene = { ip, port, name: Config.g_playerName, uid, code };
          Config.g_isReLog = false;
          Config.CurScene?.getDataForRoleScene?.();
          return;
        }
        case SM.QUERYCHR_FAIL:
        case SM.STARTFAIL:
        case SM.OUTOFCONNECTION:
          return this.fail();
      }
    },
  };

  /** Ends the attempt: the player has to log in by hand. */
  private fail(notice = INTERRUPTED_NOTICE) {
    Config.g_isReLog = false;
    loginSocket.activeClose();
    roleSocket.activeClose();
    this.onFailed(notice);
  }
}

export const ReconnectionLogic = new Relogin();

/** Brings the player back into the world after the server closed the session. In the background it does nothing. */
export function reLogin() {
  if (netHost.isLoginScene()) {
    netHost.hideBusyIndicator();
    showRestartNotice(INTERRUPTED_NOTICE);
    return;
  }
  if (!Config.isForeground) return;
  showConnectionOverlay();
  // What still waits to be loaded belongs to the interrupted stay in the world.
  Config.resLoadList.length = 0;
  // The login gate is asked for the server list too.
  ReconnectionLogic.reqservering = true;
  ReconnectionLogic.linkLoginSvr();
}
