import { Config } from '../../defs/config';
import { AMULET } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { getMagicJob } from '../../res/rules/names';
import { getDuraStr } from '../rules/durability';
import { kinds } from '../rules/kinds';
import { ownAbility, ownLook } from '../rules/player';
import {
  coloured,
  duraText,
  GREEN,
  type InfoText,
  line,
  type Range,
  RED,
  ranges,
  rangeText,
  weightLine,
} from './info-line';

const abilityLevel = () => ownAbility()?.Level ?? 0;

/** Scrolls and whatever else is used several times. */
export function* countItemInfos(item: TClientItem): Generator<InfoText> {
  const { Shape } = item.s;
  yield weightLine(item);
  if (Shape <= 3 || Shape === 5) yield line(`使用次数: ${duraText(item, 100)} 次`, '#0040ff');
}

const SKILL_ITEMS = ['使用次数: ', 'HP: ', 'MP: ', 'HPMP: '];

export function* skillBookInfo1(item: TClientItem): Generator<InfoText> {
  const { Shape, Need, NeedLevel } = item.s;
  yield weightLine(item);
  const label = SKILL_ITEMS[Shape];
  const divisor = Shape === 0 ? 1000 : 1;
  if (label) yield line(`${label}${duraText(item, divisor)} 次`);
  if (Need === 0 && abilityLevel() >= NeedLevel) yield line(`所需等级: ${NeedLevel}`);
}

export function* skillBookInfo2(item: TClientItem): Generator<InfoText> {
  const { Name, Shape, DuraMax: level } = item.s;
  yield weightLine(item);
  if (Name.includes('英雄')) return;
  const canLearn = abilityLevel() >= level && (Shape > 3 || ownLook()?.btJob === Shape);
  const colour = canLearn ? GREEN : RED;
  yield line(`所需职业: ${getMagicJob(Shape)}`, colour);
  yield line(`所需等级: ${level}`, colour);
}

/** What is said of each wine; the stronger ones also tell how much one must be able to drink. */
const WINES = [
  '',
  '白酒，酒体醇厚，口感绵长，多为豪侠所喜',
  '白酒，略带甘甜，带有浓厚的乡土气息',
  '白酒，带有高原的独特风情，口感醇和',
  '白酒，以果味入酒，不经意间催人入醉乡',
  '黄酒，酒性柔和，橙黄清亮，有暖胃之功效',
  '黄酒，红曲作引，入口甘甜却无粘稠之感',
  '黄酒，酒色红褐，盈盅不溢，多流传于民间',
  '有强筋健骨之用',
  '此酒可养心和血',
  '可使人身手更为灵活',
  '可坚筋骨，耐寒暑',
  '可益气补肾',
];
const FIRST_STRONG = 8;

export function* wineInfos(item: TClientItem): Generator<InfoText> {
  const { Shape, AC, Reserved, Need } = item.s;
  yield weightLine(item);
  if (Shape === 0) return;
  yield line(`容量: ${duraText(item, 1000)}`, GREEN);
  yield line(`品质: ${AC}`);
  yield line(`酒精度: ${Reserved}°`, GREEN);
  const told = WINES[Shape];
  if (told) yield line(Shape < FIRST_STRONG ? told : `${told}，需酒量${Need}方可饮用`);
}

function amuletCharge({ Dura, DuraMax, s }: TClientItem): InfoText | undefined {
  const hundreds = (value: number) => Math.floor(value / 100);
  const rate = Config.g_ClientConfig.nMagicItemRate || 100;
  switch (s.Shape) {
    case 3:
      return line(`数量: ${Dura}/${DuraMax}`, GREEN);
    case 0:
    case 1:
    case 2:
    case 5: {
      const isBoxed = s.Source === 8;
      const count = isBoxed ? getDuraStr(Dura, s.MAC * 100, 100) : getDuraStr(Dura, DuraMax, rate);
      return line(`数量: ${count}`, GREEN);
    }
    case 8:
      return line(`容量: ${hundreds(Dura)}/${DuraMax}`, GREEN);
    case 6:
      return line(`次数: ${hundreds(Dura)}/${hundreds(DuraMax)}`, GREEN);
    case 9:
      return line(`容量: ${Dura}/${DuraMax}`);
    case 10:
      return line(`容量: ${hundreds(Dura)}/${DuraMax}`);
    default:
      return undefined;
  }
}

