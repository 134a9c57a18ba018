import type { Packet } from '../../src/net/message';
import { packs } from '../data/packs';
import { serverPacket } from '../server-packet';

/** Buffs that every player has for a while, as they are listed in the client's settings. */
export const sandboxBuffs = [
  { Name: '青溪之福', Describe: '打怪经验增加%s%', FileIndex: packs.indexOf('buff'), StartIndex: 0 },
  { Name: '镇守之佑', Describe: '防御增加%s点', FileIndex: packs.indexOf('buff'), StartIndex: 1 },
];
const HOUR_SECONDS = 3600;

/** Shows a player two buffs for an hour. They change nothing: `value` is only the number in their descriptions. */
export const buffsMessage = (id: number): Packet =>
  serverPacket('NEWCHARSTATUSCHANGED', {
    record: id,
    body: { buffs: sandboxBuffs.map((_buff, kind) => ({ value: 10, seconds: HOUR_SECONDS, kind })) },
  });
