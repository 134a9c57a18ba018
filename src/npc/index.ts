import type { WindowRow } from '../ui/windows';
import { npcWindowHandlers } from './net/handlers';
import { missionHandlers } from './net/mission-handlers';
import { newNpcWin } from './new-npc-win';

export const windows: readonly WindowRow[] = [{ prefab: newNpcWin, stands: 'row', handlers: npcWindowHandlers }];

export const handlers = [missionHandlers];
