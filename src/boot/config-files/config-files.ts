import { Config } from '../../defs/config';
import { TClientSmartMonster } from '../../defs/records/smart-monster';
import { storage } from '../../engine/device/storage';
import { isRecord } from '../../engine/json';
import { forgetImageSets } from '../../res/animation/image-sets';
import { readSavedEntries } from '../../res/loading/save-data';
import { customSkills } from '../../res/rules/custom-skills';
import { skillTable } from '../../res/rules/skill-table';
import { lines, readItemFilter, readMapLabels, readMonsterFilter, readUnpackList } from './lines';
import { applyServerConfigText } from './server-config-text';

/** Receives the files that are stored neither in `Config` nor on the device. */
export interface ConfigFileTargets {
  /** The notice of the login view. */
  notice(value: unknown): void;
  /** The server configuration is in place: the server list can be asked for. */
  initConfig(): void;
}

export interface ConfigFile {
  path: string;
  /** Takes the loaded value over; throws when it is not what the file should hold. */
  apply(value: unknown): void;
}

const text = (path: string, apply: (text: string) => void): ConfigFile => ({
  path,
  apply(value) {
    if (typeof value !== 'string') throw new TypeError(`${path} is no text`);
    apply(value);
  },
});

const json = (path: string, apply: (value: unknown) => void): ConfigFile => ({ path, apply });

const bytes = (path: string, apply: (bytes: Uint8Array) => void): ConfigFile => ({
  path,
  apply(value) {
    if (value instanceof ArrayBuffer) apply(new Uint8Array(value));
    else if (value instanceof Uint8Array) apply(value);
    else throw new TypeError(`${path} holds no bytes`);
  },
});

const store = (key: string, value: unknown) => storage.set(key, JSON.stringify(value));

/**
 * Stores the list of items only if the device has none yet, since the player may have changed his. A stored list that
 * came from an error page is replaced: all its settings are the defaults, and none of its items is in the new list.
 */
function keepItemList(items: ReadonlyMap<string, unknown>) {
  const kept = readSavedEntries('AllItemList');
  const hasOwnSettings = kept.some(({ isshow, ispickup, prompt }) => isshow || !ispickup || prompt);
  const hasKnownItems = kept.some(({ itemname }) => itemname !== '0' && items.has(`${itemname}`));
  if (!hasOwnSettings && !hasKnownItems) store('AllItemList', Object.fromEntries(items));
}

/** Without its server configuration the client cannot go on. */
export const SERVER_CONFIG_PATH = 'json/serverconfig.txt';

/** All files that the start-up reads, in the order in which they are requested. They arrive in any order. */
export const configFiles = (targets: ConfigFileTargets): readonly ConfigFile[] => [
  json('data/json/test.json', (value) => targets.notice(value)),
  text('data/json/version.txt', (all) => {
    Config.version_config = lines(all);
  }),
  text(SERVER_CONFIG_PATH, (all) => {
    applyServerConfigText(all);
    targets.initConfig();
  }),
  text('data/json/unpackitem.txt', (all) => {
    Config.g_unpackList = readUnpackList(all);
  }),
  text('json/firstname.txt', (all) => {
    Config.firstName = lines(all);
  }),
  text('json/lastname.txt', (all) => store('lastName', lines(all))),
  json('imageSetRule.json', (value) => {
    store('g_atlasRule', value);
    forgetImageSets(true);
  }),
  text('json/register.txt', (all) => {
    Config.g_register = lines(all);
  }),
  text('data/json/mapdesc.txt', (all) => store('g_mapdesc', readMapLabels(all))),
  text('json/customFun.txt', (all) => {
    Config.g_customFun = lines(all);
  }),
  text('json/chargelist.txt', (all) => {
    Config.Charge_Value = all;
  }),
  // Each entry but the first begins with a line feed. Readers take the first entry that contains a skill's name.
  text('json/skilldesc.txt', (all) => {
    Config.skilldesclist = all.split('\r');
  }),
  text('data/json/itemdesc.txt', (all) => store('g_ItemDesc', lines(all))),
  text('data/json/filteitemlist.txt', (all) => {
    // If a web page arrives in place of the file, the current list stays in use.
    if (all.trimStart().startsWith('<')) return;
    Config.g_itemFilter = readItemFilter(all);
    keepItemList(Config.g_itemFilter);
  }),
  text('data/json/filtemonsterlist.txt', (all) => store('AllMonsterList', readMonsterFilter(all))),
  text('json/blendmode.txt', (all) => {
    Config.IsBlendFileName = lines(all);
  }),
  json('json/sound.json', (value) => store('sound_json', value)),
  json('json/role.json', (value) => {
    Config.role_json = value;
  }),
  json('json/objectconfig.json', (value) => {
    if (!isRecord(value)) throw new TypeError('the frame table is no object');
    Config.obj_config = value as typeof Config.obj_config;
  }),
  json('json/skill.json', (value) => skillTable.onanalyzeJson(value)),
  bytes('json/DiySkill.tdm', (all) => customSkills.parseDiySkillFile(all)),
  // A file that does not hold a whole number of monsters is ignored.
  bytes('json/Monster.dat', (all) => {
    const count = all.length / TClientSmartMonster.size;
    if (Number.isInteger(count)) Config.g_diymonsterlist = TClientSmartMonster.readMany(all, count);
  }),
];
