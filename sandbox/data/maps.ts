import { seededRandom } from './random';

/**
 * The maps of the sandbox, described only here: the painter draws them, the grid files are made from them, and the
 * sandbox server reads walls, safe zones and doors. Places are in cells; a whole number is a cell's middle.
 */
export interface GameMap {
  /** Name of its files below "map/". */
  file: string;
  name: string;
  width: number;
  height: number;
  /** Number of its picture in the pack "mmap". */
  minimap: number;
  music: string;
  /** Where new players appear. */
  start: Cell;
  safeZones: readonly SafeZone[];
  doors: readonly Door[];
  kind: 'land' | 'cave';
  /** Later areas lie over earlier ones. */
  areas: readonly Area[];
  objects: readonly MapObject[];
}

export interface Cell {
  x: number;
  y: number;
}

/** A square: a cell belongs to it when both its distances from the middle are at most `halfSize`. */
interface SafeZone extends Cell {
  halfSize: number;
}

export interface Door extends Cell {
  to: { file: string } & Cell;
}

export type Ground = 'road' | 'paving' | 'water' | 'bridge' | 'reeds' | 'floor' | 'sand';

export interface Area {
  ground: Ground;
  shape: Shape;
}

/** A line with a width, an oval, or an upright box. */
export type Shape =
  | { line: readonly (readonly [number, number])[]; halfWidth: number }
  | { oval: readonly [x: number, y: number, rx: number, ry: number] }
  | { box: readonly [left: number, top: number, right: number, bottom: number] };

/** Something that stands on `width` by `depth` cells of the ground. Its place is the middle of the lowest row. */
export interface MapObject extends Cell {
  kind: 'tree' | 'pine' | 'rock' | 'house' | 'well' | 'lamp' | 'caveMouth' | 'stall' | 'crystal';
  width: number;
  depth: number;
  /** Chooses between the pictures of its kind. */
  variant: number;
}

/** Rows behind an object that its picture covers. An actor there would seem to stand on its roof or crown. */
const COVERED_ROWS: Record<MapObject['kind'], number> = {
  tree: 2,
  pine: 2,
  rock: 0,
  house: 1,
  well: 1,
  lamp: 1,
  caveMouth: 1,
  stall: 1,
  crystal: 0,
};

/** Half a screen. Actors stay so far away from a map's edge that its end is never seen. */
export const MAP_MARGIN = { x: 14, y: 10 };

/** How far a point lies from a shape's edge, in cells; negative inside. */
export const distanceToShape = (shape: Shape, x: number, y: number): number => {
  if ('box' in shape) {
    const [left, top, right, bottom] = shape.box;
    const dx = Math.max(left - x, x - right);
    const dy = Math.max(top - y, y - bottom);
    return dx > 0 && dy > 0 ? Math.hypot(dx, dy) : Math.max(dx, dy);
  }
  if ('oval' in shape) {
    const [ox, oy, rx, ry] = shape.oval;
    return (Math.hypot((x - ox) / rx, (y - oy) / ry) - 1) * Math.min(rx, ry);
  }
  let nearest = Number.POSITIVE_INFINITY;
  for (let i = 1; i < shape.line.length; i++) {
    const [ax, ay] = shape.line[i - 1] ?? [0, 0];
    const [bx, by] = shape.line[i] ?? [0, 0];
    const dx = bx - ax;
    const dy = by - ay;
    const share = Math.min(1, Math.max(0, ((x - ax) * dx + (y - ay) * dy) / (dx * dx + dy * dy)));
    nearest = Math.min(nearest, Math.hypot(x - ax - dx * share, y - ay - dy * share));
  }
  return nearest - shape.halfWidth;
};

/** The topmost ground at a point. Without one it is grass on land and rock in a cave. */
const groundAt = (map: GameMap, x: number, y: number): Ground | undefined =>
  map.areas.findLast(({ shape }) => distanceToShape(shape, x, y) <= 0)?.ground;

