import { refuse } from '../answers';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { giveItem, itemRemovedMessage, itemUpdatedMessage, makeItem, requireBagSpace } from './bag';
import { countOf, isStack, isUsedUp, maxCountOf, setCount } from './counts';
import { hasBagSpace, removeById } from './inventory';
import { ITEM_ORIGIN, type Item, kindOf, type Origin } from './item';

/** Moves as many pieces of a stack as possible to other stacks of its kind. Returns the stacks that have changed. */
export function mergeIntoStacks(item: Item, stacks: readonly Item[]): Item[] {
  if (!isStack(item)) return [];
  const changedStacks: Item[] = [];
  for (const stack of stacks) {
    if (stack.name !== item.name) continue;
    const movedCount = Math.min(countOf(item), maxCountOf(stack) - countOf(stack));
    if (movedCount <= 0) continue;
    setCount(stack, countOf(stack) + movedCount);
    setCount(item, countOf(item) - movedCount);
    changedStacks.push(stack);
  }
  return changedStacks;
}

const stacksNamed = ({ availableItems }: Character, name: string) =>
  availableItems.filter((item) => item.name === name);
export const countPieces = (character: Character, name: string): number =>
  stacksNamed(character, name).reduce((sum, stack) => sum + countOf(stack), 0);

/** How many empty slots `count` pieces of an item need after they have filled up the stacks in the bag. */
export function slotsNeeded(character: Character, item: Item, count = countOf(item)): number {
  if (!isStack(item)) return count;
  const fittingCount = stacksNamed(character, item.name).reduce(
    (sum, stack) => sum + maxCountOf(stack) - countOf(stack),
    0,
  );
  return Math.max(0, Math.ceil((count - fittingCount) / maxCountOf(item)));
}

/** Refuses when `count` pieces of an item don't all fit into the bag and onto the stacks there. */
export function requireSpaceFor(character: Character, item: Item, count?: number, reason?: number) {
  requireBagSpace(character, { slots: slotsNeeded(character, item, count), reason });
}

/** Takes so many pieces of an item out of the bag; refuses when there are not enough. */
export function removePieces(character: Character, name: string, count: number, reason?: number) {
  if (countPieces(character, name) < count) refuse(reason);
  let remaining = count;
  for (const stack of stacksNamed(character, name)) {
    const takenCount = Math.min(remaining, countOf(stack));
    remaining -= takenCount;
    if (!takenCount) return;
    if (takenCount < countOf(stack)) {
      setCount(stack, countOf(stack) - takenCount);
      character.send(itemUpdatedMessage(stack));
    } else {
      removeById(character.items.bag, stack.id);
      character.send(itemRemovedMessage(stack));
    }
  }
}

/** Puts a found or bought item into the bag, or onto the stacks of its kind. */
export function giveAndStack(character: Character, item: Item) {
  character.send(...mergeIntoStacks(item, character.availableItems).map((stack) => itemUpdatedMessage(stack)));
  if (!isUsedUp(item)) giveItem(character, item);
}

/** How many of each item, by its name. */
export type ItemCounts = Readonly<Record<string, number>>;

/** Whether all of these items fit into the bag after other items have left `freedSlots` slots. */
export function hasSpaceForAll(
  realm: Realm,
  character: Character,
  itemCounts: ItemCounts = {},
  freedSlots = 0,
): boolean {
  const slotCounts = Object.entries(itemCounts).map(([name, count]) =>
    slotsNeeded(character, makeItem(realm, name), count),
  );
  const neededSlots = slotCounts.reduce((sum, slots) => sum + slots, 0);
  return hasBagSpace(character.items, neededSlots - freedSlots);
}

/** Puts so many new pieces of an item into the bag, in as few stacks as possible. */
export function giveNewPieces(
  realm: Realm,
  character: Character,
  name: string,
  count: number,
  origin: Omit<Origin, 'at'>,
) {
  const sampleItem = makeItem(realm, name);
  const stackSize = isStack(sampleItem) ? maxCountOf(sampleItem) : 1;
  for (let remaining = count; remaining > 0; remaining -= stackSize) {
    const stack = makeItem(realm, name, Math.min(remaining, stackSize), origin);
    giveAndStack(character, stack);
  }
}

/** Puts gifts into the bag. `giver` is a name. */
export function giveGifts(realm: Realm, character: Character, itemCounts: ItemCounts = {}, giver: string) {
  const origin = { how: ITEM_ORIGIN.given, whose: character.name, what: giver };
  for (const [name, count] of Object.entries(itemCounts)) giveNewPieces(realm, character, name, count, origin);
}

/** Sorts the bag and merges stacks of the same kind. Items in a deal or at a stall are not merged. */
export function sortBag(character: Character) {
  const { items, offeredItems } = character;
  const { bag } = items;
  const sorted = bag.toSorted((a, b) => kindOf(a).StdMode - kindOf(b).StdMode || a.name.localeCompare(b.name));
  bag.length = 0;
  // Each item is merged with those that are back in the bag already.
  for (const item of sorted) {
    if (!offeredItems.has(item)) mergeIntoStacks(item, character.availableItems);
    if (!isUsedUp(item)) bag.push(item);
  }
}
