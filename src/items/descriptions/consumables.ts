import { Config } from '../../defs/config';
import { KIND_AMULET } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { getMagicJob } from '../../res/rules/names';
import { DURA_PER_POINT, getDuraStr } from '../rules/durability';
import { AMULET_BOX_SOURCE, rangeSet } from '../rules/kinds';
import { ownAbility, ownLook } from '../rules/player';
import { DURA_PER_USE } from '../rules/stacks';
import {
  duraText,
  GREEN,
  type InfoText,
  RANGE_FIELDS,
  type RangeLabel,
  RED,
  rangeText,
  textLine,
  upgradeColourLine,
  weightLine,
} from './info-line';

const abilityLevel = () => ownAbility()?.Level ?? 0;

/** Lines for scrolls and other items that are used several times. */
export function* countItemInfos(item: TClientItem): Generator<InfoText> {
  const { Shape } = item.s;
  const showsUsesLeft = Shape <= 3 || Shape === 5;
  yield weightLine(item);
  if (showsUsesLeft) yield textLine(`使用次数: ${duraText(item, DURA_PER_USE)} 次`, '#0040ff');
}

/** What is left of a charm, by its `Shape`. */
const USE_LABELS = ['使用次数: ', 'HP: ', 'MP: ', 'HPMP: '];

/** Lines for charms that are used up little by little. */
export function* skillBookInfo1(item: TClientItem): Generator<InfoText> {
  const { Shape, Need, NeedLevel } = item.s;
  yield weightLine(item);
  const label = USE_LABELS[Shape];
  const hasUses = Shape === 0;
  // Uses are counted in thousandths, health and magic in whole points.
  if (label) yield textLine(`${label}${duraText(item, hasUses ? DURA_PER_POINT : 1)} 次`);
  // Unlike other items, a charm names its level only to players who have reached it.
  if (Need === 0 && abilityLevel() >= NeedLevel) yield textLine(`所需等级: ${NeedLevel}`);
}

/** `Shape` of the last book for a single job. */
const LAST_JOB_SHAPE = 3;

/** Lines for books from which skills are learned. */
export function* skillBookInfo2(item: TClientItem): Generator<InfoText> {
  const { Name, Shape, DuraMax: level } = item.s;
  yield weightLine(item);
  const isForHero = Name.includes('英雄');
  // The lines below compare the book with the player himself.
  if (isForHero) return;
  const isForAllJobs = Shape > LAST_JOB_SHAPE;
  const canLearn = abilityLevel() >= level && (isForAllJobs || ownLook()?.btJob === Shape);
  const colour = canLearn ? GREEN : RED;
  yield textLine(`所需职业: ${getMagicJob(Shape)}`, colour);
  yield textLine(`所需等级: ${level}`, colour);
}

