import { beforeEach, expect, test } from 'vitest';
import { serverPacket } from '../../../sandbox/server-packet';
import { Config } from '../../../src/defs/config';
import { U_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import type { GlobalCfglist } from '../../../src/defs/state/assistant-settings';
import type { HeroActor } from '../../../src/defs/state/slots';
import { bagHandlers } from '../../../src/items/net/bag-handlers';
import { Message } from '../../../src/net/message';
import { toParamAndTag } from '../../../src/net/words';
import { GameConfig } from '../../../src/play/auto/game-config';
import { useBagItem } from '../../../src/play/auto/potions';
import { autoChangeFu, autoChangePoison } from '../../../src/play/auto/supplies';
import { stage } from '../stage';
import { deliver, OWN_ID, requireActor, showActor } from '../world/living';
import { createPlayer, takeRequests, useMapPlayer } from './walker';

useMapPlayer();

const createItem = (MakeIndex: number, Name: string, s: Partial<TClientItem['s']> = {}) =>
  ({ MakeIndex, Dura: 1, DuraMax: 1, s: { StdMode: 0, AC: 0, MAC: 0, Name, DBName: Name, ...s } }) as TClientItem;
const lifePotion = createItem(1, '金创药', { AC: 30 });
const manaPotion = createItem(2, '魔法药', { MAC: 30 });
const doublePotion = createItem(3, '太阳水', { AC: 30, MAC: 30 });

let testCount = 0;

beforeEach(() => {
  // An hour has passed since the previous test, so that nobody waits to drink again.
  stage.clock.advance(++testCount * 3_600_000);
  Config.CanUserItem = true;
  Config.g_unpackList = new Map();
  Config.g_BagItemsList = [doublePotion, lifePotion, manaPotion];
});

function takePotionRequests(options: GlobalCfglist, health: object) {
  const own = createPlayer();
  Object.assign(own.m_Abil, { HP: 100, MaxHP: 100, MP: 100, MaxMP: 100 }, health);
  Object.assign(Config.GlobalCfglist, options);
  stage.canvas.addComponent(GameConfig);
  stage.run(1.4);
  return takeRequests().filter((one) => one.startsWith('EAT'));
}

test.each<[string, GlobalCfglist, object, string[]]>([
  [
    'the assistant drinks one potion when health is below the threshold',
    { autohp: true, hppercentagetext: 50 },
    { HP: 49 },
    ['EAT 1'],
  ],
  [
    'the assistant drinks no potion when health is exactly at the threshold',
    { autohp: true, hppercentagetext: 50 },
    { HP: 50 },
    [],
  ],
  [
    'the assistant drinks a mana potion when mana is below its own threshold',
    { automp: true, mppercentagetext: 50 },
    { MP: 9 },
    ['EAT 2'],
  ],
  [
    'the assistant drinks an instant potion first and then waits for the answer',
    { autohp: true, hppercentagetext: 50, autohp_mp: true, hppercentagetext1: 50, hpS_img: '太阳水' },
    { HP: 9 },
    ['EAT 3'],
  ],
  [
    'the assistant drinks the potion that the player has chosen',
    { autohp: true, hppercentagetext: 50, hpN_img: '魔法药' },
    { HP: 9 },
    ['EAT 2'],
  ],
])('%s', (_case, options, health, expected) => {
  expect(takePotionRequests(options, health)).toEqual(expected);
});

test.each([
  ['drinks nothing when both are full', 3e9, 3e9, []],
  ['drinks a health potion when health is low', 1e9, 3e9, ['EAT 1']],
  ['drinks a mana potion when mana is low', 3e9, 1e9, ['EAT 2']],
])('with health and mana in the billions, the assistant %s', (_case, HP, mp, expected) => {
  createPlayer();
  const [MaxHP, MaxMP] = [3e9, 3e9];
  deliver(serverPacket('ABILITY', { body: { HP, MaxHP, MP: 1, MaxMP } }));
  deliver(serverPacket('HEALTHSPELLCHANGED', { record: OWN_ID, ...toParamAndTag(mp), body: { HP, MaxHP } }));
  Object.assign(Config.GlobalCfglist, { autohp: true, hppercentagetext: 50, automp: true, mppercentagetext: 50 });
  stage.canvas.addComponent(GameConfig);
  stage.run(3);
  expect(takeRequests().filter((one) => one.startsWith('EAT'))).toEqual(expected);
});

test('a refused potion returns to the bag even while another item is being put on', () => {
  Config.GlobalCfglist = { d_autoskill_3: true, d_autoskill_1: '互换' };
  Config.g_BagItemsList = [lifePotion, createItem(8, '灰色药粉(小)'), createItem(9, '黄色药粉(小)')];
  expect(useBagItem('金创药', 'AC')).toBe(true);
  autoChangePoison();
  expect([takeRequests(), Config.g_BagItemsList.map((one) => one?.MakeIndex)]).toEqual([
    ['EAT 1', 'TAKEONITEM 8'],
    [undefined, undefined, 9],
  ]);
  bagHandlers[SM.EAT_FAIL]?.(new Message(SM.EAT_FAIL, 1, 0, 0, 0));
  expect(Config.g_BagItemsList).toContain(lifePotion);
  expect(Config.g_itemRequests.map(({ ident }) => ident)).toEqual([CM.TAKEONITEM]);
});

test('an available potion is drunk before a new pack of another kind is opened', () => {
  // The last potion was long ago.
  stage.clock.advance(60_000);
  Config.g_unpackList = new Map([['疗伤药', '疗伤药包']]);
  Config.g_BagItemsList = [createItem(7, '疗伤药包', { StdMode: 31 }), lifePotion];
  const options = { autohp_mp: true, hppercentagetext1: 50, hpS_img: '疗伤药', autohp: true, hppercentagetext: 50 };
  expect(takePotionRequests(options, { HP: 9 })).toEqual([`EAT ${lifePotion.MakeIndex}`]);
});

test('a pack is opened when the chosen potion is used up', () => {
  Config.g_unpackList = new Map([['疗伤药', '疗伤药包']]);
  Config.g_BagItemsList = [createItem(7, '疗伤药包', { StdMode: 31 })];
  expect(takePotionRequests({ autohp: true, hppercentagetext: 50, hpN_img: '疗伤药' }, { HP: 9 })).toEqual(['EAT 7']);
});

test('the next potion of the same kind is drunk only after the chosen interval', () => {
  const health = { HP: 9 };
  Config.g_BagItemsList = [lifePotion, createItem(4, '金创药', { AC: 30 })];
  expect(takePotionRequests({ autohp: true, hppercentagetext: 50, hptimetext: 5 }, health)).toEqual(['EAT 1']);
  bagHandlers[SM.EAT_OK]?.(new Message(SM.EAT_OK, 1, 0, 0, 0));
  stage.run(3);
  expect(takeRequests()).toEqual([]);
  stage.run(3);
  expect(takeRequests()).toEqual(['EAT 4']);
});

test.each<[string, GlobalCfglist, object, string[], number[]]>([
  ['drinks from his own bag', { autohpH: true, hppercentagetextH: 50 }, { HP: 9 }, ['HEROEAT 11'], [12, 6]],
  [
    'drinks an instant potion when his mana is low',
    { autohp_mp2H: true, hppercentagetext2H: 50 },
    { MP: 9 },
    ['HEROEAT 12'],
    [11, 6],
  ],
  [
    'drinks the chosen instant potion when his health is low',
    { autohp_mpH: true, hppercentagetext1H: 50, hpS_imgH: '太阳水' },
    { HP: 9 },
    ['HEROEAT 12'],
    [11, 6],
  ],
  [
    'drinks a potion for health and mana if the player has switched these on for himself',
    { autohpH: true, hppercentagetextH: 50, hpN_imgH: '太阳水', autohp_mp: true },
    { HP: 9 },
    ['HEROEAT 12'],
    [11, 6],
  ],
  [
    'keeps an item that can be used several times',
    { autohpH: true, hppercentagetextH: 50, hpN_imgH: '聚灵珠' },
    { HP: 9 },
    ['HEROEAT 6'],
    [11, 12, 6],
  ],
  ['who is dead drinks nothing', { autohpH: true, hppercentagetextH: 50 }, { HP: 0 }, [], [11, 12, 6]],
])('a hero %s', (_case, options, health, expected, left) => {
  createPlayer();
  Config.g_myHero = { id: 5, m_Abil: { HP: 100, MaxHP: 100, MP: 100, MaxMP: 100, ...health } } as HeroActor;
  Config.g_HeroBagItemsList = [
    createItem(11, '金创药', { AC: 30 }),
    createItem(12, '太阳水', { AC: 30, MAC: 30 }),
    createItem(6, '聚灵珠', { StdMode: 211 }),
  ];
  Object.assign(Config.GlobalCfglist, { hptimetextH: 5, mptimetextH: 5 }, options);
  stage.canvas.addComponent(GameConfig);
  stage.run(1.4);
  expect(takeRequests()).toEqual(expected);
  expect(Config.g_HeroBagItemsList.flatMap((one) => one?.MakeIndex ?? [])).toEqual(left);
});

const createEscapeItems = (first: number) => [
  createItem(first, '回城卷', { StdMode: 3 }),
  createItem(first + 1, '随机传送石', { StdMode: 211 }),
];
const escapeSettings = {
  autotp: true,
  tppercentagetext: 50,
  tptimetext: 20,
  tp_img: '回城卷',
  autotp1: true,
  tppercentagetext1: 20,
  tptimetext1: 20,
  tp1_img: '随机传送石',
  autotpH: true,
  tppercentagetextH: 50,
  tptimetextH: 20,
};

const HERO_ID = 5;

test.each<[string, who: number, from: [number, number], to: [number, number], string[], number[]]>([
  [
    'the player uses his escape scroll when his health falls to the threshold',
    OWN_ID,
    [60, 60],
    [50, 60],
    ['EAT 7'],
    [8],
  ],
  [
    'the player does not escape when he is healed but still below the threshold',
    OWN_ID,
    [20, 60],
    [30, 60],
    [],
    [7, 8],
  ],
  [
    'the player escapes with a reusable stone when his mana falls to the threshold',
    OWN_ID,
    [90, 60],
    [90, 20],
    ['EAT 8'],
    [7, 8],
  ],
  ['the player does not escape while his mana is above the threshold', OWN_ID, [90, 60], [90, 40], [], [7, 8]],
  [
    'the hero is called back when his health falls to the threshold',
    HERO_ID,
    [60, 60],
    [50, 60],
    ['CONFIG 1', 'HEROLOGON 0'],
    [7, 8],
  ],
])('%s', (_case, id, [HP, MP], [hp, mp], expected, left) => {
  createPlayer();
  const { m_Abil } = id === OWN_ID ? requireActor(OWN_ID) : showActor({ id, hum: {} });
  Object.assign(m_Abil, { HP, MP, MaxHP: 100, MaxMP: 100 });
  Config.g_myHero = { id: HERO_ID, m_Abil } as HeroActor;
  Config.g_BagItemsList = createEscapeItems(7);
  Object.assign(Config.GlobalCfglist, escapeSettings);
  stage.canvas.addComponent(GameConfig);
  const strike = () => {
    deliver(serverPacket('HEALTHSPELLCHANGED', { record: id, ...toParamAndTag(mp), body: { HP: hp, MaxHP: 100 } }));
    return takeRequests();
  };
  expect(strike()).toEqual(expected);
  expect(Config.g_BagItemsList.flatMap((one) => one?.MakeIndex ?? [])).toEqual(left);
  // The next escape has to wait.
  Config.CanUserItem = true;
  Config.g_BagItemsList = createEscapeItems(17);
  Object.assign(m_Abil, { HP, MP });
  expect(strike()).toEqual([]);
});

test.each([
  ['the player escapes when he is hit', { MP: 5, MaxMP: 100 }, ['EAT 8']],
  ['a hit does not lead to it before the server has sent the mana', {}, []],
])('with only the escape for low mana switched on, %s', (_case, mana, requests) => {
  Object.assign(createPlayer().m_Abil, { HP: 100, MaxHP: 100, ...mana });
  Config.g_BagItemsList = createEscapeItems(7);
  Object.assign(Config.GlobalCfglist, { ...escapeSettings, autotp: false });
  stage.canvas.addComponent(GameConfig);
  deliver(serverPacket('STRUCK', { record: OWN_ID, ...toParamAndTag(10), body: { HP: 90, MaxHP: 100 } }));
  expect(takeRequests()).toEqual(requests);
});

test('the player still drinks potions after a message without health values', () => {
  Object.assign(createPlayer().m_Abil, { HP: 9, MaxHP: 100 });
  Object.assign(Config.GlobalCfglist, { autohp: true, hppercentagetext: 50 });
  deliver(serverPacket('HEALTHSPELLCHANGED', { record: OWN_ID, body: { HP: 0, MaxHP: 0 } }));
  stage.canvas.addComponent(GameConfig);
  stage.run(1.4);
  expect(takeRequests()).toEqual(['EAT 1']);
});

test('an amulet is put on only when none is worn', () => {
  createPlayer();
  Config.GlobalCfglist.d_autoskill_3 = true;
  Config.g_BagItemsList = [createItem(8, '护身符(小)'), createItem(9, '护身符(小)')];
  autoChangeFu();
  Config.g_UserItemList[U_Type.BUJUK] = createItem(8, '护身符(小)');
  autoChangeFu();
  expect(takeRequests()).toEqual(['TAKEONITEM 8']);
});
