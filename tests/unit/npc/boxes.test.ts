import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { e_DragItem_Type as Cell } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Node } from '../../../src/engine/tree/node';
import { getItemInfo } from '../../../src/items/descriptions/item-info';
import { dropOnCell } from '../../../src/items/drop-rules';
import { start as startItems } from '../../../src/items/index';
import { npcActions } from '../../../src/items/info/actions/npc-actions';
import { putInNpcBox } from '../../../src/items/lists/npc-boxes';
import { ScreenWin } from '../../../src/items/picker/screen-win';
import { GameMessage } from '../../../src/net/dispatcher';
import { packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { handlers, windows } from '../../../src/npc/index';
import { SendNpcCMD } from '../../../src/npc/net/requests';
import { findNpcWindow } from '../../../src/npc/new-npc-win';
import { ItemBox } from '../../../src/npc/page/item-box';
import { closeDialog } from '../../../src/npc/talk/closing';
import { MainScene } from '../../../src/scene/main-scene';
import { SendGameMainBtnMsg } from '../../../src/scene/net/script-command';
import { windowRegistry } from '../../../src/ui/windows';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { mapHandlers } from '../../../src/world/net/map-handlers';
import { deliver, sentRequests, useBelongings } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { files, useFakeFiles } from '../res/fake-files';
import { tap as touch } from '../scene/touches';
import { stage } from '../stage';

useBelongings();
useFakeFiles();

beforeAll(() => {
  startItems();
  GameMessage.add(mapHandlers, ...handlers);
  windowRegistry.add(windows);
});
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  stage.canvas.addChild(new Node('UIBox'));
  stage.canvas.addComponent(MainScene);
  files.contents.set('resources/gameres/png/npc_di.png', 'picture');
});
// Otherwise the next test would wait for a file that this one has requested.
afterEach(() => stage.run(0.1));

type World = ReturnType<typeof enterWorld>;

const findInBag = (name: string) => itemsIn(Config.g_BagItemsList).find(({ s }) => s.Name === name);

/** Gives the player these items and puts each into a box of its own. */
function putIntoBoxes(world: World, ...names: string[]) {
  world.world.carryOutOrders({ give: { gold: 9000, items: Object.fromEntries(names.map((name) => [name, 1])) } });
  world.exchange();
  for (const [box, name] of names.entries()) {
    const item = findInBag(name);
    if (item) putInNpcBox(item, box);
  }
  world.exchange();
}

const boxCell = (index: number) => ({ type: Cell.OkBar, index, item: null, boxType: '*' });
const boxedItemNames = () => itemsIn(Config.g_boxItemArr).map(({ s }) => s.Name);

