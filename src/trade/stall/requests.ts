import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { type Packet, packet } from '../../net/message';
import { _MAKEWORD, toParamAndTag } from '../../net/words';

/** Asks for permission to set up a stall. */
export const OpenMyBaiTan = (): Packet => packet(CM.OPENMYBAITAN);

/** Puts an item on the player's stall. */
export const AddBaiTanItem = ({ MakeIndex }: TClientItem, price: number, currency: number): Packet =>
  packet(CM.ADDPAIMAIITEM, { record: MakeIndex, ...toParamAndTag(price), series: _MAKEWORD(0, currency) });

/** Opens the player's stall. Unlike the texts of most requests, its name is sent without encoding. */
export const StartBaiTan = (name: string): Packet => packet(CM.STARTBAITAN, { raw: name });
/** Closes the player's stall. */
export const StopBaiTan = (): Packet => packet(CM.STOPBAITAN);

interface StallPurchase {
  readonly slot: number;
  readonly price: number | string;
  readonly currency: number;
}
/** Buys an item from the stall that the player is looking at. */
export const BuyBaiTanItem = ({ MakeIndex }: TClientItem, purchase: StallPurchase): Packet =>
  packet(CM.BUYBAITANITEM, {
    record: Config.G_BaiTanData?.nRecogId ?? 0,
    ...toParamAndTag(MakeIndex),
    series: purchase.slot,
    text: `${purchase.currency}|${purchase.price}`,
  });
