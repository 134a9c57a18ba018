import { type Area, distanceToShape, type GameMap, type Ground } from '../../../data/maps';
import { smoothstep } from '../../kit/interpolation';
import { cloudNoiseAt, grainNoiseAt, randomAt } from './noise';

/** The functions below change a colour in place, because they run for each pixel. */
type Color = [red: number, green: number, blue: number];

/** Size of a map cell in pixels. */
export const CELL_WIDTH = 48;
export const CELL_HEIGHT = 32;

/** A part of a map, in the map's pixels; `zoom` is how many pixels of the picture each of them fills. */
export interface Region {
  left: number;
  top: number;
  width: number;
  height: number;
  zoom: number;
}

/** Covers a colour with another one, at an opacity from 0 to 1. */
const blendColor = (color: Color, red: number, green: number, blue: number, opacity: number) => {
  color[0] += (red - color[0]) * opacity;
  color[1] += (green - color[1]) * opacity;
  color[2] += (blue - color[2]) * opacity;
};

const lightenColor = (color: Color, amount: number) => {
  color[0] += amount;
  color[1] += amount;
  color[2] += amount * 0.85;
};

/** How much light from the upper left brightens the small bumps of a surface, from -1 to 1. */
const bumpLightAt = (x: number, y: number) => grainNoiseAt(x + 1, y + 1) - grainNoiseAt(x, y);

const paintGrassPixel = (color: Color, x: number, y: number) => {
  const lushness = cloudNoiseAt(x, y, 5);
  // The shifts read the noise at other places, so that dry patches don't follow lush ones.
  const dryness = smoothstep(0.54, 0.68, (cloudNoiseAt(x + 900, y + 300, 6.1) + cloudNoiseAt(x, y + 777, 3.7)) / 2);
  color[0] = 82 + lushness * 34;
  color[1] = 108 + lushness * 38;
  color[2] = 46 + lushness * 14;
  blendColor(color, 138, 132, 70, dryness * 0.45);
  lightenColor(color, bumpLightAt(x, y) * 26 + (grainNoiseAt(x * 0.5, y * 0.5) - 0.5) * 12);
};

/** Mean size of a paving stone in pixels. */
const PAVING_STONE_WIDTH = 30;
const PAVING_STONE_HEIGHT = 21;
/** Stones are wider than high, so vertical distances count more when the nearest one is searched. */
const VERTICAL_DISTANCE_FACTOR = 1.4;

interface PavingStone {
  /** From 0 to 1, always the same for this stone. */
  randomValue: number;
  centerX: number;
  centerY: number;
  /** From the point to the nearest joint between two stones, in pixels. */
  jointDistance: number;
}

/** The paving stone at a point: the one with the nearest centre. */
export const findPavingStone = (x: number, y: number): PavingStone => {
  const column = Math.floor(x / PAVING_STONE_WIDTH);
  const row = Math.floor(y / PAVING_STONE_HEIGHT);
  let nearestDistance = 1e9;
  let secondDistance = 1e9;
  let randomValue = 0;
  let centerX = 0;
  let centerY = 0;
  for (let j = row - 1; j <= row + 1; j++)
    for (let i = column - 1; i <= column + 1; i++) {
      const dx = (i + 0.5 + (randomAt(i, j) - 0.5) * 0.7) * PAVING_STONE_WIDTH - x;
      const dy = ((j + 0.5 + (randomAt(i, j, 1) - 0.5) * 0.7) * PAVING_STONE_HEIGHT - y) * VERTICAL_DISTANCE_FACTOR;
      const distance = Math.hypot(dx, dy);
      if (distance < nearestDistance) {
        secondDistance = nearestDistance;
        nearestDistance = distance;
        randomValue = randomAt(i, j, 2);
        centerX = x + dx;
        centerY = y + dy / VERTICAL_DISTANCE_FACTOR;
      } else if (distance < secondDistance) secondDistance = distance;
    }
  return { randomValue, centerX, centerY, jointDistance: (secondDistance - nearestDistance) / 2 };
};

