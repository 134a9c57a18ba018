import { Config } from '../../../defs/config';
import { LASTING } from '../../../defs/item-kinds';
import type { TClientItem } from '../../../defs/records/item';
import { confirm } from '../../../ui/kit/index';
import { askForCount } from '../../ask-for-count';
import { RandomPOS } from '../../item-moves';
import { addItemNewBag, sendAndTakeFromBag } from '../../lists/bag';
import { drugnullforidx } from '../../lists/drug-bar';
import { getHeroBagItem, sendAndTakeFromHeroBag } from '../../lists/hero';
import { sendItemRequest } from '../../lists/requests-in-flight';
import { logFailure } from '../../messages';
import * as requests from '../../net/requests';
import { canHeroWearAt, slotsFor } from '../../rules/slots';
import { isCountedWhenDropped, isMaterialKind } from '../../rules/stacks';
import { findStack } from './bag-deeds';
import { type Deed, type Deeds, STAY } from './deed';
import { requireHeroRoom } from './worn-deeds';

function use(item: TClientItem) {
  const request = requests.heroEat(item);
  if (item.s.StdMode !== LASTING) sendAndTakeFromHeroBag(item, request);
  else if (getHeroBagItem(item.MakeIndex)) sendItemRequest(request, item);
}

/** `Dura` of a stack that takes no more. */
const FULL = 49;

function stackUp(item: TClientItem) {
  if (!isMaterialKind(item) || item.Dura === FULL) return;
  const isAlike = ({ s, Dura }: TClientItem) => s.Name === item.s.Name && Dura !== FULL;
  const found = findStack(Config.g_HeroBagItemsList, item, isAlike);
  if (found) sendItemRequest(requests.sendHeroStackThing(found.source, found.target), found.source, found.place);
}

function drop(item: TClientItem) {
  const dropSome = (count: number) => void sendAndTakeFromHeroBag(item, requests.HeroDropItems(item, count));
  if (isCountedWhenDropped(item)) askForCount('输入要丢弃的数量！', dropSome);
  else dropSome(1);
}

/** Into the player's bag. */
const giveBack: Deed = ({ item }) => {
  if (!Config.g_BagItemsList.includes(null)) {
    logFailure('背包已满');
    return STAY;
  }
  if (sendAndTakeFromHeroBag(item, requests.heroBagToMasterBag(item))) addItemNewBag(item);
};

/** Into the hero's bag. */
export function handOver(item: TClientItem) {
  if (!requireHeroRoom() || !sendAndTakeFromBag(item, requests.masterBagToHeroBag(item))) return;
  drugnullforidx(item.s.Name);
  Config.g_HeroBagCount++;
}

/** Actions for the items of the hero's bag, and for moving items into it. */
export const heroDeeds = {
  转给英雄: ({ item }) => handOver(item),
  转回主人: giveBack,
  英雄使用: ({ item }) => use(item),
  英雄拆分: ({ item }) =>
    askForCount('输入要拆分的数量！', (count) => sendAndTakeFromHeroBag(item, requests.blessbottleH(item, count))),
  英雄叠加: ({ item }) => stackUp(item),
  英雄学习: ({ item }) =>
    confirm(`你是否确定学习 : 【 ${item.s.Name} 】 ？`, () => sendAndTakeFromHeroBag(item, requests.heroEat(item))),
  英雄装备: ({ item, slot }) => {
    const own = slotsFor(slot, item.s).find(canHeroWearAt);
    if (own === undefined) {
      logFailure('英雄不能佩戴此物品');
      return STAY;
    }
    const place = RandomPOS.choose(own, Config.g_HeroItemList);
    sendAndTakeFromHeroBag(item, requests.heroTakeOn(item, place), place);
  },
  英雄丢弃: ({ item }) => drop(item),
} satisfies Deeds;
