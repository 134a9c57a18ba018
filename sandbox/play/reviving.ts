import { town } from '../data/maps';
import type { Character } from '../world/character';
import { teleport } from '../world/places';
import type { Realm } from '../world/realm';

/** Revives a character in the middle of the town. */
export function riseAtHome(realm: Realm, character: Character) {
  character.rise(character.maxHp);
  teleport(realm, character, town, realm.freeNear(town, town.start, 3));
}

/** The ways to rise that a dead player can choose, by command. */
export const revivals: ReadonlyMap<string, (realm: Realm, character: Character) => void> = new Map([
  ['@原地复活', (_realm: Realm, character: Character) => character.rise(character.maxHp / 4)],
  ['@安全复活', riseAtHome],
]);
