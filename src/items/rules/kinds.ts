/** A set of numbers, each given alone or as a range from first to last. */
export function rangeSet(...entries: (number | [first: number, last: number])[]): ReadonlySet<number> {
  const numbers = new Set<number>();
  for (const entry of entries) {
    const [first, last] = typeof entry === 'number' ? [entry, entry] : entry;
    for (let number = first; number <= last; number++) numbers.add(number);
  }
  return numbers;
}

/** Kinds of items (`StdMode`) that have a score. */
export const SCORED_KINDS = rangeSet(5, 6, 10, 11, 15, 16, [19, 30], 48, 53, [62, 69], [75, 89], 178);

/** Kinds of titles, which are worn like items. */
export const TITLE_KINDS = rangeSet([70, 74]);

/** `Source` of a box of amulets. */
export const AMULET_BOX_SOURCE = 8;

/** `Source` of potions that come in stacks. */
export const STACKED_POTION_SOURCE = 5;
