import { deflateSync } from 'node:zlib';
import { expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as Cell, U_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { type ClientItemInput, TClientItem } from '../../../src/defs/records/item';
import { TClientMagic } from '../../../src/defs/records/magic';
import { dropOnCell } from '../../../src/items/drop-rules';
import { tradeDeeds } from '../../../src/items/info/deeds/trade-deeds';
import { storeItemToWareHouse } from '../../../src/items/item-moves';
import { askFromBag, delBagItemByName, delBagItems, giveFromBag, selfAddItem } from '../../../src/items/lists/bag';
import { placeOnBar, resetDrugBar } from '../../../src/items/lists/drug-bar';
import { askFromHeroBag } from '../../../src/items/lists/hero';
import { returnBoxes } from '../../../src/items/lists/npc-boxes';
import { ask, askForBag, askSilently, forgetRequests } from '../../../src/items/lists/requests-in-flight';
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
import { asked, item, line, listenTo, standOpen, tell, useBelongings } from './belongings';

useBelongings();

const bytes = (it: TClientItem) => TClientItem.write(it as ClientItemInput);
const one = (ident: number, it: TClientItem, tag = 0) => packet(ident, { tag, bytes: bytes(it) });
const many = (ident: number, items: TClientItem[]) => {
  const raw = encode6Bit(deflateSync(TClientItem.writeMany(items as ClientItemInput[])));
  return packet(ident, { param: raw.length, series: items.length, raw });
};
const numbers = (list: readonly (TClientItem | null)[]) => list.flatMap((it) => it?.MakeIndex ?? []);
const bag = () => numbers(Config.g_BagItemsList);

const potions = (Dura = 5) => item({ StdMode: 0, Source: 5, Name: '小红药', Looks: 25 }, { Dura, DuraMax: 20 });
const ring = (s = {}) => item({ StdMode: 22, Name: '玉戒', ...s });

test('the bag comes as a whole, in order, up to its size', () => {
  const items = Array.from({ length: 48 }, () => item());
  tell(many(SM.BAGITEMS, items));
  expect(bag()).toEqual(numbers(items.slice(0, 46)));
  Config.g_ClientConfig.boExtendDB = 1;
  tell(packet(SM.EXTENDBAGSLOT, { record: 2 }), many(SM.BAGITEMS, items));
  expect(bag()).toEqual(numbers(items));
  Config.g_BagItemsList[3] = null;
  tell(packet(SM.EXTENDBAGSLOT, { record: 0 }));
  expect([bag(), Config.g_BagItemsList.length]).toEqual([numbers(items.filter((_it, i) => i !== 3)), 47]);
  const size = (record: number) => {
    tell(packet(SM.EXTENDBAGSLOT, { record }), many(SM.BAGITEMS, items));
    return Config.g_BagItemsList.length;
  };
  expect([size(-40), size(2 ** 31 - 1)]).toEqual([46, 1046]);
});

test('what leaves the bag while its list is on the way does not come back with it, unless the server refuses', () => {
  const [thrown, kept, stored] = [item(), item(), item()];
  const list = many(SM.BAGITEMS, [thrown, kept, stored]);
  tell(list);
  Object.assign(Config, { g_StoreType: 1, g_StoreCount: 0, g_StoreMaxCount: 3 });
  for (const it of [thrown, kept]) askFromBag(it, sendDropItem(it, 1));
  storeItemToWareHouse(stored);
  tell(list);
  expect(bag()).toEqual([]);
  tell(packet(SM.DROPITEM_SUCCESS, { record: thrown.MakeIndex }), packet(SM.DROPITEM_FAIL, { record: kept.MakeIndex }));
  expect(bag()).toEqual([kept.MakeIndex]);
  // If the server never answers, its list counts after a while.
  askForBag();
  stage.run(4);
  tell(list);
  expect(bag()).toEqual(numbers([thrown, kept, stored]));
});

test('a list that comes unasked, long after something was stored, tells where it is', () => {
  const stored = item();
  const list = many(SM.BAGITEMS, [stored]);
  tell(list);
  Object.assign(Config, { g_StoreType: 1, g_StoreCount: 0, g_StoreMaxCount: 3 });
  storeItemToWareHouse(stored);
  stage.clock.advance(9000);
  tell(list);
  expect([bag(), numbers(Config.g_StoreItemList), Config.g_StoreCount]).toEqual([[stored.MakeIndex], [], 0]);
});

test('an offer that is refused after the bag was told anew: the bag is asked for once more', () => {
  const offered = item();
  tell(many(SM.BAGITEMS, [offered]));
  askSilently(sendTranslateItem(offered, 5), offered);
  delBagItems(offered.MakeIndex);
  askForBag();
  tell(many(SM.BAGITEMS, []));
  asked.length = 0;
  tell(packet(SM.SELLITEM_FULL));
  expect(asked.map(({ ident }) => ident)).toEqual([CM.QUERYBAGITEMS]);
});

test('of several offers for sale, the one that the server names is refused, or else the latest', () => {
  const [sold, latest, named] = [item(), item(), item()];
  for (const one of [sold, latest, named]) {
    selfAddItem(one);
    giveFromBag(one, sendTranslateItem(one, 5));
  }
  tell(packet(SM.SELLITEM_FAIL, { record: named.MakeIndex }));
  expect(bag()).toEqual([named.MakeIndex]);
  tell(packet(SM.SELLITEM_FULL));
  expect(bag()).toEqual([named.MakeIndex, latest.MakeIndex]);
});

test('a damaged list changes nothing', () => {
  const known = item();
  tell(many(SM.BAGITEMS, [known]));
  const { raw } = readBody(many(SM.BAGITEMS, [item(), item()]));
  tell(packet(SM.BAGITEMS, { param: raw.length, series: 3, raw }), packet(SM.BAGITEMS, { param: 9, series: 1, raw }));
  expect(bag()).toEqual([known.MakeIndex]);
});
const readBody = ({ body }: { body: string }) => ({ raw: body });

test('an item is in the bag once, and not while it lies in a box of a dialog', () => {
  const [known, boxed] = [item(), item()];
  standOpen('BagWin');
  Config.g_StoreCount = 2;
  selfAddItem(item());
  selfAddItem(known);
  const heard = listenTo('updateItemByIndex', 'SCREEN_REFRESH_SEARCHITEMS', 'SHOWDRUG_ITEMS', 'SHOW_BAG_HINT');
  tell(one(SM.ADDITEM, known));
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
  tell(one(SM.ADDITEM, boxed), one(SM.ADDITEM, item(), 9));
  // None of them has left the warehouse.
  expect([bag().length, Config.g_StoreCount]).toEqual([2, 2]);
  tell(one(SM.UPDATEITEM, { ...boxed, Dura: 7 }));
  expect(Config.g_boxItemArr[2]?.Dura).toBe(7);
});

test('what the server puts into a full box of a dialog takes the place of what lay there, and the NPC hears of it', () => {
  const [former, next] = [item(), item({ Name: '赤铜锭' })];
  Config.G_NPC_ID = 9;
  Config.g_boxItemArr[1] = former;
  selfAddItem(next);
  tell(packet(SM.BOXITEM, { record: 3, text: '1/赤铜锭/0' }));
  expect([Config.g_boxItemArr[1], bag()]).toEqual([next, [former.MakeIndex]]);
  expect(asked.map((one) => [one.record, one.text()])).toEqual([
    [0, `9/1/${next.MakeIndex}/0`],
    [2, `9/1/${former.MakeIndex}`],
    [1, `9/1/${former.MakeIndex}`],
  ]);
  // The dialog closes.
  asked.length = 0;
  returnBoxes();
  expect([asked.map((one) => [one.record, one.text()]), bag()]).toEqual([
    [[3, '0/0']],
    [former.MakeIndex, next.MakeIndex],
  ]);
});

test('gains and losses are told by what has changed', () => {
  const stack = potions(3);
  const heard = listenTo('item_hint', 'SHOWDRUG_ITEMS');
  const changes = () => heard.splice(0).flatMap(([name, data]) => (name === 'item_hint' ? (data as unknown[])[1] : []));
  tell(one(SM.ADDITEM, stack));
  expect(changes()).toEqual([3]);
  for (const Dura of [5, 1]) tell(one(SM.UPDATEITEM, { ...stack, Dura }));
  expect(changes()).toEqual([2, -4]);
  tell(one(SM.UPDATEITEM, item()));
  expect(heard).toEqual([['SHOWDRUG_ITEMS', undefined]]);
});

test('a sip from a stack is a loss of one: the rest comes back', () => {
  const stack = potions(5);
  selfAddItem(stack);
  const heard = listenTo('item_hint');
  delBagItemByName('小红药');
  expect(bag()).toEqual([]);
  const { MakeIndex: record } = stack;
  tell(packet(SM.EAT_OK, { record }), one(SM.ADDITEM, { ...stack, Dura: 4 }, 2));
  expect([heard.map(([, data]) => (data as unknown[])[1]), bag()]).toEqual([[-1], [record]]);
});

test('what is used several times stays in the bag', () => {
  const stone = item({ Name: '回城石' });
  selfAddItem(stone);
  expect([delBagItemByName('回城石', true), bag(), asked[0]?.record]).toEqual([
    true,
    [stone.MakeIndex],
    stone.MakeIndex,
  ]);
});

test.each([
  ['accepted: gone for good', SM.DROPITEM_SUCCESS, 0, false],
  ['refused: back in the bag', SM.DROPITEM_FAIL, 0, true],
  ['refused, but about another item: still waiting', SM.DROPITEM_FAIL, 1, false],
])('a thrown item, %s', (_case, ident, other, isInBag) => {
  const sword = item();
  ask(sendDropItem(sword, 1), sword);
  tell(packet(ident, { record: sword.MakeIndex + other }));
  expect([bag().length > 0, Config.g_itemRequests.length]).toEqual([isInBag, other]);
});

test.each([
  [sendEat, SM.EAT_OK, SM.EAT_FAIL],
  [sendEat, SM.EAT_FAIL, SM.EAT_OK],
  [sendDropItem, SM.DROPITEM_SUCCESS, SM.DROPITEM_FAIL],
  [sendDropItem, SM.DROPITEM_FAIL, SM.DROPITEM_SUCCESS],
])(
  'a stack that was asked about anew before the first answer is what the server says: %o',
  (request, first, second) => {
    const stack = potions();
    const list = many(SM.BAGITEMS, [stack]);
    tell(list);
    askFromBag(stack, request(stack, 1));
    stage.clock.advance(9000);
    askForBag();
    tell(list);
    askFromBag(stack, request(stack, 1));
    asked.length = 0;
    for (const ident of [first, second]) tell(packet(ident, { record: stack.MakeIndex }));
    expect(asked.map(({ ident }) => ident)).toEqual([CM.QUERYBAGITEMS]);
    tell(list);
    expect(bag()).toEqual([stack.MakeIndex]);
  },
);

test.each([
  [heroEat, SM.HEROEAT_OK, SM.HEROEAT_FAIL],
  [HeroDropItems, SM.HERODROPITEM_FAIL, SM.HERODROPITEM_SUCCESS],
])('the same in the hero’s bag: %o', (request, first, second) => {
  const stack = potions();
  Config.g_HeroBagItemsList = [stack];
  askFromHeroBag(stack, request(stack, 1));
  stage.clock.advance(9000);
  Config.g_HeroBagItemsList = [stack];
  askFromHeroBag(stack, request(stack, 1));
  asked.length = 0;
  for (const ident of [first, second]) tell(packet(ident, { record: stack.MakeIndex }));
  expect(asked.some(({ ident, record }) => ident === CM.QUERYBAGITEMS && record === 1)).toBe(true);
});

test('two requests at a time: each answer gives back its own item', () => {
  const [first, second] = [ring(), ring()];
  for (const it of [first, second]) ask(TakeOnItem2(it, 7), it, 7);
  tell(packet(SM.TAKEON_FAIL, { record: second.MakeIndex }));
  expect(bag()).toEqual([second.MakeIndex]);
  tell(packet(SM.TAKEON_FAIL));
  expect(bag()).toEqual([second.MakeIndex, first.MakeIndex]);
});

test('without a line nothing leaves the bag', () => {
  const stack = potions();
  selfAddItem(stack);
  line.isOpen = false;
  delBagItemByName('小红药');
  expect([bag(), Config.g_WaitItems.Items]).toEqual([[stack.MakeIndex], null]);
});

test.each([
  ['its slot', 7, {}, 7],
  ['any place of the jewellery box', 209, { OverLap: 2 }, 31],
  ['its own place in the god-bless bag', 207, { OverLap: 6, Expand1: 9 }, 48],
  ['any place: its own slot is free', 208, {}, 7],
])('worn in %s', (_case, asks, s, slot) => {
  const it = ring(s);
  Config.g_UserItemList[30] = ring();
  ask(TakeOnItem2(it, asks), it, asks);
  const heard = listenTo('SHOW_ITEM_ICO');
  tell(packet(SM.TAKEON_OK, { record: it.MakeIndex }));
  expect([Config.g_UserItemList[slot]?.tag, heard]).toEqual([slot, [['SHOW_ITEM_ICO', slot]]]);
});

test('the server puts something of the bag on the player, and takes it off', () => {
  const helmet = item({ StdMode: 15 });
  selfAddItem(helmet);
  tell(packet(SM.TAKEONITEM, { record: helmet.MakeIndex, param: 4 }));
  expect([bag(), Config.g_UserItemList[4]]).toEqual([[], helmet]);
  tell(packet(SM.TAKEOFFITEM, { param: 4 }));
  expect(Config.g_UserItemList[4]).toBe(null);
});

test('of several titles only the lost one goes, until all are lost', () => {
  const [first, second] = [item({ StdMode: 70 }), item({ StdMode: 71 })];
  const titles = () => numbers(Config.g_IconCList);
  tell(one(SM.ADDITEM, first, 1), one(SM.ADDITEM, second, 1), one(SM.DELITEM, first, 1));
  expect(titles()).toEqual([second.MakeIndex]);
  tell(packet(SM.DELITEMS, { tag: 1 }));
  expect(titles()).toEqual([]);
});

test('taken off: the answer names the slot, a later refusal brings nothing back', () => {
  const [worn, other] = [ring(), ring()];
  Config.g_takeoffData.set(7, worn);
  ask(TakeOffItem(worn, 7), worn, 7);
  tell(packet(SM.TAKEOFF_OK, { record: worn.MakeIndex, param: 8 }));
  ask(TakeOffItem(other, 8), other, 8);
  tell(packet(SM.TAKEOFF_FAIL));
  expect(Config.g_UserItemList[7]).toBe(null);
});

test('a refused take-off by a drag puts the item back where it was worn', () => {
  const worn = ring();
  Config.g_takeoffData.set(7, worn);
  ask(TakeOffItem(worn, 7), worn, 7);
  const heard = listenTo('show_log');
  tell(packet(SM.TAKEOFF_FAIL));
  expect([Config.g_UserItemList[7], heard]).toEqual([worn, [['show_log', [{ txt: '脱物品失败', color: '#ff0000' }]]]]);
});

test.each([
  ['is laid on another', SM.OVERLAPITEM_OK, []],
  ['stays', SM.OVERLAPITEM_FAIL, ['source']],
])('a stack %s, wherever it has been moved since', (_case, ident, left) => {
  const [source, target, bystander] = [potions(), potions(), item()];
  Config.g_BagItemsList = [source, target, bystander, null];
  ask(sendStackThing(source, target), source, 0);
  Config.g_BagItemsList = [bystander, target, source, null];
  const heard = listenTo('updateItemByIndex');
  tell(packet(ident));
  expect([bag().includes(source.MakeIndex), bag().includes(bystander.MakeIndex)]).toEqual([left.length > 0, true]);
  expect(heard).toEqual([['updateItemByIndex', 2]]);
});

test('a deal that went through, or broke off with the line, gives nothing back later', () => {
  for (const end of [() => tell(packet(SM.DEALSUCCESS)), forgetRequests]) {
    addJiaoYiItems(item());
    end();
    tell(packet(SM.DEALCANCEL));
  }
  expect(bag()).toEqual([]);
});

test('a deal that breaks off gives back what the player was just taking back', () => {
  const offered = item();
  addJiaoYiItems(offered);
  tradeDeeds.取回物品({ item: offered, slot: -1, count: 1 });
  tell(packet(SM.DEALCANCEL));
  expect([asked.map(({ ident }) => ident), bag()]).toEqual([[CM.DEALDELITEM], [offered.MakeIndex]]);
});

test('the last potions open the next pack, which waits for its answer', () => {
  const [last, pack] = [potions(1), item({ StdMode: 31, Name: '小红药包' })];
  Config.g_unpackList.set('小红药', '大红药包|小红药包');
  Config.g_BagItemsList = [last, pack, null];
  delBagItemByName('小红药');
  tell(packet(SM.EAT_OK, { record: last.MakeIndex }));
  expect([asked.map(({ record }) => record), bag(), Config.CanUserItem]).toEqual([
    [last.MakeIndex, pack.MakeIndex],
    [],
    false,
  ]);
  tell(packet(SM.EAT_FAIL, { record: pack.MakeIndex }));
  expect([bag(), Config.CanUserItem]).toEqual([[pack.MakeIndex], true]);
});

test('the hero’s last potions open his next pack too; it comes back when it is refused', () => {
  const [last, pack] = [potions(1), item({ StdMode: 31, Name: '小红药包' })];
  Config.g_unpackList.set('小红药', '小红药包');
  Config.g_HeroBagItemsList = [last, pack, null];
  askFromHeroBag(last, heroEat(last));
  tell(packet(SM.HEROEAT_OK, { record: last.MakeIndex }));
  expect([asked.map(({ record }) => record), numbers(Config.g_HeroBagItemsList)]).toEqual([
    [last.MakeIndex, pack.MakeIndex],
    [],
  ]);
  tell(packet(SM.HEROEAT_FAIL, { record: pack.MakeIndex }));
  expect(numbers(Config.g_HeroBagItemsList)).toEqual([pack.MakeIndex]);
});

test('what the hero wears is told anew in its own slot', () => {
  const [first, second] = [ring(), ring()];
  Config.g_HeroItemList = [first, null, second];
  tell(one(SM.HEROUPDATEITEM, { ...second, Dura: 7 }));
  expect(Config.g_HeroItemList.map((it) => it?.Dura)).toEqual([1, undefined, 7]);
});

test('what the server takes away is gone from the bag, the body, the deal and the requests', () => {
  const [carried, worn, offered, sent] = [item(), item(), item(), item()];
  Config.g_BagItemsList[0] = carried;
  Config.g_UserItemList[1] = worn;
  addJiaoYiItems(offered);
  ask(sendEat(sent), sent);
  const gone = [carried, worn, offered, sent].map(({ s, MakeIndex }) => `${s.Name}/${MakeIndex}/`);
  tell(packet(SM.DELITEMS, { text: gone.join('') }));
  tell(packet(SM.EAT_FAIL, { record: sent.MakeIndex }), packet(SM.DEALCANCEL));
  expect([bag(), numbers(Config.g_UserItemList), Config.g_WaitItems.Items]).toEqual([[], [], null]);
});

test('an unknown number changes nothing, but the bag is drawn again', () => {
  const heard = listenTo('updateItemByIndex', 'SHOWDRUG_ITEMS');
  expect(delBagItems(5)).toBe(false);
  delBagItems(-1);
  expect(heard).toEqual([
    ['updateItemByIndex', undefined],
    ['SHOWDRUG_ITEMS', undefined],
  ]);
});

const skill = (wMagicId: number, Key = 0, sMagicName = '火球术') =>
  TClientMagic.read(TClientMagic.write({ Def: { wMagicId, sMagicName }, Key }));
const learn = (one: TClientMagic) => packet(SM.ADDMAGIC, { bytes: TClientMagic.write(one) });

test('a new skill takes the first free place of the pad, a lost one leaves it', () => {
  tell(learn(skill(1)), learn(skill(4, 0, '精神力战法')), learn(skill(5)), learn(skill(1200)));
  const pad = () => Config.g_SetupMagicList.slice(0, 2).map((one) => one?.Def.wMagicId);
  expect(pad()).toEqual([1, 5]);
  expect(asked.map(({ ident, record, param, series }) => [ident, record, param, series])).toEqual([
    [CM.MAGICKEYCHANGE, 1, 49, 0],
    [CM.MAGICKEYCHANGE, 5, 50, 0],
    [CM.MAGICKEYCHANGE, 1200, 51, 6],
  ]);
  Config.activate_ok = Config.g_UserMagicList[0] ?? null;
  tell(packet(SM.DELMAGIC, { record: 1 }), packet(SM.DELMAGIC, { record: 4 }));
  expect([pad(), Config.activate_ok]).toEqual([[undefined, 5], null]);
});

test('the drug bar fills itself and comes back at the next login', () => {
  const [first, second] = [potions(), item({ StdMode: 0, Name: '小蓝药', Looks: 26 })];
  tell(one(SM.ADDITEM, second));
  expect(getSaveData('druglist')).toBe(null);
  Config.g_DrugItemsList.fill(null);
  tell(
    many(SM.BAGITEMS, []),
    one(SM.ADDITEM, first),
    one(SM.ADDITEM, { ...first, MakeIndex: 1 }),
    one(SM.ADDITEM, second),
  );
  const bar = () => Config.g_DrugItemsList.map((it) => it?.s.Name);
  const full = ['小红药', '小蓝药', ...new Array(4).fill(undefined)];
  expect(bar()).toEqual(full);
  Config.resetConfig();
  tell(many(SM.BAGITEMS, [second, first]));
  expect([bar(), Config.g_DrugButNumber]).toEqual([full, -1]);
});

test('the drug bar comes back at the next login as the player left it', () => {
  const potion = potions();
  const login = () => {
    Config.resetConfig();
    tell(many(SM.BAGITEMS, [potion]));
    return Config.g_DrugItemsList.findIndex((it) => it?.MakeIndex === potion.MakeIndex);
  };
  resetDrugBar();
  const offBar = { dragItemType: Cell.shortcutBar, itemData: potion, indexInList: 3 };
  /** The player has pressed an empty slot and chooses the potion for it. */
  const choose = (slot: number) => {
    Config.g_DrugButNumber = slot;
    tradeDeeds.布置药品({ item: potion, slot: -1, count: 1 });
  };
  const deeds: [deed: () => unknown, slot: number][] = [
    [() => {}, -1],
    [() => placeOnBar(potion, 3), 3],
    [() => dropOnCell(offBar, { type: Cell.bagItem, index: 5, item: null }), -1],
    [() => choose(2), 2],
    [resetDrugBar, -1],
  ];
  for (const [deed, slot] of deeds) {
    login();
    deed();
    expect(login()).toBe(slot);
  }
});

test.each(['no JSON', '{"looks":25}', '[5,null,{"looks":"25","mode":0}]'])(
  'a damaged drug bar is empty: %s',
  (stored) => {
    setSaveData('druglist', stored);
    tell(many(SM.BAGITEMS, [potions()]));
    expect([numbers(Config.g_DrugItemsList), Config.BagDataIsInit]).toEqual([[], true]);
  },
);

test('the map’s window counts its stones a moment after one is gone', () => {
  const stone = item({ Name: '随机传送石' });
  Config.g_BagItemsList[0] = stone;
  const heard = listenTo('setRandomStone_labContent');
  tell(one(SM.DELITEM, stone));
  stage.run(0.4);
  expect(heard).toEqual([]);
  stage.run(0.2);
  expect(heard).toHaveLength(1);
});

test('a potion that the next one drunk looks like keeps its place on the drug bar', () => {
  const [placed, drunk, other] = ['甲', '乙', '丙'].map((Name) => item({ StdMode: 0, Name, DBName: Name, Looks: 7 }));
  for (const one of [placed, drunk, other]) selfAddItem(one as TClientItem);
  placeOnBar(placed as TClientItem, 3);
  delBagItemByName('乙');
  tell(packet(SM.EAT_OK, { record: drunk?.MakeIndex }));
  expect(Config.g_DrugItemsList[3]).toBe(placed);
});

test.each([
  ['a fashion thing', U_Type.FASHIONDRESS, 'UPDATEHUMNEWDRESS'],
  ['a jewel', U_Type.JEWELRY1, 'SHOW_SHOUSHI_BOX'],
] as const)('%s is shown anew when the server tells it anew, and when it has gone', (_case, slot, event) => {
  const worn = item({}, { Dura: 9 });
  Config.g_UserItemList[slot] = worn;
  const heard = listenTo(event);
  tell(one(SM.UPDATEITEM, { ...worn, Dura: 5 }));
  expect([Config.g_UserItemList[slot]?.Dura, heard.length]).toEqual([5, 1]);
  tell(one(SM.DELITEM, worn));
  expect([Config.g_UserItemList[slot], heard.length]).toEqual([null, 2]);
});

test('what is left of a stack stays, though a list had brought it back before the late answer', () => {
  const stack = potions();
  const list = many(SM.BAGITEMS, [stack]);
  tell(list);
  askFromBag(stack, sendEat(stack));
  stage.clock.advance(9000);
  askForBag();
  tell(list);
  tell(one(SM.ADDITEM, { ...stack, Dura: stack.Dura - 1 }));
  tell(packet(SM.EAT_OK, { record: stack.MakeIndex }));
  expect(Config.g_BagItemsList.filter(Boolean).map((item) => item?.Dura)).toEqual([stack.Dura - 1]);
});
