import { type MonsterKind, monsters } from '../data/cast';
import { maps } from '../data/maps';
import type { Character } from './character';
import { Extra } from './extras';
import { bring } from './places';
import type { Realm } from './realm';

/** What a test may want to happen in the world. */
export interface WorldOrders {
  /** Lets so many milliseconds go by at once. */
  pass?: number;
  /** Puts players on another cell or another map; without an account, all of them. */
  place?: { account?: string; map?: string; x?: number; y?: number };
  /** Puts more actors around the players; `moving` of them walk up and down. */
  spawn?: { count: number; moving?: number; kind?: MonsterKind | 'player'; radius?: number };
  /** Takes away those that were put there. */
  clear?: boolean;
}

function place(realm: Realm, character: Character, to: NonNullable<WorldOrders['place']>) {
  const map = to.map === undefined ? character.map : maps.find(({ file }) => file === to.map);
  if (!map) throw new Error(`there is no map ${to.map}`);
  bring(realm, character, map, { x: to.x ?? map.start.x, y: to.y ?? map.start.y });
}

function spawn(realm: Realm, around: Character, orders: NonNullable<WorldOrders['spawn']>) {
  const { count, moving = 0, kind, radius = 10 } = orders;
  if (kind && kind !== 'player' && !Object.hasOwn(monsters, kind)) throw new Error(`there is no monster ${kind}`);
  for (let i = 0; i < count; i++) {
    realm.add(new Extra(realm, around.map, realm.freeNear(around.map, around, radius), kind, i < moving));
  }
}

export function obeyInWorld(realm: Realm, characters: Iterable<Character>, orders: WorldOrders) {
  for (const character of characters) {
    const { account } = orders.place ?? {};
    if (orders.place && (!account || character.player?.account.name === account)) {
      place(realm, character, orders.place);
    }
    if (orders.spawn) spawn(realm, character, orders.spawn);
  }
  if (orders.clear) for (const actor of [...realm.actors.values()]) if (actor instanceof Extra) realm.remove(actor);
}
