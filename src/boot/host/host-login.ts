import { Config } from '../../defs/config';
import { platform } from '../native/platform';
import { external } from './external';
import { GameSdk } from './game-sdk';
import { LOGIN_TYPE, RELEASE_CHANNEL } from './login-type';
import { NativeMsgHandle } from './native-msg-handle';

/** Whether the application around a native build logs its user in. In a browser `quorlNative` has no meaning. */
const hasNativeHost = () => platform.native !== null && Config.quorlNative;

/** Whether the account comes from a host or from a token in the page's address, so that the player types none. */
export const usesHostAccount = () =>
  Config.releaseChannel === RELEASE_CHANNEL.pageToken ||
  Config.releaseChannel === RELEASE_CHANNEL.host ||
  hasNativeHost();

interface LoginView {
  /** Calls a function half a second later, unless the view has gone. */
  runLater(run: () => void): void;
  /** Called when the host wants the player to choose a server once more. */
  showServers(): void;
}

/** Asks the host that provides the account to log its user in. The answer goes to `external.showAlert`. */
export function requestHostLogin(view: LoginView) {
  const type = Config.cur_game_type;
  if (type === LOGIN_TYPE.oxvend) return;
  if (type === LOGIN_TYPE.oxvendH5 && Config.g_OxvendH5_userId)
    return external.showAlert(`${Config.g_OxvendH5_userId}`);
  if (type !== LOGIN_TYPE.host) return view.runLater(() => external.lumagatelogin());
  if (hasNativeHost()) return NativeMsgHandle.appLogin('请求登录');
  const login = () => GameSdk.login((result) => external.showAlert(result));
  login();
  GameSdk.loginBtnShow(() => view.showServers());
  if (Config.quorlAPP) view.runLater(login);
}
