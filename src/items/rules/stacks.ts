import { Config } from '../../defs/config';
import { KIND_BUNDLE, KIND_CHARGED_SCROLL, KIND_POTION } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { rangeSet, STACKED_POTION_SOURCE } from './kinds';

const MATERIAL_KINDS = rangeSet(17, 18, 40, 41, 42);

/** Whether an item is of a kind of material that comes in stacks. */
export const isMaterialKind = ({ s }: TClientItem) =>
  MATERIAL_KINDS.has(s.StdMode) || (s.StdMode === KIND_BUNDLE && s.Name.includes('经验卷轴'));
/** `Reserved` is above 0 for materials that come in stacks. */
export const isStackableMaterial = (item: TClientItem) => item.s.Reserved > 0 && isMaterialKind(item);
const isStackablePotion = ({ s }: TClientItem) => s.StdMode === KIND_POTION && s.Source === STACKED_POTION_SOURCE;

/** Number of pieces in a stack of material: `Dura` doesn't count the first one. */
export const materialCount = ({ Dura }: TClientItem) => Dura + 1;

/** Whether an item is a stack of material. With `orOne` a single piece counts as a stack. */
export const checkMaterialItemCanBeStacked = (item: TClientItem, orOne = false) =>
  isStackableMaterial(item) && item.s.Reserved1 > 1 && (item.Dura > 0 || orOne);

/** Whether an item is a stack of potions, with `Dura` pieces. With `orEmpty` an empty stack counts too. */
export const checkDrugItemCanBeStacked = (item: TClientItem, orEmpty = false) =>
  isStackablePotion(item) && (item.Dura > 0 || orEmpty);

/** Whether an item is a stack that can be split. */
export const checkItemCanBreakUp = (item: TClientItem) =>
  checkMaterialItemCanBeStacked(item) || checkDrugItemCanBeStacked(item);

/** Whether dragging an item out of the bag asks how many pieces to drop. Not for a single potion. */
export const asksCountOnDrag = (item: TClientItem) =>
  (isStackableMaterial(item) && item.Dura > 0) || (isStackablePotion(item) && item.Dura > 1);

/** Whether the drop button asks how many pieces to drop. For potions that can be stacked it always does. */
export const asksCountOnDrop = (item: TClientItem) =>
  (isStackableMaterial(item) && item.Dura > 0) || (isStackablePotion(item) && item.DuraMax > 0);

/** Whether an item is bought as a stack, which takes one place in the bag however large it is. */
export const isBoughtInStacks = (item: TClientItem) =>
  item.Dura > 0 && (isStackableMaterial(item) || isStackablePotion(item));

/** Number of pieces in a stack from which some are split off or dropped. */
export const splittableCount = (item: TClientItem) =>
  checkMaterialItemCanBeStacked(item, true) ? materialCount(item) : item.Dura;

/** How many pieces an item stands for. */
export function stackCount(item: TClientItem): number {
  if (checkMaterialItemCanBeStacked(item)) return materialCount(item);
  return checkDrugItemCanBeStacked(item) ? item.Dura : 1;
}

const isSameKind = (item: TClientItem, other: TClientItem) =>
  (['StdMode', 'AniCount', 'Shape', 'AC', 'MAC'] as const).every((field) => item.s[field] === other.s[field]);

const bagItemsOfKind = (wanted: TClientItem) =>
  Config.g_BagItemsList.filter((item): item is TClientItem => item !== null && isSameKind(item, wanted));

const TOWN_STONE_SHAPE = 5;
const RANDOM_STONE_SHAPE = 3;

/** What one use of a scroll takes off its `Dura`. */
export const DURA_PER_USE = 100;
/** How often a scroll with several uses can still be used. */
export const usesLeft = ({ Dura }: TClientItem) => Math.ceil(Dura / DURA_PER_USE);

/** How many of this kind the bag holds. Scrolls with several uses count once for each use that is left. */
export function getTypeCount(item: TClientItem): number {
  const { StdMode, Shape } = item.s;
  const isPotionStack = isStackablePotion(item) && item.DuraMax > 0;
  const isTeleportStone = Shape === RANDOM_STONE_SHAPE || Shape === TOWN_STONE_SHAPE;
  const isScroll = StdMode === KIND_CHARGED_SCROLL && isTeleportStone;
  const countPieces = (stack: TClientItem) => {
    if (isPotionStack) return stack.Dura;
    return isScroll ? usesLeft(stack) : 1;
  };
  return bagItemsOfKind(item).reduce((sum, found) => sum + countPieces(found), 0);
}

/** How much of a general's level-up material the bag holds. */
export const getHeroUpgradeTypeCount = (item: TClientItem): number =>
  bagItemsOfKind(item).reduce((sum, found) => sum + (found.s.Name === item.s.Name ? materialCount(found) : 0), 0);
