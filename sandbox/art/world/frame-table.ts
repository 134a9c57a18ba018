import type { ActionFrames } from '../../../src/defs/state/server-config.types';
import { type ArtJob, file } from '../kit/job';

/**
 * One action: `start` is its first picture within a look, `frame` the number of pictures for each direction, `ftime`
 * the milliseconds of each picture, and `skip` how many numbers it leaves out after each direction.
 */
const run = (start: number, frame: number, ftime: number, skip = 0): ActionFrames => ({ start, frame, skip, ftime });

/** People: actions that look alike share their pictures. */
export const personFrames = {
  ActStand: run(0, 4, 200),
  ActWalk: run(32, 6, 90),
  ActRun: run(80, 6, 120),
  ActRushLeft: run(80, 6, 120),
  ActRushRight: run(80, 6, 120),
  // The first picture of a blow serves as guard.
  ActWarMode: run(128, 1, 200, 5),
  ActHit: run(128, 6, 85),
  ActHeavyHit: run(128, 6, 90),
  ActBigHit: run(176, 6, 70),
  ActFireHitReady: run(176, 6, 70),
  ActSpell: run(224, 6, 60),
  ActSitdown: run(272, 2, 300),
  ActStruck: run(288, 2, 70),
  ActDie: run(304, 5, 120),
} as const;
export const personLook = { stride: 600, used: 344 };

export const monsterFrames = {
  ActStand: run(0, 4, 200),
  ActWalk: run(32, 6, 160),
  ActAttack: run(80, 6, 100),
  ActCritical: run(80, 6, 100),
  ActAttack2: run(80, 6, 100),
  ActStruck: run(128, 2, 100),
  ActDie: run(144, 6, 120),
  // The monster's remains. The client also plays this when a monster rises from the ground, but none does here.
  ActDeath: run(192, 4, 150),
} as const;
export const monsterLook = { used: 224 };
/** The pack with the pictures of a monster, for appearances (`look`) below 40. */
export const monsterPack = (look: number) => `mon${Math.floor(look / 10) + 1}`;
export const firstPicture = (look: number) => (look % 10) * (look < 20 ? 230 : 360);

/** NPCs have pictures for three directions. */
export const npcFrames = {
  ActStand: run(0, 4, 200),
  ActWalk: run(0, 4, 200),
  ActAttack: run(0, 4, 200),
  ActCritical: run(0, 4, 200),
  ActAttack2: run(0, 4, 200),
  ActStruck: run(0, 4, 200),
  ActDie: run(0, 4, 200),
  ActDeath: run(0, 4, 200),
} as const;
export const npcLook = { stride: 60, used: 12 };

/** Castle gate and walls. The client picks their pictures by itself and only takes the times from this table. */
const buildingFrames = { ...monsterFrames, ActStruck: run(0, 4, 100), ActDie: run(0, 10, 120) };

const npcModels = [1, 35, 36, 37, 41, 46, 50, 60, 101, 210];
const monsterModels = [
  9, 10, 11, 12, 13, 14, 15, 16, 17, 19, 20, 21, 22, 23, 24, 25, 28, 29, 30, 31, 32, 33, 34, 38, 39, 40, 42, 43, 44, 45,
  56, 92, 102, 103, 104, 106, 107, 108, 109, 110, 112, 113, 114, 115, 151, 258, 264,
];

/** The content of "json/objectconfig.json". */
export const frameTable = (): Record<string, Record<string, ActionFrames>> => ({
  HA: personFrames,
  ...Object.fromEntries(monsterModels.map((model) => [`MA${model}`, monsterFrames])),
  MA155a: monsterFrames,
  MA26: buildingFrames,
  MA27: buildingFrames,
  ...Object.fromEntries(npcModels.map((model) => [`MA${model}`, npcFrames])),
});

/** Which action and direction a picture of a look shows, and its moment from 0 to 1. */
export const pictureAt = <Action extends string>(
  table: Record<Action, ActionFrames>,
  frame: number,
): { action: Action; dir: number; moment: number; index: number } | undefined => {
  for (const action of Object.keys(table) as Action[]) {
    const { start, frame: count, skip } = table[action];
    const at = frame - start;
    const dir = Math.floor(at / (count + skip));
    if (at < 0 || dir > 7 || at % (count + skip) >= count || skip > 0) continue;
    return { action, dir, moment: (at % count) / count, index: at % count };
  }
  return undefined;
};

export const jobs: readonly ArtJob[] = [file('json/objectconfig.json', () => JSON.stringify(frameTable()))];
