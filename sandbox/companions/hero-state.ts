import type { Inventory } from '../items/inventory';
import { SKILL } from '../play/skill-ids';
import type { LearnedSkill } from '../play/skills';

/** What a hero does while he has no other order, in the words that his player reads. */
export const MOOD = { attack: '攻击', rest: '休息', follow: '跟随' } as const;
export type Mood = (typeof MOOD)[keyof typeof MOOD];
/** The button switches through the moods in this order. */
export const heroMoods: readonly Mood[] = Object.values(MOOD);

/** What a hero is, owns and knows. Plain data, as it is kept in the file. */
export interface HeroState extends Pick<Inventory, 'bag' | 'worn'> {
  name: string;
  sex: number;
  job: number;
  /** 0 before he comes for the first time. */
  level: number;
  exp: number;
  /** From 0 to 100. */
  loyalty: number;
  skills: LearnedSkill[];
  mood: Mood;
  /** He is with his player, or will be as soon as the player comes back. */
  isOut: boolean;
  /** The player's button calls him, and not the generals of the army. */
  isCalled: boolean;
}

const WARRIOR_JOB = 0;
/** Skills that every hero has from the start. */
const FIRST_SKILLS = [SKILL.swordsmanship, SKILL.powerBlow, SKILL.sweep, SKILL.fireBlow];

export const freshHeroState = (): HeroState => ({
  name: '随行侠女',
  sex: 1,
  job: WARRIOR_JOB,
  level: 0,
  exp: 0,
  loyalty: 60,
  bag: [],
  worn: {},
  mood: MOOD.attack,
  // He comes into the world only when his player calls him.
  isOut: false,
  // The player's button calls the hero, until he chooses the generals instead.
  isCalled: true,
  skills: FIRST_SKILLS.map((id) => ({ id, level: 0, train: 0, key: 0 })),
});

export const HERO_BAG_SLOTS = 40;
