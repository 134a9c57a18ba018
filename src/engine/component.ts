import { clock } from './clock';
import { type EventHandler, EventMgr, type EventName } from './event-bus';
import type { Attachment, Node } from './node';
import type { PointerEvents, PointerKind } from './pointer-event';
import { scheduler } from './scheduler';
import { type Tween, tween, tweens } from './tween';
import { updates } from './updates';

const attempt = (what: string, run: () => void) => {
  try {
    run();
  } catch (error) {
    console.error(what, error);
  }
};

/**
 * Behaviour of a node, or, made without one, a thing of its own whose timers run all the same.
 * Whatever it listens to, schedules or starts ends with it.
 */
export class Component implements Attachment {
  // Hard private: windows may call their own fields anything.
  #home: Node | null = null;
  #life: 'new' | 'loaded' | 'gone' = 'new';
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

  /** Timers run; updates come. */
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
  /** Every tick. */
  protected update?(dt: number): void;

  // ---- what ends with the component

  /** Runs `end` when the component goes. */
  protected endWith(end: () => void) {
    this.#endings.add(end);
    return () => {
      this.#endings.delete(end);
      end();
    };
  }

  protected listen<K extends EventName>(name: K, handler: EventHandler<K>) {
    EventMgr.addEventListener(name, handler, this);
    return this.endWith(() => EventMgr.removeEventListener(name, handler, this));
  }

  /** Hears touches and mouse on any node. */
  protected hear<K extends PointerKind>(node: Node, kind: K, handler: (event: PointerEvents<Node>[K]) => void) {
    return this.endWith(node.on(kind, handler));
  }

  /** Every `seconds`, first after one interval; `repeat` counts the runs after the first. */
  schedule(run: (dt: number) => void, seconds = 0, repeat = Infinity, delay = seconds) {
    scheduler.schedule(this, run, seconds, repeat, delay);
  }

  scheduleOnce(run: (dt: number) => void, seconds = 0) {
    scheduler.schedule(this, run, 0, 0, seconds);
  }

  unschedule(run: (dt: number) => void) {
    scheduler.unschedule(this, run);
  }

  unscheduleAllCallbacks() {
    scheduler.unscheduleAll(this);
  }

  /** By the wall clock, also while the node is hidden. */
  after(ms: number, run: () => void) {
    const cancel = clock.after(ms, () => {
      this.#endings.delete(cancel);
      attempt('timer', run);
    });
    return this.endWith(cancel);
  }

  protected tween<T extends object>(target: T): Tween<T> {
    const made = tween(target);
    made.owner = this;
    return made;
  }

  /** Takes the component off its node, or ends one that never had any. */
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
    this.#life = 'loaded';
    attempt(`onLoad of ${this.constructor.name}`, () => this.onLoad());
  }

  enable() {
    if (!this.#on || this.#running || this.#life !== 'loaded' || !this.#home?.activeInHierarchy) return;
    this.#running = true;
    updates.add(this);
    attempt(`onEnable of ${this.constructor.name}`, () => this.onEnable());
  }

  disable() {
    if (!this.#running) return;
    this.#running = false;
    updates.remove(this);
    attempt(`onDisable of ${this.constructor.name}`, () => this.onDisable());
  }

  resized() {
    this.onResized();
  }

  dispose() {
    if (this.#life === 'gone') return;
    this.disable();
    const wasLoaded = this.#life === 'loaded' || !this.#home;
    this.#life = 'gone';
    if (wasLoaded) attempt(`onDestroy of ${this.constructor.name}`, () => this.onDestroy());
    scheduler.unscheduleAll(this);
    tweens.stopOwnedBy(this);
    for (const end of [...this.#endings]) end();
    this.#endings.clear();
  }

  /** For the frame loop: `start` runs before the first update. */
  readonly begin = () => attempt(`start of ${this.constructor.name}`, () => this.start());
  readonly tick = (dt: number) => attempt(`update of ${this.constructor.name}`, () => this.update?.(dt));
  get updating() {
    return this.update !== undefined;
  }
}
