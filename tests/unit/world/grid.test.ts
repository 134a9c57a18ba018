import { expect, test } from 'vitest';
import { OBJECT_Type } from '../../../src/defs/enums';
import {
  type Cell,
  escapedir,
  get8orientation,
  getAngle,
  getAngleByRadian,
  getMoveDirNumberByAngle,
  getorientation,
  getorientation16,
  isSameDir,
  reverse8dis,
} from '../../../src/world/map/directions';
import {
  canUseYeMan,
  checkAttackDirObjOnRange,
  equalcoordinate,
  getMovePoint,
  getNextPoint,
  moverule,
  moveshift,
  movestep,
} from '../../../src/world/map/grid';

const [UP, RIGHT_UP, RIGHT, RIGHT_DOWN, DOWN, LEFT_DOWN, LEFT, LEFT_UP] = [0, 1, 2, 3, 4, 5, 6, 7];
const at = (x: number, y: number) => ({ x, y });

test.each([
  [at(11, 14), DOWN],
  [at(14, 11), RIGHT],
  [at(12, 12), RIGHT_DOWN],
  [at(12, 13), RIGHT_DOWN],
  [at(9, 7), UP],
  [at(8, 9), LEFT_UP],
  [at(10, 10), undefined],
])('direction from (10, 10) to %o is %s', (to, direction) => {
  expect(getorientation(at(10, 10), to)).toBe(direction);
});

test.each([
  [get8orientation, 22.5, LEFT],
  [get8orientation, 67.5, LEFT_UP],
  [get8orientation, 67.6, UP],
  [get8orientation, 180, RIGHT],
  [get8orientation, 292.5, DOWN],
  [get8orientation, 337.5, LEFT_DOWN],
  [get8orientation, 360, LEFT],
  [getorientation16, 0.1, 12],
  [getorientation16, 10, 13],
  [getorientation16, 89.9, 15],
  [getorientation16, 90, 0],
  [getorientation16, 180, 4],
  [getorientation16, 359.9, 11],
  [getorientation16, 360, 12],
  [getMoveDirNumberByAngle, 22.5, RIGHT],
  [getMoveDirNumberByAngle, 90, DOWN],
  [getMoveDirNumberByAngle, 202.5, LEFT],
  [getMoveDirNumberByAngle, 270, UP],
  [getMoveDirNumberByAngle, 360, RIGHT],
])('%o turns an angle of %d degrees into direction %d', (rule, angle, direction) => {
  expect(rule(angle)).toBe(direction);
});

test('the angle between two cells is above 0 and at most 360 degrees', () => {
  const own = at(5, 5);
  expect([at(5, 1), at(9, 5), at(5, 9), at(1, 5)].map((target) => getAngle(own, target))).toEqual([90, 180, 270, 360]);
  expect([Math.PI / 2, -Math.PI / 2, 0].map(getAngleByRadian)).toEqual([90, 270, 360]);
});

test('the opposite and the neighbouring directions of a direction are found', () => {
  expect(escapedir(LEFT)).toEqual([2, 3, 4, 5, 6, 7, 0, 1]);
  expect(escapedir(8)).toEqual([]);
  expect([isSameDir(0, 7), isSameDir(7, 0), isSameDir(0, 2), isSameDir(8, 0)]).toEqual([true, true, false, false]);
  expect([reverse8dis(1), reverse8dis(6), reverse8dis(8)]).toEqual([5, 2, undefined]);
});

test('the cells ahead of an actor and behind it are found, within the top and left edge of the map', () => {
  expect(getMovePoint(at(1, 0), 0, 1)).toEqual(at(1, 0));
  expect(getMovePoint(at(0, 0), 7, 2)).toEqual(at(0, 0));
  expect(getMovePoint(at(4, 4), 3, 2)).toEqual(at(6, 6));
  expect(getMovePoint(at(4, 4), 8, 1)).toEqual(at(0, 0));
  expect(getNextPoint(5, 5, 1)).toEqual(at(4, 6));
  expect(equalcoordinate(at(0, 10), at(10, 30), 5, 2)).toEqual(at(4, 18));
});

test.each<[number, Cell, boolean]>([
  [RIGHT_UP, at(12, 8), true],
  [RIGHT_UP, at(12, 9), true],
  [RIGHT_UP, at(13, 8), false],
  [RIGHT_UP, at(12, 10), false],
  [UP, at(10, 8), true],
  [UP, at(11, 8), false],
  [UP, at(10, 12), false],
])('an attack from (10, 10) in direction %d with range 2 reaches %o: %s', (direction, to, expected) => {
  expect(checkAttackDirObjOnRange(direction, at(10, 10), to, 2)).toBe(expected);
});

test('an attack never reaches the cell of the attacker', () => {
  const own = at(10, 10);
  expect([0, 1, 2, 3, 4, 5, 6, 7, 8].some((direction) => checkAttackDirObjOnRange(direction, own, own, 2))).toBe(false);
});

test('an actor that walks up moves evenly over the six frames of the step', () => {
  const rows = [1, 2, 3, 4, 5, 6].map((frame) => movestep(0, at(10, 10), moveshift(0, 1, frame, 6), 1));
  expect(rows.map(({ y }) => y)).toEqual([315, 309, 304, 299, 293, 288]);
  expect(rows.every(({ x }) => x === 0)).toBe(true);
});

test('the direction decides at which frame of a step the position is measured from the goal, not the start', () => {
  const fromStart = (direction: number, frames: number) =>
    Array.from({ length: frames }, (_none, index) => moveshift(direction, 1, index + 1, frames).x > 0);
  expect(fromStart(3, 6)).toEqual([false, false, false, false, false, false]);
  expect(fromStart(1, 8)).toEqual([true, true, true, true, true, false, false, false]);
  expect(moveshift(6, 2, 9, 8)).toEqual(at(0, 0));
});

/** An actor or a wall blocks the way `distance` cells up from (5, 5). */
const blockedAt = (distance: number) => (_cell: unknown, _direction: number, steps: number) => steps < distance;
test.each([
  ['a walk is possible on a free way', 9, 9, 1, at(5, 4)],
  ['a run is possible on a free way', 9, 9, 2, at(5, 3)],
  ['a run is impossible if an actor stands on the next cell', 9, 1, 2, false],
  ['a run becomes a walk if an actor stands on the second cell', 9, 2, 2, [at(5, 4), true]],
  ['a run is impossible if the second cell is a wall', 2, 9, 2, false],
  ['a run becomes a walk if the second cell has both a wall and an actor', 2, 2, 2, [at(5, 4), true]],
  ['a run is impossible if the next cell is a wall and an actor stands behind it', 1, 2, 2, false],
])('%s', (_case, wall, person, steps, expected) => {
  const tests = { CanMove: blockedAt(wall), isWayFree: blockedAt(person) };
  expect(moverule(tests, at(5, 5), 0, steps)).toEqual(expected);
});

test('a charge is stopped by an NPC or a wall, but not by a player or a monster', () => {
  const free = { CanMove: () => true };
  const charge = (kind?: OBJECT_Type) => canUseYeMan(free, kind, at(5, 5), RIGHT, 1);
  expect([charge(), charge(OBJECT_Type.MONSTER), charge(OBJECT_Type.PLAYER), charge(OBJECT_Type.NPC)]).toEqual([
    at(6, 5),
    at(6, 5),
    at(6, 5),
    false,
  ]);
  expect(canUseYeMan({ CanMove: () => false }, undefined, at(5, 5), RIGHT, 1)).toBe(false);
});
