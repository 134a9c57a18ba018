import { SM } from './ids';
import { itemBodies } from './records/item';
import { npcBodies } from './records/npc';
import { type Bodies, type Body, text } from './wire/body';

/** What each message of the server carries. One that is not here carries plain text. */
const bodies = { ...itemBodies, ...npcBodies };

type Name = keyof typeof SM;
type BodyOf<N> = N extends keyof typeof bodies ? (typeof bodies)[N] : typeof text;

/** What is read from the body of a message, by its id. */
export type Heard = {
  readonly [N in Name as (typeof SM)[N]]: BodyOf<N> extends Body<infer T, never> ? T : never;
};
/** What is written into the body of a message. */
export type Said<N extends Name> = BodyOf<N> extends { write(value: infer I, ...rest: never): unknown } ? I : never;

const all: Bodies = bodies;
const byIdent = new Map<number, Body<unknown, never>>();
for (const [name, body] of Object.entries(all)) byIdent.set(SM[name as Name], body);

export const bodyOf = (ident: number): Body<unknown, never> => byIdent.get(ident) ?? text;
