import { afterEach, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import {
  OPEN_ITEMINFO_WIN_TYPE as CardSource,
  NEW_INFO_TYPE,
  SHOW_SCREEN_TYPE as PickerMode,
} from '../../../src/defs/enums';
import { CM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import type { TClientMagic } from '../../../src/defs/records/magic';
import type { SceneSlot } from '../../../src/defs/state/slots';
import type { WindowName } from '../../../src/defs/windows';
import { bind } from '../../../src/engine/bind';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { EventMgr } from '../../../src/engine/event-bus';
import { RichText } from '../../../src/engine/text/rich-text';
import { activeVariants } from '../../../src/engine/tree/layout';
import { Node } from '../../../src/engine/tree/node';
import { CommonClickItem, commonClickItem } from '../../../src/items/cells/common-click-item';
import { dismantlingItemDescText } from '../../../src/items/descriptions/item-descriptions';
import { DrugSetupWin, drugSetupWin } from '../../../src/items/drug-setup/drug-setup-win';
import { itemHost } from '../../../src/items/host';
import { wornActions } from '../../../src/items/info/actions/worn-actions';
import { itemButtons, skillButtons } from '../../../src/items/info/card-buttons';
import { buildCardText } from '../../../src/items/info/card-text';
import { openNewItemInfoWin } from '../../../src/items/info/item-window';
import { NewItemInfoWin } from '../../../src/items/info/new-item-info-win';
import { limitPurchaseCount } from '../../../src/items/info/purchase';
import { type CardContext, showItemCard } from '../../../src/items/item-card';
import { sendItemRequest, takeRequestForItem } from '../../../src/items/lists/requests-in-flight';
import { sendEat, sendQueryPrice, sendQueryRepairCost, sendTranslateChoose } from '../../../src/items/net/requests';
import { findFittingItems } from '../../../src/items/picker/fitting-items';
import { ScreenWin, screenWin } from '../../../src/items/picker/screen-win';
import { MainScene } from '../../../src/scene/main-scene';
import { stage } from '../stage';
import { createItem, sentRequests, setOwnActor, simulateOpenWindows, useBelongings } from './belongings';

useBelongings();

// ---- buttons

const stack = (s = {}, Dura = 5) => createItem({ StdMode: 18, Reserved: 1, ...s }, { Dura });
const potion = (s = {}) => createItem({ StdMode: 0, Name: '小红药', ...s }, { Dura: 5, DuraMax: 20 });
const sword = () => createItem();

test.each<[string, number, TClientItem, string, WindowName[]?, Partial<typeof Config>?]>([
  ['none for an item that lies in no window', -1, sword(), ''],
  ['a stack of potions', CardSource.BAG, potion({ Source: 5 }), '使用 叠加 拆分 布置 丢弃 /5'],
  ['a potion that cannot be stacked', CardSource.BAG, potion(), '使用 布置 丢弃 /3'],
  ['a repair potion', CardSource.BAG, potion({ StdMode: 3, Name: '修复神水' }), '使用 丢弃'],
  ['a skill book', CardSource.BAG, createItem({ StdMode: 4 }), '学习 丢弃'],
  ['a stack of material', CardSource.BAG, stack(), '拆分 叠加 丢弃 /3'],
  ['a single piece of material', CardSource.BAG, stack({}, 0), '叠加 丢弃'],
  ['food', CardSource.BAG, createItem({ StdMode: 40 }), '使用 丢弃'],
  ['a box of amulets', CardSource.BAG, createItem({ StdMode: 25, Source: 8 }), '使用 装备 丢弃 /3'],
  ['none for ore', CardSource.BAG, createItem({ StdMode: 43 }), ''],
  ['ore, with the warehouse open', CardSource.BAG, createItem({ StdMode: 43 }), '存到仓库 丢弃 /2', ['warehouseBg']],
  [
    "a sword, with the hero's bag and the warehouse open",
    CardSource.BAG,
    sword(),
    '转给英雄 丢弃',
    ['warehouseBg', 'HeroBagWin'],
  ],
  ['a sword, while the player prepares his stall', CardSource.BAG, sword(), '放入摆摊 丢弃', ['MyShop', 'MakeDeal']],
  [
    'a sword, in a deal while the stall is open',
    CardSource.BAG,
    sword(),
    '放入交易 丢弃',
    ['MyShop', 'MakeDeal'],
    { player_stalls: true },
  ],
  ['a worn sword', CardSource.HUMWIN, sword(), '卸下 丢弃'],
  ['a worn sword, with the character window open', CardSource.HUMWIN, sword(), '卸下 替换', ['HumWin']],
  ['a sword in the warehouse', CardSource.STOREWIN, sword(), '取回背包'],
  ['a sword in the warehouse, during a deal', CardSource.STOREWIN, sword(), '放入交易', ['MakeDeal']],
  ['a potion in the picker', CardSource.SCREENWIN, potion(), '使用 布置 /3'],
  ['a sword in the shop', CardSource.SHOP, sword(), '购买'],
  ['none for an item of another player', CardSource.LOOKHUMWIN, sword(), ''],
  ['a potion for an empty slot of the drug bar', CardSource.DRUGSET, potion(), '布置药品'],
  [
    'a potion for a full slot of the drug bar',
    CardSource.DRUGSET,
    potion(),
    '替换药品',
    [],
    { g_DrugButNumber: 2, g_DrugItemsList: [null, null, sword()] },
  ],
  ['a sword for a box of an NPC dialog', CardSource.NPCBOXITEM, sword(), '确定'],
  ['a sword to repair', CardSource.REPAIRITEM, sword(), '修理'],
  ['a sword to sell', CardSource.SOLE, sword(), '出售', ['MakeDeal']],
  ['a sword offered in a deal', CardSource.DEALITEM, sword(), '取回物品'],
  ['a sword to hand in to an NPC', CardSource.SUBMITITEM, sword(), '上交'],
  ["a sword in the hero's bag", CardSource.HERO, sword(), '英雄装备 英雄丢弃'],
  ["a sword in the hero's bag, with the player's bag open", CardSource.HERO, sword(), '转回主人 英雄装备', ['BagWin']],
  [
    "a potion in the hero's bag, with the player's bag open",
    CardSource.HERO,
    potion(),
    '转回主人 英雄丢弃',
    ['BagWin'],
  ],
  ["none for an experience orb in the hero's bag", CardSource.HERO, createItem({ StdMode: 49 }), ''],
  ['a sword worn by the hero', CardSource.HEROEQUIP, sword(), '英雄卸下 英雄替换', ['HeroWin', 'HumWin']],
  ['a title in the list of titles', CardSource.TITLESELECT, createItem({ StdMode: 70 }), '装备'],
  ['none for a sword in the list of titles', CardSource.TITLESELECT, sword(), ''],
  ['the worn title', CardSource.TITLE, createItem({ StdMode: 70 }), '取消设置'],
  ['an item in the jewellery box', CardSource.SHOUSHIWIN, sword(), '卸下'],
  ['a sword to melt down', CardSource.OPENBOXITEM, sword(), '确定'],
  ['a sword for the auction', CardSource.AUCTIONSALE, sword(), '上架拍卖 丢弃'],
])('buttons on the card of an item: %s', (_case, from, it, expected, open = [], state = {}) => {
  simulateOpenWindows(...open);
  Object.assign(Config, { g_OpenIdx: from, g_MoveItems: { Items: it, Index: -1 } }, state);
  const { captions, widthDivisor } = itemButtons(it);
  expect([...captions, ...(widthDivisor ? [`/${widthDivisor}`] : [])].join(' ')).toBe(expected);
  // Items other than the selected one have no buttons, except those of the guild's warehouse.
  expect(itemButtons(sword()).captions).toEqual([]);
  expect(itemButtons(sword(), NEW_INFO_TYPE.SAVE).captions).toEqual(['存入']);
});

test('the card of a passive skill has no button to place it on the skill pad', () => {
  expect([skillButtons('攻杀剑术').captions, skillButtons('烈火').captions]).toEqual([[], ['布置技能']]);
});

// ---- texts

const read = (str: string) => buildCardText([{ name: 'desc', str }], null).runs.map(({ text, color }) => [text, color]);

test('item descriptions apply their own markup and show anything else as plain text', () => {
  const usual = '#f2dcae';
  expect(read('{hidden}')).toEqual([]);
  expect(read('-')).toEqual([['-'.repeat(38), usual]]);
  expect(read('一\\<249/红>后\\<color=#fff>b</color>&lt;')).toEqual([
    ['一\n', usual],
    ['红\n', '#ff7a5c'],
    ['后\n', usual],
    ['color=#fff', usual],
    ['b', usual],
    ['color', usual],
    ['&lt;', usual],
  ]);
});

test('the card lists the custom attributes of an item and leaves out empty ones', () => {
  Config.g_customItemAttr = { CustomItemAttr: ['暴击+', '吸血+'] };
  const { TUserItemAdd: own } = createItem(
    {},
    {
      TUserItemAdd: {
        nMakeIndex: 1,
        sTitle: '自定义属性',
        arrAbilType: [2, 0, 1, 1],
        arrAbilValue: [5, 9, 0, 7],
        arrAbilMethod: [1],
        arrAbilColor: [255, 255, 255, 255],
      },
    },
  );
  const text = buildCardText([{ name: 'custom', obj: own }, { stars: '★★●●●' }], null);
  expect([text.runs.map((run) => run.text).join(''), text.stars]).toEqual(['吸血+5%\n暴击+7', 5]);
});

// ---- buying

test.each([
  ['one for each free cell of the bag', 5, 0, {}, 3],
  ['as many as the player can carry', 5, 40, {}, 2],
  ['none if 0 are wanted', 0, 0, {}, 0],
  ['at most 65535 in a stack', 70000, 0, { StdMode: 0, Source: 5 }, 65535],
])('number of pieces that are bought: %s', (_case, wanted, Weight, s, count) => {
  setOwnActor({ MaxWeight: 100 });
  Config.g_BagItemsList = [null, null, null, sword()];
  expect(limitPurchaseCount(wanted, createItem({ Weight, ...s }))).toBe(count);
  Config.g_BagItemsList = [sword()];
  if (wanted === 5) expect(limitPurchaseCount(wanted, createItem({ Weight, ...s }))).toBe(1);
});

// ---- the picker

const jewel = (OverLap: number, Expand1: number, StdMode = 22) => createItem({ StdMode, OverLap, Expand1 });

test.each<[string, PickerMode, number | string, TClientItem[], TClientItem[]]>([
  [
    'a left bracelet slot',
    PickerMode.HUM,
    5,
    [createItem({ StdMode: 24 }), createItem({ StdMode: 25 })],
    [jewel(2, 0, 24), sword()],
  ],
  ['a right bracelet slot', PickerMode.HUM, 6, [createItem({ StdMode: 26 })], [createItem({ StdMode: 25 })]],
  [
    'a slot of the drug bar',
    PickerMode.DRUG,
    0,
    [potion({ Name: '大红药' })],
    [potion(), potion({ Name: '修复神水' })],
  ],
  [
    'a box of an NPC dialog',
    PickerMode.NPC_DILOG,
    '1,2',
    [createItem({ StdMode: 1 })],
    [createItem({ StdMode: 12 }), createItem({ StdMode: 21 })],
  ],
  ['repair', PickerMode.REPAIR, 0, [sword()], [potion()]],
  ['melting', PickerMode.NPC_RESOLVE, 0, [createItem({ MaxDC: 2 }), createItem({ MaxAC: 1 })], [potion()]],
  [
    'an errand that names an item',
    PickerMode.NPC_SUBMIT,
    '木剑',
    // The card of an upgraded item has marked its name.
    [sword(), createItem({ Name: '(*)木剑' })],
    [potion()],
  ],
  ['the god-bless bag', PickerMode.SHENS, 42, [jewel(4, 3), jewel(7, 0)], [jewel(4, 1), jewel(3, 3)]],
  ['the jewellery box', PickerMode.JEWELRY, 32, [jewel(2, 3), jewel(6, 7)], [jewel(2, 1), jewel(4, 3)]],
])('the picker offers fitting items for %s', (_case, mode, criterion, fitting, others) => {
  Config.g_BagItemsList = [...others, ...fitting];
  Config.g_DrugItemsList[4] = potion();
  expect(findFittingItems({ mode, criterion })).toEqual(fitting);
});

// ---- on the screen

let box: Node;
const card = (name: string) => box.child(name)?.getComponent(NewItemInfoWin) ?? null;
const show = (it: TClientItem | TClientMagic) => showItemCard(it, { source: CardSource.BAG });
const ring = (Name: string, tag = 0) => Object.assign(createItem({ StdMode: 22, Name }), { tag });

beforeEach(() => {
  box = stage.canvas.addChild(new Node('UIBox'));
  box.setSize(1136, 600);
  box.addChild(new Node('dragLayer'));
  stage.canvas.addComponent(MainScene);
  Config.CurScene = { node: stage.canvas, UIBox: box, dragLayer: box.child('dragLayer') } as SceneSlot;
  Config.g_serverconfigtxt = { boItemCompare: '1' };
  EventMgr.addEventListener('OPEN_NEW_ITEM_INFO', openNewItemInfoWin, {});
});
afterEach(() => {
  Config.CurScene = null;
  Config.MainScene = null;
  activeVariants.delete('desktop');
});

test('beside the card of a new ring, the player can switch between both worn rings', () => {
  Config.g_UserItemList[7] = ring('左');
  Config.g_UserItemList[8] = ring('右');
  show(ring('新'));
  const worn = card('comparison1');
  const names = [worn?.itemName.text];
  for (let times = 0; times < 2; times++) {
    worn?.changeSide();
    names.push(worn?.itemName.text);
  }
  expect([names, card('comparison')?.itemName.text]).toEqual([['左', '右', '左'], '新']);
  Config.g_UserItemList[8] = null;
  show(ring('新'));
  expect(worn?.change_side.node.active).toBe(false);
  show(sword());
  expect(card('comparison1')).toBe(null);
});

test('the animation in the description of one worn ring ends when the card switches to the other', () => {
  bind(itemHost, { playPicture: (_element, text) => void text.addChild(new Node('film')) });
  dismantlingItemDescText('左=<PLAYIMG:1>\n');
  for (const [slot, Name] of ['左', '右'].entries())
    Config.g_UserItemList[7 + slot] = createItem({ StdMode: 22, Name, DBName: Name });
  show(ring('新'));
  const worn = card('comparison1');
  const films = () => worn?.ItemDescribe.node.children.length;
  const played = [films()];
  for (let times = 0; times < 2; times++) {
    worn?.changeSide();
    played.push(films());
  }
  expect(played).toEqual([1, 0, 1]);
});

test('a touch outside the cards of two compared items closes both', () => {
  Config.g_UserItemList[7] = ring('左');
  const open = () => {
    show(ring('新'));
    return [card('comparison'), card('comparison1')].map(
      (one) => one?.panel.toWorld({ x: 0, y: -100 }) ?? { x: 0, y: 0 },
    );
  };
  const tap = ({ x, y }: { x: number; y: number }) => {
    input.down(1, x, y);
    input.up(1, x, y);
  };
  const isOpen = () => [card('comparison') !== null, card('comparison1') !== null];
  for (const place of open()) tap(place);
  expect(isOpen()).toEqual([true, true]);
  card('comparison1')?.closeView();
  expect(isOpen()).toEqual([true, false]);
  open();
  tap({ x: 1100, y: 50 });
  expect(isOpen()).toEqual([false, false]);
});

test('the card of a tapped item closes with the window that shows the item', () => {
  const window = box.addChild(new Node('ShopWin'));
  window.setSize(100, 100);
  window.addComponent(Button).onClick = () => show(sword());
  input.down(1, 568, 300);
  input.up(1, 568, 300);
  const isOpen = () => {
    stage.run(0.5);
    return card('comparison') !== null;
  };
  expect(isOpen()).toBe(true);
  window.destroy();
  expect(isOpen()).toBe(false);
});

test('the card of an item stays open until the server confirms that the item is used up', () => {
  const drunk = potion();
  const isOpen = () => {
    stage.run(0.5);
    return card('comparison') !== null;
  };
  show(drunk);
  expect(isOpen()).toBe(true);
  Config.g_BagItemsList = [drunk];
  show(drunk);
  expect(isOpen()).toBe(true);
  expect(sendItemRequest(sendEat(drunk), drunk)).toBe(true);
  Config.g_BagItemsList = [null];
  expect(isOpen()).toBe(true);
  takeRequestForItem(CM.EAT, drunk.MakeIndex);
  expect(isOpen()).toBe(false);
});

test('item cards always fit on the screen', () => {
  const long = createItem({ StdMode: 22, Name: '名'.repeat(15), btUpgradeCount: 99, NewValue: Array(20).fill(9) });
  Config.g_OpenIdx = CardSource.BAG;
  const inside = (one: NewItemInfoWin | null) => {
    const { panel } = one as NewItemInfoWin;
    const [low, high] = [
      panel.toWorld({ x: panel.left, y: panel.bottom }),
      panel.toWorld({ x: panel.right, y: panel.top }),
    ];
    return low.x >= 0 && low.y >= 0 && high.x <= 1136 && high.y <= 600;
  };
  show(long);
  const main = card('comparison');
  expect([inside(main), (main?.scrollViewNode.maxOffset.y ?? 0) > 0]).toEqual([true, true]);
  main?.close();
  Config.g_isOnWindows = true;
  const layer = box.child('dragLayer');
  layer?.setSize(1136, 600);
  Config.g_UserItemList[7] = ring('左');
  Config.g_pcMousePoint = { x: 1130, y: 10 };
  show(long);
  const cards = layer?.children.flatMap((one) => one.getComponent(NewItemInfoWin) ?? []) ?? [];
  expect(cards.map(inside)).toEqual([true, true]);
});

test.each([
  ['window in the middle', 0, 556],
  ['window on the left', -278, 556],
  ['window on the right', 278, 556],
])('item cards do not cover the window from which they were opened: %s', (_case, x, width) => {
  const window = box.addChild(new Node('window'));
  window.setSize(width, 400);
  window.setPosition(x, 0);
  window.on('touch-start', () => {});
  Config.g_UserItemList[7] = ring('左');
  const { x: left, y } = window.toWorld({ x: 1 - width / 2, y: 0 });
  input.down(1, left, y);
  show(ring('新'));
  const edges = (node: Node) =>
    [node.toWorld({ x: node.left, y: 0 }).x, node.toWorld({ x: node.right, y: 0 }).x] as const;
  const [start, end] = edges(window);
  const isBeside = (one: NewItemInfoWin | null) => {
    const [from = 0, to = 0] = one ? edges(one.panel) : [];
    return to > from && (to <= start + 10 || from >= end - 10);
  };
  expect([card('comparison'), card('comparison1')].map(isBeside)).toEqual([true, true]);
});

test.each([
  ['a single piece of material', stack({ Reserved1: 9 }, 0), 'x1'],
  ['a stack of potions', potion({ Source: 5 }), 'x5'],
  ['a potion without a count', createItem({ StdMode: 0, Source: 5 }, { Dura: 0 }), ''],
])('number on the cell of %s', (_case, it, shown) => {
  const cell = box.addChild(commonClickItem.instantiate()).ensureComponent(CommonClickItem);
  cell.init(it);
  expect(cell.itemNum.text).toBe(shown);
});

test('an item that is only shown opens its card on a tap, or on the desktop under the mouse', () => {
  const place = (context?: CardContext | null) => {
    const cell = box.addChild(commonClickItem.instantiate()).ensureComponent(CommonClickItem);
    cell.init(stack({ Reserved1: 9 }), context);
    return cell;
  };
  const over = { x: 568, y: 300 };
  const tap = () => {
    input.down(1, over.x, over.y);
    input.up(1, over.x, over.y);
  };
  expect(place().itemNum.text).toBe('x6');
  tap();
  expect([card('comparison')?.itemName.text, Config.g_OpenIdx]).toEqual(['木剑', CardSource.LOOKHUMWIN]);
  card('comparison')?.closeView();
  place(null);
  tap();
  expect(card('comparison')).toBe(null);

  Config.g_isOnWindows = true;
  place({ source: CardSource.SHOP });
  const shown = () => box.child('dragLayer')?.child('comparison') !== null;
  input.move(0, over.x, over.y, true);
  expect([shown(), Config.g_OpenIdx]).toEqual([true, CardSource.SHOP]);
  input.move(0, 5, 5, true);
  expect(shown()).toBe(false);

  // This row shows its item only when it is clicked.
  activeVariants.add('desktop');
  const row = box.addChild(new Node('row'));
  row.setSize(300, 60);
  row.on('touch-start', () => {});
  row.on('touch-end', () => showItemCard(sword(), { source: CardSource.LOOKHUMWIN }));
  for (const end of [() => input.move(0, 5, 5, true), () => row.destroy()]) {
    input.move(0, over.x, over.y, true);
    tap();
    stage.run(0.5);
    expect(shown()).toBe(true);
    end();
    stage.run(0.5);
    expect(shown()).toBe(false);
  }
});

test('the card of an item replaces the open card of a skill', () => {
  Config.skilldesclist = ['飞焰术：火'];
  const skill = { Def: { sMagicName: '飞焰术', btJob: 1, wMagicId: 1 }, Level: 1 } as TClientMagic;
  show(skill);
  const text = () => card('comparison')?.node.findComponents(RichText)[0]?.text;
  expect(text()).toBe('适用职业: 法师\n飞焰术：火');
  EventMgr.raiseEvent('OPEN_NEW_ITEM_INFO', [sword()]);
  expect(card('comparison')?.itemName.text).toBe('木剑');
});

test('after an item has left the picker, a tap still chooses the right one', () => {
  const things = Array.from({ length: 30 }, () => createItem({ MaxDC: 2 }));
  Config.g_BagItemsList = things;
  const picker = box.addChild(screenWin.prefab.instantiate()).ensureComponent(ScreenWin);
  picker.SearchItems(0, PickerMode.NPC_RESOLVE);
  EventMgr.raiseEvent('Screen_Del_Items', things[3]?.MakeIndex ?? 0);
  expect(picker.grid.numItems).toBe(29);
  picker.onItemClicked(new Node(), 3);
  expect([Config.g_MoveItems.Items, Config.g_OpenIdx]).toEqual([things[4], CardSource.OPENBOXITEM]);
});

test.each([
  ['its own slot of the god-bless bag', PickerMode.SHENS, { OverLap: 4, Expand1: 7 }, 46, 46],
  ['the first free slot of the god-bless bag', PickerMode.SHENS, { OverLap: 4, Expand1: 0 }, 40, 41],
  ['its own slot of the jewellery box', PickerMode.JEWELRY, { OverLap: 2, Expand1: 3 }, 32, 32],
  ['the first free slot of the jewellery box', PickerMode.JEWELRY, { OverLap: 2, Expand1: 7 }, 30, 31],
])('a ring chosen in the picker is assigned to %s', (_case, mode, s, opened, slot) => {
  for (const taken of [30, 40]) Config.g_UserItemList[taken] = ring('旧');
  Config.g_BagItemsList = [createItem({ StdMode: 22, ...s })];
  const picker = box.addChild(screenWin.prefab.instantiate()).ensureComponent(ScreenWin);
  picker.SearchItems(opened, mode);
  picker.onItemClicked(new Node(), 0);
  expect(Config.g_SelectIndex).toBe(slot);
});

test.each([
  ['the buying NPC', PickerMode.SALE, CM.MERCHANTQUERYSELLPRICE, sendQueryPrice],
  ['the smith', PickerMode.REPAIR, CM.MERCHANTQUERYREPAIRCOST, sendQueryRepairCost],
  ['the auctioneer', PickerMode.AUCTION, CM.BOXITEM, sendTranslateChoose],
])('an item chosen in the picker is reported to %s', (_case, mode, ident, request) => {
  const chosen = sword();
  Config.g_BagItemsList = [sword(), chosen];
  const picker = box.addChild(screenWin.prefab.instantiate()).ensureComponent(ScreenWin);
  picker.SearchItems(0, mode);
  picker.onItemClicked(new Node(), 1);
  const { body: raw, ...fields } = request(chosen);
  expect(sentRequests).toMatchObject([{ ...fields, ident, raw }]);
});

test('a ring chosen to replace the one on the right hand is assigned to that hand', () => {
  const [worn, other] = [ring('旧'), ring('新')];
  Config.g_UserItemList[8] = worn;
  Config.g_BagItemsList = [other];
  showItemCard(worn, { source: CardSource.HUMWIN, targetSlot: 8, wornSlot: 8 });
  wornActions.替换({ item: worn, slot: 8, count: 1 });
  Config.MainScene?.instanceOfMem('ScreenWin')?.getComponent(ScreenWin)?.onItemClicked(new Node(), 0);
  expect([Config.g_MoveItems.Items, Config.g_SelectIndex]).toEqual([other, 8]);
});

test('choosing a potion for the drug bar never puts it there twice', () => {
  const [first, second] = [potion(), potion()];
  Config.g_BagItemsList = [first, second];
  Config.g_DrugItemsList[4] = first;
  const choose = (it: TClientItem, slot: string) => {
    const setup = box.addChild(drugSetupWin.prefab.instantiate()).ensureComponent(DrugSetupWin);
    setup.choose(it);
    setup.onItem_Down(new Node(slot));
    return setup.isValid;
  };
  expect([choose(first, '1'), Config.g_DrugItemsList[4]]).toEqual([true, first]);
  expect([choose(second, '1'), Config.g_DrugItemsList]).toEqual([false, [null, second, null, null, null, null]]);
});
