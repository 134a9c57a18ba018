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
import { itemWords } from '../../../src/items/info/button-words';
import { secondClick } from '../../../src/items/info/second-click';
import { chooseItem } from '../../../src/items/item-card';
import { getBagIndexItems, sendAndTakeFromBag } from '../../../src/items/lists/bag';
import { sendDropItem } from '../../../src/items/net/requests';
import { packet } from '../../../src/net/message';
import { longInParamTag } from '../../../src/net/words';
import { asked, deliver, listenTo } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { Owner } from '../sandbox/owner';
import { stage } from '../stage';
import { mailItems, press, read, readNotice, useTrade, window, write } from './trade-stage';

useTrade();

const choose = (name: WindowName, slot: number) =>
  window(name)
    ?.descendant('shopList')
    ?.child(`${slot}`)
    ?.emit('touch-end', {} as never);

function meet() {
  const world = enterWorld('stalls', 1);
  const other = new Owner(world.world, { name: '买家', level: 1 });
  world.world.order({ place: { map: 'town', x: 50, y: 40 } });
  world.world.order({ give: { items: { 战斧: 1, 铁剑: 1, 狼牙: 4 }, gold: 1000, ingots: 90_000 } });
  world.exchange();
  return { ...world, other, id: Config.playerID };
}
const own = (name: string) => itemsIn(Config.g_BagItemsList).find((it) => it.s.Name === name) as TClientItem;

function sell(name: string, price: string, { exchange }: ReturnType<typeof meet>, currency = 1) {
  secondClick({ item: own(name), context: { from: From.BAG } });
  write('SetShopItemPrice', 'numLabel', price);
  const toggle = window('SetShopItemPrice')?.descendant(`gold${currency}`)?.get(Toggle);
  if (toggle) toggle.isChecked = true;
  press('SetShopItemPrice', 'btn_ok');
  exchange();
}

test('a player can fill a stall, open it, sell an item and close it without losing anything', () => {
  const world = meet();
  const { other, exchange, belongings, role } = world;
  exchange();
  world.ask(CM.OPENMYBAITAN);
  chooseItem(own('战斧'), { from: From.SHOP });
  expect(itemWords(own('战斧')).words).toEqual(['购买']);
  chooseItem(own('战斧'), { from: From.BAG });
  expect(itemWords(own('战斧')).words).toEqual(['放入摆摊', '丢弃']);
  // Full-width digits, as an input method may write them.
  sell('战斧', '７００００', world, 3);
  sell('狼牙', '12.9', world);
  expect([window('SetShopItemPrice'), Config.g_MyShopList.slice(0, 3).map((one) => one?.nGold)]).toEqual([
    undefined,
    ['70000', '12.9', undefined],
  ]);
  const [axe, fangs] = [own('战斧'), own('狼牙')];
  choose('MyShop', 0);
  expect([read('MyShop', 'itemName'), read('MyShop', 'itemPrice')]).toEqual(['战斧', '70000 元宝']);

  write('MyShop', 'shopName', '好#剑!');
  press('MyShop', 'btn_start');
  exchange();
  const { record: id, body } = other.last(SM.SENDSHOPNAME);
  expect(body).toBe('好剑');
  other.ask(CM.QUERYSELECTSHOPINFO, { record: id, text: '青云' });
  const stall = other.last(SM.VIEWBAITAN).body;
  expect(stall.Item.slice(0, 3).map((it) => [it.s.Name, it.s.Price])).toEqual([
    ['战斧', 70_000],
    ['狼牙', 12],
    ['', 0],
  ]);
  other.ask(CM.BUYBAITANITEM, { record: id, ...longInParamTag(axe.MakeIndex), series: 0, text: '3|70000' });
  exchange();
  expect([other.has(axe.MakeIndex), own('战斧'), Config.g_GameGoldNum.value]).toEqual([true, undefined, 160_000]);
  expect(Config.g_MyShopList.map((one) => one?.Items?.MakeIndex)[1]).toBe(fangs.MakeIndex);
  world.ask(CM.STOPBAITAN);
  expect(Config.g_MyShopList.every((one) => one === null)).toBe(true);
  expect(role.parts?.items.ingots).toBe(160_000);
  const { client, server } = belongings();
  expect(client).toEqual(server);
});

