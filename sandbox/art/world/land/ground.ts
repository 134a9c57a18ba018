import { type Area, distanceToShape, type GameMap, type Ground } from '../../../data/maps';
import { chance, patch, rough } from './noise';

/** The functions below change a colour in place, because they run for each pixel. */
type Color = [red: number, green: number, blue: number];

/** Size of a cell in the map's pixels. */
export const cellWidth = 48;
export const cellHeight = 32;

/** A part of a map, in the map's pixels; `zoom` is how many pixels of the picture each of them fills. */
export interface Region {
  left: number;
  top: number;
  width: number;
  height: number;
  zoom: number;
}

/** Rises smoothly from 0 at `from` to 1 at `to`, and stays there. */
const smoothStep = (from: number, to: number, value: number) => {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)));
  return t * t * (3 - 2 * t);
};

const blend = (into: Color, r: number, g: number, b: number, t: number) => {
  into[0] += (r - into[0]) * t;
  into[1] += (g - into[1]) * t;
  into[2] += (b - into[2]) * t;
};

const lighten = (color: Color, by: number) => {
  color[0] += by;
  color[1] += by;
  color[2] += by * 0.85;
};

/** Light from the upper left on the small bumps of a surface. */
const relief = (x: number, y: number) => rough(x + 1, y + 1) - rough(x, y);

const grass = (color: Color, x: number, y: number) => {
  const meadow = patch(x, y, 5);
  const dry = smoothStep(0.54, 0.68, (patch(x + 900, y + 300, 6.1) + patch(x, y + 777, 3.7)) / 2);
  color[0] = 82 + meadow * 34;
  color[1] = 108 + meadow * 38;
  color[2] = 46 + meadow * 14;
  blend(color, 138, 132, 70, dry * 0.45);
  lighten(color, relief(x, y) * 26 + (rough(x * 0.5, y * 0.5) - 0.5) * 12);
};

/** Mean size of a paving stone. */
const stoneWidth = 30;
const stoneHeight = 21;
/** Stones are wider than high, so distances up and down count more. */
const stoneStretch = 1.4;

/** The paving stone at a point: a random number of its own (0 to 1), its middle, and how far away the next joint is. */
export const flagstone = (x: number, y: number) => {
  const column = Math.floor(x / stoneWidth);
  const row = Math.floor(y / stoneHeight);
  let nearest = 1e9;
  let secondNearest = 1e9;
  let stone = 0;
  let middleX = 0;
  let middleY = 0;
  for (let j = row - 1; j <= row + 1; j++)
    for (let i = column - 1; i <= column + 1; i++) {
      const dx = (i + 0.5 + (chance(i, j) - 0.5) * 0.7) * stoneWidth - x;
      const dy = ((j + 0.5 + (chance(i, j, 1) - 0.5) * 0.7) * stoneHeight - y) * stoneStretch;
      const far = Math.hypot(dx, dy);
      if (far < nearest) {
        secondNearest = nearest;
        nearest = far;
        stone = chance(i, j, 2);
        middleX = x + dx;
        middleY = y + dy / stoneStretch;
      } else if (far < secondNearest) secondNearest = far;
    }
  return { stone, joint: (secondNearest - nearest) / 2, middleX, middleY };
};

