import { Config } from '../../../defs/config';
import type { TClientItem } from '../../../defs/records/item';
import { confirm } from '../../../ui/kit/index';
import { askForCount } from '../../ask-for-count';
import { RandomPOS } from '../../item-moves';
import { addItemNewBag, askFromBag } from '../../lists/bag';
import { drugnullforidx } from '../../lists/drug-bar';
import { askFromHeroBag, getHeroBagItem } from '../../lists/hero';
import { ask } from '../../lists/requests-in-flight';
import { logFailure } from '../../messages';
import * as requests from '../../net/requests';
import { LASTING } from '../../rules/kinds';
import { canHeroWearAt, slotsFor } from '../../rules/slots';
import { isCountedWhenDropped, isMaterialKind } from '../../rules/stacks';
import { findStack } from './bag-deeds';
import { type Deed, type Deeds, STAY } from './deed';
import { hasHeroRoom } from './worn-deeds';

function use(item: TClientItem) {
  const request = requests.heroEat(item);
  if (item.s.StdMode !== LASTING) askFromHeroBag(item, request);
  else if (getHeroBagItem(item.MakeIndex)) ask(request, item);
}

/** `Dura` of a stack that takes no more. */
const FULL = 49;

function stackUp(item: TClientItem) {
  if (!isMaterialKind(item) || item.Dura === FULL) return;
  const isAlike = ({ s, Dura }: TClientItem) => s.Name === item.s.Name && Dura !== FULL;
  const found = findStack(Config.g_HeroBagItemsList, item, isAlike);
  if (found) ask(requests.sendHeroStackThing(found.source, found.target), found.source, found.place);
}

function drop(item: TClientItem) {
  const dropSome = (count: number) => void askFromHeroBag(item, requests.HeroDropItems(item, count));
  if (isCountedWhenDropped(item)) askForCount('输入要丢弃的数量！', dropSome);
  else dropSome(1);
}

/** Into the player's bag. */
const giveBack: Deed = ({ item }) => {
  if (!Config.g_BagItemsList.includes(null)) {
    logFailure('背包已满');
    return STAY;
  }
  if (askFromHeroBag(item, requests.heroBagToMasterBag(item))) addItemNewBag(item);
};

/** Into the hero's bag. */
export function handOver(item: TClientItem) {
  if (!hasHeroRoom() || !askFromBag(item, requests.masterBagToHeroBag(item))) return;
  drugnullforidx(item.s.Name);
  Config.g_HeroBagCount++;
}

/** Actions for the items of the hero's bag, and for moving items into it. */
export const heroDeeds = {
  转给英雄: ({ item }) => handOver(item),
  转回主人: giveBack,
  英雄使用: ({ item }) => use(item),
  英雄拆分: ({ item }) =>
    askForCount('输入要拆分的数量！', (count) => askFromHeroBag(item, requests.blessbottleH(item, count))),
  英雄叠加: ({ item }) => stackUp(item),
  英雄学习: ({ item }) =>
    confirm(`你是否确定学习 : 【 ${item.s.Name} 】 ？`, () => askFromHeroBag(item, requests.heroEat(item))),
  英雄装备: ({ item, slot }) => {
    const own = slotsFor(slot, item.s).find(canHeroWearAt);
    if (own === undefined) {
      logFailure('英雄不能佩戴此物品');
      return STAY;
    }
    const place = RandomPOS.choose(own, Config.g_HeroItemList);
    askFromHeroBag(item, requests.heroTakeOn(item, place), place);
  },
  英雄丢弃: ({ item }) => drop(item),
} satisfies Deeds;
