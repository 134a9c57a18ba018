import type { Message } from '../../src/net/message';
import type { Character } from './character';
import type { Realm } from './realm';

/** How the world answers a request. `refused`: the control route wants it turned down. */
type WorldAnswer = (realm: Realm, character: Character, message: Message, refused: boolean) => void;

/** Client message id to answer; requests without one are ignored. */
export type WorldAnswers = { readonly [ident: number]: WorldAnswer };
