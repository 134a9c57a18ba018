import { Config } from '../defs/config';
import { e_DragItem_Type as CellType, OPEN_ITEMINFO_WIN_TYPE } from '../defs/enums';
import type { TClientItem } from '../defs/records/item';
import { EventMgr } from '../engine/event-bus';
import { onShowTip } from '../ui/alert';
import { itemHost } from './host';
import { chooseItem } from './item-card';
import { equipmentItems, moveItemToBackpack, storeItemToWareHouse, toUnloadEquip } from './item-moves';
import { isDrug, recordDrugBarSetting } from './lists/drug-bar';
import { putInNpcBox, returnBoxItem } from './lists/npc-boxes';
import { sendItemRequest } from './lists/requests-in-flight';
import { sendStackDrug, sendStackThing } from './net/requests';
import { fitsGodBlessBag, fitsJewelleryBox, getItemType, mainPairSlot } from './rules/slots';
import { checkDrugItemCanBeStacked, checkMaterialItemCanBeStacked, materialCount } from './rules/stacks';

/** What is being dragged, and where it came from. */
export interface DraggedItem {
  readonly dragItemType: CellType;
  /** Index in the list that the item comes from: for a worn item its slot, for a box of a dialog the box's number. */
  readonly indexInList: number;
  readonly itemData: TClientItem;
}

/** The cell on which an item is dropped. */
export interface DropTarget {
  readonly type: CellType;
  readonly index: number;
  readonly item: TClientItem | null;
  /** Kinds that a box of a dialog takes: "*" for all, or their numbers with a "," between. */
  readonly boxType?: string;
}

/** Answers whether the drop was taken. If not, the item shows again where it came from. */
type DropRule = (source: DraggedItem, target: DropTarget) => boolean;

/** Swaps two entries of a list. Both indexes lie within it: `undefined` is tested only for the compiler. */
function swapEntries<T>(list: T[], firstIndex: number, secondIndex: number) {
  const first = list[firstIndex];
  const second = list[secondIndex];
  if (first !== undefined) list[secondIndex] = first;
  if (second !== undefined) list[firstIndex] = second;
}

// ---- within one list

const swapInBag: DropRule = ({ indexInList }, { index }) => {
  swapEntries(Config.g_BagItemsList, indexInList, index);
  EventMgr.raiseEvent('updateItemByIndex', indexInList);
  EventMgr.raiseEvent('updateItemByIndex', index);
  return true;
};

const swapInWarehouse: DropRule = ({ indexInList }, { index }) => {
  const list = Config.g_StoreItemList;
  while (list.length <= index) list.push(null);
  swapEntries(list, indexInList, index);
  EventMgr.raiseEvent('updateWareHouseItemByIndex', indexInList);
  EventMgr.raiseEvent('updateWareHouseItemByIndex', index);
  return true;
};

/** Redraws and saves the drug bar. */
function updateDrugBar() {
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  recordDrugBarSetting();
}

const swapOnDrugBar: DropRule = ({ indexInList }, { index }) => {
  swapEntries(Config.g_DrugItemsList, indexInList, index);
  updateDrugBar();
  return true;
};

// ---- out of the bag

/** Whether both items, or the item and the empty slot, belong to the same place on the body; a pair counts as one. */
const isSameEquip = (dragged: TClientItem, { item, index }: DropTarget) => {
  const targetSlot = item ? getItemType(item.s) : index;
  return mainPairSlot(targetSlot) === mainPairSlot(getItemType(dragged.s));
};

/** Puts an item on if it fits the cell. */
const wearIfFits =
  (fits: (item: TClientItem, target: DropTarget) => boolean): DropRule =>
  ({ itemData }, target) =>
    fits(itemData, target) && equipmentItems(itemData, target.index);

/** The bar only shows a potion, which stays in the bag. So the drop counts as not taken, and the bag shows it again. */
const showOnDrugBar: DropRule = ({ itemData }, { index }) => {
  const isOnBar = Config.g_DrugItemsList.some((potion) => potion?.s.DBName === itemData.s.DBName);
  if (!isDrug(itemData) || isOnBar) return false;
  Config.g_DrugItemsList[index] = itemData;
  updateDrugBar();
  return false;
};

/** A box of an NPC's dialog takes only items of the kinds in `boxType`, or any item if that is "*". */
const putInBox: DropRule = ({ itemData }, { index: box, boxType = '' }) => {
  const fits = boxType === '*' || boxType.split(',').includes(`${itemData.s.StdMode}`);
  return fits && putInNpcBox(itemData, box);
};

// ---- into the bag

/** For a potion that is dragged off the bar. It was in the bag all the time. */
const removeFromDrugBar: DropRule = ({ indexInList }) => {
  Config.g_DrugItemsList[indexInList] = null;
  updateDrugBar();
  return true;
};

/**
 * Takes a worn item off. Dropped on an item for the same slot, it changes places with it. With `hidesAtOnce` it
 * disappears from its slot before the server has answered.
 */
