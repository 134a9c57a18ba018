import { type MonsterKind, monsters } from '../../data/cast';
import type { ImageSet } from '../kit/image-set';
import {
  type BeastAction,
  type BeastPose,
  computeBeastPose,
  createBoar,
  createDeer,
  createHen,
  createRemains,
  createSnake,
  createSpider,
  createWolf,
  rollPointSideways,
} from './figure/beasts';
import { createBrute, createSkeletonModel } from './figure/humanoid-monsters';
import { createPosedSolids, type PersonModel } from './figure/person';
import type { PersonAction } from './figure/pose';
import { type RenderOptions, renderSolids } from './figure/render';
import { type Solid, transformSolids } from './figure/solid';
import {
  FRAMES_PER_MONSTER_LOOK,
  findFrameContent,
  getFirstMonsterFrame,
  getLoopProgress,
  getMonsterPack,
  getOneShotProgress,
  monsterFrames,
} from './frame-table';
import { createActorPicture, guardModel, PERSON_PIXELS_PER_UNIT } from './people';

interface MonsterModel extends Pick<RenderOptions, 'pixelsPerUnit' | 'shadowRadii'> {
  /** The monster at a moment of an action; `progress` goes from 0 to 1. */
  createSolids(action: BeastAction, progress: number): Solid[];
}

/** How monsters that walk upright move: like people. */
const uprightActions: Record<BeastAction, PersonAction> = {
  stand: 'stand',
  walk: 'walk',
  attack: 'hit',
  struck: 'struck',
  die: 'die',
  remains: 'die',
};

const createHumanoid = (model: PersonModel, pixelsPerUnit = PERSON_PIXELS_PER_UNIT): MonsterModel => ({
  pixelsPerUnit,
  shadowRadii: [18, 8.5],
  createSolids: (action, progress) =>
    createPosedSolids(uprightActions[action], action === 'remains' ? 1 : progress, model),
});

interface BeastSize extends Pick<MonsterModel, 'pixelsPerUnit' | 'shadowRadii'> {
  /** In units of the model. */
  height: number;
}

const createBeast = (
  createStandingBeast: (pose: BeastPose) => Solid[],
  { height, pixelsPerUnit, shadowRadii }: BeastSize,
): MonsterModel => ({
  pixelsPerUnit,
  shadowRadii,
  createSolids: (action, progress) => {
    if (action === 'remains') return createRemains(height);
    const solids = createStandingBeast(computeBeastPose(action, progress));
    if (action !== 'die') return solids;
    // In the last fifth of the action, the beast lies still.
    const fallProgress = Math.min(1, progress * 1.25);
    return transformSolids(solids, (point) => rollPointSideways(point, fallProgress, height));
  },
});

const monsterModels: Record<MonsterKind, MonsterModel> = {
  hen: createBeast(createHen, { height: 18, pixelsPerUnit: 1.05, shadowRadii: [10, 6] }),
  deer: createBeast(createDeer, { height: 30, pixelsPerUnit: 0.82, shadowRadii: [17, 10] }),
  wolf: createBeast(createWolf, { height: 24, pixelsPerUnit: 0.95, shadowRadii: [19, 11] }),
  guard: createHumanoid(guardModel),
  skeleton: createHumanoid(createSkeletonModel(false)),
  brute: createHumanoid(createBrute, 0.92),
  spider: createBeast(createSpider, { height: 10, pixelsPerUnit: 0.95, shadowRadii: [23, 15] }),
  snake: createBeast(createSnake, { height: 6, pixelsPerUnit: 0.95, shadowRadii: [15, 12] }),
  boar: createBeast(createBoar, { height: 20, pixelsPerUnit: 1.05, shadowRadii: [20, 12] }),
  chief: createHumanoid(createSkeletonModel(true), PERSON_PIXELS_PER_UNIT * 1.6),
};

/** How the client's actions are drawn. */
const monsterActions: Record<keyof typeof monsterFrames, BeastAction> = {
  ActStand: 'stand',
  ActWalk: 'walk',
  ActAttack: 'attack',
  ActCritical: 'attack',
  ActAttack2: 'attack',
  ActStruck: 'struck',
  ActDie: 'die',
  ActDeath: 'remains',
};

export const imageSets: readonly ImageSet[] = (Object.keys(monsters) as MonsterKind[]).map((kind) => {
  const { look } = monsters[kind];
  const { createSolids, ...renderOptions } = monsterModels[kind];
  const first = getFirstMonsterFrame(look);
  return {
    folder: `data/${getMonsterPack(look)}`,
    first,
    last: first + FRAMES_PER_MONSTER_LOOK - 1,
    framesPerSheet: FRAMES_PER_MONSTER_LOOK,
    frameCostMs: 2,
    draw: (frame) => {
      const content = findFrameContent(monsterFrames, frame - first);
      if (!content) return undefined;
      const action = monsterActions[content.action];
      const isLoop = action === 'stand' || action === 'walk';
      const progress = isLoop ? getLoopProgress(content) : getOneShotProgress(content);
      return createActorPicture(renderSolids(createSolids(action, progress), { dir: content.dir, ...renderOptions }));
    },
  };
});
