import { Config } from '../defs/config';
import type { MainSceneSlot } from '../defs/state/slots';
import { flagGetters, openFlags, type SceneFlags, type WindowName, type WindowPlace } from '../defs/windows';
import { Button } from '../engine/controls/button';
import { EventMgr } from '../engine/event-bus';
import { atMostEvery } from '../engine/time/at-most-every';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { send } from '../net/send';
import { PRESS_PAUSE } from '../ui/kit/window';
import { WindowRoom } from '../ui/kit/window-touch-move';
import { publicLayoutNode } from '../ui/window-row';
import { prefabsOf, type WindowRow, windowRows } from '../ui/windows';

/** Whether a window is opened by the server's answer, so that its request is sent before it opens. */
const waitsForServer = ({ opensOnAnswer }: WindowRow) =>
  typeof opensOnAnswer === 'function' ? opensOnAnswer() : opensOnAnswer;

/** Opens and closes windows by name and keeps their order. What a window shows is its own matter. */
export class MainScene extends Component implements Omit<MainSceneSlot, keyof SceneFlags> {
  openHumTab = 1;
  private readonly isPauseOver = atMostEvery(PRESS_PAUSE);

  protected override onLoad() {
    const flags = flagGetters(openFlags.scene, (name) => this.isOpen(name));
    Config.MainScene = Object.defineProperties(this, flags) as this & MainSceneSlot;
    this.listen('CREATE_PLAYER', () => this.askAgain());
    this.UIBox?.add(WindowRoom);
  }

  /** Only now all panels of the main screen exist. */
  protected override start() {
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
        const found = screen.all(Button).filter(({ node }) => node.name === name);
        for (const button of found) button.clicked = () => this.toggle(prefab.name);
        if (!found.length) console.error(`${prefab.name}: the main screen has no button ${name}`);
      }
  }

  private get UIBox() {
    return this.node.child('UIBox');
  }

  open(name: WindowName, stands?: WindowPlace): Node | null {
    const row = windowRows.get(name);
    if (!row) {
      console.error(`no window ${name}`);
      return null;
    }
    const existing = this.instanceOfMem(name);
    if (existing) {
      if (row.hidesOnClose && !existing.active) existing.setPosition(0, 0);
      existing.active = true;
      this.touchStartSetIndex(existing);
      return existing;
    }
    const prefab = Config.isAlt && row.alternate ? row.alternate : row.prefab;
    const window = prefab.make();
    const place = stands ?? row.stands;
    if (place === 'row') {
      const shared = publicLayoutNode();
      shared?.addChild(window);
      this.touchStartSetIndex(shared);
    } else this.openWindow(window);
    if (!waitsForServer(row)) this.ask(row);
    return window;
  }

  toggle(name: WindowName) {
    const row = windowRows.get(name);
    if (row?.ignoresQuickPresses && !this.isPauseOver()) return;
    const existing = row?.opensOnly ? undefined : this.instanceOfMem(name);
    if (existing && !row?.hidesOnClose) return this.closeWindow(name);
    if (existing?.active) {
      existing.active = false;
      return;
    }
    if (row?.mayOpen?.() === false) return;
    if (row && waitsForServer(row)) this.ask(row);
    else this.open(name);
  }

  private ask({ ask }: WindowRow, open?: Node) {
    for (const packet of ask?.(open) ?? []) send(packet);
  }

  /** The player comes into the world anew: what his windows show may have changed meanwhile. */
  private askAgain() {
    for (const row of windowRows.all()) {
      const open = this.instanceOfMem(row.prefab.name);
      // An answer that opens its window would bring a hidden one back.
      if (open && (open.active || !waitsForServer(row))) this.ask(row, open);
    }
  }

  openWindow(window: Node) {
    this.UIBox?.addChild(window);
    this.bottomLayer();
  }

  closeWindow(name: WindowName) {
    const window = this.instanceOfMem(name);
    if (window) this.close(window);
  }

  /** Raises an event before the window is destroyed, so that it can end its animations. */
  private close(window: Node) {
    EventMgr.raiseEvent('REMOEV_ANI', [window.name]);
    window.destroy();
  }

  closeAll() {
    for (const node of [...(this.UIBox?.children ?? [])]) if (node.name !== 'dragLayer') this.close(node);
  }

  isOpen(name: WindowName) {
    return this.instanceOfMem(name) !== undefined;
  }

  instanceOfMem(name: WindowName): Node | undefined {
    const row = windowRows.get(name);
    if (!row) return undefined;
    for (const place of [this.UIBox, this.UIBox?.child('publicLayoutNode')])
      for (const prefab of prefabsOf(row)) {
        const window = place?.child(prefab.name);
        if (window) return window;
      }
    return undefined;
  }

  touchStartSetIndex(window: Node | null) {
    if (window) for (const node of [window, ...this.windowsOver(window)]) node.toFront();
    this.bottomLayer();
  }

  /** The windows that stay above `window`, which may also be the row of windows that stand side by side. */
  private windowsOver(window: Node) {
    const found: Node[] = [];
    for (const { prefab, over } of windowRows.all()) {
      const opener = over && this.instanceOfMem(over);
      if (!opener || (opener !== window && opener.parent !== window)) continue;
      const opened = this.instanceOfMem(prefab.name);
      if (opened) found.push(opened);
    }
    return found.sort((a, b) => a.siblingIndex - b.siblingIndex);
  }

  /** Keeps notices, questions and dragged items above all windows. */
  private bottomLayer() {
    for (const name of ['alert', 'dragLayer']) {
      const layer = this.UIBox?.child(name);
      if (layer) layer.toFront();
    }
  }
}
