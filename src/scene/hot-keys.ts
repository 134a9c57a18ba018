import { Config } from '../defs/config';
import { EditBox } from '../engine/controls/edit-box';
import { input } from '../engine/controls/input';
import { Component } from '../engine/tree/component';
import { isAsking } from '../ui/alert';
import { windowRows } from '../ui/windows';
import type { Hud } from './hud/hud';

/** Released keys do what the buttons of the screen do; a window's own key stands in its row. */
export class HotKeys extends Component {
  hud: Hud | null = null;
  /** Pressed while the player was not typing. */
  private readonly held = new Set<string>();

  protected override onLoad() {
    this.endWith(input.on('key-down', ({ code }) => EditBox.isTyping || this.held.add(code)));
    this.endWith(input.on('key-up', (event) => this.keyboardUp(event)));
    this.endWith(input.on('blur', () => this.held.clear()));
  }

  private keyboardUp({ code, ctrlKey, altKey, metaKey }: KeyboardEvent) {
    const isMeant = this.held.delete(code) && !EditBox.focused && !isAsking() && !ctrlKey && !altKey && !metaKey;
    if (!isMeant) return;
    const slot = /^Digit([1-6])$/.exec(code)?.[1];
    if (slot) return this.hud?.drugBar.noDrug_Click(Number(slot) - 1);
    const window = windowRows.openedBy(code);
    if (window) Config.MainScene?.toggle(window);
  }
}
