import { SHIELD } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { getDuraHPStoneStr, getDuraMPStoneStr } from '../rules/durability';
import { kinds } from '../rules/kinds';
import { coloured, duraLine, GREEN, type InfoText, line, marked, rangeLines, weightLine } from './info-line';
import { requirementLines } from './requirements';

const STONE = 53;

/** Health and magic points that an item gives. */
export function* pointLines({ s: { HP, MP } }: TClientItem, sign = '+') {
  if (HP > 0) yield line(`体力值: ${sign}${HP}`, GREEN);
  if (MP > 0) yield line(`魔法值: ${sign}${MP}`, GREEN);
}

function* weaponLines(item: TClientItem): Generator<InfoText> {
  const { StdMode, Source, AC, MaxAC, MAC, MaxMAC } = item.s;
  yield weightLine(item);
  yield duraLine(item);
  yield* rangeLines(item, { 攻击: 0, 魔法: 1, 道术: 2 });
  if (Source < 0 && Source >= -50) yield marked(item, `神圣: +${-Source}`, 7);
  else if (Source < -50 && Source >= -100) yield marked(item, `神圣: -${-Source - 50}`, 7);
  if (StdMode === SHIELD) yield* rangeLines(item, { 防御: 3, 魔防: 4 });
  else {
    if (MaxAC > 0) yield marked(item, `准确: +${MaxAC}`, 5);
    if (MaxMAC > 10) yield marked(item, `攻击速度: +${MaxMAC - 10}`, 6);
    else if (MaxMAC > 0) yield marked(item, `攻击速度: -${MaxMAC}`, 6);
    if (AC > 0) yield marked(item, `幸运: +${AC}`, 3);
    if (MAC > 0) yield coloured(item, `诅咒: +${MAC}`, 4);
  }
  yield* pointLines(item);
  yield* requirementLines(item, 'weapon');
}

/** Lines for a weapon or a shield. Any other item gets the same lines as a weapon. */
export const weaponInfos = (item: TClientItem) => [...weaponLines(item)];

const CLOTHES = kinds(10, 11, 65, 66, 67);

function* clothesLines(item: TClientItem): Generator<InfoText> {
  yield weightLine(item);
  yield duraLine(item);
  yield* rangeLines(item, { 防御: 0, 魔防: 1, 攻击: 2, 魔法: 3, 道术: 4 });
  yield* pointLines(item);
  yield* requirementLines(item, 'clothes');
}

export const clothesTypeInfo = (item: TClientItem) => (CLOTHES.has(item.s.StdMode) ? [...clothesLines(item)] : []);

const EQUIPMENT = kinds(15, 16, [19, 24], [26, 30], [51, 54], [62, 64], [75, 89], 178);
/** Helmets and jewellery of these kinds hide their attributes if they have one of the `SECRET_SHAPES`. */
const SECRET = kinds(15, 16, 22, 23, 24, 26);
export const SECRET_SHAPES = kinds([130, 132]);
/** Kinds whose defence fields hold other attributes. */
const WITHOUT_DEFENCE = kinds(19, 20, 21, 23, 24, 52, 54);

function stoneLine(item: TClientItem) {
  const { Dura, DuraMax } = item;
  switch (item.s.AniCount) {
    case 1:
      return line(`HP: ${getDuraHPStoneStr(Dura, DuraMax)}`);
    case 2:
      return line(`MP: ${getDuraMPStoneStr(Dura, DuraMax)}`);
    case 3:
      return line(`HPMP: ${getDuraHPStoneStr(Dura, DuraMax)}`);
    default:
      return duraLine(item);
  }
}

/** What each kind of jewellery keeps in the fields of defence. */
function* ownAttributes(item: TClientItem): Generator<InfoText> {
  const { StdMode, AniCount, AC, MaxAC, MAC, MaxMAC } = item.s;
  switch (StdMode) {
    case 20:
    case 24:
    case 52:
      if (MaxAC !== 0) yield coloured(item, `准确: +${MaxAC}`, 0);
      if (MaxMAC !== 0) yield coloured(item, `敏捷: +${MaxMAC}`, 1);
      return;
    case 19:
      if (MaxAC !== 0) yield marked(item, `魔法躲避: +${MaxAC}0%`, 0);
      else if (MAC > 0) yield { text: `诅咒: +${MAC}` };
      if (MaxMAC > 0) yield marked(item, `幸运: +${MaxMAC}`, 1);
      return;
    case 28:
      if (AniCount !== 0) yield marked(item, `负重: ${AniCount}`, 0);
      return;
    case 21:
    case 54:
      if (AC > 0) yield line(`攻击速度: +${AC}`);
      else if (MAC !== 0) yield line(`攻击速度: -${MAC}`);
      if (MaxAC > 0) yield marked(item, `体力恢复: +${MaxAC}`, 0);
      if (MaxMAC > 0) yield marked(item, `魔法恢复: +${MaxMAC}`, 1);
      return;
    case 23:
      if (AC > 0) yield line(`攻击速度: +${AC}`);
      if (MAC !== 0) yield line(`攻击速度: -${MAC}`);
      if (MaxAC > 0) yield marked(item, `毒物躲避: +${MaxAC}0% `, 0);
      if (MaxMAC > 0) yield marked(item, `中毒恢复: +${MaxMAC}0% `, 1);
  }
}

function* equipmentLines(item: TClientItem): Generator<InfoText> {
  const { StdMode } = item.s;
  yield weightLine(item);
  yield StdMode === STONE ? stoneLine(item) : duraLine(item);
  yield* ownAttributes(item);
  if (!WITHOUT_DEFENCE.has(StdMode)) yield* rangeLines(item, { 防御: 0, 魔防: 1 });
  yield* rangeLines(item, { 攻击: 2, 魔法: 3, 道术: 4 });
  yield* pointLines(item, '');
  yield* requirementLines(item, 'equipment');
}

/** Lines for all equipment other than weapons and clothes. */
export function equipmentInfos(item: TClientItem) {
  const { StdMode, Shape } = item.s;
  const isSecret = SECRET.has(StdMode) && SECRET_SHAPES.has(Shape);
  return EQUIPMENT.has(StdMode) && !isSecret ? [...equipmentLines(item)] : [];
}
