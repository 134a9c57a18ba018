import { _HIWORD, _LOWORD } from '../../src/net/words';
import { noReply, refuse } from '../answers';
import { itemRemovedMessage, requireItem } from '../items/bag';
import { removeById } from '../items/inventory';
import { itemRecord, kindOf } from '../items/item';
import { spendMoney } from '../items/purse';
import { serverPacket } from '../server-packet';
import type { Character } from '../world/character';
import type { WorldHandlers, WorldRequest } from '../world/request';
import {
  addOrder,
  auctionRecord,
  bidMessage,
  broadcastToMarket,
  deliverParcels,
  refundParcels,
  removeOrder,
  sellOrder,
} from './auction';
import { auctionRules, MAX_ORDERS, MAX_PRICE } from './auction-rules';
import type { Order } from './orders';

/** Reason codes when an item can't be put up for auction. */
const PUT_UP_ERROR = {
  tooMany: -1,
  tooManyOwn: -2,
  badMoney: -3,
  closedMoney: -4,
  cheapBuyOut: -5,
  tooYoung: -6,
  noItem: -8,
  notForSale: -9,
} as const;
const BID_ERROR = { own: 1, already: 2, tooLow: 3, closedMoney: 4, tooPoor: 5, gone: 6 } as const;
const BUY_OUT_ERROR = { tooPoor: -3, notForYou: -4 } as const;

const requireOrder = ({ realm, message: { record: orderId } }: WorldRequest, reason?: number): Order =>
  realm.shared.auction.orders.find(({ id }) => id === orderId) ?? refuse(reason);

/** The first bid and the buy-out price. Refuses anything but whole numbers above 0. */
function readPrices(text: string): [bid: number, buyOut: number] {
  const [bid = 0, buyOut = 0] = text.split('|').map(Number);
  const isPrice = (amount: number) => Number.isInteger(amount) && amount > 0 && amount <= MAX_PRICE;
  return isPrice(bid) && isPrice(buyOut) ? [bid, buyOut] : refuse(PUT_UP_ERROR.notForSale);
}

/** The currency for which a player puts an item up. Refuses when he can't use it in the auction house. */
function requireCurrency({ character, message: { param: currency } }: WorldRequest): number {
  if (currency < 1 || currency >= auctionRules.AuctionEnabledMoneyType.length) refuse(PUT_UP_ERROR.badMoney);
  if (!auctionRules.AuctionEnabledMoneyType[currency]) refuse(PUT_UP_ERROR.closedMoney);
  const minLevel = auctionRules.AuctionNeedLevel[currency] ?? 0;
  if (character.level < minLevel) refuse(PUT_UP_ERROR.tooYoung);
  return currency;
}

const isOwnOrder = ({ owner, isMerchants }: Order, { name }: Character) => !isMerchants && owner === name;

export const auctionAnswers: WorldHandlers = {
  AUCTIONLIST: {
    handle: ({ realm, character }) =>
      character.send(serverPacket('AUCTIONLIST', { body: realm.shared.auction.orders.map(auctionRecord) })),
    refusal: noReply,
  },

  AUCTIONCLIENTITEM: {
    handle: (request) => {
      const { id, item } = requireOrder(request);
      request.character.send(serverPacket('AUCTIONCLIENTITEM', { record: id, body: itemRecord(item) }));
    },
    refusal: noReply,
  },

  PUTONTHESHELF: {
    handle: (request) => {
      const { realm, character, message } = request;
      const { record: itemId } = message;
      const { orders } = realm.shared.auction;
      const money = requireCurrency(request);
      const [start, buyOut] = readPrices(message.decodeText());
      if (buyOut < start) refuse(PUT_UP_ERROR.cheapBuyOut);
      if (orders.length >= MAX_ORDERS) refuse(PUT_UP_ERROR.tooMany);
      const ownOrders = orders.filter((order) => isOwnOrder(order, character));
      if (ownOrders.length >= auctionRules.AuctionMaxItemsPersonalLimited) refuse(PUT_UP_ERROR.tooManyOwn);
      if (!character.items.bag.some(({ id }) => id === itemId)) refuse(PUT_UP_ERROR.noItem);
      const item = requireItem(character, itemId);
      if (kindOf(item).IsBind) refuse(PUT_UP_ERROR.notForSale);
      removeById(character.items.bag, item.id);
      character.send(itemRemovedMessage(item));
      addOrder(realm, { item, owner: character.name, isMerchants: false, money, start, buyOut });
      character.send(serverPacket('AUCTIONPUTONTHESHELF'));
    },
    refusal: (_request, reason = PUT_UP_ERROR.notForSale) => serverPacket('AUCTIONPUTONTHESHELF', { record: reason }),
  },

  OFFTHESHELF: {
    handle: (request) => {
      const { realm, character } = request;
      const order = requireOrder(request);
      if (!isOwnOrder(order, character) || order.bidder) refuse();
      removeOrder(realm, order);
      deliverParcels(realm, { to: order.owner, why: `${order.item.name}已下架。`, item: order.item });
      character.send(serverPacket('AUCTIONOFFTHESHELF', { record: order.id }));
    },
    refusal: ({ message: { record: orderId } }) => serverPacket('AUCTIONOFFTHESHELF', { record: orderId, param: 1 }),
  },

  PLUSAUCTIONPRICE: {
    handle: (request) => {
      const { realm, character, message } = request;
      const order = requireOrder(request, BID_ERROR.gone);
      const { bidder, money } = order;
      const amount = Number(message.decodeText());
      if (isOwnOrder(order, character)) refuse(BID_ERROR.own);
      if (bidder === character.name) refuse(BID_ERROR.already);
      const minAmount = bidder ? order.bid + (auctionRules.AuctionPlusPrice[money] ?? 0) : order.start;
      if (!Number.isInteger(amount) || amount < minAmount || amount > MAX_PRICE) refuse(BID_ERROR.tooLow);
      spendMoney(character, money, amount, BID_ERROR.tooPoor);
      deliverParcels(realm, ...refundParcels(order, '有人出价更高'));
      Object.assign(order, { bid: amount, bidder: character.name });
      const priceFields = { tag: _LOWORD(amount), series: _HIWORD(amount) };
      character.send(serverPacket('AUCTIONPLUSPRICE', { record: order.id, ...priceFields, body: character.name }));
      broadcastToMarket(realm, bidMessage(order), character);
    },
    refusal: ({ message: { record: orderId } }, reason = BID_ERROR.gone) =>
      serverPacket('AUCTIONPLUSPRICE', { record: orderId, param: reason }),
  },

  AUCTIONBUYOUT: {
    handle: (request) => {
      const { realm, character } = request;
      const order = requireOrder(request, BUY_OUT_ERROR.notForYou);
      if (isOwnOrder(order, character)) refuse(BUY_OUT_ERROR.notForYou);
      spendMoney(character, order.money, order.buyOut, BUY_OUT_ERROR.tooPoor);
      sellOrder(realm, order, character.name, order.buyOut, refundParcels(order, '已被一口价买走'));
      character.send(serverPacket('AUCTIONBUYOUT'));
    },
    refusal: (_request, reason = BUY_OUT_ERROR.notForYou) => serverPacket('AUCTIONBUYOUT', { record: reason }),
  },
};
