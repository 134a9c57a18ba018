import { type Cell, canStand } from '../data/maps';
import type { Actor } from './actor';
import { cellAhead, directionTo, distance, turnClockwise } from './directions';
import type { Realm } from './realm';

/** The search goes no farther than so many cells from the walker. */
const MAX_SEARCH_CELLS = 12;
/** Turns away from the goal, in eighths of a circle, the smallest first. */
const TURNS_BY_DETOUR = [0, 1, 7, 2, 6, 3, 5, 4];

/** The direction of the first step on the shortest way to a cell beside `goal`; none when it can't be reached. */
export function findPathDirection(realm: Realm, walker: Actor, goal: Cell): number | undefined {
  const { map } = walker;
  const cellIndex = ({ x, y }: Cell) => y * map.width + x;
  const closedCells = new Set([cellIndex(walker)]);
  for (const actor of realm.actorsOn(map))
    if (actor.blocksCell && distance(actor, walker) <= MAX_SEARCH_CELLS) closedCells.add(cellIndex(actor));

  let frontier: { readonly cell: Cell; readonly firstDirection?: number }[] = [{ cell: walker }];
  while (frontier.length > 0) {
    const nextFrontier: typeof frontier = [];
    for (const { cell, firstDirection } of frontier) {
      const directDirection = directionTo(cell, goal);
      for (const turn of TURNS_BY_DETOUR) {
        const dir = turnClockwise(directDirection, turn);
        const neighbour = cellAhead(cell, dir);
        if (
          closedCells.has(cellIndex(neighbour)) ||
          !canStand(map, neighbour.x, neighbour.y) ||
          distance(neighbour, walker) > MAX_SEARCH_CELLS
        )
          continue;
        if (distance(neighbour, goal) <= 1) return firstDirection ?? dir;
        closedCells.add(cellIndex(neighbour));
        nextFrontier.push({ cell: neighbour, firstDirection: firstDirection ?? dir });
      }
    }
    frontier = nextFrontier;
  }
  return undefined;
}
