import { expect, test } from 'vitest';
import { bonusAttributes, previewBonusRows } from '../../../src/character/bonus/bonus-rows';
import { StatebonusWin, stateBonusWin } from '../../../src/character/bonus/state-bonus-win';
import { attributeGains } from '../../../src/defs/bonus-gains';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import type { Node } from '../../../src/engine/tree/node';
import { ownAbility } from '../../../src/items/rules/player';
import { connection } from '../items/belongings';
import { enterWorld } from '../items/own-world';
import { stage } from '../stage';
import { openWindow, useCharacter } from './own-character';

useCharacter();

const packRange = (least: number, most: number) => least + 256 * most;
const [DC, HP] = [0, 5];

test.each([
  ['a lagging minimum rises first, then both rise in turn', 3, packRange(0, 2), [2, 1]],
  ['a maximum just above the minimum rises first', 1, packRange(4, 5), [0, 1]],
  ['a maximum equal to the minimum rises first', 3, packRange(5, 5), [1, 2]],
  ['a maximum below the minimum rises above it', 4, packRange(5, 3), [0, 4]],
  ['a very large number of steps is possible', 2 ** 31 - 1, packRange(0, 255), [2 ** 30 + 126, 2 ** 30 - 127]],
  ['zero steps change nothing', 0, packRange(0, 9), [0, 0]],
])('attribute bonus: %s', (_case, steps, from, [minGain, maxGain]) =>
  expect(attributeGains(steps, from)).toEqual({ minGain, maxGain }),
);

/** Holds a button of a row for so many seconds. The finger leaves the screen `releaseOffset` beside its middle. */
function holdButton(window: { node: Node }, row: number, name: 'puls' | 'minus', seconds: number, releaseOffset = 0) {
  const { x, y } = window.node.find(`contentNode/${row}/${name}`)?.worldPosition ?? { x: 0, y: 0 };
  input.down(1, x, y);
  stage.run(seconds);
  input.up(1, x + releaseOffset, y);
}
const exchangeAndCountPoints = (world: ReturnType<typeof enterWorld>) => {
  world.exchange();
  return Config.g_nBonusPoint;
};

test('the bonus window previews the values that the points really give', () => {
  const world = enterWorld('points', 9);
  expect(exchangeAndCountPoints(world)).toBe(8);
  const window = openWindow('StatebonusWin', StatebonusWin);
  holdButton(window, DC, 'puls', 0.72);
  holdButton(window, HP, 'puls', 0.2);
  holdButton(window, HP, 'puls', 0.2);
  holdButton(window, HP, 'minus', 0.2);
  expect([Config.g_nBonusPoint, Config.g_BonusAbilChg]).toMatchObject([1, { DC: 6, HP: 1 }]);
  const promised = previewBonusRows().map(({ attrValeMin, attrValeMax }) => [attrValeMin, attrValeMax]);
  const before = ownAbility()?.MaxHP ?? 0;

  window.onClickOk();
  expect(exchangeAndCountPoints(world)).toBe(1);
  expect(Config.g_BonusAbil).toMatchObject({ DC: 6, HP: 1 });
  const own = ownAbility();
  expect([[own?.DC, own?.MaxDC], own?.MaxHP]).toEqual([promised[DC], before + 1]);
});

test('a held button spends points until none is left or the finger is lifted', () => {
  enterWorld('held', 4).exchange();
  const window = openWindow('StatebonusWin', StatebonusWin);
  holdButton(window, DC, 'puls', 2);
  expect([Config.g_nBonusPoint, Config.g_BonusAbilChg?.DC]).toEqual([0, 3]);
  const usable = (name: string) =>
    bonusAttributes.map((_, row) => window.node.find(`contentNode/${row}/${name}`)?.getComponent(Button)?.interactable);
  expect([usable('puls').includes(true), usable('minus').filter(Boolean).length]).toEqual([false, 1]);
  holdButton(window, DC, 'minus', 2);
  expect([Config.g_nBonusPoint, Config.g_BonusAbilChg?.DC]).toEqual([3, 0]);
  holdButton(window, DC, 'puls', 0.05, 200);
  stage.run(2);
  expect(Config.g_nBonusPoint).toBe(2);
});

test('bonus points that the server refuses or does not receive can still be spent', () => {
  const world = enterWorld('refused', 4);
  world.exchange();
  holdButton(openWindow('StatebonusWin', StatebonusWin), DC, 'puls', 0.05);
  Config.MainScene?.closeWindow('StatebonusWin');
  expect(Config.g_nBonusPoint).toBe(2);
  world.faults.refuseRequests([CM.ADJUST_BONUS], {});
  const window = openWindow('StatebonusWin', StatebonusWin);
  connection.isOpen = false;
  window.onClickOk();
  expect(Config.MainScene?.isOpen('StatebonusWin')).toBe(true);
  connection.isOpen = true;
  window.onClickOk();
  expect(exchangeAndCountPoints(world)).toBe(3);
  expect(Config.g_BonusAbilChg?.DC).toBe(0);
  expect(Config.MainScene?.isOpen(stateBonusWin.prefab.name)).toBe(false);
});

test('a player cannot spend more bonus points than available', () => {
  const world = enterWorld('greedy', 4);
  world.exchange();
  const window = openWindow('StatebonusWin', StatebonusWin);
  if (Config.g_BonusAbilChg) Config.g_BonusAbilChg.DC = 300;
  window.onClickOk();
  expect([exchangeAndCountPoints(world), Config.g_BonusAbil?.DC]).toEqual([3, 0]);
});

test('points on an attribute without a price have no effect, except on agility', () => {
  enterWorld('free', 9).exchange();
  const { g_BonusTick: price, g_BonusAbilChg: change } = Config;
  const before = previewBonusRows();
  for (const { field } of bonusAttributes) if (price && change) [price[field], change[field]] = [0, 4];
  const gains = previewBonusRows().map((row, i) => row.attrValeMax - (before[i]?.attrValeMax ?? 0));
  expect(gains).toEqual([0, 0, 0, 0, 0, 0, 0, 0, 4]);
});
