import { npcWindowHandlers } from './net/handlers';
import { newNpcWin } from './new-npc-win';

export const prefabs = [newNpcWin];

export const handlers = [npcWindowHandlers];
