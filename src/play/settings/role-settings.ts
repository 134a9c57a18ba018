import { Config } from '../../defs/config';
import type { GlobalCfglist } from '../../defs/state/assistant-settings';
import { EventMgr } from '../../engine/event-bus';
import { isRecord, parseJson } from '../../engine/json';
import { getSaveData, setSaveData } from '../../res/loading/save-data';
import { audioManager } from '../../res/sound/audio-manager';
import { setItemlist } from '../../world/ground/item-filter';
import { setMonsterList } from '../../world/registry/monster-filter';
import { firstLoad, fixedDefaults, serverSwitches, webSwitches, webValues } from './defaults.data';

const isOn = (value: unknown) => Number(value) === 1;
/** Key under which the device stores data of the current character. */
export const roleKey = (suffix: string) => Config.g_relogname + Config.g_playerName + suffix;

const RECORD = 'role_set_cfglist';

/** Sets each setting of the table from its field. `read` returns the value for a field. */
function applyTable(table: Readonly<Record<string, string>>, read: (field: string) => unknown) {
  const values = Object.entries(table).map(([key, field]) => [key, read(field)]);
  Object.assign(Config.GlobalCfglist, Object.fromEntries(values));
}

/** Defaults from the game server's record. Its fields have the names of the web configuration, with "n" in front. */
export function setDefault() {
  const source = Config.g_GameConfig;
  if (!source) return;
  const nameOf = (field: string) =>
    field === 'bbName' ? 'nBBName' : `n${field.charAt(0).toUpperCase()}${field.slice(1)}`;
  applyTable(serverSwitches, (field) => isOn(source[nameOf(field)]));
  Object.assign(Config.GlobalCfglist, fixedDefaults);
}

/** Defaults from the web configuration of the server. */
export function setDefaultWEB() {
  const activity = Config.g_GameConfigWEB?.funActivity;
  const source = activity?.gameConfig ?? null;
  Config.g_GameConfig = source;
  if (!source) return;
  applyTable({ ...serverSwitches, ...webSwitches }, (field) => isOn(source[field]));
  applyTable(webValues, (field) => source[field]);
  const volume = Number(source['youXiYinLiang']);
  if (!Number.isNaN(volume)) Config.GlobalCfglist.gameVoice = volume + 1;
  const size = activity?.maxPackSize;
  Object.assign(Config.GlobalCfglist, { maxPackSize: size });
  Config.maxPackSizeBackup = size;
  EventMgr.raiseEvent('SWITCH_ROCKER', true);
  syncDelayShow();
}

export function syncDelayShow() {
  EventMgr.raiseEvent('DELAY_SHOW');
}

/** Music and sounds as loud as the settings say; without a volume they stay as they are. */
export function syncVolume({ gameVoice }: GlobalCfglist) {
  const volume = Number((0.01 * Number(gameVoice)).toFixed(1));
  if (Number.isNaN(volume)) return;
  audioManager.setSoundVolume(volume);
  audioManager.setVolume(volume);
}

/** Shows the map at the chosen scale. The player stays in the middle of the screen, even while he walks. */
export function syncViewScale() {
  const map = Config.CurScene?.maplayer;
  const scale = Number(Config.GlobalCfglist.viewScale) / 100;
  if (map && scale > 0) map.scale = scale;
}

/** Storage key of the current settings; null until the settings of the first character have been loaded. */
let loadedKey: string | null = null;

/** Id of this page. The game may also be open in other pages on the same device. */
const PAGE_ID = `${Math.random()}`;
/** Key for the id of the page that has loaded a character's settings last. Only this page may save them. */
const pageKey = (key: string) => `${key}_page`;
const isPlayedHere = (key: string | null): key is string =>
  key !== null && (getSaveData(pageKey(key)) ?? PAGE_ID) === PAGE_ID;

/** To be called before the settings could be lost: when their window closes, and when the world is left. */
export function saveGlobalCfglist() {
  if (isPlayedHere(loadedKey)) setSaveData(loadedKey, JSON.stringify(Config.GlobalCfglist));
}

/** Saves the pick-up plan: the flags of each item, in the order of the item list. */
function savePickPlan(plan: number | undefined) {
  const items = parseJson(getSaveData('AllItemList'));
  if ((plan !== 1 && plan !== 2) || !isRecord(items)) return;
  const rows = Object.values(items)
    .filter(isRecord)
    .map((item) => ['isshow', 'ispickup', 'special', 'prompt'].map((flag) => item[flag] === true));
  setSaveData(`g_pickPlan${plan}`, JSON.stringify(rows));
}

