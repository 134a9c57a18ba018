import { Config } from '../defs/config';
import type { MainSceneSlot } from '../defs/state/slots';
import { flagGetters, openFlags, type SceneFlags, type WindowName, type WindowPlace } from '../defs/windows';
import { Button } from '../engine/controls/button';
import { EventMgr } from '../engine/event-bus';
import { createThrottle } from '../engine/time/throttle';
import { Component } from '../engine/tree/component';
import type { Node } from '../engine/tree/node';
import { send } from '../net/send';
import { MIN_PRESS_INTERVAL_MS } from '../ui/kit/window';
import { WindowLayer } from '../ui/kit/window-touch-move';
import { publicLayoutNode } from '../ui/window-row';
import { prefabsOf, type WindowDefinition, windowRegistry } from '../ui/windows';

/** Whether a window is opened by the server's answer, so that its request is sent before it opens. */
const isOpenedByAnswer = ({ opensOnAnswer }: WindowDefinition) =>
  typeof opensOnAnswer === 'function' ? opensOnAnswer() : opensOnAnswer;

/** Opens and closes windows by name and keeps their order. What a window shows is its own matter. */
export class MainScene extends Component implements Omit<MainSceneSlot, keyof SceneFlags> {
  openHumTab = 1;
  private readonly mayToggle = createThrottle(MIN_PRESS_INTERVAL_MS);

  /** Other code opens and closes windows through `Config.MainScene`. */
  protected override onLoad() {
    // Other windows ask with flags such as `openRole` whether a window is open.
    const flags = flagGetters(openFlags.scene, (name) => this.isOpen(name));
    Config.MainScene = Object.defineProperties(this, flags) as this & MainSceneSlot;
    this.listen('CREATE_PLAYER', () => this.refreshOpenWindows());
    this.UIBox?.addComponent(WindowLayer);
  }

  /** Not in `onLoad`, because the panels of the main screen don't all exist before. */
  protected override start() {
    this.connectButtons();
  }

  protected override onDestroy() {
    if (Object.is(Config.MainScene, this)) Config.MainScene = null;
  }

  /** Makes the buttons of the main screen open and close their windows. */
  private connectButtons() {
    const screen = this.node.child('UIMain');
    if (!screen) return;
    for (const { prefab, buttons = [] } of windowRegistry.all())
      for (const name of buttons) {
        const nodes = screen.findComponents(Button).filter(({ node }) => node.name === name);
        for (const button of nodes) button.onClick = () => this.toggle(prefab.name);
        if (!nodes.length) console.error(`${prefab.name}: the main screen has no button ${name}`);
      }
  }

  private get UIBox() {
    return this.node.child('UIBox');
  }

  /** Opens a window, or brings it to the front if it is already open. */
  open(name: WindowName, placement?: WindowPlace): Node | null {
    const row = windowRegistry.get(name);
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
    const window = prefab.instantiate();
    const place = placement ?? row.placement;
    if (place === 'row') {
      const windowsInRow = publicLayoutNode();
      windowsInRow?.addChild(window);
      this.touchStartSetIndex(windowsInRow);
    } else this.openWindow(window);
    if (!isOpenedByAnswer(row)) this.sendRequests(row);
    return window;
  }

  /** Does what a press of the window's button does: opens or closes it. */
  toggle(name: WindowName) {
    const row = windowRegistry.get(name);
    if (row?.ignoresQuickPresses && !this.mayToggle()) return;
    const existing = row?.opensOnly ? undefined : this.instanceOfMem(name);
    if (existing && !row?.hidesOnClose) return this.closeWindow(name);
    if (existing?.active) {
      existing.active = false;
      return;
    }
    if (row?.canOpen?.() === false) return;
    if (row && isOpenedByAnswer(row)) this.sendRequests(row);
    else this.open(name);
  }

  /** Asks the server for what a window shows. */
  private sendRequests({ ask }: WindowDefinition, openWindow?: Node) {
    for (const packet of ask?.(openWindow) ?? []) send(packet);
  }

  /** Asks again for what open windows show. It may have changed before the player entered the world anew. */
  private refreshOpenWindows() {
    for (const row of windowRegistry.all()) {
      const openWindow = this.instanceOfMem(row.prefab.name);
      // An answer that opens its window would bring a hidden one back.
      if (openWindow && (openWindow.active || !isOpenedByAnswer(row))) this.sendRequests(row, openWindow);
    }
  }

  /** Adds a new window in front of all others, except those that stay above it. */
  openWindow(window: Node) {
    this.UIBox?.addChild(window);
    this.touchStartSetIndex(window);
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

  /** Finds the node of an open or hidden window. */
  instanceOfMem(name: WindowName): Node | undefined {
    const row = windowRegistry.get(name);
    if (!row) return undefined;
    // Windows that stand side by side are in a node of their own.
    for (const parent of [this.UIBox, this.UIBox?.child('publicLayoutNode')])
      for (const prefab of prefabsOf(row)) {
        const window = parent?.child(prefab.name);
        if (window) return window;
      }
    return undefined;
  }

  /** Brings a window to the front, with the windows that stay above it. Only notices and dragged items cover it. */
  touchStartSetIndex(window: Node | null) {
    if (window) for (const node of [window, ...this.windowsOver(window)]) node.bringToFront();
    this.bottomLayer();
  }

  /** The windows that stay above `window`, which may also be the row of windows that stand side by side. */
  private windowsOver(window: Node) {
    const upperWindows: Node[] = [];
    for (const { prefab, over } of windowRegistry.all()) {
      const lowerWindow = over && this.instanceOfMem(over);
      if (!lowerWindow || (lowerWindow !== window && lowerWindow.parent !== window)) continue;
      const upperWindow = this.instanceOfMem(prefab.name);
      if (upperWindow) upperWindows.push(upperWindow);
    }
    return upperWindows.sort((a, b) => a.siblingIndex - b.siblingIndex);
  }

  /** Keeps notices, questions and dragged items above all windows. */
  private bottomLayer() {
    for (const name of ['alert', 'dragLayer']) {
      const layer = this.UIBox?.child(name);
      if (layer) layer.bringToFront();
    }
  }
}
