import type { GuildChatLine, TGuildEventInfo } from '../records/guild';

export const guildPerLogin = () => ({
  /** Empty without a guild. */
  G_Guild_Name: '',
  /** 1 the leader, 0 an ordinary member. */
  G_Guald_Admin: 0,
  G_Guald_Admin_Name: '',
  G_Guald_Can_Lianmeng: 0,
  G_Guald_Chat_List: [] as GuildChatLine[],
  G_Guald_HangHui_World_List: [] as string[],
  /** The guild last applied to. */
  G_Guald_Last_Name: '',
  G_Guald_Info: '', // unread
  /** The notice; its lines joined give the text. */
  G_Guald_Notice_List: [] as string[],
  G_Guald_OnlineCount: 0,
  G_Guald_NowCount: 0,
  G_Guald_MaxCount: 0, // unread
  /** One text for each title, with its members. */
  G_Guald_Title_List: [] as string[],
  G_Guald_User_List: [] as string[][],
  G_WaiJiaoStr: '',
  g_guildEventInfo: [] as TGuildEventInfo[],
});
