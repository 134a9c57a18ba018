import type { TBaiTanData } from '../../src/defs/records/trade';
import { decodeGbk } from '../../src/defs/wire/gbk';
import { charsToBytes } from '../../src/net/bytes';
import type { Packet } from '../../src/net/message';
import { _HIBYTE, _MAKELONG, longInParamTag } from '../../src/net/words';
import { refuse, silence } from '../answers';
import { takeOut } from '../items/belongings';
import { give, needRoom, ownItem } from '../items/handing';
import { type Item, itemRecord, kindOf } from '../items/item';
import { addTo, amountOf, isCurrency, pursesOf } from '../items/purse';
import { notice } from '../social/speech';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import { Character } from '../world/character';
import type { Realm } from '../world/realm';

const PLACES = 20;
const LONGEST_NAME = 15;

const TROUBLE = { noItem: -1, full: -2, bound: -3, price: -4 } as const;
/** With the number of the currency taken off it. */
const WRONG_CURRENCY = -4;
const BROKE = -1;
const BAG_FULL = -2;

interface Good {
  item: Item;
  price: number;
  type: number;
}
/** What each player has laid out, by the places that buyers see. It stays in his bag until it is sold. */
const stalls = new WeakMap<Character, (Good | null)[]>();

/** Takes off the stall what its owner no longer has. */
function checked(owner: Character): (Good | null)[] {
  const goods = stalls.get(owner) ?? [];
  for (const [slot, good] of goods.entries()) {
    if (!good || owner.items.bag.includes(good.item)) continue;
    goods[slot] = null;
    owner.send(tell('BUYBAITANITEM', { record: good.item.id }));
  }
  return goods;
}

/** Somebody near who is selling. */
function sellerOf(realm: Realm, buyer: Character, id: number): Character {
  const seller = realm.actors.get(id);
  return seller instanceof Character && seller.stallName && buyer.seen.has(id) ? seller : refuse();
}

function show(character: Character, stallName: string) {
  character.stallName = stallName;
  character.dress();
  character.realm.tellAll(character, character.changedLook(), ...character.signs());
}

/** What a buyer hears when a thing is his or has been sold meanwhile. */
const sold = (buyer: Character, record: number, type: number): Packet =>
  tell('BUYBAITANITEM', { record, ...longInParamTag(amountOf(buyer, type)), series: type });

/** Ends the stall of someone who goes away. */
export function leaveStall(character: Character) {
  stalls.delete(character);
  character.stallName = '';
  character.dress();
}

/** Players sell what they have in the street. */
export const stallAnswers: Requests = {
  OPENMYBAITAN: {
    grant: ({ character }) => {
      if (character.dead || character.stallName) refuse();
      if (!stalls.has(character)) stalls.set(character, Array(PLACES).fill(null));
      checked(character);
      character.send(tell('OPENMYBAITAN'));
    },
    refusal: silence,
  },

  ADDPAIMAIITEM: {
    grant: ({ character, message: { record, param, tag, series } }) => {
      const goods = checked(character);
      const [price, type] = [_MAKELONG(param, tag), _HIBYTE(series)];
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
      if (!isNamed || !stalls.has(character) || character.stallName) refuse();
      checked(character);
      show(character, name);
    },
    refusal: silence,
  },

  STOPBAITAN: {
    grant: ({ character }) => {
      checked(character);
      stalls.delete(character);
      character.send(tell('STOPBAITAN'));
      show(character, '');
    },
    refusal: silence,
  },

  QUERYSELECTSHOPINFO: {
    grant: ({ realm, character, message: { record } }) => {
      const goods = checked(sellerOf(realm, character, record));
      const items = goods.map((good) => {
        if (!good) return {};
        const shown = itemRecord(good.item);
        return { ...shown, s: { ...shown.s, Price: good.price } };
      });
      const body: Parameters<typeof TBaiTanData.write>[0] = {
        ...{ nRecogId: record, Item: items },
        ...{ PriceGold: goods.map((good) => good?.type ?? 0), Price: goods.map((good) => good?.price ?? 0) },
      };
      character.send(tell('VIEWBAITAN', { body }));
    },
    refusal: () => tell('QUERYSELECTSHOPINFO_FAIL'),
  },

  BUYBAITANITEM: {
    grant: ({ realm, character: buyer, message }) => {
      const seller = sellerOf(realm, buyer, message.record);
      const id = _MAKELONG(message.param, message.tag);
      const goods = checked(seller);
      const good = goods[message.series];
      if (good?.item.id !== id || message.text() !== `${good.type}|${good.price}`) refuse();
      const { item, price, type } = good;
      if (price > amountOf(buyer, type)) refuse(BROKE);
      needRoom(buyer, 1, BAG_FULL);
      goods[message.series] = null;
      takeOut(seller.items.bag, id);
      addTo(buyer, type, -price);
      addTo(seller, type, price);
      seller.send(tell('BUYBAITANITEM', { record: id }), ...pursesOf(seller));
      buyer.send(sold(buyer, id, type));
      give(buyer, item);
    },
    refusal: ({ character, message }, reason) => {
      if (reason === BROKE) return notice('你的钱不够。');
      if (reason === BAG_FULL) return notice('你的背包已满。');
      const type = Number.parseInt(message.text(), 10);
      return [sold(character, _MAKELONG(message.param, message.tag), type), notice('这件东西已经卖掉了。')];
    },
  },
};
