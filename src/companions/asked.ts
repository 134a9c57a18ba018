const lists = new Set<unknown[]>();

/** What the requests of one kind that are under way were about, the oldest first: each answer takes one. */
export function underWay<T>(): T[] {
  const list: T[] = [];
  lists.add(list);
  return list;
}

/** A new connection: nothing that was asked before will be answered. */
export function forgetUnderWay() {
  for (const list of lists) list.length = 0;
}
