import { Character } from './character';
import type { Realm } from './realm';

/** Everyone who is in the world at this moment. */
export const playersIn = (realm: Realm): Character[] =>
  [...realm.watchers].filter((watcher): watcher is Character => watcher instanceof Character);

export const playerNamed = (realm: Realm, name: string): Character | undefined =>
  playersIn(realm).find((player) => player.name === name);
