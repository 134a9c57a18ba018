import { refuse, refuseExplained } from '../answers';
import { type Holder, needLife } from '../items/handing';
import { notice } from '../social/speech';
import type { Character } from '../world/character';
import { Hero } from './hero';
import { HERO_BAG } from './hero-state';

/** The hero of a player. Refuses when he isn't there, or when one of the two is dead. */
export function heroOf(character: Character): Hero {
  needLife(character);
  const { hero } = character;
  return hero instanceof Hero && !hero.dead ? hero : refuse();
}

/** The hero's bag. */
export const heroHolder: Holder = {
  bagOf(character) {
    if (!character.hero || character.hero.dead) {
      character.send(notice('你的英雄不在身边，或是倒下了。'));
      refuseExplained();
    }
    return heroOf(character).state.bag;
  },
  size: () => HERO_BAG,
  ADDITEM: 'HEROADDITEM',
  UPDATEITEM: 'HEROUPDATEITEM',
};
