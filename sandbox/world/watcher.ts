import type { News } from '../answers';
import type { Actor } from './actor';

/** An actor who receives messages about what happens around him. */
export interface Watcher extends Actor {
  /** Ids of the actors and things that he knows to be near. */
  readonly seen: Set<number>;
  send(...news: News[]): void;
}
