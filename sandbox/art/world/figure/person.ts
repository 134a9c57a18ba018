import { parseHexColor } from '../../kit/color';
import { FULL_CIRCLE } from '../../kit/paint';
import { addScaled, lerpPoint } from '../../kit/vector';
import { FEMALE, type Sex } from '../hero/hero';
import type { Outfit } from '../outfits.data';
import { computePose, getSideSign, offsetPoint, type PersonAction, type Pose, sides, tipPointBackwards } from './pose';
import {
  createMaterial,
  createRoundCone,
  createSphere,
  type Material,
  type Point,
  type Solid,
  transformSolids,
} from './solid';

/** Each of a man and of a woman. */
const skinMaterials = [createMaterial('#d9a077'), createMaterial('#efc09c')] as const;
const faceMaterials = [createMaterial('#eab48a'), createMaterial('#ffd6b4')] as const;
const eyeMaterial = createMaterial('#1a1018');
const lipMaterial = createMaterial('#d2605a');

/** Gives the solids of a person, or of something that he wears or holds, in a pose. */
export type PersonModel = (pose: Pose) => Solid[];

/** The solids of a model at a moment of an action (`progress` from 0 to 1), laid down while the person is falling. */
export const createPosedSolids = (action: PersonAction, progress: number, model: PersonModel): Solid[] => {
  const pose = computePose(action, progress);
  const solids = model(pose);
  const { fallProgress } = pose;
  return fallProgress > 0 ? transformSolids(solids, (point) => tipPointBackwards(point, fallProgress)) : solids;
};

/** The bare body. Hair and weapons are also drawn against it, to leave out what is behind the body. */
export const createBareBodyModel =
  (sex: Sex): PersonModel =>
  (pose) => {
    const skin = skinMaterials[sex];
    const widthFactor = sex === FEMALE ? 0.86 : 1;
    return [
      createRoundCone(
        skin,
        offsetPoint(pose, pose.chest, -5 * widthFactor, 0, 3),
        5.4,
        offsetPoint(pose, pose.chest, 5 * widthFactor, 0, 3),
        5.4,
      ),
      createRoundCone(skin, pose.chest, 6 * widthFactor, offsetPoint(pose, pose.pelvis, 0, 0, 2), 6.2),
      createRoundCone(skin, pose.neck, 3, offsetPoint(pose, pose.neck, 0, 0, -4), 3.4),
      ...createHead(pose, sex),
      ...sides.flatMap((side) => [
        createRoundCone(skin, pose.hip[side], 5, pose.knee[side], 3.7),
        createRoundCone(skin, pose.knee[side], 3.6, pose.foot[side], 2.8),
        createRoundCone(skin, pose.shoulder[side], 3.6 * widthFactor, pose.elbow[side], 3 * widthFactor),
        createRoundCone(skin, pose.elbow[side], 3 * widthFactor, pose.hand[side], 2.3),
        createSphere(skin, pose.hand[side], 2.8),
      ]),
    ];
  };

/** Skull, ears, nose, eyes and a woman's lips. The eyes are higher than in life, because the camera looks down. */
const createHead = (pose: Pose, sex: Sex): Solid[] => {
  const headPoint = (right: number, forward: number, up: number) => offsetPoint(pose, pose.head, right, forward, up);
  const material = faceMaterials[sex];
  return [
    createRoundCone(material, headPoint(0, 0, 1.4), 7, headPoint(0, 1.8, -2.6), 5.2),
    ...sides.map((side) => createSphere(material, headPoint(getSideSign(side) * 6.8, 0, 0.5), 1.7)),
    createSphere(material, headPoint(0, 7, 0.6), 0.9),
    ...sides.map((side) => createSphere(eyeMaterial, headPoint(getSideSign(side) * 2.8, 6.1, 2.2), 1.15)),
    ...(sex === FEMALE ? [createSphere(lipMaterial, headPoint(0, 6.5, -2), 0.9)] : []),
  ];
};

export const createDressedModel =
  (outfit: Outfit, sex: Sex): PersonModel =>
  (pose) => {
    const materials: ClothesMaterials = {
      main: createMaterial(outfit.main, outfit.cut === 'armour' ? 0.85 : 0),
      second: createMaterial(outfit.second),
      trim: createMaterial(outfit.trim, 0.9),
      boots: createMaterial(outfit.boots, 0.15),
    };
    return [
      ...createHead(pose, sex),
      createRoundCone(skinMaterials[sex], pose.neck, 3, offsetPoint(pose, pose.neck, 0, 0, -4), 3.2),
      ...sides.map((side) => createSphere(skinMaterials[sex], pose.hand[side], 2.8)),
      ...clothesByCut[outfit.cut](pose, materials, sex, outfit.ornate ?? false),
      ...(outfit.cape ? createCape(pose, outfit.cape) : []),
    ];
  };

