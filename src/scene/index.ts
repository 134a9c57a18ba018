import type { Prefab } from '../engine/prefab';
import { gameScene } from './game-scene';
import { entryHandlers } from './net/handlers';
import { hudHandlers } from './net/hud-handlers';
import { altMainSkill, mainSkill } from './skill-pad/skill-pad';

export const prefabs: readonly Prefab[] = [gameScene, mainSkill, altMainSkill];

export const handlers = [entryHandlers, hudHandlers];
