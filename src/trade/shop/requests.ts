import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import { _MAKEWORD } from '../../net/words';

const ANY_PAGE = 999;
/** Number of the kind "curious goods". */
export const CURIOUS = 5;

/** Requests the goods of one kind. The upper byte of `param` depends on the page that the server has sent last. */
export const GetShopItems = (kind: number): Packet =>
  packet(CM.GETSHOPITEMS, { param: _MAKEWORD(kind, ANY_PAGE * Config.G_Cur_Shop_Page), tag: ANY_PAGE });

export const GetStrangeItems = (): Packet => packet(CM.GETSHOPITEMS, { param: CURIOUS });
