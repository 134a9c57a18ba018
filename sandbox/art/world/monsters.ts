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
  rolling,
  snake,
  spider,
  wolf,
} from './figure/beasts';
import { posed } from './figure/person';
import type { PersonAction } from './figure/pose';
import { render } from './figure/render';
import { moved, type Solid } from './figure/solid';
import { bones, brute } from './figure/undead';
import { firstPicture, monsterFrames, monsterLook, monsterPack, pictureAt } from './frame-table';
import { guard, scale as personScale, standing } from './people';

interface Body {
  scale: number;
  shadow: readonly [number, number];
  solids(action: BeastAction, t: number): Solid[];
}

const upright: Record<BeastAction, PersonAction> = {
  stand: 'stand',
  walk: 'walk',
  attack: 'hit',
  struck: 'struck',
  die: 'die',
  remains: 'die',
};

const fighter = (make: Parameters<typeof posed>[2], scale = personScale): Body => ({
  scale,
  shadow: [18, 8.5],
  solids: (action, t) => posed(upright[action], action === 'remains' ? 1 : t, make),
});

const beast = (make: (motion: Motion) => Solid[], height: number, scale: number, shadow: Body['shadow']): Body => ({
  scale,
  shadow,
  solids: (action, t) => {
    if (action === 'remains') return remains(height);
    const solids = make(motionOf(action, t));
    return action === 'die' ? moved(solids, rolling(Math.min(1, t * 1.25), height)) : solids;
  },
});

const bodies: Record<MonsterKind, Body> = {
  hen: beast(hen, 18, 1.05, [10, 6]),
  deer: beast(deer, 30, 0.82, [17, 10]),
  wolf: beast(wolf, 24, 0.95, [19, 11]),
  guard: fighter(guard),
  skeleton: fighter(bones(false)),
  brute: fighter(brute, 0.92),
  spider: beast(spider, 10, 0.95, [23, 15]),
  snake: beast(snake, 6, 0.95, [15, 12]),
  boar: beast(boar, 20, 1.05, [20, 12]),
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
    last: first + monsterLook.used - 1,
    step: monsterLook.used,
    frameCost: 2,
    draw: (frame) => {
      const at = pictureAt(monsterFrames, frame - first);
      if (!at) return undefined;
      const action = actions[at.action];
      const round = action === 'stand' || action === 'walk';
      const t = round ? at.moment : at.index / Math.max(1, monsterFrames[at.action].frame - 1);
      return standing(render(solids(action, t), { dir: at.dir, scale, shadow }));
    },
  };
});
