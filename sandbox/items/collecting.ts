import { refuse } from '../answers';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import { hasRoom, takeOut } from './belongings';
import { countOf, isStack, mostOf, setCount } from './counts';
import { give, makeItem, needRoom, removed, updated } from './handing';
import { type Item, kindOf, MADE } from './item';

/** Lets other stacks of its kind take as much of it as they can. Those that have changed. */
export function pour(item: Item, others: readonly Item[]): Item[] {
  if (!isStack(item)) return [];
  return others.filter((stack) => {
    const moved = stack.name === item.name ? Math.min(countOf(item), mostOf(stack) - countOf(stack)) : 0;
    if (moved <= 0) return false;
    setCount(stack, countOf(stack) + moved);
    setCount(item, countOf(item) - moved);
    return true;
  });
}

const stacksOf = ({ disposable }: Character, name: string) => disposable.filter((item) => item.name === name);
export const piecesOf = (character: Character, name: string): number =>
  stacksOf(character, name).reduce((sum, stack) => sum + countOf(stack), 0);

/** How many empty places so many pieces of a thing need beside its stacks. */
export function placesFor(character: Character, item: Item, count = countOf(item)): number {
  if (!isStack(item)) return count;
  const free = stacksOf(character, item.name).reduce((sum, stack) => sum + mostOf(stack) - countOf(stack), 0);
  return Math.max(0, Math.ceil((count - free) / mostOf(item)));
}

/** Refuses when so many pieces of a thing find no place in the bag or on its stacks. */
export function needRoomFor(character: Character, item: Item, count?: number, reason?: number) {
  needRoom(character, placesFor(character, item, count), reason);
}

/** Takes so many pieces of a thing out of the bag; refuses when there are not enough. */
export function spend(character: Character, name: string, count: number, reason?: number) {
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

/** A thing that was found or bought joins its stack in the bag. */
export function collect(character: Character, item: Item) {
  character.send(...pour(item, character.disposable).map((stack) => updated(stack)));
  if (!isStack(item) || countOf(item)) give(character, item);
}

/** Numbers of things by their names. */
export type Things = Readonly<Record<string, number>>;

/** Whether all of it finds a place, when so many things of the bag are given for it. */
export function hasRoomForAll(realm: Realm, character: Character, things: Things = {}, given = 0): boolean {
  const places = Object.entries(things).map(([name, count]) => placesFor(character, makeItem(realm, name), count));
  const { items } = character;
  return hasRoom(items, places.reduce((sum, one) => sum + one, 0) - given);
}

/** So many new pieces of a thing, in as few stacks as can be. */
export function collectMany(
  realm: Realm,
  character: Character,
  name: string,
  count: number,
  origin: Parameters<typeof makeItem>[3],
) {
  const one = makeItem(realm, name);
  const pile = isStack(one) ? mostOf(one) : 1;
  for (let left = count; left > 0; left -= pile)
    collect(character, makeItem(realm, name, Math.min(left, pile), origin));
}

/** Gifts of someone. */
export function collectAll(realm: Realm, character: Character, things: Things = {}, from: string) {
  const origin = { how: MADE.given, whose: character.name, what: from };
  for (const [name, count] of Object.entries(things)) collectMany(realm, character, name, count, origin);
}

/** Orders a bag, and lays the stacks of a kind together. What is pledged stays as it is. */
export function tidy(character: Character) {
  const { items, pledged } = character;
  const { bag } = items;
  const sorted = bag.toSorted((a, b) => kindOf(a).StdMode - kindOf(b).StdMode || a.name.localeCompare(b.name));
  bag.length = 0;
  for (const item of sorted) {
    if (!pledged.has(item)) pour(item, character.disposable);
    if (!isStack(item) || countOf(item)) bag.push(item);
  }
}
