import type { GOLD_TYPE } from '../../defs/enums';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

/** Requests the orders of all players. */
export const sendRequestAuctionList = (): Packet => packet(CM.AUCTIONLIST);

/** Requests the details of an order's item. */
export const sendRequestDetailAuction = (orderId: number): Packet => packet(CM.AUCTIONCLIENTITEM, { record: orderId });

/** Bids on an order. */
export const sendPlusAuctionPrice = (orderId: number, amount: string): Packet =>
  packet(CM.PLUSAUCTIONPRICE, { record: orderId, text: amount });

/** Buys an order's item at the buy-out price. */
export const sendOnePriceBuyAuction = (orderId: number): Packet => packet(CM.AUCTIONBUYOUT, { record: orderId });

/** Puts an item up for sale. */
export const sendSaleAuction = (makeIndex: number, currency: GOLD_TYPE, minBid: string, buyOut: string): Packet =>
  packet(CM.PUTONTHESHELF, { record: makeIndex, param: currency, text: `${minBid}|${buyOut}` });

/** Ends an order. The item returns to the player. */
export const sendOffSaleAuction = (orderId: number): Packet => packet(CM.OFFTHESHELF, { record: orderId });
