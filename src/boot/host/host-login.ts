import { Config } from '../../defs/config';
import { LOGIN_TYPE, RELEASE_CHANNEL } from '../../defs/login-type';
import { platform } from '../native/platform';
import { external } from './external';
import { GameSdk } from './game-sdk';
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
  // This distribution channel logs its user in without being asked.
  if (type === LOGIN_TYPE.oxvend) return;
  // This one has told the user's id already.
  if (type === LOGIN_TYPE.oxvendH5 && Config.g_OxvendH5_userId)
    return external.showAlert(`${Config.g_OxvendH5_userId}`);
  // All other channels have the same function for it.
  if (type !== LOGIN_TYPE.host) return view.runLater(() => external.lumagatelogin());
  if (hasNativeHost()) return NativeMsgHandle.appLogin('请求登录');
  const login = () => GameSdk.login((result) => external.showAlert(result));
  login();
  GameSdk.loginBtnShow(() => view.showServers());
  // The quorl host is asked a second time. If it answers both times, the second login is ignored.
  if (Config.quorlAPP) view.runLater(login);
}
