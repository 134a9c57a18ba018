import { type Canvas, createCanvas, type SKRSContext2D } from '@napi-rs/canvas';
import type { Thing } from '../../../data/maps';
import { seeded } from '../../../data/random';
import { type Drawn, render } from '../figure/render';
import { ball, limb, type Point, paint, type Solid } from '../figure/solid';
import { house, stall } from './houses';

const bark = paint('#6a4a30');
const stone = [paint('#8c8a88', 0.1), paint('#7a7672', 0.1), paint('#9a9484', 0.1)] as const;

const leaves = [
  ['#4f7a30', '#62903a', '#3c6428'],
  ['#6a8a34', '#83a040', '#4f7030'],
  ['#3f7240', '#54884c', '#2f5a34'],
] as const;

const tree = (look: number): Solid[] => {
  const random = seeded(`tree${look}`);
  const greens = leaves[look % leaves.length] ?? leaves[0];
  return [
    limb(bark, [0, 0, 1], 6, [1.5, 0, 30], 4),
    limb(bark, [-3, 2, 2], 3, [-8, 4, 0], 1.6),
    limb(bark, [3, 2, 2], 3, [8, 3, 0], 1.6),
    limb(bark, [1, 0, 24], 3, [13, 2, 40], 2),
    // Clumps of leaves: dark ones inside, small light ones around them.
    ...Array.from({ length: 84 }, (_, i): Solid => {
      const turn = i * 2.4;
      const level = (i % 42) / 41;
      const outer = i >= 42;
      const far = Math.sin(Math.PI * (0.24 + level * 0.72)) * (outer ? 25 : 16) * (0.8 + random() * 0.3);
      const color = greens[outer ? Math.floor(random() * 2) : 2] ?? greens[0];
      const at: Point = [Math.cos(turn) * far, Math.sin(turn) * far * 0.8, 34 + level * 40 + random() * 4];
      return ball(paint(color), at, outer ? 4 + random() * 2.6 : 10);
    }),
  ];
};

const pine = (look: number): Solid[] => {
  const greens = [paint('#2f5c3a'), paint('#3c7048'), paint('#284e36')];
  const tall = 15 + (look % 3) * 1.6;
  return [
    limb(bark, [0, 0, 1], 4.4, [0, 0, 26], 3.4),
    ...[0, 1, 2, 3].flatMap((level) =>
      Array.from({ length: 8 }, (_, k): Solid => {
        const turn = (k / 8) * 2 * Math.PI + level * 0.4;
        const far = 21 - level * 4.8;
        const foot = 17 + level * tall;
        return limb(
          greens[(k + level) % 3] ?? bark,
          [0, 0, foot + 17],
          4.4,
          [Math.cos(turn) * far, Math.sin(turn) * far, foot],
          3.4,
        );
      }),
    ),
    limb(greens[1] ?? bark, [0, 0, 17 + tall * 4 - 4], 4, [0, 0, 25 + tall * 4], 0.8),
  ];
};

const rock = (look: number): Solid[] => {
  const random = seeded(`rock${look}`);
  return [
    limb(stone[look % 3] ?? stone[0], [-8, 0, 6], 11, [7, 2, 5], 9),
    limb(stone[(look + 1) % 3] ?? stone[0], [-2, -4, 13], 8, [5, -3, 12], 6),
    ...Array.from({ length: 4 }, () =>
      ball(stone[look % 3] ?? stone[0], [random() * 34 - 17, 7 + random() * 6, 2], 2 + random() * 3),
    ),
    ball(paint('#6a8a3c'), [-6, 0, 12], 7, { axis: [0, 0, 1], by: 0.35 }),
  ];
};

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
    ...(
      [
        [0, 0, 1, 4, 34, 6],
        [-8, 2, -10, 3, 20, 4.4],
        [8, 3, 13, 4, 24, 4.6],
        [2, 7, 4, 14, 14, 3.4],
      ] as const
    ).map(([r, f, r2, f2, up, thick]) => limb(color, [r, f, 5], thick, [r2, f2, up], 0.8)),
  ];
};

const caveMouth = (): Solid[] => {
  const random = seeded('mouth');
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

const solidThings: Partial<Record<Thing['kind'], (look: number) => Solid[]>> = {
  tree,
  pine,
  rock,
  well,
  lamp,
  crystal,
  caveMouth,
};
const shadows: Partial<Record<Thing['kind'], readonly [number, number]>> = {
  tree: [30, 16],
  pine: [25, 14],
  rock: [26, 12],
  well: [42, 28],
  lamp: [12, 7],
  crystal: [18, 10],
  caveMouth: [100, 30],
};

const drawn = new Map<string, Drawn>();

export const pictureOf = ({ kind, look, wide, deep }: Thing): Drawn => {
  const key = `${kind}${look}${wide}${deep}`;
  const known = drawn.get(key);
  if (known) return known;
  const solids = solidThings[kind]?.(look);
  const shadow = shadows[kind];
  const made = solids
    ? render(solids, { dir: 4, scale: kind === 'tree' || kind === 'pine' ? 1.3 : 1, ...(shadow && { shadow }) })
    : flat(wide * 48, deep * 32, (g, w, h) => (kind === 'stall' ? stall : house)(g, w, h, look));
  drawn.set(key, made);
  return made;
};

/** Buildings are drawn from the front; their foot is the middle of their lower edge. */
const flat = (
  width: number,
  height: number,
  draw: (g: SKRSContext2D, width: number, height: number) => void,
): Drawn => {
  const [side, above, below] = [24, 60, 14];
  const canvas: Canvas = createCanvas(width + 2 * side, height + above + below);
  const g = canvas.getContext('2d');
  g.translate(side, above);
  draw(g, width, height);
  return { canvas, foot: [side + width / 2, above + height] };
};

/** Where a thing's foot stands, in the map's pixels. */
export const footOf = ({ kind, x, y, wide }: Thing): readonly [number, number] => {
  const middle = Math.ceil(x - wide / 2) + (wide - 1) / 2;
  const building = kind === 'house' || kind === 'stall';
  return [middle * 48, y * 32 + (building ? 16 : kind === 'well' ? -10 : 8)];
};

export const drawThing = (g: SKRSContext2D, thing: Thing) => {
  const { canvas, foot } = pictureOf(thing);
  const [x, y] = footOf(thing);
  g.drawImage(canvas, Math.round(x - foot[0]), Math.round(y - foot[1]));
};

/** Largest picture of a thing around its foot: nothing farther from a tile can touch it. */
export const thingReach = { side: 190, above: 230, below: 40 };
