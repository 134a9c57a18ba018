import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { mayAct } from '../../../src/defs/may-act';
import { TItemScoreRecord } from '../../../src/defs/records/item-score';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { clock } from '../../../src/engine/time/clock';
import type { Node } from '../../../src/engine/tree/node';
import { Node as Place } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { AutoItem, offerEquipment } from '../../../src/items/bag/auto-item';
import { BagWin } from '../../../src/items/bag/bag-win';
import { DragItem } from '../../../src/items/cells/drag-item';
import { resetItemRequests } from '../../../src/items/lists/requests-in-flight';
import { clearWornSlot, wearItem } from '../../../src/items/lists/worn';
import { WarehouseWin } from '../../../src/items/warehouse/warehouse-win';
import { packet } from '../../../src/net/message';
import { Animationmodule } from '../../../src/res/animation/animation-module';
import type { LoadedImage } from '../../../src/res/animation/pack-pictures';
import { MainScene } from '../../../src/scene/main-scene';
import { AlertCtrl, alertPrefab } from '../../../src/ui/alert';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { stage } from '../stage';
import { createItem, deliver, recordEvents, sentRequests, useBelongings } from './belongings';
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
  stage.canvas.addComponent(MainScene);
  Config.g_ClientConfig = { boExtendDB: 1, maxExtendItemCount: 1 };
});

const openBag = () => Config.MainScene?.open('BagWin')?.getComponent(BagWin) as BagWin;
const openWarehouse = () => Config.MainScene?.open('warehouseBg')?.getComponent(WarehouseWin) as WarehouseWin;
const shown = (cells: Node) => cells.children.filter(({ active }) => active).length;
const tap = (cells: Node, place: number, time = clock.monotonic()) =>
  cells.children[place]?.emit('touch-end', { time } as never);
const sent = () => sentRequests.splice(0).map(({ ident, param }) => [ident, param]);
/** Waits for a notice or question, types into it and presses OK. Returns its text. */
function agree(typed = '') {
  stage.run(0.1);
  const alert = box.child('alert')?.getComponent(AlertCtrl);
  if (!alert) return undefined;
  alert.edittyp.text = typed;
  const text = alert.content.text || alert.typeTitle.text;
  alert.btn(alert.surnBtn.node);
  return text;
}

