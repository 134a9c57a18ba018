import { TMonFeature } from '../../src/defs/records/actor';
import { npcs } from '../art/world/cast';
import { Actor } from './actor';
import type { Realm } from './realm';
import { type Townsman, townspeople } from './townspeople.data';

const GREEN = 250;

/** Someone who stands in his place and talks. */
export class Talker extends Actor {
  constructor(
    id: number,
    readonly townsman: Townsman,
  ) {
    const { kind, name, trade } = townsman;
    const { race, look } = npcs[kind];
    super(id, {
      ...townsman,
      name: `[${trade}]\\${name}/${GREEN}`,
      look: TMonFeature.write({ wRaceImg: race, wAppr: look }),
    });
  }
}

export function settleTownspeople(realm: Realm) {
  for (const townsman of townspeople) realm.add(new Talker(realm.newId(), townsman));
}
