import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE } from '../../defs/enums';
import {
  BOOK,
  BUNDLE,
  CHARGED_SCROLL,
  EXPERIENCE_ORB,
  LASTING,
  POTION,
  PROVISIONS,
  SCROLL,
} from '../../defs/item-kinds';
import { rgbCode } from '../../defs/palette';
import type { TClientItem } from '../../defs/records/item';
import { trimSpecialUnicode } from '../../res/rules/texts';
import { kinds, SCORED } from '../rules/kinds';
import { getItemScore } from '../rules/score';
import { getTakeOnPosition } from '../rules/slots';
import {
  countItemInfos,
  paperPoisonInfos,
  skillBookInfo1,
  skillBookInfo2,
  strengthenEquip,
  wineInfos,
} from './consumables';
import { clothesTypeInfo, equipmentInfos, SECRET_SHAPES, weaponInfos } from './equipment';
import { equipmentSuitInfos } from './extras';
import { getGemInfo, getGemInfoEX, setGemstones } from './gems';
import { duraLine, duraText, GREEN, type InfoText, type ItemInfoLine, line, weightLine } from './info-line';
import { itemDescs } from './item-descriptions';
import { itemsMakeInf } from './origin';
import { getLegTZInfo } from './sets';
import { titleInfos } from './title';

const MARK = '(*)';
/** Suffix for the names of bound items, which can't be given away. */
export const BOUND = ' 已绑定';
const UPGRADED = 10;
const SECRET = kinds(15, [19, 26]);

const STARS_IN_ROW = 10;

/** "★" for ten upgrades, "●" for one, in rows of ten. */
function* stars(upgrades: number): Generator<ItemInfoLine> {
  const all = '★'.repeat(Math.floor(upgrades / 10)) + '●'.repeat(upgrades % 10);
  for (let at = 0; at < all.length; at += STARS_IN_ROW) yield { stars: all.slice(at, at + STARS_IN_ROW) };
}

function* head({ s }: TClientItem): Generator<ItemInfoLine> {
  if (!s.Name) return;
  yield line(trimSpecialUnicode(s.Name) + (s.IsBind ? BOUND : ''), rgbCode.Get2RGB(s.Color));
  if (SECRET.has(s.StdMode) && SECRET_SHAPES.has(s.Shape)) yield line('????');
  else if (getTakeOnPosition(s.StdMode) >= 0) yield* stars(s.btUpgradeCount);
}

function* potion(item: TClientItem): Generator<InfoText> {
  const { AC, MAC } = item.s;
  yield weightLine(item);
  if (AC > 0) yield line(`HP: +${AC}`, GREEN);
  if (MAC > 0) yield line(`MP: ${MAC}`, GREEN);
}

function* provisions(item: TClientItem): Generator<InfoText> {
  const { Shape } = item.s;
  if ([1, 2, 5, 6, 7].includes(Shape)) yield line(`持续使用: ${duraText(item, 1000)} 小时`);
  else if ([3, 4, 8, 9, 10].includes(Shape)) yield line(`累积使用: ${duraText(item, 1000)} 小时`);
  yield weightLine(item);
}

function* bundle(item: TClientItem): Generator<InfoText> {
  const { AniCount, Shape, Source } = item.s;
  if (AniCount !== 0 && (Shape === 0 || Shape === 3) && Source === 1) yield line(`使用次数: ${duraText(item, 1)}`);
  yield weightLine(item);
}

function* material(item: TClientItem): Generator<InfoText> {
  yield weightLine(item);
  if (item.s.Shape === 0) yield line(`品质: ${duraText(item, 1000)}`);
}

