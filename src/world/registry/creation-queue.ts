import { clock } from '../../engine/clock';
import type { ActorRecord } from '../actors/actor-record';
import type { ObjectRole } from '../actors/object-role';
import { findobject } from './object-list';

/** A message about an actor that is not there yet. Nobody waits longer than this for one that never comes. */
const LONGEST_WAIT = 10_000;

interface Call {
  run: (actor: ObjectRole) => void;
  since: number;
}

interface Task {
  id: number;
  /** What is told of an actor that has yet to come, oldest first. */
  dataList: ActorRecord[];
}

/** Actors that have yet to come and messages that wait for them, in the order of their arrival. */
export class CreationQueue {
  /** Actors go by their id, so that all news about one of them is in one place. */
  private readonly tasks = new Map<number | Call, Task>();

  constructor(private readonly create: (id: number, dataList: readonly ActorRecord[]) => void) {}

  get size() {
    return this.tasks.size;
  }

  announce(record: ActorRecord) {
    const task = this.tasks.get(record.record);
    if (task) task.dataList.push(record);
    else this.tasks.set(record.record, { id: record.record, dataList: [record] });
  }

  /** Runs at once for an actor who is there, else when he has come. */
  putTask(id: number, run: (actor: ObjectRole) => void) {
    const actor = findobject(id);
    if (actor) run(actor);
    else this.tasks.set({ run, since: clock.now() }, { id, dataList: [] });
  }

  /** The first task that can be done, and only that. What goes wrong with it keeps nobody else waiting. */
  runFirst() {
    for (const [key, task] of [...this.tasks]) {
      this.tasks.delete(key);
      const actor = findobject(task.id);
      if (typeof key !== 'number' && !actor) {
        if (clock.now() - key.since < LONGEST_WAIT) this.tasks.set(key, task);
        continue;
      }
      try {
        if (typeof key === 'number') this.create(task.id, task.dataList);
        else if (actor) key.run(actor);
      } catch (error) {
        console.error(`actor ${task.id}`, error);
      }
      return;
    }
  }

  drop(id: number) {
    this.tasks.delete(id);
  }

  clear() {
    this.tasks.clear();
  }
}
