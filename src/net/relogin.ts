import { Config } from '../defs/config';
import { SM } from '../defs/ids';
import { clock } from '../engine/time/clock';
import { gameSocket } from './game-gate';
import { socketUrl } from './gate';
import { netHost, type ReloginView, showConnectionOverlay, tellAndRestart } from './host';
import { keepLoginAnswer, loginAnswer, STILL_LOGGED_IN } from './login-answer';
import { loginSocket } from './login-gate';
import type { Message } from './message';
import { sendLogin, sendQueryRole, sendreqserver, sendSelectRole, sendSelectServer } from './requests';
import { roleSocket } from './role-gate';
import { send } from './send';

const RETRY_TIME = 1000;
const TRIES = 10;

const INTERRUPTED = '连接已中断请重连';

/** Logs in again by itself, through the login gate and the role gate back to where the player was. */
class Relogin {
  /** Whether to ask for the server list when the login gate next opens. */
  reqservering = false;
  private tries = 0;
  private done: (() => void) | undefined;
  private failed: (notice: string) => void = tellAndRestart;

  /**
   * Starts again at the login gate of the chosen server. With `done` it stops there, for the way back to role select.
   * `failed` is called when a gate refuses, is lost or stops answering; without it the player gets a notice.
   */
  linkLoginSvr(done?: () => void, failed: (notice: string) => void = tellAndRestart) {
    const { serverAddr = '', port, passWord } = Config.g_server_area;
    this.done = done;
    this.failed = failed;
    if (serverAddr.includes('http:')) {
      netHost.openWebPage(serverAddr);
      if (done) this.fail();
      return;
    }
    this.tries = 0;
    Config.g_isReLog = true;
    Config.GAME_IP = serverAddr;
    Config.GAME_PORT = Number.parseInt(String(port), 10);
    Config.port_key = passWord ?? '';
    const openLoginGate = () => {
      if (socketUrl(Config.GAME_IP, Config.GAME_PORT))
        loginSocket.createSocket(Config.GAME_IP, Config.GAME_PORT, this.loginGate);
      else this.fail();
    };
    if (done) {
      gameSocket.activeClose(openLoginGate);
    } else {
      gameSocket.activeClose();
      openLoginGate();
    }
  }

  private readonly loginGate: ReloginView = {
    lost: (notice) => this.fail(notice),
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
          if (message.record !== STILL_LOGGED_IN || this.tries >= TRIES) return this.fail();
          this.tries += 1;
          clock.after(RETRY_TIME, () => {
            if (Config.g_isReLog && loginSocket.isConnected) this.logIn();
          });
          return;
        case SM.PASSOK_SELECTSERVER:
          send(sendSelectServer(message.text().split('/')[0] ?? ''));
          return;
        case SM.SELECTSERVER_OK:
          return this.selected(message);
      }
    },
  };

  private logIn() {
    const mark = 'onPXOPlatform' in Config.g_serverconfigtxt ? '@2' : '';
    send(sendLogin(Config.g_relogname.toLowerCase() + mark, Config.g_relogpsw));
  }

  private selected(message: Message) {
    keepLoginAnswer(message.text());
    if (Config.g_backToRole) {
      Config.g_isReLog = false;
      loginSocket.activeClose(this.done);
      return;
    }
    loginSocket.activeClose();
    const { port } = loginAnswer();
    if (!socketUrl(Config.GAME_IP, port)) return this.fail();
    Config.verify_through = true;
    roleSocket.createSocket(Config.GAME_IP, port, this.roleGate);
  }

  private readonly roleGate: ReloginView = {
    lost: (notice) => this.fail(notice),
    onSvrConnect: () => {
      const { uid, code } = loginAnswer();
      send(sendQueryRole(uid, code));
    },
    onMsgFromSvr: (message) => {
      switch (message.ident) {
        case SM.QUERYCHR:
          send(sendSelectRole(loginAnswer().uid, Config.g_playerName));
          return;
        case SM.STARTPLAY: {
          const [ip = '', port = ''] = message.text().split('/');
          const { uid, code } = loginAnswer();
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
  private fail(notice = INTERRUPTED) {
    Config.g_isReLog = false;
    loginSocket.activeClose();
    roleSocket.activeClose();
    this.failed(notice);
  }
}

export const ReconnectionLogic = new Relogin();

/** Brings the player back into the world after the server closed the session. In the background it does nothing. */
export function reLogin() {
  if (netHost.isLoginScene()) {
    netHost.hideBusyIndicator();
    tellAndRestart(INTERRUPTED);
    return;
  }
  if (!Config.isForeground) return;
  showConnectionOverlay();
  Config.resLoadList.length = 0;
  ReconnectionLogic.reqservering = true;
  ReconnectionLogic.linkLoginSvr();
}
