import { Config } from '../../../defs/config';
import { U_Type } from '../../../defs/enums';
import { KIND_AMULET, KIND_POTION, KIND_REUSABLE } from '../../../defs/item-kinds';
import type { ItemSlot, TClientItem } from '../../../defs/records/item';
import { confirm } from '../../../ui/kit/index';
import { askForCount } from '../../ask-for-count';
import { dropOnGround, dropSingleItem } from '../../cells/drop-on-ground';
import { openDrugSetup } from '../../drug-setup/drug-setup-win';
import { equipmentItems } from '../../item-moves';
import { getBagIndexItems, isInBag, sendAndTakeFromBag } from '../../lists/bag';
import { indexOfItem } from '../../lists/item-list';
import { sendItemRequest } from '../../lists/requests-in-flight';
import { logFailure } from '../../messages';
import { sendEat, sendStackDrug, sendStackThing, blessbottle as splitOff } from '../../net/requests';
import { AMULET_BOX_SOURCE } from '../../rules/kinds';
import { asksCountOnDrop, isMaterialKind, splittableCount } from '../../rules/stacks';
import type { ActionTable } from './item-action';

const INVALID_COUNT = '输入数量有误';

export const closePicker = () => Config.MainScene?.closeWindow('ScreenWin');

/** Uses an item of the bag. False when no request was sent. */
function useItem(item: TClientItem): boolean {
  const { StdMode, Source } = item.s;
  if (StdMode === KIND_REUSABLE) return isInBag(item) && sendItemRequest(sendEat(item), item);
  // To use a box of amulets means to split one off.
  const isBoxOfAmulets = StdMode === KIND_AMULET && Source === AMULET_BOX_SOURCE;
  return sendAndTakeFromBag(item, isBoxOfAmulets ? splitOff(item, 1) : sendEat(item));
}

/** Pairs an item with the first other stack that `fits`. The later one in the list is merged into the earlier one. */
export function findMergePair(
  list: readonly ItemSlot[],
  { MakeIndex }: TClientItem,
  fits: (other: TClientItem) => boolean,
) {
  const ownIndex = indexOfItem(list, MakeIndex);
  const otherIndex = list.findIndex((other) => other !== null && other.MakeIndex !== MakeIndex && fits(other));
  const sourceIndex = Math.max(ownIndex, otherIndex);
  const source = list[sourceIndex];
  const target = list[Math.min(ownIndex, otherIndex)];
  return ownIndex >= 0 && source && target ? { source, target, sourceIndex } : null;
}

/** Merges an item with another stack of its kind that has room. */
function mergeItem(item: TClientItem) {
  const { StdMode, Name, IsBind } = item.s;
  if (StdMode !== KIND_POTION && !isMaterialKind(item)) return;
  const canMerge = (other: TClientItem) => {
    // `Dura` of material doesn't count the first piece.
    const hasRoom = other.DuraMax - other.Dura > 1;
    return other.s.Name === Name && other.s.IsBind === IsBind && hasRoom;
  };
  const pair = findMergePair(Config.g_BagItemsList, item, canMerge);
  if (!pair) return;
  const { source, target, sourceIndex } = pair;
  const request = StdMode === KIND_POTION ? sendStackDrug(source, target) : sendStackThing(source, target);
  sendItemRequest(request, source, sourceIndex);
}

function splitStack(item: TClientItem) {
  askForCount('输入要拆分的数量！', (count) => {
    const bagItem = getBagIndexItems(item.MakeIndex);
    if (!bagItem) return;
    if (count < splittableCount(bagItem)) sendAndTakeFromBag(bagItem, splitOff(bagItem, count));
    else logFailure(INVALID_COUNT);
  });
}

function dropItem(item: TClientItem) {
  if (!asksCountOnDrop(item)) return dropSingleItem(item);
  askForCount('输入要丢弃的数量！', (count) => {
    const bagItem = getBagIndexItems(item.MakeIndex);
    if (!bagItem) return;
    if (count <= splittableCount(bagItem)) dropOnGround(bagItem, count);
    else logFailure(INVALID_COUNT);
  });
}

/** What the buttons on the card of an item of the player's bag do, by their captions. Also for his titles. */
export const bagActions = {
  使用: ({ item }) => {
    if (!useItem(item)) logFailure('使用失败！');
  },
  拆分: ({ item }) => splitStack(item),
  叠加: ({ item }) => mergeItem(item),
  学习: ({ item }) =>
    confirm(`你是否确定学习 : 【 ${item.s.Name} 】 ？`, () => sendAndTakeFromBag(item, sendEat(item))),
  装备: ({ item, slot }) => {
    // Titles lie in a list of their own.
    const isTitle = slot === U_Type.ICON;
    if (isTitle || isInBag(item)) equipmentItems(item, slot);
    closePicker();
  },
  布置: ({ item }) => openDrugSetup(item),
  丢弃: ({ item }) => dropItem(item),
} satisfies ActionTable;
