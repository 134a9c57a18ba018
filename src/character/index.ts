import type { WindowRow } from '../ui/windows';
import { stateBonusWin } from './bonus/state-bonus-win';
import { shouShiWin, shousWin } from './boxes';
import { humWin } from './hum-win/hum-win';
import { characterHandlers } from './net/handlers';

export const windows: readonly WindowRow[] = [
  { prefab: humWin, buttons: ['bnt_role', 'pc_char'], key: 'KeyC' },
  { prefab: shouShiWin },
  { prefab: shousWin },
  { prefab: stateBonusWin },
];

export const handlers = [characterHandlers];