const surfaces: Record<Ground, (color: Color, x: number, y: number, depth: number) => void> = {
  sand: (color, x, y) => {
    blend(color, 190, 166, 112, 1);
    lighten(color, relief(x, y) * 24 + (patch(x, y, 2) - 0.5) * 30);
  },
  road: (color, x, y, depth) => {
    const worn = smoothStep(0.1, 0.9, depth) * 16;
    blend(color, 146 + worn, 116 + worn, 78 + worn, 1);
    lighten(color, relief(x, y) * 34 + (patch(x, y, 1.4) - 0.5) * 30);
  },
  paving: (color, x, y) => {
    const { stone, joint } = flagstone(x, y);
    const tone = (stone - 0.5) * 13 + (patch(x, y, 3) - 0.5) * 26;
    color[0] = 142 + tone;
    color[1] = 137 + tone;
    color[2] = 124 + tone * 0.9;
    lighten(color, relief(x, y) * 18);
    if (joint < 1.5) blend(color, 104, 101, 84, 0.72 * (1 - smoothStep(0.4, 1.5, joint)));
    else if (joint < 2.8) lighten(color, 5);
  },
  water: (color, x, y, depth) => {
    const deep = smoothStep(0, 2, depth);
    blend(color, 92 - deep * 58, 146 - deep * 62, 150 - deep * 28, 0.55 + smoothStep(0, 0.6, depth) * 0.45);
    // Short glints that lie across the water, and a slow change of its colour.
    const wave = Math.sin(y * 0.5 + patch(x, y, 1.6) * 14 + Math.sin(x * 0.05) * 1.4);
    const glint = smoothStep(0.5, 0.66, patch(x * 0.8 + 70, y * 3, 0.9));
    lighten(color, smoothStep(0.86, 1, wave) * glint * 40 + (patch(x, y, 3) - 0.5) * 16);
    if (depth < 0.16) blend(color, 214, 226, 210, 0.5 * (1 - depth / 0.16));
  },
  bridge: (color, x, y, depth) => {
    const board = Math.floor(y / 11);
    const inBoard = y - board * 11;
    const tone = chance(board, 3) * 26 + (rough(x * 0.25, board * 7) - 0.5) * 44;
    blend(color, 140 + tone, 98 + tone, 58 + tone * 0.8, 1);
    if (inBoard < 1.6) blend(color, 46, 28, 20, 0.8);
    else if (inBoard < 3) lighten(color, 18);
    // Rails along both sides.
    if (depth < 0.09) blend(color, 62, 38, 26, 0.9);
    else if (depth < 0.17) blend(color, 112, 74, 46, 0.9);
  },
  reeds: (color, x, y) => {
    blend(color, 74, 96, 40, 0.7);
    lighten(color, relief(x, y) * 50);
  },
  floor: (color, x, y) => {
    const wide = patch(x, y, 2.4);
    blend(color, 92 + wide * 34, 84 + wide * 28, 80 + wide * 22, 1);
    const crack = Math.abs(patch(x + 31, y + 77, 2.9) - patch(x + 311, y, 2.1));
    if (crack < 0.006) blend(color, 38, 32, 36, 0.7);
    lighten(color, relief(x, y) * 32);
  },
};

/** How ragged and how soft the edge of a ground is, in cells. */
const edges: Record<Ground, readonly [ragged: number, blur: number]> = {
  sand: [0.9, 0.35],
  road: [0.9, 0.3],
  paving: [0, 0.06],
  water: [0.55, 0.05],
  bridge: [0, 0.01],
  reeds: [1, 0.5],
  floor: [0.8, 0.05],
};

/** Pixels between two points of the grid on which `depthField` measures. */
const step = 8;

/** How deep a point lies in an area, in cells: measured on a coarse grid, with linear values between its points. */
const depthField = ({ shape }: Area, { left, top, width, height }: Region) => {
  const columns = Math.ceil(width / step) + 2;
  const rows = Math.ceil(height / step) + 2;
  const grid = Float32Array.from({ length: columns * rows }, (_, i) => {
    const x = left + (i % columns) * step;
    const y = top + Math.floor(i / columns) * step;
    return -distanceToShape(shape, x / cellWidth, y / cellHeight);
  });
  return (x: number, y: number) => {
    const gx = (x - left) / step;
    const gy = (y - top) / step;
    const x0 = gx | 0;
    const y0 = gy | 0;
    const tx = gx - x0;
    const ty = gy - y0;
    const at = y0 * columns + x0;
    const upperLeft = grid[at] ?? 0;
    const lowerLeft = grid[at + columns] ?? 0;
    const upper = upperLeft + ((grid[at + 1] ?? 0) - upperLeft) * tx;
    const lower = lowerLeft + ((grid[at + columns + 1] ?? 0) - lowerLeft) * tx;
    return upper + (lower - upper) * ty;
  };
};

interface NearArea {
  ground: Ground;
  /** How deep a point lies in the area, in cells; negative outside. */
  depthAt(x: number, y: number): number;
}

/** Height of a cave's walls in pixels. */
const faceHeight = 54;

/** Colours of a region's ground, four bytes for each pixel of the picture. */
export const paintGround = (map: GameMap, region: Region, pixels: Uint8ClampedArray): void => {
  const { left, top, width, height, zoom } = region;
  // Walls below the region rise into it.
  const seen = { ...region, height: height + faceHeight };
  const middleX = (left + width / 2) / cellWidth;
  const middleY = (top + seen.height / 2) / cellHeight;
  const reach = Math.hypot(width / cellWidth, seen.height / cellHeight) / 2 + 2;
  const near = map.areas
    .filter(({ shape }) => distanceToShape(shape, middleX, middleY) < reach)
    .map((area): NearArea => ({ ground: area.ground, depthAt: depthField(area, seen) }));
  const color: Color = [0, 0, 0];
  const columns = Math.round(width * zoom);
  const rows = Math.round(height * zoom);
  const setPixel = (column: number, row: number) => {
    const at = (row * columns + column) * 4;
    pixels[at] = color[0];
    pixels[at + 1] = color[1];
    pixels[at + 2] = color[2];
    pixels[at + 3] = 255;
  };
  if (map.kind === 'land') {
    for (let row = 0; row < rows; row++)
      for (let column = 0; column < columns; column++) {
        paintLand(color, left + column / zoom, top + row / zoom, near);
        setPixel(column, row);
      }
    return;
  }
  // Each column is painted from the bottom up, because a wall's face rises from the last piece of floor below it.
  for (let column = 0; column < columns; column++) {
    const x = left + column / zoom;
    let floorY = Number.POSITIVE_INFINITY;
    for (let row = rows - 1 + Math.floor(faceHeight * zoom); row >= 0; row--) {
      const y = top + row / zoom;
      const depth = floorDepth(x, y, near);
      if (depth > 0) floorY = y;
      if (row >= rows) continue;
      paintCave(color, x, y, depth, floorY - y, near);
      setPixel(column, row);
    }
  }
};

