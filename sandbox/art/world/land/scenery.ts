import { type Canvas, createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import type { MapObject } from '../../../data/maps';
import { seededRandom } from '../../../data/random';
import { FULL_CIRCLE } from '../../kit/paint';
import { type ModelPicture, renderSolids } from '../figure/render';
import { createMaterial, createRoundCone, createSphere, type Point, type Solid } from '../figure/solid';
import { CELL_HEIGHT, CELL_WIDTH } from './ground';
import { drawHouse, drawMarketStall } from './houses';
import { renderPine, renderRock, renderTree } from './trees-and-rocks';

const stoneMaterials = [
  createMaterial('#8c8a88', 0.1),
  createMaterial('#7a7672', 0.1),
  createMaterial('#9a9484', 0.1),
] as const;

const createWellModel = (): Solid[] => {
  const stoneCount = 14;
  const stoneRing = Array.from({ length: stoneCount }, (_, i): Point => {
    const angle = (i / stoneCount) * FULL_CIRCLE;
    return [Math.cos(angle) * 26, Math.sin(angle) * 26, 0];
  });
  const wood = createMaterial('#7a4a2c');
  const roof = [createMaterial('#4a5a70'), createMaterial('#3c4a60')];
  return [
    ...stoneRing.flatMap((center, i) =>
      [5, 14].map((height, row) =>
        createSphere(stoneMaterials[(i + row) % 3] ?? stoneMaterials[0], [center[0], center[1], height], 7),
      ),
    ),
    createSphere(createMaterial('#2a5a78', 0.7), [0, 0, 11], 22, { axis: [0, 0, 1], factor: 0.1 }),
    ...[-24, 24].map((x) => createRoundCone(wood, [x, 0, 14], 2.8, [x, 0, 58], 2.6)),
    createRoundCone(wood, [-26, 0, 50], 2.2, [26, 0, 50], 2.2),
    createRoundCone(createMaterial('#b89a6a'), [0, 0, 50], 1, [0, 0, 30], 1),
    createRoundCone(wood, [0, 0, 29], 5.4, [0, 0, 24], 4.6),
    ...Array.from({ length: 9 }, (_, i) =>
      ([-1, 1] as const).map((side) =>
        createRoundCone(roof[i % 2] ?? wood, [i * 8 - 32, 0, 72], 4.2, [i * 8 - 32, side * 20, 57], 4),
      ),
    ).flat(),
  ];
};

const createLampModel = (): Solid[] => {
  const wood = createMaterial('#5c3a28');
  const red = createMaterial('#e0402c', 0.3);
  const gold = createMaterial('#f0c050', 0.6);
  return [
    createSphere(stoneMaterials[0], [0, 0, 2], 7),
    createRoundCone(wood, [0, 0, 2], 2.6, [0, 0, 56], 2.2),
    createRoundCone(wood, [0, 0, 54], 1.8, [13, 0, 56], 1.4),
    createRoundCone(red, [13, 0, 45], 6.6, [13, 0, 40], 6.6),
    createSphere(gold, [13, 0, 51.5], 3.6, { axis: [0, 0, 1], factor: 0.5 }),
    createSphere(gold, [13, 0, 33.5], 3.6, { axis: [0, 0, 1], factor: 0.5 }),
    createRoundCone(gold, [13, 0, 32], 0.9, [13, 0, 25], 1.3),
  ];
};

const createCrystalModel = (variant: number): Solid[] => {
  const color = createMaterial(['#58b8e8', '#b070e0', '#60d0a0'][variant % 3] ?? '#58b8e8', 1);
  return [
    createSphere(stoneMaterials[1], [0, 0, 3], 12),
    createRoundCone(color, [0, 0, 5], 6, [1, 4, 34], 0.8),
    createRoundCone(color, [-8, 2, 5], 4.4, [-10, 3, 20], 0.8),
    createRoundCone(color, [8, 3, 5], 4.6, [13, 4, 24], 0.8),
    createRoundCone(color, [2, 7, 5], 3.4, [4, 14, 14], 0.8),
  ];
};

/** Numbers of stones in the half circle around the mouth of a cave, and in the hill behind it. */
const ARCH_STONE_COUNT = 13;
const HILL_STONE_COUNT = 26;

const createCaveMouthModel = (): Solid[] => {
  const random = seededRandom('mouth');
  const arch = Array.from({ length: ARCH_STONE_COUNT }, (_, i): Solid => {
    const angle = (i / (ARCH_STONE_COUNT - 1)) * Math.PI;
    return createSphere(
      stoneMaterials[i % 3] ?? stoneMaterials[0],
      [Math.cos(angle) * 46, 0, 6 + Math.sin(angle) * 62],
      17 + random() * 4,
    );
  });
  const hill = Array.from({ length: HILL_STONE_COUNT }, (_, i): Solid => {
    const angle = (i / (HILL_STONE_COUNT - 1)) * Math.PI;
    return createSphere(
      stoneMaterials[(i + 1) % 3] ?? stoneMaterials[0],
      [Math.cos(angle) * (72 + random() * 22), -26 + random() * 14, Math.sin(angle) * (64 + random() * 18)],
      20 + random() * 7,
    );
  });
  return [
    ...hill,
    ...arch,
    createSphere(createMaterial('#0c080e'), [0, -10, 20], 46, { axis: [0, 1, 0], factor: 0.2 }),
  ];
};

const treeAndRockRenderers: Partial<Record<MapObject['kind'], (variant: number) => ModelPicture>> = {
  tree: renderTree,
  pine: renderPine,
  rock: renderRock,
};
const modelCreators: Partial<Record<MapObject['kind'], (variant: number) => Solid[]>> = {
  well: createWellModel,
  lamp: createLampModel,
  crystal: createCrystalModel,
  caveMouth: createCaveMouthModel,
};
const shadowRadiiByKind: Partial<Record<MapObject['kind'], readonly [x: number, y: number]>> = {
  well: [42, 28],
  lamp: [12, 7],
  crystal: [18, 10],
  caveMouth: [100, 30],
};

/** Direction of a model in eighths of a circle. */
const FACING_VIEWER = 4;

const pictureCache = new Map<string, ModelPicture>();

/** Draws an object that is no plant or rock: a house or stall from its front, anything else as a model. */
const renderBuilding = ({ kind, variant, width, depth }: MapObject): ModelPicture => {
  const model = modelCreators[kind]?.(variant);
  const shadowRadii = shadowRadiiByKind[kind];
  if (model) return renderSolids(model, { dir: FACING_VIEWER, pixelsPerUnit: 1, ...(shadowRadii && { shadowRadii }) });
  const drawFront = kind === 'stall' ? drawMarketStall : drawHouse;
  return renderFrontView(width * CELL_WIDTH, depth * CELL_HEIGHT, (g, frontWidth, frontHeight) =>
    drawFront(g, frontWidth, frontHeight, variant),
  );
};

/** The picture of an object, drawn once for all objects that look the same. */
export const renderMapObject = (object: MapObject): ModelPicture => {
  const { kind, variant, width, depth } = object;
  const key = `${kind},${variant},${width},${depth}`;
  const cached = pictureCache.get(key);
  if (cached) return cached;
  const picture = treeAndRockRenderers[kind]?.(variant) ?? renderBuilding(object);
  pictureCache.set(key, picture);
  return picture;
};

/** A picture with room around a front of that size, for roofs and shadows. Its foot is the middle of the lower edge. */
const renderFrontView = (
  width: number,
  height: number,
  drawFront: (g: SKRSContext2D, width: number, height: number) => void,
): ModelPicture => {
  const marginX = 24;
  const marginTop = 60;
  const marginBottom = 14;
  const canvas: Canvas = createCanvas(width + 2 * marginX, height + marginTop + marginBottom);
  const g = canvas.getContext('2d');
  g.translate(marginX, marginTop);
  drawFront(g, width, height);
  return { canvas, foot: [marginX + width / 2, marginTop + height] };
};

/** How far below the middle of its cell an object's foot stands, in pixels. */
const DEFAULT_FOOT_OFFSET = 8;
const footOffsets: Partial<Record<MapObject['kind'], number>> = { house: 16, stall: 16, well: -10 };

/** Where an object's foot stands, in pixels of the map. */
export const footPositionOf = ({ kind, x, y, width }: MapObject): readonly [number, number] => {
  const leftColumn = Math.ceil(x - width / 2);
  const centerColumn = leftColumn + (width - 1) / 2;
  return [centerColumn * CELL_WIDTH, y * CELL_HEIGHT + (footOffsets[kind] ?? DEFAULT_FOOT_OFFSET)];
};

export const drawMapObject = (g: SKRSContext2D, object: MapObject) => {
  const { canvas, foot } = renderMapObject(object);
  const [x, y] = footPositionOf(object);
  g.drawImage(canvas, Math.round(x - foot[0]), Math.round(y - foot[1]));
};

/** How far the largest pictures reach from their foot, in pixels. Objects farther from a region aren't drawn on it. */
export const maxObjectExtent = { side: 190, above: 230, below: 40 };
