/** All time in the client comes from here, so that a test can step it by hand. */
export interface Clock {
  /** Wall clock, in milliseconds since 1970. It is set forward with the computer's, but never back. */
  now(): number;
  /** Milliseconds since some fixed moment; never jumps. */
  monotonic(): number;
  /** Calls `callback` once after `ms` milliseconds. Returns a function that cancels it. */
  after(ms: number, callback: () => void): () => void;
}

/** Wall-clock time at which `performance.now()` was 0, by the latest time that the computer's clock has shown. */
let startTime = 0;

/** Browsers run longer timers at once. */
const MAX_TIMEOUT_MS = 2 ** 31 - 1;

const systemClock: Clock = {
  // Never goes back: a computer's clock that is set back by an hour would make every cooldown an hour longer.
  now() {
    const elapsed = performance.now();
    startTime = Math.max(startTime, Date.now() - elapsed);
    return Math.floor(startTime + elapsed);
  },
  monotonic: () => performance.now(),
  after(ms, callback) {
    const timer = setTimeout(callback, Math.min(ms, MAX_TIMEOUT_MS));
    return () => clearTimeout(timer);
  },
};

let activeClock = systemClock;

export const clock = {
  now: () => activeClock.now(),
  monotonic: () => activeClock.monotonic(),
  after: (ms: number, callback: () => void) => activeClock.after(ms, callback),
  /** Calls `callback` every `ms` milliseconds until the returned function is called. */
  every(ms: number, callback: () => void): () => void {
    let cancel = () => {};
    const scheduleNext = () => {
      cancel = activeClock.after(ms, () => {
        scheduleNext();
        callback();
      });
    };
    scheduleNext();
    return () => cancel();
  },
};

/** Replaces the clock; without an argument, the system's own clock is used again. */
export function useClock(replacement: Clock = systemClock) {
  activeClock = replacement;
}

interface Timer {
  readonly dueTime: number;
  readonly callback: () => void;
}

/** A clock for tests, which stands still until it is advanced. */
export class ManualClock implements Clock {
  private elapsed = 0;
  private timers: Timer[] = [];

  constructor(private readonly startTime = 1_700_000_000_000) {}

  now() {
    return this.startTime + this.elapsed;
  }

  monotonic() {
    return this.elapsed;
  }

  /** Runs `callback` when `advance` has moved this clock forward by `ms` milliseconds. */
  after(ms: number, callback: () => void) {
    const timer = { dueTime: this.elapsed + Math.max(0, ms), callback };
    this.timers.push(timer);
    return () => {
      this.timers = this.timers.filter((other) => other !== timer);
    };
  }

  /** Moves the clock of a test forward. Timers run in the order in which they fall due, each at its own time. */
  advance(ms: number) {
    const endTime = this.elapsed + ms;
    for (;;) {
      let next: Timer | undefined;
      for (const timer of this.timers)
        if (timer.dueTime <= endTime && (!next || timer.dueTime < next.dueTime)) next = timer;
      if (!next) break;
      this.timers.splice(this.timers.indexOf(next), 1);
      this.elapsed = Math.max(this.elapsed, next.dueTime);
      next.callback();
    }
    this.elapsed = endTime;
  }

  /** The number of timers that haven't run yet. */
  get pendingCount() {
    return this.timers.length;
  }
}
