type AppEvent = 'show' | 'hide' | 'low-memory' | 'resize';

const listeners = new Map<AppEvent, Set<() => void>>();

/** Tells when the application comes to the front, goes to the back, runs short of memory or changes its size. */
export const appEvents = {
  /** The answer removes the listener. */
  on(event: AppEvent, run: () => void): () => void {
    const set = listeners.get(event) ?? new Set();
    listeners.set(event, set.add(run));
    return () => set.delete(run);
  },
  emit(event: AppEvent) {
    for (const run of [...(listeners.get(event) ?? [])]) run();
  },
};
