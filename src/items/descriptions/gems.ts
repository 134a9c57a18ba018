import { Config } from '../../defs/config';
import { rgbCode } from '../../defs/palette';
import type { TClientItem, TOStdItem } from '../../defs/records/item';
import { rangeSet } from '../rules/kinds';
import { type InfoText, textLine } from './info-line';

type Gem = Omit<TOStdItem, 'Name' | 'w26'>;
const GEM_KIND = 46;
const GEM_SHAPE = 3;
const isGem = ({ StdMode, Shape }: Gem) => StdMode === GEM_KIND && Shape === GEM_SHAPE;

/** What a gem adds, by its `AniCount` from 1. */
const ATTRIBUTE_NAMES =
  '防御 魔御 攻击力 魔法力 道术力 生命值 魔法值 准确 敏捷 幸运 攻击速度 魔法躲避 毒物躲避 中毒恢复 体力恢复 魔法恢复 负重(穿戴) 负重(背包) 防御下限 魔御下限 攻击力下限 魔法力下限 道术力下限 诅咒'.split(
    ' ',
  );
/** Attributes that count in steps of 10 percent, by `AniCount`. */
const TEN_PERCENT_ATTRIBUTES = rangeSet([11, 16]);

/** The text for the attribute that a gem adds to its item. */
export function getGemInfo(gem: Gem): string {
  const { AniCount: attributeNumber, MaxMAC: value } = gem;
  const name = isGem(gem) ? ATTRIBUTE_NAMES[attributeNumber - 1] : undefined;
  if (!name) return '';
  if (!TEN_PERCENT_ATTRIBUTES.has(attributeNumber)) return `${name}:+${value}`;
  if (value <= 0) return '';
  return `${name}:+${value > 10 ? '100%' : `${value}0%`}`;
}

/** By `AC` from 1. The value is inserted after the "+"; powers without a "+" have no value. */
const POWER_TEXTS =
  '暴击几率:+% 攻击伤害:+% 物伤减少:+% 魔伤减少:+% 忽视防御:+% 伤害反弹:+% 人物暴率:+% 体力增加:+ 魔力增加:+ 怒气恢复:+% 合击伤害:+% 防止麻痹 防止护身 防止复活 麻痹 复活 护身 负重 虹魔吸血 技巧 探测 魔血 体力增加:+% 魔力增加:+%'.split(
    ' ',
  );

/** The text for the second, rarer attribute of a gem. */
export function getGemInfoEX(gem: Gem): string {
  if (!isGem(gem)) return '';
  const { AC: powerNumber, MaxAC: value } = gem;
  return POWER_TEXTS[powerNumber - 1]?.replace('+', `+${value}`) ?? '';
}

const KINDS_WITH_SOCKETS = rangeSet(
  5,
  6,
  10,
  11,
  15,
  16,
  [19, 30],
  48,
  [51, 54],
  62,
  64,
  [66, 69],
  [75, 77],
  [79, 84],
  86,
  88,
  178,
  201,
);
const MAX_SOCKET_COUNT = 8;

/** Lines for the sockets of an item, with their gems. */
export function setGemstones({ s, nFlutCount, nGemCount, GemItem }: TClientItem): InfoText[] {
  if (!KINDS_WITH_SOCKETS.has(s.StdMode) || nFlutCount > MAX_SOCKET_COUNT) return [];
  let shownGems = 0;
  return GemItem.slice(0, nFlutCount).map((gem) => {
    if (!gem.Name || shownGems >= nGemCount) return textLine('未镶嵌宝石', Config.clGray);
    shownGems++;
    const attribute = getGemInfo(gem);
    const power = getGemInfoEX(gem);
    const effect = attribute ? `${attribute} ${power}` : power;
    const { Name, w26: colourNumber } = gem;
    return textLine(`${Name}:${effect}`, rgbCode.Get2RGB(colourNumber));
  });
}
