import { Config } from '../../defs/config';
import { TClientSmartMonster } from '../../defs/records/smart-monster';
import { storage } from '../../engine/device/storage';
import { isRecord } from '../../engine/json';
import { clearImageSetCache } from '../../res/animation/image-sets';
import { readSavedEntries } from '../../res/loading/save-data';
import { customSkills } from '../../res/rules/custom-skills';
import { skillTable } from '../../res/rules/skill-table';
import { applyServerConfigText } from './server-config-text';
import { readItemFilter, readMapLabels, readMonsterFilter, readUnpackList, splitLines } from './text-readers';

/** Receives the files that are stored neither in `Config` nor on the device. */
export interface ConfigFileTargets {
  /** Receives the notice of the login view. */
  setNotice(value: unknown): void;
  /** Called when the server configuration is in place, so that the server list can be requested. */
  initConfig(): void;
}

export interface ConfigFile {
  path: string;
  /** Takes the loaded value over; throws when it is not what the file should hold. */
  apply(value: unknown): void;
}

/** A configuration file that must hold text. */
const textFile = (path: string, applyText: (text: string) => void): ConfigFile => ({
  path,
  apply(value) {
    if (typeof value !== 'string') throw new TypeError(`${path} is no text`);
    applyText(value);
  },
});

const jsonFile = (path: string, apply: (value: unknown) => void): ConfigFile => ({ path, apply });

/** A configuration file that must hold bytes. */
const binaryFile = (path: string, applyBytes: (bytes: Uint8Array) => void): ConfigFile => ({
  path,
  apply(value) {
    if (value instanceof ArrayBuffer) applyBytes(new Uint8Array(value));
    else if (value instanceof Uint8Array) applyBytes(value);
    else throw new TypeError(`${path} holds no bytes`);
  },
});

const saveAsJson = (key: string, value: unknown) => storage.set(key, JSON.stringify(value));

/**
 * Stores the list of items only if the device has none yet, since the player may have changed his. A stored list that
 * came from an error page is replaced: all its settings are the defaults, and none of its items is in the new list.
 */
function saveInitialItems(items: ReadonlyMap<string, unknown>) {
  const savedItems = readSavedEntries('AllItemList');
  const hasChangedSettings = savedItems.some(({ isshow, ispickup, prompt }) => isshow || !ispickup || prompt);
  // "0" stands for a missing name.
  const hasKnownItems = savedItems.some(({ itemname }) => itemname !== '0' && items.has(`${itemname}`));
  if (!hasChangedSettings && !hasKnownItems) saveAsJson('AllItemList', Object.fromEntries(items));
}

/** Without its server configuration the client cannot go on. */
export const SERVER_CONFIG_PATH = 'json/serverconfig.txt';

/** All files that the start-up reads, in the order in which they are requested. They arrive in any order. */
export const configFiles = (targets: ConfigFileTargets): readonly ConfigFile[] => [
  jsonFile('data/json/test.json', (value) => targets.setNotice(value)),
  textFile('data/json/version.txt', (text) => {
    Config.version_config = splitLines(text);
  }),
  textFile(SERVER_CONFIG_PATH, (text) => {
    applyServerConfigText(text);
    targets.initConfig();
  }),
  textFile('data/json/unpackitem.txt', (text) => {
    Config.g_unpackList = readUnpackList(text);
  }),
  textFile('json/firstname.txt', (text) => {
    Config.firstName = splitLines(text);
  }),
  textFile('json/lastname.txt', (text) => saveAsJson('lastName', splitLines(text))),
  jsonFile('imageSetRule.json', (value) => {
    saveAsJson('g_atlasRule', value);
    clearImageSetCache(true);
  }),
  textFile('json/register.txt', (text) => {
    Config.g_register = splitLines(text);
  }),
  textFile('data/json/mapdesc.txt', (text) => saveAsJson('g_mapdesc', readMapLabels(text))),
  textFile('json/customFun.txt', (text) => {
    Config.g_customFun = splitLines(text);
  }),
  textFile('json/chargelist.txt', (text) => {
    Config.Charge_Value = text;
  }),
  // Each entry but the first begins with a line feed. Readers take the first entry that contains a skill's name.
  textFile('json/skilldesc.txt', (text) => {
    Config.skilldesclist = text.split('\r');
  }),
  textFile('data/json/itemdesc.txt', (text) => saveAsJson('g_ItemDesc', splitLines(text))),
  textFile('data/json/filteitemlist.txt', (text) => {
    // If a web page arrives in place of the file, the current list stays in use.
    if (text.trimStart().startsWith('<')) return;
    Config.g_itemFilter = readItemFilter(text);
    saveInitialItems(Config.g_itemFilter);
  }),
  textFile('data/json/filtemonsterlist.txt', (text) => saveAsJson('AllMonsterList', readMonsterFilter(text))),
  textFile('json/blendmode.txt', (text) => {
    Config.IsBlendFileName = splitLines(text);
  }),
  jsonFile('json/sound.json', (value) => saveAsJson('sound_json', value)),
  jsonFile('json/role.json', (value) => {
    Config.role_json = value;
  }),
  jsonFile('json/objectconfig.json', (value) => {
    if (!isRecord(value)) throw new TypeError('the frame table is no object');
    Config.obj_config = value as typeof Config.obj_config;
  }),
  jsonFile('json/skill.json', (value) => skillTable.onanalyzeJson(value)),
  binaryFile('json/DiySkill.tdm', (bytes) => customSkills.parseDiySkillFile(bytes)),
  // A file that does not hold a whole number of monsters is ignored.
  binaryFile('json/Monster.dat', (bytes) => {
    const count = bytes.length / TClientSmartMonster.size;
    if (Number.isInteger(count)) Config.g_diymonsterlist = TClientSmartMonster.readMany(bytes, count);
  }),
];
