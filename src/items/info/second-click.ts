import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource } from '../../defs/enums';
import type { GameEvents } from '../../engine/event-bus';
import { useBagItem } from '../bag/double-tap';
import { bagActions } from './actions/bag-actions';
import { heroActions } from './actions/hero-actions';
import { itemActions } from './actions/index';
import type { ItemAction } from './actions/item-action';
import { npcActions } from './actions/npc-actions';
import { tradeActions } from './actions/trade-actions';
import { wornActions } from './actions/worn-actions';
import { openBuyGoods } from './buy-goods';
import { guildCaptions, handOverCaption, heroCaptions } from './card-buttons';

const doNothing: ItemAction = () => {};

/** Hands the item over to an open stall, deal, hero's bag or warehouse. If none is open, the item is used. */
const handOverOrUse: ItemAction = (target) => {
  const caption = handOverCaption();
  if (caption) itemActions[caption]?.(target);
  else useBagItem(target.item);
};

/** Returns an item of the hero's bag to the player's bag if that is open, or has the hero use it. */
const returnOrUseForHero: ItemAction = (target) => {
  const [caption = ''] = Config.g_OpenBag ? ['转回主人'] : heroCaptions(target.item);
  itemActions[caption]?.(target);
};

/** What the second click on an item does, by the source of its card. */
const actionsBySource = {
  [CardSource.BAG]: handOverOrUse,
  [CardSource.HUMWIN]: wornActions.卸下,
  [CardSource.STOREWIN]: tradeActions.取回背包,
  [CardSource.SCREENWIN]: bagActions.装备,
  [CardSource.SHOP]: ({ item }) => openBuyGoods(item),
  [CardSource.LOOKHUMWIN]: doNothing,
  // The first click has put it on the bar.
  [CardSource.DRUGSET]: doNothing,
  [CardSource.NPCBOXITEM]: npcActions.确定,
  [CardSource.REPAIRITEM]: npcActions.修理,
  [CardSource.SOLE]: npcActions.出售,
  // Skills aren't items: the button below their list is used instead.
  [CardSource.SKILL]: doNothing,
  [CardSource.DEALITEM]: tradeActions.取回物品,
  [CardSource.SUBMITITEM]: npcActions.上交,
  [CardSource.HERO]: returnOrUseForHero,
  [CardSource.HEROEQUIP]: wornActions.英雄卸下,
  [CardSource.TITLESELECT]: bagActions.装备,
  [CardSource.TITLE]: wornActions.取消设置,
  [CardSource.SHOUSHIWIN]: wornActions.卸下,
  [CardSource.OPENBOXITEM]: npcActions.确定,
  [CardSource.SHOUSWIN]: wornActions.卸下,
  [CardSource.AUCTIONSALE]: npcActions.上架拍卖,
} satisfies Record<CardSource, ItemAction>;

/** Called on the desktop when an item was double-clicked: carries out the action that fits its context. */
export function onSecondClick({ item, context }: GameEvents['ITEM_DOUBLE_CLICKED']) {
  const { source, guildAction, targetSlot = Config.g_SelectIndex, isForSlot } = context;
  const target = { item, slot: targetSlot, count: 1 };
  if (guildAction) itemActions[guildCaptions[guildAction]]?.(target);
  // An item that the picker offers for a slot of the hero is put on, not used.
  else if (source === CardSource.HERO && isForSlot) heroActions.英雄装备(target);
  else if (source !== undefined) actionsBySource[source](target);
}
