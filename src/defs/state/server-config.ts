import type { TClientConfig } from '../records/client-config';
import type { TDiyNpcData } from '../records/diy-npc';
import type { TClientSmartMonster } from '../records/smart-monster';
import type {
  ActionFrames,
  CustomButton,
  CustomItemAttr,
  GameConfigWeb,
  GameGold,
  ServerSettings,
} from './server-config.types';

/** Data files that are loaded at the start, and the configuration of the chosen server. */
export const lastingServerConfigState = () => ({
  /** The server's text configuration. Its keys come from outside, so the object has no prototype. */
  g_serverconfigtxt: Object.create(null) as Record<string, string>,
  /** File type of the sounds. */
  S_LIMIT_FORMAT: 'wav',
  /** Maps come in the current grid format. */
  mapType: true,
  version_config: [] as string[], // never read
  /** Item name to pack rule. */
  g_unpackList: new Map<string, string>(),
  /** How the server wants items to be shown and picked up, by name. */
  g_itemFilter: new Map<string, { readonly itemname: string; readonly itemtype: string }>(),
  /** First names for random character names. */
  firstName: [] as string[],
  /** Words that no account name may contain. */
  g_register: null as string[] | null,
  g_customFun: [] as string[], // never read
  /** Address of the recharge page, in the second line. */
  Charge_Value: '',
  /** Descriptions of skills. */
  skilldesclist: [] as string[],
  /** Frames that are drawn with additive blending: "folder,first,last". */
  IsBlendFileName: [] as string[],
  role_json: [] as unknown, // never read
  /** Model to action to frames. */
  obj_config: {} as Record<string, Record<string, ActionFrames>>,
  /** Monsters that the server has defined itself. */
  g_diymonsterlist: [] as TClientSmartMonster[],

  /** The configuration of the chosen server, from the web service. */
  g_GameConfigWEB: null as GameConfigWeb | null,
  /** Settings of the chosen server. */
  g_serverconfig: {} as ServerSettings,
  /** Helmets are shown in a cell beside the doll, and not on its head. */
  ItemHeard: null as boolean | null,
  g_openhook: '1' as number | string, // never read
  /** 1 moves the parts of the paper doll. */
  g_GameType: undefined as number | undefined,
  g_simScreen: '1' as number | string, // never read
  /** The main screen has a button that picks up items. */
  g_autopick: false,
  /** Size of the text in NPC dialogs. */
  g_npcTxtSize: 14,
  /** Width of the outline around names and numbers in the world. */
  g_strokewidth: 0,
  /** Buttons that the server adds to the bag. */
  g_customBtn: [] as CustomButton[],
  /** Currencies that the server adds to the bag. */
  g_gameGold: [] as GameGold[],
  /** Which buttons of events the main screen shows, by their place. */
  g_eventBtn: [] as number[],
  /** Which buttons of the server's own the main screen shows, by their place. */
  g_otherBtn: undefined as number[] | undefined,

  /** Base scores of items; a new message replaces them. */
  g_EquipScoreList: [] as string[],
});

export const serverConfigStatePerLogin = () => ({
  /** How fast actors move. */
  g_rolemovespeed: 10,
  /** Empty until the server has sent it after the logon. */
  g_ClientConfig: {} as Partial<TClientConfig>,
  /** The server's own settings, which came with `g_ClientConfig`. */
  g_customItemAttr: null as CustomItemAttr | null,
  /** Image packs by index, lower case without extension. */
  g_pak_list: [] as string[],
  /** Looks of NPCs that the server has defined itself. */
  g_DiyNPCList: [] as TDiyNpcData[],
  g_HPStoneAdd: 0, // never read
  /** Not 0 if health stones show their charge. */
  g_HPStoneDec: 0,
  g_MPStoneAdd: 0, // never read
  /** Not 0 if mana stones show their charge. */
  g_MPStoneDec: 0,
});