/** Paint one pixel of each ground. `depth` is how deep it lies in the area, in cells. */
const pixelPainters: Record<Ground, (color: Color, x: number, y: number, depth: number) => void> = {
  sand: (color, x, y) => {
    blendColor(color, 190, 166, 112, 1);
    lightenColor(color, bumpLightAt(x, y) * 24 + (cloudNoiseAt(x, y, 2) - 0.5) * 30);
  },
  road: (color, x, y, depth) => {
    const wear = smoothstep(0.1, 0.9, depth) * 16;
    blendColor(color, 146 + wear, 116 + wear, 78 + wear, 1);
    lightenColor(color, bumpLightAt(x, y) * 34 + (cloudNoiseAt(x, y, 1.4) - 0.5) * 30);
  },
  paving: (color, x, y) => {
    const { randomValue, jointDistance } = findPavingStone(x, y);
    const tone = (randomValue - 0.5) * 13 + (cloudNoiseAt(x, y, 3) - 0.5) * 26;
    color[0] = 142 + tone;
    color[1] = 137 + tone;
    color[2] = 124 + tone * 0.9;
    lightenColor(color, bumpLightAt(x, y) * 18);
    if (jointDistance < 1.5) blendColor(color, 104, 101, 84, 0.72 * (1 - smoothstep(0.4, 1.5, jointDistance)));
    else if (jointDistance < 2.8) lightenColor(color, 5);
  },
  water: (color, x, y, depth) => {
    const depthRatio = smoothstep(0, 2, depth);
    blendColor(
      color,
      92 - depthRatio * 58,
      146 - depthRatio * 62,
      150 - depthRatio * 28,
      0.55 + smoothstep(0, 0.6, depth) * 0.45,
    );
    // Short glints that lie across the water, and a slow change of its colour.
    const wave = Math.sin(y * 0.5 + cloudNoiseAt(x, y, 1.6) * 14 + Math.sin(x * 0.05) * 1.4);
    const glint = smoothstep(0.5, 0.66, cloudNoiseAt(x * 0.8 + 70, y * 3, 0.9));
    lightenColor(color, smoothstep(0.86, 1, wave) * glint * 40 + (cloudNoiseAt(x, y, 3) - 0.5) * 16);
    if (depth < 0.16) blendColor(color, 214, 226, 210, 0.5 * (1 - depth / 0.16));
  },
  bridge: (color, x, y, depth) => {
    const boardWidth = 11;
    const board = Math.floor(y / boardWidth);
    const boardY = y - board * boardWidth;
    const tone = randomAt(board, 3) * 26 + (grainNoiseAt(x * 0.25, board * 7) - 0.5) * 44;
    blendColor(color, 140 + tone, 98 + tone, 58 + tone * 0.8, 1);
    if (boardY < 1.6) blendColor(color, 46, 28, 20, 0.8);
    else if (boardY < 3) lightenColor(color, 18);
    // Rails along both sides.
    if (depth < 0.09) blendColor(color, 62, 38, 26, 0.9);
    else if (depth < 0.17) blendColor(color, 112, 74, 46, 0.9);
  },
  reeds: (color, x, y) => {
    blendColor(color, 74, 96, 40, 0.7);
    lightenColor(color, bumpLightAt(x, y) * 50);
  },
  floor: (color, x, y) => {
    const brightness = cloudNoiseAt(x, y, 2.4);
    blendColor(color, 92 + brightness * 34, 84 + brightness * 28, 80 + brightness * 22, 1);
    const crack = Math.abs(cloudNoiseAt(x + 31, y + 77, 2.9) - cloudNoiseAt(x + 311, y, 2.1));
    if (crack < 0.006) blendColor(color, 38, 32, 36, 0.7);
    lightenColor(color, bumpLightAt(x, y) * 32);
  },
};

/** How far the edge of a ground winds in and out, and how wide it fades, in cells. */
const edgeStyles: Record<Ground, { raggedness: number; blur: number }> = {
  sand: { raggedness: 0.9, blur: 0.35 },
  road: { raggedness: 0.9, blur: 0.3 },
  paving: { raggedness: 0, blur: 0.06 },
  water: { raggedness: 0.55, blur: 0.05 },
  bridge: { raggedness: 0, blur: 0.01 },
  reeds: { raggedness: 1, blur: 0.5 },
  floor: { raggedness: 0.8, blur: 0.05 },
};

/** Pixels between two points of the grid that `createDepthLookup` measures. */
const DEPTH_GRID_STEP = 8;

/**
 * Returns a function that tells how deep a point of the region lies in an area, in cells. It is measured only on a coarse
 * grid, and interpolated between the grid's points.
 */
const createDepthLookup = ({ shape }: Area, { left, top, width, height }: Region) => {
  const columns = Math.ceil(width / DEPTH_GRID_STEP) + 2;
  const rows = Math.ceil(height / DEPTH_GRID_STEP) + 2;
  const grid = Float32Array.from({ length: columns * rows }, (_, i) => {
    const x = left + (i % columns) * DEPTH_GRID_STEP;
    const y = top + Math.floor(i / columns) * DEPTH_GRID_STEP;
    return -distanceToShape(shape, x / CELL_WIDTH, y / CELL_HEIGHT);
  });
  return (x: number, y: number) => {
    const gx = (x - left) / DEPTH_GRID_STEP;
    const gy = (y - top) / DEPTH_GRID_STEP;
    const x0 = gx | 0;
    const y0 = gy | 0;
    const tx = gx - x0;
    const ty = gy - y0;
    const index = y0 * columns + x0;
    const upperLeft = grid[index] ?? 0;
    const lowerLeft = grid[index + columns] ?? 0;
    const upper = upperLeft + ((grid[index + 1] ?? 0) - upperLeft) * tx;
    const lower = lowerLeft + ((grid[index + columns + 1] ?? 0) - lowerLeft) * tx;
    return upper + (lower - upper) * ty;
  };
};

