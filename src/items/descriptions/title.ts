import type { TClientItem } from '../../defs/records/item';
import { TITLE_KINDS } from '../rules/kinds';
import { healthLines } from './equipment';
import {
  ATTACK_UPGRADES,
  DEFENCE_UPGRADES,
  type InfoText,
  rangeLines,
  upgradeColourLine,
  upgradeValueLine,
} from './info-line';

const SECONDS_PER_HOUR = 3600;
const SECONDS_PER_MINUTE = 60;

/** Kind of titles that add to defence. */
const DEFENCE_TITLE = 73;

/** How long the player keeps a title. */
function remainingTimeText({ DuraMax, s: { NeedLevel: seconds } }: TClientItem) {
  const isPermanent = DuraMax === 0;
  if (isPermanent) return '[永久称号]';
  const hours = Math.floor(seconds / SECONDS_PER_HOUR);
  const minutes = Math.floor((seconds % SECONDS_PER_HOUR) / SECONDS_PER_MINUTE);
  if (hours === 0) return `剩余时间: ${minutes} 分`;
  return `剩余时间: ${hours} 小时 ${minutes > 0 ? `${minutes} 分` : ''}`;
}

/**
 * Lines for the attributes that each kind of title keeps in the fields of defence, some of them in tens of percent. The
 * number at the end of a line is the index of its upgrade in `btValue`.
 */
function* specialAttributes(item: TClientItem): Generator<InfoText> {
  const { StdMode, AC, MaxAC, MAC, MaxMAC } = item.s;
  switch (StdMode) {
    // Titles with luck.
    case 70:
      if (MaxAC !== 0) yield upgradeValueLine(item, `魔法躲避: +${MaxAC}0%`, 0);
      if (MAC > 0) yield { text: `诅咒: +${MAC}` };
      if (MaxMAC > 0) yield upgradeValueLine(item, `幸运: +${MaxMAC}`, 1);
      return;
    // Titles with precision.
    case 71:
      if (MaxAC !== 0) yield upgradeColourLine(item, `准确: +${MaxAC}`, 0);
      if (MaxMAC !== 0) yield upgradeColourLine(item, `敏捷: +${MaxMAC}`, 1);
      return;
    // Titles that heal.
    case 72:
      if (AC !== 0) yield upgradeColourLine(item, `攻击速度: +${AC}`, 0);
      if (MAC !== 0) yield upgradeColourLine(item, `攻击速度: -${MAC}`, 1);
      if (MaxAC !== 0) yield upgradeColourLine(item, `体力恢复: +${MaxAC}0%`, 0);
      if (MaxMAC !== 0) yield upgradeColourLine(item, `魔法恢复: +${MaxMAC}0%`, 1);
      return;
    // Titles against poison.
    case 74:
      if (AC !== 0) yield upgradeColourLine(item, `攻击速度: +${AC}`, 0);
      if (MaxAC !== 0) yield upgradeColourLine(item, `毒物躲避: +${MaxAC}0%`, 1);
      if (MaxMAC !== 0) yield upgradeColourLine(item, `中毒恢复: +${MaxMAC}0%`, 0);
  }
}

function* titleLines(item: TClientItem): Generator<InfoText> {
  yield { text: remainingTimeText(item) };
  if (item.s.StdMode === DEFENCE_TITLE) yield* rangeLines(item, DEFENCE_UPGRADES);
  yield* rangeLines(item, ATTACK_UPGRADES);
  yield* healthLines(item, '');
  yield* specialAttributes(item);
}

/** Lines for a title; none for other items. */
export const titleInfos = (item: TClientItem) => (TITLE_KINDS.has(item.s.StdMode) ? [...titleLines(item)] : []);
