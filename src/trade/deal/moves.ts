import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { letGo } from '../../items/item-card';
import { addItemNewBag, askFromBag } from '../../items/lists/bag';
import { drugnullforidx } from '../../items/lists/drug-bar';
import { placeOf } from '../../items/lists/item-list';
import { ask } from '../../items/lists/requests-in-flight';
import { closeJiaoYi, delJiaoYiItems } from './offers';
import { AddTradeItem, DeleteTradeItem } from './requests';

/** Offers an item of the bag to the other player. */
export function pushToJiaoYiHandle(item: TClientItem): boolean {
  if (!askFromBag(item, AddTradeItem(item))) return false;
  drugnullforidx(item.s.Name);
  return true;
}

/** Takes back what was offered. */
export function retrieveJiaoyiItemHandler(item: TClientItem): boolean {
  letGo();
  if (!ask(DeleteTradeItem(item), item)) return false;
  delJiaoYiItems(item.MakeIndex);
  return true;
}

/** The deal is over: what is on its way out of the offer is settled with it, whatever the answer will be. */
function endWithdrawals(): TClientItem[] {
  const open = Config.g_itemRequests.filter(({ ident, isOver }) => ident === CM.DEALDELITEM && !isOver);
  for (const request of open) request.isOver = true;
  return open.map(({ item }) => item);
}

/** Nothing has changed hands. */
export function takeAllBack() {
  endWithdrawals().forEach(addItemNewBag);
  closeJiaoYi();
}

/** Everything that was offered belongs to the other player. */
export function giveAllAway() {
  endWithdrawals();
  Config.g_MyJiaoYiList.fill(null);
}

/** The line was cut. The server has given everything back and tells it anew. */
export function forgetDeal() {
  Config.g_MyJiaoYiList.fill(null);
  Config.g_MyJiaoYiSum = 0;
  Config.MainScene?.closeWindow('MakeDeal');
}

/** An item that was offered no longer exists. */
export function loseFromDeal(makeIndex: number) {
  const place = placeOf(Config.g_MyJiaoYiList, makeIndex);
  if (place < 0) return;
  Config.g_MyJiaoYiList[place] = null;
  EventMgr.raiseEvent('UPDATE_ME_LIST_REFRESH');
}
