import { beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as CellType, OPEN_ITEMINFO_WIN_TYPE } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import { TItemScoreRecord } from '../../../src/defs/records/item-score';
import type { MainSceneSlot } from '../../../src/defs/state/slots';
import { playerAutoHandleItem, wearOfferedItem } from '../../../src/items/auto-wear';
import { dropOnCell } from '../../../src/items/drop-rules';
import { bagActions } from '../../../src/items/info/actions/bag-actions';
import { heroActions } from '../../../src/items/info/actions/hero-actions';
import { equipmentItems, moveItemToBackpack, storeItemToWareHouse } from '../../../src/items/item-moves';
import { resetItemRequests } from '../../../src/items/lists/requests-in-flight';
import { getItemType } from '../../../src/items/rules/slots';
import { packet } from '../../../src/net/message';
import { connection, createItem, deliver, recordEvents, sentRequests, useBelongings } from './belongings';

useBelongings();
beforeEach(() => {
  Config.MainScene = null;
  Config.g_OpenIdx = OPEN_ITEMINFO_WIN_TYPE.BAG;
});

const ring = (MaxDC = 1, s = {}) => createItem({ StdMode: 22, Name: '玉戒', DBName: '玉戒', MaxDC, ...s });
const carry = <T extends ReturnType<typeof createItem>>(it: T, place = 0) => {
  Config.g_BagItemsList[place] = it;
  return it;
};
const sent = () => sentRequests.splice(0).map(({ ident, record, param }) => [ident, record, param]);
const slots = () => sent().map(([, , slot]) => slot);

test('a new ring goes to the free hand, or replaces the left and the right one in turn', () => {
  equipmentItems(ring(), 7);
  Config.g_UserItemList[7] = ring();
  equipmentItems(ring(), 7);
  Config.g_UserItemList[8] = ring();
  for (let times = 0; times < 3; times++) equipmentItems(ring(), 7);
  expect(slots()).toEqual([7, 8, 7, 8, 7]);
});

test('while the jewellery box is open, jewels that fit it are put into it, and other items are worn as usual', () => {
  Config.MainScene = { openShouShi: true } as MainSceneSlot;
  Config.g_UserItemList[30] = ring();
  equipmentItems(createItem({ StdMode: 19, OverLap: 6, Expand1: 3 }), 207);
  equipmentItems(createItem({ StdMode: 19, OverLap: 3 }), 3);
  equipmentItems(createItem({ StdMode: 5 }), 1);
  expect(slots()).toEqual([32, 31, 1]);
});

test('the request to put on a title contains its full name, and a refusal puts nothing into the bag', () => {
  const title = createItem({ StdMode: 70, Name: '侠客(*)甲' });
  equipmentItems(title, 52);
  expect([sentRequests[0]?.param, sentRequests[0]?.decodeText()]).toEqual([52, '侠客(*)甲']);
  deliver(packet(SM.TAKEON_FAIL, { record: title.MakeIndex }));
  expect(Config.g_BagItemsList.every((it) => it === null)).toBe(true);
});

const openStore = (count: number) => Object.assign(Config, { g_StoreType: 1, g_StoreCount: count, g_StoreMaxCount: 3 });

test('an item can be stored and taken out, and a refusal puts it back in its place', () => {
  const sword = carry(createItem());
  Config.g_DrugItemsList[0] = sword;
  expect(storeItemToWareHouse(sword)).toBe(false);
  openStore(3);
  expect(storeItemToWareHouse(sword)).toBe(false);
  openStore(1);
  expect(storeItemToWareHouse(sword, 2)).toBe(true);
  expect([Config.g_StoreItemList, Config.g_StoreCount, Config.g_BagItemsList[0]]).toEqual([
    [null, null, sword],
    2,
    null,
  ]);
  expect(Config.g_DrugItemsList[0]).toBe(null);
  moveItemToBackpack(sword);
  expect([Config.g_StoreItemList[2], Config.g_StoreCount]).toEqual([null, 1]);
  deliver(packet(SM.STORAGEVIEW, { tag: 1, series: 1 }));
  expect([Config.g_StoreItemList[2], Config.g_StoreCount]).toEqual([sword, 2]);
  moveItemToBackpack(sword);
  deliver(packet(SM.STORAGEVIEW, { record: sword.MakeIndex }));
  expect([Config.g_BagItemsList[0], Config.g_StoreItemList[2], Config.g_StoreCount]).toEqual([sword, null, 1]);
  expect(sent().map(([, , way]) => way)).toEqual([3, 1, 1]);
});

