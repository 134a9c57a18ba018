import type { Packet } from '../../src/net/message';
import { _MAKEWORD } from '../../src/net/words';
import { tell } from '../tell';
import type { Actor } from '../world/actor';
import type { Realm } from '../world/realm';

const [WHITE, BLACK] = [255, 0];

/** Someone says something; who is near hears it, he himself included. */
export function say(realm: Realm, speaker: Actor, text: string) {
  const line = `${speaker.name}:${text}`;
  realm.tellAll(speaker, tell('HEAR', { record: speaker.id, param: _MAKEWORD(WHITE, BLACK), body: line }));
}

/** The server's own word to one player. */
export const notice = (text: string, colour = WHITE): Packet =>
  tell('SYSMESSAGE', { param: _MAKEWORD(colour, BLACK), body: text });
