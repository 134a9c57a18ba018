import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as From, NEW_INFO_TYPE } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { isDrug } from '../lists/drug-bar';
import { isPassive } from '../lists/skills';
import { kinds, TITLES } from '../rules/kinds';

/** What the buttons of the item window say. */
export interface ButtonWords {
  readonly words: readonly string[];
  /** They share the width of the window; else each has its usual one. */
  readonly share?: number;
}
const NONE: ButtonWords = { words: [] };

const STACKS = kinds(17, 18, [40, 42]);
/** Whoever owns them cannot do anything with them by himself. */
const IDLE = kinds(43, 46);
const BOOK = 4;
const CHARM = 25;
const BOX = 8;
const STACKED_POTION = 5;

const stackWords = ({ Dura }: TClientItem, hero = '') => (Dura > 0 ? [`${hero}拆分`, `${hero}叠加`] : [`${hero}叠加`]);

/** By the kind of an item of the bag. */
function bagWords(item: TClientItem): string[] {
  const { StdMode, Source, Reserved } = item.s;
  const onBar = isDrug(item) ? ['布置'] : [];
  if (StdMode === 0 && Source === STACKED_POTION && item.DuraMax > 0) return ['使用', '叠加', '拆分', ...onBar];
  if (StdMode <= 3) return ['使用', ...onBar];
  if (StdMode === BOOK) return ['学习'];
  if (STACKS.has(StdMode) && Reserved > 0) return stackWords(item);
  if ([31, 40, 41, 49, 211].includes(StdMode)) return ['使用'];
  if (StdMode === CHARM && Source === BOX) return ['使用', '装备'];
  return IDLE.has(StdMode) ? [] : ['装备'];
}

/** By the kind of an item of the hero's bag. */
export function heroWords(item: TClientItem): string[] {
  const { StdMode, Reserved } = item.s;
  if (StdMode <= 3 || StdMode === 31) return ['英雄使用'];
  if (StdMode === BOOK) return ['英雄学习'];
  if (STACKS.has(StdMode) && Reserved > 0) return stackWords(item, '英雄');
  return [40, 41, 49, 211, CHARM].includes(StdMode) ? [] : ['英雄装备'];
}

/** Where an item of the bag goes while another window stands open; the hero's bag comes first. */
function otherWindowWord(): string | undefined {
  if (Config.g_OpenHeroBag) return '转给英雄';
  return Config.g_OpenStore ? '存到仓库' : undefined;
}

function bagOrOtherWindow(item: TClientItem) {
  const word = otherWindowWord();
  return word ? [word] : bagWords(item);
}

/** By where the window was opened from. */
const wordsOf: { readonly [from in From]?: (item: TClientItem) => readonly string[] } = {
  [From.BAG]: bagOrOtherWindow,
  [From.HUMWIN]: () => ['卸下'],
  [From.STOREWIN]: () => ['取回背包'],
  [From.SCREENWIN]: bagWords,
  [From.SHOP]: () => ['购买'],
  [From.DRUGSET]: ({ s }) => (s.Name === '修复神水' ? [] : ['布置药品']),
  [From.NPCBOXITEM]: () => ['确定'],
  [From.REPAIRITEM]: () => ['修理'],
  [From.SOLE]: () => ['出售'],
  [From.DEALITEM]: () => ['取回物品'],
  [From.SUBMITITEM]: () => ['上交'],
  [From.HERO]: (item) => (Config.g_OpenBag ? ['转回主人'] : heroWords(item)),
  [From.HEROEQUIP]: () => ['英雄卸下'],
  [From.TITLESELECT]: ({ s }) => (TITLES.has(s.StdMode) ? ['装备'] : []),
  [From.TITLE]: () => ['取消设置'],
  [From.SHOUSHIWIN]: () => ['卸下'],
  [From.OPENBOXITEM]: () => ['确定'],
  [From.SHOUSWIN]: () => ['卸下'],
  [From.AUCTIONSALE]: () => ['上架拍卖'],
};

/** Their words stay whatever else stands open. */
const SETTLED = kinds(
  From.HUMWIN,
  [From.SCREENWIN, From.SHOP],
  [From.NPCBOXITEM, From.SOLE],
  From.DEALITEM,
  From.SUBMITITEM,
);

/** While the player fills his stall or trades, that is what he wants to do with things. */
function offerWord(from: number, words: readonly string[]): string | undefined {
  const isPotion = from === From.DRUGSET && words.length > 0;
  if (SETTLED.has(from) || isPotion || from === From.TITLESELECT) return undefined;
  if (Config.g_OpenMyShop && !Config.player_stalls && from !== From.STOREWIN) return '放入摆摊';
  return Config.g_OpenJiaoYi ? '放入交易' : undefined;
}

/** What an item of the bag is for while a stall, a deal, the hero's bag or the warehouse stands open. */
export const handingWord = (): string | undefined => offerWord(From.BAG, []) ?? otherWindowWord();

/** Those have no second button. */
const ALONE = kinds([From.STOREWIN, From.SHOP], [From.DRUGSET, From.SUBMITITEM], [From.TITLESELECT, From.SHOUSWIN]);
/** Of the hero's things, these are dropped and not worn. */
const HERO_DROPS = kinds([0, 4], CHARM, 31, 40, 41, 49, 211);

/** The button behind the others: to be rid of the item, or to wear another one in its place. */
function lastWord(from: number, { s }: TClientItem): string {
  if (from === From.HERO) return Config.g_OpenBag && !HERO_DROPS.has(s.StdMode) ? '英雄装备' : '英雄丢弃';
  if (from === From.HEROEQUIP && Config.g_OpenHeroState) return '英雄替换';
  return Config.g_OpenState && from !== From.BAG ? '替换' : '丢弃';
}

export const guildWords: Record<NEW_INFO_TYPE, string> = {
  [NEW_INFO_TYPE.SAVE]: '存入',
  [NEW_INFO_TYPE.EXCHANGE]: '兑换',
};

/** What can be done with an item, by the window that it is shown for. */
export function itemWords(item: TClientItem, guild?: NEW_INFO_TYPE): ButtonWords {
  if (guild) return { words: [guildWords[guild]] };
  const from = Config.g_OpenIdx;
  // Whoever opened the window did not say what for: it still knows another item.
  if (from === From.LOOKHUMWIN || Config.g_MoveItems.Items?.MakeIndex !== item.MakeIndex) return NONE;
  const own = wordsOf[from as From]?.(item) ?? [];
  const offer = offerWord(from, own);
  const words = offer ? [offer] : own;
  if (words.length === 0) return NONE;
  if (from === From.DRUGSET && !offer && Config.g_DrugItemsList[Config.g_DrugButNumber]) return { words: ['替换药品'] };
  const all = ALONE.has(from) ? words : [...words, lastWord(from, item)];
  const isIdle = IDLE.has(item.s.StdMode) && [From.BAG, From.SCREENWIN, From.HERO].includes(from);
  return words.length > 1 || isIdle ? { words: all, share: words.length + 1 } : { words: all };
}

/** Passive skills work by themselves. */
export const skillWords = (name: string): ButtonWords => (isPassive(name) ? NONE : { words: ['布置技能'] });
