import { afterEach, beforeAll, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { OPEN_ITEMINFO_WIN_TYPE as CardSource, SHOW_SCREEN_TYPE } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { type ClientItemInput, type ItemSlot, TClientItem } from '../../../src/defs/records/item';
import type { SceneSlot } from '../../../src/defs/state/slots';
import type { WindowName } from '../../../src/defs/windows';
import { Button } from '../../../src/engine/controls/button';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import { clock } from '../../../src/engine/time/clock';
import { Node } from '../../../src/engine/tree/node';
import { prefabs } from '../../../src/engine/tree/prefab';
import { listen, prefabs as ownPrefabs } from '../../../src/items/index';
import { openNewItemInfoWin } from '../../../src/items/info/item-window';
import { handleDoubleClick, tapItem } from '../../../src/items/item-card';
import { equipmentItems } from '../../../src/items/item-moves';
import { putInNpcBox, returnBoxItem } from '../../../src/items/lists/npc-boxes';
import { ScreenWin } from '../../../src/items/picker/screen-win';
import { getItemType } from '../../../src/items/rules/slots';
import { type Packet, packet } from '../../../src/net/message';
import { _MAKELONG } from '../../../src/net/words';
import { touchDrugBar } from '../../../src/scene/hud/drug-bar';
import { MainScene } from '../../../src/scene/main-scene';
import { AlertCtrl, alertPrefab } from '../../../src/ui/alert';
import { Visitor } from '../sandbox/visitor';
import { stage } from '../stage';
import { createItem, deliver, sentRequests, setOwnActor, simulateOpenWindows, useBelongings } from './belongings';
import { enterWorld } from './own-world';

useBelongings();

let box: Node;
beforeAll(() => {
  prefabs.add([alertPrefab, ...ownPrefabs]);
});
beforeEach(() => {
  setOwnActor({ Level: 60, MaxDC: 99, MaxWeight: 9999, MaxWearWeight: 999 });
  stage.canvas.addChild(new Node('UIMain'));
  box = stage.canvas.addChild(new Node('UIBox'));
  box.setSize(1136, 600);
  box.addChild(new Node('dragLayer'));
  stage.canvas.addComponent(MainScene);
  Config.CurScene = { node: stage.canvas, UIBox: box } as SceneSlot;
  EventMgr.addEventListener('OPEN_NEW_ITEM_INFO', openNewItemInfoWin, {});
  listen();
});
afterEach(() => {
  Config.CurScene = null;
  Config.MainScene = null;
});

const buttons = () => box.find('comparison/Item_bg/ButtonContent')?.children ?? [];
const wordOf = (button: Node) => button.child('word')?.getComponent(Label)?.text ?? '';

/** Presses a button of the item window, answers its question, and waits for the pause between two presses. */
function press(word: string, typed = '') {
  const button = buttons().find((one) => wordOf(one) === word);
  if (!button) throw new Error(`no ${word} among ${buttons().map(wordOf)}`);
  button.getComponent(Button)?.onClick?.();
  answer(typed);
}

function answer(typed: string) {
  stage.run(0.1);
  const alert = box.child('alert')?.getComponent(AlertCtrl);
  if (alert) {
    alert.edittyp.text = typed;
    alert.btn(alert.surnBtn.node);
  }
  stage.run(0.6);
}

const bagItem = (name: string) => {
  const index = Config.g_BagItemsList.findIndex((it) => it?.s.Name === name);
  const item = Config.g_BagItemsList[index];
  if (!item) throw new Error(`no ${name} in the bag`);
  Config.g_nBagIdx = index;
  return item;
};

function show(from: CardSource, item: TClientItem, Index = -1) {
  Config.g_OpenIdx = from;
  Config.g_SelectIndex = getItemType(item.s);
  Config.g_MoveItems = { Items: item, Index };
  EventMgr.raiseEvent('OPEN_NEW_ITEM_INFO', [item]);
}

type World = ReturnType<typeof enterWorld>;
/** One of the ways in which a player opens the item window. */
type Way = (world: World) => void;

const give = ({ world, exchange }: World, name: string, count: number) => {
  world.carryOutOrders({ give: { items: { [name]: count } } });
  exchange();
};
const inBag =
  (name: string, piles = 1): Way =>
  (world) => {
    for (let pile = 0; pile < piles; pile++) give(world, name, 3);
    show(CardSource.BAG, bagItem(name));
  };
const toStore: Way = (world) => {
  world.npc('仓库').choose('@storage');
  inBag('铁剑')(world);
};

function callHero({ ask }: World) {
  ask(CM.HEROLOGON);
  simulateOpenWindows('HeroBagWin');
}
const toHero: Way = (world) => {
  callHero(world);
  inBag('铁剑')(world);
};
const ofHero =
  (name: string, piles = 1, open: WindowName[] = []): Way =>
  (world) => {
    callHero(world);
    for (let pile = 0; pile < piles; pile++) {
      give(world, name, 3);
      show(CardSource.BAG, Config.g_BagItemsList.findLast((it) => it?.s.Name === name) as TClientItem);
      press('转给英雄');
      world.exchange();
    }
    simulateOpenWindows(...open);
    show(CardSource.HERO, Config.g_HeroBagItemsList[0] as TClientItem);
  };
const backToOwner: Way = (world) => {
  ofHero('铁剑', 1, ['BagWin'])(world);
};
const heroWears: Way = (world) => {
  ofHero('铁剑')(world);
  press('英雄装备');
  world.exchange();
  const item = Config.g_HeroItemList[1];
  if (item) show(CardSource.HEROEQUIP, item, 1);
};
const worn: Way = () => {
  const item = Config.g_UserItemList[4];
  if (item) show(CardSource.HUMWIN, item, 4);
};
const stored: Way = ({ npc }) => {
  npc('仓库').choose('@storage');
  const item = Config.g_StoreItemList[0];
  if (item) show(CardSource.STOREWIN, item);
};
const tapInPicker = (name: string) => {
  const grid = Config.MainScene?.instanceOfMem('ScreenWin')?.getComponent(ScreenWin);
  const place = grid?.Sech_list.findIndex((it) => it?.s.Name === name) ?? -1;
  grid?.onItemClicked(new Node(), place);
};
/** An NPC opens the picker, in which the item is tapped. */
const forNpc =
  (trade: string, choice: string, name: string): Way =>
  (world) => {
    world.world.carryOutOrders({ give: { items: { [name]: 1 } } });
    world.exchange();
    world.npc(trade).choose(choice);
    tapInPicker(name);
    world.exchange();
  };
const inNpcBox: Way = (world) => {
  world.npc('兵器铺');
  show(CardSource.NPCBOXITEM, bagItem('木剑'));
};
const inShop: Way = () => show(CardSource.SHOP, { ...bagItem('小红药'), MakeIndex: 0 });
const title: Way = () => {
  const [item] = Config.g_IconCList;
  if (item) show(CardSource.TITLESELECT, item);
};

const dealing: Way = (world) => {
  const partner = new Visitor(world.world, { name: '买家' });
  world.world.carryOutOrders({ place: { account: 'test', x: 50, y: 40 } });
  world.world.carryOutOrders({ place: { account: '买家', x: 50, y: 39 } });
  partner.ask(CM.TURN, { record: _MAKELONG(50, 39), tag: 4 });
  world.ask(CM.TURN, { record: _MAKELONG(50, 40), tag: 0 });
  world.ask(CM.DEALTRY);
  simulateOpenWindows('MakeDeal');
  inBag('铁剑')(world);
};
const offered: Way = (world) => {
  dealing(world);
  press('放入交易');
  world.exchange();
  show(CardSource.DEALITEM, Config.g_MyJiaoYiList[0] as TClientItem);
};

/** Each button, the way in which the item window is opened, and the text that is typed into the button's question. */
const all: readonly [word: string, way: Way, typed?: string][] = [
  ['使用', inBag('小红药')],
  ['使用', inBag('灵符匣')],
  ['使用', inBag('行军锦囊')],
  ['叠加', inBag('小红药', 2)],
  ['叠加', inBag('狼牙', 2)],
  ['拆分', inBag('狼牙'), '2'],
  ['学习', inBag('开天斩')],
  ['装备', inBag('铁剑')],
  ['丢弃', inBag('铁剑')],
  ['丢弃', inBag('狼牙'), '2'],
  ['存到仓库', toStore],
  ['取回背包', stored],
  ['卸下', worn],
  ['装备', title],
  ['转给英雄', toHero],
  ['转回主人', backToOwner],
  ['英雄使用', ofHero('小红药')],
  ['英雄拆分', ofHero('狼牙'), '2'],
  ['英雄叠加', ofHero('狼牙', 2)],
  ['英雄装备', ofHero('铁剑')],
  ['英雄丢弃', ofHero('铁剑')],
  ['英雄卸下', heroWears],
  ['放入交易', dealing],
  ['取回物品', offered],
  ['购买', inShop],
  ['修理', forNpc('兵器铺', '@repair', '木剑')],
  ['出售', forNpc('兵器铺', '@sell', '木剑')],
  ['确定', forNpc('兵器铺', '@melt', '木剑')],
  ['确定', inNpcBox],
  ['上交', forNpc('青溪镇', '@letter', '旧书信')],
  ['上架拍卖', forNpc('仓库', '@offer', '铁剑'), '5'],
];

test.each(all)('button %s works, or changes nothing if the server refuses', (word, way, typed) => {
  for (const isRefused of [false, true]) {
    Config.resetConfig();
    for (const window of [...box.children]) if (window.name !== 'dragLayer') window.destroy();
    stage.run(0.1);
    const world = enterWorld('buttons');
    way(world);
    const before = world.belongings().client;
    if (isRefused) world.faults.refuseRequests([], { every: 1 });
    press(word, typed);
    expect([sentRequests.length, buttons().length], `requests and open cards after ${word}`).toEqual([1, 0]);
    // A count is a field of its own, a price comes behind the name.
    if (typed) expect([`${sentRequests[0]?.param}`, sentRequests[0]?.decodeText().split('/')[1]]).toContain(typed);
    // After a refusal the client may ask for the whole bag, which takes a second exchange.
    for (let times = 0; times < 2; times++) world.exchange();
    world.faults.refuseRequests([], { times: 0 });
    if (isRefused) world.ask(CM.QUERYBAGITEMS, { record: 1 });
    const { client, server } = world.belongings();
    expect(client).toEqual(server);
    if (isRefused) expect(client).toEqual(before);
  }
});

test.each([
  ['拆分', 'accepts one piece less than', -1, true],
  ['拆分', 'refuses as many pieces as', 0, false],
  ['丢弃', 'accepts as many pieces as', 0, true],
  ['丢弃', 'refuses one piece more than', 1, false],
])('button %s %s the stack has', (word, _count, more, isAsked) => {
  inBag('狼牙')(enterWorld('pieces'));
  // A stack of material has one piece more than its record says.
  const count = bagItem('狼牙').Dura + 1 + more;
  press(word, `${count}`);
  expect(sentRequests.map(({ param }) => param)).toEqual(isAsked ? [count] : []);
});

test('button 替换 opens the picker with items for the same slot', () => {
  const world = enterWorld('replaced');
  simulateOpenWindows('HumWin');
  worn(world);
  give(world, '青铜头盔', 1);
  press('替换');
  const offered = Config.MainScene?.instanceOfMem('ScreenWin')?.getComponent(ScreenWin)?.Sech_list;
  expect(offered?.map((it) => it?.s.Name)).toEqual(['青铜头盔']);
});

/** After `way`, the player puts the item into a box of the NPC's dialog and takes it out again. */
const onceBoxed =
  (way: Way): Way =>
  (world) => {
    way(world);
    putInNpcBox(Config.g_MoveItems.Items as TClientItem, 0);
    returnBoxItem(0);
  };

test.each<[word: string, way: Way, typed: string, seconds: number, keeps?: Packet]>([
  ['上交', onceBoxed(forNpc('青溪镇', '@letter', '旧书信')), '', 3],
  ['上架拍卖', forNpc('仓库', '@offer', '铁剑'), '5', 3],
  ['确定', inNpcBox, '', 3, packet(SM.BOXITEM, { record: 1 })],
  ['存到仓库', toStore, '', 60],
])(
  'after button %s, an item that the server gives back later is in the bag again',
  (word, way, typed, seconds, keeps) => {
    const world = enterWorld('given back');
    way(world);
    const item = Config.g_MoveItems.Items as TClientItem;
    /** How often the item is in this list. */
    const countIn = (list: readonly ItemSlot[]) => list.filter((one) => one?.MakeIndex === item.MakeIndex).length;
    const places = () => [Config.g_BagItemsList, Config.g_StoreItemList, Config.g_boxItemArr].map(countIn);
    press(word, typed);
    expect(places()[0]).toBe(0);
    if (keeps) deliver(keeps);
    stage.run(seconds);
    deliver(packet(SM.ADDITEM, { tag: 2, bytes: TClientItem.write(item as ClientItemInput) }));
    expect(places()).toEqual([1, 0, 0]);
  },
);

/** An iron sword is worth 400, a wooden one 25. */
test.each<[string, (world: World) => void]>([
  ['is answered late', () => {}],
  ['is refused', ({ faults }) => faults.refuseRequests([CM.MERCHANTQUERYSELLPRICE])],
  ['is never answered', () => sentRequests.splice(0)],
])("the sale question shows the chosen item's price, even if an earlier price request %s", (_case, happens) => {
  const world = enterWorld('prices');
  give(world, '铁剑', 1);
  give(world, '木剑', 1);
  world.npc('兵器铺').choose('@sell');
  tapInPicker('铁剑');
  happens(world);
  tapInPicker('木剑');
  press('出售');
  const told = () => {
    stage.run(0.1);
    return box.child('alert')?.getComponent(AlertCtrl)?.content.text;
  };
  world.exchange(Infinity, 1);
  expect(told()).toBe(undefined);
  for (let round = 0; round < 3; round++) world.exchange();
  expect(told()).toContain('木剑 】\n出售价格：25 金币');
});

test('no sale question appears if the player looks at another item before the price arrives', () => {
  const world = enterWorld('second thoughts');
  give(world, '铁剑', 1);
  give(world, '木剑', 1);
  world.npc('兵器铺').choose('@sell');
  const isAsked = (name: string) => {
    tapInPicker(name);
    for (let round = 0; round < 3; round++) world.exchange();
    stage.run(0.1);
    return box.child('alert') !== null;
  };
  tapInPicker('铁剑');
  press('出售');
  expect([isAsked('木剑'), isAsked('铁剑')]).toEqual([false, false]);
});

/** The player puts the item on, then opens its window. */
const wornIn =
  (from: CardSource, slot: number, find: (world: World) => TClientItem | undefined): Way =>
  (world) => {
    const item = find(world);
    if (item) equipmentItems(item, slot);
    world.exchange();
    const worn = Config.g_UserItemList[slot];
    if (worn) show(from, worn, slot);
  };
const given = (name: string) => (world: World) => {
  give(world, name, 1);
  return bagItem(name);
};
/** The picker shows the item for an empty slot. */
const toWear =
  (from: CardSource, name: string, way: Way): Way =>
  (world) => {
    way(world);
    show(
      from,
      [...Config.g_HeroBagItemsList, ...Config.g_BagItemsList].find((it) => it?.s.Name === name) as TClientItem,
    );
  };

/** For each place where an item is shown: the requests that a second click of the mouse sends. */
const clicks: Readonly<Record<CardSource, readonly [way: Way, ident: number, typed?: string][]>> = {
  [CardSource.BAG]: [
    [inBag('小红药'), CM.EAT],
    [inBag('铁剑'), CM.TAKEONITEM],
    [toHero, CM.MASTERBAGTOHEROBAG],
    [toStore, CM.STORAGEVIEW],
    [dealing, CM.DEALADDITEM],
  ],
  [CardSource.HUMWIN]: [[worn, CM.TAKEOFFITEM]],
  [CardSource.STOREWIN]: [[stored, CM.STORAGEVIEW]],
  [CardSource.SCREENWIN]: [[toWear(CardSource.SCREENWIN, '灵符匣', () => {}), CM.TAKEONITEM]],
  [CardSource.SHOP]: [],
  [CardSource.LOOKHUMWIN]: [],
  [CardSource.DRUGSET]: [],
  [CardSource.NPCBOXITEM]: [[inNpcBox, CM.BOXITEM]],
  [CardSource.REPAIRITEM]: [[forNpc('兵器铺', '@repair', '木剑'), CM.USERREPAIRITEM]],
  [CardSource.SOLE]: [[forNpc('兵器铺', '@sell', '木剑'), CM.USERSELLITEM]],
  [CardSource.SKILL]: [],
  [CardSource.DEALITEM]: [[offered, CM.DEALDELITEM]],
  [CardSource.SUBMITITEM]: [[forNpc('青溪镇', '@letter', '旧书信'), CM.UPGRADEDLGITEM]],
  [CardSource.HERO]: [
    [ofHero('小红药'), CM.HEROEAT],
    [ofHero('铁剑'), CM.HEROTAKEONITEM],
    [backToOwner, CM.HEROBAGTOMASTERBAG],
  ],
  [CardSource.HEROEQUIP]: [[heroWears, CM.HEROTAKEOFFITEM]],
  [CardSource.TITLESELECT]: [[title, CM.TAKEONITEM]],
  [CardSource.TITLE]: [[wornIn(CardSource.TITLE, 52, () => Config.g_IconCList[0]), CM.TAKEOFFITEM]],
  [CardSource.SHOUSHIWIN]: [[wornIn(CardSource.SHOUSHIWIN, 30, given('百宝镯')), CM.TAKEOFFITEM]],
  [CardSource.OPENBOXITEM]: [[forNpc('兵器铺', '@melt', '木剑'), CM.OPENITEMBOXEX]],
  [CardSource.SHOUSWIN]: [[wornIn(CardSource.SHOUSWIN, 42, given('福字指环')), CM.TAKEOFFITEM]],
  [CardSource.AUCTIONSALE]: [[forNpc('仓库', '@offer', '铁剑'), CM.SELLOFFITEM, '5']],
};

const requestName = (ident: number) => Object.entries(CM).find(([, id]) => id === ident)?.[0];

test.each(
  Object.entries(clicks).flatMap(([key, rows]) => {
    const from = Number(key) as CardSource;
    return rows.map(([way, ident, typed]) => ({
      from,
      place: CardSource[from],
      way,
      ident,
      request: requestName(ident),
      typed,
    }));
  }),
)('a second click on an item in $place sends $request', ({ from, way, ident, typed = '' }) => {
  const world = enterWorld('clicks');
  way(world);
  expect(Config.g_OpenIdx).toBe(from);
  Config.g_isOnWindows = true;
  handleDoubleClick(Config.g_MoveItems.Items as TClientItem, { source: from, targetSlot: Config.g_SelectIndex });
  answer(typed);
  expect(sentRequests.map((one) => one.ident)).toEqual([ident]);
  world.exchange();
  world.exchange();
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test("a second click in the picker for the hero's slot puts the item on, also while the bag is open", () => {
  const world = enterWorld('clicks');
  backToOwner(world);
  Config.g_isOnWindows = true;
  const picker = Config.MainScene?.open('ScreenWin')?.getComponent(ScreenWin);
  picker?.SearchItems(1, SHOW_SCREEN_TYPE.HERO);
  const choose = () => click(() => picker?.onItemClicked(new Node(), 0));
  choose();
  expect(sentRequests).toEqual([]);
  choose();
  expect(sentRequests.map(({ ident, param }) => [ident, param])).toEqual([[CM.HEROTAKEONITEM, 1]]);
});

test('a potion chosen for an empty slot of the drug bar appears there, even if another is drunk meanwhile', () => {
  give(enterWorld('bar'), '大红药', 1);
  const bar = stage.canvas.addChild(touchDrugBar.instantiate());
  for (const place of ['Drug_4', 'Drug_0']) {
    bar.child(place)?.getComponent(Button)?.onClick?.();
    stage.run(1.1);
  }
  expect(sentRequests.map(({ ident }) => ident)).toEqual([CM.EAT]);
  const picker = Config.MainScene?.instanceOfMem('ScreenWin')?.getComponent(ScreenWin);
  const [potion] = picker?.Sech_list ?? [];
  click(() => picker?.onItemClicked(new Node(), 0));
  expect(Config.g_DrugItemsList[4]).toBe(potion);
});

/** A click of the mouse that happened `ago` milliseconds ago. `run` is what it does. */
function click(run: () => unknown, ago = 0) {
  input.down(1, 0, 0, 0, clock.monotonic() - ago);
  run();
  input.up(1, 0, 0, 0);
}

test('only two quick mouse clicks on the same item count as a double click', () => {
  Config.g_isOnWindows = true;
  const [ring, sword] = [createItem(), createItem()];
  Config.g_UserItemList[3] = ring;
  Config.g_UserItemList[1] = sword;
  const tap = (one: TClientItem, ago?: number) => click(() => tapItem(one, { source: CardSource.HUMWIN }), ago);
  tap(ring);
  tap(sword);
  stage.run(1);
  // A busy page receives both clicks at once.
  tap(sword, 450);
  tap(sword);
  expect(sentRequests).toEqual([]);
  tap(sword);
  expect(sentRequests.map(({ ident, param }) => [ident, param])).toEqual([[CM.TAKEOFFITEM, 1]]);
});

test('a repeated double click does not melt the item that has just moved under the mouse', () => {
  const world = enterWorld('haste');
  give(world, '铁剑', 1);
  Config.g_isOnWindows = true;
  world.npc('兵器铺').choose('@melt');
  const picker = Config.MainScene?.instanceOfMem('ScreenWin')?.getComponent(ScreenWin);
  const doubleClick = () => {
    for (let i = 0; i < 2; i++) {
      click(() => picker?.onItemClicked(new Node(), 0));
      stage.run(0.12);
    }
  };
  const [, next] = picker?.Sech_list ?? [];
  doubleClick();
  world.exchange();
  expect(picker?.Sech_list[0]).toBe(next);
  doubleClick();
  expect(sentRequests).toEqual([]);
  stage.run(0.2);
  doubleClick();
  expect(sentRequests.map(({ ident }) => ident)).toEqual([CM.OPENITEMBOXEX]);
});

test('a tap melts the item at which the player aimed, even if items have just moved away from under his finger', () => {
  const world = enterWorld('haste');
  give(world, '铁剑', 1);
  world.npc('兵器铺').choose('@melt');
  const picker = Config.MainScene?.instanceOfMem('ScreenWin')?.getComponent(ScreenWin);
  const melt = (cellIndex: number) => {
    click(() => picker?.onItemClicked(new Node(), cellIndex));
    press('确定');
  };
  const [, , third] = picker?.Sech_list ?? [];
  melt(0);
  melt(1);
  // Both answers arrive at once: the third item is now the first.
  world.exchange();
  expect(picker?.Sech_list[0]).toBe(third);
  melt(2);
  expect(sentRequests.map(({ param, tag }) => _MAKELONG(param, tag))).toEqual([third?.MakeIndex]);
});

test.each([
  ['the largest possible stack', { StdMode: 0, Source: 5 }, 65535],
  ['what the player can carry', { StdMode: 5, Weight: 10 }, 3],
  ['the free cells of the bag', { StdMode: 5 }, 5],
])('a purchase of 70000 pieces is limited to %s', (_case, kind, bought) => {
  Config.g_isOnWindows = true;
  Config.g_BagItemsList = Array(5).fill(null);
  setOwnActor({ Weight: 0, MaxWeight: 30 });
  handleDoubleClick(createItem(kind), { source: CardSource.SHOP });
  const form = Config.MainScene?.instanceOfMem('BuyGoods');
  form?.descendant('ShopNum')?.getComponent(EditBox)?.handleInput('70000');
  form?.descendant('btn_ok')?.getComponent(Button)?.onClick?.();
  expect(sentRequests.map(({ ident, param }) => [ident, param])).toEqual([[CM.BUYSHOPITEM, bought]]);
  expect(form?.isValid).toBe(false);
});

test.each([
  ['', '0', []],
  ['2', '100', [2]],
])('Enter in the purchase form buys the number typed last, or nothing if empty: "%s"', (typed, price, bought) => {
  Config.g_isOnWindows = true;
  handleDoubleClick(createItem({ StdMode: 0, Source: 5, Price: 50 }), { source: CardSource.SHOP });
  const form = Config.MainScene?.instanceOfMem('BuyGoods');
  const box = form?.descendant('ShopNum')?.getComponent(EditBox);
  box?.handleInput('30');
  box?.handleInput(typed);
  expect(form?.descendant('ShopPic')?.getComponent(Label)?.text).toBe(price);
  box?.handleEnter();
  expect(sentRequests.map(({ param }) => param)).toEqual(bought);
});
