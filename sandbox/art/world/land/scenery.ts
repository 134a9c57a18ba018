import { type Canvas, createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import type { MapObject } from '../../../data/maps';
import { seededRandom } from '../../../data/random';
import { type Drawn, render } from '../figure/render';
import { ball, limb, type Point, paint, type Solid } from '../figure/solid';
import { cellHeight, cellWidth } from './ground';
import { pine, rock, tree } from './growth';
import { house, stall } from './houses';

const stone = [paint('#8c8a88', 0.1), paint('#7a7672', 0.1), paint('#9a9484', 0.1)] as const;

const well = (): Solid[] => {
  const ring = Array.from({ length: 14 }, (_, k): Point => {
    const turn = (k / 14) * 2 * Math.PI;
    return [Math.cos(turn) * 26, Math.sin(turn) * 26, 0];
  });
  const wood = paint('#7a4a2c');
  const roof = [paint('#4a5a70'), paint('#3c4a60')];
  return [
    ...ring.flatMap((at, k) => [5, 14].map((up, row) => ball(stone[(k + row) % 3] ?? stone[0], [at[0], at[1], up], 7))),
    ball(paint('#2a5a78', 0.7), [0, 0, 11], 22, { axis: [0, 0, 1], by: 0.1 }),
    ...[-24, 24].map((r) => limb(wood, [r, 0, 14], 2.8, [r, 0, 58], 2.6)),
    limb(wood, [-26, 0, 50], 2.2, [26, 0, 50], 2.2),
    limb(paint('#b89a6a'), [0, 0, 50], 1, [0, 0, 30], 1),
    limb(wood, [0, 0, 29], 5.4, [0, 0, 24], 4.6),
    ...Array.from({ length: 9 }, (_, k) =>
      ([-1, 1] as const).map((side) =>
        limb(roof[k % 2] ?? wood, [k * 8 - 32, 0, 72], 4.2, [k * 8 - 32, side * 20, 57], 4),
      ),
    ).flat(),
  ];
};

const lamp = (): Solid[] => {
  const wood = paint('#5c3a28');
  const red = paint('#e0402c', 0.3);
  const gold = paint('#f0c050', 0.6);
  return [
    ball(stone[0], [0, 0, 2], 7),
    limb(wood, [0, 0, 2], 2.6, [0, 0, 56], 2.2),
    limb(wood, [0, 0, 54], 1.8, [13, 0, 56], 1.4),
    limb(red, [13, 0, 45], 6.6, [13, 0, 40], 6.6),
    ball(gold, [13, 0, 51.5], 3.6, { axis: [0, 0, 1], by: 0.5 }),
    ball(gold, [13, 0, 33.5], 3.6, { axis: [0, 0, 1], by: 0.5 }),
    limb(gold, [13, 0, 32], 0.9, [13, 0, 25], 1.3),
  ];
};

const crystal = (look: number): Solid[] => {
  const color = paint(['#58b8e8', '#b070e0', '#60d0a0'][look % 3] ?? '#58b8e8', 1);
  return [
    ball(stone[1], [0, 0, 3], 12),
    limb(color, [0, 0, 5], 6, [1, 4, 34], 0.8),
    limb(color, [-8, 2, 5], 4.4, [-10, 3, 20], 0.8),
    limb(color, [8, 3, 5], 4.6, [13, 4, 24], 0.8),
    limb(color, [2, 7, 5], 3.4, [4, 14, 14], 0.8),
  ];
};

const caveMouth = (): Solid[] => {
  const random = seededRandom('mouth');
  const arch = Array.from({ length: 13 }, (_, k): Solid => {
    const turn = (k / 12) * Math.PI;
    return ball(stone[k % 3] ?? stone[0], [Math.cos(turn) * 46, 0, 6 + Math.sin(turn) * 62], 17 + random() * 4);
  });
  const hill = Array.from({ length: 26 }, (_, k): Solid => {
    const turn = (k / 25) * Math.PI;
    return ball(
      stone[(k + 1) % 3] ?? stone[0],
      [Math.cos(turn) * (72 + random() * 22), -26 + random() * 14, Math.sin(turn) * (64 + random() * 18)],
      20 + random() * 7,
    );
  });
  return [...hill, ...arch, ball(paint('#0c080e'), [0, -10, 20], 46, { axis: [0, 1, 0], by: 0.2 })];
};

const growths: Partial<Record<MapObject['kind'], (look: number) => Drawn>> = { tree, pine, rock };
const solidThings: Partial<Record<MapObject['kind'], (look: number) => Solid[]>> = {
  well,
  lamp,
  crystal,
  caveMouth,
};
const shadows: Partial<Record<MapObject['kind'], readonly [number, number]>> = {
  well: [42, 28],
  lamp: [12, 7],
  crystal: [18, 10],
  caveMouth: [100, 30],
};

const drawn = new Map<string, Drawn>();

const built = ({ kind, look, wide, deep }: MapObject): Drawn => {
  const solids = solidThings[kind]?.(look);
  const shadow = shadows[kind];
  if (solids) return render(solids, { dir: 4, scale: 1, ...(shadow && { shadow }) });
  const drawFront = kind === 'stall' ? stall : house;
  return frontView(wide * cellWidth, deep * cellHeight, (g, width, height) => drawFront(g, width, height, look));
};

export const pictureOf = (thing: MapObject): Drawn => {
  const { kind, look, wide, deep } = thing;
  const key = `${kind}${look}${wide}${deep}`;
  const known = drawn.get(key);
  if (known) return known;
  const made = growths[kind]?.(look) ?? built(thing);
  drawn.set(key, made);
  return made;
};

/** Buildings are drawn from the front; their foot is the middle of their lower edge. */
const frontView = (
  width: number,
  height: number,
  draw: (g: SKRSContext2D, width: number, height: number) => void,
): Drawn => {
  const side = 24;
  const above = 60;
  const below = 14;
  const canvas: Canvas = createCanvas(width + 2 * side, height + above + below);
  const g = canvas.getContext('2d');
  g.translate(side, above);
  draw(g, width, height);
  return { canvas, foot: [side + width / 2, above + height] };
};

/** How far below the middle of its cell a thing's foot stands, in pixels; 8 for all other kinds. */
const footShifts: Partial<Record<MapObject['kind'], number>> = { house: 16, stall: 16, well: -10 };

/** Where a thing's foot stands, in the map's pixels. */
export const footOf = ({ kind, x, y, wide }: MapObject): readonly [number, number] => {
  const middle = Math.ceil(x - wide / 2) + (wide - 1) / 2;
  return [middle * cellWidth, y * cellHeight + (footShifts[kind] ?? 8)];
};

export const drawThing = (g: SKRSContext2D, thing: MapObject) => {
  const { canvas, foot } = pictureOf(thing);
  const [x, y] = footOf(thing);
  g.drawImage(canvas, Math.round(x - foot[0]), Math.round(y - foot[1]));
};

/** How far the largest pictures reach from their foot, in pixels: things farther from a tile aren't drawn on it. */
export const thingReach = { side: 190, above: 230, below: 40 };
