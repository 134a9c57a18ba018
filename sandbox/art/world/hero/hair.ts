import { add, bone, type Form, field, limb, type Point, placed, plate } from '../../sculpt/form';
import { type Look, look } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import { egg, materials, type Sex, sides } from './body';

/** Strands that run from the parting down and back. */
const strands: NonNullable<Piece['relief']> = (x, y, z) => {
  const angle = Math.atan2(x, y - 166);
  return 0.22 * Math.sin(angle * 34 + Math.sin(z * 0.5) * 1.6) + 0.12 * Math.sin(angle * 61);
};

/** Hair around the skull, combed back. */
export const combed = (sex: Sex, material: Look = materials.hair): Piece => ({
  blend: 2,
  look: material,
  relief: strands,
  depth: 0.2,
  forms: [
    // Cut away where the face is.
    field([0, 172, -1], 12, (x, y, z) => {
      const cap = (Math.hypot(x / 9.3, (y - 171.4) / 10.2, (z + 1.2) / 10.2) - 1) * 9.3;
      const face = Math.hypot(x * (sex ? 1.06 : 1.02), (y - 165) * 0.82, z - 8.5) - 8.6;
      return Math.max(cap, -face, 160 - y - Math.max(0, -z) * 2);
    }),
    egg([0, 164, -5], [8, 8, 5.6]),
  ],
});

/** Locks before the ears, down to a height. */
export const locks = (end: number, material: Look = materials.hair): Piece => ({
  look: material,
  forms: sides.flatMap((s) =>
    limb([s * 8, 173, 2.6, 1.3], [s * 8.7, 167, 3, 1.1], [s * 8.7, (167 + end) / 2, 4, 0.8], [s * 8, end, 5.4, 0.2]),
  ),
});

/** Long hair down the back. */
export const falling = (length: number, wide: number, material: Look = materials.hair): Piece => ({
  blend: 3,
  look: material,
  relief: (x, y) => 0.5 * Math.sin(x * 2.1 + Math.sin(y * 0.05) * 2) + 0.2 * Math.sin(x * 4.7),
  depth: 0.7,
  forms: [-1, -0.5, 0, 0.5, 1].flatMap((k) =>
    limb(
      [k * 5.4, 168, -5, 4],
      [k * wide * 0.8, 150, -10, 3.8],
      [k * wide, 168 - length * 0.6, -11, 3.4],
      [k * wide * 0.9 + 1.5, 168 - length + Math.abs(k) * 6, -10, 0.8],
    ),
  ),
});

export const knot = (at: Point, size: number, material: Look = materials.hair): Piece => ({
  blend: 2,
  look: material,
  relief: (x, y, z) => 0.25 * Math.sin((x - at[0]) * 1.2 + (y - at[1]) * 2.6 + z),
  depth: 0.3,
  forms: [egg(at, [size, size * 0.95, size]), bone(add(at, [0, -size, 0]), size * 0.8, at, size * 0.7)],
});

/** A ring around a knot with a pin through it. */
export const pinned = (at: Point, wide: number, pin: number, material: Look = materials.gold): Piece => ({
  look: material,
  forms: [ring(at, wide, 1.2), bone(add(at, [-pin, 1.4, 0]), 0.55, add(at, [pin, 1.4, 0]), 0.55)],
});

/** A flat band around the point's upright. */
export const ring = ([ax, ay, az]: Point, wide: number, tall: number): Form =>
  field([ax, ay, az], wide + tall, (x, y, z) => {
    const out = Math.abs(Math.hypot(x - ax, z - az) - wide) - 0.8;
    return Math.max(out, Math.abs(y - ay) - tall);
  });

export const silver = look('#cfcad2', 0.3);

/** A small crown before the knot, held by a golden pin. */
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
