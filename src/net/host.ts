import { Config } from '../defs/config';
import { asks } from '../engine/bind';
import type { Message } from './message';

/** A screen that talks with a gate while it is shown. */
export interface GateView {
  /** The gate is open. */
  onSvrConnect(): void;
  onMsgFromSvr(message: Message): void;
}

/** Passes a gate without the player, who need not hear of each step. */
export interface Passer extends GateView {
  /** The connection is gone; the notice would tell the player so. */
  lost(notice: string): void;
}

/**
 * What the network asks of the screens, beyond `Config.CurScene`. The program binds it at start; until then a notice
 * goes nowhere.
 */
export interface NetHost {
  /** A notice with one button, which runs `confirmed`. The game waits for it: only the next notice takes its place. */
  notice(text: string, confirmed: () => void): void;
  /** Leaves what is running and loads "LoginScene". */
  backToLogin(): void;
  isLoginScene(): boolean;
  /** 1 shows the login scene's busy indicator, 0 hides it. */
  loadAnimControl(shown: number): void;
  /** Sets the terminal kind before the login gate is opened. */
  setDevicesValue(): void;
  loginView(): GateView | null;
  roleView(): GateView | null;
  /** The server ended the session: dialogs and alerts that belong to it go. */
  closeSessionWindows(): void;
  /** An application around the page takes its orders. The browser of a phone is none. */
  hasApp(): boolean;
  /** Has the application open a page of the web. */
  openWebPage(address: string): void;
  sendtonative(command: string, text: string): void;
}

const nothing = () => {};
const none = () => null;

export const netHost = asks<NetHost>('netHost', {
  notice: nothing,
  backToLogin: nothing,
  isLoginScene: () => false,
  loadAnimControl: nothing,
  setDevicesValue: nothing,
  loginView: none,
  roleView: none,
  closeSessionWindows: nothing,
  hasApp: () => false,
  openWebPage: nothing,
  sendtonative: nothing,
});

/** A notice whose button starts the launch scene anew; the sign of the lost connection no longer covers it. */
export function tellAndRestart(text: string) {
  Config.CurScene?.disconnectionAniCrl?.(0);
  netHost.notice(text, () => netHost.backToLogin());
}
