import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource, NEW_INFO_TYPE } from '../../defs/enums';
import {
  KIND_AMULET,
  KIND_BUNDLE,
  KIND_EXPERIENCE_ORB,
  KIND_POTION,
  KIND_REUSABLE,
  KIND_SCROLL,
  KIND_SKILL_BOOK,
} from '../../defs/item-kinds';
import type { TClientItem } from '../../defs/records/item';
import { isDrug, MENDING_SCROLL } from '../lists/drug-bar';
import { isPassiveSkill } from '../lists/skills';
import { AMULET_BOX_SOURCE, rangeSet, STACKED_POTION_SOURCE, TITLE_KINDS } from '../rules/kinds';
import { isStackableMaterial } from '../rules/stacks';

/** The buttons on the card of an item. */
export interface CardButtons {
  readonly captions: readonly string[];
  /** The width of a button is that of the card, divided by this number. If missing, buttons have their usual width. */
  readonly widthDivisor?: number;
}
const NO_BUTTONS: CardButtons = { captions: [] };

const USABLE_MATERIAL_KINDS = [40, 41];
/** Kinds of items that the player can neither use nor wear. */
const UNUSABLE_KINDS = rangeSet(43, 46);

const isPotionOrScroll = ({ s }: TClientItem) => s.StdMode <= KIND_SCROLL;

const stackCaptions = ({ Dura }: TClientItem, prefix = '') =>
  Dura > 0 ? [`${prefix}拆分`, `${prefix}叠加`] : [`${prefix}叠加`];

/** Captions of the buttons for an item of the bag, by its kind. */
function bagCaptions(item: TClientItem): string[] {
  const { StdMode, Source } = item.s;
  const drugBarCaptions = isDrug(item) ? ['布置'] : [];
  if (StdMode === KIND_POTION && Source === STACKED_POTION_SOURCE && item.DuraMax > 0)
    return ['使用', '叠加', '拆分', ...drugBarCaptions];
  if (isPotionOrScroll(item)) return ['使用', ...drugBarCaptions];
  if (StdMode === KIND_SKILL_BOOK) return ['学习'];
  // A bundle is only used, even if it comes in stacks.
  if (StdMode !== KIND_BUNDLE && isStackableMaterial(item)) return stackCaptions(item);
  if ([KIND_BUNDLE, ...USABLE_MATERIAL_KINDS, KIND_EXPERIENCE_ORB, KIND_REUSABLE].includes(StdMode)) return ['使用'];
  if (StdMode === KIND_AMULET && Source === AMULET_BOX_SOURCE) return ['使用', '装备'];
  return UNUSABLE_KINDS.has(StdMode) ? [] : ['装备'];
}

/** Captions of the buttons for an item of the hero's bag, by its kind. */
export function heroCaptions(item: TClientItem): string[] {
  const { StdMode } = item.s;
  if (isPotionOrScroll(item) || StdMode === KIND_BUNDLE) return ['英雄使用'];
  if (StdMode === KIND_SKILL_BOOK) return ['英雄学习'];
  if (isStackableMaterial(item)) return stackCaptions(item, '英雄');
  return [...USABLE_MATERIAL_KINDS, KIND_EXPERIENCE_ORB, KIND_REUSABLE, KIND_AMULET].includes(StdMode)
    ? []
    : ['英雄装备'];
}

/** Caption for moving an item of the bag to the open hero's bag or warehouse. The hero's bag comes first. */
function otherWindowCaption(): string | undefined {
  if (Config.g_OpenHeroBag) return '转给英雄';
  return Config.g_OpenStore ? '存到仓库' : undefined;
}

/** Captions for an item of the bag. While another window is open that takes it, there is only the caption for that. */
function openWindowOrBagCaptions(item: TClientItem) {
  const caption = otherWindowCaption();
  return caption ? [caption] : bagCaptions(item);
}

/**
 * Captions of the buttons on a card, by the window from which the card was opened. `SOLE` is a sale to an NPC,
 * `SHOUSHIWIN` the jewellery box and `SHOUSWIN` the god-bless bag.
 */
const captionsBySource: { readonly [source in CardSource]?: (item: TClientItem) => readonly string[] } = {
  [CardSource.BAG]: openWindowOrBagCaptions,
  [CardSource.HUMWIN]: () => ['卸下'],
  [CardSource.STOREWIN]: () => ['取回背包'],
  [CardSource.SCREENWIN]: bagCaptions,
  [CardSource.SHOP]: () => ['购买'],
  // The mending scroll is never on the drug bar.
  [CardSource.DRUGSET]: ({ s }) => (s.Name === MENDING_SCROLL ? [] : ['布置药品']),
  [CardSource.NPCBOXITEM]: () => ['确定'],
  [CardSource.REPAIRITEM]: () => ['修理'],
  [CardSource.SOLE]: () => ['出售'],
  [CardSource.DEALITEM]: () => ['取回物品'],
  [CardSource.SUBMITITEM]: () => ['上交'],
  [CardSource.HERO]: (item) => (Config.g_OpenBag ? ['转回主人'] : heroCaptions(item)),
  [CardSource.HEROEQUIP]: () => ['英雄卸下'],
  [CardSource.TITLESELECT]: ({ s }) => (TITLE_KINDS.has(s.StdMode) ? ['装备'] : []),
  [CardSource.TITLE]: () => ['取消设置'],
  [CardSource.SHOUSHIWIN]: () => ['卸下'],
  [CardSource.OPENBOXITEM]: () => ['确定'],
  [CardSource.SHOUSWIN]: () => ['卸下'],
  [CardSource.AUCTIONSALE]: () => ['上架拍卖'],
};