/** Keeps what the player chose in the assistant's window: the settings, and copies of the shared lists. */
export function saveRoleSettings() {
  if (!isPlayedHere(loadedKey)) return;
  saveGlobalCfglist();
  savePickPlan(Config.GlobalCfglist.pickPlan);
  for (const plan of [1, 2]) setSaveData(roleKey(`role_set_itemlist${plan}`), getSaveData(`g_pickPlan${plan}`));
  const monsters = parseJson(getSaveData('AllMonsterList'));
  if (!Array.isArray(monsters)) return;
  const excluded = monsters.map((one) => [isRecord(one) && one['isExclude'] === true]);
  setSaveData(roleKey('role_set_monsterlist'), JSON.stringify(excluded));
}

/** The stored settings of the current character; null for a new one. */
export function readRoleSettings(): GlobalCfglist | null {
  const stored = parseJson(getSaveData(roleKey(RECORD)));
  return isRecord(stored) ? stored : null;
}

/** The character's own pick-up plan becomes the shared one, as long as it fits the list of items. */
function restorePickPlan() {
  const copy = getSaveData(roleKey('role_set_itemlist1'));
  const plan = parseJson(copy);
  if (!isRecord(plan)) return;
  const items = getSaveData('AllItemList');
  const count = Object.keys(parseJson(items) ?? {}).length;
  setSaveData('g_pickPlan1', Object.keys(plan).length === count ? copy : items);
}

/** Loads the settings of the character that enters the world. */
export function initRoleSet() {
  const key = roleKey(RECORD);
  // If the same character logs in again, its unsaved changes are kept. For another character, all settings are reset.
  if (loadedKey === key && isPlayedHere(key)) saveGlobalCfglist();
  else Config.GlobalCfglist = {};
  loadedKey = key;
  setSaveData(pageKey(key), PAGE_ID);

  restorePickPlan();
  if (Config.g_serverconfigtxt['gamelist'] === undefined) setDefault();
  else setDefaultWEB();
  const stored = readRoleSettings();
  if (stored) useStored(stored);
  else useFirst();
  syncVolume(Config.GlobalCfglist);
}

function readFilters() {
  setItemlist();
  setMonsterList();
}

function useStored(stored: GlobalCfglist) {
  const isForced = Config.g_GameConfig !== null && isOn(Config.GlobalCfglist.boUpdate);
  if (!isForced) Config.GlobalCfglist = stored;
  const record = Config.GlobalCfglist;
  readFilters();
  Config.G_SHOW_ROLE_HP = record.showhp ?? false;
  Config.G_SHOW_EXP = record.showExp ?? false;
  Config.G_SHOW_NAME = record.ShowName ?? false;
  Config.G_SHOW_TITLE = record.ShowTitle ?? false;
  const chosen: unknown = record.doubleRockerLoaction;
  if (typeof chosen === 'boolean' || typeof chosen === 'number') record.doubleRocker = Boolean(chosen);
  if (record.group_skill_num === undefined || record.group_skill_slider === undefined)
    Object.assign(record, { group_skill_num: 1, group_skill_slider: 10 });
  const absent = Object.entries(firstChoices(record)).filter(([key]) => Reflect.get(record, key) === undefined);
  Object.assign(record, Object.fromEntries(absent));
  syncViewScale();
  EventMgr.raiseEvent('SWITCH_ROCKER', true);
  EventMgr.raiseEvent('DELAY_SHOW', record.delayShow);
}

/** The first settings of a character that has none yet. Some of them follow the server's defaults. */
function firstChoices({ doubleRocker }: GlobalCfglist): GlobalCfglist {
  return {
    ...firstLoad(),
    ...(Config.g_ClientConfig.boAutoCHangePoison === 1 && { d_autoskill_1: '互换' }),
    ...(doubleRocker !== undefined && { doubleRockerLoaction: isOn(doubleRocker) }),
  };
}

function useFirst() {
  Object.assign(Config.GlobalCfglist, firstChoices(Config.GlobalCfglist));
  readFilters();
  syncViewScale();
  saveGlobalCfglist();
}
