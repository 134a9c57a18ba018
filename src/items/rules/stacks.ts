import { Config } from '../../defs/config';
import { BUNDLE, CHARGED_SCROLL, POTION } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { kinds } from './kinds';

const MATERIALS = kinds(17, 18, 40, 41, 42);
/** `Source` of potions that come in stacks. */
const STACKED_POTION = 5;

/** Kinds of materials that come in stacks. */
export const isMaterialKind = ({ s }: TClientItem) =>
  MATERIALS.has(s.StdMode) || (s.StdMode === BUNDLE && s.Name.includes('经验卷轴'));
const isMaterial = (item: TClientItem) => item.s.Reserved > 0 && isMaterialKind(item);
const isPotion = ({ s }: TClientItem) => s.StdMode === POTION && s.Source === STACKED_POTION;

/** A stack of material: it holds one piece more than `Dura` says. With `orOne` a single piece counts as a stack. */
export const checkMaterialItemCanBeStacked = (item: TClientItem, orOne = false) =>
  isMaterial(item) && item.s.Reserved1 > 1 && (item.Dura > 0 || orOne);

/** A stack of potions: it holds as many as `Dura` says. */
export const checkDrugItemCanBeStacked = (item: TClientItem, orEmpty = false) =>
  isPotion(item) && (item.Dura > 0 || orEmpty);

/** A stack that can be split. */
export const checkItemCanBreakUp = (item: TClientItem) =>
  checkMaterialItemCanBeStacked(item) || checkDrugItemCanBeStacked(item);

/** Whether dragging an item out of the bag asks how many pieces to drop. Not for a single potion. */
export const isCountedWhenThrown = (item: TClientItem) =>
  (isMaterial(item) && item.Dura > 0) || (isPotion(item) && item.Dura > 1);

/** Whether the drop button asks how many pieces to drop. For potions that can be stacked it always does. */
export const isCountedWhenDropped = (item: TClientItem) =>
  (isMaterial(item) && item.Dura > 0) || (isPotion(item) && item.DuraMax > 0);

/** Whether an item is bought as a stack, which takes one place in the bag however large it is. */
export const isBoughtInStacks = (item: TClientItem) => item.Dura > 0 && (isMaterial(item) || isPotion(item));

/** Number of pieces in a stack from which some are split off or dropped. */
export const piecesOf = (item: TClientItem) => (checkMaterialItemCanBeStacked(item, true) ? item.Dura + 1 : item.Dura);

/** How many pieces an item stands for. */
export function stackCount(item: TClientItem): number {
  if (checkMaterialItemCanBeStacked(item)) return item.Dura + 1;
  return checkDrugItemCanBeStacked(item) ? item.Dura : 1;
}

const isAlike = (a: TClientItem, b: TClientItem) =>
  (['StdMode', 'AniCount', 'Shape', 'AC', 'MAC'] as const).every((field) => a.s[field] === b.s[field]);

const bagItemsLike = (item: TClientItem) =>
  Config.g_BagItemsList.filter((one): one is TClientItem => one !== null && isAlike(one, item));

/** How often a scroll with several uses can still be used. */
export const usesLeft = ({ Dura }: TClientItem) => Math.ceil(Dura / 100);

/** How many of this kind the bag holds. Scrolls with several uses count once for each use that is left. */
export function getTypeCount(item: TClientItem): number {
  const { StdMode, Shape } = item.s;
  const isPotionStack = isPotion(item) && item.DuraMax > 0;
  const isScroll = StdMode === CHARGED_SCROLL && (Shape === 3 || Shape === 5);
  const countOf = (one: TClientItem) => {
    if (isPotionStack) return one.Dura;
    return isScroll ? usesLeft(one) : 1;
  };
  return bagItemsLike(item).reduce((sum, one) => sum + countOf(one), 0);
}

/** How much of a general's level-up material the bag holds. */
export const getHeroUpgradeTypeCount = (item: TClientItem): number =>
  bagItemsLike(item).reduce((sum, one) => sum + (one.s.Name === item.s.Name ? one.Dura + 1 : 0), 0);
