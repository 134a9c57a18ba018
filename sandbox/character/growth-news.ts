import type { TNakedAbility } from '../../src/defs/records/ability';
import type { RecordInput } from '../../src/defs/wire/record';
import { _MAKEWORD } from '../../src/net/words';
import { tell } from '../tell';
import type { Character } from '../world/character';
import { baseOf, PAIRS, prices, traitsOf } from './growth';

/** Points that are still to be spent. Each new level brings one. */
export const freePoints = ({ role, parts }: Character) =>
  role.level - 1 - Object.values(parts.character.invested).reduce((sum, points) => sum + points, 0);

export function bonusNews(character: Character) {
  const { role, parts } = character;
  const base = Object.fromEntries(PAIRS.map((field) => [field, baseOf(role, field)]));
  const body: Record<'step' | 'invested' | 'base', RecordInput<typeof TNakedAbility>> = {
    step: prices,
    invested: parts.character.invested,
    base,
  };
  return tell('ADJUST_BONUS', { record: freePoints(character), body });
}

/** Accuracy, agility, resistances and recovery of a character. */
export function traitNews({ items, parts }: Character) {
  const { hit, speed, ...traits } = traitsOf(items.worn, parts.character.invested);
  return tell('SUBABILITY', {
    record: traits.antiMagic,
    param: _MAKEWORD(hit, speed),
    tag: _MAKEWORD(traits.antiPoison, traits.poisonRecover),
    series: _MAKEWORD(traits.healthRecover, traits.spellRecover),
  });
}

/** Marks an answer about the hero's fashion. */
const OF_HERO = 1;
export const heroFashionNews = ({ parts: { character } }: Character) =>
  tell('SHOWFASHION', { tag: OF_HERO, series: Number(character.heroShowsFashion) });

const CASKET = { closed: 1, open: 2 };
const GOD_BLESS = 1;

export const fashionNews = ({ parts: { character } }: Character) =>
  tell('SHOWFASHION', {
    param: _MAKEWORD(GOD_BLESS, character.hasCasket ? CASKET.open : CASKET.closed),
    series: Number(character.showsFashion),
  });
