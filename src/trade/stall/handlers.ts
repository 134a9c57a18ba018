import { Config } from '../../defs/config';
import { CM, SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import { delBagItems } from '../../items/lists/bag';
import { takeAnsweredRequest } from '../../items/lists/requests-in-flight';
import type { Handlers } from '../../net/dispatcher';
import { _MAKELONG } from '../../net/words';
import { setCurrency } from '../../res/rules/currencies';
import { onShowTip } from '../../ui/alert';
import { isStillWanted } from '../../ui/opening';
import * as goods from './goods';
import { IS_ON_STALL, IS_REFUSED } from './set-shop-item-price';
import { showStallError, stallErrorText } from './stall-errors';

/** Messages about the stalls of players. */
export const stallHandlers: Handlers = {
  [SM.OPENMYBAITAN]: () => {
    if (!isStillWanted('MyShop')) return;
    Config.MainScene?.open('BagWin', 'row');
    Config.MainScene?.open('MyShop');
  },

  [SM.ADDPAIMAIITEMOK]: ({ record: makeIndex }) => {
    const request = takeAnsweredRequest(CM.ADDPAIMAIITEM);
    if (request) goods.addMyShopItems({ ...request, Items: goods.currentItem(request.item), Index: request.index });
    EventMgr.raiseEvent('ADDSHOPITEMCONFIRMFROMSVR', { code: IS_ON_STALL, record: makeIndex });
  },
  [SM.ADDPAIMAIITEMFAIL]: ({ record: errorCode }) => {
    if (!takeAnsweredRequest(CM.ADDPAIMAIITEM)) showStallError('添加此物品失败!，请重新选择物品');
    else if (errorCode < 0) showStallError(stallErrorText(errorCode));
    EventMgr.raiseEvent('ADDSHOPITEMCONFIRMFROMSVR', { code: IS_REFUSED, record: errorCode });
  },
  /** Sent by servers that take an item out of the bag while it is on the stall. */
  [SM.SENDADDTOMYSHOP_OK]: ({ record: makeIndex }) => void delBagItems(makeIndex),
  [SM.STOPBAITAN]: () => {
    goods.stopMyShop();
    Config.MainScene?.closeWindow('MyShop');
  },

  /** The player is only told about a failure. */
  [SM.QUERYSELECTSHOPINFO]: () => {},
  [SM.QUERYSELECTSHOPINFO_FAIL]: () => onShowTip('查询摆摊信息失败'),
  /** The stall that the player wants to see. If he looks at one already, its window closes. */
  [SM.VIEWBAITAN]: ({ body: stall }) => {
    Config.G_BaiTanData = stall;
    Config.baitanGoldTypes = stall.PriceGold;
    if (isStillWanted('OtherShop')) Config.MainScene?.toggle('OtherShop');
  },

  /** Without a currency, another player has bought from the player's stall. Otherwise the player himself has bought. */
  [SM.BUYBAITANITEM]: ({ record: makeIndex, param: balanceLow, tag: balanceHigh, series: currency }) => {
    if (currency === 0) goods.removeSoldItem(makeIndex);
    else {
      goods.delLookShopItems(makeIndex);
      setCurrency(currency, _MAKELONG(balanceLow, balanceHigh));
    }
    EventMgr.raiseEvent('UPDATE_BAG');
  },
};
