import { Config } from '../../defs/config';
import { GOLD_TYPE } from '../../defs/enums';
import { CM, SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import type { Message } from '../../net/message';
import { _MAKELONG } from '../../net/words';
import { setCurrency } from '../../res/currencies';
import { onShowTip } from '../../ui/alert';
import { addItemNewBag, delBagItems } from '../lists/bag';
import { placeOf } from '../lists/item-list';
import { settle } from '../lists/requests-in-flight';
import * as stall from '../lists/stall';
import * as trade from '../lists/trade';

/** The server holds the gold that the player has offered. */
let dealgold = false;

const gold = GOLD_TYPE.g_GameCionNum;

/** What is left of the player's gold, and what he offers. */
const goldOffered =
  (isHeld: boolean) =>
  ({ record: offer, param, tag }: Message) => {
    dealgold = isHeld;
    setCurrency(gold, _MAKELONG(param, tag));
    EventMgr.raiseEvent('SHOW_ME_GOLD', offer);
    EventMgr.raiseEvent('UPDATE_BAG');
    if (isHeld) EventMgr.raiseEvent('UPDATEHUM');
  };

function endTrade() {
  trade.emptyJiaoYi();
  trade.ShowJiaoYi(false);
  Config.g_MyJiaoYiSum = 0;
  dealgold = false;
}

/** Trade between two players. */
export const tradeHandlers: Handlers = {
  [SM.DEALMENU]: (message) => {
    Config.G_Trade_Other_Name = message.body;
    Config.MainScene?.open('BagWin');
    trade.ShowJiaoYi(true);
  },
  [SM.DEALTRY_FAIL]: () => onShowTip('只有二人面对面才能进行交易。'),

  [SM.DEALADDITEM_OK]: ({ record }) => {
    const item = settle(CM.DEALADDITEM, record)?.item;
    if (item) trade.addJiaoYiItems(item);
  },
  [SM.DEALADDITEM_FAIL]: ({ record }) => {
    const item = settle(CM.DEALADDITEM, record)?.item;
    if (!item) return;
    addItemNewBag(item);
    onShowTip('无法放置更多物品了！！');
  },
  [SM.DEALDELITEM_OK]: ({ record }) => addItemNewBag(settle(CM.DEALDELITEM, record)?.item),
  [SM.DEALDELITEM_FAIL]: ({ record }) => {
    const item = settle(CM.DEALDELITEM, record)?.item;
    if (item) trade.addJiaoYiItems(item);
    const place = placeOf(Config.g_BagItemsList, item?.MakeIndex ?? -1);
    EventMgr.raiseEvent('updateItemByIndex', place < 0 ? undefined : place);
  },
  [SM.DEALREMOTEADDITEM]: ({ body: item }) => trade.addHumJiaoYiItems(item),
  [SM.DEALREMOTEDELITEM]: ({ body: item }) => trade.delHumJiaoYiItems(item.MakeIndex),

  [SM.DEALCHGGOLD_OK]: goldOffered(true),
  [SM.DEALCHGGOLD_FAIL]: goldOffered(false),
  [SM.DEALREMOTECHGGOLD]: ({ record: offer }) => EventMgr.raiseEvent('SHOW_HUM_GOLD', offer),

  [SM.DEALSUCCESS]: endTrade,
  [SM.DEALCANCEL]: () => {
    trade.closeJiaoYi();
    if (dealgold) setCurrency(gold, Config.g_GameCionNum.value + Config.g_MyJiaoYiSum);
    endTrade();
    EventMgr.raiseEvent('UPDATE_BAG');
  },
};

/** What becomes of the goods on a stall. */
export const stallHandlers: Handlers = {
  [SM.SENDADDTOMYSHOP_OK]: ({ record }) => void delBagItems(record),
  [SM.STOPBAITAN]: stall.stopMyShop,
  /** Without a currency the player himself has sold, else bought. */
  [SM.BUYBAITANITEM]: ({ record: makeIndex, param, tag, series: type }) => {
    if (type === 0) stall.delMyShopItems(makeIndex);
    else {
      stall.delLookShopItems(makeIndex);
      setCurrency(type, _MAKELONG(param, tag));
    }
    EventMgr.raiseEvent('UPDATE_BAG');
  },
};
