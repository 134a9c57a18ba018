import { type Cell, canStand } from '../data/maps';
import type { Actor } from './actor';
import { ahead, distance, towards } from './directions';
import type { Realm } from './realm';

/** The search goes no farther than so many cells from the walker. */
const REACH = 12;
const TURNS = [0, 1, 7, 2, 6, 3, 5, 4];

/** The direction of the first step on the shortest way to a cell beside `goal`; none when it can't be reached. */
export function wayTo(realm: Realm, walker: Actor, goal: Cell): number | undefined {
  const { map } = walker;
  const key = ({ x, y }: Cell) => y * map.width + x;
  const closed = new Set([key(walker)]);
  for (const one of realm.on(map)) if (one.solid && distance(one, walker) <= REACH) closed.add(key(one));

  let edge: { readonly cell: Cell; readonly first?: number }[] = [{ cell: walker }];
  while (edge.length > 0) {
    const next: typeof edge = [];
    for (const { cell, first } of edge) {
      const straight = towards(cell, goal);
      for (const turn of TURNS) {
        const dir = (straight + turn) & 7;
        const to = ahead(cell, dir);
        if (closed.has(key(to)) || !canStand(map, to.x, to.y) || distance(to, walker) > REACH) continue;
        if (distance(to, goal) <= 1) return first ?? dir;
        closed.add(key(to));
        next.push({ cell: to, first: first ?? dir });
      }
    }
    edge = next;
  }
  return undefined;
}