function* amuletLines(item: TClientItem): Generator<InfoText> {
  yield weightLine(item);
  const charge = amuletCharge(item);
  if (charge) yield charge;
  if (item.s.Source !== 0) return;
  for (const name of Object.keys(ranges) as Range[]) {
    const [, most] = ranges[name];
    const upgradeByte = name === '防御' ? 0 : 1;
    if (item.s[most] !== 0) yield coloured(item, rangeText(item, name), upgradeByte);
  }
}

/** Amulets and poisons. */
export const paperPoisonInfos = (item: TClientItem) => (item.s.StdMode === AMULET ? [...amuletLines(item)] : []);

/** Kinds of upgrade materials, by what their cards say. */
const UPGRADE = {
  /** Adds to defence and attack. */
  ALL: 55,
  /** If it fails, the equipment may lose attributes. */
  RISKY: 56,
  /** Adds only to defence (`Shape` 1), only to attack (`Shape` 2), or to both. */
  SOME: 57,
  /** Adds points to attributes at random. */
  RANDOM: 58,
  /** Names no highest upgrade level of the equipment. */
  UNLIMITED: 59,
};

/** What an upgrade material may be used on, by its `Shape`. */
const TARGETS: readonly [name: string, shapes: ReadonlySet<number>][] = [
  ['武器', kinds(5, 6)],
  ['衣服', kinds(10, 11)],
  ['头盔', kinds(15)],
  ['斗笠', kinds(16)],
  ['项链', kinds(19, 20, 21)],
  ['戒指', kinds(22, 23)],
  ['手镯', kinds(24, 26)],
  ['宝石', kinds(7, 53, 63)],
  ['腰带', kinds(27, 54, 64)],
  ['鞋', kinds(28, 52, 62)],
  ['军鼓', kinds(65)],
];

/** What a failed upgrade does to the attributes, and how likely. */
function failure(need: number) {
  if (need >= 1 && need <= 100) return ['清零', need];
  return need >= 101 && need <= 200 ? ['消失', need - 100] : ['不变', 100];
}

/** Here `Source` is a number of points, `AniCount` the highest upgrade level, and `DuraMax` a chance in percent. */
function* upgradeLines(item: TClientItem): Generator<InfoText> {
  const { StdMode, Shape, Source, AniCount, DuraMax, MaxAC, MaxMAC, MaxDC, MaxMC, MaxSC, Need, NeedLevel } = item.s;
  yield weightLine(item);
  if (StdMode !== UPGRADE.UNLIMITED) {
    if (StdMode === UPGRADE.RANDOM) yield line(`随机增加: ${Source}属性点`, GREEN);
    if (AniCount > 0) yield line(`+${AniCount}以下装备`, GREEN);
  }
  yield line(`成功机率${DuraMax}%`, RED);
  const addsDefence = StdMode === UPGRADE.ALL || (StdMode === UPGRADE.SOME && Shape !== 2);
  const addsAttack = StdMode === UPGRADE.ALL || (StdMode === UPGRADE.SOME && Shape !== 1);
  if (addsDefence) {
    if (MaxAC > 0) yield line(`防御+${MaxAC}`);
    if (MaxMAC !== 0) yield line(`魔御+${MaxMAC}`);
  }
  if (addsAttack) {
    if (MaxDC > 0) yield line(`攻击+${MaxDC}`);
    if (MaxMC > 0) yield line(`魔法+${MaxMC}`);
    if (MaxSC > 0) yield line(`道术+${MaxSC}`);
  }
  if (StdMode === UPGRADE.RISKY && NeedLevel >= 1 && NeedLevel <= 100)
    yield line(`失败后减去相关属性:几率${NeedLevel}%`);
  if (StdMode === UPGRADE.RANDOM) {
    const [word, chance] = failure(Need);
    yield line(`失败后属性[${word}']:几率${chance}%`);
  }
  const [target = '所有装备'] = TARGETS.find(([, shapes]) => shapes.has(Shape)) ?? [];
  yield line(`用于[${target}]`);
}

/** Materials that make equipment better. */
export const strengthenEquip = (item: TClientItem) =>
  item.s.StdMode >= UPGRADE.ALL && item.s.StdMode <= UPGRADE.UNLIMITED ? [...upgradeLines(item)] : [];
