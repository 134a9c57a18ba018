import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { mayAct } from '../../../src/defs/may-act';
import { TItemScoreRecord } from '../../../src/defs/records/item-score';
import { input } from '../../../src/engine/controls/input';
import { Label } from '../../../src/engine/text/label';
import { clock } from '../../../src/engine/time/clock';
import type { Node } from '../../../src/engine/tree/node';
import { Node as Place } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { AutoItem, offerEquipment } from '../../../src/items/bag/auto-item';
import { BagWin } from '../../../src/items/bag/bag-win';
import { forgetRequests } from '../../../src/items/lists/requests-in-flight';
import { takeOff, wear } from '../../../src/items/lists/worn';
import { WarehouseWin } from '../../../src/items/warehouse/warehouse-win';
import { packet } from '../../../src/net/message';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import type { LoadedImage } from '../../../src/res/animation/pack-pictures';
import { MainScene } from '../../../src/scene/main-scene';
import { AlertCtrl, alertPrefab } from '../../../src/ui/alert';
import { stage } from '../stage';
import { asked, item, listenTo, tell, useBelongings } from './belongings';
import { enterWorld } from './own-world';

// Icons load at once.
vi.mock('../../../src/res/animation/pack-pictures', () => ({
  loadImg: (_id: number, _kind: string, loaded: (image: LoadedImage) => void) =>
    loaded({ imgUrl: { width: 50, height: 50 } } as LoadedImage),
}));

useBelongings();
let box: Node;

beforeAll(() => {
  prefabs.add([alertPrefab]);
});
beforeEach(() => {
  box = stage.canvas.addChild(new Place('UIBox'));
  stage.canvas.add(MainScene);
  Config.g_ClientConfig = { boExtendDB: 1, maxExtendItemCount: 1 };
});

const openBag = () => Config.MainScene?.open('BagWin')?.get(BagWin) as BagWin;
const openWarehouse = () => Config.MainScene?.open('warehouseBg')?.get(WarehouseWin) as WarehouseWin;
const shown = (cells: Node) => cells.children.filter(({ active }) => active).length;
const tap = (cells: Node, place: number, time = clock.monotonic()) =>
  cells.children[place]?.emit('touch-end', { time } as never);
const sent = () => asked.splice(0).map(({ ident, param }) => [ident, param]);
/** Waits for a notice or question, types into it and presses OK. Returns its text. */
function agree(typed = '') {
  stage.run(0.1);
  const alert = box.child('alert')?.get(AlertCtrl);
  if (!alert) return undefined;
  alert.edittyp.text = typed;
  const text = alert.content.text || alert.typeTitle.text;
  alert.btn(alert.surnBtn.node);
  return text;
}

test.each([
  ['nothing said', undefined, [48]],
  ['two full pages', 100, [50, 50]],
  ['three pages', 120, [50, 50, 20]],
  ['nothing said, but more places bought', undefined, [50, 16], 20],
])('pages of the bag: %s', (_case, size, pages, bought = 0) => {
  Config.maxPackSizeBackup = size;
  Config.g_extendBagItemCount = bought;
  const bag = openBag();
  const tabs = bag.tabBarBtns.toggles.filter(({ node }) => node.active);
  const cells = tabs.map((tab) => {
    tab.isChecked = true;
    return shown(bag.itemsLayout);
  });
  expect(cells).toEqual(pages);
});

test('of the locked places only the next ones can be bought, by a single tap', () => {
  const { itemsLayout } = openBag();
  for (const place of [0, 46, 47]) {
    tap(itemsLayout, place);
    stage.run(0.5);
  }
  expect(sent()).toEqual([[CM.EXTENDLOCKEDBAGSLOT, 0]]);
});

