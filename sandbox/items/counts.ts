import { KIND_AMULET, KIND_BUNDLE, KIND_POTION } from '../../src/defs/item-kinds';
import { type Item, kindOf } from './item';
import type { ItemKind } from './item-kind';
import { SOURCE_CHARM_BOX, SOURCE_STACKED } from './kinds/consumed.data';

/** How a stack counts its pieces in its durability. */
interface StackRule {
  /** Durability of one piece. */
  duraPerPiece: number;
  /** A stack of materials holds one more than its durability says. */
  uncountedPieces: 0 | 1;
}

/** `StdMode` of the materials that can be stacked. */
const MATERIAL_MODES = new Set([17, 18, 40, 41, 42]);
const drugRule: StackRule = { duraPerPiece: 1, uncountedPieces: 0 };
const materialRule: StackRule = { duraPerPiece: 1, uncountedPieces: 1 };
const charmBoxRule: StackRule = { duraPerPiece: 100, uncountedPieces: 0 };

/** The rule by which a kind of item is stacked, if it can be. The client uses the same rules. */
function stackRuleOf(kind: ItemKind): StackRule | undefined {
  const { Name, StdMode, Source, Reserved: comesInStacks = 0, Reserved1: maxPieces = 0 } = kind;
  if (StdMode === KIND_POTION && Source === SOURCE_STACKED) return drugRule;
  if (StdMode === KIND_AMULET && Source === SOURCE_CHARM_BOX) return charmBoxRule;
  const isExperienceScroll = StdMode === KIND_BUNDLE && Name.includes('经验卷轴');
  const isMaterial = MATERIAL_MODES.has(StdMode) || isExperienceScroll;
  return isMaterial && comesInStacks > 0 && maxPieces > 1 ? materialRule : undefined;
}

/** Number of pieces in a stack: its durability, with materials plus the first piece, which isn't counted there. */
export function countOf(item: Item): number {
  const rule = stackRuleOf(kindOf(item));
  return rule ? Math.floor(item.dura / rule.duraPerPiece) + rule.uncountedPieces : 1;
}

/** Whether a part of an item can be dropped; a box of charms is dropped as a whole. */
export const isStack = (item: Item): boolean => stackRuleOf(kindOf(item))?.duraPerPiece === 1;
export const isCharmBox = (item: Item): boolean => stackRuleOf(kindOf(item)) === charmBoxRule;
/** Whether no piece of a stack is left. */
export const isUsedUp = (item: Item): boolean => isStack(item) && countOf(item) === 0;
export const maxCountOf = (item: Item): number =>
  item.duraMax / (stackRuleOf(kindOf(item))?.duraPerPiece ?? item.duraMax);

/** Durability for so many pieces: stacks keep their number there, those of materials without the first piece. */
export function duraForCount(kind: ItemKind, count: number): number {
  const rule = stackRuleOf(kind);
  return rule ? (count - rule.uncountedPieces) * rule.duraPerPiece : (kind.initialFields?.Dura ?? kind.DuraMax ?? 1);
}

export function setCount(item: Item, count: number) {
  item.dura = duraForCount(kindOf(item), count);
}
