import { createMaterial, scaleBrightness } from '../../sculpt/material';
import type { ModelPart } from '../../sculpt/render';
import { createRoundCone, createTube, type Point } from '../../sculpt/shape';
import type { Outfit } from '../outfits.data';
import { createArmorSuit } from './armour-suit';
import { createFist, createHead, createNeck, createPerson, enlargeHeadParts, type Person } from './body';
import { createCape, createFlaredCloth, createFolds } from './cloth';
import { createGownSuit } from './gown-suit';
import {
  createHairKnot,
  createLongHair,
  createPinnedRing,
  createPonytail,
  createScalpHair,
  createSideLocks,
  silverHair,
} from './hair';
import { FEMALE, JOB, MALE, type Sex, sides } from './hero';
import { createRobeSuit } from './robe-suit';
import {
  type ArmJoints,
  type BodyMeasurements,
  createBoots,
  createSash,
  createTorso,
  type SuitDesign,
  type SuitFactory,
} from './suit';
import { createTunicSuit } from './tunic-suit';

/** The paper doll and its clothes and hair: it stands upright, its arms hang down. */

/** `inset` centimetres are taken off the shoulders and the waist, for what is worn under a suit. */
const getMeasurements = (sex: Sex, inset = 0): BodyMeasurements => ({
  sex,
  shoulderHalfWidth: (sex === FEMALE ? 16 : 20) - inset,
  waistHalfWidth: (sex === FEMALE ? 11.2 : 14.4) - inset,
  footOffset: 11.5,
});

/** Men and women have their hands at the same place, so that one picture of a weapon fits both. */
export const getHandPosition = (side: -1 | 1): Point => [side * 35, 92, 11];
const getArmJoints = (sex: Sex, side: -1 | 1): ArmJoints => [
  [side * getMeasurements(sex).shoulderHalfWidth, 144, -1],
  [side * (sex === FEMALE ? 27 : 30), 119, -1],
  [side * 34, 99, 7.4],
];
export const createDollHand = (side: -1 | 1, person: Person): ModelPart =>
  createFist(getHandPosition(side), [0.1, 0.2, 1], getArmJoints(person.sex, side)[2], person);

const dollPeople = [createPerson(JOB.taoist, MALE), createPerson(JOB.taoist, FEMALE)] as const;
const linen = { main: createMaterial('#c4b596'), border: createMaterial('#8a7350'), belt: createMaterial('#6b3a2a') };

/** Head, hands and underclothes. */
export const createDollBody = (sex: Sex): ModelPart[] => {
  const person = dollPeople[sex];
  const measurements = getMeasurements(sex, 1);
  return [
    ...enlargeHeadParts([createHead(person), createScalpHair('sweptBack')]),
    createNeck(person),
    ...sides.flatMap((side): ModelPart[] => {
      const [shoulder, elbow, wrist] = getArmJoints(sex, side);
      return [
        {
          blendRadius: 2,
          material: person.skin,
          shapes: createTube(
            [...shoulder, sex === FEMALE ? 4 : 5],
            [...elbow, sex === FEMALE ? 3.4 : 4.4],
            [...wrist, sex === FEMALE ? 2.6 : 3.2],
          ),
        },
        {
          blendRadius: 3,
          material: linen.main,
          shapes: createTube([...shoulder, sex === FEMALE ? 4.8 : 6], [...elbow, sex === FEMALE ? 4.2 : 5]),
        },
        createDollHand(side, person),
        {
          blendRadius: 3,
          material: (_x, y) => (y < 19 ? linen.border : linen.main),
          shapes: createTube([side * 8, 94, 0, 8], [side * 9.6, 52, 2, 5.8], [side * 11.5, 14, -1, 4]),
        },
      ];
    }),
    ...createBoots(measurements, linen.border),
    {
      blendRadius: 6,
      material: (x, y, z) => {
        const necklineHalfWidth = Math.max(0, (y - 118) * 0.24);
        const isOnCollar = z > 0 && Math.abs(Math.abs(x) - necklineHalfWidth) < 1.4;
        return isOnCollar ? linen.border : linen.main;
      },
      shapes: createTorso(measurements),
    },
    {
      material: (_x, y) => (y < 76 ? linen.border : linen.main),
      shapes: [
        createFlaredCloth({
          top: 109,
          bottom: 72,
          topRadii: [measurements.waistHalfWidth, 9.6],
          bottomRadii: [19, 14.6],
          getFoldDepth: createFolds(8, 1.2, 1),
          halfThickness: 0.7,
        }),
      ],
    },
    createSash(109, 2.6, measurements.waistHalfWidth - 0.6, linen.belt),
  ];
};