test.each([
  ['first kind', 1 << 30, [3, 1]],
  ['second kind', 0, [4, 2]],
])('each kind of warehouse has its own requests for storing and taking out: %s', (_case, record, ways) => {
  deliver(packet(SM.STORAGEVIEW, { record, tag: 40 }));
  const sword = carry(createItem());
  storeItemToWareHouse(sword);
  moveItemToBackpack(sword);
  expect(slots()).toEqual(ways);
});

test('an item that is too heavy for the player stays in the warehouse', () => {
  const heard = recordEvents('show_log');
  const anvil = createItem({ Weight: 101 });
  Config.g_StoreItemList = [anvil];
  expect([moveItemToBackpack(anvil), sent(), Config.g_StoreItemList]).toEqual([false, [], [anvil]]);
  expect(heard).toEqual([['show_log', [{ txt: '负重超出', color: '#ff0000' }]]]);
});

test.each([
  ['a second ring on his free hand', {}, [8]],
  ['nothing that belongs in a jewellery box', { OverLap: 2 }, []],
  ['nothing that belongs in a god-bless bag', { OverLap: 4 }, []],
])('the hero puts on %s', (_case, s, places) => {
  Config.g_HeroItemList = [];
  Config.g_HeroItemList[7] = ring();
  const other = ring(1, s);
  Config.g_HeroBagItemsList = [other];
  heroActions.英雄装备({ item: other, slot: getItemType(other.s), count: 1 });
  expect(slots()).toEqual(places);
});

test("the hero keeps an item if the player's bag is full", () => {
  Config.g_BagItemsList = Config.g_BagItemsList.map(() => createItem());
  const sword = createItem();
  Config.g_HeroBagItemsList = [sword];
  heroActions.转回主人({ item: sword, slot: -1, count: 1 });
  expect([sent(), Config.g_HeroBagItemsList]).toEqual([[], [sword]]);
});

// ---- better items

const scoreByAttack = () => {
  Config.g_ItemScoreRecord = TItemScoreRecord.read(TItemScoreRecord.write({ BoOpen: 1, MaxDC: 1 }));
  Config.GlobalCfglist.autoWear = true;
};
const wear = (it: ReturnType<typeof createItem>, slot: number) => {
  Config.g_UserItemList[slot] = it;
};

test.each<[string, tag: number, MaxDC: number, wants: boolean, offers: number, more?: { NeedLevel: number }]>([
  ['that is better is offered', 0, 9, true, 1],
  ['that is worse is not offered', 0, 1, true, 0],
  ['that only came back to the bag is not offered', 2, 9, true, 0],
  ['is not offered if the player has switched this off', 0, 9, false, 0],
  ["is not offered if the player's level is too low", 0, 9, true, 0, { NeedLevel: 31 }],
])('a helmet %s', (_case, tag, MaxDC, wants, offers, more) => {
  scoreByAttack();
  Config.GlobalCfglist.autoWear = wants;
  wear(createItem({ StdMode: 15, MaxDC: 5 }), 4);
  const heard = recordEvents('OFFER_EQUIPMENT');
  playerAutoHandleItem(createItem({ StdMode: 15, MaxDC, ...more }), tag);
  expect(heard).toHaveLength(offers);
});

test('an offered ring that does not beat the left one goes to the right hand', () => {
  scoreByAttack();
  wear(ring(9), 7);
  wearOfferedItem(carry(ring(5)), 7);
  expect(slots()).toEqual([8]);
});

