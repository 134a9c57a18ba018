import type { Belongings } from '../items/belongings';

/** What a hero owns, and how far he is. Plain data, as it is kept in the file. */
export interface HeroState extends Pick<Belongings, 'bag' | 'worn'> {
  name: string;
}

export const freshHero = (): HeroState => ({ name: '随行侠客', bag: [], worn: {} });
export const HERO_BAG = 40;
