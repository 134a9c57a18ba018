import { Config } from '../../defs/config';
import { GOLD_TYPE } from '../../defs/enums';
import { CM, SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import { BagWin } from '../../items/bag/bag-win';
import { addItemNewBag, delBagItems } from '../../items/lists/bag';
import { indexOfItem } from '../../items/lists/item-list';
import { takeAnsweredRequest } from '../../items/lists/requests-in-flight';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { _MAKELONG } from '../../net/words';
import { setCurrency } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import { MakeDeal } from './make-deal';
import { removeTradedItems, returnOfferedItems } from './offer-actions';
import * as offers from './offers';

const GOLD = GOLD_TYPE.g_GameCionNum;

/** Updates the gold that the player has offered, and the gold that remains. */
function updateGold({ record: offeredGold, param: remainingGoldLow, tag: remainingGoldHigh }: Message) {
  Config.g_MyJiaoYiSum = offeredGold;
  setCurrency(GOLD, _MAKELONG(remainingGoldLow, remainingGoldHigh));
  EventMgr.raiseEvent('SHOW_ME_GOLD', offeredGold);
  EventMgr.raiseEvent('UPDATE_BAG');
}

/** Returns the player's offered items and gold to him, because the deal has ended without an exchange. */
function returnOffer() {
  returnOfferedItems();
  if (Config.g_MyJiaoYiSum) setCurrency(GOLD, Config.g_GameCionNum.value + Config.g_MyJiaoYiSum);
  Config.g_MyJiaoYiSum = 0;
  EventMgr.raiseEvent('UPDATE_BAG');
}

/** Opens the deal window beside the bag, or closes it. */
function ShowJiaoYi(isOpen: boolean) {
  if (isOpen) Config.MainScene?.open('MakeDeal')?.getComponent(MakeDeal)?.updateView();
  else {
    Config.MainScene?.closeWindow('MakeDeal');
    // A double click that was to offer an item must not use it, because the deal has just ended.
    Config.MainScene?.instanceOfMem('BagWin')?.getComponent(BagWin)?.ignoreDoubleTaps();
  }
}

/** A deal between two players. The answers name no item, so each one settles the oldest request of its kind. */
export const dealHandlers: Handlers = {
  [SM.DEALMENU]: ({ body: otherPlayerName }) => {
    returnOffer();
    Config.g_HumJiaoYiList.fill(null);
    Config.G_Trade_Other_Name = otherPlayerName;
    Config.MainScene?.open('BagWin')?.getComponent(BagWin)?.ignoreDoubleTaps();
    ShowJiaoYi(true);
  },
  [SM.DEALTRY_FAIL]: () => onShowTip('只有二人面对面才能进行交易。'),

  [SM.DEALADDITEM_OK]: () => {
    const item = takeAnsweredRequest(CM.DEALADDITEM)?.item;
    if (!item) return;
    delBagItems(item.MakeIndex);
    const isFull = offers.addJiaoYiItems(item);
    if (isFull) addItemNewBag(item);
  },
  [SM.DEALADDITEM_FAIL]: () => {
    const item = takeAnsweredRequest(CM.DEALADDITEM)?.item;
    if (!item) return;
    addItemNewBag(item);
    onShowTip('无法放置更多物品了！！');
  },
  [SM.DEALDELITEM_OK]: () => {
    const request = takeAnsweredRequest(CM.DEALDELITEM);
    if (!request?.hasDealEnded) addItemNewBag(request?.item);
  },
  [SM.DEALDELITEM_FAIL]: () => {
    const request = takeAnsweredRequest(CM.DEALDELITEM);
    if (!request || request.hasDealEnded) return;
    offers.addJiaoYiItems(request.item);
    const index = indexOfItem(Config.g_BagItemsList, request.item.MakeIndex);
    EventMgr.raiseEvent('updateItemByIndex', index < 0 ? undefined : index);
  },
  [SM.DEALREMOTEADDITEM]: ({ body: item }) => offers.addHumJiaoYiItems(item),
  [SM.DEALREMOTEDELITEM]: ({ body: item }) => offers.delHumJiaoYiItems(item.MakeIndex),

  [SM.DEALCHGGOLD_OK]: (message) => {
    updateGold(message);
    EventMgr.raiseEvent('UPDATEHUM');
  },
  [SM.DEALCHGGOLD_FAIL]: updateGold,
  [SM.DEALREMOTECHGGOLD]: ({ record: offeredGold }) => EventMgr.raiseEvent('SHOW_HUM_GOLD', offeredGold),

  [SM.DEALSUCCESS]: () => {
    removeTradedItems();
    Config.g_MyJiaoYiSum = 0;
    ShowJiaoYi(false);
  },
  [SM.DEALCANCEL]: () => {
    returnOffer();
    ShowJiaoYi(false);
  },
};
