import { CM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { type Packet, packet } from '../../net/message';

const about = (ident: number, { MakeIndex, s }: TClientItem): Packet =>
  packet(ident, { record: MakeIndex, text: s.Name });

export const AddTradeItem = (item: TClientItem): Packet => about(CM.DEALADDITEM, item);
export const DeleteTradeItem = (item: TClientItem): Packet => about(CM.DEALDELITEM, item);
/** Offers an amount of gold. It replaces the former offer. */
export const TradeGold = (amount: number): Packet => packet(CM.DEALCHGGOLD, { record: amount });
export const SubmitTrade = (): Packet => packet(CM.DEALEND);
export const CancelTrade = (): Packet => packet(CM.DEALCANCEL);
