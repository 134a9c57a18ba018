import { deflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as CellType, U_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { type ClientItemInput, TClientItem } from '../../../src/defs/records/item';
import { TClientMagic } from '../../../src/defs/records/magic';
import { dropOnGround, dropSingleItem } from '../../../src/items/cells/drop-on-ground';
import { dropOnCell } from '../../../src/items/drop-rules';
import { tradeActions } from '../../../src/items/info/actions/trade-actions';
import { storeItemToWareHouse } from '../../../src/items/item-moves';
import {
  delBagItemByName,
  delBagItems,
  giveFromBag,
  selfAddItem,
  sendAndTakeFromBag,
} from '../../../src/items/lists/bag';
import { putOnDrugBar, resetDrugBar } from '../../../src/items/lists/drug-bar';
import { sendAndTakeFromHeroBag } from '../../../src/items/lists/hero';
import { returnBoxes } from '../../../src/items/lists/npc-boxes';
import {
  requestBagList,
  resetItemRequests,
  sendItemRequest,
  sendUnconfirmedItemRequest,
} from '../../../src/items/lists/requests-in-flight';
import {
  HeroDropItems,
  heroEat,
  sendDropItem,
  sendEat,
  sendStackThing,
  sendTranslateItem,
  TakeOffItem,
  TakeOnItem2,
} from '../../../src/items/net/requests';
import { packet } from '../../../src/net/message';
import { encode6Bit } from '../../../src/net/sixbit';
import { getSaveData, setSaveData } from '../../../src/res/loading/save-data';
import { addJiaoYiItems } from '../../../src/trade/deal/offers';
import { stage } from '../stage';
import {
  connection,
  createItem,
  deliver,
  recordEvents,
  sentRequests,
  simulateOpenWindows,
  useBelongings,
} from './belongings';

useBelongings();

const bytes = (it: TClientItem) => TClientItem.write(it as ClientItemInput);
const one = (ident: number, it: TClientItem, tag = 0) => packet(ident, { tag, bytes: bytes(it) });
const itemsMessage = (ident: number, items: TClientItem[]) => {
  const raw = encode6Bit(deflateSync(TClientItem.writeMany(items as ClientItemInput[])));
  return packet(ident, { param: raw.length, series: items.length, raw });
};
const numbers = (list: readonly (TClientItem | null)[]) => list.flatMap((it) => it?.MakeIndex ?? []);
const bag = () => numbers(Config.g_BagItemsList);

const potions = (Dura = 5) => createItem({ StdMode: 0, Source: 5, Name: '小红药', Looks: 25 }, { Dura, DuraMax: 20 });
const ring = (s = {}) => createItem({ StdMode: 22, Name: '玉戒', ...s });

test("the bag shows the items of the server's list in order and up to its size", () => {
  const items = Array.from({ length: 48 }, () => createItem());
  deliver(itemsMessage(SM.BAGITEMS, items));
  expect(bag()).toEqual(numbers(items.slice(0, 46)));
  Config.g_ClientConfig.boExtendDB = 1;
  deliver(packet(SM.EXTENDBAGSLOT, { record: 2 }), itemsMessage(SM.BAGITEMS, items));
  expect(bag()).toEqual(numbers(items));
  Config.g_BagItemsList[3] = null;
  deliver(packet(SM.EXTENDBAGSLOT, { record: 0 }));
  expect([bag(), Config.g_BagItemsList.length]).toEqual([numbers(items.filter((_it, i) => i !== 3)), 47]);
  const size = (record: number) => {
    deliver(packet(SM.EXTENDBAGSLOT, { record }), itemsMessage(SM.BAGITEMS, items));
    return Config.g_BagItemsList.length;
  };
  expect([size(-40), size(2 ** 31 - 1)]).toEqual([46, 1046]);
});

test('a late list of the bag does not bring back items that were just thrown away or stored', () => {
  const [thrown, kept, stored] = [createItem(), createItem(), createItem()];
  const list = itemsMessage(SM.BAGITEMS, [thrown, kept, stored]);
  deliver(list);
  Object.assign(Config, { g_StoreType: 1, g_StoreCount: 0, g_StoreMaxCount: 3 });
  for (const it of [thrown, kept]) sendAndTakeFromBag(it, sendDropItem(it, 1));
  storeItemToWareHouse(stored);
  deliver(list);
  expect(bag()).toEqual([]);
  deliver(
    packet(SM.DROPITEM_SUCCESS, { record: thrown.MakeIndex }),
    packet(SM.DROPITEM_FAIL, { record: kept.MakeIndex }),
  );
  expect(bag()).toEqual([kept.MakeIndex]);
  // If the server never answers, its list counts after a while.
  requestBagList();
  stage.run(4);
  deliver(list);
  expect(bag()).toEqual(numbers([thrown, kept, stored]));
});

test('if the server still lists a stored item in the bag, the client moves it back there', () => {
  const stored = createItem();
  const list = itemsMessage(SM.BAGITEMS, [stored]);
  deliver(list);
  Object.assign(Config, { g_StoreType: 1, g_StoreCount: 0, g_StoreMaxCount: 3 });
  storeItemToWareHouse(stored);
  stage.clock.advance(9000);
  deliver(list);
  expect([bag(), numbers(Config.g_StoreItemList), Config.g_StoreCount]).toEqual([[stored.MakeIndex], [], 0]);
});

test('if an offer for sale is refused after a new list of the bag, the client requests the list again', () => {
  const offered = createItem();
  deliver(itemsMessage(SM.BAGITEMS, [offered]));
  sendUnconfirmedItemRequest(sendTranslateItem(offered, 5), offered);
  delBagItems(offered.MakeIndex);
  requestBagList();
  deliver(itemsMessage(SM.BAGITEMS, []));
  sentRequests.length = 0;
  deliver(packet(SM.SELLITEM_FULL));
  expect(sentRequests.map(({ ident }) => ident)).toEqual([CM.QUERYBAGITEMS]);
});

test('a refused offer for sale returns the item that the server names, or else the latest one', () => {
  const [sold, latest, named] = [createItem(), createItem(), createItem()];
  for (const one of [sold, latest, named]) {
    selfAddItem(one);
    giveFromBag(one, sendTranslateItem(one, 5));
  }
  deliver(packet(SM.SELLITEM_FAIL, { record: named.MakeIndex }));
  expect(bag()).toEqual([named.MakeIndex]);
  deliver(packet(SM.SELLITEM_FULL));
  expect(bag()).toEqual([named.MakeIndex, latest.MakeIndex]);
});

test('a damaged list of the bag leaves the bag unchanged', () => {
  const known = createItem();
  deliver(itemsMessage(SM.BAGITEMS, [known]));
  const { raw } = readBody(itemsMessage(SM.BAGITEMS, [createItem(), createItem()]));
  deliver(
    packet(SM.BAGITEMS, { param: raw.length, series: 3, raw }),
    packet(SM.BAGITEMS, { param: 9, series: 1, raw }),
  );
  expect(bag()).toEqual([known.MakeIndex]);
});
const readBody = ({ body }: { body: string }) => ({ raw: body });

test('an added item appears in the bag only once, and not while it lies in an NPC dialog', () => {
  const [known, boxed] = [createItem(), createItem()];
  simulateOpenWindows('BagWin');
  Config.g_StoreCount = 2;
  selfAddItem(createItem());
  selfAddItem(known);
  const heard = recordEvents('updateItemByIndex', 'SCREEN_REFRESH_SEARCHITEMS', 'SHOWDRUG_ITEMS', 'SHOW_BAG_HINT');
  deliver(one(SM.ADDITEM, known));
  expect([bag().length, heard]).toEqual([
    2,
    [
      ['updateItemByIndex', 1],
      ['SCREEN_REFRESH_SEARCHITEMS', undefined],
      ['SHOWDRUG_ITEMS', undefined],
      ['SHOW_BAG_HINT', undefined],
    ],
  ]);
  Config.g_boxItemArr[2] = boxed;
  // With this tag the server tells of a thing that lies elsewhere.
  deliver(one(SM.ADDITEM, boxed), one(SM.ADDITEM, createItem(), 9));
  // None of them has left the warehouse.
  expect([bag().length, Config.g_StoreCount]).toEqual([2, 2]);
  deliver(one(SM.UPDATEITEM, { ...boxed, Dura: 7 }));
  expect(Config.g_boxItemArr[2]?.Dura).toBe(7);
});

// The card of an upgraded item has marked its name.
test.each(['赤铜锭', '(*)赤铜锭'])('%s replaces the item in a full NPC box if the server puts it there', (Name) => {
  const [former, next] = [createItem(), createItem({ Name })];
  Config.G_NPC_ID = 9;
  Config.g_boxItemArr[1] = former;
  selfAddItem(next);
  deliver(packet(SM.BOXITEM, { record: 3, text: '1/赤铜锭/0' }));
  expect([Config.g_boxItemArr[1], bag()]).toEqual([next, [former.MakeIndex]]);
  expect(sentRequests.map((one) => [one.record, one.decodeText()])).toEqual([
    [0, `9/1/${next.MakeIndex}/0`],
    [2, `9/1/${former.MakeIndex}`],
    [1, `9/1/${former.MakeIndex}`],
  ]);
  // The dialog closes.
  sentRequests.length = 0;
  returnBoxes();
  expect([sentRequests.map((one) => [one.record, one.decodeText()]), bag()]).toEqual([
    [[3, '0/0']],
    [former.MakeIndex, next.MakeIndex],
  ]);
});

test('hints about received and lost items report the difference in pieces', () => {
  const stack = potions(3);
  const heard = recordEvents('item_hint', 'SHOWDRUG_ITEMS');
  const changes = () => heard.splice(0).flatMap(([name, data]) => (name === 'item_hint' ? (data as unknown[])[1] : []));
  deliver(one(SM.ADDITEM, stack));
  expect(changes()).toEqual([3]);
  for (const Dura of [5, 1]) deliver(one(SM.UPDATEITEM, { ...stack, Dura }));
  expect(changes()).toEqual([2, -4]);
  deliver(one(SM.UPDATEITEM, createItem()));
  expect(heard).toEqual([['SHOWDRUG_ITEMS', undefined]]);
});

const createTownStone = () => createItem({ StdMode: 2, Shape: 5, Name: '回城石' }, { Dura: 1000, DuraMax: 1000 });
test.each([
  ['a hint reports one lost potion when the player drinks from a stack', potions(5), 4, [-1]],
  ['no hint appears when a teleport stone comes back with fewer uses', createTownStone(), 900, []],
])('%s', (_case, used, Dura, hints) => {
  selfAddItem(used);
  const heard = recordEvents('item_hint');
  delBagItemByName(used.s.Name);
  expect(bag()).toEqual([]);
  const { MakeIndex: record } = used;
  deliver(packet(SM.EAT_OK, { record }), one(SM.ADDITEM, { ...used, Dura }, 2));
  expect([heard.map(([, data]) => (data as unknown[])[1]), bag()]).toEqual([hints, [record]]);
});

test('a used teleport stone that is thrown away and picked up again is announced', () => {
  const used = createTownStone();
  selfAddItem(used);
  delBagItemByName(used.s.Name, true);
  const { MakeIndex: record } = used;
  const rest = { ...used, Dura: 900 };
  deliver(packet(SM.EAT_OK, { record }), one(SM.ADDITEM, rest, 2));
  sendAndTakeFromBag(rest, sendDropItem(rest, 1));
  const heard = recordEvents('item_hint');
  deliver(packet(SM.DROPITEM_SUCCESS, { record }), one(SM.ADDITEM, rest, 2));
  expect(heard.map(([, data]) => (data as unknown[])[1])).toEqual([1]);
});

test('an item with several uses stays in the bag while it is used', () => {
  const stone = createItem({ Name: '回城石' });
  selfAddItem(stone);
  expect([delBagItemByName('回城石', true), bag(), sentRequests[0]?.record]).toEqual([
    true,
    [stone.MakeIndex],
    stone.MakeIndex,
  ]);
});

test.each([
  ['is gone when the server accepts', SM.DROPITEM_SUCCESS, 0, false],
  ['returns to the bag when the server refuses', SM.DROPITEM_FAIL, 0, true],
  ['stays under way when the server refuses another item', SM.DROPITEM_FAIL, 1, false],
])('an item that is thrown away %s', (_case, ident, other, isInBag) => {
  const sword = createItem();
  sendItemRequest(sendDropItem(sword, 1), sword);
  deliver(packet(ident, { record: sword.MakeIndex + other }));
  expect([bag().length > 0, Config.g_itemRequests.length]).toEqual([isInBag, other]);
});

test.each([
  ['drinking is accepted, then refused', sendEat, SM.EAT_OK, SM.EAT_FAIL],
  ['drinking is refused, then accepted', sendEat, SM.EAT_FAIL, SM.EAT_OK],
  ['a drop is accepted, then refused', sendDropItem, SM.DROPITEM_SUCCESS, SM.DROPITEM_FAIL],
  ['a drop is refused, then accepted', sendDropItem, SM.DROPITEM_FAIL, SM.DROPITEM_SUCCESS],
])('the client requests the bag again if answers about a stack conflict: %s', (_case, request, first, second) => {
  const stack = potions();
  const list = itemsMessage(SM.BAGITEMS, [stack]);
  deliver(list);
  sendAndTakeFromBag(stack, request(stack, 1));
  stage.clock.advance(9000);
  requestBagList();
  deliver(list);
  sendAndTakeFromBag(stack, request(stack, 1));
  sentRequests.length = 0;
  for (const ident of [first, second]) deliver(packet(ident, { record: stack.MakeIndex }));
  expect(sentRequests.map(({ ident }) => ident)).toEqual([CM.QUERYBAGITEMS]);
  deliver(list);
  expect(bag()).toEqual([stack.MakeIndex]);
});

test.each([
  ['drinking is accepted, then refused', heroEat, SM.HEROEAT_OK, SM.HEROEAT_FAIL],
  ['a drop is refused, then accepted', HeroDropItems, SM.HERODROPITEM_FAIL, SM.HERODROPITEM_SUCCESS],
])(
  "the client requests the hero's bag again if answers about a stack in it conflict: %s",
  (_case, request, first, second) => {
    const stack = potions();
    Config.g_HeroBagItemsList = [stack];
    sendAndTakeFromHeroBag(stack, request(stack, 1));
    stage.clock.advance(9000);
    Config.g_HeroBagItemsList = [stack];
    sendAndTakeFromHeroBag(stack, request(stack, 1));
    sentRequests.length = 0;
    for (const ident of [first, second]) deliver(packet(ident, { record: stack.MakeIndex }));
    expect(sentRequests.some(({ ident, record }) => ident === CM.QUERYBAGITEMS && record === 1)).toBe(true);
  },
);

test('while two items are being put on, a refusal returns the right one to the bag', () => {
  const [first, second] = [ring(), ring()];
  for (const it of [first, second]) sendItemRequest(TakeOnItem2(it, 7), it, 7);
  deliver(packet(SM.TAKEON_FAIL, { record: second.MakeIndex }));
  expect(bag()).toEqual([second.MakeIndex]);
  deliver(packet(SM.TAKEON_FAIL));
  expect(bag()).toEqual([second.MakeIndex, first.MakeIndex]);
});

test('without a connection a potion stays in the bag when the player tries to drink it', () => {
  const stack = potions();
  selfAddItem(stack);
  connection.isOpen = false;
  delBagItemByName('小红药');
  expect([bag(), Config.g_WaitItems.Items]).toEqual([[stack.MakeIndex], null]);
});

test.each([
  ['the requested slot', 7, {}, 7],
  ['the first free slot of the jewellery box', 209, { OverLap: 2 }, 31],
  ['its own slot of the god-bless bag', 207, { OverLap: 6, Expand1: 9 }, 48],
  ['its usual slot if it fits everywhere', 208, {}, 7],
])('a ring that the player has put on appears in %s', (_case, asks, s, slot) => {
  const it = ring(s);
  Config.g_UserItemList[30] = ring();
  sendItemRequest(TakeOnItem2(it, asks), it, asks);
  const heard = recordEvents('SHOW_ITEM_ICO');
  deliver(packet(SM.TAKEON_OK, { record: it.MakeIndex }));
  expect([Config.g_UserItemList[slot]?.tag, heard]).toEqual([slot, [['SHOW_ITEM_ICO', slot]]]);
});

test('the server can put an item of the bag on the player and take it off again', () => {
  const helmet = createItem({ StdMode: 15 });
  selfAddItem(helmet);
  deliver(packet(SM.TAKEONITEM, { record: helmet.MakeIndex, param: 4 }));
  expect([bag(), Config.g_UserItemList[4]]).toEqual([[], helmet]);
  deliver(packet(SM.TAKEOFFITEM, { param: 4 }));
  expect(Config.g_UserItemList[4]).toBe(null);
});

test('a player who loses one of two titles keeps the other', () => {
  const [first, second] = [createItem({ StdMode: 70 }), createItem({ StdMode: 71 })];
  const titles = () => numbers(Config.g_IconCList);
  deliver(one(SM.ADDITEM, first, 1), one(SM.ADDITEM, second, 1), one(SM.DELITEM, first, 1));
  expect(titles()).toEqual([second.MakeIndex]);
  deliver(packet(SM.DELITEMS, { tag: 1 }));
  expect(titles()).toEqual([]);
});

test('an item that was taken off does not return when taking off another one is refused', () => {
  const [worn, other] = [ring(), ring()];
  Config.g_takeoffData.set(7, worn);
  sendItemRequest(TakeOffItem(worn, 7), worn, 7);
  deliver(packet(SM.TAKEOFF_OK, { record: worn.MakeIndex, param: 8 }));
  sendItemRequest(TakeOffItem(other, 8), other, 8);
  deliver(packet(SM.TAKEOFF_FAIL));
  expect(Config.g_UserItemList[7]).toBe(null);
});

test('an item dragged off the body returns to its slot if the server refuses to take it off', () => {
  const worn = ring();
  Config.g_takeoffData.set(7, worn);
  sendItemRequest(TakeOffItem(worn, 7), worn, 7);
  const heard = recordEvents('show_log');
  deliver(packet(SM.TAKEOFF_FAIL));
  expect([Config.g_UserItemList[7], heard]).toEqual([worn, [['show_log', [{ txt: '脱物品失败', color: '#ff0000' }]]]]);
});

test.each([
  ['that was merged into another disappears', SM.OVERLAPITEM_OK, []],
  ['that could not be merged stays', SM.OVERLAPITEM_FAIL, ['source']],
])('a stack %s, even if it was moved meanwhile', (_case, ident, left) => {
  const [source, target, bystander] = [potions(), potions(), createItem()];
  Config.g_BagItemsList = [source, target, bystander, null];
  sendItemRequest(sendStackThing(source, target), source, 0);
  Config.g_BagItemsList = [bystander, target, source, null];
  const heard = recordEvents('updateItemByIndex');
  deliver(packet(ident));
  expect([bag().includes(source.MakeIndex), bag().includes(bystander.MakeIndex)]).toEqual([left.length > 0, true]);
  expect(heard).toEqual([['updateItemByIndex', 2]]);
});

test('a late cancel message returns no items from a deal that has already ended', () => {
  for (const end of [() => deliver(packet(SM.DEALSUCCESS)), resetItemRequests]) {
    addJiaoYiItems(createItem());
    end();
    deliver(packet(SM.DEALCANCEL));
  }
  expect(bag()).toEqual([]);
});

test('a cancelled deal returns an item that the player was just taking back', () => {
  const offered = createItem();
  addJiaoYiItems(offered);
  tradeActions.取回物品({ item: offered, slot: -1, count: 1 });
  deliver(packet(SM.DEALCANCEL));
  expect([sentRequests.map(({ ident }) => ident), bag()]).toEqual([[CM.DEALDELITEM], [offered.MakeIndex]]);
});

test('drinking the last potion opens the next pack of potions', () => {
  const [last, pack] = [potions(1), createItem({ StdMode: 31, Name: '小红药包' })];
  Config.g_unpackList.set('小红药', '大红药包|小红药包');
  Config.g_BagItemsList = [last, pack, null];
  delBagItemByName('小红药');
  deliver(packet(SM.EAT_OK, { record: last.MakeIndex }));
  expect([sentRequests.map(({ record }) => record), bag(), Config.CanUserItem]).toEqual([
    [last.MakeIndex, pack.MakeIndex],
    [],
    false,
  ]);
  deliver(packet(SM.EAT_FAIL, { record: pack.MakeIndex }));
  expect([bag(), Config.CanUserItem]).toEqual([[pack.MakeIndex], true]);
});

test('when the hero drinks his last potion, his next pack of potions is opened', () => {
  const [last, pack] = [potions(1), createItem({ StdMode: 31, Name: '小红药包' })];
  Config.g_unpackList.set('小红药', '小红药包');
  Config.g_HeroBagItemsList = [last, pack, null];
  sendAndTakeFromHeroBag(last, heroEat(last));
  deliver(packet(SM.HEROEAT_OK, { record: last.MakeIndex }));
  expect([sentRequests.map(({ record }) => record), numbers(Config.g_HeroBagItemsList)]).toEqual([
    [last.MakeIndex, pack.MakeIndex],
    [],
  ]);
  deliver(packet(SM.HEROEAT_FAIL, { record: pack.MakeIndex }));
  expect(numbers(Config.g_HeroBagItemsList)).toEqual([pack.MakeIndex]);
});

test("an update changes the right one of the hero's worn rings", () => {
  const [first, second] = [ring(), ring()];
  Config.g_HeroItemList = [first, null, second];
  deliver(one(SM.HEROUPDATEITEM, { ...second, Dura: 7 }));
  expect(Config.g_HeroItemList.map((it) => it?.Dura)).toEqual([1, undefined, 7]);
});

test('a deleted item disappears from the bag, the body, the deal and the waiting requests', () => {
  const [carried, worn, offered, sent] = [createItem(), createItem(), createItem(), createItem()];
  Config.g_BagItemsList[0] = carried;
  Config.g_UserItemList[1] = worn;
  addJiaoYiItems(offered);
  sendItemRequest(sendEat(sent), sent);
  const gone = [carried, worn, offered, sent].map(({ s, MakeIndex }) => `${s.Name}/${MakeIndex}/`);
  deliver(packet(SM.DELITEMS, { text: gone.join('') }));
  deliver(packet(SM.EAT_FAIL, { record: sent.MakeIndex }), packet(SM.DEALCANCEL));
  expect([bag(), numbers(Config.g_UserItemList), Config.g_WaitItems.Items]).toEqual([[], [], null]);
});

test('deleting an unknown item only redraws the bag', () => {
  const own = createItem();
  Config.g_BagItemsList = [own];
  const heard = recordEvents('updateItemByIndex', 'SHOWDRUG_ITEMS');
  expect(delBagItems(5)).toBe(false);
  delBagItems(-1);
  expect(heard).toEqual([
    ['updateItemByIndex', undefined],
    ['SHOWDRUG_ITEMS', undefined],
  ]);
  expect(Config.g_BagItemsList).toEqual([own]);
});

const skill = (wMagicId: number, Key = 0, sMagicName = '火球术') =>
  TClientMagic.read(TClientMagic.write({ Def: { wMagicId, sMagicName }, Key }));
const learn = (one: TClientMagic) => packet(SM.ADDMAGIC, { bytes: TClientMagic.write(one) });

test('a new skill takes the first free slot of the skill pad, and a lost one leaves it', () => {
  deliver(learn(skill(1)), learn(skill(4, 0, '精神力战法')), learn(skill(5)), learn(skill(1200)));
  const pad = () => Config.g_SetupMagicList.slice(0, 2).map((one) => one?.Def.wMagicId);
  expect(pad()).toEqual([1, 5]);
  expect(sentRequests.map(({ ident, record, param, series }) => [ident, record, param, series])).toEqual([
    [CM.MAGICKEYCHANGE, 1, 49, 0],
    [CM.MAGICKEYCHANGE, 5, 50, 0],
    [CM.MAGICKEYCHANGE, 1200, 51, 6],
  ]);
  Config.activate_ok = Config.g_UserMagicList[0] ?? null;
  deliver(packet(SM.DELMAGIC, { record: 1 }), packet(SM.DELMAGIC, { record: 4 }));
  expect([pad(), Config.activate_ok]).toEqual([[undefined, 5], null]);
});

test('new potions fill the drug bar, which is restored at the next login', () => {
  const [first, second] = [potions(), createItem({ StdMode: 0, Name: '小蓝药', Looks: 26 })];
  deliver(one(SM.ADDITEM, second));
  expect(getSaveData('druglist')).toBe(null);
  Config.g_DrugItemsList.fill(null);
  deliver(
    itemsMessage(SM.BAGITEMS, []),
    one(SM.ADDITEM, first),
    one(SM.ADDITEM, { ...first, MakeIndex: 1 }),
    one(SM.ADDITEM, second),
  );
  const bar = () => Config.g_DrugItemsList.map((it) => it?.s.Name);
  const full = ['小红药', '小蓝药', ...new Array(4).fill(undefined)];
  expect(bar()).toEqual(full);
  Config.resetConfig();
  deliver(itemsMessage(SM.BAGITEMS, [second, first]));
  expect([bar(), Config.g_DrugButNumber]).toEqual([full, -1]);
});

test('the drug bar comes back at the next login as the player left it', () => {
  const potion = potions();
  const login = () => {
    Config.resetConfig();
    deliver(itemsMessage(SM.BAGITEMS, [potion]));
    return Config.g_DrugItemsList.findIndex((it) => it?.MakeIndex === potion.MakeIndex);
  };
  resetDrugBar();
  const offBar = { dragItemType: CellType.shortcutBar, itemData: potion, indexInList: 3 };
  /** The player has pressed an empty slot and chooses the potion for it. */
  const choose = (slot: number) => {
    Config.g_DrugButNumber = slot;
    tradeActions.布置药品({ item: potion, slot: -1, count: 1 });
  };
  const actions: [action: () => unknown, slot: number][] = [
    [() => {}, -1],
    [() => putOnDrugBar(potion, 3), 3],
    [() => dropOnCell(offBar, { type: CellType.bagItem, index: 5, item: null }), -1],
    [() => choose(2), 2],
    [resetDrugBar, -1],
  ];
  for (const [action, slot] of actions) {
    login();
    action();
    expect(login()).toBe(slot);
  }
});

test('a thrown away item leaves the drug bar, even if it has uses left', () => {
  const stone = createItem({ StdMode: 2, Name: '回城石' }, { Dura: 1000 });
  selfAddItem(stone);
  putOnDrugBar(stone, 3);
  dropSingleItem(stone);
  expect(Config.g_DrugItemsList[3]).toBe(null);
});

test.each(['no JSON', '{"looks":25}', '[5,null,{"looks":"25","mode":0}]'])(
  'the drug bar starts empty if its saved data is damaged: %s',
  (stored) => {
    setSaveData('druglist', stored);
    deliver(itemsMessage(SM.BAGITEMS, [potions()]));
    expect([numbers(Config.g_DrugItemsList), Config.BagDataIsInit]).toEqual([[], true]);
  },
);

test.each<[string, (stone: TClientItem) => unknown]>([
  ['is deleted by the server', (stone) => deliver(one(SM.DELITEM, stone))],
  ['is used', ({ s }) => delBagItemByName(s.Name)],
  ['is thrown away', (stone) => dropOnGround(stone, 1)],
  ['has one use less', (stone) => deliver(one(SM.UPDATEITEM, { ...stone, Dura: 100 }))],
])('the map window updates its number of teleport stones after one %s', (_how, remove) => {
  const stone = createItem({ Name: '随机传送石' });
  Config.g_BagItemsList[0] = stone;
  const heard = recordEvents('setRandomStone_labContent');
  remove(stone);
  stage.run(0.4);
  expect(heard).toEqual([]);
  stage.run(0.2);
  expect(heard).toHaveLength(1);
});

test('drinking a potion leaves another one with the same picture on the drug bar', () => {
  const [placed, drunk, other] = ['甲', '乙', '丙'].map((Name) =>
    createItem({ StdMode: 0, Name, DBName: Name, Looks: 7 }),
  );
  for (const one of [placed, drunk, other]) selfAddItem(one as TClientItem);
  putOnDrugBar(placed as TClientItem, 3);
  delBagItemByName('乙');
  deliver(packet(SM.EAT_OK, { record: drunk?.MakeIndex }));
  expect(Config.g_DrugItemsList[3]).toBe(placed);
});

test.each([
  ['a fashion item', U_Type.FASHIONDRESS, 'UPDATEHUMNEWDRESS'],
  ['an item in the jewellery box', U_Type.JEWELRY1, 'SHOW_SHOUSHI_BOX'],
] as const)('%s is redrawn when the server updates or removes it', (_case, slot, event) => {
  const worn = createItem({}, { Dura: 9 });
  Config.g_UserItemList[slot] = worn;
  const heard = recordEvents(event);
  deliver(one(SM.UPDATEITEM, { ...worn, Dura: 5 }));
  expect([Config.g_UserItemList[slot]?.Dura, heard.length]).toEqual([5, 1]);
  deliver(one(SM.DELITEM, worn));
  expect([Config.g_UserItemList[slot], heard.length]).toEqual([null, 2]);
});

test('the rest of a stack stays in the bag when the answer to drinking from it comes late', () => {
  const stack = potions();
  const list = itemsMessage(SM.BAGITEMS, [stack]);
  deliver(list);
  sendAndTakeFromBag(stack, sendEat(stack));
  stage.clock.advance(9000);
  requestBagList();
  deliver(list);
  deliver(one(SM.ADDITEM, { ...stack, Dura: stack.Dura - 1 }));
  deliver(packet(SM.EAT_OK, { record: stack.MakeIndex }));
  expect(Config.g_BagItemsList.filter(Boolean).map((item) => item?.Dura)).toEqual([stack.Dura - 1]);
});
