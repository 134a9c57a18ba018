import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import { mayAct } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import { confirm } from '../../ui/kit/index';
import { askForCount } from '../ask-for-count';
import { type PairSide, RandomPOS } from '../item-moves';
import { askFromBag } from '../lists/bag';
import { ask } from '../lists/requests-in-flight';
import { blessbottle, sendEat, sendTakeOnItem, TakeOnItem2 } from '../net/requests';
import { kinds, LASTING } from '../rules/kinds';
import { getItemType } from '../rules/slots';

const USED = kinds([0, 3], 31, 40, 49);
const BOOK = 4;
const CHARM = 25;
const BOX = 8;
const STACK = 41;

function wear(item: TClientItem, side: PairSide) {
  const slot = getItemType(item.s);
  if (slot === U_Type.ICON) return void ask(sendTakeOnItem(item, slot), item, slot);
  const place = side.choose(slot, Config.g_UserItemList);
  askFromBag(item, TakeOnItem2(item, place), place);
}

/** Uses, learns, splits or wears an item of the bag, as its kind wants it. */
export function useBagItem(item: TClientItem, side: PairSide = RandomPOS) {
  const { StdMode, Source, Name } = item.s;
  if (StdMode === LASTING) {
    if (mayAct('useItem')) ask(sendEat(item), item);
  } else if (USED.has(StdMode)) {
    if (mayAct('useItem')) askFromBag(item, sendEat(item));
  } else if (StdMode === CHARM && Source === BOX) askFromBag(item, blessbottle(item, 1));
  else if (StdMode === STACK) {
    if (item.Dura === 0) return;
    askForCount('输入要拆分的数量！', (count) => askFromBag(item, blessbottle(item, count)));
  } else if (StdMode === BOOK) confirm(`你是否确定学习 : 【 ${Name} 】 ？`, () => askFromBag(item, sendEat(item)));
  else wear(item, side);
}
