import { dragItem } from './cells/drag-item';
import { bagHandlers } from './net/bag-handlers';
import { boxHandlers } from './net/box-handlers';
import { heroHandlers } from './net/hero-handlers';
import { knowledgeHandlers } from './net/knowledge-handlers';
import { skillHandlers } from './net/skill-handlers';
import { storeHandlers } from './net/store-handlers';
import { stallHandlers, tradeHandlers } from './net/trade-handlers';
import { wornHandlers } from './net/worn-handlers';

export const prefabs = [dragItem];

export const handlers = [
  ...[bagHandlers, wornHandlers, skillHandlers, heroHandlers, knowledgeHandlers],
  ...[storeHandlers, tradeHandlers, stallHandlers, boxHandlers],
];
