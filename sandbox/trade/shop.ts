import { GOLD_TYPE, SHOP_MONEY_TYPE } from '../../src/defs/enums';
import { _LOBYTE } from '../../src/net/words';
import { refuse, silence } from '../answers';
import { collectMany, needRoomFor } from '../items/collecting';
import { makeItem } from '../items/handing';
import { itemRecord, kindOf, MADE } from '../items/item';
import { isTitle } from '../items/item-kind';
import { amountOf, spend } from '../items/purse';
import { remarks } from '../social/speech';
import { tell } from '../tell';
import type { Requests } from '../world/ask';
import { type Good, shelves } from './shop.data';

/** Reason codes. The client has no text for the last one. */
const TROUBLE = { noSuchItem: -1, noMoney: -2, bagFull: -3, oneIsEnough: -5 } as const;

const blank = { id: 0, dura: 1, duraMax: 1 };
const shown = ({ name, price, money }: Good) => ({
  s: { ...itemRecord({ ...blank, name }).s, Price: price },
  GameMoney: money,
});

export const shopAnswers: Requests = {
  GETSHOPITEMS: {
    grant: ({ character, message }) => {
      const shelf = _LOBYTE(message.param);
      const goods = shelves[shelf] ?? refuse();
      character.send(tell('SENGSHOPITEMS', { param: shelf, tag: goods.length, body: goods.map(shown) }));
    },
    refusal: silence,
  },

  BUYSHOPITEM: {
    grant: ({ realm, character, message }) => {
      const { name: whose } = character;
      const { param: count } = message;
      const name = message.text();
      const good = shelves.flat().find((one) => one.name === name) ?? refuse(TROUBLE.noSuchItem);
      const money = GOLD_TYPE[SHOP_MONEY_TYPE[good.money] as keyof typeof GOLD_TYPE];
      const sample = makeItem(realm, name);
      if (count < 1) refuse(TROUBLE.noSuchItem);
      const titled = isTitle(kindOf(sample));
      if (titled && (count > 1 || character.items.titles.some((title) => title.name === name))) {
        character.send(...remarks(`称号“${name}”有一个就够了。`));
        refuse(TROUBLE.oneIsEnough);
      }
      if (good.price * count > amountOf(character, money)) refuse(TROUBLE.noMoney);
      if (!titled) needRoomFor(character, sample, count, TROUBLE.bagFull);
      spend(character, money, good.price * count);
      collectMany(realm, character, name, count, { how: MADE.shop, whose });
    },
    refusal: (_ask, reason = TROUBLE.noSuchItem) => tell('BUYSHOPITEM_FAIL', { record: reason }),
  },
};
