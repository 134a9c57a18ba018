import { dresses, HAIR_STYLE_COUNT, type NpcKind, npcs, weapons } from '../../data/cast';
import type { ImageSet } from '../kit/image-set';
import { hairs, hats } from './figure/headwear';
import { bareBody, dressed, posed, type Sex } from './figure/person';
import type { PersonAction } from './figure/pose';
import { type Drawn, render } from './figure/render';
import type { Solid } from './figure/solid';
import { shield, type WeaponKind, weapon } from './figure/weapons';
import { npcFrames, npcStride, personFrames, personStride, pictureAt, timeInLoop, timeUntilEnd } from './frame-table';
import { type Outfit, outfits } from './outfits.data';

/** Pixels for a unit of the model, chosen so that people's heads end below the names that the client writes. */
export const scale = 0.74;
const shadow = [17, 8] as const;

/** Undoes the client's shift of actors' pictures by (-25, 20), and puts the feet 12 pixels below the cell's point. */
export const actorPicture = ({ canvas, foot }: Drawn) => ({
  canvas,
  origin: [foot[0] - 25, foot[1] - 32] as const,
});
export type ActorPicture = ReturnType<typeof actorPicture>;

/** Gives the solids of a person, or of something that he wears or holds, for the places of his joints. */
export type Model = Parameters<typeof posed>[2];

