import { clock } from '../engine/time/clock';
import { canStillBeAnswered } from './in-flight';

const trackers = new Set<UnansweredRequests<unknown>>();

/** Remembers what the unanswered requests of one kind are about, because their answers don't say so. */
export class UnansweredRequests<T> {
  private entries: { readonly subject: T; readonly sentAt: number }[] = [];

  constructor() {
    trackers.add(this);
  }

  /** Called when a request is sent. `subject` is what it is about, such as an item. */
  add(subject: T) {
    this.dropExpired();
    this.entries.push({ subject, sentAt: clock.monotonic() });
  }

  /** Drops requests that will never be answered. The oldest ones are first in the list. */
  private dropExpired() {
    while (this.entries[0] && !canStillBeAnswered(this.entries[0].sentAt)) this.entries.shift();
  }

  /** What the unanswered requests are about, the oldest first. */
  get pendingSubjects(): T[] {
    this.dropExpired();
    return this.entries.map(({ subject }) => subject);
  }

  /**
   * Tells what a received answer is about: the oldest request that fits, or else the oldest one. Requests before it are
   * dropped, since they will never be answered now.
   */
  takeAnswered(matches: (subject: T) => boolean = () => true): T | undefined {
    this.dropExpired();
    const index = this.entries.findIndex(({ subject }) => matches(subject));
    const answeredEntries = this.entries.splice(0, Math.max(0, index) + 1);
    return answeredEntries.at(-1)?.subject;
  }

  remove(subject: T) {
    this.entries = this.entries.filter((entry) => entry.subject !== subject);
  }

  clear() {
    this.entries = [];
  }
}

/** Called for a new connection: earlier requests are never answered. */
export function clearUnansweredRequests() {
  for (const tracker of trackers) tracker.clear();
}