const isInsideMargin = ({ width, height }: Pick<GameMap, 'width' | 'height'>, x: number, y: number) =>
  x >= MAP_MARGIN.x && y >= MAP_MARGIN.y && x < width - MAP_MARGIN.x && y < height - MAP_MARGIN.y;

const BLOCKED_CELL = 0;
const FREE_CELL = 1;
/** Actors are seen only faintly here. */
const HIDDEN_CELL = 2;

const cellsByMap = new Map<GameMap, Uint8Array>();

/** One byte for each cell, row by row: blocked, free, or free and overgrown with reeds, which hide actors. */
const cellsOf = (map: GameMap): Uint8Array => {
  const cached = cellsByMap.get(map);
  if (cached) return cached;
  const cells = new Uint8Array(map.width * map.height);
  for (let y = 0; y < map.height; y++)
    for (let x = 0; x < map.width; x++) {
      const ground = groundAt(map, x, y);
      const isRock = ground === undefined && map.kind === 'cave';
      const isBlocked = !isInsideMargin(map, x, y) || ground === 'water' || isRock;
      const openCell = ground === 'reeds' ? HIDDEN_CELL : FREE_CELL;
      cells[y * map.width + x] = isBlocked ? BLOCKED_CELL : openCell;
    }
  // An object also blocks the rows behind it that its picture covers.
  for (const object of map.objects) {
    const left = Math.ceil(object.x - object.width / 2);
    for (let y = object.y - object.depth + 1 - COVERED_ROWS[object.kind]; y <= object.y; y++)
      for (let x = left; x < left + object.width; x++)
        if (x >= 0 && y >= 0 && x < map.width && y < map.height) cells[y * map.width + x] = BLOCKED_CELL;
  }
  // The mouth of a cave is open, although it lies in the middle of the rock.
  for (const { x, y } of map.doors) cells[y * map.width + x] = FREE_CELL;
  cellsByMap.set(map, cells);
  return cells;
};

/** Whether an actor may stand on a cell; never between two cells. */
export const canStand = (map: GameMap, x: number, y: number): boolean =>
  Number.isInteger(x) &&
  Number.isInteger(y) &&
  isInsideMargin(map, x, y) &&
  cellsOf(map)[y * map.width + x] !== BLOCKED_CELL;

export const isSafe = (map: GameMap, x: number, y: number): boolean =>
  map.safeZones.some((zone) => Math.abs(zone.x - x) <= zone.halfSize && Math.abs(zone.y - y) <= zone.halfSize);

export const doorAt = (map: GameMap, x: number, y: number): Door | undefined =>
  map.doors.find((door) => door.x === x && door.y === y);

/** The file from which the client learns where one can walk on a map: the cells, then width and height. */
export const encodeGridFile = (map: GameMap): Uint8Array => {
  const cells = cellsOf(map);
  const bytes = new Uint8Array(cells.length + 8);
  bytes.set(cells);
  const view = new DataView(bytes.buffer);
  view.setInt32(cells.length, map.width, true);
  view.setInt32(cells.length + 4, map.height, true);
  return bytes;
};

const createMapObject = (
  kind: MapObject['kind'],
  x: number,
  y: number,
  width = 1,
  depth = 1,
  variant = 0,
): MapObject => ({
  kind,
  x,
  y,
  width,
  depth,
  variant,
});

const river: readonly (readonly [number, number])[] = [
  [-2, 21],
  [20, 17],
  [38, 18],
  [54, 21],
  [78, 17],
  [102, 21],
];

