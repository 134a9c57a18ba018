import { beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as CellType, OPEN_ITEMINFO_WIN_TYPE, U_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import type { ItemSlot } from '../../../src/defs/records/item';
import { input } from '../../../src/engine/controls/input';
import { screen } from '../../../src/engine/device/screen';
import { EventMgr } from '../../../src/engine/event-bus';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { DragItem, dragItem } from '../../../src/items/cells/drag-item';
import { DragLayer } from '../../../src/items/cells/drag-layer';
import { equipDoll } from '../../../src/items/doll/dolls';
import { newItemInfoWin } from '../../../src/items/info/new-item-info-win';
import { packet } from '../../../src/net/message';
import { MainScene } from '../../../src/scene/main-scene';
import { AlertCtrl, alertPrefab } from '../../../src/ui/alert';
import { PHONE_SCALE, simulateBrowser, stage } from '../stage';
import { connection, createItem, deliver, sentRequests, useBelongings } from './belongings';

prefabs.add([alertPrefab]);
useBelongings();

let box: Node;

beforeEach(() => {
  box = stage.canvas.addChild(new Node('UIBox'));
  box.setSize(1136, 600);
  const layer = box.addChild(new Node('dragLayer'));
  layer.setSize(1136, 600);
  layer.passThrough = true;
  layer.addComponent(DragLayer);
  stage.canvas.addComponent(MainScene);
});

/** A window of that name with two cells, 60 apart; the first is on the left. */
function open(name: string, itemType: CellType, itemsData: ItemSlot[], x: number, maxUnlockCount = 0) {
  const window = box.addChild(new Node(name), 0);
  window.setSize(200, 100);
  window.setPosition(x, 0);
  window.on('touch-start', () => {});
  const cells = [0, 1].map((index) => {
    const node = window.addChild(dragItem.instantiate());
    node.setPosition(60 * index - 30, 0);
    const cell = node.ensureComponent(DragItem);
    const draw = () => {
      cell.showItemUI({ itemsData, itemType, maxUnlockCount }, index);
      if (itemsData[index]) cell.showItemSprite();
    };
    draw();
    return Object.assign(cell, { draw });
  });
  return { window, cells };
}
const bagAt = (x = -200) => open('BagWin', CellType.bagItem, Config.g_BagItemsList, x);

/** Where the cells of a window stand on the screen. */
const at = (x: number, index = 0) => [568 + x + 60 * index - 30, 300] as const;
const drag = (from: readonly [number, number], to: readonly [number, number]) => {
  input.down(1, ...from);
  input.move(1, ...to);
  input.up(1, ...to);
};
const shows = ({ itemSprite }: DragItem) => itemSprite?.active === true;
const question = () => {
  stage.run(0.1);
  return box.child('alert')?.getComponent(AlertCtrl) ?? null;
};

test.each([
  ['a finger', 'phone'],
  ['the mouse', 'computer'],
] as const)('%s carries an item to another cell', (_case, browser) => {
  simulateBrowser(browser);
  const [sword, stored] = [createItem(), createItem()];
  Config.g_BagItemsList[0] = sword;
  Config.g_StoreItemList = [stored, null];
  Object.assign(Config, { g_StoreCount: 1, g_StoreMaxCount: 2 });
  const bag = bagAt();
  open('warehouseBg', CellType.wareHouseItem, Config.g_StoreItemList, 200);
  drag(at(-200), at(-200, 1));
  expect(Config.g_BagItemsList.slice(0, 2)).toEqual([null, sword]);
  for (const cell of bag.cells) cell.draw();
  drag(at(-200, 1), at(200));
  expect([sentRequests.length, shows(bag.cells[1] as DragItem)]).toEqual([0, true]);
  drag(at(-200, 1), at(200, 1));
  expect([sentRequests.map(({ ident }) => ident), Config.g_StoreItemList[1]]).toEqual([[CM.STORAGEVIEW], sword]);
});

test('an item can be dragged while a card is open, and the card closes', () => {
  const sword = createItem();
  Config.g_BagItemsList[0] = sword;
  Object.assign(Config, { g_StoreCount: 0, g_StoreMaxCount: 2, g_StoreItemList: [null, null] });
  bagAt();
  open('warehouseBg', CellType.wareHouseItem, Config.g_StoreItemList, 200);
  const card = box.addChild(newItemInfoWin.instantiate());
  card.setPosition(-500, 300);
  drag(at(-200), at(200));
  expect([Config.g_StoreItemList[0], card.isValid]).toEqual([sword, false]);
});

test('a tap that slips slightly into the next cell does not move the item', () => {
  screen.scale = PHONE_SCALE;
  const sword = createItem();
  Config.g_BagItemsList[0] = sword;
  const tapped = vi.fn();
  bagAt().cells[0]?.node.on('touch-end', tapped);
  const [x, y] = at(-200);
  drag([x + 23, y], [x + 37, y]);
  expect([Config.g_BagItemsList[0], tapped.mock.calls.length]).toEqual([sword, 1]);
});

test('an item dropped on its own cell, or replaced during the drag, is not moved', () => {
  const stack = createItem({ StdMode: 0, Source: 5 }, { Dura: 2, DuraMax: 9 });
  Config.g_BagItemsList[0] = stack;
  const { cells } = bagAt();
  drag(at(-200), [at(-200)[0] + 10, 300]);
  drag(at(-200, 1), at(-200));
  expect(Config.g_BagItemsList[1]).toBe(null);
  // During the drag, something else may come into its place.
  for (const there of [stack, createItem(), null]) {
    input.down(1, ...at(-200));
    input.move(1, ...at(-200, 1));
    Config.g_BagItemsList[0] = there;
    input.up(1, ...at(-200, there === stack ? 0 : 1));
    expect([sentRequests, Config.g_BagItemsList.slice(0, 2)]).toEqual([[], [there, null]]);
  }
  expect(cells[0]?.itemSprite?.active).toBe(true);
});

test('when a new list of the bag moves the items under a finger, none moves but the one that was pressed', () => {
  const [sword, ring] = [createItem(), createItem()];
  Config.g_BagItemsList.splice(0, 2, sword, ring);
  Object.assign(Config, { g_StoreCount: 0, g_StoreMaxCount: 2, g_StoreItemList: [null, null] });
  const { cells } = bagAt();
  open('warehouseBg', CellType.wareHouseItem, Config.g_StoreItemList, 200);
  const receiveList = () => {
    stage.run(0.1);
    Config.g_BagItemsList.splice(0, 2, ...Config.g_BagItemsList.slice(0, 2).reverse());
    for (const cell of cells) cell.draw();
  };
  // The list comes before the finger has left the cell.
  input.down(1, ...at(-200));
  receiveList();
  input.move(1, ...at(200));
  input.up(1, ...at(200));
  expect([sentRequests, Config.g_BagItemsList.slice(0, 2)]).toEqual([[], [ring, sword]]);
  // The list comes while the item is on its way.
  input.down(1, ...at(-200));
  input.move(1, 568, 300);
  receiveList();
  input.up(1, ...at(200));
  expect([Config.g_StoreItemList[0], Config.g_BagItemsList.slice(0, 2)]).toEqual([ring, [sword, null]]);
});

test.each<[string, (window: Node) => void]>([
  ['its window closes', (window) => window.destroy()],
  ['the touch is cancelled', () => input.cancel(1)],
  ['the connection is lost', () => (connection.isOpen = false)],
])('a dragged item stays in the bag when %s', (_case, happens) => {
  const sword = createItem();
  Config.g_BagItemsList[0] = sword;
  Object.assign(Config, { g_StoreCount: 0, g_StoreMaxCount: 2, g_StoreItemList: [null, null] });
  const { window, cells } = bagAt();
  open('warehouseBg', CellType.wareHouseItem, Config.g_StoreItemList, 200);
  input.down(1, ...at(-200));
  input.move(1, 568, 100);
  expect(shows(cells[0] as DragItem)).toBe(false);
  happens(window);
  stage.run(0.1);
  input.up(1, ...at(200));
  expect([sentRequests, Config.g_BagItemsList[0], Config.g_StoreItemList]).toEqual([[], sword, [null, null]]);
  if (window.isValid) expect(shows(cells[0] as DragItem)).toBe(true);
});

test.each([
  ['beside the cells of the bag stays in its cell', -200, 40, false],
  ['beside the cells of the warehouse stays in its cell', 200, 40, false],
  ['on the ground is only thrown away after a question', 0, 200, true],
])('an item dropped %s', (_case, x, y, asks) => {
  Config.g_BagItemsList[0] = createItem();
  const { cells } = bagAt();
  open('warehouseBg', CellType.wareHouseItem, [null, null], 200);
  drag(at(-200), [568 + x, 300 + y]);
  expect([shows(cells[0] as DragItem), question() !== null]).toEqual([true, asks]);
});

test.each([
  ['is given to the hero', 0, [CM.MASTERBAGTOHEROBAG], 200, false],
  ["stays if the hero's bag is full", 5, [], 200, true],
  ["stays if the player's bag lies over it", 0, [], -140, false],
])("an item dropped on the hero's bag %s", (_case, g_HeroBagCount, requests, x, isTold) => {
  const sword = createItem();
  Config.g_BagItemsList[0] = sword;
  Object.assign(Config, { g_HeroBagNum: 5, g_HeroBagCount });
  const heroBag = box.addChild(new Node('HeroBagWin'));
  heroBag.setSize(200, 100);
  heroBag.setPosition(x, 0);
  heroBag.on('touch-start', () => {});
  bagAt().window.bringToFront();
  drag(at(-200), [568 + x, 340]);
  expect([sentRequests.map(({ ident }) => ident), Config.g_BagItemsList[0], question() !== null]).toEqual([
    requests,
    requests.length ? null : sword,
    isTold,
  ]);
});

test.each([
  ['a single item', { StdMode: 2 }, '', 1],
  ['the typed number of pieces of a stack', { StdMode: 0, Source: 5 }, '3', 3],
  ['a number of pieces typed in full-width digits', { StdMode: 0, Source: 5 }, '３', 3],
  ['nothing if no valid number is typed', { StdMode: 0, Source: 5 }, '3x', 0],
])('dragging onto the ground throws away %s', (_case, s, typed, count) => {
  const thing = createItem(s, { Dura: 10, DuraMax: 20 });
  Config.g_BagItemsList.splice(0, 2, createItem({ Name: '铁剑' }), thing);
  Config.g_DrugItemsList[3] = thing;
  bagAt();
  drag(at(-200, 1), [568, 500]);
  const answer = (text = '') => {
    const alert = question();
    if (!alert) return;
    alert.edittyp.text = text;
    alert.btn(alert.surnBtn.node);
  };
  answer();
  if (typed) answer(typed);
  expect(sentRequests.map(({ ident, record, param }) => [ident, record, param])).toEqual(
    count ? [[CM.DROPITEM, thing.MakeIndex, count]] : [],
  );
  expect(Config.g_BagItemsList[1]).toBe(count ? null : thing);
  // The rest of a stack comes back: it keeps its place on the drug bar.
  if (count !== 1) expect(Config.g_DrugItemsList[3]).toBe(thing);
});

test('confirming to throw an item away does nothing if the item has left the bag', () => {
  Config.g_BagItemsList[0] = createItem();
  bagAt();
  drag(at(-200), [568, 500]);
  const alert = question();
  Config.g_BagItemsList[0] = null;
  alert?.btn(alert.surnBtn.node);
  expect(sentRequests).toEqual([]);
});

test('a bag item dropped where a bag cell and a warehouse cell overlap goes to the bag cell', () => {
  const sword = createItem();
  Config.g_BagItemsList[0] = sword;
  Object.assign(Config, { g_StoreCount: 0, g_StoreMaxCount: 2, g_StoreItemList: [null, null] });
  const store = open('warehouseBg', CellType.wareHouseItem, Config.g_StoreItemList, -140);
  store.window.setSize(120, 100);
  const { cells } = bagAt();
  drag(at(-200), at(-200, 1));
  expect([Config.g_BagItemsList[1], sentRequests]).toEqual([sword, []]);
  for (const cell of cells) cell.draw();
  store.window.setPosition(200, 0);
  const cover = box.addChild(new Node('HumWin'));
  cover.setSize(200, 100);
  cover.setPosition(200, 0);
  cover.on('touch-start', () => {});
  drag(at(-200, 1), at(200, 1));
  expect([Config.g_BagItemsList[1], sentRequests, question()]).toEqual([sword, [], null]);
});

test('a ring dropped on the god-bless bag goes there, not to the figure behind it', () => {
  Config.g_BagItemsList[0] = createItem({ StdMode: 22, OverLap: 5 });
  bagAt();
  open('ShousWin', CellType.shenyou, [], 200);
  open('HumWin', CellType.HumanItem, [], 200);
  drag(at(-200), at(200));
  expect(sentRequests.map(({ ident }) => ident)).toEqual([CM.TAKEONITEM]);
});

test('a box of an NPC dialog shows how many pieces of a stack are left', () => {
  const [fangs, sword] = [
    createItem({ StdMode: 40, Reserved: 1, Reserved1: 20 }, { Dura: 4 }),
    createItem({}, { Dura: 9000 }),
  ];
  const { cells } = open('NewNpcWin', CellType.OkBar, [fangs, sword], 0);
  for (const one of [fangs, sword]) EventMgr.raiseEvent('CHANGE_COUNT_TEXT', { ...one, Dura: one.Dura - 1 });
  expect(cells.map(({ itemNum }) => itemNum?.text)).toEqual(['x4', '']);
});

test('a stack dragged onto another one stays hidden while the answer may still come', () => {
  const fangs = [4, 2].map((Dura) => createItem({ StdMode: 40, Reserved: 1, Reserved1: 20 }, { Dura, DuraMax: 20 }));
  Config.g_BagItemsList.splice(0, 2, ...fangs);
  const { cells } = bagAt();
  drag(at(-200), at(-200, 1));
  expect(sentRequests.map(({ ident }) => ident)).toEqual([CM.OVERLAPITEM]);
  stage.run(5);
  expect(cells.map(shows)).toEqual([false, true]);
  stage.run(5);
  expect(cells.map(shows)).toEqual([true, true]);
});

test('a worn item that was dragged off twice is seen again after the server has refused it', () => {
  const necklace = createItem();
  Config.g_UserItemList[U_Type.NECKLACE] = necklace;
  bagAt();
  const doll = box.addChild(equipDoll.instantiate(), 0).ensureComponent(equipDoll.ComponentType);
  doll.node.setPosition(200, 0);
  const draw = () => doll.initEquipData(Config.g_UserItemList, OPEN_ITEMINFO_WIN_TYPE.HUMWIN);
  draw();
  const cell = doll.node.find(`cells/${U_Type.NECKLACE}/${U_Type.NECKLACE}`);
  const { x, y } = cell?.worldPosition ?? { x: 0, y: 0 };
  for (let times = 0; times < 2; times++) drag([x, y], at(-200));
  expect([sentRequests.map(({ ident }) => ident), cell?.child('icon')?.active]).toEqual([[CM.TAKEOFFITEM], false]);
  deliver(packet(SM.TAKEOFF_FAIL, { record: necklace.MakeIndex }));
  draw();
  expect([Config.g_UserItemList[U_Type.NECKLACE], cell?.child('icon')?.active]).toEqual([necklace, true]);
});
