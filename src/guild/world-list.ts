import { Config } from '../defs/config';

/** A guild in the world list. */
export interface GuildWorldEntry {
  readonly name: string;
  readonly presidentName: string;
  readonly memberCount: string;
  readonly maxMembers: string;
  /** The lowest level of a new member. */
  readonly level: string;
  /** A `GUILD_OPERATION_TYPE`. */
  readonly operation: string;
  readonly isPresidentOnline: boolean;
}

/** Reads the list of all guilds, as the server has sent it. */
export const worldGuilds = (): GuildWorldEntry[] =>
  Config.G_Guald_HangHui_World_List.map((entry) => {
    const [name = '', presidentName = '', memberCount = '', maxMembers = '', , level = '', operation = '', online] =
      entry.split(',');
    return {
      name,
      presidentName,
      memberCount,
      maxMembers,
      level,
      operation,
      // Without this field, the leader counts as online.
      isPresidentOnline: online === undefined || Number(online) !== 0,
    };
  });