test.each<[string, (world: World) => void]>([
  ['the player closes the dialog', closeDialog],
  [
    'the player goes to another map',
    ({ world }) => {
      ObjectRole.own = null;
      world.carryOutOrders({ place: { map: 'cave' } });
    },
  ],
  ['the player presses a button of the screen', () => SendGameMainBtnMsg('活动')],
  ['another window of an NPC opens', ({ npc }) => npc('猎魔榜').choose('@bounty')],
  [
    'the server closes one dialog and the player the next',
    ({ npc }) => {
      npc('仓库').choose('@storage');
      closeDialog();
    },
  ],
])('items in NPC boxes return to the bag when %s', (_case, leave) => {
  const world = enterWorld('boxes');
  const { choose } = world.npc('兵器铺');
  choose('@forge');
  putIntoBoxes(world, '木剑', '赤铜锭', '狼牙');
  expect(boxedItemNames()).toEqual(['木剑', '赤铜锭', '狼牙']);
  leave(world);
  world.exchange();
  expect(boxedItemNames()).toEqual([]);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test('a picked item goes into the tapped box, and the previous item returns to the bag', () => {
  const world = enterWorld('picked');
  world.npc('兵器铺').choose('@forge');
  putIntoBoxes(world, '木剑', '赤铜锭');
  world.world.carryOutOrders({ give: { items: { 狼牙: 1, 兽筋: 1 } } });
  world.exchange();
  stage.run(0.5);
  const cells = findNpcWindow()?.node.findComponents(ItemBox) ?? [];
  const tap = (box: number) => touch(cells.find(({ BoxId }) => BoxId === box)?.node);
  tap(1);
  expect(boxedItemNames()).toEqual(['木剑']);
  // The box is empty now: this tap opens the picker.
  tap(1);
  tap(0);
  const [fang, sinew] = [findInBag('狼牙'), findInBag('兽筋')];
  if (fang) dropOnCell({ dragItemType: Cell.bagItem, indexInList: 0, itemData: fang }, boxCell(0));
  if (sinew) npcActions['确定']?.({ item: sinew, slot: -1, count: 0 });
  expect(boxedItemNames()).toEqual(['狼牙', '兽筋']);
  const former = findInBag('赤铜锭');
  expect(former && dropOnCell({ dragItemType: Cell.bagItem, indexInList: 0, itemData: former }, boxCell(-1))).toBe(
    false,
  );
  world.exchange();
  expect(['木剑', '赤铜锭'].map((name) => findInBag(name) !== undefined)).toEqual([true, true]);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
  // The picker closes with the dialog: what the player chose later would be with no NPC.
  for (let taps = 0; taps < 2; taps++) tap(1);
  const isPicking = () => Config.MainScene?.isOpen('ScreenWin');
  expect(isPicking()).toBe(true);
  closeDialog();
  stage.run(0.1);
  expect(isPicking()).toBe(false);
});

test('each shop offers to buy only the items that it accepts itself', () => {
  const world = enterWorld('trades');
  world.world.carryOutOrders({ give: { items: { 木剑: 1, 小红药: 1 } } });
  world.exchange();
  const pickerItems = () => {
    const items = itemsIn(Config.MainScene?.instanceOfMem('ScreenWin')?.getComponent(ScreenWin)?.Sech_list ?? []);
    return ['木剑', '小红药'].filter((name) => items.some(({ s }) => s.Name === name));
  };
  const offered = ['兵器铺', '药铺'].map((trade) => {
    const { choose } = world.npc(trade);
    world.ask(CM.CLICKNPC, { record: Config.G_NPC_ID });
    stage.run(0.5);
    choose('@sell');
    return pickerItems();
  });
  expect(offered).toEqual([['木剑'], ['小红药']]);
  const sellAfterPages = (...pages: string[]) => {
    for (const page of pages) {
      deliver(packet(SM.MERCHANTSAY, { record: 1, text: `杂货铺\r${page}` }));
      stage.run(0.5);
    }
    deliver(packet(SM.SENDUSERSELL));
    return pickerItems();
  };
  // The page of this shop names no kinds of items.
  expect(sellAfterPages('<卖东西/@sell>')).toEqual(['木剑', '小红药']);
  // A shop that names them does so only on its first page.
  expect(sellAfterPages('<卖兵器/@sell/5,6>', '要卖哪一件？')).toEqual(['木剑']);
});

test('forging uses up the material and returns the improved item', () => {
  const world = enterWorld('forge');
  const { choose } = world.npc('兵器铺');
  putIntoBoxes(world, '木剑', '赤铜锭');
  const before = Config.g_boxItemArr[0]?.s.MaxDC ?? 0;
  choose('@temper');
  expect(boxedItemNames()).toEqual(['木剑']);
  choose('@temper');
  closeDialog();
  world.exchange();
  const sword = findInBag('木剑');
  expect(sword?.s.MaxDC).toBe(before + 1);
  expect(getItemInfo(sword)).toContainEqual({ name: 'desc', str: expect.stringContaining('新手使用的木制长剑') });
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test.each([
  ['tempers a sword', '兵器铺', '@temper', ['木剑', '赤铜锭'], ['木剑']],
  ['takes goods', '行商', '@deal', ['狼牙', '兽筋', '药引'], []],
  ['fills the boxes', '行商', '@fill', [], ['狼牙']],
])('the bag is correct if the player closes the dialog before the NPC %s', (_case, trade, command, boxed, left) => {
  const world = enterWorld('closed', 1);
  world.npc(trade);
  putIntoBoxes(world, ...boxed);
  if (boxed.length === 0) world.world.carryOutOrders({ give: { items: { 狼牙: 1 } } });
  world.exchange();
  send(SendNpcCMD(command));
  closeDialog();
  world.exchange();
  const wanted = [...boxed, ...left];
  const names = itemsIn(Config.g_BagItemsList).map(({ s }) => s.DBName);
  expect([boxedItemNames(), names.filter((name) => wanted.includes(name)).sort()]).toEqual([[], left]);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test('the trader fills the boxes on request, takes one piece from each of them and returns the rest', () => {
  const world = enterWorld('barter');
  const { choose } = world.npc('行商');
  const goods = () => ['狼牙', '药引', '青竹笺'].map((name) => findInBag(name)?.Dura ?? -1);
  const before = goods();
  choose('@fill');
  expect(boxedItemNames()).toHaveLength(3);
  // The client tells the server what lies in the boxes.
  world.exchange();
  choose('@deal');
  choose('@back');
  expect([boxedItemNames(), goods()]).toEqual([[], before.map((count) => count - 1)]);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test('the trader neither chooses nor takes other items than the goods that he names', () => {
  const world = enterWorld('valuables', 1);
  const { choose } = world.npc('行商');
  world.world.carryOutOrders({ give: { items: { 经验丹: 1, 将魂石: 1, 狼牙: 1 } } });
  world.exchange();
  choose('@fill');
  expect(boxedItemNames()).toEqual(['狼牙']);
  for (const [index, name] of ['经验丹', '将魂石'].entries()) {
    const item = findInBag(name);
    if (item) putInNpcBox(item, index + 1);
  }
  world.exchange();
  choose('@deal');
  expect(boxedItemNames()).toEqual(['狼牙', '经验丹', '将魂石']);
});

test('an NPC keeps the item in a box if the server names this box', () => {
  const world = enterWorld('kept');
  world.npc('兵器铺');
  putIntoBoxes(world, '旧书信');
  const [letter] = itemsIn(Config.g_boxItemArr);
  deliver(packet(SM.BOXITEM, { record: 1 }));
  expect([boxedItemNames(), findInBag('旧书信')]).toEqual([[], undefined]);
  expect(sentRequests.map((one) => [one.record, one.decodeText()])).toEqual([
    [1, `${Config.G_NPC_ID}/0/${letter?.MakeIndex}`],
  ]);
});

test('an item returns to the bag if the server refuses to put it into a box', () => {
  const world = enterWorld('refused');
  world.npc('兵器铺');
  world.faults.refuseRequests([20009]);
  putIntoBoxes(world, '木剑');
  expect(boxedItemNames()).toEqual([]);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});
