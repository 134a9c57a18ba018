import { Config } from '../../defs/config';
import type { LoadTask } from '../../defs/state/resources';

type Answer = (result: unknown) => void;
type Request = LoadTask['p'];

/** How requests are served. */
interface Files {
  load(request: Request, done: Answer): void;
  /** Starts to fetch the files of a request before its turn. */
  fetchEarly(request: Request): void;
  /** Frees files that were fetched early and not used. */
  dropEarly(request: Request): void;
}

const KINDS = ['map', 'hum', 'hair', 'npc', 'weapon', 'mon'] as const;
/** A new request belongs to the first of these that its path contains. `KINDS` is the order of loading. */
const CHOICE = ['hum', 'npc', 'hair', 'weapon', 'mon'] as const;

const firstPath = (request: Request) => (typeof request === 'string' ? request : (request[0] ?? ''));
const isSame = (a: Request, b: Request) => typeof a === typeof b && `${a}` === `${b}`;

/** Number of requests that are fetched at the same time: one by one, a distant server would be too slow. */
const MOST_EARLY = 8;

/** Requests for pictures of the world. They are answered one at a time, the ground before the actors. */
export class LoadQueues {
  private readonly waiting = new Map(KINDS.map((kind) => [kind, [] as LoadTask[]]));
  /** No queued request is being loaded. */
  private isIdle = true;
  /** Requests whose files are fetched before their turn. */
  private readonly early = new Map<string, Request>();

  constructor(private readonly files: Files) {}

  add(request: Request, done: (result: never) => void) {
    const path = firstPath(request);
    const kind = path.startsWith('map') ? 'map' : CHOICE.find((word) => path.includes(word));
    const queue = (kind && this.waiting.get(kind)) ?? Config.resLoadList;
    queue.push({ p: request, cb: done });
  }

  /** All queues, in the order of loading. */
  private get queues() {
    return [...this.waiting.values(), Config.resLoadList];
  }

  /** Starts the next request, when none is being loaded. */
  next() {
    this.fetchNext();
    if (!this.isIdle) return;
    const queue = this.queues.find((list) => list.length > 0);
    const task = queue?.[0];
    if (!queue || !task) return;
    const isMap = queue === this.waiting.get('map');
    // Requests leave the queue first: a stored copy answers at once, and its callback may change the queues.
    const answered = isMap ? [task] : queue.filter((other) => isSame(other.p, task.p));
    const others = queue.filter((other) => !answered.includes(other));
    queue.splice(0, queue.length, ...others);
    this.isIdle = false;
    this.files.load(task.p, (result) => {
      this.isIdle = true;
      this.dropEarly(task.p);
      for (const { cb } of answered) {
        try {
          cb(result as never);
        } catch (error) {
          console.error(`loaded ${task.p}`, error);
        }
      }
    });
  }

  /** Called when the map changes. Drops the requests of the old map, except those for NPCs. */
  clear() {
    for (const [kind, queue] of this.waiting) if (kind !== 'npc') queue.length = 0;
    Config.resLoadList.length = 0;
    for (const request of [...this.early.values()]) this.dropEarly(request);
    this.isIdle = true;
  }

  private fetchNext() {
    const seen = new Set<string>();
    for (const queue of this.queues)
      for (const { p } of queue) {
        const key = `${p}`;
        seen.add(key);
        if (seen.size > MOST_EARLY) return;
        if (this.early.has(key)) continue;
        this.early.set(key, p);
        this.files.fetchEarly(p);
      }
  }

  private dropEarly(request: Request) {
    if (this.early.delete(`${request}`)) this.files.dropEarly(request);
  }
}
