import type { Prefab } from '../engine/tree/prefab';
import type { WindowDefinition } from '../ui/windows';
import { mainBottomMode } from './alternate/main-bottom-mode';
import { gameScene } from './game-scene';
import { miniMapWin } from './maps/mini-map-win';
import { entryHandlers } from './net/handlers';
import { currencyHandlers, hudHandlers } from './net/hud-handlers';
import { altMainSkill, mainSkill } from './skill-pad/skill-pad';
import { skillSetup } from './skill-setup/skill-setup';
import { targetBox } from './target-box/target-box';

export const prefabs: readonly Prefab[] = [gameScene, mainSkill, altMainSkill, mainBottomMode];

export const windows: readonly WindowDefinition[] = [skillSetup, miniMapWin, targetBox];

export const handlers = [entryHandlers, hudHandlers, currencyHandlers];
