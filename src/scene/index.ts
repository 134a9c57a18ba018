import type { Prefab } from '../engine/prefab';
import type { WindowRow } from '../ui/windows';
import { gameScene } from './game-scene';
import { entryHandlers } from './net/handlers';
import { hudHandlers } from './net/hud-handlers';
import { altMainSkill, mainSkill } from './skill-pad/skill-pad';
import { skillSetup } from './skill-setup/skill-setup';

export const prefabs: readonly Prefab[] = [gameScene, mainSkill, altMainSkill, skillSetup];

export const windows: readonly WindowRow[] = [
  { prefab: skillSetup, stays: true, buttons: ['pc_skill_show'], key: 'KeyS' },
];

export const handlers = [entryHandlers, hudHandlers];
