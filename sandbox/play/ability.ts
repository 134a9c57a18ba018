import type { Packet } from '../../src/net/message';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import type { Role } from '../accounts';
import type { CharacterData } from '../character-data';
import { serverPacket } from '../server-packet';
import type { Stats } from './stats';

interface AbilityOwner {
  readonly role: Role;
  readonly hp: number;
  readonly mp: number;
  readonly stats: Stats;
  readonly savedData: CharacterData;
  readonly offeredGold: number;
}

/** The message with all abilities of a character, his gold and his ingots. */
export function abilityMessage({ role, hp, mp, stats, savedData, offeredGold }: AbilityOwner): Packet {
  const { items } = savedData;
  return serverPacket('ABILITY', {
    record: items.gold - offeredGold,
    param: role.job,
    tag: _LOWORD(items.ingots),
    series: _HIWORD(items.ingots),
    body: { ...stats, HP: hp, MP: mp, Exp: savedData.play.exp },
  });
}
