import { MONSTER_ACTION } from '../actors/actor-fields';

/** How the frames of a look differ from the usual ones. Without `count`, all frames of a changed `action` are shown. */
export interface LookChange {
  action?: string;
  file?: string;
  base?: number;
  start?: number;
  count?: number;
  /** Number of frames per direction in the pack, if it differs from that in the frame table. */
  run?: number;
  skip?: number;
  dir?: number;
  /** The artwork has only four directions. */
  halfDir?: boolean;
  /** Number of the only frame that is shown; a wall's damage is added to it. */
  only?: number;
}

/** Changes for all actions, for one action, or for one state. The later ones of these three override the earlier. */
export interface SpecialLook {
  always?: LookChange;
  actions?: Readonly<Record<string, LookChange>>;
  states?: Readonly<Record<number, LookChange>>;
}

type Row = readonly [race: number, appearances: readonly number[], look: SpecialLook];

const faceless = { dir: 0 };
const still = (count: number): SpecialLook => ({ always: { action: 'ActStand', count, dir: 0, start: 0 } });
const attack = (base: number, count: number, skip: number): LookChange => ({
  action: 'ActAttack',
  base,
  count,
  run: count,
  skip,
  start: 0,
});
const wall = (base: number): SpecialLook => ({
  always: { file: 'effect', dir: 0, only: base },
  actions: { ActDie: { count: 5, base, start: 0, only: undefined } },
});

const DRAGONS = [904, 800];

const ROWS: readonly Row[] = [
  [50, [45], { always: { action: 'ActStand', dir: 0, start: 0 } }],
  [34, [131, 141], { always: faceless }],
  [43, [41], { always: faceless }],
  [33, [140], { always: faceless }],
  [50, [34], { always: { action: 'ActStand', count: 4, dir: 0 } }],
  [23, [37], { actions: { ActDeath: faceless } }],
  [49, [63], { actions: { ActDeath: faceless } }],
  [13, [10], { actions: { ActDeath: { dir: 0, base: 10, start: 0, count: 8 }, ActStand: faceless } }],
  [100, [173], { actions: { ActDie: { count: 6 } } }],
  [50, [78, 83, 84, 85, 86, 87], still(10)],
  [50, [64, 65, 66, 67, 68, 69, 70, 71, 72, 82, 46], still(4)],
  [50, [60, 61], { always: { action: 'ActStand', count: 4, dir: 1, start: 0 } }],
  [50, [88, 89, 300, 308, 312, 313, 314, 315, 316, 317, 318, 319, 320, 321, 322, 323], still(1)],
  [50, [324, 325, 326, 327, 328, 329], still(1)],
  [50, [310], { always: { action: 'ActStand', count: 4, start: 0 } }],
  [50, [311], { actions: { ActAttack: { count: 15, base: 770, start: 0, dir: 0 } } }],
  [19, [1005], { actions: { ActDie: { count: 5 } } }],
  [78, [221], { actions: { ActDie: { count: 10, halfDir: true } } }],
  [83, DRAGONS, { always: { file: 'dragon', base: 0, dir: 0 } }],
  [
    156,
    [242],
    {
      actions: {
        ActAttack: { base: 1090, count: 4 },
        ActStand: { base: 1090, count: 4 },
        ActWalk: { base: 1090 },
        ActDie: { base: 1090, count: 10 },
        ActStruck: { base: 1090 },
      },
    },
  ],
  [160, [324], { always: faceless, actions: { ActDie: { base: 2370 } } }],
  [109, [325, 326], { always: faceless }],
  [161, [327], { always: faceless, actions: { ActDie: { base: 3040, count: 18 } } }],
  [112, [336, 337], { always: faceless }],
  [
    162,
    [370],
    {
      actions: {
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
      actions: { ActDie: { base: 6130, count: 16, run: 16, skip: 4, start: 0 } },
      states: { 10: attack(6370, 8, 2), 11: attack(6290, 8, 2), 12: attack(6450, 8, 2) },
    },
  ],
  [
    165,
    [3713],
    {
      actions: { ActDie: { base: 6940, count: 14, run: 14, skip: 6, start: 0 } },
      states: { 10: attack(7180, 8, 2), 11: attack(7100, 10, 0) },
    },
  ],
  [19, [290], { actions: { ActWalk: { base: 440 }, ActDie: { run: 10, skip: 0, start: 260 } } }],
  [
    19,
    [291],
    {
      actions: {
        ActWalk: { base: 440, start: 0 },
        ActStand: { base: 360 },
        ActStruck: { base: 600, run: 2, skip: 0, start: 0 },
        ActDie: { base: 620, run: 10, skip: 0, start: 0 },
      },
    },
  ],
  [
    19,
    [292],
    {
      actions: {
        ActWalk: { base: 800, start: 0 },
        ActStand: { base: 720 },
        ActStruck: { base: 960, run: 2, skip: 0, start: 0 },
        ActDie: { base: 980, run: 10, skip: 0, start: 0 },
      },
    },
  ],
  [
    99,
    [900],
    {
      always: { file: 'effect', dir: 0 },
      actions: {
        ActStand: { only: 80 },
        ActStruck: { count: 4, base: 80 },
        ActDie: { count: 10, base: 80, start: 24 },
      },
    },
  ],
  [98, [901], wall(168)],
  [98, [902], wall(184)],
  [98, [903], wall(200)],
];

const key = (race: number, appearance: number) => `${race}/${appearance}`;
const looks = new Map(
  ROWS.flatMap(([race, appearances, look]) => appearances.map((one) => [key(race, one), look] as const)),
);

/** All changes for a look in one state; empty for most looks. */
export function getLookChange(race: number, appearance: number, state: number, action: string): LookChange {
  const look = looks.get(key(race, appearance));
  return { ...look?.always, ...look?.actions?.[action], ...look?.states?.[state] };
}

/** For `MONSTER_ACTION.GROUND`, a dragon shows the frames of its attack. */
export function stateOfLook(race: number, appearance: number, state: number) {
  const isDragon = race === 83 && DRAGONS.includes(appearance);
  return isDragon && state === MONSTER_ACTION.GROUND ? MONSTER_ACTION.ATTACK : state;
}
