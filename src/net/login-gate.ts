import { Config } from '../defs/config';
import { netHost, type ReloginView } from './host';
import { serverVersionCheck } from './requests';
import { send } from './send';
import { TextGate } from './text-gate';

class LoginGate extends TextGate {
  override createSocket(host: string, port: number, relogin?: ReloginView) {
    // The requests of a login tell the server what kind of device this is.
    netHost.setDevicesValue();
    super.createSocket(host, port, relogin);
  }

  protected override sendGreeting() {
    send(serverVersionCheck());
  }

  /** The connection to the login server has ended, so the login screen no longer waits for an answer. */
  protected override onClosed() {
    Config.isSocketConnected = false;
    if (netHost.isLoginScene()) netHost.hideBusyIndicator();
  }
}

export const loginSocket = new LoginGate('login_gate', () => netHost.loginView());
