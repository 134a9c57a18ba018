import type { ActionFrames } from '../../../src/defs/state/server-config.types';
import { type ArtJob, fileJob } from '../kit/job';

/**
 * The pictures of one action. They start at `start` within a look and go through all directions, with
 * `framesPerDir` pictures for each; `skippedFrames` are left out after each direction.
 */
const createActionFrames = (
  start: number,
  framesPerDir: number,
  frameDurationMs: number,
  skippedFrames = 0,
): ActionFrames => ({ start, frame: framesPerDir, skip: skippedFrames, ftime: frameDurationMs });

/** People: actions that look alike share their pictures. */
export const personFrames = {
  ActStand: createActionFrames(0, 4, 200),
  ActWalk: createActionFrames(32, 6, 90),
  ActRun: createActionFrames(80, 6, 120),
  ActRushLeft: createActionFrames(80, 6, 120),
  ActRushRight: createActionFrames(80, 6, 120),
  // The first picture of a blow serves as guard.
  ActWarMode: createActionFrames(128, 1, 200, 5),
  ActHit: createActionFrames(128, 6, 85),
  ActHeavyHit: createActionFrames(128, 6, 90),
  ActBigHit: createActionFrames(176, 6, 70),
  ActFireHitReady: createActionFrames(176, 6, 70),
  ActSpell: createActionFrames(224, 6, 60),
  ActSitdown: createActionFrames(272, 2, 300),
  ActStruck: createActionFrames(288, 2, 70),
  ActDie: createActionFrames(304, 5, 120),
} as const;
/** How many numbers lie between the first frames of two looks of people. */
export const FRAMES_PER_PERSON_LOOK = 600;

export const monsterFrames = {
  ActStand: createActionFrames(0, 4, 200),
  ActWalk: createActionFrames(32, 6, 160),
  ActAttack: createActionFrames(80, 6, 100),
  ActCritical: createActionFrames(80, 6, 100),
  ActAttack2: createActionFrames(80, 6, 100),
  ActStruck: createActionFrames(128, 2, 100),
  ActDie: createActionFrames(144, 6, 120),
  // The monster's remains. The client also plays this when a monster rises from the ground, but none does here.
  ActDeath: createActionFrames(192, 4, 150),
} as const;
export const FRAMES_PER_MONSTER_LOOK = 224;

const LOOKS_PER_MONSTER_PACK = 10;
/** The pack with the pictures of a monster. */
export const getMonsterPack = (look: number) => `mon${Math.floor(look / LOOKS_PER_MONSTER_PACK) + 1}`;
/**
 * The number of a monster's first frame in its pack. The client expects other distances between the looks of some
 * packs; the sandbox has no monsters in those.
 */
export const getFirstMonsterFrame = (look: number) => {
  const framesBetweenLooks = look < 20 ? 230 : 360;
  return (look % LOOKS_PER_MONSTER_PACK) * framesBetweenLooks;
};

/** NPCs have pictures for three directions. */
export const npcFrames = {
  ActStand: createActionFrames(0, 4, 200),
  ActWalk: createActionFrames(0, 4, 200),
  ActAttack: createActionFrames(0, 4, 200),
  ActCritical: createActionFrames(0, 4, 200),
  ActAttack2: createActionFrames(0, 4, 200),
  ActStruck: createActionFrames(0, 4, 200),
  ActDie: createActionFrames(0, 4, 200),
  ActDeath: createActionFrames(0, 4, 200),
} as const;
/** How many numbers lie between the first frames of two looks of NPCs. */
export const FRAMES_PER_NPC_LOOK = 60;

/** Castle gate and walls. The client picks their pictures by itself and only takes the times from this table. */
const buildingFrames = {
  ...monsterFrames,
  ActStruck: createActionFrames(0, 4, 100),
  ActDie: createActionFrames(0, 10, 120),
};

/** Numbers by which the client finds the frames of NPCs and monsters. */
const npcModelNumbers = [1, 35, 36, 37, 41, 46, 50, 60, 101, 210];
const monsterModelNumbers = [
  9, 10, 11, 12, 13, 14, 15, 16, 17, 19, 20, 21, 22, 23, 24, 25, 28, 29, 30, 31, 32, 33, 34, 38, 39, 40, 42, 43, 44, 45,
  56, 92, 102, 103, 104, 106, 107, 108, 109, 110, 112, 113, 114, 115, 151, 258, 264,
];

/** The content of "json/objectconfig.json": "HA" is for people, "MA" with a model number for NPCs and monsters. */
export const createFrameTable = (): Record<string, Record<string, ActionFrames>> => ({
  HA: personFrames,
  ...Object.fromEntries(monsterModelNumbers.map((model) => [`MA${model}`, monsterFrames])),
  MA155a: monsterFrames,
  MA26: buildingFrames,
  MA27: buildingFrames,
  ...Object.fromEntries(npcModelNumbers.map((model) => [`MA${model}`, npcFrames])),
});

/** What a frame of a look shows. */
interface FrameContent<Action extends string> {
  action: Action;
  /** Eighths of a turn, clockwise; 0 is up the screen. */
  dir: number;
  /** Place of the frame among the `count` frames of its action and direction. */
  index: number;
  count: number;
}

/** What a frame shows. `frame` is counted from the look's first one. */
export const findFrameContent = <Action extends string>(
  table: Record<Action, ActionFrames>,
  frame: number,
): FrameContent<Action> | undefined => {
  for (const action of Object.keys(table) as Action[]) {
    const { start, frame: count, skip } = table[action];
    // An action that leaves out frames shares its pictures with another one.
    if (skip > 0) continue;
    const offset = frame - start;
    const dir = Math.floor(offset / count);
    if (offset >= 0 && dir < 8) return { action, dir, index: offset % count, count };
  }
  return undefined;
};

type FramePosition = Pick<FrameContent<string>, 'index' | 'count'>;

/** How much of an action that is repeated has passed: 0 at the first frame, and less than 1 at the last. */
export const getLoopProgress = ({ index, count }: FramePosition) => index / count;

/** How much of an action that stops at its last frame has passed: 0 at the first frame, 1 at the last. */
export const getOneShotProgress = ({ index, count }: FramePosition) => index / Math.max(1, count - 1);

export const jobs: readonly ArtJob[] = [fileJob('json/objectconfig.json', () => JSON.stringify(createFrameTable()))];
