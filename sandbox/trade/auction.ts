import type { AuctionOrderInput } from '../../src/defs/records/trade';
import { msToServerDate } from '../../src/defs/wire/server-date';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import { npcs } from '../data/cast';
import { giveItem, makeItem } from '../items/bag';
import { countOf } from '../items/counts';
import { hasBagSpace } from '../items/inventory';
import { type Item, iconNumberOf, kindOf, listedNameOf } from '../items/item';
import { itemKinds } from '../items/item-kinds';
import { earnMoney } from '../items/purse';
import { serverPacket } from '../server-packet';
import { importantMessages } from '../social/chat-messages';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { AUCTION_MS, auctionRules } from './auction-rules';
import { merchantNames, merchantWares } from './merchants.data';
import type { Order, Parcel } from './orders';

/** An order in the list of the auction house. */
export const auctionRecord = (order: Order): AuctionOrderInput => {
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
    Looks: iconNumberOf(kind),
    wCount: countOf(order.item),
    sItemName: listedNameOf(order.item),
  };
};

export function broadcastToMarket(realm: Realm, message: ReturnType<typeof serverPacket>, excludedPlayer?: Character) {
  for (const watcher of realm.onlinePlayers) if (watcher !== excludedPlayer) watcher.send(message);
}

export const bidMessage = ({ id, bid, bidder }: Order) =>
  serverPacket('AUCTIONITEMUPDATE', { record: id, param: _LOWORD(bid), tag: _HIWORD(bid), body: bidder });

/** Puts an item up for auction, as if `ageMs` had passed since then. */
export function addOrder(
  realm: Realm,
  order: Pick<Order, 'item' | 'owner' | 'isMerchants' | 'money' | 'start' | 'buyOut'>,
  ageMs = 0,
) {
  const { auction } = realm.shared;
  const newOrder: Order = { ...order, id: ++auction.lastId, bid: 0, bidder: '', since: realm.date - ageMs };
  auction.orders.push(newOrder);
  broadcastToMarket(realm, serverPacket('AUCTIONITEMADD', { body: auctionRecord(newOrder) }));
}

/** Takes an item out of the auction, because it is sold or goes back. */
export function removeOrder(realm: Realm, order: Order) {
  const { auction } = realm.shared;
  auction.orders = auction.orders.filter((otherOrder) => otherOrder !== order);
  broadcastToMarket(realm, serverPacket('AUCTIONITEMREMOVE', { record: order.id }));
}

/** Gives a player the items and the money that wait for him, as far as he has room. True when he got something. */
export function collectParcels(realm: Realm, character: Character): boolean {
  const { auction } = realm.shared;
  const texts: string[] = [];
  const waitingItems: string[] = [];
  for (const parcel of auction.parcels.filter(({ to }) => to === character.name)) {
    const { why, item, money, amount = 0 } = parcel;
    if (item && !hasBagSpace(character.items)) {
      waitingItems.push(item.name);
      continue;
    }
    auction.parcels = auction.parcels.filter((otherParcel) => otherParcel !== parcel);
    if (item) giveItem(character, item);
    if (money) earnMoney(character, money, amount);
    texts.push(`拍卖行：${why}`);
  }
  const reminder = `背包已满，拍卖行的${waitingItems.join('、')}先存在${npcs.keeper.name}那里，腾出空位后去领取。`;
  const lines = waitingItems.length > 0 ? [...texts, reminder] : texts;
  if (lines.length > 0) character.send(...importantMessages(...lines));
  return texts.length > 0;
}

/**
 * Gives players items and money from the auction house, as soon as they are in the world and have room. Parcels of the
 * same moment are delivered together, because two scrolling messages would cover each other.
 */
export function deliverParcels(realm: Realm, ...parcels: Parcel[]) {
  realm.shared.auction.parcels.push(...parcels);
  for (const watcher of realm.onlinePlayers)
    if (watcher instanceof Character && parcels.some(({ to }) => to === watcher.name)) collectParcels(realm, watcher);
}

/** Gives the last bid back. */
export const refundParcels = ({ bidder, bid, money, item }: Order, reason: string): Parcel[] =>
  bidder ? [{ to: bidder, why: `${reason}，${item.name}的出价已退回。`, money, amount: bid }] : [];

/**
 * The buyer has paid: he gets the item, and the owner the price without the tax. `refunds` returns the last bid when the
 * auction ends early, because somebody has paid the price for an immediate sale.
 */
export function sellOrder(
  realm: Realm,
  order: Order,
  buyerName: string,
  price: number,
  refunds: readonly Parcel[] = [],
) {
  const { item, owner, isMerchants, money } = order;
  const taxInHundredthsOfPercent = auctionRules.AuctionTax[money] ?? 0;
  const tax = Math.floor((price * taxInHundredthsOfPercent) / 10_000);
  removeOrder(realm, order);
  const payment = { to: owner, why: `${item.name}已售出。`, money, amount: price - tax };
  const bought = { to: buyerName, why: `你买下了${item.name}。`, item };
  deliverParcels(realm, ...refunds, bought, ...(isMerchants ? [] : [payment]));
}

/** Ends an auction whose time is over: the highest bidder gets the item, or it goes back. */
function endAuction(realm: Realm, order: Order) {
  if (order.bidder) return sellOrder(realm, order, order.bidder, order.bid);
  removeOrder(realm, order);
  if (order.isMerchants) return;
  deliverParcels(realm, { to: order.owner, why: `${order.item.name}无人问津，已退回。`, item: order.item });
}

const HALF_HOUR_MS = 1_800_000;
const AGE_STRIDE = 7;

/** Puts up again what merchants have sold: they always offer the same items. */
function restockWares(realm: Realm) {
  const { auction } = realm.shared;
  for (const [index, { name, count, ...orderFields }] of merchantWares.entries()) {
    if (auction.orders.some(({ isMerchants, item }) => isMerchants && item.name === name)) continue;
    const item = makeItem(realm, name, count);
    // The orders look as if they had been put up one after another, but not in the order of the merchants' list.
    const ageMs = ((index * AGE_STRIDE) % merchantWares.length) * HALF_HOUR_MS;
    addOrder(realm, { ...orderFields, isMerchants: true, item }, ageMs);
  }
}

const CHECK_INTERVAL_MS = 1000;
const RESTOCK_INTERVAL_MS = 60_000;

/** Opens the auction house: from now on its orders end in time, and merchants replace the goods that they have sold. */
export function startAuctions(realm: Realm) {
  const { auction } = realm.shared;
  const isKnownItem = ({ item }: { item?: Item }) => !item || itemKinds.has(item.name);
  auction.orders = auction.orders.filter(isKnownItem);
  auction.parcels = auction.parcels.filter(isKnownItem);
  // Older files don't have this field: there merchants are known only by their names.
  for (const order of auction.orders) order.isMerchants ??= merchantNames.has(order.owner);
  realm.every(CHECK_INTERVAL_MS, () => {
    for (const order of auction.orders) if (realm.date - order.since >= AUCTION_MS) endAuction(realm, order);
  });
  realm.every(RESTOCK_INTERVAL_MS, () => restockWares(realm));
}
