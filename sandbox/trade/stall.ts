import type { TBaiTanData } from '../../src/defs/records/trade';
import { decodeGbk } from '../../src/defs/wire/gbk';
import { charsToBytes } from '../../src/net/bytes';
import type { Packet } from '../../src/net/message';
import { _HIBYTE, _MAKELONG, longInParamTag } from '../../src/net/words';
import { refuse, silence } from '../answers';
import type { Cell, GameMap } from '../data/maps';
import { takeOut } from '../items/belongings';
import { give, needRoom, ownItem } from '../items/handing';
import { type Item, itemRecord, kindOf } from '../items/item';
import { addTo, amountOf, isCurrency, pursesOf } from '../items/purse';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Ask, Requests } from '../world/ask';
import { Character } from '../world/character';
import { distance } from '../world/directions';
import { playersIn } from '../world/people';
import type { Realm } from '../world/realm';
import { isDealing } from './deal';

const PLACES = 20;
const LONGEST_NAME = 15;

const TROUBLE = { noItem: -1, full: -2, bound: -3, price: -4 } as const;
/** The reason code for a wrong currency is this minus the currency's number. */
const WRONG_CURRENCY = -4;

const GONE = 0;
const BROKE = -1;
const BAG_FULL = -2;
const OUTDATED = -3;
const CLOSED = -4;
const FAR = -5;
const NOT_BOUGHT = new Map([
  [GONE, '这件东西已经卖掉了。'],
  [BROKE, '你的钱不够。'],
  [BAG_FULL, '你的背包已满。'],
  [OUTDATED, '摊主重新摆过货了，请再看一看。'],
  [CLOSED, '这个摊位已经不在了。'],
  [FAR, '你离这个摊位太远了。'],
]);

interface Good {
  item: Item;
  price: number;
  type: number;
}
interface Stall {
  /** By the slots that buyers see. The items stay in the owner's bag until they are sold. */
  goods: (Good | null)[];
  /** Players who have seen the goods since the stall was opened, and so know what they buy. */
  seenBy: WeakSet<Character>;
  place: Cell & { map: GameMap };
}
/** The stall of each player, also while he is still setting it up. */
const stalls = new WeakMap<Character, Stall>();

const newStall = ({ map, x, y }: Character, goods: Stall['goods']): Stall => ({
  goods,
  seenBy: new WeakSet(),
  place: { map, x, y },
});

/** Removes items that their owner no longer has from a stall that is being set up. Returns the other ones. */
function removeLostGoods(owner: Character): (Good | null)[] {
  const { goods } = stalls.get(owner) ?? refuse();
  for (const [slot, good] of goods.entries()) {
    if (!good || owner.items.bag.includes(good.item)) continue;
    goods[slot] = null;
    owner.send(tell('BUYBAITANITEM', { record: good.item.id }));
  }
  return goods;
}

/** A player near the buyer, and his stall. Refuses when he is too far away or sells nothing. */
function sellerOf(realm: Realm, buyer: Character, id: number): { seller: Character; stall: Stall } {
  const seller = realm.actors.get(id);
  if (!(seller instanceof Character) || !seller.stallName) refuse(CLOSED);
  if (!buyer.seen.has(id)) refuse(FAR);
  return { seller, stall: stalls.get(seller) ?? refuse() };
}

function show(character: Character, stallName: string) {
  character.stallName = stallName;
  character.updateLook();
  character.realm.tellAll(character, character.changedLook(), ...character.signs());
}

/** Removes an item from a buyer's window: he has bought it, or it has been sold meanwhile. */
const sold = (buyer: Character, record: number, type: number): Packet =>
  tell('BUYBAITANITEM', { record, ...longInParamTag(amountOf(buyer, type)), series: type });

function forgetStall(character: Character) {
  stalls.delete(character);
  if (character.stallName) character.pledged.clear();
}

function close(character: Character) {
  forgetStall(character);
  character.send(tell('STOPBAITAN'));
  show(character, '');
}

/** Ends the stall of someone who goes away, and removes it from his look. */
export function leaveStall(character: Character) {
  forgetStall(character);
  character.stallName = '';
  character.updateLook();
}

/** Ends the stalls of players who have died or been moved away. */
export function closeLeftStalls(realm: Realm) {
  for (const one of playersIn(realm)) {
    const place = one.stallName && stalls.get(one)?.place;
    if (place && (one.dead || one.map !== place.map || distance(one, place) > 0)) close(one);
  }
}

