import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as From } from '../../defs/enums';
import type { GameEvents } from '../../engine/event-bus';
import { useBagItem } from '../bag/double-tap';
import { guildWords, handingWord, heroWords } from './button-words';
import { showBuyGoods } from './buy-goods';
import { bagDeeds } from './deeds/bag-deeds';
import type { Deed } from './deeds/deed';
import { heroDeeds } from './deeds/hero-deeds';
import { deeds } from './deeds/index';
import { npcDeeds } from './deeds/npc-deeds';
import { tradeDeeds } from './deeds/trade-deeds';
import { wornDeeds } from './deeds/worn-deeds';

const nothing: Deed = () => {};

/** Hands the item over to an open stall, deal, hero's bag or warehouse. If none is open, the item is used. */
const ofBag: Deed = (held) => {
  const word = handingWord();
  if (word) deeds[word]?.(held);
  else useBagItem(held.item);
};

const ofHero: Deed = (held) => {
  const [word = ''] = Config.g_OpenBag ? ['转回主人'] : heroWords(held.item);
  deeds[word]?.(held);
};

/** What the mouse's second click on an item means, by what the item is shown for. */
const meanings = {
  [From.BAG]: ofBag,
  [From.HUMWIN]: wornDeeds.卸下,
  [From.STOREWIN]: tradeDeeds.取回背包,
  [From.SCREENWIN]: bagDeeds.装备,
  [From.SHOP]: ({ item }) => showBuyGoods(item),
  [From.LOOKHUMWIN]: nothing,
  // The first click has put it on the bar.
  [From.DRUGSET]: nothing,
  [From.NPCBOXITEM]: npcDeeds.确定,
  [From.REPAIRITEM]: npcDeeds.修理,
  [From.SOLE]: npcDeeds.出售,
  // Skills aren't items: the button below their list is used instead.
  [From.SKILL]: nothing,
  [From.DEALITEM]: tradeDeeds.取回物品,
  [From.SUBMITITEM]: npcDeeds.上交,
  [From.HERO]: ofHero,
  [From.HEROEQUIP]: wornDeeds.英雄卸下,
  [From.TITLESELECT]: bagDeeds.装备,
  [From.TITLE]: wornDeeds.取消设置,
  [From.SHOUSHIWIN]: wornDeeds.卸下,
  [From.OPENBOXITEM]: npcDeeds.确定,
  [From.SHOUSWIN]: wornDeeds.卸下,
  [From.AUCTIONSALE]: npcDeeds.上架拍卖,
} satisfies Record<From, Deed>;

export function secondClick({ item, context }: GameEvents['ITEM_MEANT']) {
  const { from, guild, slot = Config.g_SelectIndex, toWear } = context;
  const held = { item, slot, count: 1 };
  if (guild) deeds[guildWords[guild]]?.(held);
  else if (from === From.HERO && toWear) heroDeeds.英雄装备(held);
  else if (from !== undefined) meanings[from](held);
}
