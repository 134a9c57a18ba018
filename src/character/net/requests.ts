import { CM } from '../../defs/ids';
import { TNakedAbility } from '../../defs/records/ability';
import { type Packet, packet } from '../../net/message';

/** The request for a ranking, such as that of all wizards. */
export const requestRankDataByType = (rankingNumber: number): Packet =>
  packet(CM.NEWRANKING, { record: rankingNumber });

/** The request for what the player of that name wears, for the figure in the ranking. */
export const requestRankNameState = (name: string): Packet => packet(CM.RANKINGUSERSTATE, { text: name });

/** The request to invest bonus points. `freePoints` is the number of those that are left. */
export const sendAdjustBonus = (freePoints: number, pendingPoints: TNakedAbility): Packet =>
  packet(CM.ADJUST_BONUS, { record: freePoints, bytes: TNakedAbility.write(pendingPoints) });
