type Task = () => void;

/** Spreads work over frames: each queue runs at most one task per frame. */
class FrameMgr {
  private readonly queues = new Map<string, Task[]>();
  /** Frames between two tasks of a queue, as its first task has set them. */
  private readonly periods = new Map<string, number>();
  private count = 0;

  /** Called once a frame. */
  update() {
    this.count += 1;
    for (const [name, queue] of this.queues) {
      if (this.count % (this.periods.get(name) || 1) !== 0) continue;
      try {
        queue.shift()?.();
      } catch (error) {
        console.error(`task of ${name}`, error);
      }
    }
  }

  putTask(name: string, run: Task, period = 0) {
    if (!name) {
      console.log('>>type为空！');
      return;
    }
    const queue = this.queues.get(name);
    if (queue) queue.push(run);
    else {
      this.queues.set(name, [run]);
      this.periods.set(name, period);
    }
  }

  getTask(name: string): readonly Task[] {
    return this.queues.get(name) ?? [];
  }

  clearTask(name: string) {
    this.queues.set(name, []);
  }

  clear() {
    this.queues.clear();
    this.periods.clear();
    this.count = 0;
  }
}

export const frameMgr = new FrameMgr();
