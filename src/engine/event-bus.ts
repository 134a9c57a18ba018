import { isDestroyed } from './tree/is-destroyed';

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
  private readonly permanentListenerSetups: (() => void)[] = [];

  /** Adds a listener. If this callback is already registered for this target, nothing changes. */
  addEventListener<K extends EventName>(name: K, callback: EventHandler<K>, target?: unknown) {
    if (!name) {
      console.warn('a listener needs an event name');
      return;
    }
    const listeners = this.listeners.get(name) ?? [];
    if (listeners.some((listener) => listener.callback === callback && listener.target === target)) return;
    listeners.push({ callback, target });
    this.listeners.set(name, listeners);
  }

  /** Without a target, removes the first listener with that callback. */
  removeEventListener<K extends EventName>(name: K, callback: EventHandler<K>, target?: unknown) {
    const listeners = this.listeners.get(name) ?? [];
    const index = listeners.findIndex(
      (listener) => listener.callback === callback && (target === undefined || listener.target === target),
    );
    if (index >= 0) listeners.splice(index, 1);
  }

  /**
   * Calls the listeners in order of registration. An exception in one doesn't stop the others. A listener whose target
   * has been destroyed is skipped.
   */
  raiseEvent<K extends EventName>(name: K, ...data: EventData<K>) {
    for (const { callback, target } of [...(this.listeners.get(name) ?? [])]) {
      if (isDestroyed(target)) continue;
      try {
        callback.call(target, data[0] as never, name as never);
      } catch (error) {
        console.error(`listener of ${name}`, error);
      }
    }
  }

  /** Calls `addListeners` now and after every `resetEventMgr`, so that its listeners are never lost. */
  addPermanentListeners(addListeners: () => void) {
    this.permanentListenerSetups.push(addListeners);
    addListeners();
  }

  /** Removes all listeners except those of `addPermanentListeners`. */
  resetEventMgr() {
    this.listeners.clear();
    for (const addListeners of this.permanentListenerSetups) addListeners();
  }

  /** The number of listeners, to find those that were never removed. */
  get size() {
    let count = 0;
    for (const listeners of this.listeners.values()) count += listeners.length;
    return count;
  }
}

export const EventMgr = new EventBus();
