import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import { _MAKEWORD } from '../../net/words';

/** Page number that requests all goods of a kind. */
const ALL_PAGES = 999;
/** The kind of the goods in the column "奇珍". */
export const CURIOUS_GOODS = 5;

/** Requests the goods of one kind. The upper byte of `param` depends on the page that the server has sent last. */
export const GetShopItems = (kind: number): Packet =>
  packet(CM.GETSHOPITEMS, { param: _MAKEWORD(kind, ALL_PAGES * Config.G_Cur_Shop_Page), tag: ALL_PAGES });

/** Requests the curious goods. */
export const GetStrangeItems = (): Packet => packet(CM.GETSHOPITEMS, { param: CURIOUS_GOODS });
