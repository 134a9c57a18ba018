import { expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as From } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import type { WindowName } from '../../../src/defs/windows';
import { input } from '../../../src/engine/controls/input';
import { Toggle } from '../../../src/engine/controls/toggle';
import { EventMgr } from '../../../src/engine/event-bus';
import type { Node } from '../../../src/engine/tree/node';
import { DragItem } from '../../../src/items/cells/drag-item';
import { DragLayer } from '../../../src/items/cells/drag-layer';
import { itemHost } from '../../../src/items/host';
import { itemButtons } from '../../../src/items/info/card-buttons';
import { onSecondClick } from '../../../src/items/info/second-click';
import { chooseItem } from '../../../src/items/item-card';
import { getBagIndexItems, sendAndTakeFromBag } from '../../../src/items/lists/bag';
import { sendDropItem } from '../../../src/items/net/requests';
import { packet } from '../../../src/net/message';
import { toParamAndTag } from '../../../src/net/words';
import { deliver, recordEvents, sentRequests } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { Owner } from '../sandbox/owner';
import { stage } from '../stage';
import { enterText, findWindow, mailItems, pressButton, readNotice, readText, useTradeWindows } from './trade-stage';

useTradeWindows();

const tapSlot = (name: WindowName, slot: number) =>
  findWindow(name)
    ?.descendant('shopList')
    ?.child(`${slot}`)
    ?.emit('touch-end', {} as never);

function meet() {
  const world = enterWorld('stalls', 1);
  const other = new Owner(world.world, { name: '买家', level: 1 });
  world.world.carryOutOrders({ place: { map: 'town', x: 50, y: 40 } });
  world.world.carryOutOrders({ give: { items: { 战斧: 1, 铁剑: 1, 狼牙: 4 }, gold: 1000, ingots: 90_000 } });
  world.exchange();
  return { ...world, other, id: Config.playerID };
}
const findOwnItem = (name: string) =>
  itemsIn(Config.g_BagItemsList).find((item) => item.s.Name === name) as TClientItem;

function putOnStall(name: string, price: string, { exchange }: ReturnType<typeof meet>, currency = 1) {
  onSecondClick({ item: findOwnItem(name), context: { source: From.BAG } });
  enterText('SetShopItemPrice', 'numLabel', price);
  const toggle = findWindow('SetShopItemPrice')?.descendant(`gold${currency}`)?.getComponent(Toggle);
  if (toggle) toggle.isChecked = true;
  pressButton('SetShopItemPrice', 'btn_ok');
  exchange();
}

test('a player can fill a stall, open it, sell an item and close it without losing anything', () => {
  const world = meet();
  const { other, exchange, belongings, role } = world;
  exchange();
  world.ask(CM.OPENMYBAITAN);
  chooseItem(findOwnItem('战斧'), { source: From.SHOP });
  expect(itemButtons(findOwnItem('战斧')).captions).toEqual(['购买']);
  chooseItem(findOwnItem('战斧'), { source: From.BAG });
  expect(itemButtons(findOwnItem('战斧')).captions).toEqual(['放入摆摊', '丢弃']);
  // Full-width digits, as an input method may write them.
  putOnStall('战斧', '７００００', world, 3);
  putOnStall('狼牙', '12.9', world);
  expect([
    findWindow('SetShopItemPrice'),
    Config.g_MyShopList.slice(0, 3).map((stallItem) => stallItem?.nGold),
  ]).toEqual([undefined, ['70000', '12.9', undefined]]);
  const [axe, fangs] = [findOwnItem('战斧'), findOwnItem('狼牙')];
  tapSlot('MyShop', 0);
  expect([readText('MyShop', 'itemName'), readText('MyShop', 'itemPrice')]).toEqual(['战斧', '70000 元宝']);

  enterText('MyShop', 'shopName', '好#剑!');
  pressButton('MyShop', 'btn_start');
  exchange();
  const { record: id, body } = other.last(SM.SENDSHOPNAME);
  expect(body).toBe('好剑');
  other.ask(CM.QUERYSELECTSHOPINFO, { record: id, text: '青云' });
  const stall = other.last(SM.VIEWBAITAN).body;
  expect(stall.Item.slice(0, 3).map((item) => [item.s.Name, item.s.Price])).toEqual([
    ['战斧', 70_000],
    ['狼牙', 12],
    ['', 0],
  ]);
  other.ask(CM.BUYBAITANITEM, { record: id, ...toParamAndTag(axe.MakeIndex), series: 0, text: '3|70000' });
  exchange();
  expect([other.hasItem(axe.MakeIndex), findOwnItem('战斧'), Config.g_GameGoldNum.value]).toEqual([
    true,
    undefined,
    160_000,
  ]);
  expect(Config.g_MyShopList.map((stallItem) => stallItem?.Items?.MakeIndex)[1]).toBe(fangs.MakeIndex);
  world.ask(CM.STOPBAITAN);
  expect(Config.g_MyShopList.every((stallItem) => stallItem === null)).toBe(true);
  expect(role.parts?.items.ingots).toBe(160_000);
  const { client, server } = belongings();
  expect(client).toEqual(server);
});

