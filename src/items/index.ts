import type { WindowRow } from '../ui/windows';
import { autoItem } from './bag/auto-item';
import { bagWin } from './bag/bag-win';
import { dragItem } from './cells/drag-item';
import { bagHandlers } from './net/bag-handlers';
import { boxHandlers } from './net/box-handlers';
import { heroHandlers } from './net/hero-handlers';
import { knowledgeHandlers } from './net/knowledge-handlers';
import { skillHandlers } from './net/skill-handlers';
import { storeHandlers } from './net/store-handlers';
import { stallHandlers, tradeHandlers } from './net/trade-handlers';
import { wornHandlers } from './net/worn-handlers';
import { warehouseWin } from './warehouse/warehouse-win';

export const prefabs = [autoItem, bagWin, dragItem, warehouseWin];

export const windows: readonly WindowRow[] = [
  { prefab: bagWin, buttons: ['btn_bag0', 'pc_bag'], key: 'KeyB' },
  { prefab: warehouseWin },
];

export const handlers = [
  ...[bagHandlers, wornHandlers, skillHandlers, heroHandlers, knowledgeHandlers],
  ...[storeHandlers, tradeHandlers, stallHandlers, boxHandlers],
];
