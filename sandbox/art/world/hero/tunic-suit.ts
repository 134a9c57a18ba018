import { limb } from '../../sculpt/form';
import { look, shaded } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { egg, materials } from './body';
import { bell, folds } from './cloth';
import { sides } from './hero';
import { boots, sash, type Tailor, torso } from './suit';

const { leather } = materials;

/** A fighter's short coat with crossed collar over wide trousers. */
export const tunicSuit: Tailor = ({ main, second, trim }, build) => {
  const { sex, waist, stance } = build;
  const dark = shaded(main, 0.62);
  return {
    legs: [
      ...boots(build, leather),
      ...sides.map(
        (s): Piece => ({
          blend: 3,
          look: (_x, y) => (y < 26 ? leather : second),
          relief: (x, y) => 0.4 * Math.sin(y * 0.5 + x * 0.3),
          depth: 0.4,
          forms: limb(
            [s * 7.5, 88, 0, 8],
            [s * (stance - 2), 52, 2, 8],
            [s * stance, 27, 0, 7],
            [s * stance, 22, 0, 5.6],
            [s * stance, 12, -1, 5],
          ),
        }),
      ),
      {
        look: (x, y, z) => {
          const angle = Math.atan2(x, z);
          if (y < 60) return trim;
          return y < 63.5 || Math.abs(angle - 0.25) < 0.05 ? dark : main;
        },
        forms: [
          bell({
            top: 108,
            bottom: 58,
            from: [waist, 10],
            to: sex ? [25, 19] : [26, 19.6],
            fold: folds(9, 1.8, 1),
            hem: (a) => Math.sin(a * 4),
          }),
        ],
      },
    ],
    trunk: [
      {
        blend: 6,
        look: (x, y, z) => {
          if (z < 0) return main;
          // One side of the collar lies over the other.
          const down = 151 - y;
          const over = x + 7.5 - down * 0.42;
          const under = 7.5 - x - down * 0.42;
          if (Math.abs(over) < 2.2) return Math.abs(over) < 1.2 ? dark : trim;
          if (over > 0 && Math.abs(under) < 2.2) return Math.abs(under) < 1.2 ? dark : trim;
          return over > 0 && under > 0 ? linen : main;
        },
        forms: torso(build),
      },
      sash(109, 4.4, waist, (_x, y) => (Math.abs(y - 109) > 3.4 ? trim : leather)),
      { look: trim, forms: [egg([0, 109, 12], [3.6, 3.6, 1.4])] },
    ],
    sleeve: ([shoulder, elbow, wrist]) => [
      {
        blend: 3,
        look: main,
        relief: (x, y, z) => 0.4 * Math.sin(y * 0.7 + x * 0.5 + Math.sin(z * 0.4)),
        depth: 0.5,
        forms: limb([...shoulder, sex ? 5.2 : 6.6], [...elbow, sex ? 5 : 6]),
      },
      {
        blend: 2,
        look: (x, y, z) => (Math.sin((y + x * 0.2 + z * 0.2) * 1.5) > 0.86 ? trim : leather),
        forms: limb([...elbow, sex ? 4.6 : 5.5], [...wrist, sex ? 3.3 : 4]),
      },
    ],
  };
};
const linen = look('#d6cab2');
