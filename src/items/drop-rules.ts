import { Config } from '../defs/config';
import { e_DragItem_Type as Cell, OPEN_ITEMINFO_WIN_TYPE } from '../defs/enums';
import type { TClientItem } from '../defs/records/item';
import { EventMgr } from '../engine/event-bus';
import { onShowTip } from '../ui/alert';
import { itemHost } from './host';
import { chooseItem } from './item-card';
import { equipmentItems, moveItemToBackpack, storeItemToWareHouse, toUnloadEquip } from './item-moves';
import { isDrug, recordDrugBarSetting } from './lists/drug-bar';
import { fillBox, returnFromBox } from './lists/npc-boxes';
import { sendItemRequest } from './lists/requests-in-flight';
import { sendStackDrug, sendStackThing } from './net/requests';
import { fitsGodBlessBag, fitsJewelleryBox, getItemType, pairOf } from './rules/slots';
import { checkDrugItemCanBeStacked, checkMaterialItemCanBeStacked } from './rules/stacks';

/** What is being dragged, and where it came from. */
export interface Dragged {
  readonly dragItemType: Cell;
  /** Index in the list that the item comes from: for a worn item its slot, for a box of a dialog the box's number. */
  readonly indexInList: number;
  readonly itemData: TClientItem;
}

/** The cell on which an item is dropped. */
export interface DropTarget {
  readonly type: Cell;
  readonly index: number;
  readonly item: TClientItem | null;
  /** Kinds that a box of a dialog takes: "*" for all, or their numbers with a "," between. */
  readonly boxType?: string;
}

/** Answers whether the drop was taken. If not, the item shows again where it came from. */
type Rule = (source: Dragged, target: DropTarget) => boolean;

function swap<T>(list: T[], a: number, b: number) {
  const first = list[a];
  const second = list[b];
  if (first !== undefined) list[b] = first;
  if (second !== undefined) list[a] = second;
}

// ---- within one list

const swapInBag: Rule = ({ indexInList }, { index }) => {
  swap(Config.g_BagItemsList, indexInList, index);
  EventMgr.raiseEvent('updateItemByIndex', indexInList);
  EventMgr.raiseEvent('updateItemByIndex', index);
  return true;
};

const swapInWarehouse: Rule = ({ indexInList }, { index }) => {
  const list = Config.g_StoreItemList;
  while (list.length <= index) list.push(null);
  swap(list, indexInList, index);
  EventMgr.raiseEvent('updateWareHouseItemByIndex', indexInList);
  EventMgr.raiseEvent('updateWareHouseItemByIndex', index);
  return true;
};

function drugBarChanged() {
  EventMgr.raiseEvent('SHOWDRUG_ITEMS');
  recordDrugBarSetting();
}

const swapOnDrugBar: Rule = ({ indexInList }, { index }) => {
  swap(Config.g_DrugItemsList, indexInList, index);
  drugBarChanged();
  return true;
};

// ---- out of the bag

/** Whether both items, or the item and the empty slot, belong to the same place on the body; a pair counts as one. */
const isSameEquip = (dragged: TClientItem, { item, index }: DropTarget) => {
  const targetSlot = item ? getItemType(item.s) : index;
  return pairOf(targetSlot) === pairOf(getItemType(dragged.s));
};

const wearIf =
  (fits: (item: TClientItem, target: DropTarget) => boolean): Rule =>
  ({ itemData }, target) =>
    fits(itemData, target) && equipmentItems(itemData, target.index);

/** The potion stays in the bag: the bar only shows it. */
const ontoDrugBar: Rule = ({ itemData }, { index }) => {
  const isOnBar = Config.g_DrugItemsList.some((one) => one?.s.DBName === itemData.s.DBName);
  if (!isDrug(itemData) || isOnBar) return false;
  Config.g_DrugItemsList[index] = itemData;
  drugBarChanged();
  return false;
};

const intoNpcBox: Rule = ({ itemData }, { index: box, boxType = '' }) => {
  const fits = boxType === '*' || boxType.split(',').includes(`${itemData.s.StdMode}`);
  return fits && fillBox(itemData, box);
};

// ---- into the bag

