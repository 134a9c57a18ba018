type Task = () => void;

/** Spreads work over frames: each queue runs at most one task per frame. */
class FrameMgr {
  private readonly queues = new Map<string, Task[]>();
  /** Frames between two tasks of a queue, as its first task has set them. */
  private readonly framesBetweenTasks = new Map<string, number>();
  private frameCount = 0;

  /** Called once a frame. Runs the next task of each queue that is due. */
  update() {
    this.frameCount += 1;
    for (const [name, queue] of this.queues) {
      if (this.frameCount % (this.framesBetweenTasks.get(name) || 1) !== 0) continue;
      try {
        queue.shift()?.();
      } catch (error) {
        console.error(`task of ${name}`, error);
      }
    }
  }

  /** Adds a task to a queue. Only the first call for a queue sets `framesBetween`. */
  putTask(queueName: string, task: Task, framesBetween = 0) {
    if (!queueName) {
      console.log('>>type为空！');
      return;
    }
    const queue = this.queues.get(queueName);
    if (queue) queue.push(task);
    else {
      this.queues.set(queueName, [task]);
      this.framesBetweenTasks.set(queueName, framesBetween);
    }
  }

  /** The waiting tasks of a queue. */
  getTask(queueName: string): readonly Task[] {
    return this.queues.get(queueName) ?? [];
  }

  /** Drops the waiting tasks of a queue. */
  clearTask(queueName: string) {
    this.queues.set(queueName, []);
  }

  /** Drops the tasks of all queues. Called when the player leaves the world. */
  clear() {
    this.queues.clear();
    this.framesBetweenTasks.clear();
    this.frameCount = 0;
  }
}

export const frameMgr = new FrameMgr();
