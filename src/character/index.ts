import type { WindowDefinition } from '../ui/windows';
import { stateBonusWin } from './bonus/state-bonus-win';
import { lookShous, lookShoushi, shouShiWin, shousWin } from './boxes';
import { humWin } from './hum-win/hum-win';
import { lookHum } from './look/look-hum';
import { characterHandlers } from './net/handlers';
import { rankWin } from './ranks/rank-win';

export const windows: readonly WindowDefinition[] = [
  humWin,
  shouShiWin,
  shousWin,
  stateBonusWin,
  lookHum,
  lookShoushi,
  lookShous,
  rankWin,
];

export const handlers = [characterHandlers];
