import type { Sex } from './person';
import { type Joints, offset } from './pose';
import { add, ball, limb, paint, type Solid, unit } from './solid';

type Headwear = (body: Joints, sex: Sex) => Solid[];

/** Finds points by their place on the head, counted from its middle. */
const placeOnHead = (body: Joints) => (right: number, forward: number, up: number) =>
  offset(body, body.head, right, forward, up);

/** Cap of hair around the skull; the face stays free. */
const cap = (body: Joints, color: string): Solid[] => {
  const at = placeOnHead(body);
  const hair = paint(color, 0.2);
  return [
    limb(hair, at(0, -2.2, 3), 7.3, at(0, -3, -1.5), 6.3),
    limb(hair, at(-3.8, 2.6, 7), 2.7, at(3.8, 2.6, 7), 2.7),
    limb(hair, at(-6.2, 1, 4.6), 2, at(-6.6, 0.6, -1.5), 1.2),
    limb(hair, at(6.2, 1, 4.6), 2, at(6.6, 0.6, -1.5), 1.2),
  ];
};

const longHair = (body: Joints, color: string, length: number): Solid[] => {
  const at = placeOnHead(body);
  return [-1, 0, 1].map((k) =>
    limb(
      paint(color, 0.2),
      at(k * 3.6, -5, 0),
      4,
      add(at(k * 3.4, -6.5 - body.wind * 0.5, -length), [0, 0, k === 0 ? -2 : 0]),
      2.2,
    ),
  );
};

/** Hair styles in the order of their numbers. */
export const hairs: readonly Headwear[] = [
  (body, sex) => [
    ...cap(body, '#2a2024'),
    ...(sex
      ? longHair(body, '#2a2024', 15)
      : [
          ball(paint('#2a2024', 0.2), placeOnHead(body)(0, -2, 11.5), 3.4),
          ball(paint('#c8322a'), placeOnHead(body)(0, -1.9, 9.6), 3),
        ]),
  ],
  (body, sex) => {
    const at = placeOnHead(body);
    const hair = paint('#4a2c1c', 0.2);
    return sex
      ? [
          ...cap(body, '#4a2c1c'),
          limb(hair, at(0, -4, 9), 3.2, at(2, -9, 9), 3),
          limb(hair, at(2, -9, 9), 3, at(4, -11 - body.wind * 0.4, -4), 3.2),
          limb(hair, at(4, -11 - body.wind * 0.4, -4), 3.2, at(4, -9 - body.wind * 0.8, -18), 1),
        ]
      : [...cap(body, '#4a2c1c'), limb(hair, at(0, -5, 8), 3.4, at(0, -12 - body.wind * 0.5, -6), 1.4)];
  },
  (body, sex) => {
    const at = placeOnHead(body);
    const color = sex ? '#5a3468' : '#d8d2c8';
    return [
      ...cap(body, color),
      ball(paint(color, 0.2), at(0, -1.5, 11.5), 3.6),
      ...longHair(body, color, sex ? 15 : 9),
    ];
  },
];

/** Hats in the order of their numbers: helmet, pointed hat, crown of a Taoist. Hair shows below them. */
export const hats: readonly Headwear[] = [
  (body, sex) => {
    const at = placeOnHead(body);
    const steel = paint('#aab6c2', 1);
    const gold = paint('#d9a441', 0.9);
    const plume = paint('#c8322a');
    return [
      ...(sex ? longHair(body, '#2a2024', 13) : []),
      limb(steel, at(0, -1.4, 4.4), 7.8, at(0, -2.4, -1), 7),
      limb(steel, at(-6.8, 0.6, 2.5), 2.3, at(-6, 2, -4), 1.5),
      limb(steel, at(6.8, 0.6, 2.5), 2.3, at(6, 2, -4), 1.5),
      limb(gold, at(-5.6, 3.6, 6), 1.4, at(0, 6, 7), 1.6),
      limb(gold, at(5.6, 3.6, 6), 1.4, at(0, 6, 7), 1.6),
      limb(gold, at(0, -0.8, 11), 1.8, at(0, -0.8, 14), 1.2),
      limb(plume, at(0, -1, 15), 2.4, at(0, -6 - body.wind * 0.3, 16.5), 3),
      limb(plume, at(0, -6 - body.wind * 0.3, 16.5), 3, at(0, -12 - body.wind * 0.6, 9), 1.4),
    ];
  },
  (body, sex) => {
    const at = placeOnHead(body);
    // The brim is pushed back so that the face shows.
    const tilt = unit(add(body.up, body.front, -0.3));
    const cloth = paint('#37449a');
    const gold = paint('#e0b04a', 0.8);
    const hair = sex ? '#6b3a22' : '#d8d2c8';
    return [
      ...cap(body, hair),
      ...longHair(body, hair, sex ? 14 : 7),
      ball(cloth, at(0, -1.8, 7), 11.6, { axis: tilt, by: 0.14 }),
      ball(gold, at(0, -1.8, 8.2), 8, { axis: tilt, by: 0.24 }),
      limb(cloth, at(0, -2.4, 9), 6.9, at(0, -4.6, 19), 3.2),
      limb(cloth, at(0, -4.6, 19), 3.2, at(1.5, -10 - body.wind * 0.3, 23), 1.2),
    ];
  },
  (body, sex) => {
    const at = placeOnHead(body);
    const jade = paint('#3f9a7c', 0.5);
    const gold = paint('#e0b04a', 0.8);
    return [
      ...cap(body, '#241c22'),
      ...(sex ? longHair(body, '#241c22', 15) : []),
      ball(paint('#241c22', 0.2), at(0, -1.5, 11), 4),
      limb(jade, at(-2, -0.5, 12), 3.4, at(2, -0.5, 12), 3.4),
      limb(jade, at(0, -0.5, 13), 3, at(0, -1.2, 17.5), 1.6),
      limb(gold, at(-8, -1, 12), 0.9, at(8, -1, 12), 0.9),
      ball(gold, at(0, 3, 12), 1.7),
    ];
  },
];
