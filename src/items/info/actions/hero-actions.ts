import { Config } from '../../../defs/config';
import { KIND_REUSABLE } from '../../../defs/item-kinds';
import type { TClientItem } from '../../../defs/records/item';
import { confirm } from '../../../ui/kit/index';
import { askForCount } from '../../ask-for-count';
import { RandomPOS } from '../../item-moves';
import { addItemNewBag, sendAndTakeFromBag } from '../../lists/bag';
import { drugnullforidx as clearUsedUpPotion } from '../../lists/drug-bar';
import { getHeroBagItem, sendAndTakeFromHeroBag } from '../../lists/hero';
import { sendItemRequest } from '../../lists/requests-in-flight';
import { logFailure } from '../../messages';
import * as requests from '../../net/requests';
import { canHeroWearAt, possibleSlots } from '../../rules/slots';
import { asksCountOnDrop, isMaterialKind } from '../../rules/stacks';
import { findMergePair } from './bag-actions';
import { type ActionTable, type ItemAction, KEEP_CARD_OPEN } from './item-action';
import { checkHeroBagRoom } from './worn-actions';

/** Has the hero use an item of his bag. */
function useItem(item: TClientItem) {
  const request = requests.heroEat(item);
  if (item.s.StdMode !== KIND_REUSABLE) sendAndTakeFromHeroBag(item, request);
  else if (getHeroBagItem(item.MakeIndex)) sendItemRequest(request, item);
}

/** `Dura` of a full stack. */
const FULL_STACK_DURA = 49;

/** Merges an item of the hero's bag with another stack of its kind that has room. */
function mergeItem(item: TClientItem) {
  if (!isMaterialKind(item) || item.Dura === FULL_STACK_DURA) return;
  const canMerge = ({ s, Dura }: TClientItem) => s.Name === item.s.Name && Dura !== FULL_STACK_DURA;
  const pair = findMergePair(Config.g_HeroBagItemsList, item, canMerge);
  if (pair) sendItemRequest(requests.sendHeroStackThing(pair.source, pair.target), pair.source, pair.sourceIndex);
}

function dropItem(item: TClientItem) {
  const dropPieces = (count: number) => void sendAndTakeFromHeroBag(item, requests.HeroDropItems(item, count));
  if (asksCountOnDrop(item)) askForCount('输入要丢弃的数量！', dropPieces);
  else dropPieces(1);
}

/** Moves an item from the hero's bag into the player's bag. */
const returnToPlayer: ItemAction = ({ item }) => {
  if (!Config.g_BagItemsList.includes(null)) {
    logFailure('背包已满');
    return KEEP_CARD_OPEN;
  }
  if (sendAndTakeFromHeroBag(item, requests.heroBagToMasterBag(item))) addItemNewBag(item);
};

/** Moves an item from the player's bag into the hero's bag. */
export function giveToHero(item: TClientItem) {
  if (!checkHeroBagRoom() || !sendAndTakeFromBag(item, requests.masterBagToHeroBag(item))) return;
  clearUsedUpPotion(item.s.Name);
  // It takes its place in the hero's bag before the server has answered.
  Config.g_HeroBagCount++;
}

/** What the buttons for the hero's bag do, by their captions. The first one moves an item there. */
export const heroActions = {
  转给英雄: ({ item }) => giveToHero(item),
  转回主人: returnToPlayer,
  英雄使用: ({ item }) => useItem(item),
  英雄拆分: ({ item }) =>
    askForCount('输入要拆分的数量！', (count) => sendAndTakeFromHeroBag(item, requests.blessbottleH(item, count))),
  英雄叠加: ({ item }) => mergeItem(item),
  英雄学习: ({ item }) =>
    confirm(`你是否确定学习 : 【 ${item.s.Name} 】 ？`, () => sendAndTakeFromHeroBag(item, requests.heroEat(item))),
  英雄装备: ({ item, slot }) => {
    const heroSlot = possibleSlots(slot, item.s).find(canHeroWearAt);
    if (heroSlot === undefined) {
      logFailure('英雄不能佩戴此物品');
      return KEEP_CARD_OPEN;
    }
    const finalSlot = RandomPOS.chooseSlot(heroSlot, Config.g_HeroItemList);
    sendAndTakeFromHeroBag(item, requests.heroTakeOn(item, finalSlot), finalSlot);
  },
  英雄丢弃: ({ item }) => dropItem(item),
} satisfies ActionTable;
