import { KIND_SHIELD } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { getDuraHPStoneStr, getDuraMPStoneStr } from '../rules/durability';
import { rangeSet } from '../rules/kinds';
import {
  ATTACK_UPGRADES,
  DEFENCE_UPGRADES,
  duraLine,
  GREEN,
  type InfoText,
  rangeLines,
  textLine,
  upgradeColourLine,
  upgradeValueLine,
  weightLine,
} from './info-line';
import { requirementLines } from './requirements';

const STONE_KIND = 53;

/** Lines for the health and magic points that an item adds. */
export function* healthLines({ s: { HP, MP } }: TClientItem, sign = '+') {
  if (HP > 0) yield textLine(`体力值: ${sign}${HP}`, GREEN);
  if (MP > 0) yield textLine(`魔法值: ${sign}${MP}`, GREEN);
}

const MAX_HOLINESS = 50;
/** `MaxMAC` of a weapon up to this value slows its attacks down; what is above it speeds them up. */
const MAX_SLOWDOWN = 10;

/** Where `btValue` holds the upgrades of weapons and shields. */
const WEAPON_UPGRADES = { 攻击: 0, 魔法: 1, 道术: 2 };
const SHIELD_UPGRADES = { 防御: 3, 魔防: 4 };
const LUCK_UPGRADE = 3;
const CURSE_UPGRADE = 4;
const PRECISION_UPGRADE = 5;
const SPEED_UPGRADE = 6;
const HOLINESS_UPGRADE = 7;

function* weaponLines(item: TClientItem): Generator<InfoText> {
  const { StdMode, Source, AC, MaxAC, MAC, MaxMAC } = item.s;
  yield weightLine(item);
  yield duraLine(item);
  yield* rangeLines(item, WEAPON_UPGRADES);
  // `Source` is negative for holy weapons: up to 50 points add to holiness, the next 50 reduce it.
  const holiness = -Source;
  if (holiness > 0 && holiness <= MAX_HOLINESS) yield upgradeValueLine(item, `神圣: +${holiness}`, HOLINESS_UPGRADE);
  else if (holiness > MAX_HOLINESS && holiness <= 2 * MAX_HOLINESS)
    yield upgradeValueLine(item, `神圣: -${holiness - MAX_HOLINESS}`, HOLINESS_UPGRADE);
  if (StdMode === KIND_SHIELD) yield* rangeLines(item, SHIELD_UPGRADES);
  else {
    if (MaxAC > 0) yield upgradeValueLine(item, `准确: +${MaxAC}`, PRECISION_UPGRADE);
    if (MaxMAC > MAX_SLOWDOWN) yield upgradeValueLine(item, `攻击速度: +${MaxMAC - MAX_SLOWDOWN}`, SPEED_UPGRADE);
    else if (MaxMAC > 0) yield upgradeValueLine(item, `攻击速度: -${MaxMAC}`, SPEED_UPGRADE);
    if (AC > 0) yield upgradeValueLine(item, `幸运: +${AC}`, LUCK_UPGRADE);
    if (MAC > 0) yield upgradeColourLine(item, `诅咒: +${MAC}`, CURSE_UPGRADE);
  }
  yield* healthLines(item);
  yield* requirementLines(item, 'weapon');
}

/** Lines for a weapon or a shield. Any other item gets the same lines as a weapon. */
export const weaponInfos = (item: TClientItem) => [...weaponLines(item)];

const CLOTHES_KINDS = rangeSet(10, 11, 65, 66, 67);

function* clothesLines(item: TClientItem): Generator<InfoText> {
  yield weightLine(item);
  yield duraLine(item);
  yield* rangeLines(item, { ...DEFENCE_UPGRADES, ...ATTACK_UPGRADES });
  yield* healthLines(item);
  yield* requirementLines(item, 'clothes');
}

/** Lines for clothes; none for other items. */
export const clothesTypeInfo = (item: TClientItem) =>
  CLOTHES_KINDS.has(item.s.StdMode) ? [...clothesLines(item)] : [];