const whileDealing = ({ character }: Ask) => (isDealing(character) ? notice('交易还没有结束，不能摆摊。') : []);

/** Stalls of players in the street. */
export const stallAnswers: Requests = {
  OPENMYBAITAN: {
    grant: ({ character }) => {
      if (character.dead || character.stallName || isDealing(character)) refuse();
      const goods = stalls.has(character) ? removeLostGoods(character) : Array(PLACES).fill(null);
      stalls.set(character, newStall(character, goods));
      character.send(tell('OPENMYBAITAN'));
    },
    refusal: whileDealing,
  },

  ADDPAIMAIITEM: {
    grant: ({ character, message: { record, param, tag, series } }) => {
      const goods = removeLostGoods(character);
      const price = _MAKELONG(param, tag);
      const type = _HIBYTE(series);
      const item = ownItem(character, record);
      if (character.stallName || goods.some((good) => good?.item === item)) refuse(TROUBLE.noItem);
      if (kindOf(item).IsBind) refuse(TROUBLE.bound);
      if (price <= 0) refuse(TROUBLE.price);
      if (!isCurrency(type)) refuse(WRONG_CURRENCY - type);
      const slot = goods.indexOf(null);
      if (slot < 0) refuse(TROUBLE.full);
      goods[slot] = { item, price, type };
      character.send(tell('ADDPAIMAIITEMOK'));
    },
    refusal: (_ask, record = TROUBLE.noItem) => tell('ADDPAIMAIITEMFAIL', { record }),
  },

  STARTBAITAN: {
    grant: ({ character, message }) => {
      const name = decodeGbk(charsToBytes(message.raw));
      const isNamed = name.length > 0 && name.length <= LONGEST_NAME;
      if (!isNamed || character.dead || character.stallName || isDealing(character)) refuse();
      const goods = removeLostGoods(character);
      stalls.set(character, newStall(character, goods));
      for (const good of goods) if (good) character.pledged.add(good.item);
      show(character, name);
    },
    refusal: whileDealing,
  },

  STOPBAITAN: {
    grant: ({ character }) => {
      if (stalls.has(character)) removeLostGoods(character);
      close(character);
    },
    refusal: silence,
  },

  QUERYSELECTSHOPINFO: {
    grant: ({ realm, character, message: { record } }) => {
      const { goods, seenBy } = sellerOf(realm, character, record).stall;
      seenBy.add(character);
      const items = goods.map((good) => {
        if (!good) return {};
        const shown = itemRecord(good.item);
        return { ...shown, s: { ...shown.s, Price: good.price } };
      });
      const body: Parameters<typeof TBaiTanData.write>[0] = {
        nRecogId: record,
        Item: items,
        PriceGold: goods.map((good) => good?.type ?? 0),
        Price: goods.map((good) => good?.price ?? 0),
      };
      character.send(tell('VIEWBAITAN', { body }));
    },
    refusal: () => tell('QUERYSELECTSHOPINFO_FAIL'),
  },

  BUYBAITANITEM: {
    grant: ({ realm, character: buyer, message }) => {
      const { seller, stall } = sellerOf(realm, buyer, message.record);
      if (!stall.seenBy.has(buyer)) refuse(OUTDATED);
      const id = _MAKELONG(message.param, message.tag);
      const { series: slot } = message;
      const good = stall.goods[slot];
      if (good?.item.id !== id || message.text() !== `${good.type}|${good.price}`) refuse();
      const { item, price, type } = good;
      if (price > amountOf(buyer, type)) refuse(BROKE);
      needRoom(buyer, { reason: BAG_FULL });
      stall.goods[slot] = null;
      seller.pledged.delete(item);
      takeOut(seller.items.bag, id);
      addTo(buyer, type, -price);
      addTo(seller, type, price);
      seller.send(tell('BUYBAITANITEM', { record: id }), ...pursesOf(seller));
      buyer.send(sold(buyer, id, type));
      give(buyer, item);
    },
    /** The item disappears from the buyer's window only when it can't be bought any more. */
    refusal: ({ character, message }, reason = GONE) => {
      if (reason !== GONE && reason !== CLOSED) return [];
      const id = _MAKELONG(message.param, message.tag);
      const type = Number.parseInt(message.text(), 10);
      return sold(character, id, type);
    },
    excuse: (_ask, reason = GONE) => notice(NOT_BOUGHT.get(reason) ?? ''),
  },
};
