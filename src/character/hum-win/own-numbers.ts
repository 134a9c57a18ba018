import { Config } from '../../defs/config';
import type { TAbility } from '../../defs/records/ability';
import { getJobName } from '../../res/rules/names';
import { makeBigNum } from '../../res/rules/numbers';
import { type NumberLine, range, tenfoldPercent, weightText } from '../../ui/kit/index';

/** Lines for the player's job, level, health and currencies. */
export function stateLines(own: TAbility, job: number): NumberLine[] {
  const { g_nGameDiamond, g_nGameGird, g_GamePointNum, g_GameGoldNum, g_gamePopNum, g_gameGlory } = Config;
  return [
    ['职       业:', getJobName(job)],
    ['等       级:', own.Level],
    ['当前经验:', own.Exp],
    ['升级经验:', own.MaxExp],
    ['生  命  值:', `${makeBigNum(own.HP)} / ${makeBigNum(own.MaxHP)}`],
    ['魔  法  值:', `${makeBigNum(own.MP)} / ${makeBigNum(own.MaxMP)}`],
    ['药  力  值:', 0],
    ['酒  量  值:', 0],
    ['酒量进度:', 0],
    ...[g_nGameDiamond, g_nGameGird, g_GamePointNum, g_GameGoldNum].map(
      ({ key, value }) => [`${key}:`, value] as const,
    ),
    [`${g_gamePopNum.key}:`, own.CreditPoint],
    [`${g_gameGlory.key}:`, g_gameGlory.value],
  ];
}

/** Lines for the player's attributes, such as attack, defence and weight. */
export function attributeLines(own: TAbility): NumberLine[] {
  const { NewValue: extra } = own;
  const percent = (place: number) => `${extra[place] ?? 0}%`;
  return [
    ['防       御:', range(own.AC, own.MaxAC)],
    ['魔       御:', range(own.MAC, own.MaxMAC)],
    ['攻       击:', range(own.DC, own.MaxDC)],
    ['魔       法:', range(own.MC, own.MaxMC)],
    ['道       术:', range(own.SC, own.MaxSC)],
    ['背包重量:', weightText(own.Weight, own.MaxWeight)],
    ['穿戴重量:', weightText(own.WearWeight, own.MaxWearWeight)],
    ['腕       力:', weightText(own.HandWeight, own.MaxHandWeight)],
    ['魔法躲避:', tenfoldPercent(Config.g_nMyAntiMagic)],
    ['毒物躲避:', tenfoldPercent(Config.g_nMyAntiPoison)],
    ['体力恢复:', tenfoldPercent(Config.g_nMyHealthRecover)],
    ['魔法恢复:', tenfoldPercent(Config.g_nMySpellRecover)],
    ['攻击速度:', Config.rolespeed],
    ['精  确  度:', Config.g_nMyHitPoint],
    ['敏  捷  度:', Config.g_nMySpeedPoint],
    ['中毒回复:', tenfoldPercent(Config.g_nMyPoisonRecover)],
    ['致命一击:', percent(0)],
    ['攻击伤害:', percent(1)],
    ['物伤减少:', percent(2)],
    ['魔伤减少:', percent(3)],
    ['忽视防御:', percent(4)],
    ['伤害反弹:', percent(5)],
    ['体质增加:', extra[6]],
    ['经验附加:', percent(7)],
    ['怒气恢复:', percent(8)],
    ['合击伤害:', percent(9)],
    ['目标暴率:', percent(10)],
    ['魔力增加:', extra[13]],
    ['人物血量:', percent(14)],
    ['人物魔力:', percent(15)],
  ];
}
