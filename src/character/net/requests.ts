import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** @public */
export const requestRankDataByType = (type: number): Packet => packet(CM.NEWRANKING, { record: type });