test('who taps on where the card of something lay buys no place', () => {
  const place = openBag().itemsLayout.children[46]?.toWorld() ?? { x: 0, y: 0 };
  const card = box.addChild(new Place('comparison1'));
  card.worldPosition = place;
  card.setSize(120, 40);
  card.on('touch-end', () => card.destroy());
  for (const pause of [0.8, 0.8, 2, 0.3]) {
    input.down(1, place.x, place.y);
    input.up(1, place.x, place.y);
    stage.run(pause);
    expect(sent()).toEqual(pause === 0.3 ? [[CM.EXTENDLOCKEDBAGSLOT, 0]] : []);
  }
});

test('two taps within 400 ms, on whichever places, use the thing; slower ones show it', () => {
  const heard = listenTo('OPEN_NEW_ITEM_INFO');
  const potion = item({ StdMode: 0 });
  Config.g_BagItemsList[1] = potion;
  const { itemsLayout } = openBag();
  const twice = (pause: number) => {
    tap(itemsLayout, 0);
    stage.run(pause);
    tap(itemsLayout, 1);
    stage.run(1);
    return [sent(), heard.splice(0).length];
  };
  expect([twice(0.42), twice(0.35)]).toEqual([
    [[], 1],
    [[[CM.EAT, 0]], 0],
  ]);
});

test('who taps on uses nothing that has come into the place of what he has used', () => {
  Config.g_BagItemsList[0] = item({ StdMode: 31 });
  const { itemsLayout } = openBag();
  for (const _tap of [1, 2, 3]) {
    tap(itemsLayout, 0);
    stage.run(0.25);
    Config.g_BagItemsList[0] ??= item({ StdMode: 3 });
  }
  expect(sent()).toEqual([[CM.EAT, 0]]);
});

test('who goes on drinking from a stack that is away for a moment drinks with his next tap', () => {
  const { exchange } = enterWorld('thirst', 1);
  const place = Config.g_BagItemsList.findIndex((one) => one?.s.Name === '小红药');
  const { itemsLayout } = openBag();
  const drinks = () => {
    tap(itemsLayout, place);
    stage.run(0.2);
    return asked.length;
  };
  expect([drinks(), drinks(), drinks()]).toEqual([0, 1, 1]);
  exchange();
  expect(drinks()).toBe(1);
});

test('a busy page that hears of two slow taps at once uses nothing', () => {
  Config.g_BagItemsList[0] = item({ StdMode: 0 });
  const { itemsLayout } = openBag();
  const now = clock.monotonic();
  tap(itemsLayout, 0, now - 450);
  tap(itemsLayout, 0, now);
  expect(sent()).toEqual([]);
});

test('with Shift held, a click of the mouse splits a stack', () => {
  Config.g_isOnWindows = true;
  Config.g_BagItemsList[0] = item({ StdMode: 0, Source: 5 }, { Dura: 5, DuraMax: 10 });
  const { itemsLayout } = openBag();
  input.emit('key-down', { key: 'Shift' } as KeyboardEvent);
  tap(itemsLayout, 0);
  input.emit('key-up', { key: 'Shift' } as KeyboardEvent);
  agree('3');
  expect(sent()).toEqual([[CM.PACKAGEITEM, 3]]);
});

test('the second tap is taken where the card of the item has come to lie', () => {
  Config.g_BagItemsList[0] = item({ StdMode: 15 });
  const cell = openBag().itemsLayout.children[0]?.toWorld() ?? { x: 0, y: 0 };
  const tapThere = (pause: number) => {
    input.down(1, cell.x, cell.y);
    input.up(1, cell.x, cell.y);
    stage.run(pause);
  };
  tapThere(0.3);
  const card = box.addChild(new Place('comparison1'), 1);
  card.setSize(1136, 600);
  card.on('touch-start', (touch) => touch.stop());
  tapThere(0.6);
  expect(sent()).toEqual([[WEAR, 4]]);
  tapThere(0.3);
  expect(sent()).toEqual([]);
});

