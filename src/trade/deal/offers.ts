import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { addItemNewBag } from '../../items/lists/bag';
import { placeOf, putInFirstEmpty } from '../../items/lists/item-list';
import { stackCount } from '../../items/rules/stacks';

/** Adds an item to the player's offer. Returns true if there is no room. */
export function addJiaoYiItems(item: TClientItem): boolean {
  if (putInFirstEmpty(Config.g_MyJiaoYiList, item) < 0) return true;
  EventMgr.raiseEvent('item_hint', [item, -stackCount(item)]);
  EventMgr.raiseEvent('UPDATE_ME_LIST_REFRESH');
  return false;
}

export function delJiaoYiItems(makeIndex: number) {
  const place = placeOf(Config.g_MyJiaoYiList, makeIndex);
  const item = Config.g_MyJiaoYiList[place];
  if (!item) return;
  EventMgr.raiseEvent('item_hint', [item, stackCount(item)]);
  Config.g_MyJiaoYiList[place] = null;
  EventMgr.raiseEvent('UPDATE_ME_LIST_REFRESH');
}

/** Clears the player's offer, and returns its items to the bag. */
export function closeJiaoYi() {
  const offered = Config.g_MyJiaoYiList.filter((item) => item !== null);
  Config.g_MyJiaoYiList.fill(null);
  for (const item of offered) {
    EventMgr.raiseEvent('item_hint', [item, stackCount(item)]);
    addItemNewBag(item);
  }
}

export function addHumJiaoYiItems(item: TClientItem) {
  putInFirstEmpty(Config.g_HumJiaoYiList, item);
  EventMgr.raiseEvent('UPDATE_HUM_LIST_REFRESH');
}

export function delHumJiaoYiItems(makeIndex: number) {
  const place = placeOf(Config.g_HumJiaoYiList, makeIndex);
  if (place >= 0) Config.g_HumJiaoYiList[place] = null;
  EventMgr.raiseEvent('UPDATE_HUM_LIST_REFRESH');
}
