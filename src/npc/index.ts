import { bind } from '../engine/bind';
import { EventMgr } from '../engine/event-bus';
import { itemHost } from '../items/host';
import type { WindowDefinition } from '../ui/windows';
import { npcWindowHandlers } from './net/handlers';
import { missionHandlers } from './net/mission-handlers';
import { shownItemHandlers } from './net/shown-items';
import { taskHandlers } from './net/task-handlers';
import { newNpcWin } from './new-npc-win';
import { playPicture } from './page/pictures';
import { LoadIngimage } from './page/preload';
import { onPlayerDeath } from './talk/commands';
import { SetNewTaskNpcIcon } from './tasks/task-npc';

export const windows: readonly WindowDefinition[] = [newNpcWin];

export const handlers = [npcWindowHandlers, missionHandlers, shownItemHandlers, taskHandlers];

/** Called once, when the program starts. Lets the windows for items show pictures of the dialog markup. */
export function start() {
  bind(itemHost, { playPicture, loadPictures: LoadIngimage });
}

/** Called for each new scene: follows the events of the world that concern NPCs and their dialogs. */
export function listen() {
  EventMgr.addEventListener('NPC_APPEARS', SetNewTaskNpcIcon);
  EventMgr.addEventListener('ROLE_DIE', onPlayerDeath);
}