const townAreas: readonly Area[] = [
  { ground: 'sand', shape: { oval: [17, 61, 12, 8.4] } },
  {
    ground: 'sand',
    shape: {
      line: river,
      halfWidth: 3.3,
    },
  },
  {
    ground: 'road',
    shape: {
      line: [
        [18, 41.6],
        [22, 42.4],
        [34, 39],
        [64, 38],
        [78, 39.6],
        [82, 39],
      ],
      halfWidth: 1.5,
    },
  },
  {
    ground: 'road',
    shape: {
      line: [
        [50, 38],
        [51, 52],
        [47, 62],
        [51, 67],
      ],
      halfWidth: 1.5,
    },
  },
  {
    ground: 'road',
    shape: {
      line: [
        [50, 36],
        [50, 14],
        [58, 11.6],
        [74.5, 11.6],
      ],
      halfWidth: 1.4,
    },
  },
  {
    ground: 'road',
    shape: {
      line: [
        [47, 62],
        [34, 63],
        [30, 60],
      ],
      halfWidth: 1.1,
    },
  },
  { ground: 'paving', shape: { oval: [51, 67, 3.6, 2.3] } },
  { ground: 'water', shape: { oval: [17, 61, 10.4, 6.8] } },
  {
    ground: 'water',
    shape: {
      line: river,
      halfWidth: 2.1,
    },
  },
  { ground: 'paving', shape: { box: [39.5, 29.5, 61.5, 45.5] } },
  { ground: 'reeds', shape: { box: [67, 55, 79, 57.4] } },
  // The only way over the river is two cells wide.
  { ground: 'bridge', shape: { box: [48.6, 16.4, 51.4, 24.6] } },
];

/** Each with its position, its width and depth in cells, and the number of its picture. */
const townObjects: readonly MapObject[] = [
  createMapObject('house', 43, 31, 6, 5, 0),
  createMapObject('house', 57, 31, 6, 5, 1),
  createMapObject('house', 35, 36, 5, 5, 2),
  createMapObject('house', 67, 35, 5, 5, 0),
  createMapObject('house', 35, 48, 6, 5, 1),
  createMapObject('house', 66, 48, 6, 5, 2),
  createMapObject('house', 57, 51, 5, 5, 0),
  createMapObject('well', 50, 41, 2, 2),
  createMapObject('stall', 42, 43, 3, 1, 0),
  createMapObject('stall', 58, 43, 3, 1, 1),
  ...(
    [
      [40, 36],
      [60, 36],
      [46, 46],
      [55, 46],
      [47, 26],
      [53, 26],
    ] as const
  ).map(([x, y]) => createMapObject('lamp', x, y)),
  createMapObject('caveMouth', 74, 10, 5, 3),
  // These rocks keep players from entering the cave by accident on their way to another place.
  ...[73, 75].flatMap((x) => [11, 12].map((y) => createMapObject('rock', x, y, 1, 1, (x + y) % 3))),
  createMapObject('house', 18, 40, 6, 5, 2),
  createMapObject('house', 82, 37, 6, 5, 1),
  createMapObject('stall', 51, 66, 3, 1, 1),
  // Stones close the banks where the river and the lake leave the valley.
  ...[14, 15, 16, 20, 21, 22].flatMap((y) => [13, 86].map((x) => createMapObject('rock', x, y, 1, 1, y % 3))),
  ...[52, 53, 68, 69].map((y) => createMapObject('rock', 13, y, 1, 1, y % 3)),
];

/** Trees and rocks keep so many cells away from roads, water and other ground. */
const MIN_PATH_DISTANCE = 1.3;

