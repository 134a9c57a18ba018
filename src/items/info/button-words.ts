import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as From, NEW_INFO_TYPE } from '../../defs/enums';
import { AMULET, BOOK, BUNDLE, EXPERIENCE_ORB, LASTING, POTION, SCROLL } from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { isDrug } from '../lists/drug-bar';
import { isPassive } from '../lists/skills';
import { kinds, TITLES } from '../rules/kinds';

/** What the buttons of the item window say. */
export interface ButtonWords {
  readonly words: readonly string[];
  /** The width of a button is that of the card divided by this number. If missing, buttons have their usual width. */
  readonly share?: number;
}
const NONE: ButtonWords = { words: [] };

const STACKS = kinds(17, 18, [40, 42]);
const USABLE_MATERIALS = [40, 41];
/** Kinds of items that the player can neither use nor wear. */
const IDLE = kinds(43, 46);
/** `Source` of a box of amulets. */
const BOX = 8;
/** `Source` of potions that come in stacks. */
const STACKED_POTION = 5;

const stackWords = ({ Dura }: TClientItem, hero = '') => (Dura > 0 ? [`${hero}拆分`, `${hero}叠加`] : [`${hero}叠加`]);

/** Captions for an item of the bag, by its kind. */
function bagWords(item: TClientItem): string[] {
  const { StdMode, Source, Reserved } = item.s;
  const onBar = isDrug(item) ? ['布置'] : [];
  if (StdMode === POTION && Source === STACKED_POTION && item.DuraMax > 0) return ['使用', '叠加', '拆分', ...onBar];
  if (StdMode <= SCROLL) return ['使用', ...onBar];
  if (StdMode === BOOK) return ['学习'];
  if (STACKS.has(StdMode) && Reserved > 0) return stackWords(item);
  if ([BUNDLE, ...USABLE_MATERIALS, EXPERIENCE_ORB, LASTING].includes(StdMode)) return ['使用'];
  if (StdMode === AMULET && Source === BOX) return ['使用', '装备'];
  return IDLE.has(StdMode) ? [] : ['装备'];
}

/** Captions for an item of the hero's bag, by its kind. */
export function heroWords(item: TClientItem): string[] {
  const { StdMode, Reserved } = item.s;
  if (StdMode <= SCROLL || StdMode === BUNDLE) return ['英雄使用'];
  if (StdMode === BOOK) return ['英雄学习'];
  if (STACKS.has(StdMode) && Reserved > 0) return stackWords(item, '英雄');
  return [...USABLE_MATERIALS, EXPERIENCE_ORB, LASTING, AMULET].includes(StdMode) ? [] : ['英雄装备'];
}

/** Caption for moving an item of the bag to the open hero's bag or warehouse. The hero's bag comes first. */
function otherWindowWord(): string | undefined {
  if (Config.g_OpenHeroBag) return '转给英雄';
  return Config.g_OpenStore ? '存到仓库' : undefined;
}

function bagOrOtherWindow(item: TClientItem) {
  const word = otherWindowWord();
  return word ? [word] : bagWords(item);
}

/** Captions by the context of the item window. */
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

/** Contexts whose captions don't depend on other open windows. */
const SETTLED = kinds(
  From.HUMWIN,
  [From.SCREENWIN, From.SHOP],
  [From.NPCBOXITEM, From.SOLE],
  From.DEALITEM,
  From.SUBMITITEM,
);

/** Caption for offering an item while the player fills his stall or trades. Some contexts keep their own captions. */
function offerWord(from: number, words: readonly string[]): string | undefined {
  const isPotion = from === From.DRUGSET && words.length > 0;
  if (SETTLED.has(from) || isPotion || from === From.TITLESELECT) return undefined;
  if (Config.g_OpenMyShop && !Config.player_stalls && from !== From.STOREWIN) return '放入摆摊';
  return Config.g_OpenJiaoYi ? '放入交易' : undefined;
}

/** Caption for handing an item of the bag over to an open stall, deal, hero's bag or warehouse. */
export const handingWord = (): string | undefined => offerWord(From.BAG, []) ?? otherWindowWord();

/** Contexts in which the card doesn't have the button of `lastWord`. */
const ALONE = kinds([From.STOREWIN, From.SHOP], [From.DRUGSET, From.SUBMITITEM], [From.TITLESELECT, From.SHOUSWIN]);
/** Kinds in the hero's bag whose last button always drops them, and never puts them on. */
const HERO_DROPS = kinds([POTION, BOOK], AMULET, BUNDLE, ...USABLE_MATERIALS, EXPERIENCE_ORB, LASTING);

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
export function itemWords(item: TClientItem, guildDeed?: NEW_INFO_TYPE): ButtonWords {
  if (guildDeed) return { words: [guildWords[guildDeed]] };
  const from = Config.g_OpenIdx;
  // The card was opened without a context: the chosen item is still another one.
  if (from === From.LOOKHUMWIN || Config.g_MoveItems.Items?.MakeIndex !== item.MakeIndex) return NONE;
  const usualWords = wordsOf[from as From]?.(item) ?? [];
  const offer = offerWord(from, usualWords);
  const words = offer ? [offer] : usualWords;
  if (words.length === 0) return NONE;
  const replacesPotion = from === From.DRUGSET && !offer && Config.g_DrugItemsList[Config.g_DrugButNumber];
  if (replacesPotion) return { words: ['替换药品'] };
  const all = ALONE.has(from) ? words : [...words, lastWord(from, item)];
  const isIdle = IDLE.has(item.s.StdMode) && [From.BAG, From.SCREENWIN, From.HERO].includes(from);
  const sharesWidth = words.length > 1 || isIdle;
  return sharesWidth ? { words: all, share: words.length + 1 } : { words: all };
}

/** Passive skills work by themselves. */
export const skillWords = (name: string): ButtonWords => (isPassive(name) ? NONE : { words: ['布置技能'] });
