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
export const npcStatePerLogin = () => ({
  /** Id of the NPC whose dialog is open. */
  G_NPC_ID: 0,
  g_NpcShowtxt: '', // never read
  /** Image pack and picture of a custom window, −1 for none. */
  g_Changerpak: -1, // never read
  g_ChangerIndex: -1, // never read
  /** x of the close button in a custom dialog. */
  testNpc_X: 0,
  /** y of the close button in a custom dialog. */
  testNpc_Y: 0,
  /** The player can drag the dialog. */
  g_npcCanMove: true,
  g_TempNPCLabe: false, // never read
  g_ItemImg: [] as string[], // never read
  npcAni: [] as string[], // never read
  /** Box of the dialog that the player has chosen. */
  g_npc_opt_boxid: 0,
  /** "npc_dlg_options" once a dialog has shown a box: a tap on an empty box then opens the item picker. */
  g_Show_Bag_Type: '',
  /** Items that dialogs show. */
  g_Showitem: [] as TClientItem[],

  /** A server-described widget is drawn with the next page. `g_hybirdData` is its message. */
  g_hasHybridUI: false,
  g_hybirdData: null as HybridData | null,

  /** Mission globals: named values that texts of the server set. */
  g_GlobalList: [] as TaskGloba[],
  /** Tabs of the mission list. */
  g_MissCaptionList: [] as MissionCaption[],
  /** Id of the NPC that answers questions about missions. */
  rw_recog: 0,
  /** All tasks that the server may show. */
  g_newTaskList: [] as NewTaskRow[],
  /** The mark over the NPC of a task. */
  g_newTaskNpcIcon: null as TaskNpcIcon | null,
  /** When the player last tapped a task, in milliseconds. */
  g_newTaskClickTick: 0,
});

/** Items of server-described windows. */
export const lastingNpcState = () => ({ g_fleixbleItemShow: [] as TClientItem[] });
