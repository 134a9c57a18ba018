import { expect, test } from 'vitest';
import { town } from '../../../sandbox/data/maps';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as CellType } from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import { DragItem } from '../../../src/items/cells/drag-item';
import { dropOnGround } from '../../../src/items/cells/drop-on-ground';
import { getItemInfo } from '../../../src/items/descriptions/item-info';
import { dropOnCell } from '../../../src/items/drop-rules';
import { buildCardText } from '../../../src/items/info/card-text';
import { moveItemToBackpack, repairItem, storeItemToWareHouse } from '../../../src/items/item-moves';
import { delBagItemByName, sendAndTakeFromBag } from '../../../src/items/lists/bag';
import { putOnDrugBar } from '../../../src/items/lists/drug-bar';
import { requestBagList, sendItemRequest } from '../../../src/items/lists/requests-in-flight';
import { sendDropItem, sendEat, sendSellItem, sendStackDrug } from '../../../src/items/net/requests';
import { stackCount } from '../../../src/items/rules/stacks';
import { send } from '../../../src/net/send';
import { SendNpcCMD } from '../../../src/npc/net/requests';
import { touchDrugBar } from '../../../src/scene/hud/drug-bar';
import { gridPositions } from '../../../src/ui/kit/index';
import { stage } from '../stage';
import { recordEvents, sentRequests, useBelongings } from './belongings';
import { enterWorld, itemsIn } from './own-world';

useBelongings();

const carried = (name: string) => {
  const item = Config.g_BagItemsList.find((one) => one?.s.Name === name);
  if (!item) throw new Error(`no ${name} in the bag`);
  return item;
};

test('a potion stays on the drug bar while the player drinks from its stack', () => {
  const { exchange, world } = enterWorld('thirst', 1);
  Config.g_unpackList.set('小红药', '小红药包');
  world.carryOutOrders({ give: { items: { 小红药包: 1 } } });
  exchange();
  stage.canvas.addChild(touchDrugBar.instantiate());
  const slot = 2;
  putOnDrugBar(carried('小红药'), slot);
  const pack = carried('小红药包').MakeIndex;
  for (let left = carried('小红药').Dura; left > 3; left--) {
    delBagItemByName('小红药');
    expect(sentRequests).toHaveLength(1);
    // Messages arrive one by one.
    for (let step = 0; step < 9; step++) {
      exchange(1, 1);
      expect(Config.g_DrugItemsList[slot]?.s.Name, `${left} left, step ${step}`).toBe('小红药');
    }
  }
  delBagItemByName('小红药');
  exchange();
  expect(sentRequests.map(({ ident, record }) => [ident, record])).toEqual([[CM.EAT, pack]]);
});

/** Enters a world with several stacks of potions in the bag. `cell` is their place on the drug bar. */
function enterWithPotions(seed: string) {
  const own = enterWorld(seed, 1);
  own.world.carryOutOrders({ give: { items: { 小红药: 20 } } });
  own.exchange();
  const bar = stage.canvas.addChild(touchDrugBar.instantiate());
  const slot = 2;
  putOnDrugBar(carried('小红药'), slot);
  return { ...own, cell: bar.findComponents(DragItem)[slot] };
}

test.each([
  ['thrown away', (stack: TClientItem) => dropOnGround(stack, stack.Dura)],
  ['sold', (stack: TClientItem) => sendAndTakeFromBag(stack, sendSellItem(stack))],
])('the drug bar shows how many potions are left when a stack is %s', (_how, remove) => {
  const { cell, exchange, npc } = enterWithPotions('leftovers');
  const stacks = () => Config.g_BagItemsList.filter((item) => item?.s.Name === '小红药');
  for (let left = stacks().length - 1; left >= 0; left--) {
    npc('药铺').choose('@sell');
    remove(carried('小红药'));
    exchange();
    stage.run(1);
    const potions = stacks().reduce((sum, item) => sum + (item?.Dura ?? 0), 0);
    expect([stacks().length, cell?.itemNum?.text]).toEqual([left, potions > 0 ? `${potions}` : '']);
  }
});

test('the number on the drug bar does not jump while the player drinks from one of several stacks', () => {
  const { cell, exchange } = enterWithPotions('supply');
  stage.run(1);
  const numbers = new Set<string | undefined>();
  const note = () => numbers.add(cell?.itemNum?.text);
  note();
  const potion = carried('小红药');
  sendAndTakeFromBag(potion, sendEat(potion));
  note();
  // Messages arrive one by one.
  for (let step = 0; step < 5; step++) {
    exchange(1, 1);
    note();
  }
  expect([...numbers]).toEqual(['30', '29']);
});

test('a hint reports all pieces of a stack that was thrown away and picked up again', () => {
  const { exchange, ask, world } = enterWorld('litter', 1);
  const thrown = carried('小红药');
  const hints = recordEvents('item_hint');
  sendAndTakeFromBag(thrown, sendDropItem(thrown, thrown.Dura));
  exchange();
  expect(hints).toEqual([]);
  const { x, y } = town.start;
  for (const [dx, dy] of gridPositions(3, 3, 1)) {
    world.carryOutOrders({ place: { x: x + dx, y: y + dy } });
    ask(CM.PICKUP, { param: x + dx, tag: y + dy });
  }
  expect(hints.map(([, news]) => (news as unknown[])[1])).toEqual([thrown.Dura]);
});

