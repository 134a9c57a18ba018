import { type Joints, offset, sides, signOf } from './pose';
import { add, ball, between, limb, paint, type Solid, unit } from './solid';
import { weapon } from './weapons';

const dark = paint('#1c1418');
const rust = paint('#8a5a3a', 0.5);

const white = { bone: paint('#e6dcc0'), oldBone: paint('#b8a884'), ember: paint('#ff7a2a') };
/** The chief's bones are red with old blood, and a cold light burns in his skull. */
const bloody = { bone: paint('#c8503c'), oldBone: paint('#8c2c2c'), ember: paint('#8ff0ff') };

/** A fighter of bones; a chief wears a crown, shoulder plates and a torn cape. */
export const bones =
  (chief: boolean) =>
  (body: Joints): Solid[] => {
    const { bone, oldBone, ember } = chief ? bloody : white;
    const skull = (right: number, forward: number, up: number) => offset(body, body.head, right, forward, up);
    return [
      limb(bone, skull(0, -0.6, 2), 6.8, skull(0, 1, -0.5), 5.6),
      limb(bone, skull(-1.6, 3.4, -4.4), 2, skull(1.6, 3.4, -4.4), 2),
      ball(dark, skull(0, 6, -1), 1),
      ...sides.flatMap((i) => {
        const s = signOf(i);
        return [
          ball(dark, skull(s * 2.7, 5, 1.8), 2),
          ball(ember, skull(s * 2.7, 6.5, 1.8), 0.8),
          limb(bone, body.hip[i], 2.5, body.knee[i], 1.7),
          ball(oldBone, body.knee[i], 2.5),
          limb(bone, body.knee[i], 1.7, body.foot[i], 1.6),
          limb(oldBone, add(body.foot[i], [0, 0, -1.6]), 1.9, add(body.foot[i], [s, 6, -2]), 1.7),
          limb(bone, body.shoulder[i], 2.2, body.elbow[i], 1.6),
          ball(oldBone, body.elbow[i], 2.1),
          limb(bone, body.elbow[i], 1.7, body.hand[i], 1.4),
          ball(bone, body.hand[i], 2.4),
        ];
      }),
      limb(oldBone, body.neck, 2, offset(body, body.hips, 0, -1.5, 2), 2.2),
      limb(bone, body.shoulder[0], 1.7, body.shoulder[1], 1.7),
      ...[7, 3.6, 0.2, -3.2].map((u, k) =>
        ball(k % 2 ? oldBone : bone, offset(body, body.chest, 0, 0.6, u), 7.6 - Math.max(0, k - 1) * 0.9, {
          axis: body.up,
          by: 0.2,
        }),
      ),
      limb(bone, offset(body, body.hips, -4, 0, 0.5), 2.8, offset(body, body.hips, 4, 0, 0.5), 2.8),
      limb(rust, offset(body, body.hips, 0, 3, 0), 2.6, add(body.hips, [0, 4.5 + body.wind * 0.2, -13]), 3),
      ...(chief ? regalia(body) : []),
      ...weapon(chief ? 'broadsword' : 'sword', body),
    ];
  };

/** Crown, shoulder plates and cape of the chief. */
const regalia = (body: Joints): Solid[] => {
  const iron = paint('#5c5868', 0.9);
  const gold = paint('#d9a441', 0.9);
  const cloth = [paint('#4a3a9c'), paint('#33286e')];
  return [
    ...[-5, -2.6, 0, 2.6, 5].map((r) =>
      limb(
        gold,
        offset(body, body.head, r, 4 - Math.abs(r) * 0.6, 6),
        1.6,
        offset(body, body.head, r * 1.15, 4 - Math.abs(r) * 0.6, 11),
        0.5,
      ),
    ),
    limb(gold, offset(body, body.head, -5.4, 1.6, 5.6), 1.6, offset(body, body.head, 5.4, 1.6, 5.6), 1.6),
    ...sides.flatMap((i) => {
      const s = signOf(i);
      return [
        ball(iron, offset(body, body.shoulder[i], s * 2, 0, 1.5), 6),
        limb(
          white.bone,
          offset(body, body.shoulder[i], s * 3, 0, 6),
          1.8,
          offset(body, body.shoulder[i], s * 7, 0, 14),
          0.4,
        ),
      ];
    }),
    ...[-2, -1, 0, 1, 2].map((r, k) =>
      limb(
        cloth[k % 2] ?? iron,
        offset(body, body.chest, r * 3.4, -6, 6),
        2.4,
        [body.hips[0] + r * 4.6, body.hips[1] - 9 - body.wind * 1.4, 10 + (k % 2) * 5],
        3,
      ),
    ),
  ];
};

