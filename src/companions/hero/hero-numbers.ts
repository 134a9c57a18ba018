import { Config } from '../../defs/config';
import { getJobName } from '../../res/rules/names';
import { makeBigNum } from '../../res/rules/numbers';
import { type NumberLine, range, tenfoldPercent, weightText } from '../../ui/kit/index';

export function stateLines(): NumberLine[] {
  const { m_Abil: own, skin_feature: look } = Config.g_myHero ?? {};
  if (!own) return [];
  return [
    ['职   业：    ', look ? getJobName(look.btJob) : ''],
    ['等   级：    ', own.Level],
    ['当前经验：', own.Exp],
    ['升级经验：', own.MaxExp],
    ['生命值：    ', `${makeBigNum(own.HP)} / ${makeBigNum(own.MaxHP)}`],
    ['魔法值：    ', `${makeBigNum(own.MP)} / ${makeBigNum(own.MaxMP)}`],
    ['药力值：    ', 0],
    ['酒量值：    ', 0],
    ['酒量进度：', 0],
  ];
}

export function attributeLines(): NumberLine[] {
  const own = Config.g_myHero?.m_Abil;
  if (!own) return [];
  return [
    ['防   御：    ', range(own.AC, own.MaxAC)],
    ['魔   御：    ', range(own.MAC, own.MaxMAC)],
    ['攻   击：    ', range(own.DC, own.MaxDC)],
    ['魔   法：    ', range(own.MC, own.MaxMC)],
    ['道   术：    ', range(own.SC, own.MaxSC)],
    ['背包重量：', weightText(own.Weight, own.MaxWeight)],
    ['穿戴重量：', weightText(own.WearWeight, own.MaxWearWeight)],
    ['腕   力：    ', weightText(own.HandWeight, own.MaxHandWeight)],
    ['魔法躲避：', tenfoldPercent(Config.g_nHeroAntiMagic)],
    ['毒物躲避：', tenfoldPercent(Config.g_nHeroAntiPoison)],
    ['体力恢复：', tenfoldPercent(Config.g_nHeroHealthRecover)],
    ['魔法恢复：', tenfoldPercent(Config.g_nHeroSpellRecover)],
    ['攻击速度：', undefined],
    ['精确度：    ', Config.g_nHeroHitPoint],
    ['敏捷度：    ', Config.g_nHeroSpeedPoint],
    ['中毒回复：', tenfoldPercent(Config.g_nHeroPoisonRecover)],
  ];
}
