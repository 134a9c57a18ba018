import { isGone } from './tree/gone';

/** Event name to event data. The game's own events are added where they are defined. */
// biome-ignore lint/suspicious/noEmptyInterface: others add to it
export interface GameEvents {}

export type EventName = keyof GameEvents & string;
export type EventHandler<K extends EventName> = (data: GameEvents[K], name: K) => void;
/** Events without data are raised by their name alone. */
export type EventData<K extends EventName> = undefined extends GameEvents[K]
  ? [data?: GameEvents[K]]
  : [data: GameEvents[K]];

type Listener = { callback: (data: never, name: never) => void; target: unknown };

class EventBus {
  private readonly listeners = new Map<string, Listener[]>();
  private readonly afterReset: (() => void)[] = [];

  /** Adds a listener. If this callback is already registered for this target, nothing changes. */
  addEventListener<K extends EventName>(name: K, callback: EventHandler<K>, target?: unknown) {
    if (!name) {
      console.warn('a listener needs an event name');
      return;
    }
    const list = this.listeners.get(name) ?? [];
    if (list.some((one) => one.callback === callback && one.target === target)) return;
    list.push({ callback, target });
    this.listeners.set(name, list);
  }

  /** Without a target, removes the first listener with that callback. */
  removeEventListener<K extends EventName>(name: K, callback: EventHandler<K>, target?: unknown) {
    const list = this.listeners.get(name) ?? [];
    const index = list.findIndex((one) => one.callback === callback && (target === undefined || one.target === target));
    if (index >= 0) list.splice(index, 1);
  }

  /**
   * Calls the listeners in order of registration. An exception in one doesn't stop the others. A listener whose target
   * has been destroyed is skipped.
   */
  raiseEvent<K extends EventName>(name: K, ...data: EventData<K>) {
    for (const { callback, target } of [...(this.listeners.get(name) ?? [])]) {
      if (isGone(target)) continue;
      try {
        callback.call(target, data[0] as never, name as never);
      } catch (error) {
        console.error(`listener of ${name}`, error);
      }
    }
  }

  /** Calls `listen`, which adds listeners, now and after every `resetEventMgr`. */
  always(listen: () => void) {
    this.afterReset.push(listen);
    listen();
  }

  /** Drops every listener. */
  resetEventMgr() {
    this.listeners.clear();
    for (const listen of this.afterReset) listen();
  }

  /** The number of listeners, to find those that were never removed. */
  get size() {
    let count = 0;
    for (const list of this.listeners.values()) count += list.length;
    return count;
  }
}

export const EventMgr = new EventBus();
