import type { Belongings } from '../items/belongings';
import type { Learned } from '../play/skills';

/** What a hero does while nobody tells him anything else, in the order in which the button changes it. */
export const moods = ['攻击', '休息', '跟随'] as const;
export type Mood = (typeof moods)[number];

/** What a hero is, owns and knows. Plain data, as it is kept in the file. */
export interface HeroState extends Pick<Belongings, 'bag' | 'worn'> {
  name: string;
  sex: number;
  job: number;
  /** 0 before he comes for the first time. */
  level: number;
  exp: number;
  /** From 0 to 100. */
  loyalty: number;
  skills: Learned[];
  mood: Mood;
  /** He is with his player, or will be as soon as that one comes back. */
  isOut: boolean;
  /** The player's button calls him, and not the generals of the army. */
  isCalled: boolean;
}

const WARRIOR = 0;
/** What every hero has learned: the blow that goes deeper, the sweep and the burning blow. */
const FIRST_SKILLS = [3, 7, 25, 26];

export const freshHero = (): HeroState => ({
  ...{ name: '随行侠女', sex: 1, job: WARRIOR, level: 0, exp: 0, loyalty: 60 },
  ...{ bag: [], worn: {}, mood: '攻击', isOut: false, isCalled: true },
  skills: FIRST_SKILLS.map((id) => ({ id, level: 0, train: 0, key: 0 })),
});

export const HERO_BAG = 40;
