import { refuse } from '../answers';
import { npcs } from '../data/cast';
import { Actor } from '../world/actor';
import type { Character } from '../world/character';
import { distance } from '../world/directions';
import { creatureLook } from '../world/looks';
import type { Realm } from '../world/realm';
import { type Townsman, townspeople } from './townspeople.data';

const GREEN = 250;
const EARSHOT = 9;

/** An NPC who stands in his place and talks. */
export class Talker extends Actor {
  constructor(
    id: number,
    readonly townsman: Townsman,
  ) {
    const { kind, name, trade } = townsman;
    super(id, {
      ...townsman,
      name: `[${trade}]\\${name}/${GREEN}`,
      look: creatureLook(npcs[kind]),
    });
  }
}

export function settleTownspeople(realm: Realm) {
  for (const townsman of townspeople) realm.add(new Talker(realm.newId(), townsman));
}

/** The NPC whom a player speaks to. Refuses when the player is too far away. */
export function talkerNear(realm: Realm, character: Character, id: number): Talker {
  const talker = realm.actors.get(id);
  const isNear = talker?.map === character.map && distance(character, talker) <= EARSHOT;
  return isNear && talker instanceof Talker ? talker : refuse();
}
