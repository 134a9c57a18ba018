import { beforeEach, expect, test } from 'vitest';
import { tell } from '../../../sandbox/tell';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import type { GlobalCfglist } from '../../../src/defs/state/assistant-settings';
import { bagHandlers } from '../../../src/items/net/bag-handlers';
import { Message } from '../../../src/net/message';
import { longInParamTag } from '../../../src/net/words';
import { GameConfig } from '../../../src/play/auto/game-config';
import { useBagItem } from '../../../src/play/auto/potions';
import { autoChangePoison } from '../../../src/play/auto/supplies';
import { stage } from '../stage';
import { tell as hear, OWN } from '../world/living';
import { asked, useWalker, walker } from './walker';

useWalker();

const item = (MakeIndex: number, Name: string, s: Partial<TClientItem['s']> = {}) =>
  ({ MakeIndex, Dura: 1, DuraMax: 1, s: { StdMode: 0, AC: 0, MAC: 0, Name, DBName: Name, ...s } }) as TClientItem;
const red = item(1, '金创药', { AC: 30 });
const blue = item(2, '魔法药', { MAC: 30 });
const sun = item(3, '太阳水', { AC: 30, MAC: 30 });

beforeEach(() => {
  Config.CanUserItem = true;
  Config.g_unpackList = new Map();
  Config.g_BagItemsList = [sun, red, blue];
});

function play(options: GlobalCfglist, health: object) {
  const own = walker();
  Object.assign(own.m_Abil, { HP: 100, MaxHP: 100, MP: 100, MaxMP: 100 }, health);
  Object.assign(Config.GlobalCfglist, options);
  stage.canvas.add(GameConfig);
  stage.run(1.4);
  return asked().filter((one) => one.startsWith('EAT'));
}

test.each<[string, GlobalCfglist, object, string[]]>([
  ['below the threshold one potion is drunk', { autohp: true, hppercentagetext: 50 }, { HP: 49 }, ['EAT 1']],
  ['at the threshold none is', { autohp: true, hppercentagetext: 50 }, { HP: 50 }, []],
  ['mana has its own', { automp: true, mppercentagetext: 50 }, { MP: 9 }, ['EAT 2']],
  [
    'instant potions come first, and then everything waits for the answer',
    { autohp: true, hppercentagetext: 50, autohp_mp: true, hppercentagetext1: 50, hpS_img: '太阳水' },
    { HP: 9 },
    ['EAT 3'],
  ],
  ['the chosen one is drunk', { autohp: true, hppercentagetext: 50, hpN_img: '魔法药' }, { HP: 9 }, ['EAT 2']],
])('%s', (_case, options, health, expected) => {
  expect(play(options, health)).toEqual(expected);
});

test.each([
  ['full', 3e9, 3e9, []],
  ['low in life', 1e9, 3e9, ['EAT 1']],
  ['low in magic', 3e9, 1e9, ['EAT 2']],
])('who has thousands of millions drinks as others do: %s', (_case, HP, mp, expected) => {
  walker();
  const [MaxHP, MaxMP] = [3e9, 3e9];
  hear(tell('ABILITY', { body: { HP, MaxHP, MP: 1, MaxMP } }));
  hear(tell('HEALTHSPELLCHANGED', { record: OWN, ...longInParamTag(mp), body: { HP, MaxHP } }));
  Object.assign(Config.GlobalCfglist, { autohp: true, hppercentagetext: 50, automp: true, mppercentagetext: 50 });
  stage.canvas.add(GameConfig);
  stage.run(3);
  expect(asked().filter((one) => one.startsWith('EAT'))).toEqual(expected);
});

test('a refused potion comes back, also when another item was asked for meanwhile', () => {
  Config.GlobalCfglist = { d_autoskill_3: true, d_autoskill_1: '互换' };
  Config.g_BagItemsList = [red, item(8, '灰色药粉(小)'), item(9, '黄色药粉(小)')];
  expect(useBagItem('金创药', 'AC')).toBe(true);
  autoChangePoison();
  expect([asked(), Config.g_BagItemsList.map((one) => one?.MakeIndex)]).toEqual([
    ['EAT 1', 'TAKEONITEM 8'],
    [undefined, undefined, 9],
  ]);
  bagHandlers[SM.EAT_FAIL]?.(new Message(SM.EAT_FAIL, 1, 0, 0, 0));
  expect(Config.g_BagItemsList).toContain(red);
  expect(Config.g_itemRequests.map(({ ident }) => ident)).toEqual([CM.TAKEONITEM]);
});

test('when one kind is used up, and its pack may not open, the other is still drunk', () => {
  // The last potion was long ago.
  stage.clock.advance(60_000);
  Config.g_unpackList = new Map([['疗伤药', '疗伤药包']]);
  Config.g_BagItemsList = [item(7, '疗伤药包', { StdMode: 31 }), red];
  const options = { autohp_mp: true, hppercentagetext1: 50, hpS_img: '疗伤药', autohp: true, hppercentagetext: 50 };
  expect(play(options, { HP: 9 })).toEqual([`EAT ${red.MakeIndex}`]);
});
