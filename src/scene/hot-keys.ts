import { Config } from '../defs/config';
import { EditBox } from '../engine/controls/edit-box';
import { input } from '../engine/controls/input';
import { Component } from '../engine/tree/component';
import { isAsking } from '../ui/alert';
import { windowRows } from '../ui/windows';
import type { Hud } from './hud/hud';

/** With these keys the browser or the system is meant. */
const isShortcut = ({ ctrlKey, altKey, metaKey }: KeyboardEvent) => ctrlKey || altKey || metaKey;

/** Released keys do what the buttons of the screen do; a window's own key stands in its row. */
export class HotKeys extends Component {
  hud: Hud | null = null;
  /** Pressed for the game: what matters is how a key goes down, whichever of several is released first. */
  private readonly held = new Set<string>();

  protected override onLoad() {
    this.endWith(input.on('key-down', (event) => this.keyboardDown(event)));
    this.endWith(input.on('key-up', (event) => this.keyboardUp(event)));
    this.endWith(input.on('blur', () => this.held.clear()));
  }

  private keyboardDown(event: KeyboardEvent) {
    if (!event.repeat && !EditBox.isTyping && !isShortcut(event)) this.held.add(event.code);
  }

  private keyboardUp(event: KeyboardEvent) {
    const { code } = event;
    if (!this.held.delete(code) || EditBox.focused || isAsking() || isShortcut(event)) return;
    const slot = /^Digit([1-6])$/.exec(code)?.[1];
    if (slot) return this.hud?.drugBar.noDrug_Click(Number(slot) - 1);
    const window = windowRows.openedBy(code);
    if (window) Config.MainScene?.toggle(window);
  }
}
