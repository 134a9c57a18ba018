import { Config } from '../defs/config';
import { boundLater } from '../engine/bind';
import type { Message } from './message';

/** A screen that talks with a gate while it is shown. */
export interface GateView {
  /** The gate is open. */
  onSvrConnect(): void;
  onMsgFromSvr(message: Message): void;
}

/** Handles a gate in place of its screen while the client logs in again by itself. */
export interface ReloginView extends GateView {
  /** The connection is lost. `notice` is the text that would tell the player. */
  onLost(notice: string): void;
}

/**
 * What this folder needs from the screens, besides `Config.CurScene`. `ui` and `boot` implement it at the start; until
 * then the functions do nothing.
 */
export interface NetHost {
  /** Shows a notice whose button runs `confirmed`. Until it is pressed, only another such notice can replace it. */
  showNotice(text: string, confirmed: () => void): void;
  /** Leaves the running scene and loads "LoginScene". */
  backToLogin(): void;
  isLoginScene(): boolean;
  /** The busy indicator belongs to the launch scene and blocks all touches. */
  showBusyIndicator(): void;
  hideBusyIndicator(): void;
  /** Sets the terminal kind before the login gate is opened. */
  setDevicesValue(): void;
  loginView(): GateView | null;
  roleView(): GateView | null;
  /** Closes dialogs and alerts that belong to a session which the server has ended. */
  closeSessionWindows(): void;
  /** Whether a host app around the page carries out its commands. A phone's browser is no host app. */
  hasHostApp(): boolean;
  /** Opens a web page in the host app. */
  openWebPage(address: string): void;
  sendtonative(command: string, text: string): void;
}

const doNothing = () => {};
const returnNull = () => null;

/** What connections need from the screens and the host app. `ui` and `boot` give the real functions at the start. */
export const netHost = boundLater<NetHost>('netHost', {
  showNotice: doNothing,
  backToLogin: doNothing,
  isLoginScene: () => false,
  showBusyIndicator: doNothing,
  hideBusyIndicator: doNothing,
  setDevicesValue: doNothing,
  loginView: returnNull,
  roleView: returnNull,
  closeSessionWindows: doNothing,
  hasHostApp: () => false,
  openWebPage: doNothing,
  sendtonative: doNothing,
});

/** The overlay covers the screen while the connection is lost. */
export const showConnectionOverlay = () => Config.CurScene?.disconnectionAniCrl?.(1);
export const hideConnectionOverlay = () => Config.CurScene?.disconnectionAniCrl?.(0);

/** Shows a notice whose button restarts the launch scene. Hides the lost-connection overlay, which would cover it. */
export function showRestartNotice(text: string) {
  hideConnectionOverlay();
  netHost.showNotice(text, () => netHost.backToLogin());
}
