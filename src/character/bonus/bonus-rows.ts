import { gainsOf, stepsOf } from '../../defs/bonus-gains';
import { Config } from '../../defs/config';
import type { TNakedAbility } from '../../defs/records/ability';
import type { AttributeDate } from '../../defs/records/ui';
import { ownAbility } from '../../items/rules/player';

/** The attributes on which points can be spent. If an attribute is a range, `most` is the field of its upper end. */
export const bonusAttributes = [
  { name: '物理攻击', field: 'DC', most: 'MaxDC' },
  { name: '魔法攻击', field: 'MC', most: 'MaxMC' },
  { name: '道术攻击', field: 'SC', most: 'MaxSC' },
  { name: '物理防御', field: 'AC', most: 'MaxAC' },
  { name: '魔法防御', field: 'MAC', most: 'MaxMAC' },
  { name: '生  命  值', field: 'HP' },
  { name: '魔  法  值', field: 'MP' },
  { name: '命        中', field: 'Hit' },
  { name: '躲        避', field: 'Speed' },
] as const satisfies readonly { name: string; field: keyof TNakedAbility; most?: keyof TNakedAbility }[];

/** The attributes as they will be after the points that are not yet sent. */
export function bonusRows(): AttributeDate[] {
  const { g_BonusTick: price, g_BonusAbil: invested, g_NakedAbil: base, g_BonusAbilChg: change } = Config;
  const own = ownAbility();
  if (!price || !invested || !base || !change || !own) return [];
  const currentValues = {
    HP: own.MaxHP,
    MP: own.MaxMP,
    Hit: Config.g_nMyHitPoint ?? 0,
    Speed: Config.g_nMySpeedPoint ?? 0,
  };
  return bonusAttributes.map((one) => {
    const { name, field } = one;
    const points = {
      name,
      undisAtrrMin: change[field] + invested[field],
      undisAtrrMax: price[field],
      disAtrr: change[field],
    };
    if ('most' in one) {
      const before = gainsOf(stepsOf(invested[field], price[field]), base[field]);
      const after = gainsOf(stepsOf(points.undisAtrrMin, price[field]), base[field]);
      return {
        ...points,
        attrValeMin: own[one.field] + after.least - before.least,
        attrValeMax: own[one.most] + after.most - before.most,
      };
    }
    // Only agility is raised by points that have no price.
    const isFree = field === 'Speed' && price[field] <= 0;
    const gain = isFree ? change[field] : stepsOf(change[field], price[field]);
    return { ...points, attrValeMin: 0, attrValeMax: currentValues[one.field] + gain };
  });
}
