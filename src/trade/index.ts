import { Config } from '../defs/config';
import { bind } from '../engine/bind';
import { EventMgr } from '../engine/event-bus';
import { itemHost } from '../items/host';
import type { WindowDefinition } from '../ui/windows';
import { auctionWin, openAuctionHouseWin } from './auction/auction-win';
import { dealHandlers } from './deal/handlers';
import { makeDeal } from './deal/make-deal';
import { pushToJiaoYiHandle, removeFromDeal, resetDeal, retrieveJiaoyiItemHandler } from './deal/offer-actions';
import { payHandlers } from './recharge/handlers';
import { rechargeWin } from './recharge/recharge-win';
import { shopWin } from './shop/shop-win';
import { delMyShopItems, resetStalls } from './stall/goods';
import { stallHandlers } from './stall/handlers';
import { myShop } from './stall/my-shop';
import { otherShop } from './stall/other-shop';
import { setShopItemPrice, showSetShopItemPrice } from './stall/set-shop-item-price';
import { crystalWin } from './wallet/crystal-win';
import { walletHandlers } from './wallet/handlers';

export const windows: readonly WindowDefinition[] = [
  makeDeal,
  myShop,
  otherShop,
  setShopItemPrice,
  auctionWin,
  shopWin,
  rechargeWin,
  crystalWin,
];

export const handlers = [dealHandlers, stallHandlers, payHandlers, walletHandlers];

/** Lets the item windows offer items in a deal or at the stall. They may not import the code for it themselves. */
export function start() {
  bind(itemHost, {
    offerInDeal: pushToJiaoYiHandle,
    takeBackFromDeal: retrieveJiaoyiItemHandler,
    askStallPrice: showSetShopItemPrice,
  });
}

export function listen() {
  EventMgr.addEventListener('OPENAUCTIONWIN', openAuctionHouseWin);
  // Raised in the window of a general, when the player looks for material that the shop sells.
  EventMgr.addEventListener('ARMY_MATERIAL_OPEN_STORE', () => Config.MainScene?.toggle('ShopWin'));
  // A login, also that after a lost connection, ends deals and stalls.
  EventMgr.addEventListener('ENTERS_ANEW', resetDeal);
  EventMgr.addEventListener('ENTERS_ANEW', resetStalls);
  // An item that the player has lost can't be offered any more.
  EventMgr.addEventListener('ITEM_GONE', removeFromDeal);
  EventMgr.addEventListener('ITEM_GONE', delMyShopItems);
}