/** Trees and rocks wherever nothing else is: a thick wood around the valley, thin on the meadows. */
const createWilderness = (
  width: number,
  height: number,
  areas: readonly Area[],
  objects: readonly MapObject[],
): MapObject[] => {
  const random = seededRandom('wild');
  const plants: MapObject[] = [];
  for (let y = 1; y < height; y += 2)
    for (let x = 1; x < width; x += 2) {
      const isOutside = !isInsideMargin({ width, height }, x, y);
      // Two waves across the map, which make groves some cells wide.
      const isInGrove = Math.sin(x * 0.21 + 1.3) * Math.sin(y * 0.27 + 0.4) > 0.4;
      const chanceInside = isInGrove ? 0.36 : 0.06;
      const isGrowing = random() < (isOutside ? 0.92 : chanceInside);
      const kindRoll = random();
      const shift = random() < 0.5 ? 0 : 1;
      const variant = Math.floor(random() * 3);
      const cell = { x: Math.min(width - 1, x + shift), y };
      const isFree =
        areas.every(
          ({ shape }) =>
            distanceToShape(shape, cell.x, cell.y) > MIN_PATH_DISTANCE &&
            distanceToShape(shape, cell.x, cell.y - 1) > MIN_PATH_DISTANCE,
        ) &&
        // Beside an object one cell stays free, and four in front of it: pictures reach up and would cover it.
        objects.every(
          (other) =>
            Math.abs(other.x - cell.x) > other.width / 2 + 1.5 ||
            cell.y < other.y - other.depth - 1 ||
            cell.y > other.y + 4,
        );
      if (!isGrowing || !isFree) continue;
      // One in eight is a rock, the others are leafy trees and pines.
      if (kindRoll < 0.12) plants.push(createMapObject('rock', cell.x, cell.y, 1, 1, variant));
      else plants.push(createMapObject(kindRoll < 0.55 ? 'tree' : 'pine', cell.x, cell.y, 1, 2, variant));
    }
  return plants;
};

export const town: GameMap = {
  file: 'town',
  name: '青溪镇',
  width: 100,
  height: 80,
  minimap: 1,
  music: 'town.wav',
  start: { x: 50, y: 44 },
  safeZones: [{ x: 50, y: 38, halfSize: 9 }],
  // The cave's dark mouth and the ground right before it.
  doors: [11, 10].map((y) => ({ x: 74, y, to: { file: 'cave', x: 26, y: 26 } })),
  kind: 'land',
  areas: [...townAreas],
  objects: [...townObjects, ...createWilderness(100, 80, townAreas, townObjects)].sort((a, b) => a.y - b.y),
};

export const cave: GameMap = {
  file: 'cave',
  name: '枯骨洞',
  width: 53,
  height: 40,
  minimap: 2,
  music: 'cave.wav',
  start: { x: 26, y: 26 },
  safeZones: [],
  // All cells where a run out of the passage can end, as it covers two cells.
  doors: [27, 28].flatMap((y) => [26, 24, 25, 27, 28].map((x) => ({ x, y, to: { file: 'town', x: 73, y: 13 } }))),
  kind: 'cave',
  areas: [
    // The halls and passages: half the width, then points of the line along the middle.
    ...(
      [
        [3.4, [21.5, 22.6], [27, 21.2], [32.5, 22.4]],
        [2.5, [17.6, 15], [19.5, 13.6], [22.4, 16]],
        [2.7, [29.4, 14.4], [33, 13.4], [36.4, 16.2], [35.4, 19.4]],
        [1.5, [21, 16], [23, 19.4], [26, 21]],
        [1.5, [30, 14.6], [28, 18]],
        [1.3, [35.4, 19], [33, 22]],
        [1.4, [26, 22], [25.6, 25], [26, 27]],
      ] as const
    ).map(([halfWidth, ...line]): Area => ({ ground: 'floor', shape: { line, halfWidth } })),
    { ground: 'water', shape: { oval: [31.6, 23.6, 2.4, 1.4] } },
  ],
  objects: [
    createMapObject('crystal', 17, 14),
    createMapObject('crystal', 36, 14, 1, 1, 1),
    createMapObject('rock', 18, 17),
    createMapObject('crystal', 19, 23, 1, 1, 2),
    // These grow out of the rock, where nobody can go.
    ...[
      [9, 12],
      [13, 21],
      [8, 29],
      [19, 7],
      [30, 8],
      [42, 11],
      [45, 22],
      [41, 29],
      [33, 31],
      [17, 31],
    ].map(([x = 0, y = 0], i) => createMapObject('crystal', x, y, 1, 1, i % 3)),
  ].sort((a, b) => a.y - b.y),
};

export const maps: readonly GameMap[] = [town, cave];