const offDrugBar: Rule = ({ indexInList }) => {
  Config.g_DrugItemsList[indexInList] = null;
  drugBarChanged();
  return true;
};

/** Dropped on an item for the same slot, a worn item changes places with it. On an empty cell it is taken off. */
const takeOff =
  ({ leavesAtOnce }: { leavesAtOnce: boolean }): Rule =>
  ({ indexInList: slot }, target) => {
    const worn = Config.g_UserItemList[slot];
    if (!worn) return false;
    chooseItem(worn, { from: OPEN_ITEMINFO_WIN_TYPE.HUMWIN, index: slot });
    if (target.item) return isSameEquip(worn, target) && equipmentItems(target.item, worn.tag ?? slot);
    if (!toUnloadEquip(worn, slot)) return false;
    if (leavesAtOnce) {
      Config.g_takeoffData.set(slot, worn);
      Config.g_UserItemList[slot] = null;
    }
    return true;
  };

const takeOutOfBox: Rule = ({ itemData, indexInList: slot }, { item }) => !item && toUnloadEquip(itemData, slot);

const outOfNpcBox: Rule = ({ indexInList: box }) => {
  EventMgr.raiseEvent('DRAW_NPC_ITEMS', { box, item: null });
  returnFromBox(box);
  return true;
};

const notOutOfTrade: Rule = () => {
  onShowTip('交易的物品不可以取回，要取回物品请取消再重新交易！！');
  return false;
};

/** By where an item comes from and where it is dropped. What is not named here is not taken. */
const rules: { readonly [source in Cell]?: { readonly [target in Cell]?: Rule } } = {
  [Cell.bagItem]: {
    [Cell.bagItem]: swapInBag,
    [Cell.wareHouseItem]: ({ itemData }, { item, index }) => !item && storeItemToWareHouse(itemData, index),
    [Cell.jiaoyiItem]: ({ itemData }) => itemHost.offerInDeal(itemData),
    [Cell.shortcutBar]: ontoDrugBar,
    [Cell.OkBar]: intoNpcBox,
    [Cell.HumanItem]: wearIf(isSameEquip),
    [Cell.fashion]: wearIf(isSameEquip),
    [Cell.Shoushi]: wearIf(({ s }, { index }) => fitsJewelleryBox(s, index)),
    [Cell.shenyou]: wearIf(({ s }, { index }) => fitsGodBlessBag(s, index)),
  },
  [Cell.wareHouseItem]: {
    [Cell.wareHouseItem]: swapInWarehouse,
    [Cell.bagItem]: ({ itemData }) => moveItemToBackpack(itemData),
  },
  [Cell.shortcutBar]: { [Cell.shortcutBar]: swapOnDrugBar, [Cell.bagItem]: offDrugBar },
  [Cell.jiaoyiItem]: { [Cell.bagItem]: notOutOfTrade },
  [Cell.OkBar]: { [Cell.bagItem]: outOfNpcBox },
  [Cell.HumanItem]: { [Cell.bagItem]: takeOff({ leavesAtOnce: true }) },
  [Cell.fashion]: { [Cell.bagItem]: takeOff({ leavesAtOnce: false }) },
  [Cell.Shoushi]: { [Cell.bagItem]: takeOutOfBox },
  [Cell.shenyou]: { [Cell.bagItem]: takeOutOfBox },
};

/** Merges two stacks of the bag; undefined when they aren't two stacks of the same item. */
function mergeStacks(
  { dragItemType, indexInList, itemData: source }: Dragged,
  target: DropTarget,
): boolean | undefined {
  const { item, type, index } = target;
  if (dragItemType !== Cell.bagItem || type !== Cell.bagItem || item?.s.DBName !== source.s.DBName) return undefined;
  if (indexInList === index) return false;
  const areMaterials = checkMaterialItemCanBeStacked(source, true) && checkMaterialItemCanBeStacked(item, true);
  if (areMaterials) {
    const hasRoom = item.Dura + 1 < item.DuraMax;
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
export const dropOnCell: Rule = (source, target) => {
  const isMerged = mergeStacks(source, target);
  if (isMerged !== undefined) return isMerged;
  const rule = rules[source.dragItemType]?.[target.type];
  return rule ? rule(source, target) : false;
};