interface ClothesMaterials {
  main: Material;
  second: Material;
  trim: Material;
  boots: Material;
}
type CreateClothes = (pose: Pose, materials: ClothesMaterials, sex: Sex, isOrnate: boolean) => Solid[];

const createTorso = (pose: Pose, material: Material, sex: Sex): Solid[] => {
  const flattening = { axis: pose.front, factor: 0.78 };
  const halfWidth = sex === FEMALE ? 4.2 : 6;
  return [
    createRoundCone(
      material,
      offsetPoint(pose, pose.chest, -halfWidth, 0, 2.5),
      6.6,
      offsetPoint(pose, pose.chest, halfWidth, 0, 2.5),
      6.6,
      flattening,
    ),
    createRoundCone(
      material,
      pose.chest,
      sex === FEMALE ? 7 : 8.4,
      offsetPoint(pose, pose.pelvis, 0, 0, 3),
      sex === FEMALE ? 5.6 : 7,
      flattening,
    ),
    ...(sex === FEMALE
      ? sides.map((side) => createSphere(material, offsetPoint(pose, pose.chest, getSideSign(side) * 3.2, 4, 1.6), 3.6))
      : []),
  ];
};

const createLegs = (pose: Pose, cloth: Material, boots: Material): Solid[] =>
  sides.flatMap((side) => {
    const { foot, knee, hip } = pose;
    const bootTop = lerpPoint(knee[side], foot[side], 0.25);
    return [
      createRoundCone(cloth, hip[side], 5.6, knee[side], 4.3),
      createRoundCone(cloth, knee[side], 4.2, bootTop, 4),
      createRoundCone(boots, bootTop, 4.3, foot[side], 3.3),
      createRoundCone(
        boots,
        addScaled(foot[side], [0, -0.5, -1.2]),
        3,
        addScaled(foot[side], [getSideSign(side) * 0.8, 5.5, -1.8]),
        2.5,
      ),
    ];
  });

/** Below a long dress only the boots are seen. */
const createBoots = (pose: Pose, boots: Material): Solid[] =>
  sides.flatMap((side) => [
    createRoundCone(boots, lerpPoint(pose.knee[side], pose.foot[side], 0.75), 3.4, pose.foot[side], 3.3),
    createRoundCone(
      boots,
      addScaled(pose.foot[side], [0, -0.5, -1.2]),
      3,
      addScaled(pose.foot[side], [getSideSign(side) * 0.8, 5.5, -1.8]),
      2.5,
    ),
  ]);

const createSleeves = (pose: Pose, upperMaterial: Material, lowerMaterial: Material, radius: number): Solid[] =>
  sides.flatMap((side) => [
    createRoundCone(upperMaterial, pose.shoulder[side], radius, pose.elbow[side], radius * 0.86),
    createRoundCone(
      lowerMaterial,
      pose.elbow[side],
      radius * 0.84,
      lerpPoint(pose.elbow[side], pose.hand[side], 0.82),
      radius * 0.72,
    ),
  ]);

const createBelt = (pose: Pose, strap: Material, buckle: Material, radius = 7): Solid[] => [
  createRoundCone(
    strap,
    offsetPoint(pose, pose.pelvis, -2, 0, 4),
    radius,
    offsetPoint(pose, pose.pelvis, 2, 0, 4),
    radius,
    {
      axis: pose.up,
      factor: 0.3,
    },
  ),
  createSphere(buckle, offsetPoint(pose, pose.pelvis, 0, radius - 0.6, 4), 2.3),
];

