import { Config } from '../../../defs/config';
import type { TClientItem } from '../../../defs/records/item';
import { EventMgr } from '../../../engine/event-bus';
import { send } from '../../../net/send';
import { replacePlaceholder } from '../../../res/rules/texts';
import { confirm } from '../../../ui/kit/index';
import { itemHost } from '../../host';
import { clearChosenItem } from '../../item-card';
import { moveItemToBackpack, storeItemToWareHouse } from '../../item-moves';
import { isInBag } from '../../lists/bag';
import { autofillitem, NO_DRUG_SLOT, recordDrugBarSetting } from '../../lists/drug-bar';
import { findItem } from '../../lists/item-list';
import { logFailure } from '../../messages';
import { BuyShopItem } from '../../net/requests';
import { type ActionTable, type ItemAction, KEEP_CARD_OPEN } from './item-action';

const buyItem: ItemAction = ({ item, count }) => {
  if (!Config.g_BagItemsList.includes(null)) {
    logFailure('背包已满');
    return KEEP_CARD_OPEN;
  }
  if (count === 0) {
    logFailure('购买数量不能为0');
    return;
  }
  const isSent = send(BuyShopItem(count, item.s.Name));
  if (!isSent) return KEEP_CARD_OPEN;
  clearChosenItem();
};

/** Shards of equipment that an item is worth in the guild's warehouse. */
const SHARD_COUNT = 999;

/** Asks the player, and then raises an event with which the guild's warehouse takes or gives an item. */
const exchangeWithGuild =
  (question: string, event: 'SAVE_ITEM_TO_GUILDWAREHOUSE' | 'EXCHANGE_ITEM_OUT_GUILDWAREHOUSE'): ItemAction =>
  ({ item }) => {
    confirm(replacePlaceholder(question, item.s.Name), () => {
      EventMgr.raiseEvent(event, item);
      EventMgr.raiseEvent('CLOSE_NEW_ITEM_INFO');
    });
    return KEEP_CARD_OPEN;
  };

/** Puts a potion into the slot of the drug bar that the player is filling. */
function putInChosenDrugSlot(item: TClientItem) {
  if (Config.g_DrugButNumber === NO_DRUG_SLOT || !isInBag(item)) return;
  autofillitem(item);
  recordDrugBarSetting();
}

/** What the buttons for the warehouse, deals, stalls, the shop, the drug bar and the guild do, by their captions. */
export const tradeActions = {
  存到仓库: ({ item }) => isInBag(item) && storeItemToWareHouse(item),
  取回背包: ({ item }) => findItem(Config.g_StoreItemList, item.MakeIndex) && moveItemToBackpack(item),
  放入交易: ({ item }) => itemHost.offerInDeal(item),
  取回物品: ({ item }) => findItem(Config.g_MyJiaoYiList, item.MakeIndex) && itemHost.takeBackFromDeal(item),
  放入摆摊: ({ item }) => itemHost.askStallPrice(item),
  购买: buyItem,
  布置药品: ({ item }) => putInChosenDrugSlot(item),
  替换药品: ({ item }) => putInChosenDrugSlot(item),
  存入: exchangeWithGuild(
    `你是否确定将物品:【|】存入行会仓库，存入后将获得${SHARD_COUNT}装备碎片 ？`,
    'SAVE_ITEM_TO_GUILDWAREHOUSE',
  ),
  兑换: exchangeWithGuild(
    `是否确定消耗${SHARD_COUNT}装备碎片从行会仓库兑换装备:【|】？`,
    'EXCHANGE_ITEM_OUT_GUILDWAREHOUSE',
  ),
} satisfies ActionTable;
