import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { applyGameConfig, getAuxiliaryShowData } from '../../../src/boot/server-config';
import { sendHttp } from '../../../src/boot/server-data';
import {
  addGameListParam,
  compareServerToLast,
  groupServerListWEB,
  initialZoneIndex,
  readPanelChoice,
  readRememberedServer,
  rememberedServerName,
  rememberServer,
  rememberServerChoice,
  rememberZone,
  serverListError,
  whiteListCheck,
} from '../../../src/boot/server-list';
import { Config } from '../../../src/defs/config';

let stored: Map<string, string>;
beforeEach(() => {
  stored = new Map();
  vi.stubGlobal('localStorage', {
    getItem: (key: string) => stored.get(key) ?? null,
    setItem: (key: string, value: string) => stored.set(key, value),
    removeItem: (key: string) => stored.delete(key),
  });
  vi.stubGlobal('sessionStorage', { getItem: () => null, setItem: () => {} });
  Config.g_serverconfigtxt = { gamelist: 'http://a/web/GameList?GameList=1' };
});
afterEach(() => vi.unstubAllGlobals());

const makeServer = (id: number | string, groupName = '', details = {}) => ({
  id,
  serverName: `S${id}`,
  groupName,
  ...details,
});

test('servers are grouped by zone, and zones with a number as name come first', () => {
  const zones = groupServerListWEB(['', 'B', '2', 'A', '1', 'B', '__proto__'].map((zone, id) => makeServer(id, zone)));
  expect(zones.map((zone) => zone.group_name)).toEqual(['1', '2', '默认分区', 'B', 'A', '__proto__']);
  expect(zones[3]?.group_list.map(({ id }) => id)).toEqual([1, 5]);
  expect(initialZoneIndex(zones)).toBe(2);
  rememberZone(4);
  expect(initialZoneIndex(zones)).toBe(4);
  rememberZone(40);
  expect(initialZoneIndex(zones)).toBe(2);
  expect(initialZoneIndex(zones.slice(3))).toBe(0);
});

test('the remembered server is kept with its current address while it is in the server list', () => {
  const list = [makeServer(7, '', { currencyInfos: [{ curId: 5 }], gameId: 70 }), makeServer(8)];
  Config.g_ServerList = list;
  stored.set('username', 'ann');
  rememberServer({ serverName: 'S8', serverId: '8', url: 'http://old' });
  expect(compareServerToLast(list)).toBe(true);
  expect([readRememberedServer()?.url, rememberedServerName(), stored.get('username')]).toEqual([
    'http://a/web/GameConfig?gameId=8',
    'S8',
    'ann',
  ]);

  rememberServer({ serverName: 'renamed', serverId: 8, url: 'http://old' });
  expect([compareServerToLast(list), rememberedServerName()]).toEqual([true, undefined]);

  rememberServer({ serverName: 'S9', serverId: 9, url: 'http://old' });
  expect(compareServerToLast(list)).toBe(true);
  expect(readRememberedServer()).toEqual({ serverName: 'S7', serverId: 7, url: 'http://a/web/GameConfig?gameId=7' });
  expect([Config.g_selectProductId, Config.g_selectServerId, stored.get('username')]).toEqual([5, 70, undefined]);

  stored.set('loginUrl', 'broken');
  expect([compareServerToLast([]), compareServerToLast(list)]).toEqual([false, true]);
});

test('a server chosen in the panel is remembered', () => {
  expect(rememberServerChoice(makeServer(8, 'B'), 3, 1)).toBe('http://a/web/GameConfig?gameId=8');
  expect(readPanelChoice()).toEqual({
    lastserver_name: 'S8',
    lastserver_idx: 3,
    lastgroup_idx: 1,
    diff_server_id: 8,
    diff_server_name: 'S8',
    selectProductId: null,
    serverId: 8,
  });
  expect(Config.g_selectServerId).toBe(8);
});

test.each([
  [{}, undefined],
  [{ returnCode: 0 }, undefined],
  [{ returnCode: 200, errorMessage: 'x' }, undefined],
  [{ returnCode: 500 }, '服务器维护中，请稍后再试'],
  [{ returnCode: 1, errorMessage: '满' }, '满'],
])('the server list answer %o gives the notice %s', (answer, text) => {
  expect(serverListError(answer)).toBe(text);
});

test('answers of the web service are never taken from the cache', async () => {
  const fetch = vi.fn(async () => new Response('{}'));
  vi.stubGlobal('fetch', fetch);
  await sendHttp('http://a/GameList');
  expect(fetch).toHaveBeenCalledWith('http://a/GameList', expect.objectContaining({ cache: 'no-store' }));
});