/** Cloth around the legs: strips that follow the nearer knee, so that it swings with the steps. */
const createSkirt = (
  pose: Pose,
  stripMaterials: readonly Material[],
  length: number,
  hemRadius: number,
  hemMaterial?: Material,
): Solid[] => {
  const stripCount = 14;
  const { pelvis, windOffset } = pose;
  const hemHeight = Math.max(4, pelvis[2] - length);
  const strips = Array.from({ length: stripCount }, (_, i): { top: Point; bottom: Point } => {
    const angle = (i / stripCount) * FULL_CIRCLE;
    const right = Math.sin(angle);
    const forward = Math.cos(angle);
    const knee = pose.knee[right > 0 ? 1 : 0];
    const isBetweenKnees = Math.abs(right) < 0.2;
    const kneeForward = knee[1] - pelvis[1];
    const kneePush = (kneeForward - 3) * (isBetweenKnees ? 0.5 : 0.75);
    const windPush = windOffset * (forward < 0 ? 0.9 : 0.35);
    return {
      top: addScaled(pelvis, [right * 4.4, forward * 2.8, 3]),
      bottom: [
        pelvis[0] + right * hemRadius,
        pelvis[1] + forward * hemRadius * 0.72 + kneePush - windPush,
        hemHeight + (i % 2) * 0.8,
      ],
    };
  });
  return strips.flatMap(({ top, bottom }, i) => {
    const strip = createRoundCone(stripMaterials[i % stripMaterials.length] ?? fallbackMaterial, top, 3.8, bottom, 3.8);
    if (!hemMaterial) return [strip];
    const nextBottom = strips[(i + 1) % stripCount]?.bottom ?? bottom;
    const hem = createRoundCone(
      hemMaterial,
      addScaled(bottom, [0, 0, 0.4]),
      3.6,
      addScaled(nextBottom, [0, 0, 0.4]),
      3.6,
      { axis: [0, 0, 1], factor: 0.42 },
    );
    return [strip, hem];
  });
};
const fallbackMaterial = createMaterial('#808080');

const createCape = (pose: Pose, color: string): Solid[] => {
  const stripMaterials = [createMaterial(color), createMaterial(darkenColor(color))];
  return [-3, -2, -1, 0, 1, 2, 3].map((right, i) => {
    const top = offsetPoint(pose, pose.chest, right * 2.9, -6.2 + Math.abs(right) * 0.5, 6);
    const bottom: Point = [
      pose.pelvis[0] + right * 4,
      pose.pelvis[1] - 9 - pose.windOffset * 1.5 + Math.abs(right) * 0.8 - (i % 2),
      Math.max(4, pose.pelvis[2] - 24 + pose.windOffset * 0.8),
    ];
    return createRoundCone(stripMaterials[i % 2] ?? fallbackMaterial, top, 2.2, bottom, 3);
  });
};

const darkenColor = (color: string) => {
  const channels = parseHexColor(color).map((channel) => Math.round(channel * 0.76));
  return `#${channels.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`;
};

