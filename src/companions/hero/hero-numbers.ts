import { Config } from '../../defs/config';
import { getJobName } from '../../res/rules/names';
import { makeBigNum } from '../../res/rules/numbers';
import { formatRange, type NamedValue, tenthsAsPercent, weightText } from '../../ui/kit/index';

/** The lines of the page "状态" in the hero's window. */
export function heroStateLines(): NamedValue[] {
  const { m_Abil: ability, skin_feature: look } = Config.g_myHero ?? {};
  if (!ability) return [];
  return [
    ['职   业：    ', look ? getJobName(look.btJob) : ''],
    ['等   级：    ', ability.Level],
    ['当前经验：', ability.Exp],
    ['升级经验：', ability.MaxExp],
    ['生命值：    ', `${makeBigNum(ability.HP)} / ${makeBigNum(ability.MaxHP)}`],
    ['魔法值：    ', `${makeBigNum(ability.MP)} / ${makeBigNum(ability.MaxMP)}`],
    // The client doesn't receive these values.
    ['药力值：    ', 0],
    ['酒量值：    ', 0],
    ['酒量进度：', 0],
  ];
}

/** The lines of the page "属性" in the hero's window. */
export function heroAttributeLines(): NamedValue[] {
  const ability = Config.g_myHero?.m_Abil;
  if (!ability) return [];
  return [
    ['防   御：    ', formatRange(ability.AC, ability.MaxAC)],
    ['魔   御：    ', formatRange(ability.MAC, ability.MaxMAC)],
    ['攻   击：    ', formatRange(ability.DC, ability.MaxDC)],
    ['魔   法：    ', formatRange(ability.MC, ability.MaxMC)],
    ['道   术：    ', formatRange(ability.SC, ability.MaxSC)],
    ['背包重量：', weightText(ability.Weight, ability.MaxWeight)],
    ['穿戴重量：', weightText(ability.WearWeight, ability.MaxWearWeight)],
    ['腕   力：    ', weightText(ability.HandWeight, ability.MaxHandWeight)],
    ['魔法躲避：', tenthsAsPercent(Config.g_nHeroAntiMagic)],
    ['毒物躲避：', tenthsAsPercent(Config.g_nHeroAntiPoison)],
    ['体力恢复：', tenthsAsPercent(Config.g_nHeroHealthRecover)],
    ['魔法恢复：', tenthsAsPercent(Config.g_nHeroSpellRecover)],
    // The client doesn't receive this value.
    ['攻击速度：', undefined],
    ['精确度：    ', Config.g_nHeroHitPoint],
    ['敏捷度：    ', Config.g_nHeroSpeedPoint],
    ['中毒回复：', tenthsAsPercent(Config.g_nHeroPoisonRecover)],
  ];
}