const EQUIPMENT_KINDS = rangeSet(15, 16, [19, 24], [26, 30], [51, 54], [62, 64], [75, 89], 178);
/** Helmets and jewellery of these kinds hide their attributes if they have one of the `SECRET_SHAPES`. */
const SECRET_KINDS = rangeSet(15, 16, 22, 23, 24, 26);
export const SECRET_SHAPES = rangeSet([130, 132]);
/** Kinds whose defence fields hold other attributes. */
const KINDS_WITHOUT_DEFENCE = rangeSet(19, 20, 21, 23, 24, 52, 54);

/** The charge of a stone that restores health or magic, or the durability of any other stone. */
function stoneLine(item: TClientItem) {
  const { Dura, DuraMax, s } = item;
  const { AniCount: restores } = s;
  switch (restores) {
    case 1:
      return textLine(`HP: ${getDuraHPStoneStr(Dura, DuraMax)}`);
    case 2:
      return textLine(`MP: ${getDuraMPStoneStr(Dura, DuraMax)}`);
    case 3:
      return textLine(`HPMP: ${getDuraHPStoneStr(Dura, DuraMax)}`);
    default:
      return duraLine(item);
  }
}

/**
 * Lines for the attributes that each kind of jewellery keeps in the fields of defence, some of them in tens of percent.
 * The number at the end of a line is the index of its upgrade in `btValue`.
 */
function* specialAttributes(item: TClientItem): Generator<InfoText> {
  const { StdMode, AniCount, AC, MaxAC, MAC, MaxMAC } = item.s;
  switch (StdMode) {
    // Necklaces, bracelets and shoes with precision.
    case 20:
    case 24:
    case 52:
      if (MaxAC !== 0) yield upgradeColourLine(item, `准确: +${MaxAC}`, 0);
      if (MaxMAC !== 0) yield upgradeColourLine(item, `敏捷: +${MaxMAC}`, 1);
      return;
    // Necklaces with luck.
    case 19:
      if (MaxAC !== 0) yield upgradeValueLine(item, `魔法躲避: +${MaxAC}0%`, 0);
      else if (MAC > 0) yield { text: `诅咒: +${MAC}` };
      if (MaxMAC > 0) yield upgradeValueLine(item, `幸运: +${MaxMAC}`, 1);
      return;
    // Shoes that help to carry.
    case 28:
      if (AniCount !== 0) yield upgradeValueLine(item, `负重: ${AniCount}`, 0);
      return;
    // Necklaces and belts that heal.
    case 21:
    case 54:
      if (AC > 0) yield textLine(`攻击速度: +${AC}`);
      else if (MAC !== 0) yield textLine(`攻击速度: -${MAC}`);
      if (MaxAC > 0) yield upgradeValueLine(item, `体力恢复: +${MaxAC}`, 0);
      if (MaxMAC > 0) yield upgradeValueLine(item, `魔法恢复: +${MaxMAC}`, 1);
      return;
    // Rings against poison.
    case 23:
      if (AC > 0) yield textLine(`攻击速度: +${AC}`);
      if (MAC !== 0) yield textLine(`攻击速度: -${MAC}`);
      if (MaxAC > 0) yield upgradeValueLine(item, `毒物躲避: +${MaxAC}0% `, 0);
      if (MaxMAC > 0) yield upgradeValueLine(item, `中毒恢复: +${MaxMAC}0% `, 1);
  }
}

function* equipmentLines(item: TClientItem): Generator<InfoText> {
  const { StdMode } = item.s;
  yield weightLine(item);
  yield StdMode === STONE_KIND ? stoneLine(item) : duraLine(item);
  yield* specialAttributes(item);
  if (!KINDS_WITHOUT_DEFENCE.has(StdMode)) yield* rangeLines(item, DEFENCE_UPGRADES);
  yield* rangeLines(item, ATTACK_UPGRADES);
  yield* healthLines(item, '');
  yield* requirementLines(item, 'equipment');
}

/** Lines for all equipment other than weapons and clothes. Some helmets and jewellery keep their attributes secret. */
export function equipmentInfos(item: TClientItem) {
  const { StdMode, Shape } = item.s;
  const isSecret = SECRET_KINDS.has(StdMode) && SECRET_SHAPES.has(Shape);
  return EQUIPMENT_KINDS.has(StdMode) && !isSecret ? [...equipmentLines(item)] : [];
}
