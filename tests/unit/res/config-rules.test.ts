import { beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { ifOpenBlend } from '../../../src/res/animation/blend';
import { clearImageSetCache, getImageSetNameByPath } from '../../../src/res/animation/image-sets';
import {
  getCurrencyByGoldType,
  getCurrencyIconSkinByGoldType,
  getCurrencyNumByGoldType,
  getFinalMoneyType,
  setCurrencyKey,
} from '../../../src/res/rules/currencies';

beforeEach(() => Config.resetConfig());

test('currencies have the names that the server gives them', () => {
  expect(getCurrencyByGoldType(3)).toBe('');
  setCurrencyKey(['金币', '绑金', '元宝', '绑元', '点', '钻', '符', '荣誉', '声望']);
  setCurrencyKey([]);
  Config.g_GameGoldNum.value = 7;
  expect([3, 9, 10].map(getCurrencyByGoldType)).toEqual(['元宝', '声望', undefined]);
  expect(getCurrencyNumByGoldType(3)).toBe(7);
  setCurrencyKey(['a', 'b', 'c', 'd', 'e']);
  expect([5, 6].map(getCurrencyByGoldType)).toEqual(['e', '']);
  Config.g_GameConfigWEB = { h5DIYGolds: [{ varName: 'g_nGameGird', showUI: 'ui/girl.png' }] };
  expect([7, 1].map(getCurrencyIconSkinByGoldType)).toEqual(['ui/girl.png', '']);
  expect([0, 5, 6].map(getFinalMoneyType)).toEqual([3, 8, undefined]);
});

test('the folder and number of a picture decide whether it is blended additively', () => {
  Config.IsBlendFileName = ['effect,10,20', 'mon,0,5', 'effect,30,30', ''];
  const cases = [
    ['data/effect/', 10],
    ['effect', 30],
    ['graphics/mon/1234', 5],
    ['effect', -1],
  ] as const;
  expect(cases.map(([path, frame]) => ifOpenBlend(path, frame))).toEqual([true, true, true, true]);
  expect([ifOpenBlend('data/effect/', 21), ifOpenBlend('hum', -1)]).toEqual([false, false]);
  Config.IsBlendFileName = [];
  expect(ifOpenBlend('effect', 10)).toBe(false);
});

test('the sheet of a picture is found by the rules for its folder and number', () => {
  const rule = { data: { hum: { '0-1199': 120, '1000-2000': 10, '3000-3999': 0 } }, one: { '0-9': 1 } };
  vi.stubGlobal('localStorage', { getItem: (key: string) => (key === 'g_atlasRule' ? JSON.stringify(rule) : null) });
  clearImageSetCache(true);
  const sheets = ['data/hum/000725', 'data/hum/001105', 'data/hum/001234', 'one/000004'];
  expect(sheets.map(getImageSetNameByPath)).toEqual([
    'data/hum/000720.plist',
    'data/hum/001080.plist',
    'data/hum/001230.plist',
    'one/000004.plist',
  ]);
  const none = ['000725', 'data/000725', 'data/toString/000001', 'data/hum/002500', 'data/hum/003000', 'data/hum/x'];
  expect(none.map(getImageSetNameByPath)).toEqual(none.map(() => ''));
  vi.unstubAllGlobals();
  expect(getImageSetNameByPath('data/hum/000005')).toBe('data/hum/000000.plist');
  clearImageSetCache(true);
  expect(getImageSetNameByPath('data/hum/000005')).toBe('');
});
