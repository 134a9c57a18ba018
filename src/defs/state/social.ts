import type { ChatData, ChatMsgData, TClientCMD } from '../records/chat';
import type { TClientItem } from '../records/item';
import type { TClientMailViewInf } from '../records/mail';
import type { RedPackEntry } from '../records/red-packet';

/** Chat, friends, team, mail and red packets. */
export const socialPerLogin = () => ({
  g_CMDlist: [] as TClientCMD[],
  /** The latest chat lines, the oldest first, for every view of the chat. */
  all_chat_data: [] as ChatData[],
  /** Names whose whispers are muted. */
  G_PRIVATE_CHAT_list: [] as string[],
  G_Friend_List: [] as string[], // unread
  G_Friend_Target_List: [] as string[], // unread
  G_Team_Group_State: false, // unread
  /** The first row says whether the player takes team invitations. */
  G_BaseSetList: ['允许组队', '允许组队1', '允许组队2'].map((txt) => ({ txt, val: false })),
  /** The player whose stall was last requested. */
  g_SelectedName: '',

  g_mailList: [] as TClientMailViewInf[],
  g_mailMaxCount: 0,

  g_RedPack_List: [] as RedPackEntry[],
  /** The packet being opened, −1 for none. */
  g_RedPackOpen: -1,
  openRed: false,
  selectedData: null as RedPackEntry | null,
});

/** Black list, team, pinned chat lines, and items that chat lines link to. Leaving the world resets none of these. */
export const socialLasting = () => ({
  /** Names of the black list. */
  G_Friend_HMD_List: [] as string[],
  /** Names of the player's team. */
  G_Team_Grop_List: [] as string[],
  topInfoList: [] as ChatMsgData[],
  g_showChatItem: [] as TClientItem[],
});
