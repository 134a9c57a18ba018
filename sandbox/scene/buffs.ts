import { SM } from '../../src/defs/ids';
import { BUFF_COUNT, TBuffDesc } from '../../src/defs/provisional/bodies';
import { type Packet, packet } from '../../src/net/message';
import { packs } from '../data/packs';

/** Blessings that everyone in the world has for a while, as the settings of the client list them. */
export const buffKinds = [
  { Name: '青溪之福', Describe: '打怪经验增加%s%', FileIndex: packs.indexOf('buff'), StartIndex: 0 },
  { Name: '镇守之佑', Describe: '防御增加%s点', FileIndex: packs.indexOf('buff'), StartIndex: 1 },
];
const HOUR = 3600;

export const buffs = (id: number): Packet =>
  packet(SM.NEWCHARSTATUSCHANGED, {
    record: id,
    bytes: TBuffDesc.writeMany(
      Array.from({ length: BUFF_COUNT }, (_, kind) => (buffKinds[kind] ? { value: 10, seconds: HOUR, kind } : {})),
    ),
  });