test("item cards hide the server's markup and count upgraded items for their set", () => {
  const { world, exchange } = enterWorld('told', 1);
  const helmet = carried('青铜头盔');
  helmet.s.btValue[10] = 1;
  const told = (item: TClientItem) =>
    buildCardText(getItemInfo(item), item)
      .runs.map(({ text }) => text)
      .join('');
  expect(told(helmet)).toContain('青溪行装(0/3)');
  Config.g_UserItemList[4] = helmet;
  expect(told(helmet)).toContain('青溪行装(1/3)');
  world.carryOutOrders({ give: { items: { 木剑: 1 } } });
  exchange();
  expect(told(carried('木剑'))).toContain('新手使用的木制长剑\n');
});

test('the smith repairs the requested item even if the player selects another one meanwhile', () => {
  const { npc, role, exchange, belongings } = enterWorld('worn off', 1);
  npc('兵器铺');
  const sword = carried('铁剑');
  const askWith = (gold: number) => {
    const { items } = role.parts ?? {};
    for (const item of items?.bag ?? []) if (item.name === '铁剑') item.dura = 10;
    Object.assign(items ?? {}, { gold });
    requestBagList();
    exchange();
    repairItem(sword);
    // The player looks at another item before the smith answers.
    Config.g_MoveItems.Items = carried('青铜头盔');
    exchange();
    return carried('铁剑').Dura;
  };
  expect([askWith(1000), askWith(0)]).toEqual([10_000, 10]);
  expect(sendAndTakeFromBag(sword, sendSellItem(sword))).toBe(true);
  exchange();
  const { client, server } = belongings();
  expect(client).toEqual(server);
});

test('a late list of the warehouse does not undo moves of items that are still under way', () => {
  const { npc, exchange, belongings } = enterWorld('moving');
  npc('仓库').choose('@storage');
  const stored = () => itemsIn(Config.g_StoreItemList).map(({ MakeIndex }) => MakeIndex);
  const [out] = itemsIn(Config.g_StoreItemList);
  const comes = carried('狼牙');
  const before = stored();
  send(SendNpcCMD('@storage'));
  exchange(1, 0);
  if (out) moveItemToBackpack(out);
  storeItemToWareHouse(comes);
  exchange(0);
  const wanted = [...before.filter((id) => id !== out?.MakeIndex), comes.MakeIndex];
  expect([stored().sort(), Config.g_StoreCount]).toEqual([wanted.sort(), wanted.length]);
  exchange();
  const { client, server } = belongings();
  expect(client).toEqual(server);
});

test('an item that the server has removed is missing when the warehouse is opened again', () => {
  const { role, npc, exchange, belongings } = enterWorld('moved', 1);
  npc('仓库').choose('@storage');
  storeItemToWareHouse(carried('小红药'));
  exchange();
  stage.clock.advance(9000);
  role.parts?.items.warehouse.pop();
  npc('仓库').choose('@storage');
  const { client, server } = belongings();
  expect(client).toEqual(server);
});

test('a late answer about one item does not settle a newer request about another item', () => {
  const { exchange, world, belongings } = enterWorld('late', 1);
  for (const 小红药 of [2, 3, 4]) world.carryOutOrders({ give: { items: { 小红药 } } });
  exchange();
  const [target, first, second] = itemsIn(Config.g_BagItemsList)
    .filter(({ s }) => s.Name === '小红药')
    .slice(1);
  if (!target || !first || !second) throw new Error('too few potions');
  sendItemRequest(sendStackDrug(first, target), first);
  stage.clock.advance(9000);
  sendAndTakeFromBag(first, sendDropItem(first, 1));
  sendItemRequest(sendStackDrug(second, target), second);
  exchange(1, 1);
  expect(Config.g_BagItemsList).toContain(second);
  exchange();
  exchange();
  const { client, server } = belongings();
  expect(client).toEqual(server);
});

test('two stacks that are dragged onto the same one before the answers come are both merged into it', () => {
  const { exchange, world, belongings } = enterWorld('piles', 1);
  for (const 狼牙 of [2, 3, 4]) world.carryOutOrders({ give: { items: { 狼牙 } } });
  exchange();
  const stacks = () => itemsIn(Config.g_BagItemsList).filter(({ s }) => s.Name === '狼牙');
  const [target = null, ...others] = stacks();
  const type = CellType.bagItem;
  for (const itemData of others) {
    const indexInList = Config.g_BagItemsList.indexOf(itemData);
    const index = Config.g_BagItemsList.indexOf(target);
    dropOnCell({ dragItemType: type, indexInList, itemData }, { type, index, item: target });
  }
  exchange();
  expect(stacks().map(stackCount)).toEqual([9]);
  const { client, server } = belongings();
  expect(client).toEqual(server);
});
