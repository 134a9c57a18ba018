import type { GOLD_TYPE } from '../../defs/enums';
import { CM } from '../../defs/ids';
import { type Packet, packet } from '../../net/message';

export const sendRequestAuctionList = (): Packet => packet(CM.AUCTIONLIST);

/** Asks for all that is known of an order's item. */
export const sendRequestDetailAuction = (orderId: number): Packet => packet(CM.AUCTIONCLIENTITEM, { record: orderId });

export const sendPlusAuctionPrice = (orderId: number, amount: string): Packet =>
  packet(CM.PLUSAUCTIONPRICE, { record: orderId, text: amount });

export const sendOnePriceBuyAuction = (orderId: number): Packet => packet(CM.AUCTIONBUYOUT, { record: orderId });

export const sendSaleAuction = (makeIndex: number, money: GOLD_TYPE, bid: string, buyOut: string): Packet =>
  packet(CM.PUTONTHESHELF, { record: makeIndex, param: money, text: `${bid}|${buyOut}` });

export const sendOffSaleAuction = (orderId: number): Packet => packet(CM.OFFTHESHELF, { record: orderId });
