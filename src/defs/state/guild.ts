import type { GuildChatLine, TGuildEventInfo } from '../records/guild';

export const guildStatePerLogin = () => ({
  /** Name of the player's guild; empty without a guild. */
  G_Guild_Name: '',
  /** The player's rank in the guild: 1 the leader, 0 an ordinary member. */
  G_Guald_Admin: 0,
  /** Name of the guild's leader. */
  G_Guald_Admin_Name: '',
  /** 1 if the guild accepts alliances. */
  G_Guald_Can_Lianmeng: 0,
  /** Lines of the guild's chat. */
  G_Guald_Chat_List: [] as GuildChatLine[],
  /** The page of all guilds that was last received, one text for each guild. */
  G_Guald_HangHui_World_List: [] as string[],
  /** The guild last applied to. */
  G_Guald_Last_Name: '',
  G_Guald_Info: '', // never read
  /** The notice; its lines joined give the text. */
  G_Guald_Notice_List: [] as string[],
  /** How many members are online. */
  G_Guald_OnlineCount: 0,
  /** How many members the guild has. */
  G_Guald_NowCount: 0,
  G_Guald_MaxCount: 0, // never read
  /** One text for each title, with its members. */
  G_Guald_Title_List: [] as string[],
  /** Members by title. */
  G_Guald_User_List: [] as string[][],
  /** Relations to other guilds, as the server writes them. */
  G_WaiJiaoStr: '',
  /** The guild's log. */
  g_guildEventInfo: [] as TGuildEventInfo[],
});