test('offered items are put on one by one, and only if they are still better', () => {
  scoreByAttack();
  const helmet = (MaxDC: number, place: number) => carry(createItem({ StdMode: 15, MaxDC }), place);
  const [first, worse, better, sold] = [helmet(5, 0), helmet(3, 1), helmet(7, 2), helmet(9, 3)];
  for (const it of [first, worse, better, sold]) wearOfferedItem(it, 4);
  Config.g_BagItemsList[3] = null;
  const answer = (record: number) => deliver(packet(SM.TAKEON_OK, { record }));
  expect(sent()).toEqual([[CM.TAKEONITEM, first.MakeIndex, 4]]);
  const byHand = createItem();
  equipmentItems(byHand, 1);
  answer(byHand.MakeIndex);
  expect(sent()).toHaveLength(1);
  answer(first.MakeIndex);
  expect(sent()).toEqual([[CM.TAKEONITEM, better.MakeIndex, 4]]);
  answer(better.MakeIndex);
  expect([sent(), Config.g_autoEquipItemList]).toEqual([[], []]);
  // The player takes an offer after he has put on something better.
  wearOfferedItem(worse, 4);
  expect(sent()).toEqual([]);
});

test.each<[string, end: () => void]>([
  ['was waiting when the connection was lost', resetItemRequests],
  ['was refused', () => deliver(packet(SM.TAKEON_FAIL))],
])('an offered item that %s does not block later ones', (_case, end) => {
  scoreByAttack();
  for (const MaxDC of [5, 7]) {
    wearOfferedItem(carry(createItem({ StdMode: 15, MaxDC })), 4);
    expect(sent()).toHaveLength(1);
    end();
  }
});

// ---- drag and drop

const dragged = (dragItemType: CellType, itemData: ReturnType<typeof createItem>, indexInList = 0) => ({
  dragItemType,
  itemData,
  indexInList,
});
const onto = (type: CellType, index = 5, there: ReturnType<typeof createItem> | null = null, boxType = '*') => ({
  type,
  index,
  item: there,
  boxType,
});
const drug = (s = {}, own = {}) => createItem({ StdMode: 0, Name: '小红药', DBName: '小红药', ...s }, own);
const stack = (Dura: number) => drug({ Source: 5 }, { Dura, DuraMax: 10 });
const fangs = (Dura: number) => createItem({ StdMode: 40, Reserved: 1, Reserved1: 10 }, { Dura, DuraMax: 10 });

test('items can be dragged only between the allowed kinds of cells', () => {
  const cells = [0, 1, 2, 3, 4, 5, 6, 7, 8] as CellType[];
  const boxRing = () => ring(1, { OverLap: 6 });
  const taken = cells.map((source) =>
    cells
      .filter((target) => {
        Config.resetConfig();
        openStore(1);
        const it =
          source === CellType.bagItem && target >= CellType.Shoushi && target !== CellType.fashion ? boxRing() : ring();
        if (source === CellType.bagItem) carry(it);
        if (source >= CellType.HumanItem) wear(it, 7);
        const place = target === CellType.Shoushi ? 30 : target === CellType.shenyou ? 40 : 7;
        return dropOnCell(dragged(source, it, source >= CellType.HumanItem ? 7 : 0), onto(target, place));
      })
      .map((target) => CellType[target]),
  );
  const all = ['bagItem', 'wareHouseItem', 'jiaoyiItem', 'OkBar', 'HumanItem', 'Shoushi', 'shenyou', 'fashion'];
  expect(taken).toEqual([
    all,
    ['bagItem', 'wareHouseItem'],
    [],
    ['bagItem', 'shortcutBar'],
    ['bagItem'],
    ['bagItem'],
    ['bagItem'],
    ['bagItem'],
    ['bagItem'],
  ]);
});

test.each([
  ['stack of potions joins one with room', stack(3), stack(9), CM.OVERLAPDRUG, true],
  ['stack of potions does not join a full one', stack(3), stack(10), 0, false],
  ['potion that cannot be stacked changes places with another one', drug(), drug(), 0, true],
  ['stack of material joins one with room', fangs(3), fangs(8), CM.OVERLAPITEM, true],
  ['stack of material does not join a full one', fangs(3), fangs(9), 0, false],
])('a dragged %s', (_case, source, target, ident, isTaken) => {
  carry(source, 0);
  carry(target, 5);
  expect(dropOnCell(dragged(CellType.bagItem, source), onto(CellType.bagItem, 5, target))).toBe(isTaken);
  expect(sent().map(([id, record]) => [id, record])).toEqual(ident ? [[ident, source.MakeIndex]] : []);
  expect(Config.g_BagItemsList[5]).toBe(ident || !isTaken ? target : source);
});

