import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { itemHost } from '../host';
import { rangeSet } from '../rules/kinds';

import { type InfoText, textLine } from './info-line';

const KINDS_WITH_EXTRAS = rangeSet(5, 6, 10, 11, 15, 16, [18, 30], 48, [51, 54], [62, 89], 178);
/** Texts around the value of each extra attribute, by its index in `NewValue`. */
const EXTRA_TEXTS = new Map([
  [0, ['暴击几率增加: ', '%']],
  [1, ['增加攻击伤害: ', '%']],
  [2, ['物理伤害减少: ', '%']],
  [3, ['魔法伤害减少: ', '%']],
  [4, ['忽视目标防御: ', '%']],
  [5, ['所有伤害反弹: ', '%']],
  [6, ['人物体质增加: ', '']],
  [7, ['装备附加经验: ', '%']],
  [8, ['怒气恢复增加: ', '%']],
  [9, ['合击攻击增加: ', '%']],
  [10, ['增加目标暴率: ', '%']],
  [13, ['人物魔力增加: ', '']],
  [14, ['人物体力增加: ', '%']],
  [15, ['人物魔力增加: ', '%']],
]);
/** Indexes in `NewValue` of the id of a skill that gets stronger, and of the percentage. */
const SKILL_ID_INDEX = 11;
const SKILL_POWER_INDEX = 12;

/** The text for one of an item's extra attributes. A bonus for a skill takes two values: its id and the percentage. */
function extraText(values: readonly number[], index: number) {
  const value = values[index] ?? 0;
  if (value <= 0) return undefined;
  const [textBefore, textAfter] = EXTRA_TEXTS.get(index) ?? [];
  if (textBefore !== undefined) return `${textBefore}${value}${textAfter}`;
  const skillPower = values[SKILL_POWER_INDEX] ?? 0;
  const skillName = index === SKILL_ID_INDEX && skillPower > 0 ? itemHost.skillName(value) : undefined;
  return skillName ? `增加[${skillName}]技能威力${skillPower}%` : undefined;
}

/** Lines for the extra attributes of equipment. */
export function equipmentSuitInfos({ s }: TClientItem): InfoText[] {
  if (!KINDS_WITH_EXTRAS.has(s.StdMode)) return [];
  return s.NewValue.flatMap((_value, index) => {
    const text = extraText(s.NewValue, index);
    return text ? [textLine(text, Config.clAqua)] : [];
  });
}