test('the answer about one item leaves the price window of the next one open', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  itemHost.askStallPrice(findOwnItem('战斧'));
  enterText('SetShopItemPrice', 'numLabel', '100');
  pressButton('SetShopItemPrice', 'btn_ok');
  itemHost.askStallPrice(findOwnItem('铁剑'));
  world.exchange();
  const goods = Config.g_MyShopList.flatMap((stallItem) => stallItem?.Items?.s.Name ?? []);
  expect([goods, readText('SetShopItemPrice', 'goodName')]).toEqual([['战斧'], '铁剑']);
});

test('new pieces join their stack at the stall, and the windows show the new number', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  itemHost.askStallPrice(findOwnItem('狼牙'));
  enterText('SetShopItemPrice', 'numLabel', '4');
  const cards = recordEvents('OPEN_NEW_ITEM_INFO');
  mailItems(world, '狼牙', 3);
  expect([readText('SetShopItemPrice', 'good/itemNum'), readText('SetShopItemPrice', 'numLabel/text')]).toEqual([
    'x7',
    '4',
  ]);
  pressButton('SetShopItemPrice', 'btn_ok');
  world.exchange();
  expect(readText('MyShop', 'shopList/0/itemNum')).toBe('x7');
  tapSlot('MyShop', 0);
  cards.length = 0;
  mailItems(world, '狼牙', 2);
  expect([readText('MyShop', 'shopList/0/itemNum'), cards]).toEqual(['x9', []]);
  const hints = recordEvents('item_hint');
  world.ask(CM.STOPBAITAN);
  expect(hints).toEqual([['item_hint', [findOwnItem('狼牙'), 8]]]);
});

test('an item that has left the bag cannot be put up at the stall', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  itemHost.askStallPrice(findOwnItem('战斧'));
  enterText('SetShopItemPrice', 'numLabel', '5');
  sendAndTakeFromBag(findOwnItem('战斧'), sendDropItem(findOwnItem('战斧'), 1));
  world.exchange();
  pressButton('SetShopItemPrice', 'btn_ok');
  expect([sentRequests.length, readNotice(), findWindow('SetShopItemPrice') !== undefined]).toEqual([
    0,
    '该物品禁止摆摊或物品不存在',
    true,
  ]);
  itemHost.askStallPrice(findOwnItem('狼牙'));
  expect(readText('SetShopItemPrice', 'numLabel/text')).toBe('');
});

test.each([
  ['', '请输入摆摊出售价格！', 0],
  ['4294967396', '请输入正确的物品价格', 0],
  ['zwei', '请输入正确的物品价格', 1],
  ['-5', '请输入正确的物品价格', 1],
])('an item with the price "%s" is not put up at the stall', (price, expectedNotice, requestCount) => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  itemHost.askStallPrice(findOwnItem('战斧'));
  enterText('SetShopItemPrice', 'numLabel', price);
  pressButton('SetShopItemPrice', 'btn_ok');
  expect(sentRequests).toHaveLength(requestCount);
  world.exchange();
  expect([readNotice(), findWindow('SetShopItemPrice') !== undefined, Config.g_MyShopList[0]]).toEqual([
    expectedNotice,
    true,
    null,
  ]);
});

