import type { ServerMessage } from '../answers';
import type { Actor } from './actor';

/** An actor who receives messages about what happens around him. */
export interface OnlinePlayer extends Actor {
  /** Ids of the actors and things that he knows to be near. */
  readonly visibleIds: Set<number>;
  send(...messages: ServerMessage[]): void;
}