test('new pieces join their stack at the stall, and the windows show the new number', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  itemHost.askStallPrice(own('狼牙'));
  write('SetShopItemPrice', 'numLabel', '4');
  const cards = listenTo('OPEN_NEW_ITEM_INFO');
  mailItems(world, '狼牙', 3);
  expect([read('SetShopItemPrice', 'good/itemNum'), read('SetShopItemPrice', 'numLabel/text')]).toEqual(['x7', '4']);
  press('SetShopItemPrice', 'btn_ok');
  world.exchange();
  expect(read('MyShop', 'shopList/0/itemNum')).toBe('x7');
  choose('MyShop', 0);
  cards.length = 0;
  mailItems(world, '狼牙', 2);
  expect([read('MyShop', 'shopList/0/itemNum'), cards]).toEqual(['x9', []]);
  const hints = listenTo('item_hint');
  world.ask(CM.STOPBAITAN);
  expect(hints).toEqual([['item_hint', [own('狼牙'), 8]]]);
});

test('an item that has left the bag cannot be put up at the stall', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  itemHost.askStallPrice(own('战斧'));
  write('SetShopItemPrice', 'numLabel', '5');
  sendAndTakeFromBag(own('战斧'), sendDropItem(own('战斧'), 1));
  world.exchange();
  press('SetShopItemPrice', 'btn_ok');
  expect([asked.length, readNotice(), window('SetShopItemPrice') !== undefined]).toEqual([
    0,
    '该物品禁止摆摊或物品不存在',
    true,
  ]);
  itemHost.askStallPrice(own('狼牙'));
  expect(read('SetShopItemPrice', 'numLabel/text')).toBe('');
});

test.each([
  ['', '请输入摆摊出售价格！', 0],
  ['4294967396', '请输入正确的物品价格', 0],
  ['zwei', '请输入正确的物品价格', 1],
  ['-5', '请输入正确的物品价格', 1],
])('an item with the price "%s" is not put up at the stall', (price, trouble, sent) => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  itemHost.askStallPrice(own('战斧'));
  write('SetShopItemPrice', 'numLabel', price);
  press('SetShopItemPrice', 'btn_ok');
  expect(asked).toHaveLength(sent);
  world.exchange();
  expect([readNotice(), window('SetShopItemPrice') !== undefined, Config.g_MyShopList[0]]).toEqual([
    trouble,
    true,
    null,
  ]);
});

test('the form for a price at the stall preselects the first allowed currency', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  Config.g_serverconfigtxt.currencyShowList = '0,0,1,1';
  itemHost.askStallPrice(own('战斧'));
  write('SetShopItemPrice', 'numLabel', '5');
  press('SetShopItemPrice', 'btn_ok');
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
    secondClick({ item: own(name), context: { from: From.BAG } });
    write('SetShopItemPrice', 'numLabel', price);
    press('SetShopItemPrice', 'btn_ok');
    press('SetShopItemPrice', 'btn_ok');
  }
  expect(asked).toHaveLength(3);
  world.exchange();
  expect(Config.g_MyShopList.slice(0, 3).map((one) => [one?.Items?.s.Name, one?.nGold])).toEqual([
    ['战斧', '2'],
    ['狼牙', '3'],
    [undefined, undefined],
  ]);
  expect(readNotice()).toBe('绑定物品或非出售物品不允许摆摊');
});

test('an item thrown away while the stall is prepared does not return when the stall closes', () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  sell('战斧', '5', world);
  sell('狼牙', '5', world);
  sendAndTakeFromBag(own('战斧'), sendDropItem(own('战斧'), 1));
  world.exchange();
  deliver(packet(SM.STOPBAITAN));
  world.exchange();
  expect([own('战斧'), own('狼牙').s.Name]).toEqual([undefined, '狼牙']);
});

test("a lost connection closes the player's stall and the window of another player's stall", () => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  sell('战斧', '5', world);
  Config.MainScene?.open('OtherShop');
  const isOpen = () => [window('MyShop') !== undefined, window('OtherShop') !== undefined];
  expect([Config.g_MyShopList.filter(Boolean).length, isOpen()]).toEqual([1, [true, true]]);
  world.cut();
  expect([Config.g_MyShopList.filter(Boolean).length, isOpen()]).toEqual([0, [false, false]]);
});

