/** An owner of timers. They run only while `isRunning` is true. */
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

/** Timers in game time, counted in seconds. They pause while their owner doesn't run. */
class Scheduler {
  private readonly timers = new Map<TimerOwner, Timer[]>();
  private ticks = 0;

  /** Each owner has one timer per callback: scheduling it again restarts it. */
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
    const others = list.filter((timer) => timer.run !== run);
    if (others.length) this.timers.set(owner, others);
    else this.timers.delete(owner);
  }

  unscheduleAll(owner: TimerOwner) {
    this.timers.delete(owner);
  }

  /** Timers that are scheduled during a tick wait for the next one, when new nodes have found their place. */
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
        // The sum of frame times can be slightly smaller than a whole interval.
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
