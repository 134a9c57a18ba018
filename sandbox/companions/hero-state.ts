import type { Belongings } from '../items/belongings';
import type { Learned } from '../play/skills';

/** What a hero does while he has no other order. The button switches through them in this order. */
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
  /** He is with his player, or will be as soon as the player comes back. */
  isOut: boolean;
  /** The player's button calls him, and not the generals of the army. */
  isCalled: boolean;
}

const WARRIOR = 0;
/** Skills that every hero has from the start: basic swordsmanship, the power blow, the sweep and the fire blow. */
const FIRST_SKILLS = [3, 7, 25, 26];

export const freshHero = (): HeroState => ({
  name: '随行侠女',
  sex: 1,
  job: WARRIOR,
  level: 0,
  exp: 0,
  loyalty: 60,
  bag: [],
  worn: {},
  mood: '攻击',
  isOut: false,
  isCalled: true,
  skills: FIRST_SKILLS.map((id) => ({ id, level: 0, train: 0, key: 0 })),
});

export const HERO_BAG = 40;
