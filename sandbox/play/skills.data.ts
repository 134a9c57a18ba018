import type { MonsterKind } from '../data/cast';

/** Numbers for the ways in which the client draws a spell. */
export const SPELL_DISPLAY = { flies: 1, appears: 2, pushes: 4, runs: 5, fliesToGround: 9 } as const;

/** Item that a spell uses up. */
export type Charm = '护身符' | '药粉';

export type SkillEffect =
  /** A passive skill. */
  | { effectType: 'nothing' }
  /** Armed by a cast for the next blow, or switched on and off. */
  | { effectType: 'arm'; armMode: 'next' | 'switch'; replies: readonly [on: string, off: string]; failureText?: string }
  /** With a `power` below 0 it heals. */
  | { effectType: 'strike'; power: number; lineLength?: number }
  | { effectType: 'burn'; power: number }
  | { effectType: 'poison' | 'bind' | 'stun' | 'banish' | 'push' | 'rush' | 'see' | 'revive' | 'hide' }
  /** Teleports the caster to the goal, or to a random cell. */
  | { effectType: 'leap'; isAimed?: boolean }
  | { effectType: 'ward'; protectsFrom: 'blows' | 'magic' | 'all' }
  | { effectType: 'summon'; kind: MonsterKind; maxPets: number };

export type Skill = SkillEffect & {
  /** Magic id, as in `data/skills.ts`. */
  id: number;
  job: number;
  /** Magic points at the highest level. */
  cost: number;
  /** Milliseconds until it can be cast again. */
  cooldownMs?: number;
  requiredCharm?: Charm;
  /** Who can be helped by it. Spells for enemies don't have this. */
  helps?: 'caster' | 'friends';
  /** Cells around the goal that it reaches. */
  radius?: number;
  display?: (typeof SPELL_DISPLAY)[keyof typeof SPELL_DISPLAY];
  /** Learned from a book only. */
  needsBook?: boolean;
};

const WARRIOR = 0;
const WIZARD = 1;
const TAOIST = 2;

