import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** Requests the rates and numbers of tokens for the wallet's window. */
export const sendKxnInfo = (): Packet => packet(CM.QUERYCRISTALINFO);
/** Exchanges ore for tokens, or tokens for diamonds. */
export const sendKxnExchange = (ident: typeof CM.BUYCRISTAL | typeof CM.SELLCRISTAL, orderJson: string): Packet =>
  packet(ident, { text: orderJson });
