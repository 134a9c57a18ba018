import { bind } from '../engine/bind';
import { itemHost } from '../items/host';
import type { WindowRow } from '../ui/windows';
import { npcWindowHandlers } from './net/handlers';
import { missionHandlers } from './net/mission-handlers';
import { shownItemHandlers } from './net/shown-items';
import { newNpcWin } from './new-npc-win';
import { playPicture } from './page/pictures';
import { LoadIngimage } from './page/preload';

export const windows: readonly WindowRow[] = [{ prefab: newNpcWin, stands: 'row', handlers: npcWindowHandlers }];

export const handlers = [missionHandlers, shownItemHandlers];

export function start() {
  bind(itemHost, { playPicture, loadPictures: LoadIngimage });
}
