import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';
import { _MAKEWORD } from '../../net/words';

/**
 * Goods of the current shop page.
 * @public
 */
export const GetShopItems = (tab: number): Packet =>
  packet(CM.GETSHOPITEMS, { param: _MAKEWORD(tab, 999 * Config.G_Cur_Shop_Page), tag: 999 });

/** @public */
export const GetStrangeItems = (): Packet => packet(CM.GETSHOPITEMS, { param: 5 });
