import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** @public */
export const sendHeroTreasureFindList = (): Packet => packet(CM.HERO_TREASURE_FIND_LIST);
