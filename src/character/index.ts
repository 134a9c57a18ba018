import type { WindowRow } from '../ui/windows';
import { stateBonusWin } from './bonus/state-bonus-win';
import { lookShous, lookShoushi, shouShiWin, shousWin } from './boxes';
import { humWin } from './hum-win/hum-win';
import { lookHum } from './look/look-hum';
import { characterHandlers } from './net/handlers';
import { requestRankDataByType } from './net/requests';
import { newRankWin, RankWin, rankWin } from './ranks/rank-win';

export const windows: readonly WindowRow[] = [
  { prefab: humWin, buttons: ['bnt_role', 'pc_char'], key: 'KeyC' },
  { prefab: shouShiWin },
  { prefab: shousWin },
  { prefab: stateBonusWin },
  { prefab: lookHum },
  { prefab: lookShoushi },
  { prefab: lookShous },
  {
    prefab: rankWin,
    alternate: newRankWin,
    ask: (open) => [open?.get(RankWin)?.ranking() ?? requestRankDataByType(0)],
    buttons: ['RankButton', 'pc_rank_list'],
    key: 'KeyR',
  },
];

export const handlers = [characterHandlers];
