import { Config } from '../defs/config';
import { netHost, type Passer } from './host';
import { serverVersionCheck } from './requests';
import { send } from './send';
import { TextGate } from './text-gate';

class LoginGate extends TextGate {
  override createSocket(host: string, port: number, relogin?: Passer) {
    netHost.setDevicesValue();
    super.createSocket(host, port, relogin);
  }

  protected override greet() {
    send(serverVersionCheck());
  }

  protected override closed() {
    Config.isSocketConnected = false;
    if (netHost.isLoginScene()) netHost.loadAnimControl(0);
  }
}

export const loginSocket = new LoginGate('login_gate', () => netHost.loginView());