/** A thickset hill giant with tusks and a club. */
export const brute = (body: Joints): Solid[] => {
  const hide = paint('#7d9a54');
  const belly = paint('#a8b878');
  const fur = paint('#6a4424');
  const tusk = paint('#f2e8cc');
  const face = (right: number, forward: number, up: number) => offset(body, body.head, right, forward + 2, up - 3);
  const grip = body.hand[1];
  return [
    limb(hide, offset(body, body.chest, -5.5, 0, 5), 8.5, offset(body, body.chest, 5.5, 0, 5), 8.5),
    limb(hide, offset(body, body.chest, 0, 0, 2), 10.5, offset(body, body.hips, 0, 1, 3), 9.5),
    ball(belly, offset(body, body.hips, 0, 4.6, 6), 8),
    limb(hide, face(0, 0, 1), 6.8, face(0, 2.6, -2.4), 5.8),
    ball(belly, face(0, 6.8, -0.6), 2),
    limb(fur, face(-3, -2, 7), 2, face(0, -6, 6), 3),
    limb(fur, face(3, -2, 7), 2, face(0, -6, 6), 3),
    ...sides.flatMap((i) => {
      const s = signOf(i);
      return [
        ball(dark, face(s * 2.7, 6, 2.2), 1.2),
        limb(tusk, face(s * 2.8, 6.8, -3.6), 1.2, face(s * 3.6, 8, 0), 0.4),
        limb(hide, face(s * 6, 0, 1.5), 2, face(s * 10, -1, 4), 0.8),
        limb(hide, body.hip[i], 6.6, body.knee[i], 5),
        limb(hide, body.knee[i], 5, body.foot[i], 4),
        limb(fur, between(body.knee[i], body.foot[i], 0.5), 5, body.foot[i], 4.6),
        limb(hide, add(body.foot[i], [0, 0, -0.6]), 3.6, add(body.foot[i], [s, 6.5, -1.4]), 3),
        limb(hide, offset(body, body.shoulder[i], s * 2.5, 0, 0), 6.6, offset(body, body.elbow[i], s * 2, 0, 0), 4.8),
        limb(hide, offset(body, body.elbow[i], s * 2, 0, 0), 4.8, body.hand[i], 4),
        ball(hide, body.hand[i], 4.4),
        ball(fur, offset(body, body.shoulder[i], s * 3, -1, 3.5), 6),
      ];
    }),
    ...[-2, -1, 0, 1, 2].flatMap((r) => [
      limb(
        fur,
        offset(body, body.hips, r * 3.4, 5.6 - Math.abs(r), 1),
        3.2,
        add(body.hips, [r * 4.2, 6.5 - Math.abs(r), -11]),
        2.6,
      ),
      limb(
        fur,
        offset(body, body.hips, r * 3.4, -5 + Math.abs(r), 1),
        3.2,
        add(body.hips, [r * 4.2, -6 + Math.abs(r), -11]),
        2.6,
      ),
    ]),
    limb(paint('#8a5c34'), add(grip, body.blade, -6), 2, add(grip, body.blade, 26), 5),
    ...[14, 20, 26].map((along, k) =>
      ball(tusk, add(add(grip, body.blade, along), unit([k % 2 ? 1 : -1, 0.4, 0.6]), 4), 1.5),
    ),
  ];
};