/** Sources whose captions don't depend on other open windows. */
const FIXED_SOURCES = rangeSet(
  CardSource.HUMWIN,
  [CardSource.SCREENWIN, CardSource.SHOP],
  [CardSource.NPCBOXITEM, CardSource.SOLE],
  CardSource.DEALITEM,
  CardSource.SUBMITITEM,
  CardSource.TITLESELECT,
);

/**
 * Caption of the button that offers an item while the player fills his stall or trades. Cards from some windows keep
 * their own captions.
 */
function offerCaption(source: number, usualCaptions: readonly string[]): string | undefined {
  const fitsDrugBar = source === CardSource.DRUGSET && usualCaptions.length > 0;
  if (FIXED_SOURCES.has(source) || fitsDrugBar) return undefined;
  const isStallOpen = Config.player_stalls;
  const isFillingStall = Config.g_OpenMyShop && !isStallOpen;
  // A stall takes nothing out of the warehouse.
  if (isFillingStall && source !== CardSource.STOREWIN) return '放入摆摊';
  return Config.g_OpenJiaoYi ? '放入交易' : undefined;
}

/** Caption for handing an item of the bag over to an open stall, deal, hero's bag or warehouse. */
export const handOverCaption = (): string | undefined => offerCaption(CardSource.BAG, []) ?? otherWindowCaption();

/** Sources whose cards don't have the button of `dropOrReplaceCaption`. */
const SOURCES_WITHOUT_DROP_OR_REPLACE = rangeSet(
  [CardSource.STOREWIN, CardSource.SHOP],
  [CardSource.DRUGSET, CardSource.SUBMITITEM],
  [CardSource.TITLESELECT, CardSource.SHOUSWIN],
);
/** Kinds in the hero's bag whose last button always drops them, and never puts them on. */
const HERO_DROP_KINDS = rangeSet(
  [KIND_POTION, KIND_SKILL_BOOK],
  KIND_AMULET,
  KIND_BUNDLE,
  ...USABLE_MATERIAL_KINDS,
  KIND_EXPERIENCE_ORB,
  KIND_REUSABLE,
);

/** Caption of the last button: it drops the item, puts another one on in its place, or has the hero wear it. */
function dropOrReplaceCaption(source: number, { s }: TClientItem): string {
  // While the player's bag is open, the first button returns the item to him, so the last one has the hero wear it.
  if (source === CardSource.HERO) return Config.g_OpenBag && !HERO_DROP_KINDS.has(s.StdMode) ? '英雄装备' : '英雄丢弃';
  if (source === CardSource.HEROEQUIP && Config.g_OpenHeroState) return '英雄替换';
  const isCharacterWindowOpen = Config.g_OpenState;
  return isCharacterWindowOpen && source !== CardSource.BAG ? '替换' : '丢弃';
}

export const guildCaptions: Record<NEW_INFO_TYPE, string> = {
  [NEW_INFO_TYPE.SAVE]: '存入',
  [NEW_INFO_TYPE.EXCHANGE]: '兑换',
};

/** The buttons for an item, by the window that it is shown for. */
export function itemButtons(item: TClientItem, guildAction?: NEW_INFO_TYPE): CardButtons {
  if (guildAction) return { captions: [guildCaptions[guildAction]] };
  const source = Config.g_OpenIdx;
  // The card was opened without a context: the chosen item is still another one.
  if (source === CardSource.LOOKHUMWIN || Config.g_MoveItems.Items?.MakeIndex !== item.MakeIndex) return NO_BUTTONS;
  const usualCaptions = captionsBySource[source as CardSource]?.(item) ?? [];
  const offer = offerCaption(source, usualCaptions);
  const mainCaptions = offer ? [offer] : usualCaptions;
  if (mainCaptions.length === 0) return NO_BUTTONS;
  const replacesPotion = source === CardSource.DRUGSET && !offer && Config.g_DrugItemsList[Config.g_DrugButNumber];
  if (replacesPotion) return { captions: ['替换药品'] };
  const allCaptions = SOURCES_WITHOUT_DROP_OR_REPLACE.has(source)
    ? mainCaptions
    : [...mainCaptions, dropOrReplaceCaption(source, item)];
  const isUnusable =
    UNUSABLE_KINDS.has(item.s.StdMode) && [CardSource.BAG, CardSource.SCREENWIN, CardSource.HERO].includes(source);
  // Several buttons share the width of the card. So do the two of an item that can be neither used nor worn.
  const sharesWidth = mainCaptions.length > 1 || isUnusable;
  return sharesWidth ? { captions: allCaptions, widthDivisor: mainCaptions.length + 1 } : { captions: allCaptions };
}

/** The buttons for a skill. Passive skills have none, as they work by themselves. */
export const skillButtons = (skillName: string): CardButtons =>
  isPassiveSkill(skillName) ? NO_BUTTONS : { captions: ['布置技能'] };