test.each([
  ['any place of both boxes', { StdMode: 22, OverLap: 6 }, 7],
  ['any place at all', { StdMode: 15, OverLap: 7 }, 4],
  ['any place of the jewellery box', { StdMode: 19, OverLap: 2 }, 3],
])('a tap on what fits %s means its own slot', (_case, s, slot) => {
  Config.g_BagItemsList[0] = item(s);
  tap(openBag().itemsLayout, 0);
  stage.run(0.3);
  expect(Config.g_SelectIndex).toBe(slot);
});

const [USE, SPLIT, WEAR] = [CM.EAT, CM.PACKAGEITEM, CM.TAKEONITEM];
test.each([
  ['a lasting thing', { StdMode: 211 }, '', [[USE, 0]], true],
  ['a box of charms', { StdMode: 25, Source: 8 }, '', [[SPLIT, 1]], false],
  ['a stack, by a number', { StdMode: 41 }, '3', [[SPLIT, 3]], false],
  ['a stack, by more than the field holds', { StdMode: 41 }, '65538', [[SPLIT, 65535]], false],
  ['a stack, by nonsense', { StdMode: 41 }, 'x', [], true],
  ['a book', { StdMode: 4 }, '', [[USE, 0]], false],
  ['a title', { StdMode: 70 }, '', [[WEAR, 52]], true],
  ['a helmet', { StdMode: 15 }, '', [[WEAR, 4]], false],
])('a double tap on %s', (_case, s, typed, requests, stays) => {
  const thing = item(s, { Dura: 9 });
  Config.g_BagItemsList[0] = thing;
  const { itemsLayout } = openBag();
  tap(itemsLayout, 0);
  tap(itemsLayout, 0);
  agree(typed);
  expect([sent(), Config.g_BagItemsList[0] === thing]).toEqual([requests, stays]);
});

test('a double tap on a second ring puts it on the free hand', () => {
  const [worn, ring] = [item({ StdMode: 22 }), item({ StdMode: 22 })];
  Config.g_UserItemList[7] = worn;
  Config.g_BagItemsList[0] = ring;
  const { itemsLayout } = openBag();
  tap(itemsLayout, 0);
  tap(itemsLayout, 0);
  expect(sent()).toEqual([[WEAR, 8]]);
  tell(packet(SM.TAKEON_OK, { record: ring.MakeIndex }));
  expect(Config.g_UserItemList.slice(7, 9)).toEqual([worn, ring]);
});

test('a list of the bag that never comes stops the player only for a moment', () => {
  openBag().refreshBag();
  expect(mayAct('useItem')).toBe(false);
  stage.run(0.6);
  expect(mayAct('useItem')).toBe(true);
});

test('a currency is one of the nine; gold can be dropped', () => {
  const gold = { boOpen: 1, nIdx: 1, nX: 0, nY: 0, sShowUI: '', sGoldName: '金币' };
  const names = ['g_GameCionNum', 'g_BagItemsList', 'g_GameGoldNum'];
  Config.g_gameGold = names.map((sVarName) => ({ ...gold, sVarName }));
  const bag = openBag();
  expect(bag.customGolds.node.children).toHaveLength(2);
  const drop = (typed: string) => {
    bag.askForGold();
    agree(typed);
    return asked.splice(0).map(({ record }) => record);
  };
  expect(['500', '-5', 'all', '5000000000'].map(drop)).toEqual([[500], [0], [0], [0]]);
});

// ---- warehouse

const store = (count: number, most: number, limit: number) =>
  Object.assign(Config, { g_StoreCount: count, g_StoreMaxCount: most, g_StoreLimitCount: limit, g_StoreType: 1 });

test.each([
  ['with places to buy', 48, [36, 12]],
  ['without', 0, [36, 4]],
])('pages of the warehouse, %s', (_case, limit, pages) => {
  store(0, 40, limit);
  const warehouse = openWarehouse();
  const first = shown(warehouse.itemContainer);
  expect([warehouse.lastNode.interactable, warehouse.nextNode.interactable]).toEqual([false, true]);
  warehouse.onNextPage();
  expect([first, shown(warehouse.itemContainer)]).toEqual(pages);
});

