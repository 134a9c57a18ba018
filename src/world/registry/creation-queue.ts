import { SM } from '../../defs/ids';
import { clock } from '../../engine/time/clock';
import type { ActorRecord } from '../actors/actor-record';
import type { ObjectRole } from '../actors/object-role';
import { findobject } from './object-list';

/** Milliseconds after which a call for an actor that never appears is dropped. */
const LONGEST_WAIT = 10_000;

/** Messages with which an actor may come into view. */
const COMING = new Set<number>([SM.TURN, SM.WALK, SM.RUN, SM.HORSERUN, SM.SPACEMOVE_SHOW]);
const DEAD = new Set<number>([SM.DEATH, SM.NOWDEATH, SM.SKELETON]);

interface Call {
  run: (actor: ObjectRole) => void;
  since: number;
  kind: number | undefined;
}

interface Task {
  id: number;
  /** Records of an actor that is not created yet, oldest first. */
  dataList: ActorRecord[];
}

/** Actors to create and calls that wait for them, in order of arrival. */
export class CreationQueue {
  /** Creation tasks are keyed by actor id, so that an actor has only one. */
  private readonly tasks = new Map<number | Call, Task>();

  constructor(private readonly create: (id: number, dataList: readonly ActorRecord[]) => void) {}

  get size() {
    return this.tasks.size;
  }

  announce(record: ActorRecord) {
    const { record: id, ident } = record;
    const task = this.tasks.get(id);
    const last = task?.dataList.at(-1);
    if (!task || !last) this.tasks.set(id, { id, dataList: [record] });
    else if (!COMING.has(ident)) task.dataList.push(record);
    else if (!DEAD.has(last.ident)) {
      // An actor may wait for hours while the page is hidden: only his latest step is kept. If it contains no name, he
      // keeps the earlier one.
      const name = record.str || task.dataList[0]?.str;
      task.dataList = [{ ...record, str: name }];
    }
  }

  /**
   * Runs a call at once when the actor exists, else after his creation. The calls for one actor keep their order. Only
   * the last call of each `kind` is kept, since thousands would pile up while the page is hidden.
   */
  putTask(id: number, run: (actor: ObjectRole) => void, kind?: number) {
    const actor = findobject(id);
    let othersWait = false;
    for (const [key, task] of this.tasks) {
      if (typeof key === 'number' || task.id !== id) continue;
      if (kind !== undefined && key.kind === kind) this.tasks.delete(key);
      else othersWait = true;
    }
    if (actor && !othersWait) run(actor);
    else this.tasks.set({ run, since: clock.now(), kind }, { id, dataList: [] });
  }

  /** Runs the first task that is ready. An error in it does not stop the others. */
  runFirst() {
    for (const [key, task] of this.tasks) {
      const actor = findobject(task.id);
      if (typeof key !== 'number' && !actor) {
        // A call whose actor isn't created yet keeps its place in the queue.
        if (clock.now() - key.since >= LONGEST_WAIT) this.tasks.delete(key);
        continue;
      }
      this.tasks.delete(key);
      try {
        if (typeof key === 'number') this.create(task.id, task.dataList);
        else if (actor) key.run(actor);
      } catch (error) {
        console.error(`actor ${task.id}`, error);
      }
      return;
    }
  }

  /** Drops all tasks of an actor that has left before he was created. They are out of date when he comes back. */
  drop(id: number) {
    for (const [key, task] of this.tasks) if (task.id === id) this.tasks.delete(key);
  }

  clear() {
    this.tasks.clear();
  }
}
