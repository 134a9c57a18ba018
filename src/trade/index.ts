import { Config } from '../defs/config';
import { EventMgr } from '../engine/event-bus';
import type { WindowRow } from '../ui/windows';
import { auctionWin, openAuctionHouseWin } from './auction/auction-win';
import { shopWin } from './shop/shop-win';

export const windows: readonly WindowRow[] = [auctionWin, shopWin];

export function listen() {
  EventMgr.addEventListener('OPENAUCTIONWIN', openAuctionHouseWin);
  EventMgr.addEventListener('ARMY_MATERIAL_OPEN_STORE', () => Config.MainScene?.toggle('ShopWin'));
}