/** An orb that collects experience. One that the shop sells is empty. */
function* experienceOrb(item: TClientItem): Generator<InfoText> {
  const { Dura, DuraMax, s } = item;
  const isForSale = Config.g_OpenIdx === OPEN_ITEMINFO_WIN_TYPE.SHOP;
  yield weightLine(item);
  if (Dura >= DuraMax && !isForSale) {
    const currency = s.AniCount === 0 ? Config.g_GameGoldNum : Config.g_GameCionNum;
    yield line(`经验值容量(${DuraMax})万  `);
    yield line(`可消耗${s.Need}${currency.key}释放`);
  } else yield line(`累积经验${isForSale ? 0 : Dura}/${DuraMax}万 `);
}

function* fishingRod(item: TClientItem): Generator<InfoText> {
  const { AC, MaxAC } = item.s;
  if (AC > 0 || MaxAC !== 0) yield line(`钓力: ${AC}-${MaxAC}`);
  yield duraLine(item);
  yield weightLine(item);
}

function* bait(item: TClientItem): Generator<InfoText> {
  const { AC, MaxAC } = item.s;
  if (AC > 0 || MaxAC > 0) yield line(`上钩几率增加: ${AC}-${MaxAC}`);
  yield line(`数量: ${item.Dura}-${item.DuraMax}`);
  yield weightLine(item);
}

type Builder = (item: TClientItem) => Iterable<InfoText>;
const weight: Builder = (item) => [weightLine(item)];
const builders = new Map<number, Builder>([
  [POTION, potion],
  [PROVISIONS, provisions],
  [CHARGED_SCROLL, countItemInfos],
  ...[SCROLL, 9, 12, 13, 14, 41, 42, 44, LASTING].map((kind): [number, Builder] => [kind, weight]),
  [BOOK, skillBookInfo2],
  ...[5, 6, 48, 68, 69].map((kind): [number, Builder] => [kind, weaponInfos]),
  [7, skillBookInfo1],
  [8, ({ s }) => [line(`品质: ${s.AC}`)]],
  [BUNDLE, bundle],
  [40, material],
  [43, (item) => [weightLine(item), line(`纯度: ${Math.round(item.Dura / 1000)}`)]],
  [EXPERIENCE_ORB, experienceOrb],
  [60, wineInfos],
  [95, fishingRod],
  [96, bait],
  [149, (item) => [weightLine(item), line('开启宝箱钥匙，移动到宝箱内既可')]],
]);

function* allLines(item: TClientItem, inspected: boolean): Generator<ItemInfoLine> {
  const { s } = item;
  yield* head(item);
  yield* builders.get(s.StdMode)?.(item) ?? [];
  yield* clothesTypeInfo(item);
  yield* equipmentInfos(item);
  yield* titleInfos(item);
  yield* paperPoisonInfos(item);
  yield* strengthenEquip(item);
  yield* equipmentSuitInfos(item);
  for (const text of [getGemInfo(s), getGemInfoEX(s)]) if (text) yield line(text, Config.clLime);
  if (s.Need >= 101 && s.Need <= 104) yield line(`限时装备: ${s.NeedLevel}秒`, Config.clLime);
  yield* setGemstones(item);
  if (item.TUserItemAdd.nMakeIndex !== 0) yield { name: 'custom', obj: item.TUserItemAdd };
  yield* getLegTZInfo(item, inspected);
  const score = Config.g_ItemScoreRecord;
  if (SCORED.has(s.StdMode) && score?.BoOpen && score.boOpenShowItemScore)
    yield line(`装备评分: ${getItemScore(item)}`);
  yield* itemDescs(item);
  yield* itemsMakeInf(item.ItemSrc);
}

/**
 * All lines on the card of an item, its name first. With `inspected`, sets count the items worn by the inspected
 * player. This also changes the item: the name of an upgraded one gets the mark "(*)".
 */
export function getItemInfo(item: TClientItem | null | undefined, inspected = false): ItemInfoLine[] {
  if (!item) return [];
  const { s } = item;
  if ((s.btValue[UPGRADED] ?? 0) > 0 && !s.Name.includes(MARK)) s.Name = MARK + s.Name;
  return [...allLines(item, inspected)];
}
