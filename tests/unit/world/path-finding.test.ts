import { expect, test } from 'vitest';
import type { Cell } from '../../../src/world/map/directions';
import { findLongPath, findShortPath } from '../../../src/world/map/path-finding';

/** "#" wall, "m" monster, "s" start, "g" goal, "G" monster on the goal. */
function parsePlan(...rows: string[]) {
  const find = (marks: string) =>
    rows.flatMap((row, y) => [...row].flatMap((mark, x) => (marks.includes(mark) ? [{ x, y }] : [])));
  const [from = { x: 0, y: 0 }] = find('s');
  const [to = from] = find('gG');
  const matrix = rows.map((row) => [...row].map((mark) => (mark === '#' ? 1 : 0)));
  return { matrix, from, to, occupiedCells: find('mG') };
}

const shortPath = ({ matrix, from, to, occupiedCells }: ReturnType<typeof parsePlan>) =>
  findShortPath(matrix, from, to, ({ x, y }) => occupiedCells.some((one) => one.x === x && one.y === y));
const longPath = ({ matrix, from, to, occupiedCells }: ReturnType<typeof parsePlan>) =>
  findLongPath(matrix, from, to, occupiedCells);

/** Every step leads to a free neighbouring cell. */
function checkWalk({ matrix, from, to, occupiedCells }: ReturnType<typeof parsePlan>, path: Cell[]) {
  let last = from;
  for (const cell of path) {
    expect(Math.max(Math.abs(cell.x - last.x), Math.abs(cell.y - last.y))).toBe(1);
    expect(matrix[cell.y]?.[cell.x]).toBe(0);
    if (cell.x !== to.x || cell.y !== to.y) expect(occupiedCells).not.toContainEqual(cell);
    last = cell;
  }
  expect(last).toEqual(to);
}

test.each([
  [
    'both searches find the shortest path around a wall',
    7,
    parsePlan('......', '.####.', 's...#g', '....#.', '....#.', '......'),
  ],
  ['both searches find the shortest path around other actors', 2, parsePlan('.....', '.smg.', '..m..', '.....')],
  [
    'both searches find the shortest path along the edge of the map',
    5,
    parsePlan('.###', '.###', '.###', '.###', 's##g', '.##.', '....'),
  ],
  ['both searches find the diagonal path between two corners of walls', 1, parsePlan('s#', '#g')],
])('%s', (_case, steps, map) => {
  for (const path of [shortPath(map), longPath(map)]) {
    checkWalk(map, path);
    expect(path).toHaveLength(steps);
  }
});

test('only the short search finds a path to a goal where another actor stands', () => {
  const map = parsePlan('s.G');
  expect(shortPath(map)).toEqual([
    { x: 1, y: 0 },
    { x: 2, y: 0 },
  ]);
  expect(longPath(map)).toEqual([]);
  expect(shortPath(parsePlan('s'))).toEqual([{ x: 0, y: 0 }]);
});

test.each([
  ['a walled-in start', parsePlan('###.', '#s#.', '###g')],
  ['a wall as goal', { ...parsePlan('s.#'), to: { x: 2, y: 0 } }],
  ['a goal outside the map', { ...parsePlan('s..'), to: { x: 3, y: 0 } }],
  ['a goal far beyond the right edge', { ...parsePlan('s..', '...'), to: { x: 5, y: 0 } }],
])('no path: %s', (_case, map) => {
  expect([shortPath(map), longPath(map)]).toEqual([[], []]);
});

test('only the long search finds the way around a long obstacle', () => {
  const wide = '.'.repeat(60);
  const map = parsePlan(wide, wide, `${'#'.repeat(59)}.`, `s${'.'.repeat(59)}`, wide, wide);
  const far = { ...map, from: { x: 0, y: 5 }, to: { x: 0, y: 0 } };
  expect(shortPath(far)).toEqual([]);
  checkWalk(far, longPath(far));
});

test('a long path turns only where it must, so that the player can run', () => {
  const map = parsePlan(...new Array<string>(40).fill('.'.repeat(100)));
  const path = findLongPath(map.matrix, { x: 2, y: 3 }, { x: 90, y: 20 }, []);
  const turns = path.slice(2).filter((cell, index) => {
    const [a, b] = [path[index], path[index + 1]];
    return !a || !b || cell.x - b.x !== b.x - a.x || cell.y - b.y !== b.y - a.y;
  });
  expect(path).toHaveLength(88);
  expect(turns).toHaveLength(1);
});
