import { type Look, look, shaded } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { egg, materials } from './body';
import { bell, brocade, folds, wideSleeve } from './cloth';
import { boots, sash, type Tailor, torso } from './suit';

const { gold, leather } = materials;

interface Flames {
  /** Height of the hem. */
  hem: number;
  ground: Look;
  fire: Look;
  edge: Look;
}

/** Cloth with tongues of fire that lick up from the hem, every other one higher. */
const flames = (x: number, y: number, z: number, { hem, ground, fire, edge }: Flames) => {
  const up = (y - hem) / 19;
  if (up < 0.14) return edge;
  const place = Math.atan2(x, z) * 3.5 + 0.2 * Math.sin(up * 6.5);
  const nearestTongue = Math.round(place);
  const tip = nearestTongue % 2 ? 0.72 : 1;
  if (up >= tip) return ground;
  const inside = 0.52 * (1 - up / tip) ** 0.8 - Math.abs(place - nearestTongue);
  if (inside > 0.07) return fire;
  return inside > 0 ? edge : ground;
};

/** Lower at the shoulders than in front. */
const mantleHem = (angle: number) => 5 * Math.cos(angle) ** 2 - 4;

/** A wizard's long robe with a coat of woven flowers over it and a mantle on the shoulders. */
export const robeSuit: Tailor = ({ main, second, trim, isPlain = false }, build) => {
  const { sex, wide, waist } = build;
  const night = shaded(main, 0.76);
  const bright = shaded(main, 1.7);
  const inside = shaded(second, 0.7);
  const plainRobe: Piece['look'] = (_x, y) => (y < 11 ? trim : y < 15 ? second : main);
  const flamingRobe: Piece['look'] = (x, y, z) => flames(x, y, z, { hem: 7, ground: main, fire: second, edge: trim });
  return {
    legs: [
      ...boots(build, leather),
      {
        look: isPlain ? plainRobe : flamingRobe,
        forms: [
          bell({
            top: 108,
            bottom: 7,
            from: [waist, 10],
            to: [33, 25],
            fold: folds(9, 2.4, 0.6),
            sway: [3, 0],
            hem: (a) => 1.4 * Math.sin(a * 4 + 1),
          }),
        ],
      },
      {
        look: (x, y, z) => {
          const angle = Math.abs(Math.atan2(x, z));
          if (angle < 0.42 + (108 - y) * 0.0007 || y < 27) return trim;
          return isPlain ? night : brocade(Math.atan2(x, z) * 26, y, night, bright, trim);
        },
        forms: [
          bell({
            top: 109,
            bottom: 24,
            from: [waist + 1, 11],
            to: [34, 26],
            thick: 0.8,
            fold: folds(9, 2.2, 0.6),
            sway: [3, 0],
            open: (angle, down) => 0.34 + down * 0.06 - Math.abs(angle),
            hem: (a) => 5 * Math.cos(a) + 4,
          }),
        ],
      },
    ],
    trunk: [
      {
        blend: 6,
        look: (x, y, z) => {
          if (z <= 0) return main;
          const neckline = (y - 112) * 0.26;
          const fromCollar = Math.abs(Math.abs(x) - Math.max(0, neckline));
          if (fromCollar < 1.9) return gold;
          return Math.abs(x) < neckline ? second : main;
        },
        forms: torso(build),
      },
      sash(111, 5, waist - 0.4, (_x, y) => (Math.abs(y - 111) > 3.8 ? gold : second)),
      { look: look('#e0473a', 0.8), forms: [egg([0, 111, 11.6], [2.6, 3.2, 1.6])] },
      { look: gold, forms: [egg([0, 111, 11], [4, 4.6, 1.6])] },
      // A mantle over the shoulders, with a golden hem.
      ...(isPlain
        ? []
        : [
            {
              look: (x: number, y: number, z: number) => (y < 140.4 + mantleHem(Math.atan2(x, z)) ? trim : night),
              forms: [bell({ top: 151, bottom: 138, from: [7, 7.5], to: [wide + 5, 13], thick: 0.9, hem: mantleHem })],
            },
          ]),
      {
        look: trim,
        forms: [
          bell({ top: 157, bottom: 149, from: [8.4, 8.4], to: [7, 7.4], thick: 0.7, open: (a) => 0.6 - Math.abs(a) }),
        ],
      },
    ],
    sleeve: ([shoulder, elbow, wrist]) => [
      wideSleeve({
        shoulder,
        elbow,
        wrist,
        hang: isPlain ? 18 : 30,
        wide: sex ? 4.8 : 5.6,
        border: trim,
        lining: inside,
        cloth: (x, y, z, end) => (end > -9 ? second : isPlain ? main : brocade(x + z * 0.6, y, main, bright, trim)),
      }),
    ],
  };
};
