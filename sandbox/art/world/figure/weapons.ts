import type { Joints } from './pose';
import { add, ball, cross, limb, type Point, paint, type Solid, unit } from './solid';

/** Shapes of weapons. Their numbers for the client are in `data/cast.ts`. */
export type WeaponKind = 'stick' | 'sword' | 'axe' | 'broadsword' | 'longsword' | 'staff';

export const weapon = (kind: WeaponKind, { hand, blade, front, up }: Joints): Solid[] => {
  const grip = hand[1];
  // The edge lies in the plane of the blow.
  const flatSide = unit(cross(blade, Math.abs(blade[2]) > 0.9 ? front : up));
  const edge = unit(cross(flatSide, blade));
  const at: At = (along, across = 0, out = 0) => add(add(add(grip, blade, along), edge, across), flatSide, out);
  const flat = { axis: flatSide, by: 0.35 };
  return forms[kind](at, flat);
};

/** A point of the weapon, counted from the hand: along the blade, towards its edge and out of its flat side. */
type At = (along: number, across?: number, out?: number) => Point;
type Form = (at: At, flat: { axis: Point; by: number }) => Solid[];

const leather = paint('#5a3522');
const gold = paint('#e0b04a', 0.9);
const steel = paint('#c4d0dc', 1);
const bluish = paint('#8fc4e8', 1);
const wood = paint('#a8743c');
const red = paint('#c8322a');

const hilt = (at: At, guard: number): Solid[] => [
  limb(leather, at(-5), 1.2, at(3), 1.2),
  ball(gold, at(-5.6), 1.8),
  limb(gold, at(3.6, -guard), 1.3, at(3.6, guard), 1.3),
];

const forms: Record<WeaponKind, Form> = {
  stick: (at, flat) => [...hilt(at, 3), limb(wood, at(4), 2.2, at(26), 1.6, flat), ball(wood, at(27), 1.2)],
  sword: (at, flat) => [
    ...hilt(at, 4.4),
    limb(steel, at(4), 2.7, at(28), 2, flat),
    limb(steel, at(28), 2, at(33), 0.4, flat),
  ],
  axe: (at, flat) => [
    limb(wood, at(-9), 1.4, at(27), 1.4),
    limb(steel, at(21, 1), 2.4, at(22, 7), 6, flat),
    limb(steel, at(22, -1), 1.8, at(22, -6), 0.8, flat),
    ball(gold, at(28), 1.8),
  ],
  broadsword: (at, flat) => [
    ...hilt(at, 5.4),
    limb(steel, at(4), 3, at(27, 1.4), 4.6, flat),
    limb(steel, at(27, 1.4), 4.6, at(36, -2), 0.5, flat),
    limb(gold, at(6, -2.4), 1, at(26, -3), 0.9),
    limb(red, at(-6), 1.2, at(-11, -3), 1.6),
  ],
  longsword: (at, flat) => [
    ...hilt(at, 3.2),
    limb(bluish, at(4), 1.9, at(33), 1.3, flat),
    limb(bluish, at(33), 1.3, at(38), 0.3, flat),
    limb(red, at(-6), 1, at(-12, 2), 1.5),
  ],
  staff: (at) => [
    limb(wood, at(-22), 1.5, at(24), 1.7),
    limb(gold, at(23), 2.2, at(26), 2.6),
    ball(paint('#57c8f0', 0.9), at(30.5), 3.8),
    limb(gold, at(26, -3), 1, at(33, -4.4), 0.7),
    limb(gold, at(26, 3), 1, at(33, 4.4), 0.7),
  ],
};

/** A round shield on the left forearm. */
export const shield = ({ hand, side, front }: Joints): Solid[] => {
  const up: Point = [0, 0, 1];
  const out = unit(add(add([0, 0, 0], side, -1), front, 0.55));
  const across = unit(cross(out, up));
  const middle = add(hand[0], out, 2.5);
  const studs = Array.from({ length: 8 }, (_, k) => {
    const turn = (k * Math.PI) / 4;
    return add(add(add(middle, across, Math.cos(turn) * 7.6), up, Math.sin(turn) * 7.6), out, 1.2);
  });
  return [
    ball(paint('#8a3a2a'), middle, 9.5, { axis: out, by: 0.2 }),
    ball(gold, add(middle, out, 0.5), 3.4, { axis: out, by: 0.7 }),
    ...studs.map((stud) => ball(gold, stud, 1.3)),
  ];
};
