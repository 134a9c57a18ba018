import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { itemHost } from '../host';
import { kinds } from '../rules/kinds';

import { type InfoText, line } from './info-line';

const WITH_EXTRAS = kinds(5, 6, 10, 11, 15, 16, [18, 30], 48, [51, 54], [62, 89], 178);
/** Texts around the value of each extra attribute, by its place in `NewValue`. */
const EXTRAS = new Map([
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
/** Places in `NewValue` for a skill that gets stronger, and for the percentage. */
const SKILL = 11;
const SKILL_POWER = 12;

function extraText(values: readonly number[], place: number) {
  const value = values[place] ?? 0;
  if (value <= 0) return undefined;
  const [before, after] = EXTRAS.get(place) ?? [];
  if (before !== undefined) return `${before}${value}${after}`;
  const power = values[SKILL_POWER] ?? 0;
  const skillName = place === SKILL && power > 0 ? itemHost.skillName(value) : undefined;
  return skillName ? `增加[${skillName}]技能威力${power}%` : undefined;
}

/** Extra attributes of equipment. */
export function equipmentSuitInfos({ s }: TClientItem): InfoText[] {
  if (!WITH_EXTRAS.has(s.StdMode)) return [];
  return s.NewValue.flatMap((_value, place) => {
    const text = extraText(s.NewValue, place);
    return text ? [line(text, Config.clAqua)] : [];
  });
}
