import { KIND_AMULET, KIND_BUNDLE, KIND_POTION } from '../../src/defs/item-kinds';
import { type Item, kindOf } from './item';
import type { ItemKind } from './item-kind';
import { SOURCE_CHARM_BOX, SOURCE_STACKED } from './kinds/consumed.data';

/** How a stack counts its pieces in its durability. */
interface StackRule {
  /** Durability of one piece. */
  duraPerPiece: number;
  /** A stack of materials holds one more than its durability says. */
  extraPieces: 0 | 1;
}

/** `StdMode` of the materials that can be stacked. */
const MATERIAL_MODES = new Set([17, 18, 40, 41, 42]);
const drugRule: StackRule = { duraPerPiece: 1, extraPieces: 0 };
const materialRule: StackRule = { duraPerPiece: 1, extraPieces: 1 };
const charmBoxRule: StackRule = { duraPerPiece: 100, extraPieces: 0 };

/** The client uses the same rules. `Reserved1` of a material is the size of a full stack. */
function stackRuleOf({ Name, StdMode, Source, Reserved = 0, Reserved1 = 0 }: ItemKind): StackRule | undefined {
  if (StdMode === KIND_POTION && Source === SOURCE_STACKED) return drugRule;
  if (StdMode === KIND_AMULET && Source === SOURCE_CHARM_BOX) return charmBoxRule;
  const isMaterial = MATERIAL_MODES.has(StdMode) || (StdMode === KIND_BUNDLE && Name.includes('经验卷轴'));
  return isMaterial && Reserved > 0 && Reserved1 > 1 ? materialRule : undefined;
}

/** Number of pieces in a stack, which it keeps as its durability; 1 for any other item. */
export function countOf(item: Item): number {
  const rule = stackRuleOf(kindOf(item));
  return rule ? Math.floor(item.dura / rule.duraPerPiece) + rule.extraPieces : 1;
}

/** Whether a part of an item can be dropped; a box of charms is dropped as a whole. */
export const isStack = (item: Item): boolean => stackRuleOf(kindOf(item))?.duraPerPiece === 1;
export const isCharmBox = (item: Item): boolean => stackRuleOf(kindOf(item)) === charmBoxRule;
/** Whether no piece of a stack is left. */
export const isUsedUp = (item: Item): boolean => isStack(item) && countOf(item) === 0;
export const maxCountOf = (item: Item): number =>
  item.duraMax / (stackRuleOf(kindOf(item))?.duraPerPiece ?? item.duraMax);

/** Durability for so many pieces: stacks keep their number of pieces there. */
export function duraForCount(kind: ItemKind, count: number): number {
  const rule = stackRuleOf(kind);
  return rule ? (count - rule.extraPieces) * rule.duraPerPiece : (kind.initialFields?.Dura ?? kind.DuraMax ?? 1);
}

export function setCount(item: Item, count: number) {
  item.dura = duraForCount(kindOf(item), count);
}