export const skills: readonly Skill[] = [
  { id: 3, job: WARRIOR, cost: 0, effectType: 'nothing' },
  { id: 7, job: WARRIOR, cost: 0, effectType: 'nothing' },
  { id: 12, job: WARRIOR, cost: 0, effectType: 'arm', armMode: 'switch', replies: ['+LNG!', '+ULNG!'] },
  { id: 25, job: WARRIOR, cost: 3, effectType: 'arm', armMode: 'switch', replies: ['+WID!', '+UWID!'] },
  {
    id: 26,
    job: WARRIOR,
    cost: 7,
    cooldownMs: 8000,
    effectType: 'arm',
    armMode: 'next',
    replies: ['+FIR!', '+UFIR!'],
    failureText: '召唤烈火精灵失败',
  },
  {
    id: 43,
    job: WARRIOR,
    cost: 12,
    cooldownMs: 10_000,
    effectType: 'arm',
    armMode: 'next',
    replies: ['+TWN!', '+UTWN!'],
    failureText: '龙影剑法开启失败',
  },
  {
    id: 95,
    job: WARRIOR,
    cost: 15,
    cooldownMs: 12_000,
    effectType: 'arm',
    armMode: 'next',
    replies: ['+KTZ!', '+UKTZ!'],
    failureText: '开天斩开启失败',
    needsBook: true,
  },
  {
    id: 76,
    job: WARRIOR,
    cost: 15,
    cooldownMs: 10_000,
    effectType: 'arm',
    armMode: 'next',
    replies: ['+SWO!', '+USWO!'],
    failureText: '开启逐日剑法失败',
  },
  { id: 27, job: WARRIOR, cost: 10, cooldownMs: 3000, effectType: 'rush' },
  { id: 101, job: WARRIOR, cost: 8, effectType: 'strike', power: 20, display: SPELL_DISPLAY.flies },
  {
    id: 102,
    job: WARRIOR,
    cost: 14,
    cooldownMs: 2000,
    effectType: 'strike',
    power: 22,
    radius: 1,
    display: SPELL_DISPLAY.appears,
  },
  {
    id: 103,
    job: WARRIOR,
    cost: 12,
    cooldownMs: 5000,
    effectType: 'strike',
    power: -60,
    helps: 'caster',
    display: SPELL_DISPLAY.appears,
  },
  { id: 104, job: WARRIOR, cost: 20, cooldownMs: 5000, effectType: 'summon', kind: 'wolf', maxPets: 1 },

  { id: 1, job: WIZARD, cost: 4, effectType: 'strike', power: 14, display: SPELL_DISPLAY.flies },
  { id: 11, job: WIZARD, cost: 10, effectType: 'strike', power: 26, display: SPELL_DISPLAY.appears },
  { id: 20, job: WIZARD, cost: 9, cooldownMs: 10_000, effectType: 'stun', display: SPELL_DISPLAY.appears },
  { id: 32, job: WIZARD, cost: 16, effectType: 'banish', display: SPELL_DISPLAY.appears },
  { id: 9, job: WIZARD, cost: 12, effectType: 'strike', power: 18, lineLength: 8, display: SPELL_DISPLAY.runs },
  { id: 10, job: WIZARD, cost: 16, effectType: 'strike', power: 22, lineLength: 8 },
  { id: 22, job: WIZARD, cost: 20, effectType: 'burn', power: 8, display: SPELL_DISPLAY.appears },
  { id: 23, job: WIZARD, cost: 18, effectType: 'strike', power: 20, radius: 1, display: SPELL_DISPLAY.appears },
  { id: 33, job: WIZARD, cost: 28, effectType: 'strike', power: 28, radius: 1, display: SPELL_DISPLAY.appears },
  { id: 45, job: TAOIST, cost: 22, effectType: 'strike', power: 24, radius: 1, display: SPELL_DISPLAY.appears },
  {
    id: 52,
    job: WIZARD,
    cost: 34,
    cooldownMs: 3000,
    effectType: 'strike',
    power: 32,
    radius: 2,
    display: SPELL_DISPLAY.appears,
  },
  {
    id: 119,
    job: WIZARD,
    cost: 26,
    cooldownMs: 2000,
    effectType: 'strike',
    power: 26,
    radius: 2,
    display: SPELL_DISPLAY.appears,
  },
  {
    id: 121,
    job: WIZARD,
    cost: 38,
    cooldownMs: 4000,
    effectType: 'strike',
    power: 36,
    radius: 2,
    display: SPELL_DISPLAY.appears,
    needsBook: true,
  },
  { id: 8, job: WIZARD, cost: 8, effectType: 'push', radius: 1, display: SPELL_DISPLAY.pushes },
  { id: 31, job: WIZARD, cost: 15, effectType: 'ward', protectsFrom: 'all', helps: 'caster' },
  { id: 21, job: WIZARD, cost: 10, cooldownMs: 1500, effectType: 'leap' },
  {
    id: 105,
    job: WIZARD,
    cost: 15,
    effectType: 'strike',
    power: -45,
    helps: 'friends',
    display: SPELL_DISPLAY.appears,
  },
  { id: 106, job: WIZARD, cost: 30, cooldownMs: 5000, effectType: 'summon', kind: 'spider', maxPets: 1 },

  { id: 4, job: TAOIST, cost: 0, effectType: 'nothing' },
  {
    id: 13,
    job: TAOIST,
    cost: 8,
    requiredCharm: '护身符',
    effectType: 'strike',
    power: 20,
    display: SPELL_DISPLAY.flies,
  },
  { id: 6, job: TAOIST, cost: 6, requiredCharm: '药粉', effectType: 'poison', display: SPELL_DISPLAY.appears },
  {
    id: 38,
    job: TAOIST,
    cost: 18,
    requiredCharm: '药粉',
    effectType: 'poison',
    radius: 1,
    display: SPELL_DISPLAY.appears,
  },
  {
    id: 85,
    job: TAOIST,
    cost: 26,
    requiredCharm: '护身符',
    effectType: 'strike',
    power: 26,
    radius: 1,
    display: SPELL_DISPLAY.appears,
  },
  { id: 16, job: TAOIST, cost: 16, requiredCharm: '护身符', effectType: 'bind', radius: 1, needsBook: true },
  { id: 2, job: TAOIST, cost: 5, effectType: 'strike', power: -40, helps: 'friends', display: SPELL_DISPLAY.appears },
  {
    id: 29,
    job: TAOIST,
    cost: 12,
    effectType: 'strike',
    power: -40,
    helps: 'friends',
    radius: 1,
    display: SPELL_DISPLAY.appears,
  },
  { id: 57, job: TAOIST, cost: 40, requiredCharm: '护身符', effectType: 'revive', display: SPELL_DISPLAY.appears },
  { id: 17, job: TAOIST, cost: 12, requiredCharm: '护身符', effectType: 'summon', kind: 'skeleton', maxPets: 1 },
  { id: 30, job: TAOIST, cost: 24, requiredCharm: '护身符', effectType: 'summon', kind: 'brute', maxPets: 1 },
  {
    id: 14,
    job: TAOIST,
    cost: 10,
    requiredCharm: '护身符',
    effectType: 'ward',
    protectsFrom: 'magic',
    helps: 'friends',
    radius: 1,
    display: SPELL_DISPLAY.flies,
  },
  {
    id: 15,
    job: TAOIST,
    cost: 10,
    requiredCharm: '护身符',
    effectType: 'ward',
    protectsFrom: 'blows',
    helps: 'friends',
    radius: 1,
    display: SPELL_DISPLAY.flies,
  },
  { id: 18, job: TAOIST, cost: 10, requiredCharm: '护身符', effectType: 'hide', helps: 'caster' },
  {
    id: 19,
    job: TAOIST,
    cost: 16,
    requiredCharm: '护身符',
    effectType: 'hide',
    helps: 'friends',
    radius: 1,
    display: SPELL_DISPLAY.flies,
  },
  { id: 28, job: TAOIST, cost: 4, effectType: 'see' },
  { id: 107, job: TAOIST, cost: 12, cooldownMs: 1500, effectType: 'leap', isAimed: true },

  // Of the server's own design.
  { id: 1001, job: WARRIOR, cost: 12, effectType: 'strike', power: 24, radius: 1, display: SPELL_DISPLAY.appears },
  { id: 1002, job: WIZARD, cost: 14, effectType: 'strike', power: 26, display: SPELL_DISPLAY.flies },
  { id: 1003, job: TAOIST, cost: 14, effectType: 'strike', power: 24, radius: 1, display: SPELL_DISPLAY.appears },
  {
    id: 1004,
    job: TAOIST,
    cost: 14,
    effectType: 'strike',
    power: -50,
    helps: 'caster',
    display: SPELL_DISPLAY.appears,
  },
];
