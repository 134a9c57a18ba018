import { Config } from '../../defs/config';
import { POISON_CHOICE } from '../../defs/skill-numbers';
import type { GlobalCfglist } from '../../defs/state/assistant-settings';
import { EventMgr } from '../../engine/event-bus';
import { isRecord, parseJson } from '../../engine/json';
import { getSaveData, setSaveData } from '../../res/loading/save-data';
import { audioManager } from '../../res/sound/audio-manager';
import { setItemlist } from '../../world/ground/item-filter';
import { setMonsterList } from '../../world/registry/monster-filter';
import { createInitialSettings, fixedDefaults, serverSwitches, webSwitches, webValues } from './defaults.data';

const isOn = (value: unknown) => Number(value) === 1;
/** Key under which the device stores data of the current character. */
export const roleKey = (suffix: string) => Config.g_relogname + Config.g_playerName + suffix;

const SETTINGS_KEY = 'role_set_cfglist';

/** Sets each setting of the table from its field. `readField` returns the value of a field. */
function applyDefaults(table: Readonly<Record<string, string>>, readField: (field: string) => unknown) {
  const values = Object.entries(table).map(([key, field]) => [key, readField(field)]);
  Object.assign(Config.GlobalCfglist, Object.fromEntries(values));
}

/** Sets the defaults from the game server's record. Its fields are named as in the web configuration, after an "n". */
export function setDefault() {
  const source = Config.g_GameConfig;
  if (!source) return;
  const recordField = (field: string) =>
    field === 'bbName' ? 'nBBName' : `n${field.charAt(0).toUpperCase()}${field.slice(1)}`;
  applyDefaults(serverSwitches, (field) => isOn(source[recordField(field)]));
  Object.assign(Config.GlobalCfglist, fixedDefaults);
}

/** Sets the defaults from the web configuration of the server. */
export function setDefaultWEB() {
  const activity = Config.g_GameConfigWEB?.funActivity;
  const source = activity?.gameConfig ?? null;
  Config.g_GameConfig = source;
  if (!source) return;
  applyDefaults({ ...serverSwitches, ...webSwitches }, (field) => isOn(source[field]));
  applyDefaults(webValues, (field) => source[field]);
  // The field is one less than the volume in percent.
  const volume = Number(source['youXiYinLiang']);
  if (!Number.isNaN(volume)) Config.GlobalCfglist.gameVoice = volume + 1;
  const maxPackSize = activity?.maxPackSize;
  Object.assign(Config.GlobalCfglist, { maxPackSize });
  // For the bag window, because the character's stored settings may replace `GlobalCfglist`.
  Config.maxPackSizeBackup = maxPackSize;
  EventMgr.raiseEvent('SWITCH_ROCKER', true);
  syncDelayShow();
}

/** Shows or hides the latency on the game screen, as the settings say. */
export function syncDelayShow() {
  EventMgr.raiseEvent('DELAY_SHOW');
}

/** Makes music and sounds as loud as the settings say. Without a volume they stay as they are. */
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
let loadedSettingsKey: string | null = null;

/** Id of this page. The game may also be open in other pages on the same device. */
const PAGE_ID = `${Math.random()}`;
/** Key for the id of the page that has loaded a character's settings last. Only this page may save them. */
const pageIdKey = (key: string) => `${key}_page`;
const isOwnedByThisPage = (key: string | null): key is string =>
  key !== null && (getSaveData(pageIdKey(key)) ?? PAGE_ID) === PAGE_ID;

/** Saves the settings. Called before they could be lost: when their window closes, and when the world is left. */
export function saveGlobalCfglist() {
  // If another page has loaded the same character since, its settings are newer.
  if (isOwnedByThisPage(loadedSettingsKey)) setSaveData(loadedSettingsKey, JSON.stringify(Config.GlobalCfglist));
}

/**
 * Saves what the player does with each kind of item on the ground (his pick-up plan, 1 or 2): four flags for each item,
 * in the order of the item list.
 */
function savePickPlan(plan: number | undefined) {
  const items = parseJson(getSaveData('AllItemList'));
  if ((plan !== 1 && plan !== 2) || !isRecord(items)) return;
  const rows = Object.values(items)
    .filter(isRecord)
    .map((item) => ['isshow', 'ispickup', 'special', 'prompt'].map((flag) => item[flag] === true));
  setSaveData(`g_pickPlan${plan}`, JSON.stringify(rows));
}

