import type { MonsterKind } from '../data/cast';

/** Numbers for the ways in which the client draws a spell. */
export const SHOWN = { flies: 1, appears: 2, pushes: 4, runs: 5, fliesToGround: 9 } as const;

/** Item that a spell uses up. */
export type Charm = '护身符' | '药粉';

export type Deed =
  /** A passive skill. */
  | { does: 'nothing' }
  /** Armed by a cast for the next blow, or switched on and off. */
  | { does: 'arm'; as: 'next' | 'switch'; answers: readonly [on: string, off: string]; failure?: string }
  /** With a `power` below 0 it heals. */
  | { does: 'strike'; power: number; along?: number }
  | { does: 'burn'; power: number }
  | { does: 'poison' | 'bind' | 'stun' | 'banish' | 'push' | 'rush' | 'see' | 'revive' | 'hide' }
  /** Teleports the caster to the goal, or to a random cell. */
  | { does: 'leap'; aimed?: boolean }
  | { does: 'ward'; against: 'blows' | 'magic' | 'all' }
  | { does: 'summon'; kind: MonsterKind; most: number };

export type Skill = Deed & {
  /** Magic id, as in `data/skills.ts`. */
  id: number;
  job: number;
  /** Magic points at the highest level. */
  cost: number;
  /** Milliseconds until it can be cast again. */
  rest?: number;
  needs?: Charm;
  /** Who can be helped by it. Spells for enemies don't have this. */
  helps?: 'caster' | 'friends';
  /** Cells around the goal that it reaches. */
  around?: number;
  shown?: (typeof SHOWN)[keyof typeof SHOWN];
  /** Learned from a book only. */
  rare?: boolean;
};

const WARRIOR = 0;
const WIZARD = 1;
const TAOIST = 2;

