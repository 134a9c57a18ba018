import type { TBaiTanData } from '../../src/defs/records/trade';
import { decodeGbk } from '../../src/defs/wire/gbk';
import { charsToBytes } from '../../src/net/bytes';
import type { Packet } from '../../src/net/message';
import { _HIBYTE, _MAKELONG, toParamAndTag } from '../../src/net/words';
import { noReply, refuse } from '../answers';
import type { Cell, GameMap } from '../data/maps';
import { giveItem, requireBagSpace, requireItem } from '../items/bag';
import { removeById } from '../items/inventory';
import { type Item, itemRecord, kindOf } from '../items/item';
import { balanceMessages, balanceOf, changeBalance, isCurrency } from '../items/purse';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import { Character } from '../world/character';
import { distance } from '../world/directions';
import { onlineCharacters } from '../world/online-characters';
import type { Realm } from '../world/realm';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { isDealing } from './deal';

const SLOT_COUNT = 20;
const MAX_NAME_LENGTH = 15;

const ADD_ERROR = { noItem: -1, full: -2, bound: -3, price: -4 } as const;
/** The reason code for a wrong currency is this minus the currency's number. */
const WRONG_CURRENCY_BASE = -4;

const BUY_ITEM_GONE = 0;
const BUY_NO_MONEY = -1;
const BUY_BAG_FULL = -2;
const BUY_GOODS_CHANGED = -3;
const BUY_STALL_CLOSED = -4;
const BUY_TOO_FAR = -5;
const BUY_ERROR_TEXTS = new Map([
  [BUY_ITEM_GONE, '这件东西已经卖掉了。'],
  [BUY_NO_MONEY, '你的钱不够。'],
  [BUY_BAG_FULL, '你的背包已满。'],
  [BUY_GOODS_CHANGED, '摊主重新摆过货了，请再看一看。'],
  [BUY_STALL_CLOSED, '这个摊位已经不在了。'],
  [BUY_TOO_FAR, '你离这个摊位太远了。'],
]);

interface StallGood {
  item: Item;
  price: number;
  currency: number;
}
interface Stall {
  /** By the slots that buyers see. The items stay in the owner's bag until they are sold. */
  goods: (StallGood | null)[];
  /** Players who have seen the goods since the stall was opened, and so know what they buy. */
  seenBy: WeakSet<Character>;
  place: Cell & { map: GameMap };
}
/** The stall of each player, also while he is still setting it up. */
const stalls = new WeakMap<Character, Stall>();

const createStall = ({ map, x, y }: Character, goods: Stall['goods']): Stall => ({
  goods,
  // Nobody has looked at these goods yet. Only players who have may buy them.
  seenBy: new WeakSet(),
  place: { map, x, y },
});

/** Removes items that their owner no longer has from a stall that is being set up. Returns the other ones. */
function removeLostGoods(owner: Character): (StallGood | null)[] {
  const { goods } = stalls.get(owner) ?? refuse();
  for (const [slot, good] of goods.entries()) {
    if (!good || owner.items.bag.includes(good.item)) continue;
    goods[slot] = null;
    // The owner's client removes it from the stall, as if it had been sold.
    owner.send(serverPacket('BUYBAITANITEM', { record: good.item.id }));
  }
  return goods;
}

/** A player near the buyer, and his stall. Refuses when he is too far away or sells nothing. */
function requireSeller(realm: Realm, buyer: Character, id: number): { seller: Character; stall: Stall } {
  const seller = realm.actors.get(id);
  if (!(seller instanceof Character) || !seller.stallName) refuse(BUY_STALL_CLOSED);
  if (!buyer.visibleIds.has(id)) refuse(BUY_TOO_FAR);
  return { seller, stall: stalls.get(seller) ?? refuse() };
}

/** Shows everyone near the new name of his stall; an empty one when the stall has ended. */
function showStallName(character: Character, stallName: string) {
  character.stallName = stallName;
  character.updateLook();
  character.realm.broadcast(character, character.lookChangedMessage(), ...character.extraSpawnMessages());
}

/** Removes an item from a buyer's window: he has bought it, or it has been sold meanwhile. */
const itemGoneMessage = (buyer: Character, itemId: number, currency: number): Packet =>
  serverPacket('BUYBAITANITEM', { record: itemId, ...toParamAndTag(balanceOf(buyer, currency)), series: currency });

function deleteStall(character: Character) {
  stalls.delete(character);
  // Before the stall has a name it isn't open: what he offers then belongs to a deal.
  if (character.stallName) character.offeredItems.clear();
}

function closeStall(character: Character) {
  deleteStall(character);
  character.send(serverPacket('STOPBAITAN'));
  showStallName(character, '');
}

/** Ends the stall of someone who goes away, and removes it from his look. */
export function leaveStall(character: Character) {
  deleteStall(character);
  character.stallName = '';
  character.updateLook();
}

/** Ends the stalls of players who have died or been moved away. */
export function closeAbandonedStalls(realm: Realm) {
  for (const player of onlineCharacters(realm)) {
    const place = player.stallName && stalls.get(player)?.place;
    if (place && (player.dead || player.map !== place.map || distance(player, place) > 0)) closeStall(player);
  }
}

