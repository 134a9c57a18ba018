import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { type ConfigFileTargets, configFiles } from '../../../src/boot/config-files/config-files';
import { Config } from '../../../src/defs/config';
import { FILTER_COLUMN, itemCheck, setItemlist } from '../../../src/world/ground/item-filter';

let stored: Map<string, string>;
let targets: ConfigFileTargets;
beforeEach(() => {
  stored = new Map();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
  });
  targets = { setNotice: vi.fn(), initConfig: vi.fn() };
  Config.g_serverconfigtxt = {};
});
afterEach(() => vi.unstubAllGlobals());

const applyConfigFile = (path: string, value: unknown) => {
  const file = configFiles(targets).find((configFile) => configFile.path === path);
  if (!file) throw new Error(`${path} is not read`);
  file.apply(value);
};
const readStoredJson = (key: string): unknown => JSON.parse(stored.get(key) ?? 'null');

test('the server configuration is read from lines of the form "key=value"', () => {
  Config.g_serverconfigtxt = { port: '1', onPXOPlatform: 'kept' };
  const rows = ['gamelist=http://a/GameList?x=1&y=2', 'npcBubbleTip=1=2', '=x', 'no value', 'port=', 'login_mode=', ''];
  applyConfigFile('json/serverconfig.txt', [...rows, 'sLimitFormat=', 'useOldMap=1'].join('\r\n'));
  expect(Config.g_serverconfigtxt).toEqual({
    gamelist: 'http://a/GameList?x=1&y=2',
    npcBubbleTip: '1',
    onPXOPlatform: 'kept',
    port: '',
    sLimitFormat: '',
    useOldMap: '1',
  });
  expect([Config.S_LIMIT_FORMAT, Config.mapType, Config.cur_game_type]).toEqual(['', false, 0]);
  expect(targets.initConfig).toHaveBeenCalledOnce();
  applyConfigFile('json/serverconfig.txt', 'useOldMap=0\r\nlogin_mode=3x');
  expect([Config.mapType, Config.cur_game_type]).toEqual([true, 3]);
  applyConfigFile('json/serverconfig.txt', 'a=b\nuseOldMap=1');
  expect([Config.mapType, Config.g_serverconfigtxt['a']]).toEqual([true, 'b\nuseOldMap']);
  Config.cur_game_type = 0;
  Config.S_LIMIT_FORMAT = 'wav';
});

test('a new file replaces the stored monster filter, but not the stored item filter', () => {
  const always = { ispickup: true, special: true };
  applyConfigFile('data/json/filteitemlist.txt', '1 金阳露 1 0 0 01\r\n2 小红药\r\n');
  applyConfigFile('data/json/filteitemlist.txt', '9 其他 1 1 1 1');
  expect(readStoredJson('AllItemList')).toEqual({
    0: { itemtype: '0', itemname: '0', isshow: false, prompt: false, ...always },
    金阳露: { itemtype: '1', itemname: '金阳露', isshow: true, prompt: true, ...always },
    小红药: { itemtype: '2', itemname: '小红药', isshow: false, prompt: false, ...always },
  });
  applyConfigFile('data/json/filtemonsterlist.txt', '鹿 1\r\n鸡');
  applyConfigFile('data/json/filtemonsterlist.txt', '鹿 1');
  expect(readStoredJson('AllMonsterList')).toEqual([{ monsterName: '鹿', isExclude: true }]);
});

test.each([
  '<html>\r\n<head><title>502 Bad Gateway</title></head>\r\n</html>\r\n',
  '<!doctype html>\n<p>See you soon</p>',
  '502 Bad Gateway',
  '{"code": 502}',
  '',
])('a wrong file in place of the item filter does no lasting harm: %j', (page) => {
  const [path, list] = ['data/json/filteitemlist.txt', '药品类 金阳露 0 0 0 0'];
  for (const text of [page, list]) applyConfigFile(path, text);
  expect(readStoredJson('AllItemList')).toMatchObject({ 金阳露: { itemtype: '药品类', ispickup: true } });
  // The player has chosen not to pick this item up.
  const chosen = stored.get('AllItemList')?.replace('"ispickup":true', '"ispickup":false') ?? '';
  stored.set('AllItemList', chosen);
  for (const text of [page, list]) applyConfigFile(path, text);
  expect(stored.get('AllItemList')).toBe(chosen);
});

test('a web page in place of the item filter does not replace a stored filter that the player has not changed', () => {
  for (const text of ['药品类 金阳露 0 0 0 0', '<!doctype html>\n<p>See you soon</p>'])
    applyConfigFile('data/json/filteitemlist.txt', text);
  expect(readStoredJson('AllItemList')).toMatchObject({ 金阳露: { ispickup: true } });
});

test('new items get the default pick-up setting, while the choices of the player stay', () => {
  const path = 'data/json/filteitemlist.txt';
  applyConfigFile(path, '药品类 金阳露 0 0 0 0');
  stored.set('AllItemList', stored.get('AllItemList')?.replace('"ispickup":true', '"ispickup":false') ?? '');
  applyConfigFile(path, '药品类 金阳露 0 0 0 0\r\n药品类 新药 0 0 0 0');
  setItemlist();
  expect(['金阳露', '新药'].map((name) => itemCheck(name, FILTER_COLUMN.ispickup))).toEqual([false, true]);
});

test('files with one entry per line are read', () => {
  applyConfigFile('data/json/unpackitem.txt', ';药:x\r\n\r\n金阳露:金阳露包|大包:y\r\nno rule\r\n金阳露:新包');
  expect([...Config.g_unpackList]).toEqual([['金阳露', '新包']]);
  applyConfigFile('data/json/mapdesc.txt', ';a,b\r\n青石,1,2,药店,250,0\r\n\r\nno row');
  expect(readStoredJson('g_mapdesc')).toEqual([['青石', '1', '2', '药店', '250', '0']]);
  applyConfigFile('json/skilldesc.txt', '飞焰术\r\n治愈术');
  expect(Config.skilldesclist).toEqual(['飞焰术', '\n治愈术']);
  applyConfigFile('json/lastname.txt', '张\r\n');
  expect(readStoredJson('lastName')).toEqual(['张', '']);
});

test('each configuration file of text or bytes refuses content of another type', () => {
  const files = configFiles(targets);
  expect(new Set(files.map(({ path }) => path)).size).toBe(22);
  applyConfigFile('json/Monster.dat', Uint8Array.of(7, ...Array(1003).fill(0)));
  applyConfigFile('json/Monster.dat', new Uint8Array(503));
  expect(Config.g_diymonsterlist.map(({ MonAppr }) => MonAppr)).toEqual([7, 0]);
  const refused = files.filter(({ path, apply }) => {
    try {
      if (!path.endsWith('.json')) apply({});
      return false;
    } catch {
      return true;
    }
  });
  expect(refused).toHaveLength(files.filter(({ path }) => !path.endsWith('.json')).length);
});
