import { refuse } from '../answers';
import { npcs } from '../data/cast';
import { Actor } from '../world/actor';
import type { Character } from '../world/character';
import { distance } from '../world/directions';
import { creatureLook } from '../world/looks';
import type { Realm } from '../world/realm';
import { type Townsman, townspeople } from './townspeople.data';

/** Number of the colour in the palette. */
const COLOUR_GREEN = 250;
const TALK_RANGE_CELLS = 9;

/** An NPC who stands in his place and talks. */
export class DialogNpc extends Actor {
  constructor(
    id: number,
    readonly townsman: Townsman,
  ) {
    const { kind, name, occupation } = townsman;
    super(id, {
      ...townsman,
      // Two lines and their colour, in the client's format.
      name: `[${occupation}]\\${name}/${COLOUR_GREEN}`,
      look: creatureLook(npcs[kind]),
    });
  }
}

export function spawnTownspeople(realm: Realm) {
  for (const townsman of townspeople) realm.add(new DialogNpc(realm.newId(), townsman));
}

export const isInTalkRange = (character: Character, npc: Actor): boolean =>
  npc.map === character.map && distance(character, npc) <= TALK_RANGE_CELLS;

/** The NPC whom a player speaks to. Refuses when the player is too far away. */
export function requireNearbyNpc(realm: Realm, character: Character, id: number): DialogNpc {
  const talker = realm.actors.get(id);
  return talker instanceof DialogNpc && isInTalkRange(character, talker) ? talker : refuse();
}
