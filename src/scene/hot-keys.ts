import { Config } from '../defs/config';
import { EditBox } from '../engine/controls/edit-box';
import { input } from '../engine/controls/input';
import { Component } from '../engine/tree/component';
import { isAlertOpen } from '../ui/alert';
import { windowRegistry } from '../ui/windows';
import type { Hud } from './hud/hud';

/** Whether a key press is a shortcut of the browser or the system. */
const isShortcut = ({ ctrlKey, altKey, metaKey }: KeyboardEvent) => ctrlKey || altKey || metaKey;

/** Released keys act like buttons: 1 to 6 use the drug bar, others open the window whose `WindowDefinition` names them. */
export class HotKeys extends Component {
  hud: Hud | null = null;
  /** Keys that were pressed for the game. After Ctrl+S, for example, S isn't one, even if Ctrl is released first. */
  private readonly heldKeys = new Set<string>();

  /** A key acts when it is released, but only if it was pressed for the game. */
  protected override onLoad() {
    this.whenDestroyed(input.on('key-down', (event) => this.keyboardDown(event)));
    this.whenDestroyed(input.on('key-up', (event) => this.keyboardUp(event)));
    this.whenDestroyed(input.on('blur', () => this.heldKeys.clear()));
  }

  private keyboardDown(event: KeyboardEvent) {
    if (!event.repeat && !EditBox.isTyping && !isShortcut(event)) this.heldKeys.add(event.code);
  }

  private keyboardUp(event: KeyboardEvent) {
    const { code } = event;
    const wasHeld = this.heldKeys.delete(code);
    if (!wasHeld || EditBox.focused || isAlertOpen() || isShortcut(event)) return;
    const digit = /^Digit([1-6])$/.exec(code)?.[1];
    // The keys 1 to 6 use the potions.
    if (digit) return this.hud?.drugBar.noDrug_Click(Number(digit) - 1);
    const windowName = windowRegistry.openedBy(code);
    if (windowName) Config.MainScene?.toggle(windowName);
  }
}
