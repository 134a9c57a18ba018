import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { emptyPlaces, placeOf, putInFirstEmpty } from './item-list';

export function intHeroBagList() {
  Config.g_HeroBagItemsList = emptyPlaces(Config.MAXBAGITEM);
}

export function heroAddItem(item: TClientItem | null | undefined) {
  if (!item?.s.Name) return;
  putInFirstEmpty(Config.g_HeroBagItemsList, item);
  if (Config.g_OpenHeroBag) EventMgr.raiseEvent('Show_HeroBag_Item_ico');
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
}

export function delHeroBagItems(makeIndex: number) {
  if (makeIndex === -1) return;
  const index = placeOf(Config.g_HeroBagItemsList, makeIndex);
  if (index >= 0) Config.g_HeroBagItemsList[index] = null;
  EventMgr.raiseEvent('Show_HeroBag_Item_ico');
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
}

/** Two stacks became one: the others move together. */
export function closeHeroBagGap(makeIndex: number) {
  const list = Config.g_HeroBagItemsList;
  const kept = list.filter((item) => item !== null && item.MakeIndex !== makeIndex);
  Config.g_HeroBagItemsList = [...kept, ...emptyPlaces(list.length - kept.length)];
  if (Config.g_OpenHeroBag) EventMgr.raiseEvent('Show_HeroBag_Item_ico');
  EventMgr.raiseEvent('SCREEN_REFRESH_SEARCHITEMS');
}

/** What the hero wears. */
export function delHeroItems(makeIndex: number) {
  if (makeIndex === -1) return;
  const slot = placeOf(Config.g_HeroItemList, makeIndex);
  if (slot >= 0) Config.g_HeroItemList[slot] = null;
  EventMgr.raiseEvent('SHOW_HEROITEM_ICO', -1);
}

export function updateHeroItems(item: TClientItem) {
  const index = placeOf(Config.g_HeroBagItemsList, item.MakeIndex);
  const slot = placeOf(Config.g_HeroItemList, item.MakeIndex);
  if (index >= 0) {
    Config.g_HeroBagItemsList[index] = item;
    EventMgr.raiseEvent('Show_HeroBag_Item_ico', -1);
  } else if (slot >= 0) Config.g_HeroItemList[slot] = Object.assign(item, { tag: slot });
}
