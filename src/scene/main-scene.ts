import { Config } from '../defs/config';
import { type MainSceneSlot, type OpenFlag, openFlags } from '../defs/state/slots';
import { Button } from '../engine/button';
import { clock } from '../engine/clock';
import { Component } from '../engine/component';
import { EventMgr } from '../engine/event-bus';
import type { Node } from '../engine/node';
import { send } from '../net/send';
import { nodeNames, type WindowRow, windowRows } from '../ui/windows';

/** Milliseconds between two presses that both count. */
const PRESS_PAUSE = 500;

/** Opens and closes windows by name and keeps their order. What a window shows is its own matter. */
export class MainScene extends Component implements Omit<MainSceneSlot, OpenFlag> {
  openHumTab = 1;
  private pressedAt = -Infinity;

  protected override onLoad() {
    const isOpen = (flag: OpenFlag) => () =>
      [...windowRows.all()].some((row) => row.flag === flag && this.nodeOf(row) !== undefined);
    const flags = Object.fromEntries(openFlags.map((flag) => [flag, { get: isOpen(flag) }]));
    Config.MainScene = Object.defineProperties(this, flags) as this & MainSceneSlot;
    this.connectButtons();
  }

  protected override onDestroy() {
    if (Object.is(Config.MainScene, this)) Config.MainScene = null;
  }

  /** Gives the buttons of the main screen their windows. */
  private connectButtons() {
    const screen = this.node.child('UIMain');
    if (!screen) return;
    for (const { prefab, buttons = [] } of windowRows.all())
      for (const name of buttons) {
        const button = screen.descendant(name);
        if (!button) throw new Error(`${prefab.name}: the main screen has no button ${name}`);
        button.need(Button).clicked = () => this.toggle(prefab.name);
      }
  }

  private get UIBox() {
    return this.node.child('UIBox');
  }

  private nodeOf(row: WindowRow) {
    for (const name of nodeNames(row)) {
      const node = this.instanceOfMem(name);
      if (node) return node;
    }
    return undefined;
  }

  open(name: string): Node | null {
    const row = windowRows.get(name);
    if (!row) {
      console.error(`no window ${name}`);
      return null;
    }
    const open = this.nodeOf(row);
    if (open) {
      if (row.stays && !open.active) open.setPosition(0, 0);
      open.active = true;
      this.touchStartSetIndex(open);
      return open;
    }
    const window = ((Config.isAlt && row.alternate) || row.prefab).make();
    this.openWindow(window);
    this.ask(row);
    return window;
  }

  toggle(name: string) {
    const row = windowRows.get(name);
    if (row?.guarded && !this.accepts()) return;
    const open = row && this.nodeOf(row);
    if (open && !row.stays) return this.closeWindow(open.name);
    if (open?.active) {
      open.active = false;
      return;
    }
    if (row?.mayOpen?.() === false) return;
    if (row?.waits) this.ask(row);
    else this.open(name);
  }

  private accepts() {
    const now = clock.monotonic();
    if (now - this.pressedAt < PRESS_PAUSE) return false;
    this.pressedAt = now;
    return true;
  }

  private ask({ ask }: WindowRow) {
    for (const packet of ask?.() ?? []) send(packet);
  }

  openWindow(window: Node) {
    this.UIBox?.addChild(window);
    this.bottomLayer();
  }

  /** Tells the window before it goes, so that it can end its animations. */
  closeWindow(name: string) {
    const window = this.instanceOfMem(name);
    if (!window) return;
    EventMgr.raiseEvent('REMOEV_ANI', [name]);
    window.destroy();
  }

  closeAll() {
    for (const { name } of [...(this.UIBox?.children ?? [])]) if (name !== 'dragLayer') this.closeWindow(name);
  }

  instanceOfMem(name: string): Node | undefined {
    return this.UIBox?.child(name) ?? undefined;
  }

  touchStartSetIndex(window: Node | null) {
    if (window) window.siblingIndex = -1;
    this.bottomLayer();
  }

  /** What is dragged lies over all windows. */
  private bottomLayer() {
    const layer = this.instanceOfMem('dragLayer');
    if (layer) layer.siblingIndex = -1;
  }
}
