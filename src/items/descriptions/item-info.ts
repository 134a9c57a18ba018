import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import {
  KIND_BUNDLE,
  KIND_CHARGED_SCROLL,
  KIND_EXPERIENCE_ORB,
  KIND_INCENSE,
  KIND_POTION,
  KIND_REUSABLE,
  KIND_SCROLL,
  KIND_SHIELD,
  KIND_SKILL_BOOK,
} from '../../defs/item-kinds';
import { rgbCode } from '../../defs/palette';
import type { TClientItem } from '../../defs/records/item';
import { trimSpecialUnicode } from '../../res/rules/texts';
import { DURA_PER_POINT } from '../rules/durability';
import { rangeSet, SCORED_KINDS } from '../rules/kinds';
import { getItemScore } from '../rules/score';
import { getTakeOnPosition } from '../rules/slots';
import { isTimeLimit } from '../rules/wearing';
import {
  skillBookInfo1 as charmLines,
  countItemInfos,
  paperPoisonInfos,
  skillBookInfo2 as skillBookLines,
  strengthenEquip,
  wineInfos,
} from './consumables';
import { clothesTypeInfo, equipmentInfos, SECRET_SHAPES, weaponInfos } from './equipment';
import { equipmentSuitInfos } from './extras';
import { getGemInfo, getGemInfoEX, setGemstones } from './gems';
import { duraLine, duraText, GREEN, type InfoText, type ItemInfoLine, textLine, weightLine } from './info-line';
import { itemDescs } from './item-descriptions';
import { itemsMakeInf } from './origin';
import { getLegTZInfo } from './sets';
import { titleInfos } from './title';

/** Prefix for the names of upgraded items. */
const UPGRADE_MARK = '(*)';
/** Suffix for the names of bound items, which can't be given away. */
export const BOUND_SUFFIX = ' 已绑定';
/** Index in `btValue` that says whether an item was upgraded. */
const UPGRADED_INDEX = 10;
const SECRET_KINDS = rangeSet(15, [19, 26]);

const STARS_PER_ROW = 10;

/** Rows of stars for the upgrades of an item: "★" stands for ten, "●" for one. */
function* starRows(upgradeCount: number): Generator<ItemInfoLine> {
  const stars = '★'.repeat(Math.floor(upgradeCount / 10)) + '●'.repeat(upgradeCount % 10);
  for (let start = 0; start < stars.length; start += STARS_PER_ROW)
    yield { stars: stars.slice(start, start + STARS_PER_ROW) };
}

/** The name of an item, and its stars. */
function* headLines({ s }: TClientItem): Generator<ItemInfoLine> {
  if (!s.Name) return;
  yield textLine(trimSpecialUnicode(s.Name) + (s.IsBind ? BOUND_SUFFIX : ''), rgbCode.Get2RGB(s.Color));
  // Items that keep their attributes secret don't show their upgrades either.
  if (SECRET_KINDS.has(s.StdMode) && SECRET_SHAPES.has(s.Shape)) yield textLine('????');
  else if (getTakeOnPosition(s.StdMode) >= 0) yield* starRows(s.btUpgradeCount);
}

function* potionLines(item: TClientItem): Generator<InfoText> {
  const { AC: health, MAC: magic } = item.s;
  yield weightLine(item);
  if (health > 0) yield textLine(`HP: +${health}`, GREEN);
  if (magic > 0) yield textLine(`MP: ${magic}`, GREEN);
}

/** `Shape` of incense that burns without a break, and of incense whose hours of use add up. */
const CONTINUOUS_INCENSE = [1, 2, 5, 6, 7];
const CUMULATIVE_INCENSE = [3, 4, 8, 9, 10];
const DURA_PER_HOUR = 1000;

function* incenseLines(item: TClientItem): Generator<InfoText> {
  const { Shape } = item.s;
  const hours = duraText(item, DURA_PER_HOUR);
  if (CONTINUOUS_INCENSE.includes(Shape)) yield textLine(`持续使用: ${hours} 小时`);
  else if (CUMULATIVE_INCENSE.includes(Shape)) yield textLine(`累积使用: ${hours} 小时`);
  yield weightLine(item);
}

/** Lines for packs and experience scrolls. Three fields together mark those that can be used several times. */
function* bundleLines(item: TClientItem): Generator<InfoText> {
  const { AniCount, Shape, Source } = item.s;
  const hasSeveralUses = AniCount !== 0 && (Shape === 0 || Shape === 3) && Source === 1;
  if (hasSeveralUses) yield textLine(`使用次数: ${duraText(item, 1)}`);
  yield weightLine(item);
}

function* materialLines(item: TClientItem): Generator<InfoText> {
  const hasQuality = item.s.Shape === 0;
  yield weightLine(item);
  if (hasQuality) yield textLine(`品质: ${duraText(item, DURA_PER_POINT)}`);
}

/**
 * Lines for an orb that collects experience. For a full one they name the price at which it gives the experience to the
 * player. One that the shop sells is empty.
 */
