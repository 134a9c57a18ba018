import { add, between, cross, customForm, dot, type Form, normalize, type Point, strand } from '../../sculpt/form';
import type { Look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';

/** Cloth that hangs around the body, in centimetres: an oval that widens from the height `top` down to `bottom`. */
export interface Bell {
  top: number;
  bottom: number;
  /** Half width and half depth at both ends. */
  from: readonly [number, number];
  to: readonly [number, number];
  thick?: number;
  /** Middle of the lower end, for cloth that swings. */
  sway?: readonly [x: number, z: number];
  /** The cloth is open where this is above 0. `angle` is 0 in front; `down` is 0 at the top and 1 at the hem. */
  open?: (angle: number, down: number) => number;
  /** How far the folds stand out. */
  fold?: (angle: number, down: number) => number;
  /** How much the hem rises and falls. */
  hem?: (angle: number) => number;
}

export const bell = ({ top, bottom, from, to, thick = 0.9, sway = [0, 0], open, fold, hem }: Bell): Form => {
  const tall = top - bottom;
  const reach = Math.hypot(tall / 2, Math.max(to[0], from[0]) + Math.hypot(...sway)) + 3;
  return customForm([sway[0] / 2, (top + bottom) / 2, sway[1] / 2], reach, (x, y, z) => {
    const down = Math.min(1.1, Math.max(0, (top - y) / tall));
    const widening = down ** 0.8;
    const halfWidth = from[0] + (to[0] - from[0]) * widening;
    const halfDepth = from[1] + (to[1] - from[1]) * widening;
    const size = Math.min(halfWidth, halfDepth);
    const right = x - sway[0] * down * down;
    const forward = z - sway[1] * down * down;
    const angle = Math.atan2(right, forward);
    const out = (Math.hypot(right / halfWidth, forward / halfDepth) - 1) * size - (fold ? fold(angle, down) : 0);
    const hemHeight = bottom + (hem ? hem(angle) : 0);
    const distance = Math.max(Math.abs(out) - thick, y - top, hemHeight - y);
    const cut = open ? Math.max(distance, open(angle, down) * size) : distance;
    // This is only an estimate. If it were too large, rays would pass through the cloth.
    return cut * 0.72;
  });
};

/** Folds that run down and deepen towards the hem. */
export const folds =
  (count: number, deep: number, turn = 0): NonNullable<Bell['fold']> =>
  (angle, down) =>
    deep *
    (0.1 + down * 0.9) *
    Math.sin(angle * count + turn + Math.sin(angle * 3 + turn) * 1.2 + down * 0.8) *
    (0.7 + 0.3 * Math.sin(angle * 5 + 1));

interface Curtain {
  top: number;
  bottom: number;
  /** Half the width at the top and at the bottom. */
  from: number;
  to: number;
  /** How far behind the body it begins. */
  back: number;
  /** How far to the right its lower end is blown. */
  swing: number;
}

/** Cloth that falls from the shoulders behind the back. */
export const curtain = ({ top, bottom, from, to, back, swing }: Curtain): Form => {
  const tall = top - bottom;
  return customForm([swing / 2, (top + bottom) / 2, -back - 8], Math.hypot(tall / 2, to + swing) + 10, (x, y, z) => {
    const down = Math.min(1.1, Math.max(0, (top - y) / tall));
    const aside = x - swing * down * down;
    const halfWidth = from + (to - from) * down ** 0.8;
    const fold = 2.2 * Math.sin(aside * 0.3 + Math.sin(aside * 0.11) * 1.5 + down) * Math.min(1, 0.2 + down * 1.5);
    const fromCloth = Math.abs(z + back + 12 * down + Math.abs(aside) * 0.05 - fold) - 0.8;
    const hemHeight = bottom + 2.5 * Math.sin(aside * 0.22);
    return Math.max(fromCloth, Math.abs(aside) - halfWidth, y - top, hemHeight - y) * 0.66;
  });
};

interface Sleeve {
  shoulder: Point;
  elbow: Point;
  wrist: Point;
  /** How far it reaches below the wrist. */
  hang: number;
  wide: number;
  /** Look of the cloth at a point; `end` is 0 at the open end of the sleeve and less than 0 before it. */
  cloth: (x: number, y: number, z: number, end: number) => Look;
  border: Look;
  lining: Look;
}

/** A wide sleeve in one piece. Along the forearm it hangs lower and lower, and it is open at the wrist. */
export const wideSleeve = ({ shoulder, elbow, wrist, hang, wide, cloth, border, lining }: Sleeve): Piece => {
  const forearm = add(wrist, elbow, -1);
  const long = Math.hypot(...forearm) + 3;
  const along = normalize(forearm);
  // If the arm hangs down, the cloth hangs on its outer side and reaches lower there.
  const isArmDown = along[1] < -0.75;
  const pull: Point = isArmDown ? [Math.sign(along[0]), 0, -0.2] : [0, -1, 0];
  const deepest = isArmDown ? hang * 0.36 : hang;
  const slant = isArmDown ? 7 : 2.4;
  const down = normalize(add(pull, along, -dot(pull, along)));
  const across = cross(along, down);
  /** How far a point is from the elbow along the forearm, from the sleeve's surface, and from its open end. */
  const distances = (x: number, y: number, z: number) => {
    const place: Point = [x - elbow[0], y - elbow[1], z - elbow[2]];
    const fromElbow = dot(place, along);
    const below = dot(place, down);
    const t = Math.min(1, Math.max(0, fromElbow / long));
    const hanging = Math.min(deepest * t ** 1.35, Math.max(0, below));
    const part = hanging / deepest;
    const radius = wide * (0.94 - 0.28 * part + 0.2 * t);
    return {
      fromElbow,
      out: Math.hypot(dot(place, across), below - hanging) - radius,
      end: fromElbow - long - part * slant,
    };
  };
  const middle = add(add(elbow, along, long / 2), down, deepest / 2);
  return {
    blend: 5,
    relief: (x, y, z) => 0.5 * Math.sin(x * 0.42 + z * 0.3 + y * 0.16 + Math.sin(y * 0.11) * 2),
    depth: 0.6,
    look: (x, y, z) => {
      const { out, end } = distances(x, y, z);
      if (out < -0.5 && end > -8) return lining;
      return end > -4.6 ? border : cloth(x, y, z, end);
    },
    forms: [
      ...strand([...shoulder, wide], [...between(shoulder, elbow, 0.5), wide * 1.02], [...elbow, wide * 1.05]),
      customForm(middle, Math.hypot(long / 2, deepest / 2) + wide * 2, (x, y, z) => {
        const { fromElbow, out, end } = distances(x, y, z);
        const hollow = Math.max(out + 1.1, -7 - end);
        return Math.max(out, end, -fromElbow - wide * 0.5, -hollow) * 0.8;
      }),
    ],
  };
};

/** A woven pattern of flowers in rings, in staggered rows; (u, v) is the point on the cloth in centimetres. */
export const brocade = (u: number, v: number, ground: Look, bright: Look, thread: Look): Look => {
  const flowerWidth = 19;
  const rowHeight = 17;
  const row = Math.floor(v / rowHeight);
  const column = u / flowerWidth + (row & 1) / 2;
  // The point, counted from the middle of its flower.
  const x = (column - Math.floor(column) - 0.5) * flowerWidth;
  const y = v - row * rowHeight - rowHeight / 2;
  const distance = Math.hypot(x, y);
  if (distance > 5.4) return ground;
  const angle = Math.atan2(y, x);
  const isRing = Math.abs(distance - 4.7 - 0.4 * Math.cos(angle * 8)) < 0.42;
  if (distance < 1 || isRing) return thread;
  const isPetal = distance < 1.6 + 2 * Math.abs(Math.cos(angle * 2.5));
  return isPetal ? bright : ground;
};
