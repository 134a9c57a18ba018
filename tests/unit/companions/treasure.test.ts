import { deflate } from 'pako';
import { expect, test, vi } from 'vitest';
import { serverPacket } from '../../../sandbox/server-packet';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { EventMgr, type GameEvents } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { packet } from '../../../src/net/message';
import { MIN_PRESS_INTERVAL_MS } from '../../../src/ui/kit/window';
import { deliver, sentRequests } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { stage } from '../stage';
import { readNotice, toggleWindow, useCompanionWindows, viewOf } from './windows';

useCompanionWindows();

const window = viewOf('HeroTreasureWin');
const TABS = { hunt: 'tabs/0', warehouse: 'tabs/1', score: 'tabs/2' };
const BUY_BUTTONS = { one: 'findView/costs/0/buy', ten: 'findView/costs/1/buy', twenty: 'findView/costs/2/buy' };

/** Enters a new world and opens the window there. `exchange` delivers requests and answers. */
function openTreasure(seed: string) {
  const world = enterWorld(seed);
  const open = () => {
    toggleWindow('HeroTreasureWin');
    world.exchange();
  };
  open();
  return { ...world, open };
}

/** The texts that rise in the window one after another, until there are no more. */
function readTips() {
  const shownTexts: string[] = [];
  while (window.isShown('findView/tip')) {
    shownTexts.push(...window.texts('findView/tip'));
    stage.run(1.05);
  }
  return shownTexts;
}
const countLogRows = () => window.find('findView/logs/log').children[0]?.children.length;

test('only the prizes of the latest draw are announced, even if answers are late', () => {
  const { exchange, faults, open } = openTreasure('tips');
  exchange();
  expect(readTips()).toEqual([]);
  const readNumber = (path: string) => Number(window.texts(`findView/${path}`)[0]);
  const [previousDiamonds, tenDrawsPrice] = [readNumber('purse/diamonds'), readNumber('costs/1/diamonds')];
  window.press(BUY_BUTTONS.ten);
  exchange();
  expect(readTips()).toHaveLength(10);
  expect(readNumber('purse/diamonds')).toBe(previousDiamonds - tenDrawsPrice);

  // The player opens the window again and draws before its first answer arrives. The second draw is refused.
  stage.run(MIN_PRESS_INTERVAL_MS / 1000);
  toggleWindow('HeroTreasureWin');
  stage.run(MIN_PRESS_INTERVAL_MS / 1000);
  open();
  window.press(BUY_BUTTONS.one);
  window.press(BUY_BUTTONS.ten);
  faults.refuseRequests([CM.HERO_TREASURE_FIND_EXCHANGE], { every: 3, reason: -2 });
  exchange(1);
  expect(readTips()).toEqual([]);
  exchange(1);
  expect(readTips()).toHaveLength(1);
  exchange(1);
  expect(readNotice()).toEqual(['玩家背包空间不足']);
  expect(readTips()).toEqual([]);

  // Without diamonds he is asked before he is taken to the payment.
  faults.refuseRequests([CM.HERO_TREASURE_FIND_EXCHANGE], { reason: -1 });
  window.press(BUY_BUTTONS.one);
  exchange(1);
  expect([sentRequests.length, readNotice()]).toEqual([0, ['金刚石不足，是否前往充值？']]);
  expect(sentRequests.map((one) => one.decodeText())).toEqual(['充值']);
});

test('each button shows its price in tickets, and a player with enough of them pays no diamonds', () => {
  const { exchange, open, world } = openTreasure('tickets');
  world.carryOutOrders({ give: { items: { 寻宝券: 10 } } });
  stage.run(MIN_PRESS_INTERVAL_MS / 1000);
  toggleWindow('HeroTreasureWin');
  stage.run(MIN_PRESS_INTERVAL_MS / 1000);
  open();
  exchange();
  const costs = [0, 1, 2].map((row) => `findView/costs/${row}`);
  expect(costs.map((cost) => window.texts(`${cost}/tickets`))).toEqual([
    ['10', '/1'],
    ['10', '/10'],
    ['10', '/20'],
  ]);
  expect(costs.map((cost) => window.isShown(`${cost}/useTicketAnimation`))).toEqual([true, true, false]);
  const diamonds = window.texts('findView/purse/diamonds');
  window.press(BUY_BUTTONS.ten);
  exchange();
  expect([window.texts('findView/purse/diamonds'), window.texts(`${costs[0]}/tickets`)]).toEqual([
    diamonds,
    ['0', '/1'],
  ]);
});

