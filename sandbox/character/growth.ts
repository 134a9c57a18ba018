import { affordableSteps, attributeGains } from '../../src/defs/bonus-gains';
import { _MAKEWORD } from '../../src/net/words';
import type { Inventory } from '../items/inventory';
import { kindOf } from '../items/item';
import { type Stats, statsOf } from '../play/stats';

/** How many bonus points raise each attribute by one. */
export const pointsPerStep = { DC: 3, MC: 3, SC: 3, AC: 4, MAC: 4, HP: 1, MP: 1, Hit: 5, Speed: 5 } as const;
type BonusStat = keyof typeof pointsPerStep;
export const bonusStats = Object.keys(pointsPerStep) as readonly BonusStat[];
export const RANGE_STATS = ['DC', 'MC', 'SC', 'AC', 'MAC'] as const;

/** What a player has chosen for his character: points and fashion. */
export const freshGrowth = () => ({
  /** Bonus points that he has spent on each attribute. */
  invested: {} as Partial<Record<BonusStat, number>>,
  showsFashion: true,
  heroShowsFashion: true,
  /** The jewel casket has been opened. It stays open. */
  hasCasket: false,
});

type Invested = ReturnType<typeof freshGrowth>['invested'];
type JobAndLevel = Parameters<typeof statsOf>[0];

/**
 * The least and the most of an attribute without equipment or points. The gains by bonus points depend on both, and the
 * client receives them in this form, as one number.
 */
export const packedBaseRange = (role: JobAndLevel, field: (typeof RANGE_STATS)[number]) => {
  const baseStats = statsOf(role, { worn: {}, bag: [] });
  return _MAKEWORD(baseStats[field], baseStats[`Max${field}`]);
};

/** By how much a player has raised an attribute with bonus points. */
const boughtSteps = (invested: Invested, field: BonusStat) =>
  affordableSteps(invested[field] ?? 0, pointsPerStep[field]);

/** Adds what the player's bonus points have bought. They first raise whichever end of an attribute's range lags. */
export function addBonusPoints(stats: Stats, role: JobAndLevel, invested: Invested): Stats {
  const raisedStats = { ...stats };
  for (const field of RANGE_STATS) {
    const { minGain, maxGain } = attributeGains(boughtSteps(invested, field), packedBaseRange(role, field));
    raisedStats[field] += minGain;
    raisedStats[`Max${field}`] += maxGain;
  }
  raisedStats.MaxHP += boughtSteps(invested, 'HP');
  raisedStats.MaxMP += boughtSteps(invested, 'MP');
  return raisedStats;
}

const BASE_HIT = 5;
const BASE_SPEED = 15;
/** Jewels that don't raise the defence, by `StdMode`: what their `MaxAC` and their `MaxMAC` raise. */
const jewelTraits = new Map<number, readonly [Trait, Trait | null]>([
  [19, ['antiMagic', null]],
  [20, ['hit', 'speed']],
  [21, ['healthRecover', 'spellRecover']],
  [23, ['antiPoison', 'poisonRecover']],
  [24, ['hit', 'speed']],
]);
type Trait = 'hit' | 'speed' | 'antiMagic' | 'antiPoison' | 'poisonRecover' | 'healthRecover' | 'spellRecover';

/** Accuracy (`hit`), agility (`speed`), resistances and recovery, by his jewels and bonus points. */
export function traitsOf(worn: Inventory['worn'], invested: Invested): Record<Trait, number> {
  const baseTraits = {
    hit: BASE_HIT + boughtSteps(invested, 'Hit'),
    speed: BASE_SPEED + boughtSteps(invested, 'Speed'),
  };
  const traits = { ...baseTraits, antiMagic: 0, antiPoison: 0, poisonRecover: 0, healthRecover: 0, spellRecover: 0 };
  for (const { StdMode, MaxAC = 0, MaxMAC = 0 } of Object.values(worn).map(kindOf)) {
    // These jewels don't protect: what they raise instead is in their fields for defence.
    const [acTrait, macTrait] = jewelTraits.get(StdMode) ?? [];
    if (acTrait) traits[acTrait] += MaxAC;
    if (macTrait) traits[macTrait] += MaxMAC;
  }
  return traits;
}
