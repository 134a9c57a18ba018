import { SM } from '../../defs/ids';
import { clock } from '../../engine/time/clock';
import type { ActorRecord } from '../actors/actor-record';
import type { ObjectRole } from '../actors/object-role';
import { findobject } from './object-list';

/** Milliseconds after which a call for an actor that never appears is dropped. */
const MAX_WAIT_MS = 10_000;

/** Messages with which an actor may come into view. */
const ARRIVAL_IDENTS = new Set<number>([SM.TURN, SM.WALK, SM.RUN, SM.HORSERUN, SM.SPACEMOVE_SHOW]);
const DEATH_IDENTS = new Set<number>([SM.DEATH, SM.NOWDEATH, SM.SKELETON]);

/** A call that waits until its actor has been created. */
interface WaitingCall {
  run: (actor: ObjectRole) => void;
  waitsSince: number;
  /** Id of the message, if a later one makes the call superfluous. */
  kind: number | undefined;
}

interface QueuedTask {
  /** Id of the actor. */
  id: number;
  /** Records of an actor that is not created yet, oldest first. */
  dataList: ActorRecord[];
}

/** Actors to create and calls that wait for them, in order of arrival. */
export class CreationQueue {
  /** Creation tasks are stored by actor id, so that an actor has only one; calls are their own key. */
  private readonly tasks = new Map<number | WaitingCall, QueuedTask>();

  constructor(private readonly create: (id: number, dataList: readonly ActorRecord[]) => void) {}

  get size() {
    return this.tasks.size;
  }

  /** Queues an actor, or adds a message to those with which he will be created. */
  addRecord(record: ActorRecord) {
    const { record: id, ident } = record;
    const task = this.tasks.get(id);
    const latestRecord = task?.dataList.at(-1);
    if (!task || !latestRecord) this.tasks.set(id, { id, dataList: [record] });
    else if (!ARRIVAL_IDENTS.has(ident)) task.dataList.push(record);
    else if (!DEATH_IDENTS.has(latestRecord.ident)) {
      // An actor may wait for hours while the page is hidden: only his latest step is kept, and none that arrives after
      // his death. If it contains no name, he keeps the earlier one.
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
    let hasEarlierCalls = false;
    for (const [key, task] of this.tasks) {
      const isCreation = typeof key === 'number';
      if (isCreation || task.id !== id) continue;
      if (kind !== undefined && key.kind === kind) this.tasks.delete(key);
      else hasEarlierCalls = true;
    }
    if (actor && !hasEarlierCalls) run(actor);
    else this.tasks.set({ run, waitsSince: clock.now(), kind }, { id, dataList: [] });
  }

  /** Called in each tick: creates the next actor, or makes the next call whose actor exists. */
  runFirst() {
    for (const [key, task] of this.tasks) {
      const actor = findobject(task.id);
      const isCreation = typeof key === 'number';
      if (!isCreation && !actor) {
        // A call whose actor isn't created yet keeps its place in the queue.
        if (clock.now() - key.waitsSince >= MAX_WAIT_MS) this.tasks.delete(key);
        continue;
      }
      this.tasks.delete(key);
      try {
        if (isCreation) this.create(task.id, task.dataList);
        else if (actor) key.run(actor);
      } catch (error) {
        // The other tasks go on.
        console.error(`actor ${task.id}`, error);
      }
      return;
    }
  }

  /** Drops all tasks of an actor that has left before he was created. They are out of date when he comes back. */
  removeTasks(id: number) {
    for (const [key, task] of this.tasks) if (task.id === id) this.tasks.delete(key);
  }

  clear() {
    this.tasks.clear();
  }
}
