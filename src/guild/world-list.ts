import { Config } from '../defs/config';

/** A guild in the world list. */
export interface GuildWorldEntry {
  readonly name: string;
  readonly president: string;
  readonly members: string;
  readonly most: string;
  /** The lowest level of a new member. */
  readonly level: string;
  /** A `GUILD_OPERATION_TYPE`. */
  readonly operation: string;
  readonly isPresidentOnline: boolean;
}

export const worldGuilds = (): GuildWorldEntry[] =>
  Config.G_Guald_HangHui_World_List.map((entry) => {
    const [name = '', president = '', members = '', most = '', , level = '', operation = '', online] = entry.split(',');
    return {
      name,
      president,
      members,
      most,
      level,
      operation,
      isPresidentOnline: online === undefined || Number(online) !== 0,
    };
  });
