import type { ChatData, ChatMsgData, TClientCMD } from '../records/chat';
import type { TClientItem } from '../records/item';
import type { TClientMailViewInf } from '../records/mail';
import type { RedPackEntry } from '../records/red-packet';

/** Chat, friends, team, mail and red packets. */
export const socialStatePerLogin = () => ({
  /** Chat commands that the server offers. */
  g_CMDlist: [] as TClientCMD[],
  /** The latest chat lines, the oldest first, for every view of the chat. */
  all_chat_data: [] as ChatData[],
  /** Names whose whispers are muted. */
  G_PRIVATE_CHAT_list: [] as string[],
  G_Friend_List: [] as string[], // never read
  G_Friend_Target_List: [] as string[], // never read
  G_Team_Group_State: false, // never read
  /** The first row says whether the player takes team invitations. */
  G_BaseSetList: ['允许组队', '允许组队1', '允许组队2'].map((txt) => ({ txt, val: false })),
  /** The player whose stall was last requested. */
  g_SelectedName: '',

  /** Heads of all mails. */
  g_mailList: [] as TClientMailViewInf[],
  /** How many mails the server keeps. */
  g_mailMaxCount: 0,

  /** Announced red packets, the oldest first. */
  g_RedPack_List: [] as RedPackEntry[],
  /** Number of the red packet being opened, −1 for none. */
  g_RedPackOpen: -1,
  /** The player has opened a red packet, and its details have not arrived yet. */
  openRed: false,
  /** The red packet that was last tapped. */
  selectedData: null as RedPackEntry | null,
});

/** Black list, team, pinned chat lines, and items that chat lines link to. Leaving the world resets none of these. */
export const lastingSocialState = () => ({
  /** Names of the black list. */
  G_Friend_HMD_List: [] as string[],
  /** Names of the player's team. */
  G_Team_Grop_List: [] as string[],
  /** Pinned chat lines. */
  topInfoList: [] as ChatMsgData[],
  /** Items that chat lines link to. */
  g_showChatItem: [] as TClientItem[],
});
