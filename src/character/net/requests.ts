import { CM } from '../../defs/ids';
import { TNakedAbility } from '../../defs/records/ability';
import { type Packet, packet } from '../../net/message';

export const requestRankDataByType = (type: number): Packet => packet(CM.NEWRANKING, { record: type });

/** Asks what the player of that name wears, for the ranking. */
export const requestRankNameState = (name: string): Packet => packet(CM.RANKINGUSERSTATE, { text: name });

/** Invests bonus points; `left` are still free. */
export const sendAdjustBonus = (left: number, change: TNakedAbility): Packet =>
  packet(CM.ADJUST_BONUS, { record: left, bytes: TNakedAbility.write(change) });
