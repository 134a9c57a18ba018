import type { Message } from '../../src/net/message';
import type { HandlerTable } from '../answers';
import type { Character } from './character';
import type { Realm } from './realm';

/** A request of a player in the world. */
export interface WorldRequest {
  realm: Realm;
  character: Character;
  message: Message;
}

/** Answers of the world. Each folder has tables of its own, all of which `requests.ts` lists. */
export type WorldHandlers = HandlerTable<WorldRequest>;
