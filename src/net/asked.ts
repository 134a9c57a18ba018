import { clock } from '../engine/time/clock';
import { mayBeAnswered } from './under-way';

const lists = new Set<Asked<unknown>>();

/** What the requests of one kind were about that wait for their answers, which do not tell. */
export class Asked<T> {
  private entries: { readonly what: T; readonly at: number }[] = [];

  constructor() {
    lists.add(this);
  }

  add(what: T) {
    this.dropOld();
    this.entries.push({ what, at: clock.monotonic() });
  }

  /** The oldest come first, and are the first that nobody will answer. */
  private dropOld() {
    while (this.entries[0] && !mayBeAnswered(this.entries[0].at)) this.entries.shift();
  }

  /** The oldest first. */
  get waiting(): T[] {
    this.dropOld();
    return this.entries.map(({ what }) => what);
  }

  /** What the answer that has come is about: the oldest that fits, or else the oldest. Nobody answers older ones now. */
  answered(fits: (what: T) => boolean = () => true): T | undefined {
    const { waiting } = this;
    const index = Math.max(0, waiting.findIndex(fits));
    this.entries.splice(0, index + 1);
    return waiting[index];
  }

  remove(what: T) {
    this.entries = this.entries.filter((entry) => entry.what !== what);
  }

  forget() {
    this.entries = [];
  }
}

/** A new connection: nothing that was asked before will be answered. */
export function forgetAsked() {
  for (const list of lists) list.forget();
}