const dealingMessage = ({ character }: WorldRequest) =>
  isDealing(character) ? systemMessage('交易还没有结束，不能摆摊。') : [];

/** Stalls of players in the street. */
export const stallAnswers: WorldHandlers = {
  OPENMYBAITAN: {
    handle: ({ character }) => {
      if (character.dead || character.stallName || isDealing(character)) refuse();
      const goods = stalls.has(character) ? removeLostGoods(character) : Array(SLOT_COUNT).fill(null);
      stalls.set(character, createStall(character, goods));
      character.send(serverPacket('OPENMYBAITAN'));
    },
    refusal: dealingMessage,
  },

  ADDPAIMAIITEM: {
    handle: ({ character, message: { record: itemId, param, tag, series } }) => {
      const goods = removeLostGoods(character);
      const price = _MAKELONG(param, tag);
      const currency = _HIBYTE(series);
      const item = requireItem(character, itemId);
      if (character.stallName || goods.some((good) => good?.item === item)) refuse(ADD_ERROR.noItem);
      if (kindOf(item).IsBind) refuse(ADD_ERROR.bound);
      if (price <= 0) refuse(ADD_ERROR.price);
      if (!isCurrency(currency)) refuse(WRONG_CURRENCY_BASE - currency);
      const slot = goods.indexOf(null);
      if (slot < 0) refuse(ADD_ERROR.full);
      goods[slot] = { item, price, currency };
      character.send(serverPacket('ADDPAIMAIITEMOK'));
    },
    refusal: (_request, reason = ADD_ERROR.noItem) => serverPacket('ADDPAIMAIITEMFAIL', { record: reason }),
  },

  STARTBAITAN: {
    handle: ({ character, message }) => {
      const name = decodeGbk(charsToBytes(message.raw));
      const isNamed = name.length > 0 && name.length <= MAX_NAME_LENGTH;
      if (!isNamed || character.dead || character.stallName || isDealing(character)) refuse();
      const goods = removeLostGoods(character);
      stalls.set(character, createStall(character, goods));
      for (const good of goods) if (good) character.offeredItems.add(good.item);
      showStallName(character, name);
    },
    refusal: dealingMessage,
  },

  STOPBAITAN: {
    handle: ({ character }) => {
      if (stalls.has(character)) removeLostGoods(character);
      closeStall(character);
    },
    refusal: noReply,
  },

  QUERYSELECTSHOPINFO: {
    handle: ({ realm, character, message: { record: sellerId } }) => {
      const { goods, seenBy } = requireSeller(realm, character, sellerId).stall;
      seenBy.add(character);
      const items = goods.map((good) => {
        if (!good) return {};
        const shown = itemRecord(good.item);
        return { ...shown, s: { ...shown.s, Price: good.price } };
      });
      const body: Parameters<typeof TBaiTanData.write>[0] = {
        nRecogId: sellerId,
        Item: items,
        PriceGold: goods.map((good) => good?.currency ?? 0),
        Price: goods.map((good) => good?.price ?? 0),
      };
      character.send(serverPacket('VIEWBAITAN', { body }));
    },
    refusal: () => serverPacket('QUERYSELECTSHOPINFO_FAIL'),
  },

  BUYBAITANITEM: {
    handle: ({ realm, character: buyer, message }) => {
      const { record: sellerId, series: slot } = message;
      const { seller, stall } = requireSeller(realm, buyer, sellerId);
      if (!stall.seenBy.has(buyer)) refuse(BUY_GOODS_CHANGED);
      const itemId = _MAKELONG(message.param, message.tag);
      const good = stall.goods[slot];
      if (good?.item.id !== itemId || message.decodeText() !== `${good.currency}|${good.price}`) refuse();
      const { item, price, currency } = good;
      if (price > balanceOf(buyer, currency)) refuse(BUY_NO_MONEY);
      requireBagSpace(buyer, { reason: BUY_BAG_FULL });
      stall.goods[slot] = null;
      seller.offeredItems.delete(item);
      removeById(seller.items.bag, itemId);
      changeBalance(buyer, currency, -price);
      changeBalance(seller, currency, price);
      seller.send(serverPacket('BUYBAITANITEM', { record: itemId }), ...balanceMessages(seller));
      buyer.send(itemGoneMessage(buyer, itemId, currency));
      giveItem(buyer, item);
    },
    /** The item disappears from the buyer's window only when it can't be bought any more. */
    refusal: ({ character, message }, reason = BUY_ITEM_GONE) => {
      if (reason !== BUY_ITEM_GONE && reason !== BUY_STALL_CLOSED) return [];
      const itemId = _MAKELONG(message.param, message.tag);
      const currency = Number.parseInt(message.decodeText(), 10);
      return itemGoneMessage(character, itemId, currency);
    },
    explanation: (_request, reason = BUY_ITEM_GONE) => systemMessage(BUY_ERROR_TEXTS.get(reason) ?? ''),
  },
};
