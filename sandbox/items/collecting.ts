import type { Character } from '../world/character';
import { countOf, isStack, mostOf, setCount } from './counts';
import { give, needRoom, updated } from './handing';
import { type Item, kindOf } from './item';

/** Lets other stacks of its kind take as much of it as they can. Those that have changed. */
function pour(item: Item, others: readonly Item[]): Item[] {
  if (!isStack(item)) return [];
  return others.filter((stack) => {
    const moved = stack.name === item.name ? Math.min(countOf(item), mostOf(stack) - countOf(stack)) : 0;
    if (moved <= 0) return false;
    setCount(stack, countOf(stack) + moved);
    setCount(item, countOf(item) - moved);
    return true;
  });
}

/** Refuses when so many pieces of a thing find no place in the bag or on its stacks. */
export function needRoomFor(character: Character, item: Item, count = countOf(item), reason?: number) {
  if (!isStack(item)) return needRoom(character, count, reason);
  const stacks = character.items.bag.filter(({ name }) => name === item.name);
  const free = stacks.reduce((sum, stack) => sum + mostOf(stack) - countOf(stack), 0);
  needRoom(character, Math.max(0, Math.ceil((count - free) / mostOf(item))), reason);
}

/** A thing that was found or bought joins its stack in the bag. */
export function collect(character: Character, item: Item) {
  character.send(...pour(item, character.items.bag).map((stack) => updated(stack)));
  if (!isStack(item) || countOf(item)) give(character, item);
}

/** Orders a bag, and lays the stacks of a kind together. */
export function tidy(bag: Item[]) {
  const sorted = bag.toSorted((a, b) => kindOf(a).StdMode - kindOf(b).StdMode || a.name.localeCompare(b.name));
  bag.length = 0;
  for (const item of sorted) {
    pour(item, bag);
    if (!isStack(item) || countOf(item)) bag.push(item);
  }
}
