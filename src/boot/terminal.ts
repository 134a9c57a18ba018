import { Config } from '../defs/config';

const NATIVE_SHELL = 3;
const BOX_PAGE = 4;
const PAGE = 1;

/** Native shells for web games define this global variable. */
const isNativeShell = () => 'nativeRuntime' in globalThis;

export const isBoxEnvironment = () => (globalThis.location?.href ?? '').includes('box=true');

/** The kind of terminal goes with every registration and role request. */
export function setDevicesValue() {
  if (isNativeShell()) Config.g_Termial = NATIVE_SHELL;
  else Config.g_Termial = isBoxEnvironment() ? BOX_PAGE : PAGE;
}
