import { Config } from '../defs/config';
import { EventMgr } from '../engine/event-bus';
import type { WindowDefinition } from '../ui/windows';
import { guildWin } from './guild-win';
import { failureHandlers } from './net/failures';
import { guildHandlers } from './net/handlers';
import { guildWorldWin } from './world-win';

export const windows: readonly WindowDefinition[] = [guildWin, guildWorldWin];

export const handlers = [guildHandlers, failureHandlers];

/** The server's answer opens the window: that of the player's guild, or the list of all guilds if he has none. */
export function listen() {
  EventMgr.addEventListener('GAME_DLG_CMD', ({ id }) => {
    const { MainScene } = Config;
    const isGuildWinOpen = MainScene?.openGuild;
    if (id === 'show_hanghui' && !isGuildWinOpen) MainScene?.open('GuildWin');
    // Pressed again, the guild button brings the same answer. That closes the list.
    if (id === 'show_hanghui_world') MainScene?.toggle('GuildWorldWin');
  });
}
