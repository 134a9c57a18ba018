import { dresses, HAIR_STYLE_COUNT, type NpcKind, npcs, weapons } from '../../data/cast';
import type { ImageSet } from '../kit/image-set';
import { type HeadwearModel, hairStyles, hats } from './figure/headwear';
import { createBareBodyModel, createDressedModel, createPosedSolids, type PersonModel } from './figure/person';
import type { PersonAction } from './figure/pose';
import { type ModelPicture, renderSolids } from './figure/render';
import { createShield, createWeapon, type WeaponKind } from './figure/weapons';
import {
  FRAMES_PER_NPC_LOOK,
  FRAMES_PER_PERSON_LOOK,
  findFrameContent,
  getLoopProgress,
  getOneShotProgress,
  npcFrames,
  personFrames,
} from './frame-table';
import { FEMALE, MALE, type Sex } from './hero/hero';
import { type Outfit, outfits } from './outfits.data';

/** Pixels for a unit of the model, chosen so that people's heads end below the names that the client writes. */
export const PERSON_PIXELS_PER_UNIT = 0.74;
const personShadowRadii = [17, 8] as const;

/** The client draws the pictures of people and monsters this many pixels further to the left and up. */
const clientShift = { left: 25, up: 20 };
/** The client puts an actor at the middle of its cell; the feet stand this many pixels below it. */
const FEET_BELOW_CELL_CENTER = 12;

/** Gives a picture the origin with which the client draws the feet in the right place. */
export const createActorPicture = ({ canvas, foot }: ModelPicture) => ({
  canvas,
  origin: [foot[0] - clientShift.left, foot[1] - clientShift.up - FEET_BELOW_CELL_CENTER] as const,
});
export type ActorPicture = ReturnType<typeof createActorPicture>;

/** How the client's actions are drawn. */
const personActions: Record<keyof typeof personFrames, PersonAction> = {
  ActStand: 'stand',
  ActWalk: 'walk',
  ActRun: 'run',
  ActRushLeft: 'run',
  ActRushRight: 'run',
  ActWarMode: 'hit',
  ActHit: 'hit',
  ActHeavyHit: 'hit',
  ActBigHit: 'sweep',
  ActFireHitReady: 'sweep',
  ActSpell: 'spell',
  ActSitdown: 'kneel',
  ActStruck: 'struck',
  ActDie: 'die',
};
/** These actions stop at their last picture; the others are loops. */
const oneShotActions = new Set<PersonAction>(['hit', 'sweep', 'spell', 'kneel', 'struck', 'die']);

/** What a picture of a person shows. */
export interface PersonMoment {
  action: PersonAction;
  /** How much of the action has passed, from 0 to 1. */
  progress: number;
  /** Eighths of a turn, clockwise; 0 is up the screen. */
  dir: number;
}

const getPersonMoment = (frame: number): PersonMoment | undefined => {
  const content = findFrameContent(personFrames, frame);
  if (!content) return undefined;
  const action = personActions[content.action];
  const progress = oneShotActions.has(action) ? getOneShotProgress(content) : getLoopProgress(content);
  return { action, progress, dir: content.dir };
};

/** All pictures of one look, in one sheet. `render` draws a picture of it. */
export const createLookSet = (
  folder: string,
  look: number,
  render: (moment: PersonMoment) => ActorPicture,
  options?: ImageSet['options'],
): ImageSet => {
  const first = look * FRAMES_PER_PERSON_LOOK;
  return {
    folder,
    first,
    last: first + FRAMES_PER_PERSON_LOOK - 1,
    framesPerSheet: FRAMES_PER_PERSON_LOOK,
    frameCostMs: 1.5,
    ...(options && { options }),
    draw: (frame) => {
      const moment = getPersonMoment(frame - first);
      return moment && render(moment);
    },
  };
};

const getEntries = <K extends string>(numbers: Readonly<Record<K, number>>) => Object.entries(numbers) as [K, number][];

const sexes = [MALE, FEMALE] as const;
export const flatMapSexes = <T>(create: (sex: Sex) => T[]): T[] => sexes.flatMap(create);

/** Each dress, hair style and weapon has two looks: that of a man, then that of a woman. */
export const getLookOfSex = (index: number, sex: Sex) => 2 * index + sex;

const renderDressedPerson = (outfit: Outfit, sex: Sex, { action, progress, dir }: PersonMoment) =>
  createActorPicture(
    renderSolids(createPosedSolids(action, progress, createDressedModel(outfit, sex)), {
      dir,
      pixelsPerUnit: PERSON_PIXELS_PER_UNIT,
      shadowRadii: personShadowRadii,
    }),
  );

/** Draws hair, a hat, a weapon or a shield as a layer of its own, without the parts that the body hides. */
export const renderLayer = (model: PersonModel, sex: Sex, { action, progress, dir }: PersonMoment) =>
  createActorPicture(
    renderSolids(createPosedSolids(action, progress, model), {
      dir,
      pixelsPerUnit: PERSON_PIXELS_PER_UNIT,
      occluders: createPosedSolids(action, progress, createBareBodyModel(sex)),
    }),
  );

const weaponKinds: Record<keyof typeof weapons, WeaponKind> = {
  木剑: 'stick',
  铁剑: 'sword',
  战斧: 'axe',
  赤炎刀: 'broadsword',
  流云剑: 'longsword',
  凝霜杖: 'staff',
};

/** Hats come after the hair styles in the same pack. */
export const FIRST_HAT_LOOK = 6;

