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
])('%o of %d degrees is %d', (rule, angle, direction) => {
  expect(rule(angle)).toBe(direction);
});

test('angles lie above 0 and up to 360 degrees', () => {
  const own = at(5, 5);
  expect([at(5, 1), at(9, 5), at(5, 9), at(1, 5)].map((target) => getAngle(own, target))).toEqual([90, 180, 270, 360]);
  expect([Math.PI / 2, -Math.PI / 2, 0].map(getAngleByRadian)).toEqual([90, 270, 360]);
});

test('turning', () => {
  expect(escapedir(LEFT)).toEqual([2, 3, 4, 5, 6, 7, 0, 1]);
  expect(escapedir(8)).toEqual([]);
  expect([isSameDir(0, 7), isSameDir(7, 0), isSameDir(0, 2), isSameDir(8, 0)]).toEqual([true, true, false, false]);
  expect([reverse8dis(1), reverse8dis(6), reverse8dis(8)]).toEqual([5, 2, undefined]);
});

test('neighbouring cells', () => {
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
])('range 2 in direction %d reaches %o: %s', (direction, to, expected) => {
  expect(checkAttackDirObjOnRange(direction, at(10, 10), to, 2)).toBe(expected);
});

test('nobody hits his own cell', () => {
  const own = at(10, 10);
  expect([0, 1, 2, 3, 4, 5, 6, 7, 8].some((direction) => checkAttackDirObjOnRange(direction, own, own, 2))).toBe(false);
});

test('a walk up passes evenly over its six frames', () => {
  const rows = [1, 2, 3, 4, 5, 6].map((frame) => movestep(0, at(10, 10), moveshift(0, 1, frame, 6), 1));
  expect(rows.map(({ y }) => y)).toEqual([315, 309, 304, 299, 293, 288]);
  expect(rows.every(({ x }) => x === 0)).toBe(true);
});

test('the half of a step that is measured from its start depends on the direction', () => {
  const fromStart = (direction: number, frames: number) =>
    Array.from({ length: frames }, (_none, index) => moveshift(direction, 1, index + 1, frames).x > 0);
  expect(fromStart(3, 6)).toEqual([false, false, false, false, false, false]);
  expect(fromStart(1, 8)).toEqual([true, true, true, true, true, false, false, false]);
  expect(moveshift(6, 2, 9, 8)).toEqual(at(0, 0));
});

/** An actor or a wall blocks the way `distance` cells up from (5, 5). */
const blockedAt = (distance: number) => (_cell: unknown, _direction: number, steps: number) => steps < distance;
test.each([
  ['free walk', 9, 9, 1, at(5, 4)],
  ['free run', 9, 9, 2, at(5, 3)],
  ['somebody next to the player', 9, 1, 2, false],
  ['somebody two cells on: a walk instead', 9, 2, 2, [at(5, 4), true]],
  ['wall two cells on', 2, 9, 2, false],
  ['wall and somebody two cells on: a walk instead', 2, 2, 2, [at(5, 4), true]],
  ['wall next to the player, somebody behind it', 1, 2, 2, false],
])('%s', (_case, wall, person, steps, expected) => {
  const tests = { CanMove: blockedAt(wall), isWayFree: blockedAt(person) };
  expect(moverule(tests, at(5, 5), 0, steps)).toEqual(expected);
});

test('an NPC stops a charge, others are pushed', () => {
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
