import type { Outfit } from '../outfits.data';
import { falling, type Joints, joints, type PersonAction } from './pose';
import { add, ball, between, limb, moved, type Paint, type Point, paint, type Solid } from './solid';

export type Sex = 0 | 1;

const skin = [paint('#d9a077'), paint('#efc09c')] as const;
const faces = [paint('#eab48a'), paint('#ffd6b4')] as const;
const eye = paint('#1a1018');
const lips = paint('#d2605a');

type Make = (body: Joints) => Solid[];

/** The solids of a person at one moment of an action, laid down while the person is falling. */
export const posed = (action: PersonAction, t: number, make: Make): Solid[] => {
  const body = joints(action, t);
  const solids = make(body);
  return body.fall > 0 ? moved(solids, falling(body.fall)) : solids;
};

const sides = [0, 1] as const;
const sign = (i: 0 | 1) => (i ? 1 : -1);

/** A point near a joint, given in the upper body's own directions. */
const near = (body: Joints, from: Point, right: number, forward: number, up: number) =>
  add(add(add(from, body.side, right), body.front, forward), body.up, up);

/** The bare body. Hair and weapons are also drawn against it, to leave out what is behind the body. */
export const bareBody =
  (sex: Sex): Make =>
  (body) => {
    const look = skin[sex];
    const wide = sex ? 0.86 : 1;
    return [
      limb(look, near(body, body.chest, -5 * wide, 0, 3), 5.4, near(body, body.chest, 5 * wide, 0, 3), 5.4),
      limb(look, near(body, body.chest, 0, 0, 0), 6 * wide, near(body, body.hips, 0, 0, 2), 6.2),
      limb(look, body.neck, 3, near(body, body.neck, 0, 0, -4), 3.4),
      ...head(sex)(body),
      ...sides.flatMap((i) => [
        limb(look, body.hip[i], 5, body.knee[i], 3.7),
        limb(look, body.knee[i], 3.6, body.foot[i], 2.8),
        limb(look, body.shoulder[i], 3.6 * wide, body.elbow[i], 3 * wide),
        limb(look, body.elbow[i], 3 * wide, body.hand[i], 2.3),
        ball(look, body.hand[i], 2.8),
      ]),
    ];
  };

/** The face looks up a little, towards the camera. A portrait gets its features painted later. */
const head =
  (sex: Sex, portrait = false): Make =>
  (body) => {
    const at = (r: number, f: number, u: number) => near(body, body.head, r, f, u);
    const look = faces[sex];
    return [
      limb(look, at(0, 0, 1.4), 7, at(0, 1.8, -2.6), 5.2),
      ...sides.map((i) => ball(look, at(sign(i) * 6.8, 0, 0.5), 1.7)),
      ...(portrait ? [] : features(sex, look, at)),
    ];
  };

const features = (sex: Sex, look: Paint, at: (r: number, f: number, u: number) => Point): Solid[] => [
  ball(look, at(0, 7, 0.6), 0.9),
  ...sides.map((i) => ball(eye, at(sign(i) * 2.8, 6.1, 2.2), 1.15)),
  ...(sex ? [ball(lips, at(0, 6.5, -2), 0.9)] : []),
];

export const dressed =
  (outfit: Outfit, sex: Sex, portrait = false): Make =>
  (body) => {
    const look = {
      main: paint(outfit.main, outfit.cut === 'armour' ? 0.85 : 0),
      second: paint(outfit.second),
      trim: paint(outfit.trim, 0.9),
      boots: paint(outfit.boots, 0.15),
    };
    return [
      ...head(sex, portrait)(body),
      limb(skin[sex], body.neck, 3, near(body, body.neck, 0, 0, -4), 3.2),
      ...sides.map((i) => ball(skin[sex], body.hand[i], 2.8)),
      ...cuts[outfit.cut](body, look, sex, outfit.grand ?? false),
      ...(outfit.cape ? cape(body, outfit.cape) : []),
    ];
  };

interface Look {
  main: Paint;
  second: Paint;
  trim: Paint;
  boots: Paint;
}
type CutMaker = (body: Joints, look: Look, sex: Sex, grand: boolean) => Solid[];

const torso = (body: Joints, look: Paint, sex: Sex): Solid[] => {
  const flat = { axis: body.front, by: 0.78 };
  const wide = sex ? 4.2 : 6;
  return [
    limb(look, near(body, body.chest, -wide, 0, 2.5), 6.6, near(body, body.chest, wide, 0, 2.5), 6.6, flat),
    limb(look, near(body, body.chest, 0, 0, 0), sex ? 7 : 8.4, near(body, body.hips, 0, 0, 3), sex ? 5.6 : 7, flat),
    ...(sex ? sides.map((i) => ball(look, near(body, body.chest, sign(i) * 3.2, 4, 1.6), 3.6)) : []),
  ];
};

