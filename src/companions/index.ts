import { EventMgr } from '../engine/event-bus';
import type { WindowRow } from '../ui/windows';
import { forgetUnderWay } from './asked';
import { generalHandlers } from './generals/handlers';
import { newHero } from './generals/new-hero';
import { treasureHandlers } from './treasure/handlers';
import { heroTreasureWin } from './treasure/hero-treasure-win';

export const windows: readonly WindowRow[] = [newHero, heroTreasureWin];

export const handlers = [generalHandlers, treasureHandlers];

export function listen() {
  EventMgr.addEventListener('CREATE_PLAYER', forgetUnderWay);
}
