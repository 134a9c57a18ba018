import type { PointerEvents, PointerKind } from '../controls/pointer-event';
import { type EventHandler, EventMgr, type EventName } from '../event-bus';
import { clock } from '../time/clock';
import { scheduler } from '../time/scheduler';
import { type Tween, tween, tweens } from '../time/tween';
import { updates } from '../time/updates';
import type { Attachment, Node } from './node';

/**
 * The behaviour of a node. A component can also be made without a node; its timers run all the same. When it is
 * destroyed, its listeners, timers and tweens end too.
 */
export class Component implements Attachment {
  // Private with `#`, because windows may give their own fields any name.
  #home: Node | null = null;
  #life: 'new' | 'loaded' | 'started' | 'gone' = 'new';
  #on = true;
  #running = false;
  readonly #endings = new Set<() => void>();

  get node(): Node {
    if (!this.#home) throw new Error(`${this.constructor.name} has no node`);
    return this.#home;
  }

  get isValid() {
    return this.#life !== 'gone' && (this.#home?.isValid ?? true);
  }

  /** Whether timers run and `update` is called. */
  get isRunning() {
    return this.#life !== 'gone' && (this.#home ? this.#running : true);
  }

  get enabled() {
    return this.#on;
  }
  set enabled(value: boolean) {
    if (value === this.#on) return;
    this.#on = value;
    if (!this.#home?.activeInHierarchy) return;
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

  /** Runs `end` when the component is destroyed. Returns a function that runs it earlier. */
  protected whenDestroyed(end: () => void) {
    if (this.#life === 'gone') end();
    else this.#endings.add(end);
    return () => {
      this.#endings.delete(end);
      end();
    };
  }

  protected listen<K extends EventName>(name: K, handler: EventHandler<K>) {
    EventMgr.addEventListener(name, handler, this);
    return this.whenDestroyed(() => EventMgr.removeEventListener(name, handler, this));
  }

  /** Hears touches and mouse on any node. */
  protected onPointer<K extends PointerKind>(node: Node, kind: K, handler: (event: PointerEvents<Node>[K]) => void) {
    return this.whenDestroyed(node.on(kind, handler));
  }

  /** Every `seconds`, first after one interval; `repeat` counts the runs after the first. */
  schedule(run: (dt: number) => void, seconds = 0, repeat = Infinity, delay = seconds) {
    if (this.#life !== 'gone') scheduler.schedule(this, run, seconds, repeat, delay);
  }

  scheduleOnce(run: (dt: number) => void, seconds = 0) {
    this.schedule(run, 0, 0, seconds);
  }

  unschedule(run: (dt: number) => void) {
    scheduler.unschedule(this, run);
  }

  unscheduleAllCallbacks() {
    scheduler.unscheduleAll(this);
  }

  /** Runs `run` after `ms` milliseconds of real time, also while the node is hidden. */
  after(ms: number, run: () => void) {
    const cancel = clock.after(ms, () => {
      this.#endings.delete(cancel);
      if (this.isValid) this.#guard('timer', run);
    });
    return this.whenDestroyed(cancel);
  }

  protected tween<T extends object>(target: T): Tween<T> {
    const made = tween(target);
    made.owner = this;
    return made;
  }

  /** Removes the component from its node and ends it. Also ends one that has no node. */
  destroy() {
    if (this.#home?.isValid) this.#home.remove(this);
    else this.dispose();
  }

  // ---- called by the node

  attach(node: Node) {
    this.#home = node;
  }

  load() {
    if (this.#life !== 'new') return;
    // The `onLoad` of another component may have hidden or destroyed the node.
    if (!this.#home?.activeInHierarchy) return;
    this.#life = 'loaded';
    this.#guard('onLoad', this.onLoad);
  }

  enable() {
    if (!this.#on || this.#running || this.#life === 'new' || this.#life === 'gone') return;
    if (!this.#home?.activeInHierarchy) return;
    this.#running = true;
    updates.add(this);
    this.#guard('onEnable', this.onEnable);
  }

  disable() {
    if (!this.#running) return;
    this.#running = false;
    updates.remove(this);
    this.#guard('onDisable', this.onDisable);
  }

  resized() {
    this.#guard('onResized', this.onResized);
  }

  parentResized() {
    this.#guard('onParentResized', this.onParentResized);
  }

  dispose() {
    if (this.#life === 'gone') return;
    this.disable();
    const wasLoaded = this.#life !== 'new' || !this.#home;
    this.#life = 'gone';
    if (wasLoaded) this.#guard('onDestroy', this.onDestroy);
    scheduler.unscheduleAll(this);
    tweens.stopOwnedBy(this);
    for (const end of this.#endings) this.#guard('ending', end);
    this.#endings.clear();
  }

  // ---- called by the frame loop

  /** Before the first update. */
  begin() {
    if (this.#life !== 'loaded') return;
    this.#life = 'started';
    this.#guard('start', this.start);
  }

  tick(dt: number) {
    this.#guard('update', this.update, dt);
  }

  get updating() {
    return this.update !== undefined;
  }

  /** An exception in one component must not stop the others. */
  #guard(hook: string, run: ((dt: number) => void) | undefined, dt = 0) {
    try {
      run?.call(this, dt);
    } catch (error) {
      console.error(`${hook} of ${this.constructor.name}`, error);
    }
  }
}
