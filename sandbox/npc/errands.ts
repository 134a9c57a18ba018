import { _MAKELONG } from '../../src/net/words';
import { type RequestHandler, refuse } from '../answers';
import { giveItem, goldMessage, itemRemovedMessage, makeItem, requireItem, restoreItemMessages } from '../items/bag';
import { removeById } from '../items/inventory';
import { ITEM_ORIGIN, type Item, kindOf } from '../items/item';
import { serverPacket } from '../server-packet';
import { importantMessages, systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { purchasePrice } from './merchants';
import { requireNearbyNpc } from './townspeople';
import { townspeople } from './townspeople.data';

/** The item that the elder is waiting for, and what he pays for it. */
export const WANTED_LETTER = { name: '旧书信', gold: 2000 } as const;
/** The metal that the smith gives for a melted item. */
const MELTED_METAL = '赤铜锭';

/** An item that is handed to an NPC. The client has taken it out of the bag already. */
function handedItem({ realm, character, message: { record: npcId, param, tag } }: WorldRequest): Item {
  requireNearbyNpc(realm, character, npcId);
  const itemId = _MAKELONG(param, tag);
  return requireItem(character, itemId);
}
/** For requests that hand over an item: if they are refused, the player gets it back. */
const returnWhenRefused = {
  refusal: ({ character, message: { param, tag } }) => {
    const itemId = _MAKELONG(param, tag);
    return restoreItemMessages(character, itemId);
  },
  explanation: () => systemMessage('这件东西派不上用场，还给你。'),
} satisfies Partial<RequestHandler<WorldRequest>>;

const canMelt = (item: Item) => Boolean(kindOf(item).MaxDC || kindOf(item).MaxAC);

/** Why the smith has nothing to melt down. */
export const whyNothingToMelt = ({ availableItems }: Character): string | undefined =>
  availableItems.some(canMelt) ? undefined : '你的包裹里没有能熔炼的兵器和护甲。';

export const errandAnswers: WorldHandlers = {
  /** Hands in what an NPC has asked for. */
  UPGRADEDLGITEM: {
    handle: (request) => {
      const { character } = request;
      const item = handedItem(request);
      if (item.name !== WANTED_LETTER.name) refuse();
      removeById(character.items.bag, item.id);
      character.items.gold += WANTED_LETTER.gold;
      character.send(goldMessage(character));
    },
    ...returnWhenRefused,
  },

  /** Lets the smith melt arms and armour down. */
  OPENITEMBOXEX: {
    handle: (request) => {
      const { realm, character } = request;
      const item = handedItem(request);
      if (!canMelt(item)) refuse();
      removeById(character.items.bag, item.id);
      character.send(itemRemovedMessage(item));
      giveItem(character, makeItem(realm, MELTED_METAL, 1, { how: ITEM_ORIGIN.given, whose: character.name }));
    },
    ...returnWhenRefused,
  },

  /** Offers an item for sale. It is sold at once, unless the price is higher than what merchants pay. */
  SELLOFFITEM: {
    handle: (request) => {
      const { character, message } = request;
      const item = handedItem(request);
      const price = Number(message.decodeText().split('/').at(-1));
      const isWanted = townspeople.some(({ tradedModes }) => tradedModes?.includes(kindOf(item).StdMode));
      if (!isWanted) refuse();
      if (!(price > 0 && price <= purchasePrice(item))) refuse(purchasePrice(item));
      removeById(character.items.bag, item.id);
      character.items.gold += Math.floor(price);
      const saleText = `当场有人买下${item.name}，付了${Math.floor(price)}金币。`;
      character.send(goldMessage(character), ...importantMessages(saleText));
    },
    refusal: ({ message: { param, tag } }) => {
      const itemId = _MAKELONG(param, tag);
      return serverPacket('SELLITEM_FAIL', { record: itemId });
    },
    explanation: (_request, maxPrice) =>
      systemMessage(maxPrice ? `这个价钱没有人要，最多能卖${maxPrice}金币。` : '镇上没有人收这样东西。'),
  },
};
