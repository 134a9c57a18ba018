import { MONSTER_STATE } from '../actors/actor-fields';

/** How the frames of a look differ from the usual ones. Without `count`, all frames of a changed `action` are shown. */
export interface LookChange {
  action?: string;
  file?: string;
  base?: number;
  start?: number;
  count?: number;
  /** Number of frames per direction in the pack, if it differs from that in the frame table. */
  framesPerDir?: number;
  skip?: number;
  dir?: number;
  /** The artwork has only four directions. */
  hasFourDirs?: boolean;
  /** Number of the only frame that is shown; a wall's damage is added to it. */
  singleFrame?: number;
}

/** Changes for all actions, for one action, or for one state. The later ones of these three override the earlier. */
export interface SpecialLook {
  allActions?: LookChange;
  byAction?: Readonly<Record<string, LookChange>>;
  byState?: Readonly<Record<number, LookChange>>;
}

type LookRow = readonly [race: number, appearances: readonly number[], look: SpecialLook];

const DRAGON_RACE = 83;

const singleDir = { dir: 0 };
const standingOnly = (count: number): SpecialLook => ({ allActions: { action: 'ActStand', count, dir: 0, start: 0 } });
/** For monsters whose attack begins at picture `base`: `count` pictures for each direction, then `skip` unused ones. */
const attackChange = (base: number, count: number, skip: number): LookChange => ({
  action: 'ActAttack',
  base,
  count,
  framesPerDir: count,
  skip,
  start: 0,
});
/** A castle wall: a picture for each degree of damage, the first at `base`. When it falls, five of them are played. */
const castleWall = (base: number): SpecialLook => ({
  allActions: { file: 'effect', dir: 0, singleFrame: base },
  byAction: { ActDie: { count: 5, base, start: 0, singleFrame: undefined } },
});

const DRAGON_APPEARANCES = [904, 800];

const LOOK_ROWS: readonly LookRow[] = [
  [50, [45], { allActions: { action: 'ActStand', dir: 0, start: 0 } }],
  [34, [131, 141], { allActions: singleDir }],
  [43, [41], { allActions: singleDir }],
  [33, [140], { allActions: singleDir }],
  [50, [34], { allActions: { action: 'ActStand', count: 4, dir: 0 } }],
  [23, [37], { byAction: { ActDeath: singleDir } }],
  [49, [63], { byAction: { ActDeath: singleDir } }],
  [13, [10], { byAction: { ActDeath: { dir: 0, base: 10, start: 0, count: 8 }, ActStand: singleDir } }],
  [100, [173], { byAction: { ActDie: { count: 6 } } }],
  [50, [78, 83, 84, 85, 86, 87], standingOnly(10)],
  [50, [64, 65, 66, 67, 68, 69, 70, 71, 72, 82, 46], standingOnly(4)],
  [50, [60, 61], { allActions: { action: 'ActStand', count: 4, dir: 1, start: 0 } }],
  [50, [88, 89, 300, 308, 312, 313, 314, 315, 316, 317, 318, 319, 320, 321, 322, 323], standingOnly(1)],
  [50, [324, 325, 326, 327, 328, 329], standingOnly(1)],
  [50, [310], { allActions: { action: 'ActStand', count: 4, start: 0 } }],
  [50, [311], { byAction: { ActAttack: { count: 15, base: 770, start: 0, dir: 0 } } }],
  [19, [1005], { byAction: { ActDie: { count: 5 } } }],
  [78, [221], { byAction: { ActDie: { count: 10, hasFourDirs: true } } }],
  [DRAGON_RACE, DRAGON_APPEARANCES, { allActions: { file: 'dragon', base: 0, dir: 0 } }],
  [
    156,
    [242],
    {
      byAction: {
        ActAttack: { base: 1090, count: 4 },
        ActStand: { base: 1090, count: 4 },
        ActWalk: { base: 1090 },
        ActDie: { base: 1090, count: 10 },
        ActStruck: { base: 1090 },
      },
    },
  ],
  [160, [324], { allActions: singleDir, byAction: { ActDie: { base: 2370 } } }],
  [109, [325, 326], { allActions: singleDir }],
  [161, [327], { allActions: singleDir, byAction: { ActDie: { base: 3040, count: 18 } } }],
  [112, [336, 337], { allActions: singleDir }],
  [
    162,
    [370],
    {
      byAction: {
        ActAttack: { base: 90 },
        ActStand: { base: 170 },
        ActDie: { base: 90 },
        ActDeath: { action: 'ActWalk', base: -80, count: 9 },
        ActStruck: { base: 90 },
      },
    },
  ],
  [
    165,
    [3712],
    {
      byAction: { ActDie: { base: 6130, count: 16, framesPerDir: 16, skip: 4, start: 0 } },
      byState: { 10: attackChange(6370, 8, 2), 11: attackChange(6290, 8, 2), 12: attackChange(6450, 8, 2) },
    },
  ],
  [
    165,
    [3713],
    {
      byAction: { ActDie: { base: 6940, count: 14, framesPerDir: 14, skip: 6, start: 0 } },
      byState: { 10: attackChange(7180, 8, 2), 11: attackChange(7100, 10, 0) },
    },
  ],
  [19, [290], { byAction: { ActWalk: { base: 440 }, ActDie: { framesPerDir: 10, skip: 0, start: 260 } } }],
  [
    19,
    [291],
    {
      byAction: {
        ActWalk: { base: 440, start: 0 },
        ActStand: { base: 360 },
        ActStruck: { base: 600, framesPerDir: 2, skip: 0, start: 0 },
        ActDie: { base: 620, framesPerDir: 10, skip: 0, start: 0 },
      },
    },
  ],
  [
    19,
    [292],
    {
      byAction: {
        ActWalk: { base: 800, start: 0 },
        ActStand: { base: 720 },
        ActStruck: { base: 960, framesPerDir: 2, skip: 0, start: 0 },
        ActDie: { base: 980, framesPerDir: 10, skip: 0, start: 0 },
      },
    },
  ],
  [
    99,
    [900],
    {
      allActions: { file: 'effect', dir: 0 },
      byAction: {
        ActStand: { singleFrame: 80 },
        ActStruck: { count: 4, base: 80 },
        ActDie: { count: 10, base: 80, start: 24 },
      },
    },
  ],
  [98, [901], castleWall(168)],
  [98, [902], castleWall(184)],
  [98, [903], castleWall(200)],
];

const lookKey = (race: number, appearance: number) => `${race}/${appearance}`;
/** Exceptions from the usual frames, by race and appearance of a monster or an NPC. */
const specialLooks = new Map(
  LOOK_ROWS.flatMap(([race, appearances, look]) =>
    appearances.map((appearance) => [lookKey(race, appearance), look] as const),
  ),
);

/** How the frames of a monster or an NPC differ from the usual ones in this state; empty for most looks. */
export function getLookChange(race: number, appearance: number, state: number, action: string): LookChange {
  const look = specialLooks.get(lookKey(race, appearance));
  return { ...look?.allActions, ...look?.byAction?.[action], ...look?.byState?.[state] };
}

/** The state whose frames are shown. A dragon that comes out of the ground, or lies there, shows those of its attack. */
export function stateOfLook(race: number, appearance: number, state: number) {
  const isDragon = race === DRAGON_RACE && DRAGON_APPEARANCES.includes(appearance);
  return isDragon && state === MONSTER_STATE.GROUND ? MONSTER_STATE.ATTACK : state;
}
