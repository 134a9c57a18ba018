import { Config } from '../defs/config';
import { EventMgr } from '../engine/event-bus';
import type { WindowRow } from '../ui/windows';
import { GuildWin, guildWin } from './guild-win';
import { failureHandlers } from './net/failures';
import { guildHandlers } from './net/handlers';
import { askForWindow } from './net/refresh';
import { guildWorldWin } from './world-win';

export const windows: readonly WindowRow[] = [
  {
    ...{ prefab: guildWin, buttons: ['btn_hanghui', 'pc_hanghui'], key: 'KeyG', waits: true },
    ask: (open) => [...askForWindow(), ...(open?.get(GuildWin)?.shownList ?? [])],
  },
  { prefab: guildWorldWin },
];

export const handlers = [guildHandlers, failureHandlers];

/** The server's answers open the windows. */
export function listen() {
  EventMgr.addEventListener('GAME_DLG_CMD', ({ id }) => {
    const { MainScene } = Config;
    if (id === 'show_hanghui' && !MainScene?.openGuild) MainScene?.open('GuildWin');
    if (id === 'show_hanghui_world') MainScene?.toggle('GuildWorldWin');
  });
}
