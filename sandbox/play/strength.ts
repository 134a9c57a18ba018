import type { TAbility } from '../../src/defs/records/ability';
import type { Belongings } from '../items/belongings';
import { type Item, kindOf } from '../items/item';
import type { ItemKind } from '../items/item-kind';

/** What a character can do and bear, under the names of the ability record. */
export type Strength = Omit<TAbility, 'HP' | 'MP' | 'Exp' | 'CreditPoint' | 'NewValue' | 'name'>;

/** Basic health and magic of each job, and what every level adds, the first one included. */
const GROWTH = [
  { HP: 50, hpStep: 15, MP: 15, mpStep: 4 },
  { HP: 35, hpStep: 5, MP: 40, mpStep: 12 },
  { HP: 40, hpStep: 8, MP: 30, mpStep: 8 },
] as const;

const PAIRS = ['AC', 'MaxAC', 'MAC', 'MaxMAC', 'DC', 'MaxDC', 'MC', 'MaxMC', 'SC', 'MaxSC'] as const;
/** Main attribute of each job. It grows faster than the others. */
const BEST = ['DC', 'MC', 'SC'] as const;
const HANDS = ['1', '2'];

export const expFor = (level: number): number => 40 * level * level;

/** `StdMode` of jewels that keep other values than defence in `AC` and `MAC`. */
const JEWELS = [19, 20, 21, 23, 24];
const keepsOtherValue = ({ StdMode }: ItemKind, field: string) => field.endsWith('AC') && JEWELS.includes(StdMode);

const weightOf = (items: readonly Item[]) => items.reduce((sum, item) => sum + (kindOf(item).Weight ?? 1), 0);

export function strengthOf(
  { job, level }: { job: number; level: number },
  { worn, bag }: Pick<Belongings, 'worn' | 'bag'>,
): Strength {
  const things = Object.values(worn).map(kindOf);
  const sum = (field: (typeof PAIRS)[number] | 'HP' | 'MP') =>
    things.reduce((total, kind) => total + (keepsOtherValue(kind, field) ? 0 : (kind[field] ?? 0)), 0);
  const pairs = Object.fromEntries(PAIRS.map((field) => [field, sum(field)])) as Record<(typeof PAIRS)[number], number>;
  const step = 1 + Math.floor(level / 5);
  for (const field of BEST) {
    const share = field === BEST[job] ? 1 : 0.5;
    pairs[field] += Math.ceil(step * share);
    pairs[`Max${field}`] += Math.ceil(2 * step * share);
  }
  const { HP, hpStep, MP, mpStep } = GROWTH[job] ?? GROWTH[0];
  const hands = Object.entries(worn).filter(([slot]) => HANDS.includes(slot));
  const body = Object.entries(worn).filter(([slot]) => !HANDS.includes(slot));
  const weigh = (list: typeof hands) => weightOf(list.map(([, item]) => item));
  return {
    ...pairs,
    Level: level,
    MaxExp: expFor(level),
    MaxHP: HP + hpStep * level + sum('HP'),
    MaxMP: MP + mpStep * level + sum('MP'),
    Weight: weightOf(bag),
    MaxWeight: 200 + 10 * level,
    WearWeight: weigh(body),
    MaxWearWeight: 40 + 3 * level,
    HandWeight: weigh(hands),
    MaxHandWeight: 20 + 2 * level,
  };
}

/** The combat power: one number for all abilities. */
export function powerOf({ MaxHP, MaxMP, ...strength }: Strength): number {
  const points = PAIRS.reduce((sum, field) => sum + strength[field], 0);
  return Math.floor(MaxHP / 2 + MaxMP / 4) + 10 * points;
}
