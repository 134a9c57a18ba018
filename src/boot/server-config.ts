import { Config } from '../defs/config';
import { lastingServerConfigState, serverConfigStatePerLogin } from '../defs/state/server-config';
import type {
  ButtonEntry,
  FunActivity,
  GameConfigWeb,
  GoldEntry,
  ServerSettings,
} from '../defs/state/server-config.types';
import { isRecord } from '../engine/json';
import { isSameId, rememberServer } from './server-list';

/** For each setting of a server, the field of its web configuration that holds it. */
const SETTING_SOURCES: Record<keyof ServerSettings, string> = {
  nHelmet: 'helmet',
  nAutohook: 'autoHook',
  nUimode: 'uiMode',
  nSimScreen: 'simScreen',
  nAutopick: 'autoPick',
  nNpcTxtSize: 'npcTxtSize',
  nAppTxtSize: 'appFontMarginSize',
  nH5TxtSize: 'h5FontMarginSize',
  nSpeed: 'speed',
  sPicUrl: 'picUrl',
  nJobmode: 'jobMode',
  nCollect: 'collect',
  sVoiceIP: 'voiceIP',
  nVoicePort: 'voicePort',
  boPic: 'pic',
  nQuickregister: 'quickRegister',
  nAtkRange: 'atkRange',
  boSmoot: 'smooth',
  boVirtual: 'virtual',
  boVoice: 'voice',
};

/** Applies the server's settings. Missing ones get their start values, not those of the server before. */
export function setBaseConfig(activity: FunActivity) {
  const settings: ServerSettings = Object.fromEntries(
    Object.entries(SETTING_SOURCES).map(([field, member]) => [field, activity[member]]),
  );
  const defaults = { ...lastingServerConfigState(), ...serverConfigStatePerLogin() };
  Config.g_serverconfig = settings;
  const areHelmetsBesideDoll = settings.nHelmet === 1;
  Config.ItemHeard = areHelmetsBesideDoll;
  Config.g_autopick = settings.nAutopick === 1;
  Config.g_openhook = settings.nAutohook ?? defaults.g_openhook;
  Config.g_GameType = settings.nUimode ?? defaults.g_GameType;
  Config.g_simScreen = settings.nSimScreen ?? defaults.g_simScreen;
  Config.g_npcTxtSize = settings.nNpcTxtSize ?? defaults.g_npcTxtSize;
  Config.g_rolemovespeed = settings.nSpeed ?? defaults.g_rolemovespeed;
  // In spite of their names, these two settings are the width of the text's outline.
  Config.g_strokewidth = (Config.cur_use_app ? settings.nAppTxtSize : settings.nH5TxtSize) ?? defaults.g_strokewidth;
}

/** Reads which features the server has switched on (1) or off (0). Other values are ignored. */
const readSwitches = (switches: Record<string, unknown> | null | undefined) =>
  Object.entries(switches ?? {}).flatMap(([name, value]) => {
    const flag = value === null ? Number.NaN : Number(value);
    return flag === 0 || flag === 1 ? [{ name, flag }] : [];
  });

/**
 * Reads which features the server has switched on (1) or off (0), in its own order. Those for custom buttons go to
 * `g_otherBtn`, the others are returned.
 */
export function getAuxiliaryShowData({ acty: activities, fun: functions }: FunActivity) {
  const isCustom = ({ name }: { name: string }) => name.includes('custom');
  const activitySwitches = readSwitches(activities);
  Config.g_otherBtn = activitySwitches.filter(isCustom).map(({ flag }) => flag);
  const otherSwitches = [...activitySwitches.filter((entry) => !isCustom(entry)), ...readSwitches(functions)];
  return otherSwitches.map(({ flag }) => flag);
}

/** Converts a button that the server adds to the bag window. */
const toCustomButton = ({ open = 1, color = 0, id = 0, size = 0, x = 0, y = 0, cmd = '', name = '' }: ButtonEntry) => ({
  boOpen: open,
  nColor: color,
  nIdx: id,
  nSize: size,
  nX: x,
  nY: y,
  sCmd: cmd,
  sName: name,
});

/** Converts a currency that the server adds to the bag window. */
const toGameGold = ({ open = 0, id = 0, x = 0, y = 0, showUI = '', varName = '', goldName = '' }: GoldEntry) => ({
  boOpen: open,
  nIdx: id,
  nX: x,
  nY: y,
  sShowUI: showUI,
  sVarName: varName,
  sGoldName: goldName,
});

/** Removes the holes that some servers have in their lists. */
const validEntries = <T extends object>(list: readonly T[] | Record<string, T> | null | undefined) =>
  Object.values(list ?? {}).filter(isRecord) as T[];

/** Number of event buttons on the main screen. */
const EVENT_BUTTON_COUNT = 10;

/** Makes a server the one to log in to. `url` is where its configuration came from. */
export function applyGameConfig(data: GameConfigWeb, url: string) {
  const activity = data.funActivity ?? {};
  data.h5DIYButtons = validEntries(data.h5DIYButtons);
  data.h5DIYGolds = validEntries(data.h5DIYGolds);
  data.h5NEWButtons = validEntries(data.h5NEWButtons);
  Config.g_GameConfigWEB = data;
  rememberServer({ serverName: data.serverName ?? '', serverId: data.id ?? '', url });
  data.btFun = getAuxiliaryShowData(activity);
  const listedServer = Config.g_ServerList.findLast((server) => isSameId(server.id, data.id));
  if (listedServer) {
    data.serverAddr = listedServer.serverAddr;
    // Requests to the login gate and the role gate name the server by this number.
    Config.sectionInfo = Number(listedServer.selfId ?? 0);
  }
  setBaseConfig(activity);
  Config.g_customBtn = data.h5DIYButtons.filter(({ open }) => open !== 0).map(toCustomButton);
  Config.g_gameGold = data.h5DIYGolds.map(toGameGold);
  Config.g_server_area = data;
  Config.GAME_IP = data.serverAddr ?? '';
  Config.GAME_PORT = Number.parseInt(`${data.port}`, 10);
  Config.port_key = data.passWord ?? '';
  // The first switches belong to the event buttons of the main screen.
  Config.g_eventBtn = data.btFun.slice(0, EVENT_BUTTON_COUNT);
  Config.g_ServerName = data.serverName ?? '';
}
