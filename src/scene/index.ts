import type { Prefab } from '../engine/tree/prefab';
import type { WindowRow } from '../ui/windows';
import { mainBottomMode } from './alternate/main-bottom-mode';
import { gameScene } from './game-scene';
import { miniMapWin } from './maps/mini-map-win';
import { entryHandlers } from './net/handlers';
import { hudHandlers, purseHandlers } from './net/hud-handlers';
import { altMainSkill, mainSkill } from './skill-pad/skill-pad';
import { skillSetup } from './skill-setup/skill-setup';
import { altTargetBox, targetBox } from './target-box/target-box';

export const prefabs: readonly Prefab[] = [gameScene, mainSkill, altMainSkill, mainBottomMode];

export const windows: readonly WindowRow[] = [
  { prefab: skillSetup, stays: true, buttons: ['pc_skill_show'], key: 'KeyS' },
  { prefab: miniMapWin },
  { prefab: targetBox, alternate: altTargetBox, stays: true, guarded: true, buttons: ['btn_target_box'] },
];

export const handlers = [entryHandlers, hudHandlers, purseHandlers];
