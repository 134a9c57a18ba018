import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { clearChosenItem } from '../../items/item-card';
import { addItemNewBag, sendAndTakeFromBag } from '../../items/lists/bag';
import { drugnullforidx } from '../../items/lists/drug-bar';
import { indexOfItem } from '../../items/lists/item-list';
import { sendItemRequest } from '../../items/lists/requests-in-flight';
import { closeJiaoYi, delJiaoYiItems } from './offers';
import { AddTradeItem, DeleteTradeItem } from './requests';

/** Offers an item of the bag to the other player. If it was the last of its kind, it also leaves the drug bar. */
export function pushToJiaoYiHandle(item: TClientItem): boolean {
  if (!sendAndTakeFromBag(item, AddTradeItem(item))) return false;
  drugnullforidx(item.s.Name);
  return true;
}

/** Takes back an item that the player has offered in a deal. */
export function retrieveJiaoyiItemHandler(item: TClientItem): boolean {
  clearChosenItem();
  if (!sendItemRequest(DeleteTradeItem(item), item)) return false;
  delJiaoYiItems(item.MakeIndex);
  return true;
}

/** Settles the requests to take items back that were unanswered when the deal ended, and returns these items. */
function endPendingWithdrawals(): TClientItem[] {
  const withdrawals = Config.g_itemRequests.filter(
    ({ ident, hasDealEnded }) => ident === CM.DEALDELITEM && !hasDealEnded,
  );
  for (const request of withdrawals) request.hasDealEnded = true;
  return withdrawals.map(({ item }) => item);
}

/**
 * Called when the deal has ended without an exchange: returns all offered items to the bag, also those that the player
 * was just taking back.
 */
export function returnOfferedItems() {
  for (const item of endPendingWithdrawals()) addItemNewBag(item);
  closeJiaoYi();
}

/**
 * Called when the deal has succeeded: all offered items belong to the other player, also those that the player was just
 * taking back.
 */
export function removeTradedItems() {
  endPendingWithdrawals();
  Config.g_MyJiaoYiList.fill(null);
}

/** Called at every login. The server has cancelled any earlier deal, and sends the items and the gold again. */
export function resetDeal() {
  Config.g_MyJiaoYiList.fill(null);
  Config.g_MyJiaoYiSum = 0;
  Config.MainScene?.closeWindow('MakeDeal');
}

/** Called when the player has lost an item, which he then can't offer in a deal any more. */
export function removeFromDeal(makeIndex: number) {
  const index = indexOfItem(Config.g_MyJiaoYiList, makeIndex);
  if (index < 0) return;
  Config.g_MyJiaoYiList[index] = null;
  EventMgr.raiseEvent('UPDATE_ME_LIST_REFRESH');
}
