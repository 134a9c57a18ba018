import { HORSE_NUMBER, WING_NUMBER } from '../../data/cast';
import type { ImageSet } from '../kit/image-set';
import { addScaled } from '../kit/vector';
import { computeBeastPose, createHorse } from './figure/beasts';
import { type HeadwearModel, hairStyles, hats } from './figure/headwear';
import { createBareBodyModel, createDressedModel, createPosedSolids, type PersonModel } from './figure/person';
import { renderSolids } from './figure/render';
import { createMaterial, createRoundCone, type Point, type Solid } from './figure/solid';
import { MALE, type Sex } from './hero/hero';
import { type Outfit, outfits } from './outfits.data';
import {
  type ActorPicture,
  createActorPicture,
  createLookSet,
  FIRST_HAT_LOOK,
  flatMapSexes,
  getLookOfSex,
  PERSON_PIXELS_PER_UNIT,
  type PersonMoment,
  renderLayer,
} from './people';

/** What a picture of a rider or his horse shows. */
interface RideMoment {
  progress: number;
  dir: number;
  horseSolids: Solid[];
  /** The same for all moments that look alike. */
  key: string;
}

/** How long the steps of a running horse are; 1 is a walking horse. */
const GALLOP_STRIDE_LENGTH = 1.7;

/** A rider only moves while he walks, runs or stands; in all other actions he sits still. */
const createRideMoment = ({ action, progress, dir }: PersonMoment): RideMoment => {
  const isTravelling = action === 'walk' || action === 'run';
  const rideProgress = isTravelling || action === 'stand' ? progress : 0;
  const horsePose = computeBeastPose(isTravelling ? 'walk' : 'stand', rideProgress);
  if (action === 'run') horsePose.strideLength = GALLOP_STRIDE_LENGTH;
  return {
    progress: rideProgress,
    dir,
    horseSolids: createHorse(horsePose),
    key: `${isTravelling ? action : 'stand'}${rideProgress}/${dir}`,
  };
};

/** All pictures of one look of riders or horses. Moments that look alike are drawn only once. */
const createRideSet = (folder: string, look: number, render: (moment: RideMoment) => ActorPicture): ImageSet => {
  const pictures = new Map<string, ActorPicture>();
  return createLookSet(folder, look, (personMoment) => {
    const moment = createRideMoment(personMoment);
    const picture = pictures.get(moment.key) ?? render(moment);
    pictures.set(moment.key, picture);
    return picture;
  });
};

/** The client draws the rider over the horse, so his picture leaves out what the horse's neck hides. */
const createRiderSet = (look: number, outfit: Outfit, sex: Sex) =>
  createRideSet('data/l-humhorse', look, ({ progress, dir, horseSolids }) => {
    const solids = createPosedSolids('ride', progress, createDressedModel(outfit, sex));
    return createActorPicture(
      renderSolids(solids, { dir, pixelsPerUnit: PERSON_PIXELS_PER_UNIT, occluders: horseSolids }),
    );
  });

/** Hair or a hat, without the parts that the horse and the rider hide. */
const createRiderHeadwearSet = (look: number, sex: Sex, headwear: HeadwearModel) =>
  createRideSet('data/l-hairhorse', look, ({ progress, dir, horseSolids }) => {
    const solids = createPosedSolids('ride', progress, (pose) => headwear(pose, sex));
    const occluders = [...horseSolids, ...createPosedSolids('ride', progress, createBareBodyModel(sex))];
    return createActorPicture(renderSolids(solids, { dir, pixelsPerUnit: PERSON_PIXELS_PER_UNIT, occluders }));
  });

const featherMaterials = [createMaterial('#fff4c8'), createMaterial('#ffd878'), createMaterial('#ffb648')] as const;
const FEATHERS_PER_WING = 9;

/** Wings of light on a person's back. */
const createWings: PersonModel = ({ chest, front, side, windOffset }) =>
  ([-1, 1] as const).flatMap((sideSign) =>
    Array.from({ length: FEATHERS_PER_WING }, (_, i): Solid => {
      const material = featherMaterials[i % 3] ?? featherMaterials[0];
      const root = addScaled(addScaled(chest, front, -7), side, sideSign * 3);
      // 1 for the uppermost feather, less for each one below it.
      const spread = 1 - i / (FEATHERS_PER_WING + 2);
      const tipFromRoot: Point = [0, -6 - windOffset, 30 * spread - 14 + (i % 2)];
      const tip = addScaled(addScaled(root, side, sideSign * (14 + 26 * spread)), tipFromRoot);
      return createRoundCone(material, root, 2, tip, 2.6, { axis: front, factor: 0.4 });
    }),
  );

export const imageSets: readonly ImageSet[] = [
  ...flatMapSexes((sex) => [
    createRiderSet(getLookOfSex(0, sex), outfits.皮甲, sex),
    createRiderSet(getLookOfSex(1, sex), outfits.重锁铠, sex),
    ...hairStyles.map((hair, i) => createRiderHeadwearSet(getLookOfSex(i, sex), sex, hair)),
    ...hats.map((hat, i) => createRiderHeadwearSet(FIRST_HAT_LOOK + getLookOfSex(i, sex), sex, hat)),
  ]),
  createRideSet('data/l-horse', HORSE_NUMBER - 1, ({ dir, horseSolids }) =>
    createActorPicture(
      renderSolids(horseSolids, { dir, pixelsPerUnit: PERSON_PIXELS_PER_UNIT, shadowRadii: [20, 13] }),
    ),
  ),
  createLookSet('data/humeffect', WING_NUMBER - 1, (moment) => renderLayer(createWings, MALE, moment)),
];
