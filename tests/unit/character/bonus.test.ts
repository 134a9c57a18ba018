import { expect, test } from 'vitest';
import { bonusAttributes, bonusRows } from '../../../src/character/bonus/bonus-rows';
import { StatebonusWin, stateBonusWin } from '../../../src/character/bonus/state-bonus-win';
import { gainsOf } from '../../../src/defs/bonus-gains';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import type { Node } from '../../../src/engine/tree/node';
import { ownAbility } from '../../../src/items/rules/player';
import { line } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { stage } from '../stage';
import { open, useCharacter } from './own-character';

useCharacter();

const base = (least: number, most: number) => least + 256 * most;
const [DC, HP] = [0, 5];

test.each([
  ['closes the gap, then takes turns', 3, base(0, 2), [2, 1]],
  ['most goes first when they are next to each other', 1, base(4, 5), [0, 1]],
  ['most comes above least', 3, base(5, 5), [1, 2]],
  ['most comes up from below', 4, base(5, 3), [0, 4]],
  ['as many as the server says', 2 ** 31 - 1, base(0, 255), [2 ** 30 + 126, 2 ** 30 - 127]],
  ['none', 0, base(0, 9), [0, 0]],
])('steps: %s', (_case, steps, from, [least, most]) => expect(gainsOf(steps, from)).toEqual({ least, most }));

/** Holds a button of a row for so many seconds. The finger leaves the screen `beside` the button. */
function hold(window: { node: Node }, row: number, name: 'puls' | 'minus', seconds: number, beside = 0) {
  const { x, y } = window.node.find(`contentNode/${row}/${name}`)?.worldPosition ?? { x: 0, y: 0 };
  input.down(1, x, y);
  stage.run(seconds);
  input.up(1, x + beside, y);
}
const left = (world: ReturnType<typeof enterWorld>) => {
  world.exchange();
  return Config.g_nBonusPoint;
};

test('what the window shows beforehand is what the points bring', () => {
  const world = enterWorld('points', 9);
  expect(left(world)).toBe(8);
  const window = open('StatebonusWin', StatebonusWin);
  hold(window, DC, 'puls', 0.72);
  hold(window, HP, 'puls', 0.2);
  hold(window, HP, 'puls', 0.2);
  hold(window, HP, 'minus', 0.2);
  expect([Config.g_nBonusPoint, Config.g_BonusAbilChg]).toMatchObject([1, { DC: 6, HP: 1 }]);
  const promised = bonusRows().map(({ attrValeMin, attrValeMax }) => [attrValeMin, attrValeMax]);
  const before = ownAbility()?.MaxHP ?? 0;

  window.onClickOk();
  expect(left(world)).toBe(1);
  expect(Config.g_BonusAbil).toMatchObject({ DC: 6, HP: 1 });
  const own = ownAbility();
  expect([[own?.DC, own?.MaxDC], own?.MaxHP]).toEqual([promised[DC], before + 1]);
});

test('a held button ends at the last point or when it is let go, and without points there is none to press', () => {
  enterWorld('held', 4).exchange();
  const window = open('StatebonusWin', StatebonusWin);
  hold(window, DC, 'puls', 2);
  expect([Config.g_nBonusPoint, Config.g_BonusAbilChg?.DC]).toEqual([0, 3]);
  const usable = (name: string) =>
    bonusAttributes.map((_, row) => window.node.find(`contentNode/${row}/${name}`)?.get(Button)?.interactable);
  expect([usable('puls').includes(true), usable('minus').filter(Boolean).length]).toEqual([false, 1]);
  hold(window, DC, 'minus', 2);
  expect([Config.g_nBonusPoint, Config.g_BonusAbilChg?.DC]).toEqual([3, 0]);
  hold(window, DC, 'puls', 0.05, 200);
  stage.run(2);
  expect(Config.g_nBonusPoint).toBe(2);
});

test('points that the server refuses are free again, and those not sent wait for the next time', () => {
  const world = enterWorld('refused', 4);
  world.exchange();
  hold(open('StatebonusWin', StatebonusWin), DC, 'puls', 0.05);
  Config.MainScene?.closeWindow('StatebonusWin');
  expect(Config.g_nBonusPoint).toBe(2);
  world.faults.refuse([CM.ADJUST_BONUS], {});
  const window = open('StatebonusWin', StatebonusWin);
  line.isOpen = false;
  window.onClickOk();
  expect(Config.MainScene?.isOpen('StatebonusWin')).toBe(true);
  line.isOpen = true;
  window.onClickOk();
  expect(left(world)).toBe(3);
  expect(Config.g_BonusAbilChg?.DC).toBe(0);
  expect(Config.MainScene?.isOpen(stateBonusWin.prefab.name)).toBe(false);
});

test('nobody spends more than he has', () => {
  const world = enterWorld('greedy', 4);
  world.exchange();
  const window = open('StatebonusWin', StatebonusWin);
  if (Config.g_BonusAbilChg) Config.g_BonusAbilChg.DC = 300;
  window.onClickOk();
  expect([left(world), Config.g_BonusAbil?.DC]).toEqual([3, 0]);
});

test('attributes without a price gain nothing, but agility the points themselves', () => {
  enterWorld('free', 9).exchange();
  const { g_BonusTick: price, g_BonusAbilChg: change } = Config;
  const before = bonusRows();
  for (const { field } of bonusAttributes) if (price && change) [price[field], change[field]] = [0, 4];
  const gains = bonusRows().map((row, i) => row.attrValeMax - (before[i]?.attrValeMax ?? 0));
  expect(gains).toEqual([0, 0, 0, 0, 0, 0, 0, 0, 4]);
});
