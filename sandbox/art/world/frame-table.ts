import type { ActionFrames } from '../../../src/defs/state/server-config.types';
import { type ArtJob, fileJob } from '../kit/job';

/**
 * One action: `start` is its first picture within a look, `frame` the number of pictures for each direction, `ftime`
 * the milliseconds of each picture, and `skip` how many numbers it leaves out after each direction.
 */
const frames = (start: number, frame: number, ftime: number, skip = 0): ActionFrames => ({
  start,
  frame,
  skip,
  ftime,
});

/** People: actions that look alike share their pictures. */
export const personFrames = {
  ActStand: frames(0, 4, 200),
  ActWalk: frames(32, 6, 90),
  ActRun: frames(80, 6, 120),
  ActRushLeft: frames(80, 6, 120),
  ActRushRight: frames(80, 6, 120),
  // The first picture of a blow serves as guard.
  ActWarMode: frames(128, 1, 200, 5),
  ActHit: frames(128, 6, 85),
  ActHeavyHit: frames(128, 6, 90),
  ActBigHit: frames(176, 6, 70),
  ActFireHitReady: frames(176, 6, 70),
  ActSpell: frames(224, 6, 60),
  ActSitdown: frames(272, 2, 300),
  ActStruck: frames(288, 2, 70),
  ActDie: frames(304, 5, 120),
} as const;
/** How many numbers lie between the first pictures of two looks. */
export const personStride = 600;

export const monsterFrames = {
  ActStand: frames(0, 4, 200),
  ActWalk: frames(32, 6, 160),
  ActAttack: frames(80, 6, 100),
  ActCritical: frames(80, 6, 100),
  ActAttack2: frames(80, 6, 100),
  ActStruck: frames(128, 2, 100),
  ActDie: frames(144, 6, 120),
  // The monster's remains. The client also plays this when a monster rises from the ground, but none does here.
  ActDeath: frames(192, 4, 150),
} as const;
export const monsterPictures = 224;
/** The pack with the pictures of a monster, for appearances (`look`) below 40. */
export const monsterPack = (look: number) => `mon${Math.floor(look / 10) + 1}`;
/** The number of a monster's first picture in its pack. */
export const firstPicture = (look: number) => (look % 10) * (look < 20 ? 230 : 360);

/** NPCs have pictures for three directions. */
export const npcFrames = {
  ActStand: frames(0, 4, 200),
  ActWalk: frames(0, 4, 200),
  ActAttack: frames(0, 4, 200),
  ActCritical: frames(0, 4, 200),
  ActAttack2: frames(0, 4, 200),
  ActStruck: frames(0, 4, 200),
  ActDie: frames(0, 4, 200),
  ActDeath: frames(0, 4, 200),
} as const;
export const npcStride = 60;

/** Castle gate and walls. The client picks their pictures by itself and only takes the times from this table. */
const buildingFrames = {
  ...monsterFrames,
  ActStruck: frames(0, 4, 100),
  ActDie: frames(0, 10, 120),
};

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

/** What a picture of a look shows. */
interface PictureContent<Action extends string> {
  action: Action;
  /** Eighths of a turn, clockwise; 0 is up the screen. */
  dir: number;
  /** Place of the picture among the `count` pictures of its action and direction. */
  index: number;
  count: number;
}

export const pictureAt = <Action extends string>(
  table: Record<Action, ActionFrames>,
  frame: number,
): PictureContent<Action> | undefined => {
  for (const action of Object.keys(table) as Action[]) {
    const { start, frame: count, skip } = table[action];
    // An action that leaves out numbers shares its pictures with another one.
    if (skip > 0) continue;
    const offset = frame - start;
    const dir = Math.floor(offset / count);
    if (offset >= 0 && dir < 8) return { action, dir, index: offset % count, count };
  }
  return undefined;
};

type PictureOrder = Pick<PictureContent<string>, 'index' | 'count'>;

/** When a picture is shown in an action that is repeated: 0 for the first, and less than 1 for the last. */
export const timeInLoop = ({ index, count }: PictureOrder) => index / count;

/** When a picture is shown in an action that stops at its last picture: 0 for the first, 1 for the last. */
export const timeUntilEnd = ({ index, count }: PictureOrder) => index / Math.max(1, count - 1);

export const jobs: readonly ArtJob[] = [fileJob('json/objectconfig.json', () => JSON.stringify(frameTable()))];
