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
  lost(notice: string): void;
}

/**
 * What this folder needs from the screens, besides `Config.CurScene`. `ui` and `boot` implement it at the start; until
 * then the functions do nothing.
 */
export interface NetHost {
  /** Shows a notice whose button runs `confirmed`. Until it is pressed, only another such notice can replace it. */
  notice(text: string, confirmed: () => void): void;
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
  hasApp(): boolean;
  /** Opens a web page in the host app. */
  openWebPage(address: string): void;
  sendtonative(command: string, text: string): void;
}

const nothing = () => {};
const none = () => null;

export const netHost = boundLater<NetHost>('netHost', {
  notice: nothing,
  backToLogin: nothing,
  isLoginScene: () => false,
  showBusyIndicator: nothing,
  hideBusyIndicator: nothing,
  setDevicesValue: nothing,
  loginView: none,
  roleView: none,
  closeSessionWindows: nothing,
  hasApp: () => false,
  openWebPage: nothing,
  sendtonative: nothing,
});

/** The overlay covers the screen while the connection is lost. */
export const showConnectionOverlay = () => Config.CurScene?.disconnectionAniCrl?.(1);
export const hideConnectionOverlay = () => Config.CurScene?.disconnectionAniCrl?.(0);

/** Shows a notice whose button restarts the launch scene. Hides the lost-connection overlay, which would cover it. */
export function tellAndRestart(text: string) {
  hideConnectionOverlay();
  netHost.notice(text, () => netHost.backToLogin());
}