interface NearbyArea {
  ground: Ground;
  /** How deep a point lies in the area, in cells; negative outside. */
  depthAt(x: number, y: number): number;
}

/** Height of a cave's walls in pixels, from the floor to the upper edge. */
const CAVE_WALL_HEIGHT = 54;

/** Writes the ground of a region into the pixels of a picture: red, green, blue and alpha, one byte each. */
export const paintGround = (map: GameMap, region: Region, pixels: Uint8ClampedArray): void => {
  const { left, top, width, height, zoom } = region;
  // Walls below the region rise into it.
  const extendedRegion = { ...region, height: height + CAVE_WALL_HEIGHT };
  const centerX = (left + width / 2) / CELL_WIDTH;
  const centerY = (top + extendedRegion.height / 2) / CELL_HEIGHT;
  const radius = Math.hypot(width / CELL_WIDTH, extendedRegion.height / CELL_HEIGHT) / 2 + 2;
  const nearbyAreas = map.areas
    .filter(({ shape }) => distanceToShape(shape, centerX, centerY) < radius)
    .map((area): NearbyArea => ({ ground: area.ground, depthAt: createDepthLookup(area, extendedRegion) }));
  const color: Color = [0, 0, 0];
  const columns = Math.round(width * zoom);
  const rows = Math.round(height * zoom);
  const setPixel = (column: number, row: number) => {
    const index = (row * columns + column) * 4;
    pixels[index] = color[0];
    pixels[index + 1] = color[1];
    pixels[index + 2] = color[2];
    pixels[index + 3] = 255;
  };
  if (map.kind === 'land') {
    for (let row = 0; row < rows; row++)
      for (let column = 0; column < columns; column++) {
        paintLandPixel(color, left + column / zoom, top + row / zoom, nearbyAreas);
        setPixel(column, row);
      }
    return;
  }
  // Each column is painted from the bottom up, because a wall's face rises from the last piece of floor below it.
  for (let column = 0; column < columns; column++) {
    const x = left + column / zoom;
    let floorY = Number.POSITIVE_INFINITY;
    for (let row = rows - 1 + Math.floor(CAVE_WALL_HEIGHT * zoom); row >= 0; row--) {
      const y = top + row / zoom;
      const floorDepth = caveFloorDepthAt(x, y, nearbyAreas);
      if (floorDepth > 0) floorY = y;
      if (row >= rows) continue;
      paintCavePixel(color, x, y, floorDepth, floorY - y, nearbyAreas);
      setPixel(column, row);
    }
  }
};

/** Depth of a point where a paving stone is missing, in cells: outside, but near enough for worn grass. */
const MISSING_STONE_DEPTH = -0.4;

/**
 * How deep a point lies in a pavement, in cells. It ends with whole stones: some are missing, others lie loose in the
 * grass or have lost a corner.
 */
const pavingDepthAt = (x: number, y: number, depthAt: NearbyArea['depthAt']) => {
  const depth = depthAt(x, y);
  // Only the stones near the edge need a closer look.
  if (depth > 1.6 || depth < -1.4) return depth;
  const { randomValue, jointDistance, centerX, centerY } = findPavingStone(x, y);
  // Each stone is shifted by chance, so that some are missing inside the edge and others lie outside it.
  const stoneDepth = depthAt(centerX, centerY) + (randomValue - 0.62) * 1.1;
  if (stoneDepth < 0) return MISSING_STONE_DEPTH;
  // Towards the edge, the joints grow wider.
  const jointWidth = 1 + 3.4 * smoothstep(1.1, 0, stoneDepth);
  return (jointDistance + (grainNoiseAt(x * 0.6, y * 0.6) - 0.5) * 2.6 - jointWidth) * 0.12;
};