const legs = (body: Joints, cloth: Paint, boots: Paint): Solid[] =>
  sides.flatMap((i) => {
    const { foot, knee, hip } = body;
    const top = between(knee[i], foot[i], 0.25);
    return [
      limb(cloth, hip[i], 5.6, knee[i], 4.3),
      limb(cloth, knee[i], 4.2, top, 4),
      limb(boots, top, 4.3, foot[i], 3.3),
      limb(boots, add(foot[i], [0, -0.5, -1.2]), 3, add(foot[i], [sign(i) * 0.8, 5.5, -1.8]), 2.5),
    ];
  });

/** Below a long dress only the boots are seen. */
const feet = (body: Joints, boots: Paint): Solid[] =>
  sides.flatMap((i) => [
    limb(boots, between(body.knee[i], body.foot[i], 0.75), 3.4, body.foot[i], 3.3),
    limb(boots, add(body.foot[i], [0, -0.5, -1.2]), 3, add(body.foot[i], [sign(i) * 0.8, 5.5, -1.8]), 2.5),
  ]);

const sleeves = (body: Joints, upper: Paint, lower: Paint, thick: number): Solid[] =>
  sides.flatMap((i) => [
    limb(upper, body.shoulder[i], thick, body.elbow[i], thick * 0.86),
    limb(lower, body.elbow[i], thick * 0.84, between(body.elbow[i], body.hand[i], 0.82), thick * 0.72),
  ]);

const belt = (body: Joints, strap: Paint, buckle: Paint, wide = 7): Solid[] => [
  limb(strap, near(body, body.hips, -2, 0, 4), wide, near(body, body.hips, 2, 0, 4), wide, { axis: body.up, by: 0.3 }),
  ball(buckle, near(body, body.hips, 0, wide - 0.6, 4), 2.3),
];

/** Cloth around the legs: strips that follow the nearer knee, so that it swings with the steps. */
const skirt = (body: Joints, cloth: readonly Paint[], length: number, wide: number, hem?: Paint): Solid[] => {
  const strips = 14;
  const ends = Array.from({ length: strips }, (_, k): readonly [Point, Point] => {
    const angle = (k / strips) * 2 * Math.PI;
    const r = Math.sin(angle);
    const f = Math.cos(angle);
    const knee = body.knee[r > 0 ? 1 : 0];
    const pull = Math.abs(r) < 0.2 ? 0.5 : 0.75;
    const sway = (knee[1] - body.hips[1] - 3) * pull;
    const top = add(body.hips, [r * 4.4, f * 2.8, 3]);
    const low = Math.max(4, body.hips[2] - length);
    const foot: Point = [
      body.hips[0] + r * wide,
      body.hips[1] + f * wide * 0.72 + sway - body.wind * (f < 0 ? 0.9 : 0.35),
      low + (k % 2) * 0.8,
    ];
    return [top, foot];
  });
  return ends.flatMap(([top, foot], k) => {
    const next = ends[(k + 1) % strips]?.[1] ?? foot;
    return [
      limb(cloth[k % cloth.length] ?? plain, top, 3.8, foot, 3.8),
      ...(hem
        ? [limb(hem, add(foot, [0, 0, 0.4]), 3.6, add(next, [0, 0, 0.4]), 3.6, { axis: [0, 0, 1], by: 0.42 })]
        : []),
    ];
  });
};
const plain = paint('#808080');

const cape = (body: Joints, color: string): Solid[] => {
  const tones = [paint(color), paint(shadeOf(color))];
  return Array.from({ length: 7 }, (_, k) => {
    const r = k - 3;
    const top = near(body, body.chest, r * 2.9, -6.2 + Math.abs(r) * 0.5, 6);
    const low: Point = [
      body.hips[0] + r * 4,
      body.hips[1] - 9 - body.wind * 1.5 + Math.abs(r) * 0.8 - (k % 2),
      Math.max(4, body.hips[2] - 24 + body.wind * 0.8),
    ];
    return limb(tones[k % 2] ?? plain, top, 2.2, low, 3);
  });
};

const shadeOf = (color: string) => {
  const value = Number.parseInt(color.slice(1), 16);
  const part = (shift: number) => Math.round(((value >> shift) & 255) * 0.76);
  return `#${((part(16) << 16) | (part(8) << 8) | part(0)).toString(16).padStart(6, '0')}`;
};

