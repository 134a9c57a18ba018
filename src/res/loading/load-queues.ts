import { Config } from '../../defs/config';
import type { LoadTask } from '../../defs/state/resources';

type OnLoad = (result: unknown) => void;
type Request = LoadTask['p'];

/** The functions that fetch the files for the queues. */
interface FileLoader {
  load(request: Request, onLoad: OnLoad): void;
  /** Starts to fetch the files of a request before its turn. */
  prefetch(request: Request): void;
  /** Frees files that were fetched early and not used. */
  discardPrefetched(request: Request): void;
}

/** One queue for each kind of picture, in the order of loading. */
const QUEUE_KINDS = ['map', 'hum', 'hair', 'npc', 'weapon', 'mon'] as const;
/** A new request belongs to the first of these kinds that its path contains. */
const KIND_KEYWORDS = ['hum', 'npc', 'hair', 'weapon', 'mon'] as const;

const firstPath = (request: Request) => (typeof request === 'string' ? request : (request[0] ?? ''));
const isSame = (a: Request, b: Request) => typeof a === typeof b && `${a}` === `${b}`;

/** Number of requests that are fetched at the same time: one by one, a distant server would be too slow. */
const MAX_PREFETCHED_REQUESTS = 8;

/** Requests for pictures of the world. They are answered one at a time, the ground before the actors. */
export class LoadQueues {
  private readonly queuesByKind = new Map(QUEUE_KINDS.map((kind) => [kind, [] as LoadTask[]]));
  /** No queued request is being loaded. */
  private isIdle = true;
  /** Requests whose files are fetched before their turn. */
  private readonly prefetched = new Map<string, Request>();

  constructor(private readonly loader: FileLoader) {}

  /** Queues a request behind all others for the same kind of picture. */
  add(request: Request, onLoad: (result: never) => void) {
    const path = firstPath(request);
    const kind = path.startsWith('map') ? 'map' : KIND_KEYWORDS.find((keyword) => path.includes(keyword));
    const queue = (kind && this.queuesByKind.get(kind)) ?? Config.resLoadList;
    queue.push({ p: request, cb: onLoad });
  }

  /** All queues, in the order of loading. */
  private get queues() {
    return [...this.queuesByKind.values(), Config.resLoadList];
  }

  /** Starts the next request, when none is being loaded. */
  loadNext() {
    this.prefetchNext();
    if (!this.isIdle) return;
    const queue = this.queues.find((candidate) => candidate.length > 0);
    const task = queue?.[0];
    if (!queue || !task) return;
    const { p: request } = task;
    const isMap = queue === this.queuesByKind.get('map');
    // Equal requests are answered together, except those for the map.
    // Requests leave the queue first: a stored copy answers at once, and its callback may change the queues.
    const sameRequests = isMap ? [task] : queue.filter((other) => isSame(other.p, request));
    const otherRequests = queue.filter((other) => !sameRequests.includes(other));
    queue.splice(0, queue.length, ...otherRequests);
    this.isIdle = false;
    this.loader.load(request, (result) => {
      this.isIdle = true;
      this.discardPrefetched(request);
      for (const { cb: onLoad } of sameRequests) {
        try {
          onLoad(result as never);
        } catch (error) {
          console.error(`loaded ${request}`, error);
        }
      }
    });
  }

  /** Called when the map changes. Drops the requests of the old map, except those for NPCs. */
  clear() {
    for (const [kind, queue] of this.queuesByKind) if (kind !== 'npc') queue.length = 0;
    Config.resLoadList.length = 0;
    for (const request of [...this.prefetched.values()]) this.discardPrefetched(request);
    this.isIdle = true;
  }

  /** Starts to fetch the files of the next requests. */
  private prefetchNext() {
    const seenKeys = new Set<string>();
    for (const queue of this.queues)
      for (const { p: request } of queue) {
        const key = `${request}`;
        seenKeys.add(key);
        if (seenKeys.size > MAX_PREFETCHED_REQUESTS) return;
        if (this.prefetched.has(key)) continue;
        this.prefetched.set(key, request);
        this.loader.prefetch(request);
      }
  }

  private discardPrefetched(request: Request) {
    if (this.prefetched.delete(`${request}`)) this.loader.discardPrefetched(request);
  }
}
