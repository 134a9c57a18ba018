import {
  add,
  ball,
  between,
  bone,
  cross,
  dot,
  type Form,
  type Frame,
  limb,
  normalize,
  type Point,
  placed,
} from '../../sculpt/form';
import { type Look, look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { faceLook, faceOf } from './face';
import { type Sex, sides } from './hero';

export const materials = {
  gold: look('#b87f26', 0.85),
  thread: look('#b5842f', 0.35),
  steel: look('#66758c', 0.75),
  blade: look('#b4c2d2', 0.95),
  leather: look('#33262a', 0.3),
  hair: look('#19141c', 0.18),
} as const;

/** An ellipsoid: `size` is half its width, height and depth; `right` and `up` are its own x and y direction. */
export const egg = (origin: Point, size: Point, right: Point = [1, 0, 0], up: Point = [0, 1, 0]): Form =>
  placed(ball([0, 0, 0], 1), { origin, right, up }, size);

/** A person's sex, face and skin. The sex also decides on the build of the body. */
export const personOf = (job: number, sex: Sex) => {
  const face = faceOf(job, sex);
  return { sex, face, skin: look(face.skin) };
};
export type Person = ReturnType<typeof personOf>;

/** Heads are larger than in life, so that faces can be read. */
export const headSize = 1.24;
/** Where the chin is on a head of life size, and where the chin of the enlarged head belongs. */
const chin: Point = [0, 157, 0];
const lowerChin: Point = [0, 154.8, 0.6];

/** Enlarges the head, hair or hats, which are modelled in life size, and puts them on the neck. */
export const onHead = (pieces: readonly Piece[]): Piece[] => {
  const origin = add(lowerChin, chin, -headSize);
  const size: Point = [headSize, headSize, headSize];
  // Lets a function that was made for life size be asked about points of the enlarged head.
  const enlarged =
    <T>(lifeSize: (x: number, y: number, z: number) => T) =>
    (x: number, y: number, z: number) =>
      lifeSize((x - origin[0]) / headSize, (y - origin[1]) / headSize, (z - origin[2]) / headSize);
  return pieces.map(({ forms, look: surface, relief, depth = 0, blend = 0, ...rest }) => ({
    ...rest,
    forms: forms.map((form) => placed(form, { origin, right: [1, 0, 0], up: [0, 1, 0] }, size)),
    blend: blend * headSize,
    look: typeof surface === 'function' ? enlarged(surface) : surface,
    ...(relief && { relief: enlarged(relief), depth: depth * headSize }),
  }));
};

/** A round head with its face. */
export const head = ({ face, sex }: Person): Piece => ({
  blend: 3.4,
  look: faceLook(face, sex),
  forms: [
    egg([0, 171, -0.8], [8.9, 9.2, 9.4]),
    egg([0, 164.4, 1.1], sex ? [7.9, 7, 7.6] : [8.2, 7.2, 7.6]),
    bone([sex ? -1 : -2.4, 158.9, 4.4], sex ? 2.2 : 2.7, [sex ? 1 : 2.4, 158.9, 4.4], sex ? 2.2 : 2.7),
    bone([0, 165.6, 8.4], 0.4, [0, 163.3, 9.4], sex ? 0.72 : 0.95),
    ...sides.map((s) => egg([s * 8.7, 164.8, -1], [1.2, 2.5, 1.9])),
  ],
});

export const neck = ({ sex, skin }: Person): Piece => ({
  blend: 3,
  look: skin,
  forms: [bone([0, 160, -2], sex ? 3.9 : 5.4, [0, 145, -2], sex ? 4.8 : 7.2)],
});

/** A closed hand around a rod with the direction `rod`; `wrist` is where the hand meets the arm. */
export const fist = (at: Point, rod: Point, wrist: Point, { sex, skin }: Person): Piece => {
  const along = normalize(rod);
  const toWrist = normalize(add(wrist, at, -1));
  const across = normalize(cross(along, toWrist));
  const thick = sex ? 0.85 : 1;
  const place = (back: number, side: number, length: number) =>
    add(add(add(at, toWrist, back), across, side), along, length);
  return {
    blend: 1.1,
    look: skin,
    forms: [
      bone(place(3.4, 0, 1.6), 2.9 * thick, place(3.4, 0, -1.6), 2.9 * thick),
      bone(place(4, 0, 0), 2.6 * thick, wrist, 2.5 * thick),
      ...[-1.5, -0.5, 0.5, 1.5].flatMap((k) =>
        sides.map((s) => bone(place(1.6, s * 2.7, k * 2.1), 1.15 * thick, place(-2, s * 1.9, k * 2.1), 1.1 * thick)),
      ),
    ],
  };
};

/**
 * An open hand: the fingers point along `ahead`, the back of the hand along `back`. `bent` is how far the fingers are
 * bent; less than 0 bends them backwards.
 */
export const palm = (at: Point, ahead: Point, back: Point, { sex, skin }: Person, bent = 0.2): Piece => {
  const forward = normalize(ahead);
  const out = normalize(back);
  const side = cross(forward, out);
  const thick = sex ? 0.82 : 1;
  const place = (length: number, across: number, height = 0) =>
    add(add(add(at, forward, length), side, across), out, height);
  return {
    blend: 1.1,
    look: skin,
    forms: [
      ...[-1.5, -0.5, 0.5, 1.5].flatMap((k) =>
        limb(
          [...place(-3, k * 1.2), 1.5 * thick],
          [...place(1.5, k * 1.9), 1.25 * thick],
          [...place(4.6, k * 2.1, -bent * 3), 1.05 * thick],
          [...place(7 - Math.abs(k - 0.5) * 0.6, k * 2.1, -bent * 8), 0.8 * thick],
        ),
      ),
      ...limb([...place(-2, 2.6), 1.5 * thick], [...place(1.6, 5), 1.2 * thick], [...place(4, 5.6), 0.9 * thick]),
    ],
  };
};

/** A boot with a raised toe. */
export const boot = (ankle: Point, toe: Point, material: Look): Piece => ({
  blend: 3,
  look: (_x, y) => (y < 2.2 ? sole : material),
  forms: [
    bone(add(ankle, [0, 6, 0]), 5.4, add(ankle, [0, -1, 0]), 4.6),
    bone(add(ankle, [0, -3.4, -1]), 4.3, between(ankle, toe, 0.7), 3.9),
    bone(between(ankle, toe, 0.7), 3.8, add(toe, [0, 1, 0]), 2.2),
  ],
});
const sole = look('#d8cdb8');

/** The frame of an item held in a hand at `origin`; the item's own y axis runs along `up`. */
export const held = (origin: Point, up: Point, right: Point = [1, 0, 0]): Frame => ({
  origin,
  right: perpendicular(right, up),
  up,
});

/** `direction` without the part of it that runs along `axis`. */
const perpendicular = (direction: Point, axis: Point): Point => {
  const along = normalize(axis);
  return normalize(add(direction, along, -dot(along, direction)));
};
