import type { Prefab } from '../engine/prefab';
import { gameScene } from './game-scene';
import { entryHandlers } from './net/handlers';

export const prefabs: readonly Prefab[] = [gameScene];

export const handlers = [entryHandlers];
