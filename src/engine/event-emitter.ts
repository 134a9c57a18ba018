/** Events without data are emitted by their type alone. */
type EventArguments<Events, K extends keyof Events> = undefined extends Events[K]
  ? [data?: Events[K]]
  : [data: Events[K]];

/** Calls the handlers of events of several types. An exception in one handler doesn't stop the others. */
export class EventEmitter<Events> {
  private readonly handlers = new Map<keyof Events, Set<(data: never) => void>>();

  /** Returns a function that removes the handler. */
  on<K extends keyof Events>(type: K, handler: (data: Events[K]) => void): () => void {
    const handlers = this.handlers.get(type) ?? new Set();
    handlers.add(handler);
    this.handlers.set(type, handlers);
    return () => handlers.delete(handler);
  }

  emit<K extends keyof Events>(type: K, ...data: EventArguments<Events, K>) {
    for (const handler of [...(this.handlers.get(type) ?? [])]) {
      try {
        handler(data[0] as never);
      } catch (error) {
        console.error(String(type), error);
      }
    }
  }

  hasListeners(type: keyof Events) {
    return (this.handlers.get(type)?.size ?? 0) > 0;
  }
}
