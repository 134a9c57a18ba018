import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import {
  KIND_AMULET,
  KIND_BUNDLE,
  KIND_EXPERIENCE_ORB,
  KIND_POTION,
  KIND_REUSABLE,
  KIND_SCROLL,
  KIND_SKILL_BOOK,
} from '../../defs/item-kinds';
import { mayAct } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import { confirm } from '../../ui/kit/index';
import { askForCount } from '../ask-for-count';
import { type PairSlotChooser, RandomPOS } from '../item-moves';
import { sendAndTakeFromBag } from '../lists/bag';
import { sendItemRequest } from '../lists/requests-in-flight';
import { sendEat, sendTakeOnItem, blessbottle as splitOff, TakeOnItem2 } from '../net/requests';
import { AMULET_BOX_SOURCE, rangeSet } from '../rules/kinds';
import { getItemType } from '../rules/slots';

const USABLE_KINDS = rangeSet([KIND_POTION, KIND_SCROLL], KIND_BUNDLE, 40, KIND_EXPERIENCE_ORB);
/** Kind of material whose stacks are split by a double tap. */
const SPLITTABLE_MATERIAL = 41;

function wearBagItem(item: TClientItem, pairSlotChooser: PairSlotChooser) {
  const slot = getItemType(item.s);
  const isTitle = slot === U_Type.ICON;
  if (isTitle) {
    // It stays in its list while it is worn. Only this request has the whole name, which titles need.
    sendItemRequest(sendTakeOnItem(item, slot), item, slot);
    return;
  }
  const finalSlot = pairSlotChooser.chooseSlot(slot, Config.g_UserItemList);
  sendAndTakeFromBag(item, TakeOnItem2(item, finalSlot), finalSlot);
}

/** Called for a double tap in the bag: uses, learns, splits or wears the item, as its kind wants it. */
export function useBagItem(item: TClientItem, pairSlotChooser: PairSlotChooser = RandomPOS) {
  const { StdMode, Source, Name } = item.s;
  const isBoxOfAmulets = StdMode === KIND_AMULET && Source === AMULET_BOX_SOURCE;
  if (StdMode === KIND_REUSABLE) {
    if (mayAct('useItem')) sendItemRequest(sendEat(item), item);
  } else if (USABLE_KINDS.has(StdMode)) {
    if (mayAct('useItem')) sendAndTakeFromBag(item, sendEat(item));
  } else if (isBoxOfAmulets) sendAndTakeFromBag(item, splitOff(item, 1));
  else if (StdMode === SPLITTABLE_MATERIAL) {
    if (item.Dura === 0) return;
    askForCount('输入要拆分的数量！', (count) => sendAndTakeFromBag(item, splitOff(item, count)));
  } else if (StdMode === KIND_SKILL_BOOK)
    confirm(`你是否确定学习 : 【 ${Name} 】 ？`, () => sendAndTakeFromBag(item, sendEat(item)));
  else wearBagItem(item, pairSlotChooser);
}
