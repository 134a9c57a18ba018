import { Config } from '../../defs/config';
import { CM } from '../../defs/ids';
import type { TClientItem } from '../../defs/records/item';
import { EventMgr } from '../../engine/event-bus';
import { forgetChosenItem } from '../../items/item-card';
import { addItemNewBag, sendAndTakeFromBag } from '../../items/lists/bag';
import { drugnullforidx } from '../../items/lists/drug-bar';
import { placeOf } from '../../items/lists/item-list';
import { sendItemRequest } from '../../items/lists/requests-in-flight';
import { closeJiaoYi, delJiaoYiItems } from './offers';
import { AddTradeItem, DeleteTradeItem } from './requests';

/** Offers an item of the bag to the other player. */
export function pushToJiaoYiHandle(item: TClientItem): boolean {
  if (!sendAndTakeFromBag(item, AddTradeItem(item))) return false;
  drugnullforidx(item.s.Name);
  return true;
}

/** Takes an offered item back. */
export function retrieveJiaoyiItemHandler(item: TClientItem): boolean {
  forgetChosenItem();
  if (!sendItemRequest(DeleteTradeItem(item), item)) return false;
  delJiaoYiItems(item.MakeIndex);
  return true;
}

/** Returns the items that the player was taking back when the deal ended. Later answers about them are ignored. */
function endWithdrawals(): TClientItem[] {
  const withdrawals = Config.g_itemRequests.filter(({ ident, isOver }) => ident === CM.DEALDELITEM && !isOver);
  for (const request of withdrawals) request.isOver = true;
  return withdrawals.map(({ item }) => item);
}

/** The deal has ended without an exchange: all offered items return to the bag. */
export function takeAllBack() {
  for (const item of endWithdrawals()) addItemNewBag(item);
  closeJiaoYi();
}

/** The deal has succeeded: all offered items belong to the other player. */
export function giveAllAway() {
  endWithdrawals();
  Config.g_MyJiaoYiList.fill(null);
}

/** Runs at every login. The server has cancelled any former deal, and sends the items and the gold again. */
export function forgetDeal() {
  Config.g_MyJiaoYiList.fill(null);
  Config.g_MyJiaoYiSum = 0;
  Config.MainScene?.closeWindow('MakeDeal');
}

/** Removes an offered item that no longer exists. */
export function loseFromDeal(makeIndex: number) {
  const place = placeOf(Config.g_MyJiaoYiList, makeIndex);
  if (place < 0) return;
  Config.g_MyJiaoYiList[place] = null;
  EventMgr.raiseEvent('UPDATE_ME_LIST_REFRESH');
}
