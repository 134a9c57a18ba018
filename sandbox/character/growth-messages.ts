import type { TNakedAbility } from '../../src/defs/records/ability';
import type { RecordInput } from '../../src/defs/wire/record';
import { _MAKEWORD } from '../../src/net/words';
import { serverPacket } from '../server-packet';
import type { Character } from '../world/character';
import { packedBaseRange, pointsPerStep, RANGE_STATS, traitsOf } from './growth';

/** Points that are still to be spent. Each new level brings one. */
export const unspentPoints = ({ role, savedData }: Character) =>
  role.level - 1 - Object.values(savedData.character.invested).reduce((sum, points) => sum + points, 0);

/** How many bonus points he can still spend, and what they buy. */
export function bonusPointsMessage(character: Character) {
  const { role, savedData } = character;
  const base = Object.fromEntries(RANGE_STATS.map((field) => [field, packedBaseRange(role, field)]));
  const body: Record<'step' | 'invested' | 'base', RecordInput<typeof TNakedAbility>> = {
    step: pointsPerStep,
    invested: savedData.character.invested,
    base,
  };
  return serverPacket('ADJUST_BONUS', { record: unspentPoints(character), body });
}

/** Accuracy, agility, resistances and recovery of a character. */
export function traitsMessage({ items, savedData }: Character) {
  const { hit, speed, ...traits } = traitsOf(items.worn, savedData.character.invested);
  return serverPacket('SUBABILITY', {
    record: traits.antiMagic,
    param: _MAKEWORD(hit, speed),
    tag: _MAKEWORD(traits.antiPoison, traits.poisonRecover),
    series: _MAKEWORD(traits.healthRecover, traits.spellRecover),
  });
}

/** Marks an answer about the hero's fashion. */
const HERO_ANSWER_TAG = 1;
export const heroFashionMessage = ({ savedData: { character } }: Character) =>
  serverPacket('SHOWFASHION', { tag: HERO_ANSWER_TAG, series: Number(character.heroShowsFashion) });

const CASKET_STATE = { closed: 1, open: 2 };
const HAS_BLESSING_BOX = 1;

/**
 * Whether a character shows his fashion over his clothes, and which of his two boxes for jewels he can use: always the
 * blessing box, and the casket once it has been opened.
 */
export const fashionAndCasketMessage = ({ savedData: { character } }: Character) =>
  serverPacket('SHOWFASHION', {
    param: _MAKEWORD(HAS_BLESSING_BOX, character.hasCasket ? CASKET_STATE.open : CASKET_STATE.closed),
    series: Number(character.showsFashion),
  });