/** A pavement ends with whole stones: some are missing, others lie loose in the grass or have lost a corner. */
const pavingDepth = (x: number, y: number, depthAt: NearArea['depthAt']) => {
  const depth = depthAt(x, y);
  if (depth > 1.6 || depth < -1.4) return depth;
  const { stone, joint, middleX, middleY } = flagstone(x, y);
  const within = depthAt(middleX, middleY) + (stone - 0.62) * 1.1;
  if (within < 0) return -0.4;
  const gap = 1 + 3.4 * smoothStep(1.1, 0, within);
  return (joint + (rough(x * 0.6, y * 0.6) - 0.5) * 2.6 - gap) * 0.12;
};

const paintLand = (color: Color, x: number, y: number, areas: readonly NearArea[]) => {
  grass(color, x, y);
  if (areas.length === 0) return;
  const wobble = patch(x, y, 1.2) - 0.5;
  let isGrass = true;
  for (const { ground, depthAt } of areas) {
    const [ragged, blur] = edges[ground];
    const depth = ground === 'paving' ? pavingDepth(x, y, depthAt) : depthAt(x, y) + wobble * ragged;
    if (depth < -0.5) continue;
    // Damp, dark earth around water and worn grass around roads.
    if (depth < 0 && isGrass && ground !== 'bridge') blend(color, 78, 74, 44, 0.5 * smoothStep(-0.5, 0, depth));
    const part = smoothStep(-blur, blur, depth);
    if (part === 0) continue;
    const [r, g, b] = color;
    surfaces[ground](color, x, y, depth);
    if (part < 1) blend(color, r, g, b, 1 - part);
    else isGrass = false;
  }
};

/** How deep a point of a cave lies in its floor, in cells; negative in the rock. */
const floorDepth = (x: number, y: number, areas: readonly NearArea[]) => {
  let depth = -9;
  for (const { ground, depthAt } of areas) if (ground === 'floor') depth = Math.max(depth, depthAt(x, y));
  return depth < -1 ? depth : depth + (patch(x, y, 1) - 0.5) * 0.7;
};

/** `depth` is that in the floor, and `above` the pixels to the nearest floor below the point. */
const paintCave = (color: Color, x: number, y: number, depth: number, above: number, areas: readonly NearArea[]) => {
  if (depth > 0) {
    surfaces.floor(color, x, y, depth);
    // The rock throws its shadow on the floor's rim.
    blend(color, 20, 14, 26, 0.62 * (1 - smoothStep(0, 1.1, depth)));
    for (const { ground, depthAt } of areas) {
      if (ground === 'floor') continue;
      const inside = depthAt(x, y) + (patch(x, y, 1) - 0.5) * 0.4;
      if (inside > 0) surfaces[ground](color, x, y, inside);
      else if (inside > -0.3) blend(color, 34, 30, 40, 0.6 * smoothStep(-0.3, 0, inside));
    }
  } else if (above < faceHeight) {
    const streak = rough(x * 0.8, y * 0.18) * 44 + patch(x, y * 0.5, 0.8) * 46;
    const lit = 0.45 + 0.55 * (above / faceHeight);
    color[0] = (54 + streak) * lit;
    color[1] = (46 + streak * 0.92) * lit;
    color[2] = (50 + streak * 0.86) * lit;
    if (above > faceHeight - 5) lighten(color, 30);
  } else {
    // Solid rock: boulders lit from above, darker far from the floor.
    const lump = patch(x, y * 1.25, 0.75);
    const lit = (lump - patch(x - 5, y * 1.25 - 7, 0.75)) * 150;
    const tone = (0.62 + 0.38 * smoothStep(-7, 0, depth)) * (34 + lump * 34 + lit + relief(x, y) * 18);
    const rim = smoothStep(-0.7, 0, depth) * 30;
    color[0] = tone * 1.08 + rim;
    color[1] = tone * 0.94 + rim * 0.9;
    color[2] = tone * 1.06 + rim * 0.95;
  }
};