const playerSets: readonly ImageSet[] = flatMapSexes((sex) => {
  const createHeadwearSet = (look: number, headwear: HeadwearModel) =>
    createLookSet('data/hair2', look, (moment) => renderLayer((pose) => headwear(pose, sex), sex, moment));
  return [
    ...getEntries(dresses).map(([name, dress]) =>
      createLookSet('data/hum', getLookOfSex(dress, sex), (moment) => renderDressedPerson(outfits[name], sex, moment)),
    ),
    ...hairStyles.slice(0, HAIR_STYLE_COUNT).map((hair, i) => createHeadwearSet(getLookOfSex(i, sex), hair)),
    ...hats.map((hat, i) => createHeadwearSet(FIRST_HAT_LOOK + getLookOfSex(i, sex), hat)),
    ...getEntries(weapons).map(([name, shape]) =>
      createLookSet(
        'data/weapon',
        getLookOfSex(shape, sex),
        (moment) => renderLayer((pose) => createWeapon(weaponKinds[name], pose), sex, moment),
        { rotate: true, format: 3 },
      ),
    ),
  ];
}).concat(createLookSet('data/s-shield', 1, (moment) => renderLayer(createShield, MALE, moment)));

interface Townsperson {
  outfit: Outfit;
  sex: Sex;
  headwear: HeadwearModel;
  weapon?: WeaponKind;
}
const [topknot, ponytail, grayHair] = hairStyles;
const [helmet, pointedHat, crown] = hats;
const bald: HeadwearModel = () => [];

const townspeople: Record<NpcKind, Townsperson> = {
  smith: {
    outfit: { cut: 'tunic', main: '#7a4a2c', second: '#3c3a3e', trim: '#c8a060', boots: '#2c2020' },
    sex: MALE,
    headwear: ponytail ?? bald,
    weapon: 'axe',
  },
  tailor: {
    outfit: { cut: 'gown', main: '#d86a8a', second: '#f6e2c8', trim: '#e8b440', boots: '#7a2c3a' },
    sex: FEMALE,
    headwear: topknot ?? bald,
  },
  apothecary: {
    outfit: { cut: 'gown', main: '#7c9a5a', second: '#e8e0c8', trim: '#a8743c', boots: '#3a2a22' },
    sex: MALE,
    headwear: grayHair ?? bald,
    weapon: 'staff',
  },
  keeper: {
    outfit: { cut: 'robe', main: '#8a5a30', second: '#4a3424', trim: '#e0b04a', boots: '#2c2020' },
    sex: MALE,
    headwear: topknot ?? bald,
  },
  elder: {
    outfit: { cut: 'gown', main: '#8c2a2a', second: '#3a2430', trim: '#f0c050', boots: '#2a1a22', ornate: true },
    sex: MALE,
    headwear: crown ?? bald,
  },
  captain: {
    outfit: { cut: 'armour', main: '#b08a3c', second: '#2c4a7a', trim: '#f0d890', boots: '#3a2a22', cape: '#2c4a7a' },
    sex: MALE,
    headwear: helmet ?? bald,
    weapon: 'broadsword',
  },
  guide: {
    outfit: { cut: 'gown', main: '#3c8a7c', second: '#f2ecd8', trim: '#e8b440', boots: '#3a2a22' },
    sex: FEMALE,
    headwear: ponytail ?? bald,
  },
  coachman: {
    outfit: { cut: 'tunic', main: '#5a6a3a', second: '#7a4a2c', trim: '#d8b060', boots: '#3a281c' },
    sex: MALE,
    headwear: grayHair ?? bald,
    weapon: 'stick',
  },
  trader: {
    outfit: { cut: 'robe', main: '#a04a8a', second: '#2c3a5a', trim: '#f0c050', boots: '#2c2020', ornate: true },
    sex: MALE,
    headwear: pointedHat ?? bald,
  },
  herald: {
    outfit: { cut: 'gown', main: '#e0a030', second: '#8c2420', trim: '#fff0c0', boots: '#5a2a1a', ornate: true },
    sex: FEMALE,
    headwear: topknot ?? bald,
  },
};

const createTownspersonModel =
  ({ outfit, sex, headwear, weapon }: Townsperson): PersonModel =>
  (pose) => [
    ...createDressedModel(outfit, sex)(pose),
    ...headwear(pose, sex),
    ...(weapon ? createWeapon(weapon, pose) : []),
  ];

/** The directions in which NPCs are drawn: towards the viewer, then to the lower right and the lower left. */
const npcDirs = [4, 3, 5];

const npcSets: readonly ImageSet[] = (Object.keys(npcs) as NpcKind[]).map((kind) => {
  const first = npcs[kind].look * FRAMES_PER_NPC_LOOK;
  return {
    folder: 'data/npc',
    first,
    last: first + FRAMES_PER_NPC_LOOK - 1,
    framesPerSheet: FRAMES_PER_NPC_LOOK,
    draw: (frame) => {
      const content = findFrameContent(npcFrames, frame - first);
      if (!content) return undefined;
      const dir = npcDirs[content.dir];
      if (dir === undefined) return undefined;
      const model = createTownspersonModel(townspeople[kind]);
      const solids = createPosedSolids('stand', getLoopProgress(content), model);
      return createActorPicture(
        renderSolids(solids, { dir, pixelsPerUnit: PERSON_PIXELS_PER_UNIT, shadowRadii: personShadowRadii }),
      );
    },
  };
});

export const imageSets: readonly ImageSet[] = [...playerSets, ...npcSets];

/** The town guard looks like a person, but is a monster with the actions of `monsterFrames`. */
export const guardModel = createTownspersonModel({
  outfit: { cut: 'armour', main: '#8c96a8', second: '#6a2420', trim: '#d9a441', boots: '#3a2a22', cape: '#6a2420' },
  sex: MALE,
  headwear: helmet ?? bald,
  weapon: 'broadsword',
});
