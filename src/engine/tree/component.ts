import type { PointerEventMap, PointerEventType } from '../controls/pointer-event';
import { type EventHandler, EventMgr, type EventName } from '../event-bus';
import { clock } from '../time/clock';
import { scheduler } from '../time/scheduler';
import { type Tween, tween, tweens } from '../time/tween';
import { updateLoop } from '../time/update-loop';
import type { Node, NodeComponent } from './node';

/**
 * The behaviour of a node. A component can also be made without a node; its timers run all the same. When it is
 * destroyed, its listeners, timers and tweens end too.
 */
export class Component implements NodeComponent {
  // Private with `#`, because windows may give their own fields any name.
  #node: Node | null = null;
  #state: 'new' | 'loaded' | 'started' | 'gone' = 'new';
  #enabled = true;
  #enabledInHierarchy = false;
  readonly #cleanups = new Set<() => void>();

  get node(): Node {
    if (!this.#node) throw new Error(`${this.constructor.name} has no node`);
    return this.#node;
  }

  get isValid() {
    return this.#state !== 'gone' && (this.#node?.isValid ?? true);
  }

  /** Whether timers run and `update` is called. */
  get isRunning() {
    return this.#state !== 'gone' && (this.#node ? this.#enabledInHierarchy : true);
  }

  get enabled() {
    return this.#enabled;
  }
  set enabled(value: boolean) {
    if (value === this.#enabled) return;
    this.#enabled = value;
    if (!this.#node?.activeInHierarchy) return;
    if (value) this.enable();
    else this.disable();
  }

  // ---- hooks

  /** Once, as soon as the node is active in the running scene. */
  protected onLoad() {}
  /** Once, before the first update. */
  protected start() {}
  protected onEnable() {}
  protected onDisable() {}
  protected onDestroy() {}
  /** The node has another size or anchor. */
  protected onResized() {}
  /** The node's parent is another one, or has another size or anchor. */
  protected onParentResized() {}
  /** Every tick. */
  protected update?(dt: number): void;

  // ---- all of this ends with the component; if it begins after that, such as by a late answer, it ends at once

  /** Runs `cleanup` when the component is destroyed. Returns a function that runs it earlier. */
  protected whenDestroyed(cleanup: () => void) {
    if (this.#state === 'gone') cleanup();
    else this.#cleanups.add(cleanup);
    return () => {
      this.#cleanups.delete(cleanup);
      cleanup();
    };
  }

  /** Listens for an event of the game until the component is destroyed. */
  protected listen<K extends EventName>(name: K, handler: EventHandler<K>) {
    EventMgr.addEventListener(name, handler, this);
    return this.whenDestroyed(() => EventMgr.removeEventListener(name, handler, this));
  }

  /** Listens for touches or the mouse on any node. */
  protected onPointer<K extends PointerEventType>(
    node: Node,
    type: K,
    handler: (event: PointerEventMap<Node>[K]) => void,
  ) {
    return this.whenDestroyed(node.on(type, handler));
  }

  /** Every `seconds`, first after one interval; `repeat` counts the runs after the first. */
  schedule(callback: (dt: number) => void, seconds = 0, repeat = Infinity, delay = seconds) {
    if (this.#state !== 'gone') scheduler.schedule(this, callback, seconds, repeat, delay);
  }

  scheduleOnce(callback: (dt: number) => void, seconds = 0) {
    this.schedule(callback, 0, 0, seconds);
  }

  unschedule(callback: (dt: number) => void) {
    scheduler.unschedule(this, callback);
  }

  unscheduleAllCallbacks() {
    scheduler.unscheduleAll(this);
  }

  /** Runs `callback` after `ms` milliseconds of real time, also while the node is hidden. */
  after(ms: number, callback: () => void) {
    const cancel = clock.after(ms, () => {
      this.#cleanups.delete(cancel);
      if (this.isValid) this.#callSafely('timer', callback);
    });
    return this.whenDestroyed(cancel);
  }

  /** Creates a tween that stops when the component is destroyed. */
  protected tween<T extends object>(target: T): Tween<T> {
    const created = tween(target);
    created.owner = this;
    return created;
  }

  /** Removes the component from its node and ends it. Also ends one that has no node. */
  destroy() {
    if (this.#node?.isValid) this.#node.removeComponent(this);
    else this.dispose();
  }

  // ---- called by the node

  attach(node: Node) {
    this.#node = node;
  }

  /** Called when the node is active in the running scene for the first time. */
  load() {
    if (this.#state !== 'new') return;
    // The `onLoad` of another component may have hidden or destroyed the node.
    if (!this.#node?.activeInHierarchy) return;
    this.#state = 'loaded';
    this.#callSafely('onLoad', this.onLoad);
  }

  /** Called when the node or the component becomes active. Only when both are, the component begins to work. */
  enable() {
    if (!this.#enabled || this.#enabledInHierarchy || this.#state === 'new' || this.#state === 'gone') return;
    if (!this.#node?.activeInHierarchy) return;
    this.#enabledInHierarchy = true;
    updateLoop.add(this);
    this.#callSafely('onEnable', this.onEnable);
  }

  /** Called when the node or the component is no longer active. */
  disable() {
    if (!this.#enabledInHierarchy) return;
    this.#enabledInHierarchy = false;
    updateLoop.remove(this);
    this.#callSafely('onDisable', this.onDisable);
  }

  notifyResized() {
    this.#callSafely('onResized', this.onResized);
  }

  notifyParentResized() {
    this.#callSafely('onParentResized', this.onParentResized);
  }

  dispose() {
    if (this.#state === 'gone') return;
    this.disable();
    // A component without a node works as soon as it is made.
    const wasLoaded = this.#state !== 'new' || !this.#node;
    this.#state = 'gone';
    if (wasLoaded) this.#callSafely('onDestroy', this.onDestroy);
    scheduler.unscheduleAll(this);
    tweens.stopByOwner(this);
    for (const cleanup of this.#cleanups) this.#callSafely('ending', cleanup);
    this.#cleanups.clear();
  }

  // ---- called by the frame loop

  /** Called before the first update. */
  callStart() {
    if (this.#state !== 'loaded') return;
    this.#state = 'started';
    this.#callSafely('start', this.start);
  }

  callUpdate(dt: number) {
    this.#callSafely('update', this.update, dt);
  }

  get hasUpdate() {
    return this.update !== undefined;
  }

  /** An exception in one component must not stop the others. */
  #callSafely(hook: string, callback: ((dt: number) => void) | undefined, dt = 0) {
    try {
      callback?.call(this, dt);
    } catch (error) {
      console.error(`${hook} of ${this.constructor.name}`, error);
    }
  }
}