test.each([0.1, 1])('on a slow connection, two taps %d s apart still open the treasure window', (pause) => {
  const { exchange } = enterWorld('taps');
  for (const wait of [0, pause]) {
    stage.run(wait);
    toggleWindow('HeroTreasureWin');
  }
  exchange();
  expect(Config.MainScene?.isOpen('HeroTreasureWin')).toBe(true);
});

test('after a lost connection, the prizes of an earlier draw are not announced', () => {
  const { cut, exchange } = openTreasure('cut');
  exchange();
  window.press(BUY_BUTTONS.ten);
  exchange(1, 0);
  cut();
  EventMgr.raiseEvent('CREATE_PLAYER', {} as GameEvents['CREATE_PLAYER']);
  exchange();
  stage.run(MIN_PRESS_INTERVAL_MS / 1000);
  toggleWindow('HeroTreasureWin');
  stage.run(MIN_PRESS_INTERVAL_MS / 1000);
  toggleWindow('HeroTreasureWin');
  exchange();
  exchange();
  expect([countLogRows(), readTips()]).toEqual([10, []]);
});

test('prizes can be collected or recycled, and score can be exchanged for items', () => {
  const { belongings, exchange, faults } = openTreasure('luck');
  exchange();
  window.press(BUY_BUTTONS.ten);
  exchange();
  const countPrizes = () => window.texts('warehouseView/pages').length;
  const readBag = () => itemsIn(Config.g_BagItemsList).map(({ MakeIndex, Dura }) => [MakeIndex, Dura]);
  const previousBag = readBag();
  window.press(TABS.warehouse);
  expect(window.isShown('findView')).toBe(true);
  exchange();
  expect(window.isShown('findView')).toBe(false);

  faults.refuseRequests([CM.HERO_TREASURE_WAREHOUSE_ONKEY_GET]);
  window.press('warehouseView/get');
  exchange();
  exchange();
  expect([readNotice(), readBag()]).toEqual([['背包已满'], previousBag]);
  window.press('warehouseView/receive');
  exchange();
  window.press('warehouseView/get');
  exchange();
  exchange();
  expect(countPrizes()).toBe(0);
  expect(readBag()).not.toEqual(previousBag);

  window.press(TABS.score);
  exchange();
  const goods = window.find('scoreView/goods').children[0]?.children ?? [];
  const pills = goods.find((row) => row.findComponents(Label).some(({ text }) => text === '经验丹'));
  const exchangeOnce = () => pills?.child('exchange')?.getComponent(Button)?.onClick?.();
  const remainingText = () => pills?.child('left')?.getComponent(Label)?.text;
  const otherRemainingTexts = () =>
    goods.filter((row) => row !== pills).map((row) => row.child('left')?.getComponent(Label)?.text);
  const previousTexts = otherRemainingTexts();
  expect([window.texts('scoreView/scoreText'), remainingText()]).toEqual([['当前积分：100'], '剩余兑换次数：50']);
  for (let i = 0; i < 6; i++) exchangeOnce();
  exchange();
  expect([window.texts('scoreView/scoreText'), remainingText()]).toEqual([['当前积分：0'], '剩余兑换次数：45']);
  expect([readNotice(), otherRemainingTexts()]).toEqual([['用户积分不足无法兑换'], previousTexts]);
  window.press(TABS.hunt);
  window.press(TABS.score);
  exchange();
  expect(window.texts('scoreView/scoreText')).toEqual(['当前积分：0']);
  expect(belongings().client).toEqual(belongings().server);
});

