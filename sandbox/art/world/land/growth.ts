import { seededRandom } from '../../../data/random';
import { draw, paintAndRestore, radialGradient } from '../../kit/paint';
import { ball, bone, type Field, type Form, limb, type Point } from '../../sculpt/form';
import { daylight } from '../../sculpt/light';
import { type Look, look } from '../../sculpt/look';
import { type Piece, trace } from '../../sculpt/trace';
import type { Drawn } from '../figure/render';
import { egg } from '../hero/body';

/** Trees and rocks of the map. A unit of their models is about half a pixel. */

const camera = { scale: 0.52, tilt: 0.5, lighting: daylight };

interface Shadow {
  /** Half its width and height in pixels. */
  wide: number;
  high: number;
}

const drawWithShadow = (pieces: readonly Piece[], { wide, high }: Shadow): Drawn => {
  const { canvas, foot } = trace(pieces, camera);
  const left = Math.max(wide, foot[0]);
  const right = Math.max(wide, canvas.width - foot[0]);
  const below = Math.max(high, canvas.height - foot[1]);
  return {
    foot: [left, foot[1]],
    canvas: draw(left + right, foot[1] + below, (g) => {
      paintAndRestore(g, () => {
        g.translate(left + 3, foot[1]);
        g.scale(1, high / wide);
        g.fillStyle = radialGradient(g, 0, 0, wide, [0.3, 'rgba(14,16,22,.42)'], [1, 'rgba(14,16,22,0)']);
        g.fillRect(-wide, -wide, 2 * wide, 2 * wide);
      });
      g.drawImage(canvas, left - foot[0], 0);
    }),
  };
};

const bark: Piece['look'] = (x, y, z) => (Math.sin(x * 1.1 + Math.sin(y * 0.12) * 2 + z * 0.6) > 0.1 ? brown : umber);
const brown = look('#6e4c32');
const umber = look('#4c3322');

/** Bunches of leaves: lumps of two sizes. */
const leafy =
  (seed: number): Field =>
  (x, y, z) =>
    2.1 * Math.sin(x * 0.3 + seed + Math.sin(z * 0.22) * 1.6) * Math.sin(y * 0.32 + Math.sin(x * 0.2) * 1.7) +
    1.2 * Math.sin(x * 0.66 + Math.sin(y * 0.5) * 2) * Math.sin(y * 0.7 + z * 0.5 + seed) * Math.sin(z * 0.62);

const leaves = (greens: readonly [Look, Look, Look], relief: Field): Piece['look'] => {
  const [dark, middle, light] = greens;
  return (x, y, z) => {
    const height = relief(x, y, z);
    if (height > 1.2) return light;
    return height < -1 ? dark : middle;
  };
};

const crowns = [
  [look('#35591f'), look('#4f7c2c'), look('#68903a')],
  [look('#4b5c1e'), look('#74862c'), look('#87963c')],
  [look('#28522e'), look('#3f7440'), look('#578850')],
] as const;

export const tree = (pick: number) => {
  const random = seededRandom(`crown${pick}`);
  const relief = leafy(pick * 2.1);
  const clumps = Array.from({ length: 17 }, (_, i): Form => {
    const turn = i * 2.4;
    const up = (i + 0.5) / 17;
    const out = Math.sin(Math.PI * (0.2 + up * 0.72)) * 44 * (0.8 + random() * 0.35);
    const at: Point = [Math.cos(turn) * out, 96 + up * 84 + random() * 8, Math.sin(turn) * out * 0.8];
    return ball(at, 23 + random() * 8);
  });
  return drawWithShadow(
    [
      {
        blend: 5,
        look: bark,
        forms: [
          ...limb([0, 0, 0, 13], [3, 34, 0, 9], [1, 80, 0, 8], [4, 120, 0, 5]),
          ...limb([2, 66, 0, 6], [24, 102, 4, 4]),
          ...limb([2, 72, 0, 5], [-24, 104, 2, 4]),
          ...[-1, 1].map((s) => bone([0, 6, 0], 8, [s * 19, 0, 5], 3)),
        ],
      },
      {
        blend: 10,
        look: leaves(crowns[pick % 3] ?? crowns[0], relief),
        relief,
        depth: 4.5,
        forms: [ball([0, 128, 0], 40), ...clumps],
      },
    ],
    { wide: 38, high: 17 },
  );
};

const needles = [look('#173b2a'), look('#265a3c'), look('#3f7d52')] as const;

export const pine = (pick: number) => {
  const tall = 218 + (pick % 3) * 20;
  const relief: Field = (x, y, z) => {
    const turn = Math.atan2(x, z);
    return 2.4 * Math.sin(turn * 11 + y * 0.09 + pick) + 1.2 * Math.sin(turn * 23 - y * 0.3);
  };
  const [dark, middle, light] = needles;
  const tiers = 6;
  const tierHeight = 62;
  return drawWithShadow(
    [
      { blend: 3, look: bark, forms: limb([0, 0, 0, 9], [0, 60, 0, 7]) },
      ...Array.from({ length: tiers }, (_, i): Piece => {
        const part = i / (tiers - 1);
        const foot = 34 + part * (tall - 92);
        const wide = 47 * (1 - part * 0.72);
        return {
          look: (x, y, z) => {
            const height = relief(x, y, z);
            if (height > 1.3) return light;
            return height < -0.9 || y < foot + 4 ? dark : middle;
          },
          relief,
          depth: 3.8,
          forms: [
            {
              middle: [0, foot + 26, 0],
              reach: wide + 34,
              distance: (x, y, z) => {
                const up = (y - foot) / tierHeight;
                const edge = wide * (1 - Math.max(0, up)) ** 0.8 * 1.02;
                const fringe = Math.sin(Math.atan2(x, z) * 7 + i) * 4;
                const outside = Math.hypot(x, z) - edge;
                const below = (foot - y + fringe) * 0.7;
                const above = y - foot - tierHeight;
                return Math.max(outside, below, above) * 0.62;
              },
            },
          ],
        };
      }),
    ],
    { wide: 34, high: 15 },
  );
};

const rocks = [look('#86827c'), look('#6f6a66'), look('#99917f')] as const;
const moss = look('#5f7c36');

export const rock = (pick: number) => {
  const stone = rocks[pick % 3] ?? rocks[0];
  const relief: Field = (x, y, z) =>
    1.5 * Math.sin(x * 0.13 + pick + Math.sin(y * 0.1)) * Math.sin(z * 0.15 + y * 0.12);
  return drawWithShadow(
    [
      {
        blend: 4,
        relief,
        depth: 2.4,
        look: (x, y, z) => (y > 24 && relief(x, y, z) + x * 0.02 < 0 ? moss : stone),
        forms: [
          egg([-10, 12, 0], [27, 24, 20], [1, 0.2, 0.3]),
          egg([16, 9, 4], [22, 17, 17], [1, -0.3, 0.2]),
          egg([2, 22, -8], [17, 19, 14], [1, 0.4, 0]),
          egg([34 - pick * 5, 3, 14], [8, 7, 7]),
          egg([-32, 2, 15], [6, 5, 6]),
        ],
      },
    ],
    { wide: 30, high: 13 },
  );
};