test('the form for a price at the stall preselects the first allowed currency', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  Config.g_serverconfigtxt.currencyShowList = '0,0,1,1';
  itemHost.askStallPrice(findOwnItem('战斧'));
  enterText('SetShopItemPrice', 'numLabel', '5');
  pressButton('SetShopItemPrice', 'btn_ok');
  world.exchange();
  expect(Config.g_MyShopList[0]?.nType).toBe('3');
});

test('items put up at the stall in quick succession keep their own prices', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  for (const [name, price] of [
    ['旧书信', '1'],
    ['战斧', '2'],
    ['狼牙', '3'],
  ] as const) {
    onSecondClick({ item: findOwnItem(name), context: { source: From.BAG } });
    enterText('SetShopItemPrice', 'numLabel', price);
    pressButton('SetShopItemPrice', 'btn_ok');
    pressButton('SetShopItemPrice', 'btn_ok');
  }
  expect(sentRequests).toHaveLength(3);
  world.exchange();
  expect(Config.g_MyShopList.slice(0, 3).map((stallItem) => [stallItem?.Items?.s.Name, stallItem?.nGold])).toEqual([
    ['战斧', '2'],
    ['狼牙', '3'],
    [undefined, undefined],
  ]);
  expect(readNotice()).toBe('绑定物品或非出售物品不允许摆摊');
});

test('an item thrown away while the stall is prepared does not return when the stall closes', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  putOnStall('战斧', '5', world);
  putOnStall('狼牙', '5', world);
  sendAndTakeFromBag(findOwnItem('战斧'), sendDropItem(findOwnItem('战斧'), 1));
  world.exchange();
  deliver(packet(SM.STOPBAITAN));
  world.exchange();
  expect([findOwnItem('战斧'), findOwnItem('狼牙').s.Name]).toEqual([undefined, '狼牙']);
});

test("a lost connection closes the player's stall and the window of another player's stall", () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  putOnStall('战斧', '5', world);
  Config.MainScene?.open('OtherShop');
  const isOpen = () => [findWindow('MyShop') !== undefined, findWindow('OtherShop') !== undefined];
  expect([Config.g_MyShopList.filter(Boolean).length, isOpen()]).toEqual([1, [true, true]]);
  world.cut();
  expect([Config.g_MyShopList.filter(Boolean).length, isOpen()]).toEqual([0, [false, false]]);
});

test("dragging an item onto the player's stall opens the form for its price", () => {
  const layer = stage.canvas.find('UIBox/dragLayer') as Node;
  layer.setSize(1136, 600);
  layer.passThrough = true;
  layer.addComponent(DragLayer);
  meet().ask(CM.OPENMYBAITAN);
  stage.run(0.1);
  const centerOf = (name: WindowName, path: string) => findWindow(name)?.find(path)?.worldPosition ?? { x: 0, y: 0 };
  // The item's picture never loads in this test, so it is shown by hand.
  findWindow('BagWin')?.find('itemsLayout/0')?.ensureComponent(DragItem).showItemSprite();
  const dragFirstItemTo = ({ x, y }: { x: number; y: number }) => {
    const from = centerOf('BagWin', 'itemsLayout/0');
    input.down(1, from.x, from.y);
    input.move(1, x, y);
    input.up(1, x, y);
    return readText('SetShopItemPrice', 'goodName');
  };
  expect(() => dragFirstItemTo({ x: 20, y: 20 })).toThrow();
  expect([readNotice(), dragFirstItemTo(centerOf('MyShop', 'shopList/3'))]).toEqual([
    undefined,
    Config.g_BagItemsList[0]?.s.Name,
  ]);
});

