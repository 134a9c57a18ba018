import type { TClientItem } from '../records/item';
import type { MissionCaption, NewTaskRow, TaskGloba, TaskNpcIcon } from '../records/npc';

/** Kind, place and size of a widget, and its layout as JSON. */
interface HybridData {
  readonly record: number;
  readonly param: number;
  readonly tag: number;
  readonly series: number;
  readonly body: string;
}

/** NPC dialogs, server-described windows and tasks. */
export const npcPerLogin = () => ({
  G_NPC_ID: 0,
  g_NpcShowtxt: '', // unread
  /** Image pack and picture of a custom window, −1 for none. */
  g_Changerpak: -1, // unread
  g_ChangerIndex: -1, // unread
  testNpc_X: 0,
  testNpc_Y: 0,
  g_npcCanMove: true,
  g_TempNPCLabe: false, // unread
  g_ItemImg: [] as string[], // unread
  npcAni: [] as string[], // unread
  g_npc_opt_boxid: 0,
  g_Show_Bag_Type: '',
  /** Items that dialogs show. */
  g_Showitem: [] as TClientItem[],

  /** A server-described widget is drawn with the next page. `g_hybirdData` is its message. */
  g_hasHybridUI: false,
  g_hybirdData: null as HybridData | null,

  g_GlobalList: [] as TaskGloba[],
  g_MissCaptionList: [] as MissionCaption[],
  rw_recog: 0,
  g_newTaskList: [] as NewTaskRow[],
  g_newTaskNpcIcon: null as TaskNpcIcon | null,
  g_newTaskClickTick: 0,
});

/** Items of server-described windows. */
export const npcLasting = () => ({ g_fleixbleItemShow: [] as TClientItem[] });
