import { Config } from '../defs/config';
import { TERMINAL } from '../defs/terminal';

/** Native shells for web games define this global variable. */
const isNativeShell = () => 'nativeRuntime' in globalThis;

/** Whether the game runs in the page of a game box, a portal for several games. */
export const isBoxEnvironment = () => (globalThis.location?.href ?? '').includes('box=true');

/**
 * Finds out where the game runs: in a browser, in a native shell or in the page of a game box, a portal for several
 * games. Every registration and role request tells the server.
 */
export function setDevicesValue() {
  if (isNativeShell()) Config.g_Termial = TERMINAL.nativeShell;
  else Config.g_Termial = isBoxEnvironment() ? TERMINAL.boxPage : TERMINAL.browser;
}
