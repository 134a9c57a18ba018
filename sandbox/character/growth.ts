import { gainsOf, stepsOf } from '../../src/defs/bonus-gains';
import { _MAKEWORD } from '../../src/net/words';
import type { Belongings } from '../items/belongings';
import { kindOf } from '../items/item';
import { type Strength, strengthOf } from '../play/strength';

/** How many bonus points raise each attribute by one. */
export const prices = { DC: 3, MC: 3, SC: 3, AC: 4, MAC: 4, HP: 1, MP: 1, Hit: 5, Speed: 5 } as const;
type Field = keyof typeof prices;
export const fields = Object.keys(prices) as readonly Field[];
export const PAIRS = ['DC', 'MC', 'SC', 'AC', 'MAC'] as const;

/** What a player has chosen for his character: points and fashion. */
export const freshGrowth = () => ({
  invested: {} as Partial<Record<Field, number>>,
  showsFashion: true,
  heroShowsFashion: true,
  /** The jewel casket has been opened. It stays open. */
  hasCasket: false,
});

type Invested = ReturnType<typeof freshGrowth>['invested'];
type Who = Parameters<typeof strengthOf>[0];

/** The least and the most of an attribute without equipment or points, as one number. */
export const baseOf = (who: Who, field: (typeof PAIRS)[number]) => {
  const bare = strengthOf(who, { worn: {}, bag: [] });
  return _MAKEWORD(bare[field], bare[`Max${field}`]);
};

const raisedBy = (invested: Invested, field: Field) => stepsOf(invested[field] ?? 0, prices[field]);

/** Adds what the points have bought. */
export function withPoints(strength: Strength, who: Who, invested: Invested): Strength {
  const raised = { ...strength };
  for (const field of PAIRS) {
    const { least, most } = gainsOf(raisedBy(invested, field), baseOf(who, field));
    raised[field] += least;
    raised[`Max${field}`] += most;
  }
  raised.MaxHP += raisedBy(invested, 'HP');
  raised.MaxMP += raisedBy(invested, 'MP');
  return raised;
}

const HIT = 5;
const SPEED = 15;
/** Jewels that don't raise the defence, by `StdMode`: what their `MaxAC` and their `MaxMAC` raise. */
const gifts = new Map<number, readonly [Trait, Trait | null]>([
  [19, ['antiMagic', null]],
  [20, ['hit', 'speed']],
  [21, ['healthRecover', 'spellRecover']],
  [23, ['antiPoison', 'poisonRecover']],
  [24, ['hit', 'speed']],
]);
type Trait = 'hit' | 'speed' | 'antiMagic' | 'antiPoison' | 'poisonRecover' | 'healthRecover' | 'spellRecover';

export function traitsOf(worn: Belongings['worn'], invested: Invested): Record<Trait, number> {
  const traits = { hit: HIT + raisedBy(invested, 'Hit'), speed: SPEED + raisedBy(invested, 'Speed') };
  const all = { ...traits, antiMagic: 0, antiPoison: 0, poisonRecover: 0, healthRecover: 0, spellRecover: 0 };
  for (const { StdMode, MaxAC = 0, MaxMAC = 0 } of Object.values(worn).map(kindOf)) {
    const [first, second] = gifts.get(StdMode) ?? [];
    if (first) all[first] += MaxAC;
    if (second) all[second] += MaxMAC;
  }
  return all;
}
