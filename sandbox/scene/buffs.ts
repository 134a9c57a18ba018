import type { Packet } from '../../src/net/message';
import { packs } from '../data/packs';
import { tell } from '../tell';

/** Buffs that every player has for a while, as they are listed in the client's settings. */
export const buffKinds = [
  { Name: '青溪之福', Describe: '打怪经验增加%s%', FileIndex: packs.indexOf('buff'), StartIndex: 0 },
  { Name: '镇守之佑', Describe: '防御增加%s点', FileIndex: packs.indexOf('buff'), StartIndex: 1 },
];
const HOUR = 3600;

export const buffs = (id: number): Packet =>
  tell('NEWCHARSTATUSCHANGED', {
    record: id,
    body: { buffs: buffKinds.map((_buff, kind) => ({ value: 10, seconds: HOUR, kind })) },
  });
