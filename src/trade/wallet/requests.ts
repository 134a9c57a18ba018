import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

export const sendKxnInfo = (): Packet => packet(CM.QUERYCRISTALINFO);
/** Ore into tokens, or tokens into diamonds. */
export const sendKxnExchange = (ident: typeof CM.BUYCRISTAL | typeof CM.SELLCRISTAL, order: string): Packet =>
  packet(ident, { text: order });
