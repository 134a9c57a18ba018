import { Character } from './character';
import type { Realm } from './realm';

/** Everyone who is in the world at this moment. */
export const onlineCharacters = (realm: Realm): Character[] =>
  [...realm.onlinePlayers].filter((player): player is Character => player instanceof Character);

export const findOnlineCharacter = (realm: Realm, name: string): Character | undefined =>
  onlineCharacters(realm).find((player) => player.name === name);