test('the request for the server list gets only the configured parameters of the page address', () => {
  // Browsers have it only since 2023.
  vi.spyOn(URLSearchParams.prototype, 'size', 'get').mockReturnValue(undefined as never);
  const page = '?channel=a%26b&token=secret&x=2';
  expect(addGameListParam('http://a?x=1', page)).toBe('http://a?x=1');
  Config.g_serverconfigtxt['gamelistParam'] = 'channel,x,none';
  expect(addGameListParam('http://a?x=1', page)).toBe('http://a?x=1&channel=a%26b');
  expect(addGameListParam('http://a', page)).toBe('http://a?channel=a%26b&x=2');
});

test.each<[string | undefined, string | undefined, string, string, boolean]>([
  [undefined, 'ann', 'carl', 'S1', true],
  ['1', 'ann', 'carl', 'S1', true],
  ['0', 'ann,bob', 'bob', 'S1', true],
  ['0', 'ann,bob', 'carl', 'S1', false],
  ['0', undefined, 'ann', 'S1', false],
  ['0', undefined, '', 'S1', true],
  ['S1,S2', 'ann,bob', 'ann', 'S1', true],
  ['S1,S2', 'ann,bob', 'carl', 'S1', false],
  ['S1,S2', 'ann,bob', 'carl', 'S3', true],
  ['S1,S2', '', 'carl', 'S1', true],
])(
  'with server states %s and listed accounts %s, account %s may enter server %s: %s',
  (AllserverStates, AccountSettings, account, name, expected) => {
    Config.g_serverconfigtxt = {
      ...(AllserverStates && { AllserverStates }),
      ...(AccountSettings && { AccountSettings }),
    };
    whiteListCheck(account, name);
    expect(Config.g_canLogin).toBe(expected);
  },
);

test('the server configuration switches features and custom buttons on and off', () => {
  const acty = { customA: 1, x: 0, customB: 0, y: '1', z: 5 };
  expect(getAuxiliaryShowData({ acty, fun: { a: true } })).toEqual([0, 1, 1]);
  expect(Config.g_otherBtn).toEqual([1, 0]);
});

test('the configuration of a server replaces all values of the previous server', () => {
  Config.g_ServerList = [
    makeServer('7', '', { serverAddr: 'first', selfId: 1 }),
    makeServer(7, '', { serverAddr: 'second', selfId: 2 }),
    makeServer(8, '', { selfId: 3 }),
  ];
  applyGameConfig({ id: 8, port: 1 }, 'http://b');
  const buttons = [
    { open: 0, name: 'hidden' },
    { open: 1, name: '回收', cmd: '@a', x: 3 },
  ];
  const activity = { helmet: 1, speed: 12, h5FontMarginSize: 2, appFontMarginSize: 9 };
  const config = { id: 7, serverName: '一区', port: '7000', passWord: 'key', funActivity: activity };
  applyGameConfig({ ...config, h5DIYButtons: buttons, h5DIYGolds: [{ open: 0, id: 4 }] }, 'http://c');
  expect(Config.g_customBtn.map(({ sName, sCmd, nX }) => [sName, sCmd, nX])).toEqual([['回收', '@a', 3]]);
  expect(Config.g_gameGold.map(({ boOpen, nIdx }) => [boOpen, nIdx])).toEqual([[0, 4]]);
  expect([Config.GAME_IP, Config.GAME_PORT, Config.port_key, Config.sectionInfo]).toEqual(['second', 7000, 'key', 2]);
  expect([Config.ItemHeard, Config.g_rolemovespeed, Config.g_strokewidth]).toEqual([true, 12, 2]);
  expect(readRememberedServer()).toEqual({ serverName: '一区', serverId: 7, url: 'http://c' });

  applyGameConfig({ id: 99, port: 1 }, 'http://d');
  expect([Config.GAME_IP, Config.port_key, Config.g_customBtn, Config.g_eventBtn]).toEqual(['', '', [], []]);
  expect([Config.ItemHeard, Config.g_rolemovespeed, Config.g_strokewidth]).toEqual([false, 10, 0]);
});

test('null entries in the lists of a server configuration are skipped', () => {
  const holes = JSON.parse('{"id":7,"funActivity":{"acty":null},"h5DIYGolds":[null],"h5NEWButtons":[null,{"dsp":1}]}');
  applyGameConfig({ ...holes, h5DIYButtons: { a: null, b: { name: '回收' } } }, 'http://c');
  expect([Config.g_customBtn.map(({ sName }) => sName), Config.g_gameGold]).toEqual([['回收'], []]);
  expect(Config.g_GameConfigWEB?.h5NEWButtons).toEqual([{ dsp: 1 }]);
});
