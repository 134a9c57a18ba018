import { _HIWORD, _LOWORD } from '../../src/net/words';
import { refuse, silence } from '../answers';
import { takeOut } from '../items/belongings';
import { ownItem, removed } from '../items/handing';
import { itemRecord, kindOf } from '../items/item';
import { spend } from '../items/purse';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import type { Character } from '../world/character';
import { bidNews, deliver, orderRecord, putUp, refund, sell, takeDown, tellMarket } from './auction';
import { auctionRules, HIGHEST_PRICE, MOST_ORDERS } from './auction-rules';
import type { Order } from './orders';

/** Reason codes when an item can't be put up for auction. */
const SHELF = {
  tooMany: -1,
  tooManyOwn: -2,
  badMoney: -3,
  closedMoney: -4,
  cheapBuyOut: -5,
  tooYoung: -6,
  noItem: -8,
  notForSale: -9,
} as const;
const BID = { own: 1, already: 2, tooLow: 3, closedMoney: 4, tooPoor: 5, gone: 6 } as const;
const BUY = { tooPoor: -3, notForYou: -4 } as const;

const orderOf = ({ realm, message: { record } }: Ask, reason?: number): Order =>
  realm.shared.auction.orders.find(({ id }) => id === record) ?? refuse(reason);

/** The first bid and the buy-out price. Refuses anything but whole numbers above 0. */
function prices(text: string): [bid: number, buyOut: number] {
  const [bid = 0, buyOut = 0] = text.split('|').map(Number);
  const isPrice = (amount: number) => Number.isInteger(amount) && amount > 0 && amount <= HIGHEST_PRICE;
  return isPrice(bid) && isPrice(buyOut) ? [bid, buyOut] : refuse(SHELF.notForSale);
}

function moneyFor({ character, message: { param: money } }: Ask): number {
  if (money < 1 || money >= auctionRules.AuctionEnabledMoneyType.length) refuse(SHELF.badMoney);
  if (!auctionRules.AuctionEnabledMoneyType[money]) refuse(SHELF.closedMoney);
  const leastLevel = auctionRules.AuctionNeedLevel[money] ?? 0;
  if (character.level < leastLevel) refuse(SHELF.tooYoung);
  return money;
}

const isOwn = ({ owner, isMerchants }: Order, { name }: Character) => !isMerchants && owner === name;

export const auctionAnswers: Requests = {
  AUCTIONLIST: {
    grant: ({ realm, character }) =>
      character.send(tell('AUCTIONLIST', { body: realm.shared.auction.orders.map(orderRecord) })),
    refusal: silence,
  },

  AUCTIONCLIENTITEM: {
    grant: (ask) => {
      const { id, item } = orderOf(ask);
      ask.character.send(tell('AUCTIONCLIENTITEM', { record: id, body: itemRecord(item) }));
    },
    refusal: silence,
  },

  PUTONTHESHELF: {
    grant: (ask) => {
      const { realm, character, message } = ask;
      const { orders } = realm.shared.auction;
      const money = moneyFor(ask);
      const [start, buyOut] = prices(message.text());
      if (buyOut < start) refuse(SHELF.cheapBuyOut);
      if (orders.length >= MOST_ORDERS) refuse(SHELF.tooMany);
      const own = orders.filter((order) => isOwn(order, character));
      if (own.length >= auctionRules.AuctionMaxItemsPersonalLimited) refuse(SHELF.tooManyOwn);
      if (!character.items.bag.some(({ id }) => id === message.record)) refuse(SHELF.noItem);
      const item = ownItem(character, message.record);
      if (kindOf(item).IsBind) refuse(SHELF.notForSale);
      takeOut(character.items.bag, item.id);
      character.send(removed(item));
      putUp(realm, { item, owner: character.name, isMerchants: false, money, start, buyOut });
      character.send(tell('AUCTIONPUTONTHESHELF'));
    },
    refusal: (_ask, reason = SHELF.notForSale) => tell('AUCTIONPUTONTHESHELF', { record: reason }),
  },

  OFFTHESHELF: {
    grant: (ask) => {
      const { realm, character } = ask;
      const order = orderOf(ask);
      if (!isOwn(order, character) || order.bidder) refuse();
      takeDown(realm, order);
      deliver(realm, { to: order.owner, why: `${order.item.name}已下架。`, item: order.item });
      character.send(tell('AUCTIONOFFTHESHELF', { record: order.id }));
    },
    refusal: ({ message: { record } }) => tell('AUCTIONOFFTHESHELF', { record, param: 1 }),
  },

  PLUSAUCTIONPRICE: {
    grant: (ask) => {
      const { realm, character, message } = ask;
      const order = orderOf(ask, BID.gone);
      const { bidder, money } = order;
      const amount = Number(message.text());
      if (isOwn(order, character)) refuse(BID.own);
      if (bidder === character.name) refuse(BID.already);
      const least = bidder ? order.bid + (auctionRules.AuctionPlusPrice[money] ?? 0) : order.start;
      if (!Number.isInteger(amount) || amount < least || amount > HIGHEST_PRICE) refuse(BID.tooLow);
      spend(character, money, amount, BID.tooPoor);
      deliver(realm, ...refund(order, '有人出价更高'));
      Object.assign(order, { bid: amount, bidder: character.name });
      const price = { tag: _LOWORD(amount), series: _HIWORD(amount) };
      character.send(tell('AUCTIONPLUSPRICE', { record: order.id, ...price, body: character.name }));
      tellMarket(realm, bidNews(order), character);
    },
    refusal: ({ message: { record } }, reason = BID.gone) => tell('AUCTIONPLUSPRICE', { record, param: reason }),
  },

  AUCTIONBUYOUT: {
    grant: (ask) => {
      const { realm, character } = ask;
      const order = orderOf(ask, BUY.notForYou);
      if (isOwn(order, character)) refuse(BUY.notForYou);
      spend(character, order.money, order.buyOut, BUY.tooPoor);
      sell(realm, order, character.name, order.buyOut, refund(order, '已被一口价买走'));
      character.send(tell('AUCTIONBUYOUT'));
    },
    refusal: (_ask, reason = BUY.notForYou) => tell('AUCTIONBUYOUT', { record: reason }),
  },
};