test('each item has its own price, even if the server sends the prices in another order', () => {
  const { exchange } = openTreasure('prices');
  exchange();
  const items = [7, 8].map((nIdx) => ({ MakeIndex: nIdx, s: { nIdx, Name: '狼牙', StdMode: 18 } }));
  const info = [8, 7].map((itemId) => ({ itemId, point: 100 * itemId, count: 1, num: 1 }));
  deliver(serverPacket('HERO_TREASURE_SOCRE_LIST', { body: { items, info } }));
  const rows = window.find('scoreView/goods').children[0]?.children ?? [];
  expect(rows.map((row) => row.child('price')?.getComponent(Label)?.text)).toEqual(['积分：700', '积分：800']);
});

test('prizes that arrive late appear in the warehouse that is already open', () => {
  const { exchange } = openTreasure('early');
  exchange();
  window.press(BUY_BUTTONS.twenty);
  window.press(TABS.warehouse);
  // The request for the draw arrives last.
  sentRequests.reverse();
  exchange();
  exchange();
  expect(window.texts('warehouseView/pages').length).toBeGreaterThan(0);
});

test('a late answer does not switch away from the tab that the player has chosen since', () => {
  const { exchange } = openTreasure('back');
  exchange();
  window.press(TABS.score);
  window.press(TABS.warehouse);
  sentRequests.reverse();
  exchange();
  expect([window.isShown('warehouseView'), window.isShown('scoreView')]).toEqual([true, false]);
  window.press('warehouseView/get');
  window.press(TABS.hunt);
  exchange();
  exchange();
  expect([window.isShown('findView'), window.isShown('warehouseView')]).toEqual([true, false]);
});

test.each([
  ['no items', 0, 3],
  ['131 items', 131, 3],
  ['196 items', 196, 4],
])('the treasure warehouse has pages of 65 places and a dot for each page: %s', (_case, count, pages) => {
  const { exchange } = openTreasure('pages');
  exchange();
  const item = (nIdx: number) => ({
    MakeIndex: nIdx,
    s: { nIdx, Name: '狼牙', StdMode: 18, Reserved: 1, Reserved1: 9 },
  });
  const items = Array.from({ length: count }, (_, i) => item(i + 1));
  deliver(serverPacket('HERO_TREASURE_WAREHOUSE_LIST', { body: { items } }));
  const readDots = () =>
    window.find('warehouseView/dots').children[0]?.children.map((dot) => dot.child('selected')?.active);
  const onlyDot = (page: number) => Array.from({ length: pages }, (_, i) => i === page);
  const turnPage = (direction: 'last' | 'next', times = 1) => {
    for (let i = 0; i < times; i++) {
      window.press(`warehouseView/${direction}`);
      stage.run(0.6);
    }
  };
  expect(readDots()).toEqual(onlyDot(0));
  turnPage('last');
  expect(readDots()).toEqual(onlyDot(0));
  turnPage('next', pages + 2);
  expect(readDots()).toEqual(onlyDot(pages - 1));
  expect(window.texts('warehouseView/pages')).toHaveLength(Math.max(0, count - 65 * (pages - 1)));
  // When the server removes items, the following ones move up, and the last page can disappear.
  for (const { MakeIndex } of items.slice(0, 66)) deliver(serverPacket('DELETE_XUNBAOITEM', { body: item(MakeIndex) }));
  expect(readDots()).toEqual(Array.from({ length: 3 }, (_, i) => i === 2));
});

test.each([
  '{',
  '[]',
  '{"diamond":1}',
  '{"diamond":1,"point":2,"ticketNum":3,"sysLog":{},"log":[]}',
  '{"diamond":1,"point":2,"ticketNum":3,"sysLog":[],"log":[null]}',
])('the treasure window ignores the invalid answer %s', (text) => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const { exchange } = openTreasure('broken');
  exchange();
  const before = window.texts('findView');
  deliver(packet(SM.HERO_TREASURE_FIND_EXCHANGE, { bytes: deflate(text) }));
  expect(window.texts('findView')).toEqual(before);
});
