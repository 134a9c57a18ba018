import { expect, test } from 'vitest';
import { getFlagByGridPos, readMapGrid, readMatrixText, readOldMapGrid } from '../../../src/world/map/grid-file';
import { parseMapDescription, parseMapName, parseNavigation, parseSafeZones } from '../../../src/world/map/map-texts';
import { applyDoorState, openDoorCells, pointlegality, testStep } from '../../../src/world/map/walk-matrix';

const createMatrix = (width: number, height: number, value = 0) =>
  Array.from({ length: height }, () => new Array<number>(width).fill(value));
const blockedCells = (matrix: number[][]) =>
  matrix.flatMap((row, y) => row.flatMap((value, x) => (value === 1 ? [[x, y]] : [])));

test('a grid file gives sizes, flags and walk matrix', () => {
  // One byte of padding before the file and three unknown ones before the sizes.
  const file = Uint8Array.from([9, 0, 1, 2, 0, 5, 0, 7, 7, 7, 3, 0, 0, 0, 2, 0, 0, 0]).subarray(1);
  const grid = readMapGrid(file);
  expect([grid?.width, grid?.height]).toEqual([3, 2]);
  expect(grid?.matrix).toEqual([
    [1, 0, 0],
    [1, 0, 1],
  ]);
  expect([getFlagByGridPos(grid?.flags ?? [], 2, 0), getFlagByGridPos(grid?.flags ?? [], 2, 5)]).toEqual([2, 0]);
  expect(readMapGrid(file.subarray(4))).toBeNull();
  expect(readOldMapGrid(Uint8Array.from([0, 1, 12, 0, 0, 0]))).toMatchObject({ width: 256, height: 12 });
});

test.each([
  [
    'var matrix = [[0, 1],\r\n[7,0],];\r\nmodule.exports = matrix;',
    [
      [0, 1],
      [7, 0],
    ],
  ],
  ['window.matrix=[[0]]', [[0]]],
  ['matrix = [[0, 1], [7]]', null],
  ['matrix = [[0, alert(1)]]', null],
  ['<html>not found</html>', null],
])('matrix file %j is read as %j', (text, expected) => {
  expect(readMatrixText(text)).toEqual(expected);
});

test('the outermost cells of a map cannot be entered', () => {
  const matrix = createMatrix(10, 8);
  const may = (x: number, y: number) => pointlegality(matrix, { x, y });
  expect([may(1, 1), may(8, 6)]).toEqual([true, true]);
  expect([may(0, 5), may(5, 0), may(9, 5), may(5, 7), may(50, 5), pointlegality(null, { x: 1, y: 1 })]).toEqual(
    new Array(6).fill(false),
  );
});

test.each([
  [
    'a walk into a closed door asks to open it',
    [5],
    1,
    false,
    { free: true, door: { cell: { x: 5, y: 5 }, number: 7 } },
  ],
  ['a walk into a door asks for nothing while a door is open', [5], 1, true, { free: true }],
  ['a run through a door does not ask to open it', [5], 2, false, { free: true }],
  [
    'a run that ends in a closed door asks to open it',
    [6],
    2,
    false,
    { free: true, door: { cell: { x: 6, y: 5 }, number: 7 } },
  ],
  ['a ride into a door does not ask to open it', [7], 3, false, { free: true }],
  ['a step of four cells is never possible', [], 4, false, { free: false }],
])('%s', (_case, doors, steps, isOpen, expected) => {
  const matrix = createMatrix(12, 12);
  for (const x of doors) if (matrix[5]) matrix[5][x] = 7;
  expect(testStep(matrix, { x: 4, y: 5 }, 2, steps, isOpen)).toEqual(expected);
});

test('an opened door frees the cells around it and keeps the other doors', () => {
  const matrix = createMatrix(9, 9, 1);
  if (matrix[3]) matrix[3][3] = 7;
  expect(openDoorCells(matrix, 4, 4)).toBe(true);
  expect(blockedCells(matrix)).toHaveLength(81 - 9);
  expect(matrix[3]?.[3]).toBe(7);
  expect(openDoorCells(matrix, 9, 4)).toBe(false);
});

test('a closed castle gate blocks nine cells, an open one three and a broken one none', () => {
  const matrix = createMatrix(9, 9);
  applyDoorState(matrix, 4, 4, 1);
  expect(blockedCells(matrix)).toHaveLength(9);
  applyDoorState(matrix, 4, 4, 0);
  expect(blockedCells(matrix)).toEqual([
    [4, 2],
    [5, 2],
    [5, 3],
  ]);
  applyDoorState(matrix, 4, 4, 2);
  expect(blockedCells(matrix)).toEqual([]);
  applyDoorState(matrix, 8, 0, 1);
  expect(blockedCells(matrix)).toEqual([
    [6, 0],
    [7, 0],
    [8, 0],
    [7, 1],
  ]);
  expect(matrix.map((row) => row.length)).toEqual(new Array(9).fill(9));
});

test('file, id, name and music of a map are read from the texts of the server', () => {
  expect(parseMapName('13/3_1/x')).toEqual({ type: '1', file: '3', id: '3_1' });
  expect(parseMapName('0D001')).toEqual({ type: '0', file: 'D001', id: 'D001' });
  expect(parseMapDescription('青石城\r\nbgm/field.mp3\r\n')).toEqual({ name: '青石城', music: 'bgm/field.mp3' });
  expect(parseMapDescription('B1矿区')).toEqual({ name: 'B1矿区', music: '' });
  expect(parseMapDescription('Arena')).toEqual({ name: 'Arena', music: '' });
});

test('the lists of safe zones and NPCs are read without their comments and empty lines', () => {
  expect(parseSafeZones(';map x y\r\n0\t330 268\t\t0 12\r\n\r\n3\t1\t2\t0\t5')).toEqual([
    ['0', '330', '268', '0', '12'],
    ['3', '1', '2', '0', '5'],
  ]);
  const { npcs, types } = parseNavigation('1/传送\r\n商店\r\n\r\n;x\t1\t2\r\n0\t10\t20\t药店\t1\t商店\t250\t0');
  expect(types).toEqual(['传送', '商店']);
  expect(npcs).toEqual([
    { mapid: '0', mapx: '10', mapy: '20', npcname: '药店', maplvl: '1', maptype: '商店', mapcolor: '250', mapnps: '0' },
  ]);
});