/** Paints grass, and over it the grounds of the areas in which the pixel lies. */
const paintLandPixel = (color: Color, x: number, y: number, areas: readonly NearbyArea[]) => {
  paintGrassPixel(color, x, y);
  if (areas.length === 0) return;
  const edgeNoise = cloudNoiseAt(x, y, 1.2) - 0.5;
  let isGrass = true;
  for (const { ground, depthAt } of areas) {
    const { raggedness, blur } = edgeStyles[ground];
    const depth = ground === 'paving' ? pavingDepthAt(x, y, depthAt) : depthAt(x, y) + edgeNoise * raggedness;
    if (depth < -0.5) continue;
    // Damp, dark earth around water and worn grass around roads.
    if (depth < 0 && isGrass && ground !== 'bridge') blendColor(color, 78, 74, 44, 0.5 * smoothstep(-0.5, 0, depth));
    const opacity = smoothstep(-blur, blur, depth);
    if (opacity === 0) continue;
    const [red, green, blue] = color;
    pixelPainters[ground](color, x, y, depth);
    // At the edge, the ground below shows through.
    if (opacity < 1) blendColor(color, red, green, blue, 1 - opacity);
    else isGrass = false;
  }
};

/** Depth of a point that is far from every area, in cells. */
const FAR_OUTSIDE = -9;

/** How deep a point of a cave lies in its floor, in cells; negative in the rock. */
const caveFloorDepthAt = (x: number, y: number, areas: readonly NearbyArea[]) => {
  let depth = FAR_OUTSIDE;
  for (const { ground, depthAt } of areas) if (ground === 'floor') depth = Math.max(depth, depthAt(x, y));
  // Noise makes the floor's edge ragged. Deep in the rock it isn't needed.
  return depth < -1 ? depth : depth + (cloudNoiseAt(x, y, 1) - 0.5) * 0.7;
};

/**
 * Paints a pixel of a cave: floor, wall or solid rock. `floorDepth` is how deep it lies in the floor, in cells, and
 * `floorDistance` the pixels down to the nearest floor below it.
 */
const paintCavePixel = (
  color: Color,
  x: number,
  y: number,
  floorDepth: number,
  floorDistance: number,
  areas: readonly NearbyArea[],
) => {
  if (floorDepth > 0) paintCaveFloorPixel(color, x, y, floorDepth, areas);
  else if (floorDistance < CAVE_WALL_HEIGHT) paintCaveWallPixel(color, x, y, floorDistance);
  else paintRockPixel(color, x, y, floorDepth);
};

/**
 * Paints the floor, and over it water or whatever else lies there, with a dark edge around it. `floorDepth` is the
 * distance to the floor's edge, in cells.
 */
const paintCaveFloorPixel = (color: Color, x: number, y: number, floorDepth: number, areas: readonly NearbyArea[]) => {
  pixelPainters.floor(color, x, y, floorDepth);
  // The rock throws its shadow on the floor's rim.
  blendColor(color, 20, 14, 26, 0.62 * (1 - smoothstep(0, 1.1, floorDepth)));
  for (const { ground, depthAt } of areas) {
    if (ground === 'floor') continue;
    const depth = depthAt(x, y) + (cloudNoiseAt(x, y, 1) - 0.5) * 0.4;
    if (depth > 0) pixelPainters[ground](color, x, y, depth);
    else if (depth > -0.3) blendColor(color, 34, 30, 40, 0.6 * smoothstep(-0.3, 0, depth));
  }
};

/** `heightOnWall` is how high the pixel lies above the floor, in pixels. */
const paintCaveWallPixel = (color: Color, x: number, y: number, heightOnWall: number) => {
  const streaks = grainNoiseAt(x * 0.8, y * 0.18) * 44 + cloudNoiseAt(x, y * 0.5, 0.8) * 46;
  const brightness = 0.45 + 0.55 * (heightOnWall / CAVE_WALL_HEIGHT);
  color[0] = (54 + streaks) * brightness;
  color[1] = (46 + streaks * 0.92) * brightness;
  color[2] = (50 + streaks * 0.86) * brightness;
  if (heightOnWall > CAVE_WALL_HEIGHT - 5) lightenColor(color, 30);
};

/**
 * Solid rock: boulders lit from above, darker far from the floor. `floorDepth` is the distance to the floor in cells, as
 * a negative number.
 */
const paintRockPixel = (color: Color, x: number, y: number, floorDepth: number) => {
  const boulder = cloudNoiseAt(x, y * 1.25, 0.75);
  const light = (boulder - cloudNoiseAt(x - 5, y * 1.25 - 7, 0.75)) * 150;
  const tone = (0.62 + 0.38 * smoothstep(-7, 0, floorDepth)) * (34 + boulder * 34 + light + bumpLightAt(x, y) * 18);
  const rimLight = smoothstep(-0.7, 0, floorDepth) * 30;
  color[0] = tone * 1.08 + rimLight;
  color[1] = tone * 0.94 + rimLight * 0.9;
  color[2] = tone * 1.06 + rimLight * 0.95;
};