const cuts: Record<Outfit['cut'], CutMaker> = {
  tunic: (body, look, sex) => [
    ...legs(body, look.second, look.boots),
    ...torso(body, look.main, sex),
    ...sleeves(body, look.main, sex ? skin[1] : skin[0], 3.8),
    ...skirt(body, [look.main], sex ? 15 : 12, 8.2),
    ...belt(body, look.boots, look.trim, sex ? 6.4 : 7.6),
    limb(look.trim, near(body, body.chest, -2.6, 6, 6), 1, near(body, body.chest, 1.2, 6.6, 0), 1),
    limb(look.trim, near(body, body.chest, 2.6, 6, 6), 1, near(body, body.chest, 0, 6.6, 1), 1),
  ],
  armour: (body, look, sex, grand) => [
    ...legs(body, look.second, look.main),
    ...torso(body, look.main, sex),
    ...sleeves(body, look.second, look.main, 4),
    ...sides.flatMap((i) => {
      const s = sign(i);
      const { shoulder, knee } = body;
      return [
        limb(
          look.main,
          near(body, shoulder[i], s * 0.5, 0, 2.5),
          grand ? 6.4 : 5.6,
          near(body, shoulder[i], s * 3.6, 0, -1),
          4.6,
        ),
        limb(
          look.trim,
          near(body, shoulder[i], s * 5.4, -2.5, -2.5),
          1.5,
          near(body, shoulder[i], s * 5.4, 2.5, -2.5),
          1.5,
        ),
        ...(grand
          ? [limb(look.trim, near(body, shoulder[i], s * 3, 0, 6), 2, near(body, shoulder[i], s * 7, 0, 13), 0.5)]
          : []),
        ball(look.trim, add(knee[i], [0, 2.4, 0.5]), 3),
        limb(
          look.main,
          add(body.hips, [s * 5, 2.5, 2]),
          4.4,
          add(between(body.hip[i], knee[i], 0.75), [s * 2.4, 2, 0]),
          4.6,
        ),
        limb(
          look.main,
          add(body.hips, [s * 4, -3, 2]),
          4.4,
          add(between(body.hip[i], knee[i], 0.7), [s * 1.8, -3, 0]),
          4.6,
        ),
      ];
    }),
    limb(look.second, add(body.hips, [0, 5, 2]), 3, add(body.hips, [0, 6.5 + body.wind * 0.2, -15]), 3.6),
    ...belt(body, look.boots, look.trim, sex ? 7 : 8),
    ball(look.trim, near(body, body.chest, 0, 6.4, 3), 2.8),
    limb(look.trim, near(body, body.chest, -6, 4.4, 7), 1.1, near(body, body.chest, 6, 4.4, 7), 1.1),
  ],
  robe: (body, look, sex, grand) => [
    ...feet(body, look.boots),
    ...torso(body, look.main, sex),
    ...wideSleeves(body, look.main, look.trim, 6),
    ...skirt(body, [look.main, look.main, look.second], 28, 11.5, look.trim),
    limb(look.trim, add(body.hips, [0, 6, 4]), 1.8, add(body.hips, [0, 9.5 - body.wind * 0.3, -24]), 2.4),
    ...belt(body, look.second, look.trim, sex ? 6.6 : 7.8),
    ...mantle(body, look.second, look.trim, grand ? 6 : 4.8),
  ],
  gown: (body, look, sex, grand) => [
    ...feet(body, look.boots),
    ...torso(body, look.main, sex),
    ...wideSleeves(body, look.main, look.second, 5.4),
    ...skirt(body, [look.main, look.second, look.main], 25, 10, look.second),
    ...belt(body, look.second, look.trim, sex ? 6.6 : 7.6),
    // Crossed collar and the long ends of the sash.
    limb(look.second, near(body, body.chest, -5.5, 4.2, 7), 1.9, near(body, body.chest, 3, 6.6, -4), 1.8),
    limb(look.second, near(body, body.chest, 5.5, 4.2, 7), 1.9, near(body, body.chest, -1, 6.4, 0), 1.8),
    limb(look.trim, add(body.hips, [-1.6, 7, 3]), 1.6, add(body.hips, [-3, 9.5 - body.wind * 0.3, -17]), 1.7),
    limb(look.trim, add(body.hips, [1.6, 7, 3]), 1.6, add(body.hips, [2.4, 9.5 - body.wind * 0.3, -13]), 1.7),
    ...(grand ? mantle(body, look.second, look.trim, 5) : []),
  ],
};

const wideSleeves = (body: Joints, cloth: Paint, hem: Paint, cuff: number): Solid[] =>
  sides.flatMap((i) => {
    const wrist = between(body.elbow[i], body.hand[i], 0.78);
    const hang = add(wrist, [0, -1.5 - body.wind * 0.2, -4.2]);
    return [
      limb(cloth, body.shoulder[i], 4.6, body.elbow[i], 4.3),
      limb(cloth, body.elbow[i], 4, wrist, cuff * 0.72),
      limb(cloth, body.elbow[i], 3.4, hang, cuff * 0.7),
      limb(hem, wrist, cuff * 0.62, hang, cuff * 0.6),
    ];
  });

const mantle = (body: Joints, cloth: Paint, hem: Paint, thick: number): Solid[] => [
  ...sides.flatMap((i) => [
    limb(
      cloth,
      near(body, body.neck, sign(i) * 2, -1, -3),
      thick * 0.8,
      near(body, body.shoulder[i], sign(i) * 2.5, 0, 0),
      thick,
    ),
    limb(
      hem,
      near(body, body.shoulder[i], sign(i) * 3.5, -3.5, -3.4),
      1.3,
      near(body, body.shoulder[i], sign(i) * 3.5, 3.5, -3.4),
      1.3,
    ),
  ]),
  ball(hem, near(body, body.chest, 0, 6.6, 6), 2.3),
];
