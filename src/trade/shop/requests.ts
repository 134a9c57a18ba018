import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import { _MAKEWORD } from '../../net/words';

const ANY_PAGE = 999;
/** The kind of the curious goods. */
export const CURIOUS = 5;

/** Goods of one kind; the upper byte depends on the page that was told last. */
export const GetShopItems = (kind: number): Packet =>
  packet(CM.GETSHOPITEMS, { param: _MAKEWORD(kind, ANY_PAGE * Config.G_Cur_Shop_Page), tag: ANY_PAGE });

export const GetStrangeItems = (): Packet => packet(CM.GETSHOPITEMS, { param: CURIOUS });