export const skills: readonly Skill[] = [
  { id: 3, job: WARRIOR, cost: 0, does: 'nothing' },
  { id: 7, job: WARRIOR, cost: 0, does: 'nothing' },
  { id: 12, job: WARRIOR, cost: 0, does: 'arm', as: 'switch', answers: ['+LNG!', '+ULNG!'] },
  { id: 25, job: WARRIOR, cost: 3, does: 'arm', as: 'switch', answers: ['+WID!', '+UWID!'] },
  {
    id: 26,
    job: WARRIOR,
    cost: 7,
    rest: 8000,
    does: 'arm',
    as: 'next',
    answers: ['+FIR!', '+UFIR!'],
    failure: '召唤烈火精灵失败',
  },
  {
    id: 43,
    job: WARRIOR,
    cost: 12,
    rest: 10_000,
    does: 'arm',
    as: 'next',
    answers: ['+TWN!', '+UTWN!'],
    failure: '龙影剑法开启失败',
  },
  {
    id: 95,
    job: WARRIOR,
    cost: 15,
    rest: 12_000,
    does: 'arm',
    as: 'next',
    answers: ['+KTZ!', '+UKTZ!'],
    failure: '开天斩开启失败',
    rare: true,
  },
  {
    id: 76,
    job: WARRIOR,
    cost: 15,
    rest: 10_000,
    does: 'arm',
    as: 'next',
    answers: ['+SWO!', '+USWO!'],
    failure: '开启逐日剑法失败',
  },
  { id: 27, job: WARRIOR, cost: 10, rest: 3000, does: 'rush' },
  { id: 101, job: WARRIOR, cost: 8, does: 'strike', power: 20, shown: SHOWN.flies },
  { id: 102, job: WARRIOR, cost: 14, rest: 2000, does: 'strike', power: 22, around: 1, shown: SHOWN.appears },
  { id: 103, job: WARRIOR, cost: 12, rest: 5000, does: 'strike', power: -60, helps: 'caster', shown: SHOWN.appears },
  { id: 104, job: WARRIOR, cost: 20, rest: 5000, does: 'summon', kind: 'wolf', most: 1 },

  { id: 1, job: WIZARD, cost: 4, does: 'strike', power: 14, shown: SHOWN.flies },
  { id: 11, job: WIZARD, cost: 10, does: 'strike', power: 26, shown: SHOWN.appears },
  { id: 20, job: WIZARD, cost: 9, rest: 10_000, does: 'stun', shown: SHOWN.appears },
  { id: 32, job: WIZARD, cost: 16, does: 'banish', shown: SHOWN.appears },
  { id: 9, job: WIZARD, cost: 12, does: 'strike', power: 18, along: 8, shown: SHOWN.runs },
  { id: 10, job: WIZARD, cost: 16, does: 'strike', power: 22, along: 8 },
  { id: 22, job: WIZARD, cost: 20, does: 'burn', power: 8, shown: SHOWN.appears },
  { id: 23, job: WIZARD, cost: 18, does: 'strike', power: 20, around: 1, shown: SHOWN.appears },
  { id: 33, job: WIZARD, cost: 28, does: 'strike', power: 28, around: 1, shown: SHOWN.appears },
  { id: 45, job: TAOIST, cost: 22, does: 'strike', power: 24, around: 1, shown: SHOWN.appears },
  { id: 52, job: WIZARD, cost: 34, rest: 3000, does: 'strike', power: 32, around: 2, shown: SHOWN.appears },
  { id: 119, job: WIZARD, cost: 26, rest: 2000, does: 'strike', power: 26, around: 2, shown: SHOWN.appears },
  {
    id: 121,
    job: WIZARD,
    cost: 38,
    rest: 4000,
    does: 'strike',
    power: 36,
    around: 2,
    shown: SHOWN.appears,
    rare: true,
  },
  { id: 8, job: WIZARD, cost: 8, does: 'push', around: 1, shown: SHOWN.pushes },
  { id: 31, job: WIZARD, cost: 15, does: 'ward', against: 'all', helps: 'caster' },
  { id: 21, job: WIZARD, cost: 10, rest: 1500, does: 'leap' },
  { id: 105, job: WIZARD, cost: 15, does: 'strike', power: -45, helps: 'friends', shown: SHOWN.appears },
  { id: 106, job: WIZARD, cost: 30, rest: 5000, does: 'summon', kind: 'spider', most: 1 },

  { id: 4, job: TAOIST, cost: 0, does: 'nothing' },
  { id: 13, job: TAOIST, cost: 8, needs: '护身符', does: 'strike', power: 20, shown: SHOWN.flies },
  { id: 6, job: TAOIST, cost: 6, needs: '药粉', does: 'poison', shown: SHOWN.appears },
  { id: 38, job: TAOIST, cost: 18, needs: '药粉', does: 'poison', around: 1, shown: SHOWN.appears },
  { id: 85, job: TAOIST, cost: 26, needs: '护身符', does: 'strike', power: 26, around: 1, shown: SHOWN.appears },
  { id: 16, job: TAOIST, cost: 16, needs: '护身符', does: 'bind', around: 1, rare: true },
  { id: 2, job: TAOIST, cost: 5, does: 'strike', power: -40, helps: 'friends', shown: SHOWN.appears },
  { id: 29, job: TAOIST, cost: 12, does: 'strike', power: -40, helps: 'friends', around: 1, shown: SHOWN.appears },
  { id: 57, job: TAOIST, cost: 40, needs: '护身符', does: 'revive', shown: SHOWN.appears },
  { id: 17, job: TAOIST, cost: 12, needs: '护身符', does: 'summon', kind: 'skeleton', most: 1 },
  { id: 30, job: TAOIST, cost: 24, needs: '护身符', does: 'summon', kind: 'brute', most: 1 },
  {
    id: 14,
    job: TAOIST,
    cost: 10,
    needs: '护身符',
    does: 'ward',
    against: 'magic',
    helps: 'friends',
    around: 1,
    shown: SHOWN.flies,
  },
  {
    id: 15,
    job: TAOIST,
    cost: 10,
    needs: '护身符',
    does: 'ward',
    against: 'blows',
    helps: 'friends',
    around: 1,
    shown: SHOWN.flies,
  },
  { id: 18, job: TAOIST, cost: 10, needs: '护身符', does: 'hide', helps: 'caster' },
  { id: 19, job: TAOIST, cost: 16, needs: '护身符', does: 'hide', helps: 'friends', around: 1, shown: SHOWN.flies },
  { id: 28, job: TAOIST, cost: 4, does: 'see' },
  { id: 107, job: TAOIST, cost: 12, rest: 1500, does: 'leap', aimed: true },

  // Of the server's own design.
  { id: 1001, job: WARRIOR, cost: 12, does: 'strike', power: 24, around: 1, shown: SHOWN.appears },
  { id: 1002, job: WIZARD, cost: 14, does: 'strike', power: 26, shown: SHOWN.flies },
  { id: 1003, job: TAOIST, cost: 14, does: 'strike', power: 24, around: 1, shown: SHOWN.appears },
  { id: 1004, job: TAOIST, cost: 14, does: 'strike', power: -50, helps: 'caster', shown: SHOWN.appears },
];
