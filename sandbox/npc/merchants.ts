import { _MAKELONG } from '../../src/net/words';
import { noReply, refuse } from '../answers';
import { goldMessage, payGold, requireItem } from '../items/bag';
import { countOf, isStack } from '../items/counts';
import { isRepairable, needsRepair } from '../items/fitting';
import { removeById } from '../items/inventory';
import { type Item, kindOf } from '../items/item';
import { serverPacket } from '../server-packet';
import { systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import type { WorldHandlers, WorldRequest } from '../world/request';
import { requireNearbyNpc } from './townspeople';
import type { Townsman } from './townspeople.data';

/** The item that the player asks an NPC about. Refuses when the NPC doesn't deal in such items. */
function requestedItem({ realm, character, message: { record: npcId, param, tag } }: WorldRequest): Item {
  const { townsman } = requireNearbyNpc(realm, character, npcId);
  const itemId = _MAKELONG(param, tag);
  const item = requireItem(character, itemId);
  return dealsIn(townsman, item) ? item : refuse();
}

/** The item that an NPC is to repair. Refuses when it can't be repaired. */
function itemToRepair(request: WorldRequest): Item {
  const item = requestedItem(request);
  return isRepairable(item) ? item : refuse();
}

const dealsIn = ({ tradedModes = [] }: Townsman, item: Item) => tradedModes.includes(kindOf(item).StdMode);

/** Why a merchant has nothing to buy. */
export const whyNothingToSell = ({ availableItems }: Character, merchant: Townsman): string | undefined =>
  availableItems.some((item) => dealsIn(merchant, item)) ? undefined : '你的包裹里没有我收的东西。';

/** Why there is nothing to repair in the bag. Undamaged items are shown only if no worn item needs a repair. */
export function whyNothingToRepair(
  { availableItems, items: { worn } }: Character,
  smith: Townsman,
): string | undefined {
  const repairable = availableItems.filter((item) => dealsIn(smith, item) && isRepairable(item));
  if (repairable.some(needsRepair)) return undefined;
  if (Object.values(worn).some((item) => dealsIn(smith, item) && needsRepair(item)))
    return '穿在身上的东西我没法修。先脱下来，放进包裹再来找我。';
  return repairable.length ? undefined : '你的包裹里没有我能修的东西。';
}

/** What merchants pay: half of the price of a new item, less for lost durability; of a stack, for each piece. */
export function purchasePrice(item: Item): number {
  const { Price = 0 } = kindOf(item);
  const priceFactor = isStack(item) ? countOf(item) : item.dura / item.duraMax;
  return Math.floor((Price / 2) * priceFactor);
}

/** What a repair costs: a quarter of the price of a new item for full durability, less for a part of it. */
function repairCost(item: Item): number {
  const { Price = 0 } = kindOf(item);
  return Math.ceil((Price / 4) * (1 - item.dura / item.duraMax));
}

const NO_PRICE = -1;
const priceMessage = (price: number) => serverPacket('ITEMPRICE', { record: price });
const noPriceMessage = () => priceMessage(NO_PRICE);

export const merchantAnswers: WorldHandlers = {
  MERCHANTQUERYSELLPRICE: {
    handle: (request) => request.character.send(priceMessage(purchasePrice(requestedItem(request)))),
    refusal: noPriceMessage,
  },
  MERCHANTQUERYREPAIRCOST: {
    handle: (request) => request.character.send(priceMessage(repairCost(itemToRepair(request)))),
    refusal: noPriceMessage,
  },

  USERSELLITEM: {
    handle: (request) => {
      const { character } = request;
      const item = requestedItem(request);
      removeById(character.items.bag, item.id);
      character.items.gold += purchasePrice(item);
      character.send(serverPacket('USERSELLITEM_OK', { record: item.id }), goldMessage(character));
    },
    refusal: ({ message: { param, tag } }) => {
      const itemId = _MAKELONG(param, tag);
      return serverPacket('USERSELLITEM_FAIL', { record: itemId });
    },
    explanation: () => systemMessage('这件东西现在卖不掉。'),
  },

  USERREPAIRITEM: {
    handle: (request) => {
      const { character } = request;
      const item = itemToRepair(request);
      payGold(character, repairCost(item));
      item.dura = item.duraMax;
      const spendableGold = character.items.gold - character.offeredGold;
      character.send(serverPacket('USERREPAIRITEM_OK', { record: spendableGold, param: item.dura, tag: item.duraMax }));
    },
    refusal: noReply,
    explanation: () => systemMessage('这件东西现在修不了。'),
  },
};
