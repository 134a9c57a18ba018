import { town } from '../data/maps';
import type { Character } from '../world/character';
import { teleport } from '../world/map-changes';
import type { Realm } from '../world/realm';

/** Revives a character in the middle of the town. */
export function reviveInTown(realm: Realm, character: Character) {
  character.reviveInPlace(character.maxHp);
  teleport(realm, character, town, realm.findFreeCell(town, town.start, 3));
}

/** For so long, monsters don't see somebody who has risen beside them, so that he can get away. */
const ESCAPE_MS = 5000;

/** The ways to rise that a dead player can choose, by command. */
export const revivalCommands: ReadonlyMap<string, (realm: Realm, character: Character) => void> = new Map([
  [
    '@原地复活',
    (_realm: Realm, character: Character) => {
      character.reviveInPlace(character.maxHp / 4);
      character.applyCondition('invisible', ESCAPE_MS);
    },
  ],
  ['@安全复活', reviveInTown],
]);
