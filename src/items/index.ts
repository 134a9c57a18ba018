import type { Prefab } from '../engine/prefab';
import { bagHandlers } from './net/bag-handlers';
import { boxHandlers } from './net/box-handlers';
import { heroHandlers } from './net/hero-handlers';
import { knowledgeHandlers } from './net/knowledge-handlers';
import { skillHandlers } from './net/skill-handlers';
import { storeHandlers } from './net/store-handlers';
import { stallHandlers, tradeHandlers } from './net/trade-handlers';
import { wornHandlers } from './net/worn-handlers';

export const prefabs: readonly Prefab[] = [];

export const handlers = [
  ...[bagHandlers, wornHandlers, skillHandlers, heroHandlers, knowledgeHandlers],
  ...[storeHandlers, tradeHandlers, stallHandlers, boxHandlers],
];