test.each([
  ['', '摆摊名称不可为空！！！'],
  ['!#', '摆摊名称不可为空！！！'],
  ['一二三四五六七八九十一二三四五六', '摆摊名称最多15个字！！'],
  ['一二三四五六七八九十一二三四五', undefined],
])('the name of a stall must have 1 to 15 valid characters: "%s"', (name, expectedNotice) => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  enterText('MyShop', 'shopName', name);
  pressButton('MyShop', 'btn_start');
  expect([readNotice(), sentRequests.length]).toEqual([expectedNotice, expectedNotice ? 0 : 1]);
});

test("at another player's stall, the player can buy only what he can afford and what is left", () => {
  const { other, exchange, ask, belongings } = meet();
  const makeIndexes = ['铁剑', '战斧', '狼牙'].map(
    (name) => other.requestBag().find((item) => item.s.Name === name)?.MakeIndex ?? 0,
  );
  other.ask(CM.OPENMYBAITAN);
  const prices = [
    [60_000, 1],
    [900, 3],
    [5, 1],
  ] as const;
  for (const [index, [price, currency]] of prices.entries())
    other.ask(CM.ADDPAIMAIITEM, { record: makeIndexes[index] ?? 0, param: price, series: 256 * currency });
  other.ask(CM.STARTBAITAN, { raw: '小店' });
  exchange();
  ask(CM.QUERYSELECTSHOPINFO, { record: other.id, text: '买家' });
  const buy = (slot: number) => {
    tapSlot('OtherShop', slot);
    pressButton('OtherShop', 'btn_buy');
    const question = readNotice();
    exchange();
    return question;
  };
  expect(buy(1)).toContain('战斧 】\n出售价格：900元宝.');
  const readBalances = () => [Config.g_GameCionNum.value, Config.g_GameGoldNum.value];
  expect([readBalances(), getBagIndexItems(makeIndexes[1] ?? 0)?.s.Name, readText('OtherShop', 'itemName')]).toEqual([
    [2000, 89_100],
    '战斧',
    '',
  ]);
  expect(buy(1)).toBeUndefined();
  buy(0);
  other.ask(CM.STOPBAITAN);
  buy(2);
  expect([readBalances(), readText('OtherShop', 'itemName')]).toEqual([[2000, 89_100], '']);
  const { client, server } = belongings();
  expect(client).toEqual(server);

  // The next stall has another currency in the same place.
  Config.MainScene?.closeWindow('OtherShop');
  other.ask(CM.OPENMYBAITAN);
  other.ask(CM.ADDPAIMAIITEM, { record: makeIndexes[2] ?? 0, param: 5, series: 256 * 3 });
  other.ask(CM.STARTBAITAN, { raw: '小店' });
  exchange();
  ask(CM.QUERYSELECTSHOPINFO, { record: other.id, text: '买家' });
  expect(buy(0)).toContain('狼牙 】\n出售价格：5元宝.');
});

test("the window for preparing a stall closes only when the player's own stall opens", () => {
  Config.playerID = 7;
  Config.MainScene?.open('MyShop');
  EventMgr.raiseEvent('ONSURECOMFIRMFROMSVR', { id: 8, data: 1 });
  EventMgr.raiseEvent('ONSURECOMFIRMFROMSVR', { id: 7, data: 0 });
  const isOpen = Config.g_OpenMyShop;
  EventMgr.raiseEvent('ONSURECOMFIRMFROMSVR', { id: 7, data: 1 });
  expect([isOpen, Config.g_OpenMyShop]).toEqual([true, false]);
});

test.each([
  ['', [1, 2, 3, 4, 5, 6, 7]],
  ['1,0,1', [1, 3]],
])('the form for a price at the stall offers only the allowed currencies: "%s"', (flagsText, expectedCurrencies) => {
  Config.g_serverconfigtxt.currencyShowList = flagsText;
  meet().ask(CM.OPENMYBAITAN);
  itemHost.askStallPrice(findOwnItem('战斧'));
  const isCurrencyShown = (currency: number) => findWindow('SetShopItemPrice')?.descendant(`gold${currency}`)?.active;
  expect([1, 2, 3, 4, 5, 6, 7].filter(isCurrencyShown)).toEqual(expectedCurrencies);
});
