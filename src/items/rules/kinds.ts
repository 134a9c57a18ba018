/** Kinds of items (`StdMode`), each alone or as a range from first to last. */
export function kinds(...parts: (number | [first: number, last: number])[]): ReadonlySet<number> {
  const all = new Set<number>();
  for (const part of parts) {
    const [first, last] = typeof part === 'number' ? [part, part] : part;
    for (let kind = first; kind <= last; kind++) all.add(kind);
  }
  return all;
}

/** The kinds that have a score. */
export const SCORED = kinds(5, 6, 10, 11, 15, 16, [19, 30], 48, 53, [62, 69], [75, 89], 178);

/** Kinds of titles, which are worn like items. */
export const TITLES = kinds([70, 74]);