function* experienceOrbLines(item: TClientItem): Generator<InfoText> {
  const { Dura: collected, DuraMax: capacity, s } = item;
  const isForSale = Config.g_OpenIdx === OPEN_ITEMINFO_WIN_TYPE.SHOP;
  yield weightLine(item);
  if (collected >= capacity && !isForSale) {
    const { AniCount: currencyCode, Need: price } = s;
    const currency = currencyCode === 0 ? Config.g_GameGoldNum : Config.g_GameCionNum;
    yield textLine(`经验值容量(${capacity})万  `);
    yield textLine(`可消耗${price}${currency.key}释放`);
  } else yield textLine(`累积经验${isForSale ? 0 : collected}/${capacity}万 `);
}

function* fishingRodLines(item: TClientItem): Generator<InfoText> {
  const { AC: minPull, MaxAC: maxPull } = item.s;
  if (minPull > 0 || maxPull !== 0) yield textLine(`钓力: ${minPull}-${maxPull}`);
  yield duraLine(item);
  yield weightLine(item);
}

/** Lines for fishing bait: by how much it raises the chance of a catch, and how much of it is left. */
function* baitLines(item: TClientItem): Generator<InfoText> {
  const { AC: minBonus, MaxAC: maxBonus } = item.s;
  if (minBonus > 0 || maxBonus > 0) yield textLine(`上钩几率增加: ${minBonus}-${maxBonus}`);
  yield textLine(`数量: ${item.Dura}-${item.DuraMax}`);
  yield weightLine(item);
}

type LineBuilder = (item: TClientItem) => Iterable<InfoText>;
const onlyWeight: LineBuilder = (item) => [weightLine(item)];
/** Kinds of items whose cards say only their weight. */
const PLAIN_KINDS = [KIND_SCROLL, 9, 12, 13, 14, 41, 42, 44, KIND_REUSABLE];

/** Which lines are on the card of each kind of item, besides those that any item can have. */
const lineBuilders = new Map<number, LineBuilder>([
  [KIND_POTION, potionLines],
  [KIND_INCENSE, incenseLines],
  [KIND_CHARGED_SCROLL, countItemInfos],
  ...PLAIN_KINDS.map((kind): [number, LineBuilder] => [kind, onlyWeight]),
  [KIND_SKILL_BOOK, skillBookLines],
  // Weapons, shields and the weapons of fashion clothes.
  ...[5, 6, KIND_SHIELD, 68, 69].map((kind): [number, LineBuilder] => [kind, weaponInfos]),
  [7, charmLines],
  // Ingredients with a quality.
  [8, ({ s }) => [textLine(`品质: ${s.AC}`)]],
  [KIND_BUNDLE, bundleLines],
  // Material that can be used.
  [40, materialLines],
  // Ore.
  [43, (item) => [weightLine(item), textLine(`纯度: ${Math.round(item.Dura / DURA_PER_POINT)}`)]],
  [KIND_EXPERIENCE_ORB, experienceOrbLines],
  // Wine.
  [60, wineInfos],
  [95, fishingRodLines],
  [96, baitLines],
  // Keys of treasure chests.
  [149, (item) => [weightLine(item), textLine('开启宝箱钥匙，移动到宝箱内既可')]],
]);

/** All lines on the card of an item, in their order. Most parts are empty for items of other kinds. */
function* allLines(item: TClientItem, isInspected: boolean): Generator<ItemInfoLine> {
  const { s } = item;
  yield* headLines(item);
  yield* lineBuilders.get(s.StdMode)?.(item) ?? [];
  yield* clothesTypeInfo(item);
  yield* equipmentInfos(item);
  yield* titleInfos(item);
  yield* paperPoisonInfos(item);
  yield* strengthenEquip(item);
  yield* equipmentSuitInfos(item);
  for (const text of [getGemInfo(s), getGemInfoEX(s)]) if (text) yield textLine(text, Config.clLime);
  if (isTimeLimit(s.Need)) yield textLine(`限时装备: ${s.NeedLevel}秒`, Config.clLime);
  yield* setGemstones(item);
  if (item.TUserItemAdd.nMakeIndex !== 0) yield { name: 'custom', obj: item.TUserItemAdd };
  yield* getLegTZInfo(item, isInspected);
  const scoreRules = Config.g_ItemScoreRecord;
  if (SCORED_KINDS.has(s.StdMode) && scoreRules?.BoOpen && scoreRules.boOpenShowItemScore)
    yield textLine(`装备评分: ${getItemScore(item)}`);
  yield* itemDescs(item);
  yield* itemsMakeInf(item.ItemSrc);
}

/**
 * All lines on the card of an item, its name first. With `isInspected`, sets count the items worn by the inspected
 * player. This also changes the item: the name of an upgraded one gets the mark "(*)".
 */
export function getItemInfo(item: TClientItem | null | undefined, isInspected = false): ItemInfoLine[] {
  if (!item) return [];
  const { s } = item;
  const isUpgraded = (s.btValue[UPGRADED_INDEX] ?? 0) > 0;
  if (isUpgraded && !s.Name.includes(UPGRADE_MARK)) s.Name = UPGRADE_MARK + s.Name;
  return [...allLines(item, isInspected)];
}
