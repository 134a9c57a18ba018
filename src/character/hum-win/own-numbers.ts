import { Config } from '../../defs/config';
import type { TAbility } from '../../defs/records/ability';
import { getJobName } from '../../res/rules/names';
import { makeBigNum } from '../../res/rules/numbers';
import { formatRange, type NamedValue, tenthsAsPercent, weightText } from '../../ui/kit/index';

/** Lines for the player's job, level, health and currencies. */
export function stateLines(ability: TAbility, job: number): NamedValue[] {
  const { g_nGameDiamond, g_nGameGird, g_GamePointNum, g_GameGoldNum, g_gamePopNum, g_gameGlory } = Config;
  return [
    ['职       业:', getJobName(job)],
    ['等       级:', ability.Level],
    ['当前经验:', ability.Exp],
    ['升级经验:', ability.MaxExp],
    ['生  命  值:', `${makeBigNum(ability.HP)} / ${makeBigNum(ability.MaxHP)}`],
    ['魔  法  值:', `${makeBigNum(ability.MP)} / ${makeBigNum(ability.MaxMP)}`],
    // The client doesn't receive these values.
    ['药  力  值:', 0],
    ['酒  量  值:', 0],
    ['酒量进度:', 0],
    ...[g_nGameDiamond, g_nGameGird, g_GamePointNum, g_GameGoldNum].map(
      ({ key, value }) => [`${key}:`, value] as const,
    ),
    [`${g_gamePopNum.key}:`, ability.CreditPoint],
    [`${g_gameGlory.key}:`, g_gameGlory.value],
  ];
}

/** Lines for the player's attributes, such as attack, defence and weight. */
export function attributeLines(ability: TAbility): NamedValue[] {
  // The server numbers its further attributes.
  const { NewValue: bonusValues } = ability;
  const bonusPercent = (index: number) => `${bonusValues[index] ?? 0}%`;
  return [
    ['防       御:', formatRange(ability.AC, ability.MaxAC)],
    ['魔       御:', formatRange(ability.MAC, ability.MaxMAC)],
    ['攻       击:', formatRange(ability.DC, ability.MaxDC)],
    ['魔       法:', formatRange(ability.MC, ability.MaxMC)],
    ['道       术:', formatRange(ability.SC, ability.MaxSC)],
    ['背包重量:', weightText(ability.Weight, ability.MaxWeight)],
    ['穿戴重量:', weightText(ability.WearWeight, ability.MaxWearWeight)],
    ['腕       力:', weightText(ability.HandWeight, ability.MaxHandWeight)],
    ['魔法躲避:', tenthsAsPercent(Config.g_nMyAntiMagic)],
    ['毒物躲避:', tenthsAsPercent(Config.g_nMyAntiPoison)],
    ['体力恢复:', tenthsAsPercent(Config.g_nMyHealthRecover)],
    ['魔法恢复:', tenthsAsPercent(Config.g_nMySpellRecover)],
    ['攻击速度:', Config.rolespeed],
    ['精  确  度:', Config.g_nMyHitPoint],
    ['敏  捷  度:', Config.g_nMySpeedPoint],
    ['中毒回复:', tenthsAsPercent(Config.g_nMyPoisonRecover)],
    ['致命一击:', bonusPercent(0)],
    ['攻击伤害:', bonusPercent(1)],
    ['物伤减少:', bonusPercent(2)],
    ['魔伤减少:', bonusPercent(3)],
    ['忽视防御:', bonusPercent(4)],
    ['伤害反弹:', bonusPercent(5)],
    ['体质增加:', bonusValues[6]],
    ['经验附加:', bonusPercent(7)],
    ['怒气恢复:', bonusPercent(8)],
    ['合击伤害:', bonusPercent(9)],
    ['目标暴率:', bonusPercent(10)],
    ['魔力增加:', bonusValues[13]],
    ['人物血量:', bonusPercent(14)],
    ['人物魔力:', bonusPercent(15)],
  ];
}