test.each([
  ['size unknown', undefined, [48]],
  ['100 cells', 100, [50, 50]],
  ['120 cells', 120, [50, 50, 20]],
  ['size unknown, but 20 more cells bought', undefined, [50, 16], 20],
])('the bag shows its cells in pages of 50: %s', (_case, size, pages, bought = 0) => {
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

test('a tap on a locked cell of the bag buys it only up to the maximum size of the bag', () => {
  const { itemsLayout } = openBag();
  for (const place of [0, 46, 47]) {
    tap(itemsLayout, place);
    stage.run(0.5);
  }
  expect(sent()).toEqual([[CM.EXTENDLOCKEDBAGSLOT, 0]]);
});

test('further taps after closing an item card do not buy the locked bag cell behind it', () => {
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

test('two neighbouring cells of the bag can be bought one after the other', () => {
  Config.g_ClientConfig.maxExtendItemCount = 2;
  const { itemsLayout } = openBag();
  box.scaleX = 0.7;
  for (const [place, aside] of [
    [46, 4],
    [47, -4],
  ] as const) {
    const { x, y } = itemsLayout.children[place]?.toWorld() ?? { x: 0, y: 0 };
    input.down(1, x + aside, y);
    input.up(1, x + aside, y);
    stage.run(1);
    deliver(packet(SM.EXTENDBAGSLOT, { record: 1 }));
  }
  expect(sent()).toHaveLength(2);
});

test('two taps within 400 ms use an item even if the first one hits an empty cell, and slower ones open its card', () => {
  const heard = recordEvents('OPEN_NEW_ITEM_INFO');
  const potion = createItem({ StdMode: 0 });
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

test('a tap opens the card of the tapped item, even if a new list of the bag has moved it meanwhile', () => {
  const heard = recordEvents('OPEN_NEW_ITEM_INFO');
  const [sword, ring] = [createItem(), createItem()];
  Config.g_BagItemsList.splice(0, 2, sword, ring);
  tap(openBag().itemsLayout, 0);
  Config.g_BagItemsList.splice(0, 2, ring, sword);
  stage.run(0.3);
  expect(heard.map(([, data]) => (data as unknown[])[0])).toEqual([sword]);
});

test('a double tap does not use an item that a new list of the bag has just put under the finger', () => {
  const [sword, ring] = [createItem(), createItem()];
  Config.g_BagItemsList.splice(0, 2, sword, ring);
  const { x, y } = openBag().itemsLayout.children[0]?.toWorld() ?? { x: 0, y: 0 };
  input.down(1, x, y);
  Config.g_BagItemsList.splice(0, 2, ring, sword);
  input.up(1, x, y);
  input.down(1, x, y);
  input.up(1, x, y);
  expect(sent()).toEqual([]);
});

test('further taps after using an item do not use the next item in the same cell', () => {
  Config.g_BagItemsList[0] = createItem({ StdMode: 31 });
  const { itemsLayout } = openBag();
  for (const _tap of [1, 2, 3]) {
    tap(itemsLayout, 0);
    stage.run(0.25);
    Config.g_BagItemsList[0] ??= createItem({ StdMode: 3 });
  }
  expect(sent()).toEqual([[CM.EAT, 0]]);
});

test('a player who keeps tapping a potion drinks again as soon as the server has answered', () => {
  const { exchange } = enterWorld('thirst', 1);
  const place = Config.g_BagItemsList.findIndex((one) => one?.s.Name === '小红药');
  const { itemsLayout } = openBag();
  const drinks = () => {
    tap(itemsLayout, place);
    stage.run(0.2);
    return sentRequests.length;
  };
  expect([drinks(), drinks(), drinks()]).toEqual([0, 1, 1]);
  exchange();
  expect(drinks()).toBe(1);
});

test('two slow taps that a busy page handles at once do not count as a double tap', () => {
  Config.g_BagItemsList[0] = createItem({ StdMode: 0 });
  const { itemsLayout } = openBag();
  const now = clock.monotonic();
  tap(itemsLayout, 0, now - 450);
  tap(itemsLayout, 0, now);
  expect(sent()).toEqual([]);
});

test('with Shift held, a click of the mouse splits a stack', () => {
  Config.g_isOnWindows = true;
  Config.g_BagItemsList[0] = createItem({ StdMode: 0, Source: 5 }, { Dura: 5, DuraMax: 10 });
  const { itemsLayout } = openBag();
  input.emit('key-down', { key: 'Shift' } as KeyboardEvent);
  tap(itemsLayout, 0);
  input.emit('key-up', { key: 'Shift' } as KeyboardEvent);
  agree('3');
  expect(sent()).toEqual([[CM.PACKAGEITEM, 3]]);
});

test('a double tap works even if the card of the item opens under the second tap', () => {
  Config.g_BagItemsList[0] = createItem({ StdMode: 15 });
  const cell = openBag().itemsLayout.children[0]?.toWorld() ?? { x: 0, y: 0 };
  const tapThere = (pause: number) => {
    input.down(1, cell.x, cell.y);
    input.up(1, cell.x, cell.y);
    stage.run(pause);
  };
  tapThere(0.3);
  const card = box.addChild(new Place('comparison1'), 1);
  card.setSize(1136, 600);
  card.on('touch-start', (touch) => touch.stopPropagation());
  tapThere(0.6);
  expect(sent()).toEqual([[WEAR, 4]]);
  tapThere(0.3);
  expect(sent()).toEqual([]);
});

test.each([
  ['any slot of the jewellery box and the god-bless bag', { StdMode: 22, OverLap: 6 }, 7],
  ['any slot', { StdMode: 15, OverLap: 7 }, 4],
  ['any slot of the jewellery box', { StdMode: 19, OverLap: 2 }, 3],
])('a tap on an item that fits %s selects its usual slot', (_case, s, slot) => {
  Config.g_BagItemsList[0] = createItem(s);
  tap(openBag().itemsLayout, 0);
  stage.run(0.3);
  expect(Config.g_SelectIndex).toBe(slot);
});

const [USE, SPLIT, WEAR] = [CM.EAT, CM.PACKAGEITEM, CM.TAKEONITEM];
test.each([
  ['uses an item with several uses, which stays in the bag', { StdMode: 211 }, '', [[USE, 0]], true],
  ['takes one amulet out of a box', { StdMode: 25, Source: 8 }, '', [[SPLIT, 1]], false],
  ['splits the typed number of pieces off a stack', { StdMode: 41 }, '3', [[SPLIT, 3]], false],
  ['splits at most 65535 pieces off a stack', { StdMode: 41 }, '65538', [[SPLIT, 65535]], false],
  ['splits nothing off a stack if no number is typed', { StdMode: 41 }, 'x', [], true],
  ['uses a skill book', { StdMode: 4 }, '', [[USE, 0]], false],
  ['puts on a title', { StdMode: 70 }, '', [[WEAR, 52]], true],
  ['puts on a helmet', { StdMode: 15 }, '', [[WEAR, 4]], false],
])('a double tap %s', (_case, s, typed, requests, stays) => {
  const thing = createItem(s, { Dura: 9 });
  Config.g_BagItemsList[0] = thing;
  const { itemsLayout } = openBag();
  tap(itemsLayout, 0);
  tap(itemsLayout, 0);
  agree(typed);
  // Confirms that the item was put on. For the other requests it changes nothing.
  deliver(packet(SM.TAKEON_OK, { record: thing.MakeIndex }));
  const isShown = itemsLayout.children[0]?.getComponent(DragItem)?.draggedItem?.itemData === thing;
  expect([sent(), Config.g_BagItemsList[0] === thing, isShown]).toEqual([requests, stays, stays]);
});

test('a double tap on a second ring puts it on the free hand', () => {
  const [worn, ring] = [createItem({ StdMode: 22 }), createItem({ StdMode: 22 })];
  Config.g_UserItemList[7] = worn;
  Config.g_BagItemsList[0] = ring;
  const { itemsLayout } = openBag();
  tap(itemsLayout, 0);
  tap(itemsLayout, 0);
  expect(sent()).toEqual([[WEAR, 8]]);
  deliver(packet(SM.TAKEON_OK, { record: ring.MakeIndex }));
  expect(Config.g_UserItemList.slice(7, 9)).toEqual([worn, ring]);
});

test('refreshing the bag blocks the use of items for half a second at most', () => {
  openBag().refreshBag();
  expect(mayAct('useItem')).toBe(false);
  stage.run(0.6);
  expect(mayAct('useItem')).toBe(true);
});

test('the bag shows only known currencies, and throws away only valid amounts of gold', () => {
  const gold = { boOpen: 1, nIdx: 1, nX: 0, nY: 0, sShowUI: '', sGoldName: '金币' };
  const names = ['g_GameCionNum', 'g_BagItemsList', 'g_GameGoldNum'];
  Config.g_gameGold = names.map((sVarName) => ({ ...gold, sVarName }));
  const bag = openBag();
  expect(bag.customGolds.node.children).toHaveLength(2);
  const drop = (typed: string) => {
    bag.askHowMuchGoldToDrop();
    agree(typed);
    return sentRequests.splice(0).map(({ record }) => record);
  };
  expect(['500', '-5', 'all', '5000000000'].map(drop)).toEqual([[500], [0], [0], [0]]);
});

// ---- warehouse

const store = (count: number, most: number, limit: number) =>
  Object.assign(Config, { g_StoreCount: count, g_StoreMaxCount: most, g_StoreLimitCount: limit, g_StoreType: 1 });

test.each([
  ['including cells to buy', 48, [36, 12]],
  ['without cells to buy', 0, [36, 4]],
])('the warehouse shows its cells in pages of 36, %s', (_case, limit, pages) => {
  store(0, 40, limit);
  const warehouse = openWarehouse();
  const first = shown(warehouse.itemContainer);
  expect([warehouse.lastNode.interactable, warehouse.nextNode.interactable]).toEqual([false, true]);
  warehouse.onNextPage();
  expect([first, shown(warehouse.itemContainer)]).toEqual(pages);
});

test('a tap on a locked cell of the warehouse asks whether to unlock it', () => {
  store(0, 4, 8);
  const { itemContainer } = openWarehouse();
  const ask = (place: number) => {
    tap(itemContainer, place);
    return agree();
  };
  expect([ask(3), ask(4), sent()]).toEqual([undefined, '是否开启格子？', [[CM.STORAGEVIEW, 0]]]);
});

test('in the fast mode a single tap moves an item into or out of the warehouse', () => {
  store(1, 2, 0);
  const [sword, stored] = [createItem(), createItem()];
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

test('the warehouse window closes after a lost connection', () => {
  store(1, 2, 0);
  openWarehouse();
  resetItemRequests();
  stage.run(0.1);
  expect(Config.g_OpenStore).toBe(false);
});

// ---- better equipment

test('offered equipment is put on after five seconds unless the player closes the offer', () => {
  Config.CurScene = { node: stage.canvas };
  Config.g_ItemScoreRecord = { BoOpen: 1 } as typeof Config.g_ItemScoreRecord;
  const [helmet, ring] = [createItem({ StdMode: 15 }), createItem({ StdMode: 22 })];
  Config.g_BagItemsList.splice(0, 2, helmet, ring);
  offerEquipment([helmet, 4]);
  offerEquipment([ring, 7]);
  const offers = stage.canvas.findComponents(AutoItem);
  expect(new Set(offers.map(({ node }) => node.y)).size).toBe(2);
  offers.at(-1)?.onCloseView();
  stage.run(1.1);
  expect(stage.canvas.findComponents(Label).map(({ text }) => text)).toContain('使用(4)');
  stage.run(3.5);
  expect(sent()).toEqual([]);
  stage.run(0.6);
  expect([sent(), stage.canvas.findComponents(AutoItem)]).toEqual([[[WEAR, 7]], []]);
});

test('the bag marks an item as long as it is better than the worn one', () => {
  const scores = TItemScoreRecord.write({ BoOpen: 1, boBagShow: 1, MaxDC: 1 });
  Config.g_ItemScoreRecord = TItemScoreRecord.read(scores);
  const [helmet, like] = [createItem({ StdMode: 15, MaxDC: 2 }), createItem({ StdMode: 15, MaxDC: 2 })];
  Config.g_BagItemsList[0] = helmet;
  const cell = openBag().itemsLayout.children[0];
  const isMarked = () => Animationmodule.hasAni(cell, `score${cell?.id}`);
  expect(isMarked()).toBe(true);
  wearItem(like, 4);
  expect(isMarked()).toBe(false);
  clearWornSlot(4);
  expect(isMarked()).toBe(true);
});

test('the bag marks a better item as soon as the player has the level for it', () => {
  const scores = TItemScoreRecord.write({ BoOpen: 1, boBagShow: 1, MaxDC: 1 });
  Config.g_ItemScoreRecord = TItemScoreRecord.read(scores);
  Config.g_BagItemsList[0] = createItem({ StdMode: 15, MaxDC: 2, NeedLevel: 31 });
  const cell = openBag().itemsLayout.children[0];
  const isMarked = () => Animationmodule.hasAni(cell, `score${cell?.id}`);
  expect(isMarked()).toBe(false);
  Object.assign(ObjectRole.own?.m_Abil ?? {}, { Level: 31 });
  EventMgr.raiseEvent('UPDATE_BAG');
  expect(isMarked()).toBe(true);
});

test('closing the bag also closes the card of its item', () => {
  const bag = openBag();
  const closed = recordEvents('CLOSE_NEW_ITEM_INFO');
  stage.run(0.1);
  bag.node.destroy();
  stage.run(0.1);
  expect(closed).toHaveLength(1);
});
