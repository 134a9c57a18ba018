import type { TClientItem } from '../../defs/records/item';
import { TITLES } from '../rules/kinds';
import { pointLines } from './equipment';
import { coloured, type InfoText, marked, rangeLines } from './info-line';

const HOUR = 3600;
const MINUTE = 60;

function remainingTime({ DuraMax, s: { NeedLevel: seconds } }: TClientItem) {
  if (DuraMax === 0) return '[永久称号]';
  const hours = Math.floor(seconds / HOUR);
  const minutes = Math.floor((seconds % HOUR) / MINUTE);
  if (hours === 0) return `剩余时间: ${minutes} 分`;
  return `剩余时间: ${hours} 小时 ${minutes > 0 ? `${minutes} 分` : ''}`;
}

/** Each kind of title keeps other attributes in the fields of defence. */
function* ownAttributes(item: TClientItem): Generator<InfoText> {
  const { StdMode, AC, MaxAC, MAC, MaxMAC } = item.s;
  switch (StdMode) {
    case 70:
      if (MaxAC !== 0) yield marked(item, `魔法躲避: +${MaxAC}0%`, 0);
      if (MAC > 0) yield { text: `诅咒: +${MAC}` };
      if (MaxMAC > 0) yield marked(item, `幸运: +${MaxMAC}`, 1);
      return;
    case 71:
      if (MaxAC !== 0) yield coloured(item, `准确: +${MaxAC}`, 0);
      if (MaxMAC !== 0) yield coloured(item, `敏捷: +${MaxMAC}`, 1);
      return;
    case 72:
      if (AC !== 0) yield coloured(item, `攻击速度: +${AC}`, 0);
      if (MAC !== 0) yield coloured(item, `攻击速度: -${MAC}`, 1);
      if (MaxAC !== 0) yield coloured(item, `体力恢复: +${MaxAC}0%`, 0);
      if (MaxMAC !== 0) yield coloured(item, `魔法恢复: +${MaxMAC}0%`, 1);
      return;
    case 74:
      if (AC !== 0) yield coloured(item, `攻击速度: +${AC}`, 0);
      if (MaxAC !== 0) yield coloured(item, `毒物躲避: +${MaxAC}0%`, 1);
      if (MaxMAC !== 0) yield coloured(item, `中毒恢复: +${MaxMAC}0%`, 0);
  }
}

function* titleLines(item: TClientItem): Generator<InfoText> {
  yield { text: remainingTime(item) };
  if (item.s.StdMode === 73) yield* rangeLines(item, { 防御: 0, 魔防: 1 });
  yield* rangeLines(item, { 攻击: 2, 魔法: 3, 道术: 4 });
  yield* pointLines(item);
  yield* ownAttributes(item);
}

export const titleInfos = (item: TClientItem) => (TITLES.has(item.s.StdMode) ? [...titleLines(item)] : []);
