import { GOLD_TYPE, SHOP_MONEY_TYPE } from '../../src/defs/enums';
import { _LOBYTE } from '../../src/net/words';
import { noReply, refuse } from '../answers';
import { makeItem } from '../items/bag';
import { giveNewPieces, requireSpaceFor } from '../items/bag-stacks';
import { ITEM_ORIGIN, itemRecord, kindOf } from '../items/item';
import { isTitle } from '../items/item-kind';
import { balanceOf, spendMoney } from '../items/purse';
import { serverPacket } from '../server-packet';
import { importantMessages } from '../social/chat-messages';
import type { WorldHandlers } from '../world/request';
import { type Good, goodsByTab } from './shop.data';

/** Reason codes. The client has no text for the last one. */
const SHOP_ERROR = { noSuchItem: -1, noMoney: -2, bagFull: -3, oneIsEnough: -5 } as const;

/** Fields of an item that the shop doesn't show. */
const blankItem = { id: 0, dura: 1, duraMax: 1 };
/** An item on a shelf of the shop, with its price and currency there. */
const goodRecord = ({ name, price, money }: Good) => ({
  s: { ...itemRecord({ ...blankItem, name }).s, Price: price },
  GameMoney: money,
});

export const shopAnswers: WorldHandlers = {
  GETSHOPITEMS: {
    handle: ({ character, message }) => {
      // The upper byte asks for a page, but here all goods of a tab come at once.
      const tab = _LOBYTE(message.param);
      const goods = goodsByTab[tab] ?? refuse();
      character.send(serverPacket('SENGSHOPITEMS', { param: tab, tag: goods.length, body: goods.map(goodRecord) }));
    },
    refusal: noReply,
  },

  BUYSHOPITEM: {
    handle: ({ realm, character, message }) => {
      const { param: count } = message;
      const name = message.decodeText();
      const good = goodsByTab.flat().find((shelfGood) => shelfGood.name === name) ?? refuse(SHOP_ERROR.noSuchItem);
      // The shop numbers the currencies in its own way.
      const currency = GOLD_TYPE[SHOP_MONEY_TYPE[good.money] as keyof typeof GOLD_TYPE];
      const sampleItem = makeItem(realm, name);
      if (count < 1) refuse(SHOP_ERROR.noSuchItem);
      const isNewTitle = isTitle(kindOf(sampleItem));
      if (isNewTitle && (count > 1 || character.items.titles.some((title) => title.name === name))) {
        character.send(...importantMessages(`称号“${name}”有一个就够了。`));
        refuse(SHOP_ERROR.oneIsEnough);
      }
      if (good.price * count > balanceOf(character, currency)) refuse(SHOP_ERROR.noMoney);
      if (!isNewTitle) requireSpaceFor(character, sampleItem, count, SHOP_ERROR.bagFull);
      spendMoney(character, currency, good.price * count);
      giveNewPieces(realm, character, name, count, { how: ITEM_ORIGIN.shop, whose: character.name });
    },
    refusal: (_request, reason = SHOP_ERROR.noSuchItem) => serverPacket('BUYSHOPITEM_FAIL', { record: reason }),
  },
};
