/** All time in the client comes from here, so that a test can step it by hand. */
export interface Clock {
  /** Wall clock, in milliseconds since 1970. It is set forward with the computer's, but never back. */
  now(): number;
  /** Milliseconds since some fixed moment; never jumps. */
  monotonic(): number;
  /** Runs `run` once after `ms` milliseconds. Returns a function that cancels it. */
  after(ms: number, run: () => void): () => void;
}

/** Wall-clock time at which `performance.now()` was 0, by the latest time that the computer's clock has shown. */
let start = 0;

/** Milliseconds. Browsers run longer timers at once. */
const LONGEST_TIMER = 2 ** 31 - 1;

const systemClock: Clock = {
  // Otherwise, setting the computer's clock back by an hour would make every cooldown and pause an hour longer.
  now() {
    const passed = performance.now();
    start = Math.max(start, Date.now() - passed);
    return Math.floor(start + passed);
  },
  monotonic: () => performance.now(),
  after(ms, run) {
    const timer = setTimeout(run, Math.min(ms, LONGEST_TIMER));
    return () => clearTimeout(timer);
  },
};

let current = systemClock;

export const clock = {
  now: () => current.now(),
  monotonic: () => current.monotonic(),
  after: (ms: number, run: () => void) => current.after(ms, run),
  /** Runs `run` every `ms` milliseconds until the returned function is called. */
  every(ms: number, run: () => void): () => void {
    let cancel = () => {};
    const next = () => {
      cancel = current.after(ms, () => {
        next();
        run();
      });
    };
    next();
    return () => cancel();
  },
};

/** Replaces the clock; without an argument, the system's own clock is used again. */
export function useClock(other: Clock = systemClock) {
  current = other;
}

/** A clock that stands still until it is advanced. */
export class HandClock implements Clock {
  private time = 0;
  private timers: { due: number; run: () => void }[] = [];

  constructor(private readonly start = 1_700_000_000_000) {}

  now() {
    return this.start + this.time;
  }

  monotonic() {
    return this.time;
  }

  after(ms: number, run: () => void) {
    const timer = { due: this.time + Math.max(0, ms), run };
    this.timers.push(timer);
    return () => {
      this.timers = this.timers.filter((other) => other !== timer);
    };
  }

  /** Timers run in the order in which they fall due, each at its own time. */
  advance(ms: number) {
    const end = this.time + ms;
    for (;;) {
      let next: { due: number; run: () => void } | undefined;
      for (const timer of this.timers) if (timer.due <= end && (!next || timer.due < next.due)) next = timer;
      if (!next) break;
      this.timers.splice(this.timers.indexOf(next), 1);
      this.time = Math.max(this.time, next.due);
      next.run();
    }
    this.time = end;
  }

  get pending() {
    return this.timers.length;
  }
}
