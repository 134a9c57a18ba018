import { refuse, refuseExplained } from '../answers';
import { type BagOwner, requireAlive } from '../items/bag';
import { systemMessage } from '../social/chat-messages';
import type { Character } from '../world/character';
import { Hero } from './hero';
import { HERO_BAG_SLOTS } from './hero-state';

/** The hero of a player. Refuses when he isn't there, or when one of the two is dead. */
export function requireHero(character: Character): Hero {
  requireAlive(character);
  const { hero } = character;
  return hero instanceof Hero && !hero.dead ? hero : refuse();
}

/** The hero's bag. */
export const heroBagOwner: BagOwner = {
  itemsOf(character) {
    if (!character.hero || character.hero.dead) {
      character.send(systemMessage('你的英雄不在身边，或是倒下了。'));
      refuseExplained();
    }
    return requireHero(character).state.bag;
  },
  capacityOf: () => HERO_BAG_SLOTS,
  ADDITEM: 'HEROADDITEM',
  UPDATEITEM: 'HEROUPDATEITEM',
};
