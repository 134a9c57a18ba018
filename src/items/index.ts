import { bind } from '../engine/bind';
import { EventMgr } from '../engine/event-bus';
import { npcWindowHost } from '../ui/npc-window';
import type { WindowDefinition } from '../ui/windows';
import { autoItem } from './bag/auto-item';
import { bagWin } from './bag/bag-win';
import { commonClickItem } from './cells/common-click-item';
import { dragItem } from './cells/drag-item';
import { drugSetupWin } from './drug-setup/drug-setup-win';
import { buyGoods } from './info/buy-goods';
import { newItemInfoWin } from './info/new-item-info-win';
import { purchase } from './info/purchase';
import { onSecondClick } from './info/second-click';
import { returnBoxes } from './lists/npc-boxes';
import { bagHandlers } from './net/bag-handlers';
import { boxHandlers } from './net/box-handlers';
import { itemDataHandlers } from './net/item-data-handlers';
import { pickerHandlers } from './net/picker-handlers';
import { skillHandlers } from './net/skill-handlers';
import { warehouseHandlers } from './net/warehouse-handlers';
import { wornHandlers } from './net/worn-handlers';
import { screenWin } from './picker/screen-win';
import { warehouseWin } from './warehouse/warehouse-win';

export const prefabs = [autoItem, commonClickItem, dragItem, newItemInfoWin, purchase];

export const windows: readonly WindowDefinition[] = [bagWin, warehouseWin, screenWin, drugSetupWin, buyGoods];

export const handlers = [
  bagHandlers,
  wornHandlers,
  skillHandlers,
  itemDataHandlers,
  warehouseHandlers,
  boxHandlers,
  pickerHandlers,
];

export function start() {
  bind(npcWindowHost, { returnBoxes });
}

export function listen() {
  EventMgr.addEventListener('ITEM_DOUBLE_CLICKED', onSecondClick);
}
