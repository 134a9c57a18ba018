import type { AuctionOrderInput } from '../../src/defs/records/trade';
import { msToServerDate } from '../../src/defs/wire/server-date';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import { npcs } from '../data/cast';
import { hasRoom } from '../items/belongings';
import { countOf } from '../items/counts';
import { give, makeItem } from '../items/handing';
import { type Item, kindOf, looksOf } from '../items/item';
import { itemKinds } from '../items/item-kinds';
import { earn } from '../items/purse';
import { remarks } from '../social/speech';
import { tell } from '../tell';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { auctionRules, SHELF_TIME } from './auction-rules';
import { merchants, wares } from './merchants.data';
import type { Order, Parcel } from './orders';

export const orderRecord = (order: Order): AuctionOrderInput => {
  const kind = kindOf(order.item);
  return {
    nRecog: order.id,
    sOwner: order.owner,
    sHighestBidder: order.bidder,
    btMoneyType: order.money,
    nAuctionPrice: order.start,
    nCurrentPrice: order.bid,
    nBuyOutPrice: order.buyOut,
    ShelvesDate: msToServerDate(order.since),
    btStdMode: kind.StdMode,
    wShape: kind.Shape ?? 0,
    Looks: looksOf(kind),
    wCount: countOf(order.item),
    sItemName: kind.DBName ?? kind.Name,
  };
};

export function tellMarket(realm: Realm, news: ReturnType<typeof tell>, except?: Character) {
  for (const watcher of realm.watchers) if (watcher !== except) watcher.send(news);
}

export const bidNews = ({ id, bid, bidder }: Order) =>
  tell('AUCTIONITEMUPDATE', { record: id, param: _LOWORD(bid), tag: _HIWORD(bid), body: bidder });

export function putUp(
  realm: Realm,
  order: Pick<Order, 'item' | 'owner' | 'isMerchants' | 'money' | 'start' | 'buyOut'>,
  age = 0,
) {
  const { auction } = realm.shared;
  const whole: Order = { ...order, id: ++auction.lastId, bid: 0, bidder: '', since: realm.date - age };
  auction.orders.push(whole);
  tellMarket(realm, tell('AUCTIONITEMADD', { body: orderRecord(whole) }));
}

export function takeDown(realm: Realm, order: Order) {
  const { auction } = realm.shared;
  auction.orders = auction.orders.filter((one) => one !== order);
  tellMarket(realm, tell('AUCTIONITEMREMOVE', { record: order.id }));
}

/** Gives a player the items and the money that wait for him, as far as he has room. True when he got something. */
export function collectParcels(realm: Realm, character: Character): boolean {
  const { auction } = realm.shared;
  const news: string[] = [];
  const waiting: string[] = [];
  for (const parcel of auction.parcels.filter(({ to }) => to === character.name)) {
    const { why, item, money, amount = 0 } = parcel;
    if (item && !hasRoom(character.items)) {
      waiting.push(item.name);
      continue;
    }
    auction.parcels = auction.parcels.filter((one) => one !== parcel);
    if (item) give(character, item);
    if (money) earn(character, money, amount);
    news.push(`拍卖行：${why}`);
  }
  const reminder = `背包已满，拍卖行的${waiting.join('、')}先存在${npcs.keeper.name}那里，腾出空位后去领取。`;
  const lines = waiting.length > 0 ? [...news, reminder] : news;
  if (lines.length > 0) character.send(...remarks(...lines));
  return news.length > 0;
}

/** Parcels of the same moment are delivered together, because two headlines would cover each other. */
export function deliver(realm: Realm, ...parcels: Parcel[]) {
  realm.shared.auction.parcels.push(...parcels);
  for (const watcher of realm.watchers)
    if (watcher instanceof Character && parcels.some(({ to }) => to === watcher.name)) collectParcels(realm, watcher);
}

/** Gives the last bid back. */
export const refund = ({ bidder, bid, money, item }: Order, why: string): Parcel[] =>
  bidder ? [{ to: bidder, why: `${why}，${item.name}的出价已退回。`, money, amount: bid }] : [];

/** The buyer has paid: he gets the item, and the owner the price without the tax. */
export function sell(realm: Realm, order: Order, buyer: string, price: number, refunds: readonly Parcel[] = []) {
  const { item, owner, isMerchants, money } = order;
  const tax = Math.floor((price * (auctionRules.AuctionTax[money] ?? 0)) / 10_000);
  takeDown(realm, order);
  const payment = { to: owner, why: `${item.name}已售出。`, money, amount: price - tax };
  const bought = { to: buyer, why: `你买下了${item.name}。`, item };
  deliver(realm, ...refunds, bought, ...(isMerchants ? [] : [payment]));
}

/** Ends an auction whose time is over: the highest bidder gets the item, or it goes back. */
function end(realm: Realm, order: Order) {
  if (order.bidder) return sell(realm, order, order.bidder, order.bid);
  takeDown(realm, order);
  if (order.isMerchants) return;
  deliver(realm, { to: order.owner, why: `${order.item.name}无人问津，已退回。`, item: order.item });
}

/** Lets the merchants' orders look as if they had been put up one after another, in no special order. */
const HALF_AN_HOUR = 1_800_000;
const STRIDE = 7;

/** Puts up again what merchants have sold: they always offer the same items. */
function restock(realm: Realm) {
  const { auction } = realm.shared;
  for (const [place, { name, count, ...ware }] of wares.entries()) {
    if (auction.orders.some(({ isMerchants, item }) => isMerchants && item.name === name)) continue;
    const item = makeItem(realm, name, count);
    const age = ((place * STRIDE) % wares.length) * HALF_AN_HOUR;
    putUp(realm, { ...ware, isMerchants: true, item }, age);
  }
}

const WATCH = 1000;
const RESTOCK = 60_000;

/** Opens the auction house: from now on its orders end when their time has come. */
export function openAuction(realm: Realm) {
  const { auction } = realm.shared;
  const exists = ({ item }: { item?: Item }) => !item || itemKinds.has(item.name);
  auction.orders = auction.orders.filter(exists);
  auction.parcels = auction.parcels.filter(exists);
  // Older files don't have this field: there merchants are known only by their names.
  for (const order of auction.orders) order.isMerchants ??= merchants.has(order.owner);
  realm.every(WATCH, () => {
    for (const order of auction.orders) if (realm.date - order.since >= SHELF_TIME) end(realm, order);
  });
  realm.every(RESTOCK, () => restock(realm));
}
