import { add, bone, customForm, type Form, limb, type Point, placed, plate, strand } from '../../sculpt/form';
import { type Look, look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { egg, materials } from './body';
import { sides } from './hero';

/** Strands that run from the crown down and back. */
const strands: NonNullable<Piece['relief']> = (x, y, z) => {
  const angle = Math.atan2(x, y - 166);
  return 0.13 * Math.sin(angle * 22 + Math.sin(z * 0.4) * 1.4) + 0.07 * Math.sin(angle * 47 + z * 0.3);
};

/** Hairlines: the height of the hair's lower edge on the forehead, `x` centimetres from its middle. */
const hairlines = {
  back: (x: number) => 174.6 - (x / 7.6) ** 4 * 5 - Math.max(0, 0.8 - Math.abs(x)),
  parted: (x: number) => 176 - 0.8 * Math.abs(x) ** 1.12 - Math.max(0, Math.abs(x) - 5.6) * 4,
  fringe: (x: number) => 170.9 + 0.7 * Math.abs(Math.sin(x * 1.25 + 0.6)) - Math.max(0, Math.abs(x) - 5.2) * 3.2,
} as const;
type Hairline = keyof typeof hairlines;

/** Hair around the skull. */
export const scalp = (line: Hairline, material: Look = materials.hair): Piece => ({
  blend: 1.4,
  look: material,
  relief: strands,
  depth: 0.2,
  forms: [
    customForm([0, 171, -1], 13, (x, y, z) => {
      const thick = line === 'back' ? 0 : 0.5;
      const cap = (Math.hypot(x / (9.7 + thick), (y - 170.8) / (10.4 + thick), (z + 1) / (10.3 + thick)) - 1) * 10;
      const face = Math.min(hairlines[line](x) - y, 8.2 - Math.abs(x), z - 0.5);
      const belowNape = 160 - y - Math.max(0, -z) * 2;
      return Math.max(cap, face * 0.7, belowNape);
    }),
    egg([0, 164, -5], [8.2, 8, 5.6]),
  ],
});

/** Locks in front of the ears, down to the height `end`. */
export const locks = (end: number, material: Look = materials.hair): Piece => ({
  look: material,
  forms: sides.flatMap((s) =>
    strand(
      [s * 7.8, 174, 3, 1.6],
      [s * 9, 167, 3.6, 1.7],
      [s * 9.3, (167 + end) / 2, 4.8, 1.2],
      [s * 7.6, end, 6.4, 0.1],
    ),
  ),
});

/** Long hair down the back. */
export const longHair = (length: number, wide: number, material: Look = materials.hair): Piece => ({
  look: material,
  relief: (x, y) => 0.3 * Math.sin(x * 1.5 + Math.sin(y * 0.06) * 2) + 0.1 * Math.sin(x * 4.1 + y * 0.05),
  depth: 0.4,
  forms: [-1, -0.4, 0.4, 1].flatMap((k) =>
    strand(
      [k * 5.8, 168, -5, 4],
      [k * wide * 0.95, 154, -9, 4.3],
      [k * wide * 1.15, 168 - length * 0.65, -10, 3.6],
      [k * wide * 0.8 + 1.5, 168 - length + Math.abs(k) * 6, -8.6, 0.4],
    ),
  ),
});

/** A tail that springs from high on the head and swings to one side. */
export const ponytail = (length: number, material: Look = materials.hair): Piece => ({
  look: material,
  relief: (x, y, z) => 0.3 * Math.sin(x * 1.7 + z + Math.sin(y * 0.08) * 2),
  depth: 0.3,
  forms: [-0.5, 0.5].flatMap((k) =>
    strand(
      [k, 181.5, -5, 2],
      [4 + k, 184.6, -10, 2.3],
      [9.5 + k * 2, 177, -12.5, 2.9],
      [12 + k * 4, 182 - length * 0.55, -11, 2.8],
      [9 + k * 5, 182 - length * 0.85, -9, 1.7],
      [12 + k * 8, 182 - length, -8, 0.2],
    ),
  ),
});

export const knot = (at: Point, size: number, material: Look = materials.hair): Piece => ({
  blend: 2,
  look: material,
  relief: (x, y, z) => 0.16 * Math.sin((x - at[0]) * 1.2 + (y - at[1]) * 2.6 + z),
  depth: 0.2,
  forms: [egg(at, [size, size * 0.95, size]), bone(add(at, [0, -size, 0]), size * 0.8, at, size * 0.7)],
});

/** A ring around a knot with a pin through it. `pin` is half the length of the pin. */
export const pinnedRing = (at: Point, wide: number, pin: number, material: Look = materials.gold): Piece => ({
  look: material,
  forms: [ring(at, wide, 1.2), bone(add(at, [-pin, 1.4, 0]), 0.55, add(at, [pin, 1.4, 0]), 0.55)],
});

/** A band around a vertical axis through the point: `wide` is its radius, `tall` half its height. */
export const ring = ([ax, ay, az]: Point, wide: number, tall: number): Form =>
  customForm([ax, ay, az], wide + tall, (x, y, z) => {
    const out = Math.abs(Math.hypot(x - ax, z - az) - wide) - 0.8;
    return Math.max(out, Math.abs(y - ay) - tall);
  });

export const silver = look('#cfcad2', 0.3);

/** A small crown in front of the hair knot, held by a golden pin. */
export const crown = (material: Piece['look'], at: Point): Piece[] => {
  const [, y] = at;
  const outline = [
    [-4.4, 0],
    [4.4, 0],
    [5.6, 6],
    [2.4, 5.4],
    [0, 9.6],
    [-2.4, 5.4],
    [-5.6, 6],
  ] as const;
  const front = placed(plate(outline, 2.4, 0.6), { origin: at, right: [1, 0, 0], up: [0, 1, -0.2] });
  return [
    { look: material, blend: 1, forms: [front] },
    { look: materials.gold, forms: [bone([-8.5, y + 3, -1], 0.55, [8.5, y + 3, -1], 0.55)] },
  ];
};

/** Moustache and beard: `long` is how far it reaches below the chin. A full beard also covers the cheeks. */
export const beard = (long: number, shape: 'full' | 'thin', material: Look = materials.hair): Piece => {
  const isFull = shape === 'full';
  return {
    blend: 1.4,
    look: material,
    relief: (x, y) => 0.12 * Math.sin(x * 2.6 + Math.sin(y * 0.3)),
    depth: 0.15,
    forms: [
      ...(isFull || long > 6
        ? limb(
            [0, 156.4, 7, isFull ? 2.6 : 1.2],
            [0, 155.6 - long * 0.4, 8.2, isFull ? 2.6 : 1.1],
            [0.6, 156 - long, 9.6, 0.3],
          )
        : []),
      ...sides.flatMap((s) => limb([s * 0.7, 161.4, 9, 0.5], [s * 3, 160.6, 8.4, 0.6], [s * 4.4, 158.4, 7.8, 0.2])),
      ...(isFull
        ? sides.flatMap((s) => limb([s * 8.5, 164.5, 1.8, 0.9], [s * 7.4, 158.8, 3.6, 1.6], [s * 3, 156, 6, 2.2]))
        : []),
    ],
  };
};
