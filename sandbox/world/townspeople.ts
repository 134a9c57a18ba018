import { npcs } from '../data/cast';
import { Actor } from './actor';
import { creatureLook } from './looks';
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
