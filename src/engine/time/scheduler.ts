/** Who may own timers: anything that can say whether its time runs. */
export interface TimerOwner {
  readonly isRunning: boolean;
}

interface Timer {
  run: (dt: number) => void;
  interval: number;
  /** Runs left after the next one. */
  repeat: number;
  wait: number;
  sinceLast: number;
  /** The tick in which it was made; its time runs from the next one. */
  born: number;
}

/** Timers in scaled game time, counted in seconds; they rest while their owner does. */
class Scheduler {
  private readonly timers = new Map<TimerOwner, Timer[]>();
  private ticks = 0;

  /** One timer for each callback and owner: scheduling it again starts it anew. */
  schedule(owner: TimerOwner, run: (dt: number) => void, interval = 0, repeat = Infinity, delay = interval) {
    this.unschedule(owner, run);
    const timer = { run, interval, repeat, wait: delay, sinceLast: 0, born: this.ticks };
    const list = this.timers.get(owner);
    if (list) list.push(timer);
    else this.timers.set(owner, [timer]);
  }

  unschedule(owner: TimerOwner, run: (dt: number) => void) {
    const list = this.timers.get(owner);
    if (!list) return;
    const rest = list.filter((timer) => timer.run !== run);
    if (rest.length) this.timers.set(owner, rest);
    else this.timers.delete(owner);
  }

  unscheduleAll(owner: TimerOwner) {
    this.timers.delete(owner);
  }

  /** Whatever is scheduled from here on waits for the next tick: until then what was added has found its place. */
  beginTick() {
    this.ticks += 1;
  }

  tick(dt: number) {
    for (const [owner, list] of this.timers) {
      if (!owner.isRunning) continue;
      for (const timer of list) {
        if (timer.born === this.ticks) continue;
        timer.wait -= dt;
        timer.sinceLast += dt;
        // Sums of frame times miss a whole interval by a hair.
        while (timer.wait <= 1e-9 && this.isLive(owner, timer)) this.fire(owner, timer);
      }
    }
  }

  get size() {
    let count = 0;
    for (const list of this.timers.values()) count += list.length;
    return count;
  }

  private isLive(owner: TimerOwner, timer: Timer) {
    return this.timers.get(owner)?.includes(timer) ?? false;
  }

  private fire(owner: TimerOwner, timer: Timer) {
    const passed = timer.sinceLast;
    timer.sinceLast = 0;
    if (timer.repeat <= 0) this.unschedule(owner, timer.run);
    timer.repeat -= 1;
    // A timer without an interval runs once a frame.
    timer.wait = timer.interval > 0 ? timer.wait + timer.interval : 1e-6;
    try {
      timer.run(passed);
    } catch (error) {
      console.error('timer', error);
    }
  }
}

export const scheduler = new Scheduler();
