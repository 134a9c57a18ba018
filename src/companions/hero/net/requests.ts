import { CM } from '../../../defs/ids';
import { type Packet, packet } from '../../../net/message';

/** Switches a skill of the hero off, or on again. */
export const sendHeroMagicKeyChange = (id: number): Packet => packet(CM.HEROMAGICKEYCHANGE, { record: id, series: 1 });