/** Descriptions of the wines, by `Shape`. The stronger ones also say how much one must be able to drink. */
const WINE_TEXTS = [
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
const FIRST_STRONG_WINE = 8;

/** Lines for wines. */
export function* wineInfos(item: TClientItem): Generator<InfoText> {
  const { Shape, AC: quality, Reserved: alcohol, Need: neededTolerance } = item.s;
  const hasDetails = Shape !== 0;
  yield weightLine(item);
  if (!hasDetails) return;
  yield textLine(`容量: ${duraText(item, DURA_PER_POINT)}`, GREEN);
  yield textLine(`品质: ${quality}`);
  yield textLine(`酒精度: ${alcohol}°`, GREEN);
  const description = WINE_TEXTS[Shape];
  if (!description) return;
  yield textLine(Shape < FIRST_STRONG_WINE ? description : `${description}，需酒量${neededTolerance}方可饮用`);
}

/** How much is left of an amulet or a poison. Each `Shape` counts it in a way of its own, some in hundredths. */
function amuletChargeLine({ Dura, DuraMax, s }: TClientItem): InfoText | undefined {
  const hundreds = (value: number) => Math.floor(value / 100);
  const duraPerPiece = Config.g_ClientConfig.nMagicItemRate || 100;
  switch (s.Shape) {
    case 3:
      return textLine(`数量: ${Dura}/${DuraMax}`, GREEN);
    case 0:
    case 1:
    case 2:
    case 5: {
      const isBoxed = s.Source === AMULET_BOX_SOURCE;
      const { MAC: boxSize } = s;
      const count = isBoxed ? getDuraStr(Dura, boxSize * 100, 100) : getDuraStr(Dura, DuraMax, duraPerPiece);
      return textLine(`数量: ${count}`, GREEN);
    }
    case 8:
      return textLine(`容量: ${hundreds(Dura)}/${DuraMax}`, GREEN);
    case 6:
      return textLine(`次数: ${hundreds(Dura)}/${hundreds(DuraMax)}`, GREEN);
    case 9:
      return textLine(`容量: ${Dura}/${DuraMax}`);
    case 10:
      return textLine(`容量: ${hundreds(Dura)}/${DuraMax}`);
    default:
      return undefined;
  }
}

function* amuletLines(item: TClientItem): Generator<InfoText> {
  yield weightLine(item);
  const chargeLine = amuletChargeLine(item);
  if (chargeLine) yield chargeLine;
  const hasAttributes = item.s.Source === 0;
  if (!hasAttributes) return;
  for (const label of Object.keys(RANGE_FIELDS) as RangeLabel[]) {
    const [, maxField] = RANGE_FIELDS[label];
    // In `btValue`, amulets have one place for defence and one for all other attributes.
    const upgradeIndex = label === '防御' ? 0 : 1;
    if (item.s[maxField] !== 0) yield upgradeColourLine(item, rangeText(item, label), upgradeIndex);
  }
}

/** Lines for amulets and poisons; none for other items. */
export const paperPoisonInfos = (item: TClientItem) => (item.s.StdMode === KIND_AMULET ? [...amuletLines(item)] : []);

/** Kinds of materials that upgrade equipment. */
const UPGRADE_KIND = {
  /** Adds to defence and attack. */
  ALL: 55,
  /** If it fails, the equipment may lose attributes. */
  RISKY: 56,
  /** Adds only to defence, only to attack, or to both, by its `Shape`. */
  SELECTIVE: 57,
  /** Adds points to attributes at random. */
  RANDOM: 58,
  /** Names no highest upgrade level of the equipment. */
  UNLIMITED: 59,
};

/** `Shape` of `SELECTIVE` material that adds only to defence, or only to attack. */
const ONLY_DEFENCE_SHAPE = 1;
const ONLY_ATTACK_SHAPE = 2;

/** Equipment that an upgrade material may be used on, by its `Shape`. */
const UPGRADE_TARGETS: readonly [name: string, shapes: ReadonlySet<number>][] = [
  ['武器', rangeSet(5, 6)],
  ['衣服', rangeSet(10, 11)],
  ['头盔', rangeSet(15)],
  ['斗笠', rangeSet(16)],
  ['项链', rangeSet(19, 20, 21)],
  ['戒指', rangeSet(22, 23)],
  ['手镯', rangeSet(24, 26)],
  ['宝石', rangeSet(7, 53, 63)],
  ['腰带', rangeSet(27, 54, 64)],
  ['鞋', rangeSet(28, 52, 62)],
  ['军鼓', rangeSet(65)],
];

/**
 * What a failed upgrade does to the attributes of the equipment, and the chance of that in percent. The `Need` of the
 * upgrade material says both: 1 to 100 sets them to zero, 101 to 200 removes them, anything else leaves them.
 */
function upgradeFailure(need: number) {
  if (need >= 1 && need <= 100) return ['清零', need];
  return need >= 101 && need <= 200 ? ['消失', need - 100] : ['不变', 100];
}

/** Lines for a material that upgrades equipment. Chances are in percent. */
function* upgradeLines(item: TClientItem): Generator<InfoText> {
  const { StdMode, Shape, MaxAC, MaxMAC, MaxDC, MaxMC, MaxSC, Need } = item.s;
  const { Source: randomPoints, AniCount: maxUpgradeLevel, DuraMax: successChance, NeedLevel: lossChance } = item.s;
  yield weightLine(item);
  if (StdMode !== UPGRADE_KIND.UNLIMITED) {
    if (StdMode === UPGRADE_KIND.RANDOM) yield textLine(`随机增加: ${randomPoints}属性点`, GREEN);
    if (maxUpgradeLevel > 0) yield textLine(`+${maxUpgradeLevel}以下装备`, GREEN);
  }
  yield textLine(`成功机率${successChance}%`, RED);
  const isSelective = StdMode === UPGRADE_KIND.SELECTIVE;
  const addsDefence = StdMode === UPGRADE_KIND.ALL || (isSelective && Shape !== ONLY_ATTACK_SHAPE);
  const addsAttack = StdMode === UPGRADE_KIND.ALL || (isSelective && Shape !== ONLY_DEFENCE_SHAPE);
  if (addsDefence) {
    if (MaxAC > 0) yield textLine(`防御+${MaxAC}`);
    if (MaxMAC !== 0) yield textLine(`魔御+${MaxMAC}`);
  }
  if (addsAttack) {
    if (MaxDC > 0) yield textLine(`攻击+${MaxDC}`);
    if (MaxMC > 0) yield textLine(`魔法+${MaxMC}`);
    if (MaxSC > 0) yield textLine(`道术+${MaxSC}`);
  }
  if (StdMode === UPGRADE_KIND.RISKY && lossChance >= 1 && lossChance <= 100)
    yield textLine(`失败后减去相关属性:几率${lossChance}%`);
  if (StdMode === UPGRADE_KIND.RANDOM) {
    const [effect, chance] = upgradeFailure(Need);
    yield textLine(`失败后属性[${effect}']:几率${chance}%`);
  }
  const [target = '所有装备'] = UPGRADE_TARGETS.find(([, shapes]) => shapes.has(Shape)) ?? [];
  yield textLine(`用于[${target}]`);
}

/** Lines for materials that upgrade equipment; none for other items. */
export const strengthenEquip = (item: TClientItem) =>
  item.s.StdMode >= UPGRADE_KIND.ALL && item.s.StdMode <= UPGRADE_KIND.UNLIMITED ? [...upgradeLines(item)] : [];
