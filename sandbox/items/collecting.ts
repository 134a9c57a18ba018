import { refuse } from '../answers';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { hasRoom, takeOut } from './belongings';
import { countOf, isStack, isUsedUp, mostOf, setCount } from './counts';
import { give, makeItem, needRoom, removed, updated } from './handing';
import { type Item, kindOf, MADE, type Origin } from './item';

/** Moves as many pieces of a stack as possible to other stacks of its kind. Returns the stacks that have changed. */
export function moveToStacks(item: Item, others: readonly Item[]): Item[] {
  if (!isStack(item)) return [];
  const changed: Item[] = [];
  for (const stack of others) {
    if (stack.name !== item.name) continue;
    const moved = Math.min(countOf(item), mostOf(stack) - countOf(stack));
    if (moved <= 0) continue;
    setCount(stack, countOf(stack) + moved);
    setCount(item, countOf(item) - moved);
    changed.push(stack);
  }
  return changed;
}

const stacksOf = ({ disposable }: Character, name: string) => disposable.filter((item) => item.name === name);
export const piecesOf = (character: Character, name: string): number =>
  stacksOf(character, name).reduce((sum, stack) => sum + countOf(stack), 0);

/** How many empty slots `count` pieces of an item need after they have filled up its stacks. */
export function placesFor(character: Character, item: Item, count = countOf(item)): number {
  if (!isStack(item)) return count;
  const free = stacksOf(character, item.name).reduce((sum, stack) => sum + mostOf(stack) - countOf(stack), 0);
  return Math.max(0, Math.ceil((count - free) / mostOf(item)));
}

/** Refuses when `count` pieces of an item don't all fit into the bag and onto the stacks there. */
export function needRoomFor(character: Character, item: Item, count?: number, reason?: number) {
  needRoom(character, { places: placesFor(character, item, count), reason });
}

/** Takes so many pieces of an item out of the bag; refuses when there are not enough. */
export function spendPieces(character: Character, name: string, count: number, reason?: number) {
  if (piecesOf(character, name) < count) refuse(reason);
  let left = count;
  for (const stack of stacksOf(character, name)) {
    const taken = Math.min(left, countOf(stack));
    left -= taken;
    if (!taken) return;
    if (taken < countOf(stack)) {
      setCount(stack, countOf(stack) - taken);
      character.send(updated(stack));
    } else {
      takeOut(character.items.bag, stack.id);
      character.send(removed(stack));
    }
  }
}

/** Puts a found or bought item into the bag, or onto the stacks of its kind. */
export function collect(character: Character, item: Item) {
  character.send(...moveToStacks(item, character.disposable).map((stack) => updated(stack)));
  if (!isUsedUp(item)) give(character, item);
}

/** Names of items, and how many of each. */
export type Things = Readonly<Record<string, number>>;

/** Whether all of these items fit into the bag after `given` other items have left it. */
export function hasRoomForAll(realm: Realm, character: Character, things: Things = {}, given = 0): boolean {
  const places = Object.entries(things).map(([name, count]) => placesFor(character, makeItem(realm, name), count));
  const needed = places.reduce((sum, one) => sum + one, 0);
  return hasRoom(character.items, needed - given);
}

/** Puts so many new pieces of an item into the bag, in as few stacks as possible. */
export function collectMany(
  realm: Realm,
  character: Character,
  name: string,
  count: number,
  origin: Omit<Origin, 'at'>,
) {
  const sample = makeItem(realm, name);
  const most = isStack(sample) ? mostOf(sample) : 1;
  for (let left = count; left > 0; left -= most) {
    const stack = makeItem(realm, name, Math.min(left, most), origin);
    collect(character, stack);
  }
}

/** Puts gifts into the bag. `from` is the name of the giver. */
export function collectAll(realm: Realm, character: Character, things: Things = {}, from: string) {
  const origin = { how: MADE.given, whose: character.name, what: from };
  for (const [name, count] of Object.entries(things)) collectMany(realm, character, name, count, origin);
}

/** Sorts the bag and merges stacks of the same kind. Items in a deal or at a stall are not merged. */
export function tidy(character: Character) {
  const { items, pledged } = character;
  const { bag } = items;
  const sorted = bag.toSorted((a, b) => kindOf(a).StdMode - kindOf(b).StdMode || a.name.localeCompare(b.name));
  bag.length = 0;
  // Each item is merged with those that are back in the bag already.
  for (const item of sorted) {
    if (!pledged.has(item)) moveToStacks(item, character.disposable);
    if (!isUsedUp(item)) bag.push(item);
  }
}
