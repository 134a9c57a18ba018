import { affordableSteps, attributeGains } from '../../defs/bonus-gains';
import { Config } from '../../defs/config';
import type { TNakedAbility } from '../../defs/records/ability';
import type { AttributeDate } from '../../defs/records/ui';
import { ownAbility } from '../../items/rules/player';

/** The attributes on which points can be spent. If an attribute is a range, `maxField` is that of its upper end. */
export const bonusAttributes = [
  { name: '物理攻击', field: 'DC', maxField: 'MaxDC' },
  { name: '魔法攻击', field: 'MC', maxField: 'MaxMC' },
  { name: '道术攻击', field: 'SC', maxField: 'MaxSC' },
  { name: '物理防御', field: 'AC', maxField: 'MaxAC' },
  { name: '魔法防御', field: 'MAC', maxField: 'MaxMAC' },
  { name: '生  命  值', field: 'HP' },
  { name: '魔  法  值', field: 'MP' },
  { name: '命        中', field: 'Hit' },
  { name: '躲        避', field: 'Speed' },
] as const satisfies readonly { name: string; field: keyof TNakedAbility; maxField?: keyof TNakedAbility }[];

/**
 * The attributes as they will be with the bonus points that the player has given them, but not yet sent. An attribute
 * rises by one step for every `pointsPerStep` points.
 */
export function previewBonusRows(): AttributeDate[] {
  const {
    g_BonusTick: pointsPerStep,
    g_BonusAbil: investedPoints,
    g_NakedAbil: baseValues,
    g_BonusAbilChg: pendingPoints,
  } = Config;
  const ability = ownAbility();
  if (!pointsPerStep || !investedPoints || !baseValues || !pendingPoints || !ability) return [];
  const currentValues = {
    HP: ability.MaxHP,
    MP: ability.MaxMP,
    Hit: Config.g_nMyHitPoint ?? 0,
    Speed: Config.g_nMySpeedPoint ?? 0,
  };
  return bonusAttributes.map((attribute) => {
    const { name, field } = attribute;
    const pointColumns = {
      name,
      undisAtrrMin: pendingPoints[field] + investedPoints[field],
      undisAtrrMax: pointsPerStep[field],
      disAtrr: pendingPoints[field],
    };
    if ('maxField' in attribute) {
      const currentGain = attributeGains(
        affordableSteps(investedPoints[field], pointsPerStep[field]),
        baseValues[field],
      );
      const newGain = attributeGains(
        affordableSteps(pointColumns.undisAtrrMin, pointsPerStep[field]),
        baseValues[field],
      );
      return {
        ...pointColumns,
        attrValeMin: ability[attribute.field] + newGain.minGain - currentGain.minGain,
        attrValeMax: ability[attribute.maxField] + newGain.maxGain - currentGain.maxGain,
      };
    }
    // Only agility is raised by points that have no price.
    const hasNoPrice = field === 'Speed' && pointsPerStep[field] <= 0;
    const gain = hasNoPrice ? pendingPoints[field] : affordableSteps(pendingPoints[field], pointsPerStep[field]);
    return { ...pointColumns, attrValeMin: 0, attrValeMax: currentValues[attribute.field] + gain };
  });
}
