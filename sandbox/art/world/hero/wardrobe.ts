import { bone, limb, type Point } from '../../sculpt/form';
import { look, shaded } from '../../sculpt/look';
import type { Piece } from '../../sculpt/trace';
import type { Outfit } from '../outfits.data';
import { armourSuit } from './armour-suit';
import { fist, head, neck, onHead, type Person, personOf } from './body';
import { bell, curtain, folds } from './cloth';
import { gownSuit } from './gown-suit';
import { knot, locks, longHair, pinnedRing, ponytail, scalp, silver } from './hair';
import { type Sex, sides } from './hero';
import { robeSuit } from './robe-suit';
import { type Arm, type Build, boots, type Colours, sash, type Tailor, torso } from './suit';
import { tunicSuit } from './tunic-suit';

/** The paper doll and its clothes and hair: it stands upright, its arms hang down. */

const build = (sex: Sex, slimmer = 0): Build => ({
  sex,
  wide: (sex ? 16 : 20) - slimmer,
  waist: (sex ? 11.2 : 14.4) - slimmer,
  stance: 11.5,
});

/** Men and women have their hands at the same place, so that one picture of a weapon fits both. */
export const handAt = (s: -1 | 1): Point => [s * 35, 92, 11];
const arm = (sex: Sex, s: -1 | 1): Arm => [
  [s * build(sex).wide, 144, -1],
  [s * (sex ? 27 : 30), 119, -1],
  [s * 34, 99, 7.4],
];
export const hand = (s: -1 | 1, who: Person): Piece => fist(handAt(s), [0.1, 0.2, 1], arm(who.sex, s)[2], who);

const people = [personOf(2, 0), personOf(2, 1)] as const;
const linen = { main: look('#c4b596'), border: look('#8a7350'), belt: look('#6b3a2a') };

/** Head, hands and underclothes. */
export const body = (sex: Sex): Piece[] => {
  const who = people[sex];
  const slim = build(sex, 1);
  return [
    ...onHead([head(who), scalp('back')]),
    neck(who),
    ...sides.flatMap((s): Piece[] => {
      const [shoulder, elbow, wrist] = arm(sex, s);
      return [
        {
          blend: 2,
          look: who.skin,
          forms: limb([...shoulder, sex ? 4 : 5], [...elbow, sex ? 3.4 : 4.4], [...wrist, sex ? 2.6 : 3.2]),
        },
        { blend: 3, look: linen.main, forms: limb([...shoulder, sex ? 4.8 : 6], [...elbow, sex ? 4.2 : 5]) },
        hand(s, who),
        {
          blend: 3,
          look: (_x, y) => (y < 19 ? linen.border : linen.main),
          forms: limb([s * 8, 94, 0, 8], [s * 9.6, 52, 2, 5.8], [s * 11.5, 14, -1, 4]),
        },
      ];
    }),
    ...boots({ ...slim, stance: 11.5 }, linen.border),
    {
      blend: 6,
      look: (x, y, z) =>
        z > 0 && Math.abs(Math.abs(x) - Math.max(0, (y - 118) * 0.24)) < 1.4 ? linen.border : linen.main,
      forms: torso(slim),
    },
    {
      look: (_x, y) => (y < 76 ? linen.border : linen.main),
      forms: [
        bell({ top: 109, bottom: 72, from: [slim.waist, 9.6], to: [19, 14.6], fold: folds(8, 1.2, 1), thick: 0.7 }),
      ],
    },
    sash(109, 2.6, slim.waist - 0.6, linen.belt),
  ];
};

const unseen = (piece: Piece): Piece => ({ ...piece, isUnseen: true });

const tailors: Record<Outfit['cut'], Tailor> = {
  tunic: tunicSuit,
  armour: armourSuit,
  robe: robeSuit,
  gown: gownSuit,
};
const fabric = (color: string, shine = 0) => shaded(look(color, shine), 0.8);

/** A dress without the body in it. */
export const garment = ({ cut, main, second, trim, cape, grand = false }: Outfit, sex: Sex): Piece[] => {
  const colours: Colours = {
    main: fabric(main, cut === 'armour' ? 0.72 : 0),
    second: fabric(second),
    trim: fabric(trim, cut === 'armour' ? 0.85 : 0.35),
    isPlain: !grand && !cape,
  };
  const suit = tailors[cut](colours, build(sex));
  const who = people[sex];
  return [
    ...onHead([head(who)]).map(unseen),
    unseen(neck(who)),
    ...sides.map((s) => unseen(hand(s, who))),
    ...suit.legs,
    ...suit.trunk,
    ...sides.flatMap((s) => suit.sleeve(arm(sex, s))),
    ...(cape
      ? [
          {
            look: fabric(cape),
            forms: [
              curtain({ top: 149, bottom: 14, from: build(sex).wide, to: build(sex).wide + 14, back: 9, swing: 0 }),
            ],
          },
        ]
      : []),
  ];
};

/** A whole person in festive dress, because the client hides the doll's body under it. */
export const festive = (outfit: Outfit, sex: Sex): Piece[] => [
  ...[...garment(outfit, sex), ...hairOf(0, sex)].filter(({ isUnseen }) => !isUnseen),
  ...onHead([head(people[sex])]),
  neck(people[sex]),
  ...sides.map((s) => hand(s, people[sex])),
];

const brown = look('#3a2018', 0.25);
const plum = look('#352038', 0.25);

/** Hair by the number of its style, as in the world: a knot, a ponytail, the long hair of wizards, and short hair. */
export const hairOf = (style: number, sex: Sex): Piece[] => {
  const { wide } = build(sex);
  // The parts of the body that hide long hair behind them.
  const hidden = [
    ...onHead([head(people[sex])]),
    neck(people[sex]),
    { look: linen.main, blend: 6, forms: torso(build(sex)) },
    { look: linen.main, forms: sides.map((s) => bone([s * wide, 144, -1], 7, [s * 27, 119, -1], 6)) },
  ].map(unseen);
  const top: Point = [0, 183, -3];
  const styles: readonly (readonly [man: readonly Piece[], woman: readonly Piece[]])[] = [
    [
      [scalp('back'), knot(top, 4), pinnedRing([0, 181.4, -3], 4.3, 7)],
      [longHair(46, 5.6), scalp('parted'), locks(148), knot(top, 3.8), pinnedRing([0, 181.2, -3], 4.1, 7)],
    ],
    [
      [scalp('back', brown), ponytail(30, brown), locks(158, brown)],
      [scalp('fringe', brown), ponytail(56, brown), locks(156, brown)],
    ],
    [
      [longHair(30, 5.6, silver), scalp('back', silver), locks(152, silver), knot(top, 3.6, silver)],
      [longHair(52, 6, plum), scalp('parted', plum), locks(145, plum), knot(top, 4, plum)],
    ],
    [[scalp('back')], [scalp('fringe'), longHair(24, 5.6), locks(154)]],
  ];
  return [...hidden, ...onHead(styles[style]?.[sex] ?? [])];
};