test('the button for stacking chooses the first stack with room and the same binding', () => {
  const [bound, full, free, own] = [fangs(2), fangs(10), fangs(3), fangs(4)];
  bound.s.IsBind = 1;
  for (const [place, stack] of [bound, full, free, own].entries()) carry(stack, place);
  bagActions.叠加({ item: own, slot: -1, count: 1 });
  expect(sent()).toEqual([[CM.OVERLAPITEM, own.MakeIndex, free.MakeIndex]]);
});

test('a potion can be dragged to the drug bar only once, and stays in the bag', () => {
  const potion = carry(drug());
  dropOnCell(dragged(CellType.bagItem, potion), onto(CellType.shortcutBar, 2));
  dropOnCell(dragged(CellType.bagItem, potion), onto(CellType.shortcutBar, 3));
  expect([Config.g_DrugItemsList, Config.g_BagItemsList[0]]).toEqual([[null, null, potion, null, null, null], potion]);
});

test('a box of an NPC dialog accepts only its kinds of items and returns the old item', () => {
  const [sword, former] = [carry(createItem(), 3), createItem()];
  Config.g_boxItemArr[1] = former;
  const box = (kinds: string) => onto(CellType.OkBar, 1, former, kinds);
  expect(dropOnCell(dragged(CellType.bagItem, sword, 3), box('15,50'))).toBe(false);
  expect(dropOnCell(dragged(CellType.bagItem, sword, 3), box('15,5'))).toBe(true);
  expect(Config.g_BagItemsList[3]).toBe(former);
  sentRequests.length = 0;
  dropOnCell(dragged(CellType.OkBar, sword, 1), onto(CellType.bagItem));
  expect([sentRequests.map(({ record: step }) => step), Config.g_BagItemsList[0]]).toEqual([[2, 1], sword]);
});

test('a worn ring dropped on another one in the bag changes places with it', () => {
  for (const slot of [7, 8]) wear(Object.assign(ring(), { tag: slot }), slot);
  for (const slot of [8, 7, 7]) {
    const [worn, other] = [Config.g_UserItemList[slot] as TClientItem, carry(ring(), 5)];
    dropOnCell(dragged(CellType.HumanItem, worn, slot), onto(CellType.bagItem, 5, other));
    expect(sent()).toEqual([[CM.TAKEONITEM, other.MakeIndex, slot]]);
  }
});

test.each([
  ['the body', CellType.HumanItem, 8],
  ['the jewellery box', CellType.Shoushi, 32],
  ['the god-bless bag', CellType.shenyou, 42],
])('an item dragged from %s to the bag is taken off from the right slot', (_case, cell, slot) => {
  const worn = ring();
  wear(worn, slot);
  dropOnCell(dragged(cell, worn, slot), onto(CellType.bagItem, 5));
  expect(sent()).toEqual([[CM.TAKEOFFITEM, worn.MakeIndex, slot]]);
});

test('an item can be moved to a cell of the warehouse far behind the last item', () => {
  const sword = createItem();
  Config.g_StoreItemList = [sword];
  dropOnCell(dragged(CellType.wareHouseItem, sword), onto(CellType.wareHouseItem, 3));
  expect(Config.g_StoreItemList).toEqual([null, null, null, sword]);
});

test('without a connection a dragged item stays where it was', () => {
  connection.isOpen = false;
  const [sword, worn, stored] = [carry(createItem()), createItem(), createItem()];
  wear(worn, 1);
  openStore(1);
  Config.g_StoreItemList = [stored];
  const targets = [CellType.wareHouseItem, CellType.jiaoyiItem, CellType.OkBar, CellType.HumanItem];
  expect(targets.some((type) => dropOnCell(dragged(CellType.bagItem, sword), onto(type, 1)))).toBe(false);
  expect(dropOnCell(dragged(CellType.HumanItem, worn, 1), onto(CellType.bagItem))).toBe(false);
  expect(dropOnCell(dragged(CellType.wareHouseItem, stored), onto(CellType.bagItem))).toBe(false);
  expect([Config.g_BagItemsList[0], Config.g_UserItemList[1], Config.g_StoreItemList]).toEqual([sword, worn, [stored]]);
});
