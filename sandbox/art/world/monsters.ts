import { type MonsterKind, monsters } from '../../data/cast';
import type { ImageSet } from '../kit/image-set';
import {
  type BeastAction,
  boar,
  deer,
  hen,
  type Motion,
  motionOf,
  remains,
  rolledOver,
  snake,
  spider,
  wolf,
} from './figure/beasts';
import { posed } from './figure/person';
import type { PersonAction } from './figure/pose';
import { render } from './figure/render';
import { moved, type Solid } from './figure/solid';
import { bones, brute } from './figure/undead';
import {
  firstPicture,
  monsterFrames,
  monsterPack,
  monsterPictures,
  pictureAt,
  timeInLoop,
  timeUntilEnd,
} from './frame-table';
import { actorPicture, guard, type Model, scale as personScale } from './people';

interface Body {
  scale: number;
  shadow: readonly [number, number];
  solids(action: BeastAction, t: number): Solid[];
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

const fighter = (model: Model, scale = personScale): Body => ({
  scale,
  shadow: [18, 8.5],
  solids: (action, t) => posed(uprightActions[action], action === 'remains' ? 1 : t, model),
});

interface BeastSize extends Pick<Body, 'scale' | 'shadow'> {
  height: number;
}

const beast = (model: (motion: Motion) => Solid[], { height, scale, shadow }: BeastSize): Body => ({
  scale,
  shadow,
  solids: (action, t) => {
    if (action === 'remains') return remains(height);
    const solids = model(motionOf(action, t));
    return action === 'die' ? moved(solids, (point) => rolledOver(point, Math.min(1, t * 1.25), height)) : solids;
  },
});

const bodies: Record<MonsterKind, Body> = {
  hen: beast(hen, { height: 18, scale: 1.05, shadow: [10, 6] }),
  deer: beast(deer, { height: 30, scale: 0.82, shadow: [17, 10] }),
  wolf: beast(wolf, { height: 24, scale: 0.95, shadow: [19, 11] }),
  guard: fighter(guard),
  skeleton: fighter(bones(false)),
  brute: fighter(brute, 0.92),
  spider: beast(spider, { height: 10, scale: 0.95, shadow: [23, 15] }),
  snake: beast(snake, { height: 6, scale: 0.95, shadow: [15, 12] }),
  boar: beast(boar, { height: 20, scale: 1.05, shadow: [20, 12] }),
  chief: fighter(bones(true), personScale * 1.6),
};

const actions: Record<keyof typeof monsterFrames, BeastAction> = {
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
  const { scale, shadow, solids } = bodies[kind];
  const first = firstPicture(look);
  return {
    folder: `data/${monsterPack(look)}`,
    first,
    last: first + monsterPictures - 1,
    framesPerSheet: monsterPictures,
    frameCost: 2,
    draw: (frame) => {
      const picture = pictureAt(monsterFrames, frame - first);
      if (!picture) return undefined;
      const action = actions[picture.action];
      const isLoop = action === 'stand' || action === 'walk';
      const t = isLoop ? timeInLoop(picture) : timeUntilEnd(picture);
      return actorPicture(render(solids(action, t), { dir: picture.dir, scale, shadow }));
    },
  };
});
