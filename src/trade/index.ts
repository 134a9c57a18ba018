import { EventMgr } from '../engine/event-bus';
import type { WindowRow } from '../ui/windows';
import { auctionWin, openAuctionHouseWin } from './auction/auction-win';

export const windows: readonly WindowRow[] = [auctionWin];

export function listen() {
  EventMgr.addEventListener('OPENAUCTIONWIN', openAuctionHouseWin);
}