test('a locked place of the warehouse is opened on demand', () => {
  store(0, 4, 8);
  const { itemContainer } = openWarehouse();
  const ask = (place: number) => {
    tap(itemContainer, place);
    return agree();
  };
  expect([ask(3), ask(4), sent()]).toEqual([undefined, '是否开启格子？', [[CM.STORAGEVIEW, 0]]]);
});

test('in the fast mode a tap stores or takes out, as long as there is room', () => {
  store(1, 2, 0);
  const [sword, stored] = [item(), item()];
  Config.g_BagItemsList[0] = sword;
  Config.g_StoreItemList = [stored, null];
  const [bag, warehouse] = [openBag(), openWarehouse()];
  expect([bag.node.x > 0, warehouse.node.x < 0]).toEqual([true, true]);
  warehouse.batchStorage.isChecked = true;
  tap(bag.itemsLayout, 0);
  tap(warehouse.itemContainer, 0);
  expect([sent(), Config.g_StoreItemList]).toEqual([[3, 1].map((way) => [CM.STORAGEVIEW, way]), [null, sword]]);
  Config.g_BagItemsList.fill(stored);
  tap(warehouse.itemContainer, 1);
  expect([agree(), sent()]).toEqual(['背包已满', []]);
  warehouse.close();
  stage.run(0.1);
  expect(Config.g_fastaccess).toBe(false);
});

test('after a lost connection nobody knows what the warehouse holds: it closes', () => {
  store(1, 2, 0);
  openWarehouse();
  forgetRequests();
  stage.run(0.1);
  expect(Config.g_OpenStore).toBe(false);
});

// ---- better equipment

test('an offer is taken after five seconds, unless it was closed; several stand one above the other', () => {
  Config.CurScene = { node: stage.canvas };
  Config.g_ItemScoreRecord = { BoOpen: 1 } as typeof Config.g_ItemScoreRecord;
  const [helmet, ring] = [item({ StdMode: 15 }), item({ StdMode: 22 })];
  Config.g_BagItemsList.splice(0, 2, helmet, ring);
  offerEquipment([helmet, 4]);
  offerEquipment([ring, 7]);
  const offers = stage.canvas.all(AutoItem);
  expect(new Set(offers.map(({ node }) => node.y)).size).toBe(2);
  offers.at(-1)?.onCloseView();
  stage.run(1.1);
  expect(stage.canvas.all(Label).map(({ text }) => text)).toContain('使用(4)');
  stage.run(3.5);
  expect(sent()).toEqual([]);
  stage.run(0.6);
  expect([sent(), stage.canvas.all(AutoItem)]).toEqual([[[WEAR, 7]], []]);
});

test('what is better is marked in the open bag until something as good is worn', () => {
  const scores = TItemScoreRecord.write({ BoOpen: 1, boBagShow: 1, MaxDC: 1 });
  Config.g_ItemScoreRecord = TItemScoreRecord.read(scores);
  const [helmet, like] = [item({ StdMode: 15, MaxDC: 2 }), item({ StdMode: 15, MaxDC: 2 })];
  Config.g_BagItemsList[0] = helmet;
  const cell = openBag().itemsLayout.children[0];
  const isMarked = () => Animationmodule.hasAni(cell, `score${cell?.id}`);
  expect(isMarked()).toBe(true);
  wear(like, 4);
  expect(isMarked()).toBe(false);
  takeOff(4);
  expect(isMarked()).toBe(true);
});

test('a bag that closes takes the card of its item along', () => {
  const bag = openBag();
  const closed = listenTo('CLOSE_NEW_ITEM_INFO');
  stage.run(0.1);
  bag.node.destroy();
  stage.run(0.1);
  expect(closed).toHaveLength(1);
});
