import { _MAKEWORD } from '../../src/net/words';
import { tell } from '../tell';
import type { Actor } from '../world/actor';
import type { Realm } from '../world/realm';

const WHITE_ON_BLACK = _MAKEWORD(255, 0);

/** Someone says something; who is near hears it, he himself included. */
export function say(realm: Realm, speaker: Actor, text: string) {
  const line = `${speaker.name}:${text}`;
  realm.tellAll(speaker, tell('HEAR', { record: speaker.id, param: WHITE_ON_BLACK, body: line }));
}
