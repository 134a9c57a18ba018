import { Config } from '../../defs/config';

/** A room of the voice chat. All players in it use the same `type` and `name`. */
export interface Room {
  readonly type: number;
  readonly name: string;
}

/**
 * The rooms of the voice chat by their labels, each with the voice server's number for this type. A text instead of a
 * room is the reason why the player can't enter.
 */
const roomsByLabel = new Map<string, () => Room | string>([
  [
    '队伍',
    () => {
      const [captain] = Config.G_Team_Grop_List;
      const captainName = captain?.split(';')[0];
      return captain === undefined ? '你没有队伍' : { type: 1, name: `Team_${captainName}` };
    },
  ],
  [
    '行会',
    () => {
      const guild = Config.G_Guild_Name;
      if (!guild) return '你没有行会';
      // Only the part before a "[" counts. Guilds without one share a room.
      const nameEnd = Math.max(0, guild.indexOf('['));
      return { type: 2, name: `Gild_${guild.slice(0, nameEnd)}` };
    },
  ],
  ['本区', () => ({ type: 3, name: `Area_${Config.g_ServerName}` })],
  ['跨服', () => ({ type: 4, name: '' })],
  ['关闭', () => ({ type: 0, name: '' })],
]);

/** The room with this label, or why the player can't enter it. Undefined if no room has this label. */
export const roomOrReason = (label: string) => roomsByLabel.get(label)?.();