const makeOccluder = (part: ModelPart): ModelPart => ({ ...part, isOccluderOnly: true });

const suitFactories: Record<Outfit['cut'], SuitFactory> = {
  tunic: createTunicSuit,
  armour: createArmorSuit,
  robe: createRobeSuit,
  gown: createGownSuit,
};
const createFabric = (color: string, shine = 0) => scaleBrightness(createMaterial(color, shine), 0.8);

/** A dress without the body in it. */
export const createGarment = ({ cut, main, second, trim, cape, ornate = false }: Outfit, sex: Sex): ModelPart[] => {
  const design: SuitDesign = {
    main: createFabric(main, cut === 'armour' ? 0.72 : 0),
    second: createFabric(second),
    trim: createFabric(trim, cut === 'armour' ? 0.85 : 0.35),
    isPlain: !ornate && !cape,
  };
  const suit = suitFactories[cut](design, getMeasurements(sex));
  const person = dollPeople[sex];
  return [
    ...enlargeHeadParts([createHead(person)]).map(makeOccluder),
    makeOccluder(createNeck(person)),
    ...sides.map((side) => makeOccluder(createDollHand(side, person))),
    ...suit.legs,
    ...suit.trunk,
    ...sides.flatMap((side) => suit.createSleeve(getArmJoints(sex, side))),
    ...(cape
      ? [
          {
            material: createFabric(cape),
            shapes: [
              createCape({
                top: 149,
                bottom: 14,
                topHalfWidth: getMeasurements(sex).shoulderHalfWidth,
                bottomHalfWidth: getMeasurements(sex).shoulderHalfWidth + 14,
                distanceBehindBody: 9,
                hemOffsetX: 0,
              }),
            ],
          },
        ]
      : []),
  ];
};

const KNOT_HAIR_STYLE = 0;

/** A whole person in festive dress, because the client hides the doll's body under it. */
export const createDressedPerson = (outfit: Outfit, sex: Sex): ModelPart[] => [
  ...[...createGarment(outfit, sex), ...createHair(KNOT_HAIR_STYLE, sex)].filter(
    ({ isOccluderOnly }) => !isOccluderOnly,
  ),
  ...enlargeHeadParts([createHead(dollPeople[sex])]),
  createNeck(dollPeople[sex]),
  ...sides.map((side) => createDollHand(side, dollPeople[sex])),
];

const brownHair = createMaterial('#3a2018', 0.25);
const plumHair = createMaterial('#352038', 0.25);

/** Hair by the number of its style, as in the world: a knot, a ponytail, the long hair of wizards, and short hair. */
export const createHair = (style: number, sex: Sex): ModelPart[] => {
  const { shoulderHalfWidth } = getMeasurements(sex);
  // The parts of the body that hide long hair behind them.
  const occluders = [
    ...enlargeHeadParts([createHead(dollPeople[sex])]),
    createNeck(dollPeople[sex]),
    { material: linen.main, blendRadius: 6, shapes: createTorso(getMeasurements(sex)) },
    {
      material: linen.main,
      shapes: sides.map((side) => createRoundCone([side * shoulderHalfWidth, 144, -1], 7, [side * 27, 119, -1], 6)),
    },
  ].map(makeOccluder);
  const knotCenter: Point = [0, 183, -3];
  const styles: readonly (readonly [man: readonly ModelPart[], woman: readonly ModelPart[]])[] = [
    [
      [createScalpHair('sweptBack'), createHairKnot(knotCenter, 4), createPinnedRing([0, 181.4, -3], 4.3, 7)],
      [
        createLongHair(46, 5.6),
        createScalpHair('parted'),
        createSideLocks(148),
        createHairKnot(knotCenter, 3.8),
        createPinnedRing([0, 181.2, -3], 4.1, 7),
      ],
    ],
    [
      [createScalpHair('sweptBack', brownHair), createPonytail(30, brownHair), createSideLocks(158, brownHair)],
      [createScalpHair('fringe', brownHair), createPonytail(56, brownHair), createSideLocks(156, brownHair)],
    ],
    [
      [
        createLongHair(30, 5.6, silverHair),
        createScalpHair('sweptBack', silverHair),
        createSideLocks(152, silverHair),
        createHairKnot(knotCenter, 3.6, silverHair),
      ],
      [
        createLongHair(52, 6, plumHair),
        createScalpHair('parted', plumHair),
        createSideLocks(145, plumHair),
        createHairKnot(knotCenter, 4, plumHair),
      ],
    ],
    [[createScalpHair('sweptBack')], [createScalpHair('fringe'), createLongHair(24, 5.6), createSideLocks(154)]],
  ];
  return [...occluders, ...enlargeHeadParts(styles[style]?.[sex] ?? [])];
};
