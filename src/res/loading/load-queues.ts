import { Config } from '../../defs/config';
import type { LoadTask } from '../../defs/state/resources';

type Answer = (result: unknown) => void;
type Load = (request: LoadTask['p'], done: Answer) => void;

const KINDS = ['map', 'hum', 'hair', 'npc', 'weapon', 'mon'] as const;
/** Looked for in this order when a request comes in; they are served in the order above. */
const CHOICE = ['hum', 'npc', 'hair', 'weapon', 'mon'] as const;

const first = (request: LoadTask['p']) => (typeof request === 'string' ? request : (request[0] ?? ''));
const same = (a: LoadTask['p'], b: LoadTask['p']) => typeof a === typeof b && `${a}` === `${b}`;

/** Requests of the world: one load at a time, the ground before those who stand on it. */
export class LoadQueues {
  private readonly waiting = new Map(KINDS.map((kind) => [kind, [] as LoadTask[]]));
  /** No queued request is being loaded. */
  private idle = true;

  constructor(private readonly load: Load) {}

  add(request: LoadTask['p'], done: (result: never) => void) {
    const path = first(request);
    const kind = path.startsWith('map') ? 'map' : CHOICE.find((word) => path.includes(word));
    const queue = (kind && this.waiting.get(kind)) ?? Config.resLoadList;
    queue.push({ p: request, cb: done });
  }

  /** Starts the next request, when none is being loaded. */
  next() {
    if (!this.idle) return;
    const isMap = (this.waiting.get('map')?.length ?? 0) > 0;
    const queue = [...this.waiting.values(), Config.resLoadList].find((list) => list.length > 0);
    const task = queue?.[0];
    if (!queue || !task) return;
    // Out of the queue before the load: a stored copy answers at once, and may change the queues.
    const equal = isMap ? [task] : queue.filter((other) => same(other.p, task.p));
    const rest = queue.filter((other) => !equal.includes(other));
    queue.splice(0, queue.length, ...rest);
    this.idle = false;
    this.load(task.p, (result) => {
      this.idle = true;
      for (const { cb } of equal) {
        try {
          cb(result as never);
        } catch (error) {
          console.error(`loaded ${task.p}`, error);
        }
      }
    });
  }

  /** Another map: what the old one asked for is dropped, except for its NPCs. */
  clear() {
    for (const [kind, queue] of this.waiting) if (kind !== 'npc') queue.length = 0;
    Config.resLoadList.length = 0;
    this.idle = true;
  }
}
