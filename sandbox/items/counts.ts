import { AMULET, BUNDLE, POTION } from '../../src/defs/item-kinds';
import { type Item, kindOf } from './item';
import type { ItemKind } from './item-kind';
import { BOXED, STACKED } from './kinds/consumed.data';

/** How a stack counts its pieces in its durability. */
interface Counting {
  /** Durability of one piece. */
  piece: number;
  /** A stack of materials holds one more than its durability says. */
  more: 0 | 1;
}

const MATERIALS = new Set([17, 18, 40, 41, 42]);
const drugs: Counting = { piece: 1, more: 0 };
const materials: Counting = { piece: 1, more: 1 };
const charms: Counting = { piece: 100, more: 0 };

function countingOf({ Name, StdMode, Source, Reserved = 0, Reserved1 = 0 }: ItemKind): Counting | undefined {
  if (StdMode === POTION && Source === STACKED) return drugs;
  if (StdMode === AMULET && Source === BOXED) return charms;
  const isMaterial = MATERIALS.has(StdMode) || (StdMode === BUNDLE && Name.includes('经验卷轴'));
  return isMaterial && Reserved > 0 && Reserved1 > 1 ? materials : undefined;
}

/** Number of pieces in a stack; 1 for any other item. */
export function countOf(item: Item): number {
  const counting = countingOf(kindOf(item));
  return counting ? Math.floor(item.dura / counting.piece) + counting.more : 1;
}

/** Whether a part of an item can be dropped; a box of charms is dropped as a whole. */
export const isStack = (item: Item): boolean => countingOf(kindOf(item))?.piece === 1;
export const isBox = (item: Item): boolean => countingOf(kindOf(item)) === charms;
/** Whether no piece of a stack is left. */
export const isUsedUp = (item: Item): boolean => isStack(item) && countOf(item) === 0;
export const mostOf = (item: Item): number => item.duraMax / (countingOf(kindOf(item))?.piece ?? item.duraMax);

/** Durability of so many pieces. */
export function duraOf(kind: ItemKind, count: number): number {
  const counting = countingOf(kind);
  return counting ? (count - counting.more) * counting.piece : (kind.fresh?.Dura ?? kind.DuraMax ?? 1);
}

export function setCount(item: Item, count: number) {
  item.dura = duraOf(kindOf(item), count);
}
