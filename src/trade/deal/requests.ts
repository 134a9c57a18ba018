import { CM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { type Packet, packet } from '../../net/message';

const itemPacket = (ident: number, { MakeIndex, s }: TClientItem): Packet =>
  packet(ident, { record: MakeIndex, text: s.Name });

export const AddTradeItem = (item: TClientItem): Packet => itemPacket(CM.DEALADDITEM, item);
export const DeleteTradeItem = (item: TClientItem): Packet => itemPacket(CM.DEALDELITEM, item);
/** Offers an amount of gold. It replaces the former offer. */
export const TradeGold = (amount: number): Packet => packet(CM.DEALCHGGOLD, { record: amount });
/** Accepts the deal as it is. */
export const SubmitTrade = (): Packet => packet(CM.DEALEND);
export const CancelTrade = (): Packet => packet(CM.DEALCANCEL);
