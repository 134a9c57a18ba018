import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { type Packet, packet } from '../../net/message';
import { _MAKEWORD, longInParamTag } from '../../net/words';

export const OpenMyBaiTan = (): Packet => packet(CM.OPENMYBAITAN);

/** Puts an item on the player's stall. `type` is the currency of the price. */
export const AddBaiTanItem = ({ MakeIndex }: TClientItem, price: number, type: number): Packet =>
  packet(CM.ADDPAIMAIITEM, { record: MakeIndex, ...longInParamTag(price), series: _MAKEWORD(0, type) });

/** Unlike the texts of most requests, the name is sent without encoding. */
export const StartBaiTan = (name: string): Packet => packet(CM.STARTBAITAN, { raw: name });
export const StopBaiTan = (): Packet => packet(CM.STOPBAITAN);

interface Purchase {
  readonly slot: number;
  readonly price: number;
  readonly type: number;
}
/** Buys from the stall that is being looked at. */
export const BuyBaiTanItem = ({ MakeIndex }: TClientItem, { slot, price, type }: Purchase): Packet =>
  packet(CM.BUYBAITANITEM, {
    record: Config.G_BaiTanData?.nRecogId ?? 0,
    ...longInParamTag(MakeIndex),
    series: slot,
    text: `${type}|${price}`,
  });
