import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import { logFailure } from '../../items/messages';
import type { Handlers } from '../../net/dispatcher';
import { CURIOUS_GOODS } from './requests';
import { GOODS_PER_PAGE } from './shop-page-view';

const purchaseRefusals = new Map([
  [-1, '该物品不存在'],
  [-2, '金额不足，无法购买。'],
  [-3, '你的背包已满'],
  [-4, '你的包裹没有足够的空间存放购买的物品'],
]);

/** Messages about the shop: the goods of a tab, and why the player can't buy something. */
export const shopHandlers: Handlers = {
  [SM.SENGSHOPITEMS]: ({ param: kind, tag: goodsCount, body: goods }) => {
    if (kind === CURIOUS_GOODS) Config.StrageList = goods;
    else if (kind in Config.ShopItemList) {
      // The next request for goods contains this number.
      Config.G_Cur_Shop_Page = Math.ceil(goodsCount / GOODS_PER_PAGE);
      Config.ShopItemList[kind] = goods;
    }
    EventMgr.raiseEvent('UPDATE_ITEMS', { kind });
  },

  [SM.BUYSHOPITEM_FAIL]: ({ record: errorCode }) => {
    const reason = purchaseRefusals.get(errorCode);
    if (reason) logFailure(reason);
  },
};
