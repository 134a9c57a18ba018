import { Config } from '../defs/config';

/** The login gate refuses an account that is still logged in. Soon after the player has left, this ends by itself. */
export const STILL_LOGGED_IN = -3;

/** Keeps the login gate's answer to the server selection, with the account that it is for. */
export function saveLoginAnswer(text: string) {
  Config.MsgFromLogin = [...text.split('/'), Config.g_relogname];
}

/** What a login at the role gate needs: its port, the account, and the code that the login gate has given. */
export function roleGateCredentials() {
  const [, port = '', code = '', account = ''] = Config.MsgFromLogin;
  return { port: Number.parseInt(port, 10), code, uid: account.toLowerCase() };
}
