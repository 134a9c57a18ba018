/** Events without data are emitted by their kind alone. */
type DataOf<Events, K extends keyof Events> = undefined extends Events[K] ? [data?: Events[K]] : [data: Events[K]];

/** Listeners for events of several kinds. An exception in one listener doesn't stop the others. */
export class Signals<Events> {
  private readonly handlers = new Map<keyof Events, Set<(data: never) => void>>();

  /** Returns a function that removes the handler. */
  on<K extends keyof Events>(kind: K, handler: (data: Events[K]) => void): () => void {
    const handlers = this.handlers.get(kind) ?? new Set();
    handlers.add(handler);
    this.handlers.set(kind, handlers);
    return () => handlers.delete(handler);
  }

  emit<K extends keyof Events>(kind: K, ...data: DataOf<Events, K>) {
    for (const handler of [...(this.handlers.get(kind) ?? [])]) {
      try {
        handler(data[0] as never);
      } catch (error) {
        console.error(String(kind), error);
      }
    }
  }

  hears(kind: keyof Events) {
    return (this.handlers.get(kind)?.size ?? 0) > 0;
  }
}
