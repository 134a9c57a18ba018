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
export const serverConfigLasting = () => ({
  /** The keys come from outside, so the object has no prototype whose members they could hit. */
  g_serverconfigtxt: Object.create(null) as Record<string, string>,
  S_LIMIT_FORMAT: 'wav',
  /** Maps come in the current grid format. */
  mapType: true,
  version_config: [] as string[], // unread
  /** Item name to pack rule. */
  g_unpackList: new Map<string, string>(),
  /** How the server wants items to be shown and picked up, by name. */
  g_itemFilter: new Map<string, { readonly itemname: string; readonly itemtype: string }>(),
  firstName: [] as string[],
  g_register: null as string[] | null,
  g_customFun: [] as string[], // unread
  Charge_Value: '',
  skilldesclist: [] as string[],
  /** Frames that are drawn with additive blending: "folder,first,last". */
  IsBlendFileName: [] as string[],
  role_json: [] as unknown, // unread
  /** Model to action to frames. */
  obj_config: {} as Record<string, Record<string, ActionFrames>>,
  g_diymonsterlist: [] as TClientSmartMonster[],

  g_GameConfigWEB: null as GameConfigWeb | null,
  g_serverconfig: {} as ServerSettings,
  /** Helmets are drawn. */
  ItemHeard: null as boolean | null,
  g_openhook: '1' as number | string,
  g_GameType: undefined as number | undefined,
  g_simScreen: '1' as number | string,
  g_autopick: false,
  g_npcTxtSize: 14,
  g_strokewidth: 0,
  g_customBtn: [] as CustomButton[],
  g_gameGold: [] as GameGold[],
  g_eventBtn: [] as number[],
  g_otherBtn: undefined as number[] | undefined,

  /** Base scores of items; a new message replaces them. */
  g_EquipScoreList: [] as string[],
});

export const serverConfigPerLogin = () => ({
  g_rolemovespeed: 10,
  /** Empty until the server has sent it after the logon. */
  g_ClientConfig: {} as Partial<TClientConfig>,
  g_customItemAttr: null as CustomItemAttr | null,
  /** Image packs by index, lower case without extension. */
  g_pak_list: [] as string[],
  g_DiyNPCList: [] as TDiyNpcData[],
  g_HPStoneAdd: 0, // unread
  g_HPStoneDec: 0,
  g_MPStoneAdd: 0, // unread
  g_MPStoneDec: 0,
});
