import { Config } from '../../defs/config';
import type { TClientItem } from '../../defs/records/item';
import type { PendingItem } from '../../defs/state/items';
import { EventMgr } from '../../engine/event-bus';
import { checkItemCanBreakUp } from '../rules/stacks';
import { addItemNewBag } from './bag';
import { putInFirstEmpty } from './item-list';

/** The stall counts every stack by its `Dura`. */
const count = (item: TClientItem) => (checkItemCanBreakUp(item) ? item.Dura : 1);

/**
 * Lays an item out on the own stall, with its price.
 * @public
 */
export function addMyShopItems({ Items, Index, nGold = '', nType = '' }: PendingItem) {
  if (!Items || putInFirstEmpty(Config.g_MyShopList, { Items, Index, nGold, nType }) < 0) return;
  EventMgr.raiseEvent('item_hint', [Items, -count(Items)]);
  Config.g_WaitItems.Items = null;
}

/** An own item was sold. */
export function delMyShopItems(makeIndex: number) {
  const slot = Config.g_MyShopList.findIndex((one) => one?.Items?.MakeIndex === makeIndex);
  if (makeIndex === -1 || slot < 0) return;
  Config.g_MyShopList[slot] = null;
  EventMgr.raiseEvent('UPDATE_SHOP_LIST');
}

/** The stall is closed: what is left comes back. */
export function stopMyShop() {
  for (const [slot, one] of Config.g_MyShopList.entries()) {
    if (!one?.Items) continue;
    addItemNewBag(one.Items);
    EventMgr.raiseEvent('item_hint', [one.Items, count(one.Items)]);
    Config.g_MyShopList[slot] = null;
  }
}

/** @public */
export const getSelShopItemsByIndex = (makeIndex: number): TClientItem | null =>
  Config.G_BaiTanData?.Item.find((item) => item.MakeIndex === makeIndex) ?? null;

/** An item of the stall that the player looks at was sold. */
export function delLookShopItems(makeIndex: number) {
  if (!Config.G_BaiTanData || makeIndex === -1) return;
  const sold = getSelShopItemsByIndex(makeIndex);
  if (sold) sold.MakeIndex = 0;
  EventMgr.raiseEvent('Update_Look_S_List');
}
