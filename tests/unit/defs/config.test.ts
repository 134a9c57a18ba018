import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { rgbCode } from '../../../src/defs/palette';
import { TClientItem } from '../../../src/defs/records/item';

const item = TClientItem.read(new Uint8Array(1160));

beforeEach(() => Config.resetConfig());

test('leaving the game world clears the data of the character, but keeps login and settings', () => {
  Object.assign(Config, { playerID: 5, g_relogname: 'abc', g_relogpsw: '123', GAME_IP: 'host', g_canLogin: false });
  Config.GlobalCfglist.autohp = true;
  Config.g_serverconfigtxt.gamelist = 'x';
  Config.g_server_area = { port: 7000 };
  Config.g_BagItemsList[0] = item;
  Config.g_GameGoldNum.value = 8;
  Config.g_rolemovespeed = 3;
  Config.g_MoveItems.Items = item;
  Config.Actionlock = false;
  Config.ShopItemList[0]?.push({} as never);
  const scores = {} as typeof Config.g_ItemScoreRecord;
  Config.g_ItemScoreRecord = scores;
  Config.resetConfig();

  expect(Config.g_ItemScoreRecord).toBe(scores);
  expect(Config).toMatchObject({
    playerID: 5,
    g_relogname: 'abc',
    g_relogpsw: '123',
    GAME_IP: 'host',
    g_canLogin: false,
  });
  expect(Config.GlobalCfglist.autohp).toBe(true);
  expect(Config.g_serverconfigtxt.gamelist).toBe('x');
  expect(Config.g_server_area.port).toBe(7000);

  expect(Config.g_BagItemsList).toEqual(Array(46).fill(null));
  expect(Config).toMatchObject({ g_rolemovespeed: 10, Actionlock: true, g_MoveItems: { Items: null, Index: -1 } });
  expect(Config.g_GameGoldNum).toEqual({ key: '', value: 0 });
  expect(Config.ShopItemList).toEqual([[], [], [], [], []]);
});

test('the character selection starts with empty lists, and keeps the answer of the login gate', () => {
  Config.MsgFromLogin = ['x', '7100', 'code', 'abc'];
  Config.g_UserItemList[52] = item;
  Config.g_MyShopList.length = 0;
  Config.init();
  expect(Config.MsgFromLogin[2]).toBe('code');
  expect([Config.g_UserItemList[52], Config.g_UserItemList.length, Config.g_MyShopList.length]).toEqual([null, 53, 20]);
});

test.each([
  [249, '#ff0000'],
  ['252', '#0000ff'],
  [196, '#424a00'],
  [256, '#ffffff'],
  [-1, '#ffffff'],
  [null, '#ffffff'],
  ['red', '#000000'],
])('the palette colour of %s is %s', (index, colour) => {
  expect(rgbCode.Get2RGB(index)).toBe(colour);
});

test('colours written as blue, green, red become red, green, blue', () => {
  expect([rgbCode.Get3RGB('0011ff'), rgbCode.Get3RGB('abc')]).toEqual(['ff1100', 'bca']);
});
