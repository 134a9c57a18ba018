import type { ChatData, ChatMsgData, TClientCMD } from '../records/chat';
import type { TClientItem } from '../records/item';
import type { TClientMailViewInf } from '../records/mail';
import type { RedPackEntry } from '../records/red-packet';

/** Chat, friends, team, mail and red packets. */
export const socialPerLogin = () => ({
  g_CMDlist: [] as TClientCMD[],
  /** What was said, oldest first, for all views of the chat. */
  all_chat_data: [] as ChatData[],
  /** Names whose whispers are muted. */
  G_PRIVATE_CHAT_list: [] as string[],
  G_Friend_List: [] as string[], // unread
  G_Friend_Target_List: [] as string[], // unread
  G_Team_Group_State: false, // unread
  /** The first row says whether the player takes team invitations. */
  G_BaseSetList: ['允许组队', '允许组队1', '允许组队2'].map((txt) => ({ txt, val: false })),
  /** The player of the last request that names one. */
  g_SelectedName: '',

  g_mailList: [] as TClientMailViewInf[],
  g_mailMaxCount: 0,

  g_RedPack_List: [] as RedPackEntry[],
  /** The packet being opened, −1 for none. */
  g_RedPackOpen: -1,
  openRed: false,
  selectedData: null as RedPackEntry | null,
});

/** Chat lines stay on screen, and what they point at with them; whom a character knows outlasts his stay. */
export const socialLasting = () => ({
  /** Names of the black list. */
  G_Friend_HMD_List: [] as string[],
  /** Names of the player's team. */
  G_Team_Grop_List: [] as string[],
  topInfoList: [] as ChatMsgData[],
  g_showChatItem: [] as TClientItem[],
});
