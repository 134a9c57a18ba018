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

/** Takes an offered item back. */
export function retrieveJiaoyiItemHandler(item: TClientItem): boolean {
  letGo();
  if (!ask(DeleteTradeItem(item), item)) return false;
  delJiaoYiItems(item.MakeIndex);
  return true;
}

/** Returns the items that the player was taking back when the deal ended. Later answers about them are ignored. */
function endWithdrawals(): TClientItem[] {
  const open = Config.g_itemRequests.filter(({ ident, isOver }) => ident === CM.DEALDELITEM && !isOver);
  for (const request of open) request.isOver = true;
  return open.map(({ item }) => item);
}

/** The deal has ended without an exchange: all offered items return to the bag. */
export function takeAllBack() {
  endWithdrawals().forEach(addItemNewBag);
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
