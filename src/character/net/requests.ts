import { CM } from '../../defs/ids';
import { TNakedAbility } from '../../defs/records/ability';
import { type Packet, packet } from '../../net/message';

/** @public */
export const requestRankDataByType = (type: number): Packet => packet(CM.NEWRANKING, { record: type });

/** Invests bonus points; `left` are still free. */
export const sendAdjustBonus = (left: number, change: TNakedAbility): Packet =>
  packet(CM.ADJUST_BONUS, { record: left, bytes: TNakedAbility.write(change) });