const takeOff =
  ({ hidesAtOnce }: { hidesAtOnce: boolean }): DropRule =>
  ({ indexInList: slot }, target) => {
    const wornItem = Config.g_UserItemList[slot];
    if (!wornItem) return false;
    chooseItem(wornItem, { source: OPEN_ITEMINFO_WIN_TYPE.HUMWIN, wornSlot: slot });
    const wornSlot = wornItem.tag ?? slot;
    if (target.item) return isSameEquip(wornItem, target) && equipmentItems(target.item, wornSlot);
    if (!toUnloadEquip(wornItem, slot)) return false;
    if (hidesAtOnce) {
      // Kept for a refusal, which puts it on again.
      Config.g_takeoffData.set(slot, wornItem);
      Config.g_UserItemList[slot] = null;
    }
    return true;
  };

/** For items of the jewellery box and the god-bless bag. */
const takeOffToEmptyCell: DropRule = ({ itemData, indexInList: slot }, { item }) =>
  !item && toUnloadEquip(itemData, slot);

/** For items in the boxes of an NPC's dialog. */
const returnToBag: DropRule = ({ indexInList: box }) => {
  EventMgr.raiseEvent('DRAW_NPC_ITEMS', { box, item: null });
  returnBoxItem(box);
  return true;
};

const refuseTradedItem: DropRule = () => {
  onShowTip('交易的物品不可以取回，要取回物品请取消再重新交易！！');
  return false;
};

/**
 * What happens to a dragged item, by where it comes from and where it is dropped. What is not named here is not taken.
 * `OkBar` is a box of an NPC's dialog, `Shoushi` the jewellery box and `shenyou` the god-bless bag.
 */
const dropRules: { readonly [source in CellType]?: { readonly [target in CellType]?: DropRule } } = {
  [CellType.bagItem]: {
    [CellType.bagItem]: swapInBag,
    [CellType.wareHouseItem]: ({ itemData }, { item, index }) => !item && storeItemToWareHouse(itemData, index),
    [CellType.jiaoyiItem]: ({ itemData }) => itemHost.offerInDeal(itemData),
    [CellType.shortcutBar]: showOnDrugBar,
    [CellType.OkBar]: putInBox,
    [CellType.HumanItem]: wearIfFits(isSameEquip),
    [CellType.fashion]: wearIfFits(isSameEquip),
    [CellType.Shoushi]: wearIfFits(({ s }, { index }) => fitsJewelleryBox(s, index)),
    [CellType.shenyou]: wearIfFits(({ s }, { index }) => fitsGodBlessBag(s, index)),
  },
  [CellType.wareHouseItem]: {
    [CellType.wareHouseItem]: swapInWarehouse,
    [CellType.bagItem]: ({ itemData }) => moveItemToBackpack(itemData),
  },
  [CellType.shortcutBar]: { [CellType.shortcutBar]: swapOnDrugBar, [CellType.bagItem]: removeFromDrugBar },
  [CellType.jiaoyiItem]: { [CellType.bagItem]: refuseTradedItem },
  [CellType.OkBar]: { [CellType.bagItem]: returnToBag },
  [CellType.HumanItem]: { [CellType.bagItem]: takeOff({ hidesAtOnce: true }) },
  [CellType.fashion]: { [CellType.bagItem]: takeOff({ hidesAtOnce: false }) },
  [CellType.Shoushi]: { [CellType.bagItem]: takeOffToEmptyCell },
  [CellType.shenyou]: { [CellType.bagItem]: takeOffToEmptyCell },
};

/** Merges two stacks of the bag. False when that isn't possible, undefined when they aren't stacks of the same item. */
function mergeStacks(
  { dragItemType, indexInList, itemData: source }: DraggedItem,
  target: DropTarget,
): boolean | undefined {
  const { item, type, index } = target;
  if (dragItemType !== CellType.bagItem || type !== CellType.bagItem || item?.s.DBName !== source.s.DBName)
    return undefined;
  if (indexInList === index) return false;
  // `true`, as a single piece can be merged too.
  const areMaterials = checkMaterialItemCanBeStacked(source, true) && checkMaterialItemCanBeStacked(item, true);
  if (areMaterials) {
    const hasRoom = materialCount(item) < item.DuraMax;
    return hasRoom && sendItemRequest(sendStackThing(source, item), source, indexInList);
  }
  const arePotions = checkDrugItemCanBeStacked(source, true) && checkDrugItemCanBeStacked(item, true);
  if (arePotions) {
    const hasRoom = item.Dura < item.DuraMax;
    return hasRoom && sendItemRequest(sendStackDrug(source, item), source, indexInList);
  }
  return undefined;
}

/** Drops an item on a cell. When this returns false, the item appears again where it came from. */
export const dropOnCell: DropRule = (source, target) => {
  const isMerged = mergeStacks(source, target);
  if (isMerged !== undefined) return isMerged;
  const dropRule = dropRules[source.dragItemType]?.[target.type];
  return dropRule ? dropRule(source, target) : false;
};
