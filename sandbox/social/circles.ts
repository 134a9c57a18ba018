import type { Actor } from '../world/actor';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { teammates } from './team';

/** Who hears what somebody says to his own people, he himself among them. */
type Circle = (realm: Realm, speaker: Character) => readonly Actor[];

const alone: Circle = (_realm, speaker) => [speaker];

export const circles: { readonly team: Circle; readonly guild: Circle } = {
  team: (_realm, speaker) => teammates(speaker),
  guild: alone,
};
