import { deflateSync } from 'node:zlib';
import { SM } from '../../src/defs/ids';
import { TAbility } from '../../src/defs/records/ability';
import { type Packet, packet } from '../../src/net/message';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import type { Character } from '../world/character';

/** The whole account of what a character can do, with its gold and ingots. */
export function ability(character: Character): Packet {
  const { role, hp, mp, strength, items, parts } = character;
  const record = TAbility.write({ ...strength, HP: hp, MP: mp, Exp: parts.play.exp });
  return packet(SM.ABILITY, {
    ...{ record: items.gold, param: role.job },
    ...{ tag: _LOWORD(items.ingots), series: _HIWORD(items.ingots) },
    bytes: deflateSync(record),
  });
}