const clothesByCut: Record<Outfit['cut'], CreateClothes> = {
  tunic: (pose, { main, second, trim, boots }, sex) => [
    ...createLegs(pose, second, boots),
    ...createTorso(pose, main, sex),
    ...createSleeves(pose, main, skinMaterials[sex], 3.8),
    ...createSkirt(pose, [main], sex === FEMALE ? 15 : 12, 8.2),
    ...createBelt(pose, boots, trim, sex === FEMALE ? 6.4 : 7.6),
    createRoundCone(trim, offsetPoint(pose, pose.chest, -2.6, 6, 6), 1, offsetPoint(pose, pose.chest, 1.2, 6.6, 0), 1),
    createRoundCone(trim, offsetPoint(pose, pose.chest, 2.6, 6, 6), 1, offsetPoint(pose, pose.chest, 0, 6.6, 1), 1),
  ],
  armour: (pose, { main, second, trim, boots }, sex, isOrnate) => [
    ...createLegs(pose, second, main),
    ...createTorso(pose, main, sex),
    ...createSleeves(pose, second, main, 4),
    ...sides.flatMap((side) => {
      const sign = getSideSign(side);
      const { shoulder, knee } = pose;
      return [
        createRoundCone(
          main,
          offsetPoint(pose, shoulder[side], sign * 0.5, 0, 2.5),
          isOrnate ? 6.4 : 5.6,
          offsetPoint(pose, shoulder[side], sign * 3.6, 0, -1),
          4.6,
        ),
        createRoundCone(
          trim,
          offsetPoint(pose, shoulder[side], sign * 5.4, -2.5, -2.5),
          1.5,
          offsetPoint(pose, shoulder[side], sign * 5.4, 2.5, -2.5),
          1.5,
        ),
        ...(isOrnate
          ? [
              createRoundCone(
                trim,
                offsetPoint(pose, shoulder[side], sign * 3, 0, 6),
                2,
                offsetPoint(pose, shoulder[side], sign * 7, 0, 13),
                0.5,
              ),
            ]
          : []),
        createSphere(trim, addScaled(knee[side], [0, 2.4, 0.5]), 3),
        createRoundCone(
          main,
          addScaled(pose.pelvis, [sign * 5, 2.5, 2]),
          4.4,
          addScaled(lerpPoint(pose.hip[side], knee[side], 0.75), [sign * 2.4, 2, 0]),
          4.6,
        ),
        createRoundCone(
          main,
          addScaled(pose.pelvis, [sign * 4, -3, 2]),
          4.4,
          addScaled(lerpPoint(pose.hip[side], knee[side], 0.7), [sign * 1.8, -3, 0]),
          4.6,
        ),
      ];
    }),
    createRoundCone(
      second,
      addScaled(pose.pelvis, [0, 5, 2]),
      3,
      addScaled(pose.pelvis, [0, 6.5 + pose.windOffset * 0.2, -15]),
      3.6,
    ),
    ...createBelt(pose, boots, trim, sex === FEMALE ? 7 : 8),
    createSphere(trim, offsetPoint(pose, pose.chest, 0, 6.4, 3), 2.8),
    createRoundCone(
      trim,
      offsetPoint(pose, pose.chest, -6, 4.4, 7),
      1.1,
      offsetPoint(pose, pose.chest, 6, 4.4, 7),
      1.1,
    ),
  ],
  robe: (pose, { main, second, trim, boots }, sex, isOrnate) => [
    ...createBoots(pose, boots),
    ...createTorso(pose, main, sex),
    ...createWideSleeves(pose, main, trim, 6),
    ...createSkirt(pose, [main, main, second], 28, 11.5, trim),
    createRoundCone(
      trim,
      addScaled(pose.pelvis, [0, 6, 4]),
      1.8,
      addScaled(pose.pelvis, [0, 9.5 - pose.windOffset * 0.3, -24]),
      2.4,
    ),
    ...createBelt(pose, second, trim, sex === FEMALE ? 6.6 : 7.8),
    ...createMantle(pose, second, trim, isOrnate ? 6 : 4.8),
  ],
  gown: (pose, { main, second, trim, boots }, sex, isOrnate) => [
    ...createBoots(pose, boots),
    ...createTorso(pose, main, sex),
    ...createWideSleeves(pose, main, second, 5.4),
    ...createSkirt(pose, [main, second, main], 25, 10, second),
    ...createBelt(pose, second, trim, sex === FEMALE ? 6.6 : 7.6),
    // Crossed collar and the long ends of the sash.
    createRoundCone(
      second,
      offsetPoint(pose, pose.chest, -5.5, 4.2, 7),
      1.9,
      offsetPoint(pose, pose.chest, 3, 6.6, -4),
      1.8,
    ),
    createRoundCone(
      second,
      offsetPoint(pose, pose.chest, 5.5, 4.2, 7),
      1.9,
      offsetPoint(pose, pose.chest, -1, 6.4, 0),
      1.8,
    ),
    createRoundCone(
      trim,
      addScaled(pose.pelvis, [-1.6, 7, 3]),
      1.6,
      addScaled(pose.pelvis, [-3, 9.5 - pose.windOffset * 0.3, -17]),
      1.7,
    ),
    createRoundCone(
      trim,
      addScaled(pose.pelvis, [1.6, 7, 3]),
      1.6,
      addScaled(pose.pelvis, [2.4, 9.5 - pose.windOffset * 0.3, -13]),
      1.7,
    ),
    ...(isOrnate ? createMantle(pose, second, trim, 5) : []),
  ],
};

const createWideSleeves = (pose: Pose, material: Material, hemMaterial: Material, cuffRadius: number): Solid[] =>
  sides.flatMap((side) => {
    const wrist = lerpPoint(pose.elbow[side], pose.hand[side], 0.78);
    const sleeveEnd = addScaled(wrist, [0, -1.5 - pose.windOffset * 0.2, -4.2]);
    return [
      createRoundCone(material, pose.shoulder[side], 4.6, pose.elbow[side], 4.3),
      createRoundCone(material, pose.elbow[side], 4, wrist, cuffRadius * 0.72),
      createRoundCone(material, pose.elbow[side], 3.4, sleeveEnd, cuffRadius * 0.7),
      createRoundCone(hemMaterial, wrist, cuffRadius * 0.62, sleeveEnd, cuffRadius * 0.6),
    ];
  });

const createMantle = (pose: Pose, material: Material, hemMaterial: Material, radius: number): Solid[] => [
  ...sides.flatMap((side) => [
    createRoundCone(
      material,
      offsetPoint(pose, pose.neck, getSideSign(side) * 2, -1, -3),
      radius * 0.8,
      offsetPoint(pose, pose.shoulder[side], getSideSign(side) * 2.5, 0, 0),
      radius,
    ),
    createRoundCone(
      hemMaterial,
      offsetPoint(pose, pose.shoulder[side], getSideSign(side) * 3.5, -3.5, -3.4),
      1.3,
      offsetPoint(pose, pose.shoulder[side], getSideSign(side) * 3.5, 3.5, -3.4),
      1.3,
    ),
  ]),
  createSphere(hemMaterial, offsetPoint(pose, pose.chest, 0, 6.6, 6), 2.3),
];
