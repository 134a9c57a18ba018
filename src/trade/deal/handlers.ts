import { Config } from '../../defs/config';
import { GOLD_TYPE } from '../../defs/enums';
import { CM, SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import { BagWin } from '../../items/bag/bag-win';
import { addItemNewBag, delBagItems } from '../../items/lists/bag';
import { placeOf } from '../../items/lists/item-list';
import { takeAnsweredRequest } from '../../items/lists/requests-in-flight';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { _MAKELONG } from '../../net/words';
import { setCurrency } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import { MakeDeal } from './make-deal';
import { giveAllAway, takeAllBack } from './moves';
import * as offers from './offers';

const gold = GOLD_TYPE.g_GameCionNum;

/** Updates the gold that the player has offered, and the gold that he has left. */
function updateGold({ record: offer, param, tag }: Message) {
  Config.g_MyJiaoYiSum = offer;
  setCurrency(gold, _MAKELONG(param, tag));
  EventMgr.raiseEvent('SHOW_ME_GOLD', offer);
  EventMgr.raiseEvent('UPDATE_BAG');
}

/** The deal has ended without an exchange: the player gets his items and his gold back. */
function breakOff() {
  takeAllBack();
  if (Config.g_MyJiaoYiSum) setCurrency(gold, Config.g_GameCionNum.value + Config.g_MyJiaoYiSum);
  Config.g_MyJiaoYiSum = 0;
  EventMgr.raiseEvent('UPDATE_BAG');
}

/** Opens the deal window beside the bag, or closes it. */
function ShowJiaoYi(open: boolean) {
  if (open) Config.MainScene?.open('MakeDeal')?.get(MakeDeal)?.updateView();
  else Config.MainScene?.closeWindow('MakeDeal');
}

/** A deal between two players. The answers name no item, so each one settles the oldest request of its kind. */
export const dealHandlers: Handlers = {
  [SM.DEALMENU]: ({ body: name }) => {
    breakOff();
    Config.g_HumJiaoYiList.fill(null);
    Config.G_Trade_Other_Name = name;
    Config.MainScene?.open('BagWin')?.get(BagWin)?.ignoreDoubleTaps();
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
    if (!request?.isOver) addItemNewBag(request?.item);
  },
  [SM.DEALDELITEM_FAIL]: () => {
    const request = takeAnsweredRequest(CM.DEALDELITEM);
    if (!request || request.isOver) return;
    offers.addJiaoYiItems(request.item);
    const place = placeOf(Config.g_BagItemsList, request.item.MakeIndex);
    EventMgr.raiseEvent('updateItemByIndex', place < 0 ? undefined : place);
  },
  [SM.DEALREMOTEADDITEM]: ({ body: item }) => offers.addHumJiaoYiItems(item),
  [SM.DEALREMOTEDELITEM]: ({ body: item }) => offers.delHumJiaoYiItems(item.MakeIndex),

  [SM.DEALCHGGOLD_OK]: (message) => {
    updateGold(message);
    EventMgr.raiseEvent('UPDATEHUM');
  },
  [SM.DEALCHGGOLD_FAIL]: updateGold,
  [SM.DEALREMOTECHGGOLD]: ({ record: offer }) => EventMgr.raiseEvent('SHOW_HUM_GOLD', offer),

  [SM.DEALSUCCESS]: () => {
    giveAllAway();
    Config.g_MyJiaoYiSum = 0;
    ShowJiaoYi(false);
  },
  [SM.DEALCANCEL]: () => {
    breakOff();
    ShowJiaoYi(false);
  },
};
