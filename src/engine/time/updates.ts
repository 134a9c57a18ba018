interface Updating {
  readonly isRunning: boolean;
  readonly updating: boolean;
  begin(): void;
  tick(dt: number): void;
}

/** Components enabled since the last tick, and those updated in every tick, in the order of their enabling. */
class Updates {
  private readonly waking = new Set<Updating>();
  private readonly running = new Set<Updating>();

  add(one: Updating) {
    this.waking.add(one);
  }

  remove(one: Updating) {
    this.waking.delete(one);
    this.running.delete(one);
  }

  tick(dt: number) {
    const woken = [...this.waking];
    // A `start` may enable other components. Their own `start` runs in the next tick.
    this.waking.clear();
    for (const one of woken) {
      if (one.isRunning) one.begin();
      if (one.isRunning && one.updating) this.running.add(one);
    }
    for (const one of this.running) one.tick(dt);
  }
}

export const updates = new Updates();
