import { Config } from '../../../defs/config';
import { U_Type } from '../../../defs/enums';
import { AMULET, LASTING, POTION } from '../../../defs/item-kinds';
import type { ItemSlot, TClientItem } from '../../../defs/records/item';
import { confirm } from '../../../ui/kit/index';
import { askForCount } from '../../ask-for-count';
import { throwAway, throwOne } from '../../cells/throwing';
import { openDrugSetup } from '../../drug-setup/drug-setup-win';
import { equipmentItems } from '../../item-moves';
import { getBagIndexItems, isInBag, sendAndTakeFromBag } from '../../lists/bag';
import { placeOf } from '../../lists/item-list';
import { sendItemRequest } from '../../lists/requests-in-flight';
import { logFailure } from '../../messages';
import { blessbottle, sendEat, sendStackDrug, sendStackThing } from '../../net/requests';
import { isCountedWhenDropped, isMaterialKind, piecesOf } from '../../rules/stacks';
import type { Deeds } from './deed';

/** `Source` of a box of amulets. */
const BOX = 8;
const WRONG_COUNT = '输入数量有误';

export const closePicker = () => Config.MainScene?.closeWindow('ScreenWin');

function use(item: TClientItem): boolean {
  const { StdMode, Source } = item.s;
  if (StdMode === LASTING) return isInBag(item) && sendItemRequest(sendEat(item), item);
  const isBoxOfAmulets = StdMode === AMULET && Source === BOX;
  return sendAndTakeFromBag(item, isBoxOfAmulets ? blessbottle(item, 1) : sendEat(item));
}

/** Pairs an item with the first other stack that `fits`. The later one in the list is merged into the earlier one. */
export function findStack(
  list: readonly ItemSlot[],
  { MakeIndex }: TClientItem,
  fits: (other: TClientItem) => boolean,
) {
  const ownPlace = placeOf(list, MakeIndex);
  const otherPlace = list.findIndex((one) => one !== null && one.MakeIndex !== MakeIndex && fits(one));
  const place = Math.max(ownPlace, otherPlace);
  const source = list[place];
  const target = list[Math.min(ownPlace, otherPlace)];
  return ownPlace >= 0 && source && target ? { source, target, place } : null;
}

function stackUp(item: TClientItem) {
  const { StdMode, Name, IsBind } = item.s;
  if (StdMode !== POTION && !isMaterialKind(item)) return;
  const isAlike = ({ s, Dura, DuraMax }: TClientItem) => s.Name === Name && s.IsBind === IsBind && DuraMax - Dura > 1;
  const found = findStack(Config.g_BagItemsList, item, isAlike);
  if (!found) return;
  const { source, target, place } = found;
  const request = StdMode === POTION ? sendStackDrug(source, target) : sendStackThing(source, target);
  sendItemRequest(request, source, place);
}

function split(item: TClientItem) {
  askForCount('输入要拆分的数量！', (count) => {
    const own = getBagIndexItems(item.MakeIndex);
    if (!own) return;
    if (count < piecesOf(own)) sendAndTakeFromBag(own, blessbottle(own, count));
    else logFailure(WRONG_COUNT);
  });
}

function drop(item: TClientItem) {
  if (!isCountedWhenDropped(item)) return throwOne(item);
  askForCount('输入要丢弃的数量！', (count) => {
    const own = getBagIndexItems(item.MakeIndex);
    if (!own) return;
    if (count <= piecesOf(own)) throwAway(own, count);
    else logFailure(WRONG_COUNT);
  });
}

/** Actions for the items of the player's bag, and for his titles. */
export const bagDeeds = {
  使用: ({ item }) => {
    if (!use(item)) logFailure('使用失败！');
  },
  拆分: ({ item }) => split(item),
  叠加: ({ item }) => stackUp(item),
  学习: ({ item }) =>
    confirm(`你是否确定学习 : 【 ${item.s.Name} 】 ？`, () => sendAndTakeFromBag(item, sendEat(item))),
  装备: ({ item, slot }) => {
    if (slot === U_Type.ICON || isInBag(item)) equipmentItems(item, slot);
    closePicker();
  },
  布置: ({ item }) => openDrugSetup(item),
  丢弃: ({ item }) => drop(item),
} satisfies Deeds;
