import { EventMgr } from '../engine/event-bus';
import type { WindowRow } from '../ui/windows';
import { forgetUnderWay } from './asked';
import { treasureHandlers } from './treasure/handlers';
import { heroTreasureWin } from './treasure/hero-treasure-win';

export const windows: readonly WindowRow[] = [heroTreasureWin];

export const handlers = [treasureHandlers];

export function listen() {
  EventMgr.addEventListener('CREATE_PLAYER', forgetUnderWay);
}