/** Saves what the player chose in the assistant's window: the settings, and copies of the shared lists. */
export function saveRoleSettings() {
  // If another page has loaded the same character since, its settings are newer.
  if (!isOwnedByThisPage(loadedSettingsKey)) return;
  saveGlobalCfglist();
  savePickPlan(Config.GlobalCfglist.pickPlan);
  for (const plan of [1, 2]) setSaveData(roleKey(`role_set_itemlist${plan}`), getSaveData(`g_pickPlan${plan}`));
  const monsters = parseJson(getSaveData('AllMonsterList'));
  if (!Array.isArray(monsters)) return;
  // A list of flags for each monster, as for each item. Monsters have only one: whether hunting ignores them.
  const excluded = monsters.map((monster) => [isRecord(monster) && monster['isExclude'] === true]);
  setSaveData(roleKey('role_set_monsterlist'), JSON.stringify(excluded));
}

/** Reads the stored settings of the current character. Null for a new one. */
export function readRoleSettings(): GlobalCfglist | null {
  const stored = parseJson(getSaveData(roleKey(SETTINGS_KEY)));
  return isRecord(stored) ? stored : null;
}

/**
 * Called when a character enters the world. All characters on this device share the pick-up plan `g_pickPlan1`, so each
 * puts its own copy there. If the number of items has changed since, the copy doesn't fit, and the item list is used.
 */
function restorePickPlan() {
  const savedPlan = getSaveData(roleKey('role_set_itemlist1'));
  const savedRows = parseJson(savedPlan);
  if (!isRecord(savedRows)) return;
  const items = getSaveData('AllItemList');
  const count = Object.keys(parseJson(items) ?? {}).length;
  setSaveData('g_pickPlan1', Object.keys(savedRows).length === count ? savedPlan : items);
}

/** Loads the settings of the character that enters the world. */
export function initRoleSet() {
  const key = roleKey(SETTINGS_KEY);
  // If the same character logs in again, its unsaved changes are kept. For another character, all settings are reset.
  if (loadedSettingsKey === key && isOwnedByThisPage(key)) saveGlobalCfglist();
  else Config.GlobalCfglist = {};
  loadedSettingsKey = key;
  // From now on, no other page of the game may save this character's settings.
  setSaveData(pageIdKey(key), PAGE_ID);

  restorePickPlan();
  // Without the address of the web service there is no web configuration.
  if (Config.g_serverconfigtxt['gamelist'] === undefined) setDefault();
  else setDefaultWEB();
  const stored = readRoleSettings();
  if (stored) applyStoredSettings(stored);
  else applyFirstSettings();
  syncVolume(Config.GlobalCfglist);
}

/** Loads the lists of the items to pick up and of the monsters to fight. */
function loadFilters() {
  setItemlist();
  setMonsterList();
}

/** Makes the stored settings the current ones, unless the server insists on its defaults. */
function applyStoredSettings(stored: GlobalCfglist) {
  const isOverridden = Config.g_GameConfig !== null && isOn(Config.GlobalCfglist.boUpdate);
  if (!isOverridden) Config.GlobalCfglist = stored;
  const settings = Config.GlobalCfglist;
  loadFilters();
  Config.G_SHOW_ROLE_HP = settings.showhp ?? false;
  Config.G_SHOW_EXP = settings.showExp ?? false;
  Config.G_SHOW_NAME = settings.ShowName ?? false;
  Config.G_SHOW_TITLE = settings.ShowTitle ?? false;
  // One or two joysticks: the player's choice goes before the server's default.
  const savedRocker: unknown = settings.doubleRockerLoaction;
  if (typeof savedRocker === 'boolean' || typeof savedRocker === 'number') settings.doubleRocker = Boolean(savedRocker);
  if (settings.group_skill_num === undefined || settings.group_skill_slider === undefined)
    Object.assign(settings, { group_skill_num: 1, group_skill_slider: 10 });
  const missingEntries = Object.entries(createFirstSettings(settings)).filter(
    ([key]) => Reflect.get(settings, key) === undefined,
  );
  Object.assign(settings, Object.fromEntries(missingEntries));
  syncViewScale();
  EventMgr.raiseEvent('SWITCH_ROCKER', true);
  EventMgr.raiseEvent('DELAY_SHOW', settings.delayShow);
}

/** The first settings of a character that has none yet. Some of them follow the server's defaults. */
function createFirstSettings({ doubleRocker }: GlobalCfglist): GlobalCfglist {
  return {
    ...createInitialSettings(),
    ...(Config.g_ClientConfig.boAutoCHangePoison === 1 && { d_autoskill_1: POISON_CHOICE.BOTH_IN_TURN }),
    ...(doubleRocker !== undefined && { doubleRockerLoaction: isOn(doubleRocker) }),
  };
}

/** Gives a new character its first settings. */
function applyFirstSettings() {
  Object.assign(Config.GlobalCfglist, createFirstSettings(Config.GlobalCfglist));
  loadFilters();
  syncViewScale();
  saveGlobalCfglist();
}
