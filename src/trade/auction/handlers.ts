import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { _MAKELONG } from '../../net/words';
import { onShowTip } from '../../ui/alert';

/** Result code of a request that the server has granted. */
const SUCCESS = 0;

type ReasonByCode = Readonly<Record<number, string>>;

const shelfRefusals: ReasonByCode = {
  [-1]: '已达到拍卖行最大订单数量',
  [-2]: '已达到个人上架订单最大数量',
  [-3]: '上架的货币类型非法',
  [-4]: '货币类型未启用',
  [-5]: '一口价不能低于竞拍价',
  [-6]: '个人上架等级不足',
  [-7]: '个人上架转生等级不足',
  [-8]: '物品不存在',
  [-9]: '物品不允许上架',
};
const bidRefusals: ReasonByCode = {
  1: '拍卖行订单发起者不能竞拍',
  2: '已经竞拍此订单',
  3: '竞拍出价不足',
  4: '货币类型未启用',
  5: '没有足够的对应货币',
  6: '拍品不存在',
};
const buyOutRefusals: ReasonByCode = {
  [-1]: '非法的货币类型',
  [-2]: '货币类型未启用',
  [-3]: '没有足够的对应货币',
  [-4]: '不能购买此拍品',
};

/** Tells the player why the server refuses his order, bid or purchase in the auction house. */
function showRefusal(refusals: ReasonByCode, code: number) {
  const reason = refusals[code];
  if (reason) onShowTip(reason);
}

/** The server's messages about the auction house: the orders, and the answers to the player's requests. */
export const auctionHandlers: Handlers = {
  [SM.AUCTIONLIST]: ({ body: orders }) => {
    Config.g_auctionList = orders;
    EventMgr.raiseEvent('UPDATE_ALL_AUCTIONDATA');
  },

  [SM.AUCTIONITEMADD]: ({ body: order }) => void Config.g_auctionList.push(order),

  [SM.AUCTIONITEMREMOVE]: ({ record: orderId }) => {
    const previousOrders = Config.g_auctionList;
    Config.g_auctionList = previousOrders.filter(({ nRecog }) => nRecog !== orderId);
    if (Config.g_auctionList.length === previousOrders.length) return;
    EventMgr.raiseEvent('UPDATEMYSHELVESINFO');
    EventMgr.raiseEvent('UPDATEMYAUCTIONWIN');
    EventMgr.raiseEvent('UPDATE_ALL_AUCTIONDATA');
  },

  [SM.AUCTIONITEMUPDATE]: ({ record: orderId, param: priceLow, tag: priceHigh, body: bidder }) => {
    const order = Config.g_auctionList.find(({ nRecog }) => nRecog === orderId);
    if (!order) return;
    Object.assign(order, { sHighestBidder: bidder, nCurrentPrice: _MAKELONG(priceLow, priceHigh) });
    EventMgr.raiseEvent('UPDATEMYAUCTIONWIN');
    EventMgr.raiseEvent('UPDATE_ALL_AUCTIONDATA');
  },

  [SM.AUCTIONCLIENTITEM]: ({ record: orderId, body: item }) => {
    Config.g_aucitonItemList.set(`${orderId}`, item);
    EventMgr.raiseEvent('UPDATEITEMDATA');
    EventMgr.raiseEvent('UPDATESALEAUCTIONITEM');
    EventMgr.raiseEvent('UPDATESHELVESITEMDATA');
  },

  [SM.AUCTIONPUTONTHESHELF]: ({ record: code }) => {
    if (code !== SUCCESS) return showRefusal(shelfRefusals, code);
    EventMgr.raiseEvent('UPDATEITEMDATA');
    EventMgr.raiseEvent('UPDATE_ALL_AUCTIONDATA');
    EventMgr.raiseEvent('UPDATEMYSHELVESINFO');
    EventMgr.raiseEvent('CLOSESALEAUCTIONTIP');
    onShowTip('上架成功');
  },

  [SM.AUCTIONOFFTHESHELF]: ({ record: orderId, param: code }) => {
    if (code !== SUCCESS) return onShowTip('物品已经被竞价无法下架');
    EventMgr.raiseEvent('CLOSESALEAUCTIONTIP');
    Config.g_aucitonItemList.delete(`${orderId}`);
    EventMgr.raiseEvent('UPDATE_ALL_AUCTIONDATA');
    onShowTip('下架成功');
  },

  [SM.AUCTIONPLUSPRICE]: ({ record: orderId, param: code, tag: priceLow, series: priceHigh, body: bidder }) => {
    if (code !== SUCCESS) return showRefusal(bidRefusals, code);
    for (const order of Config.g_auctionList)
      if (order.nRecog === orderId)
        Object.assign(order, { sHighestBidder: bidder, nCurrentPrice: _MAKELONG(priceLow, priceHigh) });
    onShowTip('竞价成功');
    EventMgr.raiseEvent('UPDATEWORDAUCITON');
    EventMgr.raiseEvent('CLOSEAUCTIONBIDTIP');
  },

  [SM.AUCTIONBUYOUT]: ({ record: code }) => {
    if (code !== SUCCESS) return showRefusal(buyOutRefusals, code);
    onShowTip('一口价竞买成功');
    EventMgr.raiseEvent('UPDATEWORDAUCITON');
    EventMgr.raiseEvent('UPDATEMYAUCTIONWIN');
    EventMgr.raiseEvent('CLOSEAUCTIONBIDTIP');
  },
};
