import { Config } from '../defs/config';
import { appEvents } from '../engine/device/app-events';
import { Component } from '../engine/tree/component';
import { director } from '../engine/tree/director';
import { gameSocket } from '../net/game-gate';
import { reLogin } from '../net/relogin';
import { audioManager } from '../res/sound/audio-manager';
import { deleteToast } from '../ui/messages/toast';

const RECONNECT_DELAY_MS = 1000;

/** Stops the sound while the game is in the background. Restores a lost connection when the player comes back. */
export class Foreground extends Component {
  protected override onLoad() {
    // The page may have been hidden or shown again since the last stay in the world.
    this.setForeground(!globalThis.document?.hidden);
    this.whenDestroyed(appEvents.on('hide', () => this.onHide()));
    this.whenDestroyed(appEvents.on('show', () => this.onShow()));
    // The host application restarts the game as soon as the player has closed this message.
    this.whenDestroyed(appEvents.on('restart', () => globalThis.alert('gameScene-start')));
  }

  /** Turns the sound off while the player doesn't see the game. Returns whether he sees it. */
  private setForeground(isForeground: boolean) {
    Config.isForeground = isForeground;
    // This host application can cover the game while the page is in the foreground.
    const isVisible = isForeground && (!Config.quorlAPP || Config.quorlForeground);
    audioManager.isStop = !isVisible;
    return isVisible;
  }

  /** The page has been hidden, for example by another tab. */
  private onHide() {
    console.log('后台');
    this.setForeground(false);
  }

  /** The page is visible again: sounds come back, and a lost connection is restored. */
  private onShow() {
    console.log('前台');
    const isVisible = this.setForeground(true);
    // While this host application covers the game, its layers are hidden.
    if (Config.quorlAPP) Config.CurScene?.handleQuorlMutiply?.(isVisible ? 1 : 0);
    if (director.sceneName !== 'GameScene' || gameSocket.isConnected) return;
    if (Config.readyRelogin) {
      deleteToast();
      reLogin();
    }
    // A connection that the game itself has closed stays closed.
    else if (!gameSocket.activeCloseHandle) this.after(RECONNECT_DELAY_MS, () => gameSocket.reConnect());
  }
}
