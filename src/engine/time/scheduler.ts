/** An owner of timers. They run only while `isRunning` is true. */
export interface TimerOwner {
  readonly isRunning: boolean;
}

/** All times are in seconds. */
interface Timer {
  callback: (dt: number) => void;
  interval: number;
  /** Runs left after the next one. */
  repeat: number;
  /** Time until the next run. */
  remaining: number;
  /** Time since the last run. */
  elapsed: number;
  /** The tick in which it was made; its time runs from the next one. */
  createdAtTick: number;
}

/** The sum of frame times can be slightly smaller than a whole interval. */
const TOLERANCE_SECONDS = 1e-9;
/** A timer without an interval runs once in each tick. */
const NEXT_TICK_SECONDS = 1e-6;

/** Timers in game time, counted in seconds. They pause while their owner doesn't run. */
class Scheduler {
  private readonly timers = new Map<TimerOwner, Timer[]>();
  private tickCount = 0;

  /** Each owner has one timer per callback: scheduling it again restarts it. */
  schedule(owner: TimerOwner, callback: (dt: number) => void, interval = 0, repeat = Infinity, delay = interval) {
    this.unschedule(owner, callback);
    const timer = { callback, interval, repeat, remaining: delay, elapsed: 0, createdAtTick: this.tickCount };
    const timers = this.timers.get(owner);
    if (timers) timers.push(timer);
    else this.timers.set(owner, [timer]);
  }

  unschedule(owner: TimerOwner, callback: (dt: number) => void) {
    const timers = this.timers.get(owner);
    if (!timers) return;
    const remainingTimers = timers.filter((timer) => timer.callback !== callback);
    if (remainingTimers.length) this.timers.set(owner, remainingTimers);
    else this.timers.delete(owner);
  }

  unscheduleAll(owner: TimerOwner) {
    this.timers.delete(owner);
  }

  /** Begins a new tick. Timers that are started during it run in the next one at the earliest. */
  beginTick() {
    this.tickCount += 1;
  }

  tick(dt: number) {
    for (const [owner, timers] of this.timers) {
      if (!owner.isRunning) continue;
      for (const timer of timers) {
        // By the next tick, the nodes that were created together with the timer have been laid out.
        if (timer.createdAtTick === this.tickCount) continue;
        timer.remaining -= dt;
        timer.elapsed += dt;
        while (timer.remaining <= TOLERANCE_SECONDS && this.isScheduled(owner, timer)) this.fire(owner, timer);
      }
    }
  }

  /** The number of timers. */
  get size() {
    let count = 0;
    for (const timers of this.timers.values()) count += timers.length;
    return count;
  }

  /** A callback may have removed the timer. */
  private isScheduled(owner: TimerOwner, timer: Timer) {
    return this.timers.get(owner)?.includes(timer) ?? false;
  }

  /** Runs a timer that is due, and sets the time of its next run. After the last run it is removed. */
  private fire(owner: TimerOwner, timer: Timer) {
    const { elapsed } = timer;
    timer.elapsed = 0;
    const isLastRun = timer.repeat <= 0;
    if (isLastRun) this.unschedule(owner, timer.callback);
    timer.repeat -= 1;
    timer.remaining = timer.interval > 0 ? timer.remaining + timer.interval : NEXT_TICK_SECONDS;
    try {
      timer.callback(elapsed);
    } catch (error) {
      console.error('timer', error);
    }
  }
}

export const scheduler = new Scheduler();
