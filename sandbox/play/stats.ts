import type { TAbility } from '../../src/defs/records/ability';
import type { Inventory } from '../items/inventory';
import { type Item, kindOf } from '../items/item';
import type { ItemKind } from '../items/item-kind';

/** What a character can do and bear, under the names of the ability record. */
export type Stats = Omit<TAbility, 'HP' | 'MP' | 'Exp' | 'CreditPoint' | 'NewValue' | 'name'>;

/** Basic health and magic of each job, and what every level adds, the first one included. */
const JOB_GROWTH = [
  { HP: 50, hpPerLevel: 15, MP: 15, mpPerLevel: 4 },
  { HP: 35, hpPerLevel: 5, MP: 40, mpPerLevel: 12 },
  { HP: 40, hpPerLevel: 8, MP: 30, mpPerLevel: 8 },
] as const;

/** Attributes with a least and a most value. */
const RANGE_STATS = ['AC', 'MaxAC', 'MAC', 'MaxMAC', 'DC', 'MaxDC', 'MC', 'MaxMC', 'SC', 'MaxSC'] as const;
/** Main attribute of each job. It grows faster than the others. */
const MAIN_STATS = ['DC', 'MC', 'SC'] as const;
/** Slots of what the hands hold; its weight counts separately. */
const HAND_SLOTS = ['1', '2'];

/** Experience that a level needs until the next one. */
export const expForLevel = (level: number): number => 40 * level * level;

/** `StdMode` of jewels that keep traits, such as accuracy, in `AC` and `MAC` in place of defence. */
const TRAIT_JEWEL_MODES = [19, 20, 21, 23, 24];
const isTraitField = ({ StdMode }: ItemKind, field: string) =>
  field.endsWith('AC') && TRAIT_JEWEL_MODES.includes(StdMode);

const totalWeight = (items: readonly Item[]) => items.reduce((sum, item) => sum + (kindOf(item).Weight ?? 1), 0);

/** What a person of this job and level can do and bear with his equipment. Bonus points are not included. */
export function statsOf(
  { job, level }: { job: number; level: number },
  { worn, bag }: Pick<Inventory, 'worn' | 'bag'>,
): Stats {
  const wornKinds = Object.values(worn).map(kindOf);
  // Some jewels keep traits, such as accuracy, in the fields for defence. Those are not counted here.
  const sumOfWorn = (field: (typeof RANGE_STATS)[number] | 'HP' | 'MP') =>
    wornKinds.reduce((total, kind) => total + (isTraitField(kind, field) ? 0 : (kind[field] ?? 0)), 0);
  const rangeStats = Object.fromEntries(RANGE_STATS.map((field) => [field, sumOfWorn(field)])) as Record<
    (typeof RANGE_STATS)[number],
    number
  >;
  // Attack, magic and Taoism: each job has one of them, and the other two grow half as fast.
  const growth = 1 + Math.floor(level / 5);
  for (const field of MAIN_STATS) {
    const share = field === MAIN_STATS[job] ? 1 : 0.5;
    rangeStats[field] += Math.ceil(growth * share);
    rangeStats[`Max${field}`] += Math.ceil(2 * growth * share);
  }
  const { HP, hpPerLevel, MP, mpPerLevel } = JOB_GROWTH[job] ?? JOB_GROWTH[0];
  const handItems = Object.entries(worn).filter(([slot]) => HAND_SLOTS.includes(slot));
  const bodyItems = Object.entries(worn).filter(([slot]) => !HAND_SLOTS.includes(slot));
  const weightOfEntries = (entries: typeof handItems) => totalWeight(entries.map(([, item]) => item));
  return {
    ...rangeStats,
    Level: level,
    MaxExp: expForLevel(level),
    MaxHP: HP + hpPerLevel * level + sumOfWorn('HP'),
    MaxMP: MP + mpPerLevel * level + sumOfWorn('MP'),
    Weight: totalWeight(bag),
    MaxWeight: 200 + 10 * level,
    WearWeight: weightOfEntries(bodyItems),
    MaxWearWeight: 40 + 3 * level,
    HandWeight: weightOfEntries(handItems),
    MaxHandWeight: 20 + 2 * level,
  };
}

/** The combat power that a player reads on his screen: one number for all his abilities. */
export function combatPower({ MaxHP, MaxMP, ...stats }: Stats): number {
  const points = RANGE_STATS.reduce((sum, field) => sum + stats[field], 0);
  return Math.floor(MaxHP / 2 + MaxMP / 4) + 10 * points;
}
