import type { Outfit } from '../outfits.data';
import { fallen, type Joints, joints, offset, type PersonAction, sides, signOf } from './pose';
import { add, ball, between, limb, moved, type Paint, type Point, paint, type Solid } from './solid';

/** 0 a man, 1 a woman. */
export type Sex = 0 | 1;

/** Each of a man and of a woman. */
const skin = [paint('#d9a077'), paint('#efc09c')] as const;
const faceSkin = [paint('#eab48a'), paint('#ffd6b4')] as const;
const eye = paint('#1a1018');
const lips = paint('#d2605a');

/** Builds a person, or something that he wears, around his joints. */
type Figure = (body: Joints) => Solid[];

/** The solids of a person at one moment of an action, laid down while the person is falling. */
export const posed = (action: PersonAction, t: number, figure: Figure): Solid[] => {
  const body = joints(action, t);
  const solids = figure(body);
  return body.fall > 0 ? moved(solids, (point) => fallen(point, body.fall)) : solids;
};

/** The bare body. Hair and weapons are also drawn against it, to leave out what is behind the body. */
export const bareBody =
  (sex: Sex): Figure =>
  (body) => {
    const look = skin[sex];
    const wide = sex ? 0.86 : 1;
    return [
      limb(look, offset(body, body.chest, -5 * wide, 0, 3), 5.4, offset(body, body.chest, 5 * wide, 0, 3), 5.4),
      limb(look, body.chest, 6 * wide, offset(body, body.hips, 0, 0, 2), 6.2),
      limb(look, body.neck, 3, offset(body, body.neck, 0, 0, -4), 3.4),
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

/** The face looks up a little, towards the camera. */
const head =
  (sex: Sex): Figure =>
  (body) => {
    const at = (right: number, forward: number, up: number) => offset(body, body.head, right, forward, up);
    const look = faceSkin[sex];
    return [
      limb(look, at(0, 0, 1.4), 7, at(0, 1.8, -2.6), 5.2),
      ...sides.map((i) => ball(look, at(signOf(i) * 6.8, 0, 0.5), 1.7)),
      ball(look, at(0, 7, 0.6), 0.9),
      ...sides.map((i) => ball(eye, at(signOf(i) * 2.8, 6.1, 2.2), 1.15)),
      ...(sex ? [ball(lips, at(0, 6.5, -2), 0.9)] : []),
    ];
  };

export const dressed =
  (outfit: Outfit, sex: Sex): Figure =>
  (body) => {
    const colours: Colours = {
      main: paint(outfit.main, outfit.cut === 'armour' ? 0.85 : 0),
      second: paint(outfit.second),
      trim: paint(outfit.trim, 0.9),
      boots: paint(outfit.boots, 0.15),
    };
    return [
      ...head(sex)(body),
      limb(skin[sex], body.neck, 3, offset(body, body.neck, 0, 0, -4), 3.2),
      ...sides.map((i) => ball(skin[sex], body.hand[i], 2.8)),
      ...cuts[outfit.cut](body, colours, sex, outfit.grand ?? false),
      ...(outfit.cape ? cape(body, outfit.cape) : []),
    ];
  };

interface Colours {
  main: Paint;
  second: Paint;
  trim: Paint;
  boots: Paint;
}
type Cut = (body: Joints, colours: Colours, sex: Sex, grand: boolean) => Solid[];

const torso = (body: Joints, look: Paint, sex: Sex): Solid[] => {
  const flat = { axis: body.front, by: 0.78 };
  const wide = sex ? 4.2 : 6;
  return [
    limb(look, offset(body, body.chest, -wide, 0, 2.5), 6.6, offset(body, body.chest, wide, 0, 2.5), 6.6, flat),
    limb(look, body.chest, sex ? 7 : 8.4, offset(body, body.hips, 0, 0, 3), sex ? 5.6 : 7, flat),
    ...(sex ? sides.map((i) => ball(look, offset(body, body.chest, signOf(i) * 3.2, 4, 1.6), 3.6)) : []),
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
      limb(boots, add(foot[i], [0, -0.5, -1.2]), 3, add(foot[i], [signOf(i) * 0.8, 5.5, -1.8]), 2.5),
    ];
  });

/** Below a long dress only the boots are seen. */
const feet = (body: Joints, boots: Paint): Solid[] =>
  sides.flatMap((i) => [
    limb(boots, between(body.knee[i], body.foot[i], 0.75), 3.4, body.foot[i], 3.3),
    limb(boots, add(body.foot[i], [0, -0.5, -1.2]), 3, add(body.foot[i], [signOf(i) * 0.8, 5.5, -1.8]), 2.5),
  ]);

const sleeves = (body: Joints, upper: Paint, lower: Paint, thick: number): Solid[] =>
  sides.flatMap((i) => [
    limb(upper, body.shoulder[i], thick, body.elbow[i], thick * 0.86),
    limb(lower, body.elbow[i], thick * 0.84, between(body.elbow[i], body.hand[i], 0.82), thick * 0.72),
  ]);

const belt = (body: Joints, strap: Paint, buckle: Paint, wide = 7): Solid[] => [
  limb(strap, offset(body, body.hips, -2, 0, 4), wide, offset(body, body.hips, 2, 0, 4), wide, {
    axis: body.up,
    by: 0.3,
  }),
  ball(buckle, offset(body, body.hips, 0, wide - 0.6, 4), 2.3),
];

/** Cloth around the legs: strips that follow the nearer knee, so that it swings with the steps. */
const skirt = (body: Joints, cloth: readonly Paint[], length: number, wide: number, hem?: Paint): Solid[] => {
  const count = 14;
  const lowest = Math.max(4, body.hips[2] - length);
  const strips = Array.from({ length: count }, (_, k): { top: Point; bottom: Point } => {
    const angle = (k / count) * 2 * Math.PI;
    const right = Math.sin(angle);
    const forward = Math.cos(angle);
    const knee = body.knee[right > 0 ? 1 : 0];
    const pull = Math.abs(right) < 0.2 ? 0.5 : 0.75;
    const sway = (knee[1] - body.hips[1] - 3) * pull;
    const blown = body.wind * (forward < 0 ? 0.9 : 0.35);
    return {
      top: add(body.hips, [right * 4.4, forward * 2.8, 3]),
      bottom: [
        body.hips[0] + right * wide,
        body.hips[1] + forward * wide * 0.72 + sway - blown,
        lowest + (k % 2) * 0.8,
      ],
    };
  });
  return strips.flatMap(({ top, bottom }, k) => {
    const strip = limb(cloth[k % cloth.length] ?? plain, top, 3.8, bottom, 3.8);
    if (!hem) return [strip];
    const next = strips[(k + 1) % count]?.bottom ?? bottom;
    const flat = { axis: [0, 0, 1], by: 0.42 } as const;
    return [strip, limb(hem, add(bottom, [0, 0, 0.4]), 3.6, add(next, [0, 0, 0.4]), 3.6, flat)];
  });
};
const plain = paint('#808080');

const cape = (body: Joints, color: string): Solid[] => {
  const tones = [paint(color), paint(darker(color))];
  return [-3, -2, -1, 0, 1, 2, 3].map((right, k) => {
    const top = offset(body, body.chest, right * 2.9, -6.2 + Math.abs(right) * 0.5, 6);
    const bottom: Point = [
      body.hips[0] + right * 4,
      body.hips[1] - 9 - body.wind * 1.5 + Math.abs(right) * 0.8 - (k % 2),
      Math.max(4, body.hips[2] - 24 + body.wind * 0.8),
    ];
    return limb(tones[k % 2] ?? plain, top, 2.2, bottom, 3);
  });
};

const darker = (color: string) => {
  const value = Number.parseInt(color.slice(1), 16);
  const channel = (shift: number) => Math.round(((value >> shift) & 255) * 0.76) << shift;
  return `#${(channel(16) | channel(8) | channel(0)).toString(16).padStart(6, '0')}`;
};

const cuts: Record<Outfit['cut'], Cut> = {
  tunic: (body, { main, second, trim, boots }, sex) => [
    ...legs(body, second, boots),
    ...torso(body, main, sex),
    ...sleeves(body, main, sex ? skin[1] : skin[0], 3.8),
    ...skirt(body, [main], sex ? 15 : 12, 8.2),
    ...belt(body, boots, trim, sex ? 6.4 : 7.6),
    limb(trim, offset(body, body.chest, -2.6, 6, 6), 1, offset(body, body.chest, 1.2, 6.6, 0), 1),
    limb(trim, offset(body, body.chest, 2.6, 6, 6), 1, offset(body, body.chest, 0, 6.6, 1), 1),
  ],
  armour: (body, { main, second, trim, boots }, sex, grand) => [
    ...legs(body, second, main),
    ...torso(body, main, sex),
    ...sleeves(body, second, main, 4),
    ...sides.flatMap((i) => {
      const s = signOf(i);
      const { shoulder, knee } = body;
      return [
        limb(
          main,
          offset(body, shoulder[i], s * 0.5, 0, 2.5),
          grand ? 6.4 : 5.6,
          offset(body, shoulder[i], s * 3.6, 0, -1),
          4.6,
        ),
        limb(
          trim,
          offset(body, shoulder[i], s * 5.4, -2.5, -2.5),
          1.5,
          offset(body, shoulder[i], s * 5.4, 2.5, -2.5),
          1.5,
        ),
        ...(grand
          ? [limb(trim, offset(body, shoulder[i], s * 3, 0, 6), 2, offset(body, shoulder[i], s * 7, 0, 13), 0.5)]
          : []),
        ball(trim, add(knee[i], [0, 2.4, 0.5]), 3),
        limb(
          main,
          add(body.hips, [s * 5, 2.5, 2]),
          4.4,
          add(between(body.hip[i], knee[i], 0.75), [s * 2.4, 2, 0]),
          4.6,
        ),
        limb(main, add(body.hips, [s * 4, -3, 2]), 4.4, add(between(body.hip[i], knee[i], 0.7), [s * 1.8, -3, 0]), 4.6),
      ];
    }),
    limb(second, add(body.hips, [0, 5, 2]), 3, add(body.hips, [0, 6.5 + body.wind * 0.2, -15]), 3.6),
    ...belt(body, boots, trim, sex ? 7 : 8),
    ball(trim, offset(body, body.chest, 0, 6.4, 3), 2.8),
    limb(trim, offset(body, body.chest, -6, 4.4, 7), 1.1, offset(body, body.chest, 6, 4.4, 7), 1.1),
  ],
  robe: (body, { main, second, trim, boots }, sex, grand) => [
    ...feet(body, boots),
    ...torso(body, main, sex),
    ...wideSleeves(body, main, trim, 6),
    ...skirt(body, [main, main, second], 28, 11.5, trim),
    limb(trim, add(body.hips, [0, 6, 4]), 1.8, add(body.hips, [0, 9.5 - body.wind * 0.3, -24]), 2.4),
    ...belt(body, second, trim, sex ? 6.6 : 7.8),
    ...mantle(body, second, trim, grand ? 6 : 4.8),
  ],
  gown: (body, { main, second, trim, boots }, sex, grand) => [
    ...feet(body, boots),
    ...torso(body, main, sex),
    ...wideSleeves(body, main, second, 5.4),
    ...skirt(body, [main, second, main], 25, 10, second),
    ...belt(body, second, trim, sex ? 6.6 : 7.6),
    // Crossed collar and the long ends of the sash.
    limb(second, offset(body, body.chest, -5.5, 4.2, 7), 1.9, offset(body, body.chest, 3, 6.6, -4), 1.8),
    limb(second, offset(body, body.chest, 5.5, 4.2, 7), 1.9, offset(body, body.chest, -1, 6.4, 0), 1.8),
    limb(trim, add(body.hips, [-1.6, 7, 3]), 1.6, add(body.hips, [-3, 9.5 - body.wind * 0.3, -17]), 1.7),
    limb(trim, add(body.hips, [1.6, 7, 3]), 1.6, add(body.hips, [2.4, 9.5 - body.wind * 0.3, -13]), 1.7),
    ...(grand ? mantle(body, second, trim, 5) : []),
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
      offset(body, body.neck, signOf(i) * 2, -1, -3),
      thick * 0.8,
      offset(body, body.shoulder[i], signOf(i) * 2.5, 0, 0),
      thick,
    ),
    limb(
      hem,
      offset(body, body.shoulder[i], signOf(i) * 3.5, -3.5, -3.4),
      1.3,
      offset(body, body.shoulder[i], signOf(i) * 3.5, 3.5, -3.4),
      1.3,
    ),
  ]),
  ball(hem, offset(body, body.chest, 0, 6.6, 6), 2.3),
];
