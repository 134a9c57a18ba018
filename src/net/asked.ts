import { clock } from '../engine/time/clock';
import { mayBeAnswered } from './under-way';

const lists = new Set<Asked<unknown>>();

/** Remembers what the unanswered requests of one kind are about, because their answers don't say so. */
export class Asked<T> {
  private entries: { readonly what: T; readonly at: number }[] = [];

  constructor() {
    lists.add(this);
  }

  add(what: T) {
    this.dropOld();
    this.entries.push({ what, at: clock.monotonic() });
  }

  /** Drops requests that will never be answered. The oldest ones are first in the list. */
  private dropOld() {
    while (this.entries[0] && !mayBeAnswered(this.entries[0].at)) this.entries.shift();
  }

  /** What the unanswered requests are about, the oldest first. */
  get waiting(): T[] {
    this.dropOld();
    return this.entries.map(({ what }) => what);
  }

  /**
   * Tells what a received answer is about: the oldest request that fits, or else the oldest one. Requests before it are
   * dropped, since they will never be answered now.
   */
  takeAnswered(fits: (what: T) => boolean = () => true): T | undefined {
    this.dropOld();
    const index = this.entries.findIndex(({ what }) => fits(what));
    const settled = this.entries.splice(0, Math.max(0, index) + 1);
    return settled.at(-1)?.what;
  }

  remove(what: T) {
    this.entries = this.entries.filter((entry) => entry.what !== what);
  }

  forget() {
    this.entries = [];
  }
}

/** Called for a new connection: earlier requests are never answered. */
export function forgetAsked() {
  for (const list of lists) list.forget();
}