test("dragging an item onto the player's stall opens the form for its price", () => {
  const layer = stage.canvas.find('UIBox/dragLayer') as Node;
  layer.setSize(1136, 600);
  layer.passThrough = true;
  layer.add(DragLayer);
  meet().ask(CM.OPENMYBAITAN);
  stage.run(0.1);
  const middleOf = (name: WindowName, path: string) => window(name)?.find(path)?.worldPosition ?? { x: 0, y: 0 };
  // The item's picture never loads in this test, so it is shown by hand.
  window('BagWin')?.find('itemsLayout/0')?.need(DragItem).showItemSprite();
  const dragTo = ({ x, y }: { x: number; y: number }) => {
    const from = middleOf('BagWin', 'itemsLayout/0');
    input.down(1, from.x, from.y);
    input.move(1, x, y);
    input.up(1, x, y);
    return read('SetShopItemPrice', 'goodName');
  };
  expect(() => dragTo({ x: 20, y: 20 })).toThrow();
  expect([readNotice(), dragTo(middleOf('MyShop', 'shopList/3'))]).toEqual([
    undefined,
    Config.g_BagItemsList[0]?.s.Name,
  ]);
});

test.each([
  ['', '摆摊名称不可为空！！！'],
  ['!#', '摆摊名称不可为空！！！'],
  ['一二三四五六七八九十一二三四五六', '摆摊名称最多15个字！！'],
  ['一二三四五六七八九十一二三四五', undefined],
])('the name of a stall must have 1 to 15 valid characters: "%s"', (name, trouble) => {
  const world = meet();
  world.ask(CM.OPENMYBAITAN);
  write('MyShop', 'shopName', name);
  press('MyShop', 'btn_start');
  expect([readNotice(), asked.length]).toEqual([trouble, trouble ? 0 : 1]);
});

test("at another player's stall, the player can buy only what he can afford and what is left", () => {
  const { other, exchange, ask, belongings } = meet();
  const goods = ['铁剑', '战斧', '狼牙'].map((name) => other.bag().find((it) => it.s.Name === name)?.MakeIndex ?? 0);
  other.ask(CM.OPENMYBAITAN);
  const prices = [
    [60_000, 1],
    [900, 3],
    [5, 1],
  ] as const;
  for (const [at, [price, currency]] of prices.entries())
    other.ask(CM.ADDPAIMAIITEM, { record: goods[at] ?? 0, param: price, series: 256 * currency });
  other.ask(CM.STARTBAITAN, { raw: '小店' });
  exchange();
  ask(CM.QUERYSELECTSHOPINFO, { record: other.id, text: '买家' });
  const buy = (slot: number) => {
    choose('OtherShop', slot);
    press('OtherShop', 'btn_buy');
    const question = readNotice();
    exchange();
    return question;
  };
  expect(buy(1)).toContain('战斧 】\n出售价格：900元宝.');
  const purse = () => [Config.g_GameCionNum.value, Config.g_GameGoldNum.value];
  expect([purse(), getBagIndexItems(goods[1] ?? 0)?.s.Name, read('OtherShop', 'itemName')]).toEqual([
    [2000, 89_100],
    '战斧',
    '',
  ]);
  expect(buy(1)).toBeUndefined();
  buy(0);
  other.ask(CM.STOPBAITAN);
  buy(2);
  expect([purse(), read('OtherShop', 'itemName')]).toEqual([[2000, 89_100], '']);
  const { client, server } = belongings();
  expect(client).toEqual(server);

  // The next stall has another currency in the same place.
  Config.MainScene?.closeWindow('OtherShop');
  other.ask(CM.OPENMYBAITAN);
  other.ask(CM.ADDPAIMAIITEM, { record: goods[2] ?? 0, param: 5, series: 256 * 3 });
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
])('the form for a price at the stall offers only the allowed currencies: "%s"', (list, shown) => {
  Config.g_serverconfigtxt.currencyShowList = list;
  meet().ask(CM.OPENMYBAITAN);
  itemHost.askStallPrice(own('战斧'));
  const isShown = (type: number) => window('SetShopItemPrice')?.descendant(`gold${type}`)?.active;
  expect([1, 2, 3, 4, 5, 6, 7].filter(isShown)).toEqual(shown);
});
