import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import { AMULET, BOOK, BUNDLE, EXPERIENCE_ORB, LASTING, POTION, SCROLL } from '../../defs/item-kinds';
import { mayAct } from '../../defs/may-act';
import type { TClientItem } from '../../defs/records/item';
import { confirm } from '../../ui/kit/index';
import { askForCount } from '../ask-for-count';
import { type PairSide, RandomPOS } from '../item-moves';
import { sendAndTakeFromBag } from '../lists/bag';
import { sendItemRequest } from '../lists/requests-in-flight';
import { blessbottle, sendEat, sendTakeOnItem, TakeOnItem2 } from '../net/requests';
import { kinds } from '../rules/kinds';
import { getItemType } from '../rules/slots';

const USED = kinds([POTION, SCROLL], BUNDLE, 40, EXPERIENCE_ORB);
/** `Source` of a box of amulets. */
const BOX = 8;
/** Material whose stacks are split by a double tap. */
const SPLIT = 41;

function wear(item: TClientItem, side: PairSide) {
  const slot = getItemType(item.s);
  if (slot === U_Type.ICON) {
    sendItemRequest(sendTakeOnItem(item, slot), item, slot);
    return;
  }
  const place = side.choose(slot, Config.g_UserItemList);
  sendAndTakeFromBag(item, TakeOnItem2(item, place), place);
}

/** Uses, learns, splits or wears an item of the bag, as its kind wants it. */
export function useBagItem(item: TClientItem, side: PairSide = RandomPOS) {
  const { StdMode, Source, Name } = item.s;
  if (StdMode === LASTING) {
    if (mayAct('useItem')) sendItemRequest(sendEat(item), item);
  } else if (USED.has(StdMode)) {
    if (mayAct('useItem')) sendAndTakeFromBag(item, sendEat(item));
  } else if (StdMode === AMULET && Source === BOX) sendAndTakeFromBag(item, blessbottle(item, 1));
  else if (StdMode === SPLIT) {
    if (item.Dura === 0) return;
    askForCount('输入要拆分的数量！', (count) => sendAndTakeFromBag(item, blessbottle(item, count)));
  } else if (StdMode === BOOK)
    confirm(`你是否确定学习 : 【 ${Name} 】 ？`, () => sendAndTakeFromBag(item, sendEat(item)));
  else wear(item, side);
}
