import { limb } from '../../sculpt/form';
import { look, shaded } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { egg, materials } from './body';
import { bell, brocade, folds, wideSleeve } from './cloth';
import { sides } from './hero';
import { boots, sash, type Tailor, torso } from './suit';

const { gold, leather } = materials;
const night = look('#123f44');

/** Yin and yang on a disc of radius 1: whether a point lies in the light half. */
const isLight = (x: number, y: number) => {
  const upper = Math.hypot(x, y - 0.5);
  const lower = Math.hypot(x, y + 0.5);
  if (upper < 0.16) return false;
  if (lower < 0.16) return true;
  return upper < 0.5 || (lower >= 0.5 && x < 0);
};

/** A Taoist's light gown with crossed collar, and a long vest of dark cloth over it. */
export const gownSuit: Tailor = ({ main, second, trim, isPlain = false }, build) => {
  const { sex, wide, waist } = build;
  const deep = shaded(second, 0.55);
  const collar = shaded(main, 1.14);
  return {
    legs: [
      ...boots(build, leather),
      {
        look: (_x, y) => (y < 10 ? trim : y < 19 ? second : main),
        forms: [
          bell({
            top: 108,
            bottom: 7,
            from: [waist, 10],
            to: [31, 24],
            fold: folds(10, 2.3, 2),
            sway: [-3, 0],
            hem: (a) => 1.2 * Math.sin(a * 4),
          }),
        ],
      },
      ...(isPlain
        ? []
        : [
            {
              look: (x: number, y: number, z: number) => {
                const angle = Math.abs(Math.atan2(x, z));
                if (angle < 0.5 || y < 36) return angle < 0.43 || y < 32.6 ? trim : second;
                return brocade(Math.atan2(x, z) * 26, y, deep, second, trim);
              },
              forms: [
                bell({
                  top: 109,
                  bottom: 30,
                  from: [waist + 1, 11],
                  to: [30, 23.6],
                  thick: 0.8,
                  fold: folds(10, 2.1, 2),
                  sway: [-3, 0],
                  open: (angle) => 0.38 - Math.abs(angle),
                }),
              ],
            },
          ]),
      // The ends of the sash.
      ...sides.map(
        (s): Piece => ({
          look: (_x, y) => (y < 52 ? trim : second),
          forms: limb([s * 1.4, 108, 12.6, 1.5], [s * 2.6, 84, 18, 1.7], [s * 3.4 - 2, 48, 22.5, 2]),
        }),
      ),
    ],
    trunk: [
      {
        blend: 6,
        look: (x, y, z) => {
          const side = isPlain ? main : deep;
          if (z < 0) return side;
          // One side of the collar lies over the other.
          const down = 151 - y;
          const over = x + 7.5 - down * 0.44;
          const under = 7.5 - x - down * 0.44;
          if (Math.abs(over) < 2.3) return Math.abs(over) < 1.3 ? second : trim;
          if (over > 0 && Math.abs(under) < 2.3) return Math.abs(under) < 1.3 ? second : trim;
          if (over > 0 && under > 0) return y > 128 ? collar : main;
          return Math.abs(x) > wide * 0.62 ? side : main;
        },
        forms: torso(build),
      },
      sash(110, 4, waist - 0.4, (_x, y) => (Math.abs(y - 110) > 3 ? trim : second)),
      {
        look: (x, y) => {
          const px = x / 4.4;
          const py = (y - 110) / 4.4;
          return Math.hypot(px, py) > 0.94 ? gold : isLight(px, py) ? collar : night;
        },
        forms: [egg([0, 110, 11.4], [5.4, 5.4, 1.7])],
      },
    ],
    sleeve: ([shoulder, elbow, wrist]) => [
      wideSleeve({
        shoulder,
        elbow,
        wrist,
        hang: isPlain ? 20 : 32,
        wide: sex ? 4.8 : 5.6,
        border: second,
        lining: shaded(second, 0.66),
        cloth: (_x, _y, _z, end) => (end > -6 ? trim : main),
      }),
    ],
  };
};
