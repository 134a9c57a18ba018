import type { Packet } from '../../src/net/message';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import type { Role } from '../accounts';
import type { Parts } from '../parts';
import { tell } from '../tell';
import type { Strength } from './strength';

interface Able {
  readonly role: Role;
  readonly hp: number;
  readonly mp: number;
  readonly strength: Strength;
  readonly parts: Parts;
  readonly staked: number;
}

/** The message with all abilities of a character, his gold and his ingots. */
export function ability({ role, hp, mp, strength, parts, staked }: Able): Packet {
  const { items } = parts;
  return tell('ABILITY', {
    record: items.gold - staked,
    param: role.job,
    tag: _LOWORD(items.ingots),
    series: _HIWORD(items.ingots),
    body: { ...strength, HP: hp, MP: mp, Exp: parts.play.exp },
  });
}
