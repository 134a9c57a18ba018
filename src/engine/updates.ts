interface Updating {
  readonly isRunning: boolean;
  readonly updating: boolean;
  begin(): void;
  tick(dt: number): void;
}

/** Who waits for its `start`, and who is called every tick, in the order in which they woke. */
class Updates {
  private readonly started = new WeakSet<Updating>();
  private waiting: Updating[] = [];
  private readonly running = new Set<Updating>();

  add(one: Updating) {
    if (!this.started.has(one)) this.waiting.push(one);
    if (one.updating) this.running.add(one);
  }

  remove(one: Updating) {
    this.waiting = this.waiting.filter((other) => other !== one);
    this.running.delete(one);
  }

  tick(dt: number) {
    // A start may wake others; they have theirs in the next tick, as they would have had a frame later.
    for (const one of this.waiting.splice(0)) {
      if (!one.isRunning || this.started.has(one)) continue;
      this.started.add(one);
      one.begin();
    }
    for (const one of [...this.running]) if (one.isRunning && this.started.has(one)) one.tick(dt);
  }

  get size() {
    return this.running.size;
  }
}

export const updates = new Updates();