const actions: Record<keyof typeof personFrames, PersonAction> = {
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
const endingActions = new Set<PersonAction>(['hit', 'sweep', 'spell', 'kneel', 'struck', 'die']);

/** What a picture of a person shows. */
export interface Moment {
  action: PersonAction;
  /** How much of the action has passed, from 0 to 1. */
  t: number;
  /** Eighths of a turn, clockwise; 0 is up the screen. */
  dir: number;
}

const momentOf = (frame: number): Moment | undefined => {
  const picture = pictureAt(personFrames, frame);
  if (!picture) return undefined;
  const action = actions[picture.action];
  const t = endingActions.has(action) ? timeUntilEnd(picture) : timeInLoop(picture);
  return { action, t, dir: picture.dir };
};

/** The sheet of one look. In its pack, a new look begins every 600 numbers. */
export const lookSet = (
  folder: string,
  look: number,
  draw: (moment: Moment) => ActorPicture,
  options?: ImageSet['options'],
): ImageSet => {
  const first = look * personStride;
  return {
    folder,
    first,
    last: first + personStride - 1,
    framesPerSheet: personStride,
    frameCost: 1.5,
    ...(options && { options }),
    draw: (frame) => {
      const moment = momentOf(frame - first);
      return moment && draw(moment);
    },
  };
};

const entriesOf = <K extends string>(numbers: Readonly<Record<K, number>>) => Object.entries(numbers) as [K, number][];

const sexes = [0, 1] as const;
export const forBothSexes = <T>(make: (sex: Sex) => T[]): T[] => sexes.flatMap(make);

const body = (outfit: Outfit, sex: Sex) => (moment: Moment) =>
  actorPicture(render(posed(moment.action, moment.t, dressed(outfit, sex)), { dir: moment.dir, scale, shadow }));

/** Hair, a hat, a weapon or a shield as a layer of its own, without the parts that the body hides. */
const layer =
  (sex: Sex, model: Model) =>
  ({ action, t, dir }: Moment) =>
    actorPicture(render(posed(action, t, model), { dir, scale, hiddenBy: posed(action, t, bareBody(sex)) }));

const weaponKinds: Record<keyof typeof weapons, WeaponKind> = {
  木剑: 'stick',
  铁剑: 'sword',
  战斧: 'axe',
  赤炎刀: 'broadsword',
  流云剑: 'longsword',
  凝霜杖: 'staff',
};

/** Hats come after the hair styles in the same pack. */
export const firstHatLook = 6;

const playerSets: readonly ImageSet[] = forBothSexes((sex) => [
  ...entriesOf(dresses).map(([name, dress]) => lookSet('data/hum', 2 * dress + sex, body(outfits[name], sex))),
  ...hairs.slice(0, HAIR_STYLE_COUNT).map((hair, i) =>
    lookSet(
      'data/hair2',
      2 * i + sex,
      layer(sex, (joints) => hair(joints, sex)),
    ),
  ),
  ...hats.map((hat, i) =>
    lookSet(
      'data/hair2',
      firstHatLook + 2 * i + sex,
      layer(sex, (joints) => hat(joints, sex)),
    ),
  ),
  ...entriesOf(weapons).map(([name, shape]) =>
    lookSet(
      'data/weapon',
      2 * shape + sex,
      layer(sex, (joints) => weapon(weaponKinds[name], joints)),
      { rotate: true, format: 3 },
    ),
  ),
]).concat(lookSet('data/s-shield', 1, layer(0, shield)));

interface Townsman {
  outfit: Outfit;
  sex: Sex;
  head: (typeof hairs)[number];
  holds?: WeaponKind;
}
const [topknot, ponytail, grey] = hairs;
const [helmet, pointed, crown] = hats;
const bald: (typeof hairs)[number] = () => [];

const townspeople: Record<NpcKind, Townsman> = {
  smith: {
    outfit: { cut: 'tunic', main: '#7a4a2c', second: '#3c3a3e', trim: '#c8a060', boots: '#2c2020' },
    sex: 0,
    head: ponytail ?? bald,
    holds: 'axe',
  },
  tailor: {
    outfit: { cut: 'gown', main: '#d86a8a', second: '#f6e2c8', trim: '#e8b440', boots: '#7a2c3a' },
    sex: 1,
    head: topknot ?? bald,
  },
  apothecary: {
    outfit: { cut: 'gown', main: '#7c9a5a', second: '#e8e0c8', trim: '#a8743c', boots: '#3a2a22' },
    sex: 0,
    head: grey ?? bald,
    holds: 'staff',
  },
  keeper: {
    outfit: { cut: 'robe', main: '#8a5a30', second: '#4a3424', trim: '#e0b04a', boots: '#2c2020' },
    sex: 0,
    head: topknot ?? bald,
  },
  elder: {
    outfit: { cut: 'gown', main: '#8c2a2a', second: '#3a2430', trim: '#f0c050', boots: '#2a1a22', grand: true },
    sex: 0,
    head: crown ?? bald,
  },
  captain: {
    outfit: { cut: 'armour', main: '#b08a3c', second: '#2c4a7a', trim: '#f0d890', boots: '#3a2a22', cape: '#2c4a7a' },
    sex: 0,
    head: helmet ?? bald,
    holds: 'broadsword',
  },
  guide: {
    outfit: { cut: 'gown', main: '#3c8a7c', second: '#f2ecd8', trim: '#e8b440', boots: '#3a2a22' },
    sex: 1,
    head: ponytail ?? bald,
  },
  coachman: {
    outfit: { cut: 'tunic', main: '#5a6a3a', second: '#7a4a2c', trim: '#d8b060', boots: '#3a281c' },
    sex: 0,
    head: grey ?? bald,
    holds: 'stick',
  },
  trader: {
    outfit: { cut: 'robe', main: '#a04a8a', second: '#2c3a5a', trim: '#f0c050', boots: '#2c2020', grand: true },
    sex: 0,
    head: pointed ?? bald,
  },
  herald: {
    outfit: { cut: 'gown', main: '#e0a030', second: '#8c2420', trim: '#fff0c0', boots: '#5a2a1a', grand: true },
    sex: 1,
    head: topknot ?? bald,
  },
};

const person =
  ({ outfit, sex, head, holds }: Townsman): Model =>
  (joints): Solid[] => [...dressed(outfit, sex)(joints), ...head(joints, sex), ...(holds ? weapon(holds, joints) : [])];

/** Towards the viewer, then to the lower right and the lower left. */
const npcFacing = [4, 3, 5];

const npcSets: readonly ImageSet[] = (Object.keys(npcs) as NpcKind[]).map((kind) => {
  const first = npcs[kind].look * npcStride;
  return {
    folder: 'data/npc',
    first,
    last: first + npcStride - 1,
    framesPerSheet: npcStride,
    draw: (frame) => {
      const picture = pictureAt(npcFrames, frame - first);
      if (!picture) return undefined;
      const dir = npcFacing[picture.dir];
      if (dir === undefined) return undefined;
      const solids = posed('stand', timeInLoop(picture), person(townspeople[kind]));
      return actorPicture(render(solids, { dir, scale, shadow }));
    },
  };
});

export const imageSets: readonly ImageSet[] = [...playerSets, ...npcSets];

/** The town guard looks like a person, but is a monster with the actions of `monsterFrames`. */
export const guard = person({
  outfit: { cut: 'armour', main: '#8c96a8', second: '#6a2420', trim: '#d9a441', boots: '#3a2a22', cape: '#6a2420' },
  sex: 0,
  head: helmet ?? bald,
  holds: 'broadsword',
});
