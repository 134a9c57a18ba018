import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { auctionRules } from '../../../sandbox/trade/auction-rules';
import { Config } from '../../../src/defs/config';
import { GOLD_TYPE } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { Toggle } from '../../../src/engine/controls/toggle';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import type { Node } from '../../../src/engine/tree/node';
import { sendAndTakeFromBag } from '../../../src/items/lists/bag';
import { askForBag } from '../../../src/items/lists/requests-in-flight';
import { sendDropItem } from '../../../src/items/net/requests';
import { GameMessage } from '../../../src/net/dispatcher';
import { sessionHandlers } from '../../../src/net/handlers';
import { AuctionBidTip } from '../../../src/trade/auction/auction-bid-tip';
import { AuctionItem } from '../../../src/trade/auction/auction-item';
import { AuctionhouseWin, auctionWin } from '../../../src/trade/auction/auction-win';
import { SaleAuctionTip } from '../../../src/trade/auction/sale-auction-tip';
import { ShelvesItem } from '../../../src/trade/auction/shelves-item';
import { AlertCtrl } from '../../../src/ui/alert';
import { ComBoBox } from '../../../src/ui/kit/com-bo-box';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { asked } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { Owner } from '../sandbox/owner';
import { stage } from '../stage';
import { mailItems, useTrade } from './trade-stage';

const DAY = 24 * 3600_000;

useTrade();
beforeAll(() => GameMessage.add(sessionHandlers, auctionWin.handlers ?? {}));
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  Config.g_customItemAttr = auctionRules;
  Config.g_auctionList = [];
  Object.assign(ObjectRole.own ?? {}, { labels: { text: '青溪\n青云' } });
});

const box = () => stage.canvas.child('UIBox');
const win = () => box()?.child('AuctionhouseWin')?.need(AuctionhouseWin) ?? null;
const press = (root: Node | undefined | null, name: string) => root?.descendant(name)?.get(Button)?.clicked?.();
const sale = () => win()?.node.all(SaleAuctionTip)[0];
const bidTip = () => win()?.node.all(AuctionBidTip)[0];
/** The text of the open notice, or null. */
const notice = () => {
  stage.run(0.05);
  return box()?.child('alert')?.need(AlertCtrl).content.text ?? null;
};
/** Scrolls the list to the row of this item and returns the row. */
const worldRow = (name: string) => {
  const list = win()?.worldAuctionList;
  for (let row = 0; row < (list?.numItems ?? 0); row++) {
    list?.scrollTo(row);
    const found = list?.node.all(AuctionItem).find((one) => one.itemName_lab.text === name);
    if (found) return found;
  }
  return undefined;
};

/** Chooses an entry of the open drop-down list. */
function chooseFromList(index: number) {
  const choices = win()?.node.child('ComBoBox')?.get(ComBoBox)?.scroll;
  choices?.selected?.({ node: choices.node }, index);
}

type World = ReturnType<typeof enterWorld>;

function open(seed: string, items: Readonly<Record<string, number>> = {}, gold = 0) {
  const world = enterWorld(seed);
  world.world.order({ give: { items, gold } });
  world.exchange();
  Config.MainScene?.open('AuctionhouseWin');
  world.exchange();
  return world;
}

/** Fills in the form for an item of the bag. */
function fillIn(name: string, count: number, prices = [500, 900]) {
  const window = win();
  if (window) window.tabBarBtns.selectedIndex = 2;
  const place = itemsIn(Config.g_BagItemsList).findIndex(({ s }) => s.Name === name);
  window?.bagListClickItem(null as never, place);
  const tip = sale();
  if (!tip) throw new Error('no form');
  tip.shelvesNum_input.typed(`${count}`);
  tip.bidPrice_input.typed(`${prices[0]}`);
  tip.onceProce_input.typed(`${prices[1]}`);
}
function offer(...wish: Parameters<typeof fillIn>) {
  fillIn(...wish);
  press(sale()?.node, 'wordShelvesBtn');
}

function throwSome(name: string, count: number) {
  const item = itemsIn(Config.g_BagItemsList).find(({ s }) => s.Name === name);
  if (item) sendAndTakeFromBag(item, sendDropItem(item, count));
}

const own = () =>
  Config.g_auctionList.filter(({ sOwner }) => sOwner === '青云').map(({ sItemName, wCount }) => [sItemName, wCount]);
const pieces = (name: string) =>
  itemsIn(Config.g_BagItemsList)
    .filter(({ s }) => s.Name === name)
    .map(({ Dura }) => Dura)
    .sort();

/** A stack of ten is put up for sale. The `Dura` of materials is one less than their number of pieces. */
test.each<[string, number, (world: World) => void, { listed: unknown; left: number[] }]>([
  ['a whole stack can be offered', 10, () => {}, { listed: [['兽筋', 10]], left: [] }],
  [
    'an offer of more pieces than the stack has takes the whole stack',
    99,
    () => {},
    { listed: [['兽筋', 10]], left: [] },
  ],
  ['a part of a stack can be offered', 4, () => {}, { listed: [['兽筋', 4]], left: [5] }],
  ['half of a stack can be offered', 5, () => {}, { listed: [['兽筋', 5]], left: [4] }],
  [
    'a part split off a stack is not offered if the form closes meanwhile',
    4,
    () => sale()?.close(),
    { listed: [], left: [3, 5] },
  ],
  [
    'a part split off a stack is not offered if the window closes meanwhile',
    4,
    () => win()?.close(),
    { listed: [], left: [3, 5] },
  ],
  [
    'a second press of the button does not offer another part of the stack',
    4,
    () => {
      stage.run(1);
      press(sale()?.node, 'wordShelvesBtn');
    },
    { listed: [['兽筋', 4]], left: [5] },
  ],
  [
    'a stack stays whole if the server refuses to split it',
    4,
    ({ faults }) => faults.refuse([CM.PACKAGEITEM]),
    { listed: [], left: [9] },
  ],
  [
    'a part split off a stack stays in the bag if the server refuses the offer',
    4,
    ({ faults }) => faults.refuse([CM.PUTONTHESHELF], { reason: -2 }),
    { listed: [], left: [3, 5] },
  ],
  ['a stack stays whole if the connection is lost during the offer', 4, ({ cut }) => cut(), { listed: [], left: [9] }],
])('auction: %s', (_case, count, meanwhile, { listed, left }) => {
  const world = open('sale', { 兽筋: 10 });
  offer('兽筋', count);
  meanwhile(world);
  for (let round = 0; round < 3; round++) world.exchange();
  expect([own(), pieces('兽筋')]).toEqual([listed, left]);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
  expect(Config.g_auctionBreakUpInfo).toBe(null);
});

test.each<[string, number, (world: World) => void, { shown: unknown; told: string; listed: unknown; left: number[] }]>([
  [
    'grows while the form for its sale is open, the typed number is offered',
    7,
    (world) => mailItems(world, '兽筋', 3),
    { shown: ['x10', '7'], told: '上架成功', listed: [['兽筋', 7]], left: [2] },
  ],
  [
    'shrinks while the form for its sale is open, the rest is offered',
    6,
    () => throwSome('兽筋', 4),
    { shown: ['x3', '3'], told: '上架成功', listed: [['兽筋', 3]], left: [] },
  ],
  [
    'is thrown away while the form for its sale is open, nothing is offered',
    6,
    () => throwSome('兽筋', 7),
    { shown: ['x7', '6'], told: '物品不存在', listed: [], left: [] },
  ],
])('if a stack %s', (_case, count, meanwhile, then) => {
  const world = open('grown', { 兽筋: 7 });
  fillIn('兽筋', count);
  meanwhile(world);
  for (let round = 0; round < 2; round++) world.exchange();
  expect([sale()?.propNode.itemNum.text, sale()?.shelvesNum_input.text]).toEqual(then.shown);
  press(sale()?.node, 'wordShelvesBtn');
  for (let round = 0; round < 3; round++) world.exchange();
  expect([notice(), own(), pieces('兽筋')]).toEqual([then.told, then.listed, then.left]);
});

const money = () => Config.g_GameCionNum.value;
const rivalIn = ({ world }: World, name = '青云客') => {
  const rival = new Owner(world, { name, level: 40 });
  world.order({ give: { account: name, gold: 10_000 } });
  return rival;
};
const idOf = (name: string) => Config.g_auctionList.find(({ sItemName }) => sItemName === name)?.nRecog ?? 0;

test('a player who is outbid at the auction gets his gold back and can still buy the item', () => {
  const world = open('bids', {}, 9000);
  const rival = rivalIn(world);
  const wealth = rival.last(SM.GOLDCHANGED).record;
  const before = money();
  // Each currency has its own least raise.
  for (const [name, least] of Object.entries({ 流云剑: '61', 玉手镯: '800' })) {
    press(worldRow(name)?.node, 'bidding_btn');
    expect(bidTip()?.bidMoney_input.text).toBe(least);
  }
  press(bidTip()?.node, 'bidBtn');
  world.exchange();
  expect([bidTip(), money(), notice()]).toEqual([undefined, before - 800, '竞价成功']);
  expect(worldRow('玉手镯')?.bidTip_lab.text).toBe('您的出价最高');
  expect(Config.g_auctionList.filter(({ sHighestBidder }) => sHighestBidder === '青云')).toHaveLength(1);

  rival.ask(CM.PLUSAUCTIONPRICE, { record: idOf('玉手镯'), text: '950' });
  world.exchange();
  expect([money(), worldRow('玉手镯')?.bidMoney_lab.text]).toEqual([before, '950']);

  press(worldRow('玉手镯')?.node, 'buyBtn');
  expect(bidTip()?.curBidMoney_lab.text).toBe('1500');
  press(bidTip()?.node, 'bidBtn');
  world.exchange();
  expect(money()).toBe(before - 1500);
  expect(pieces('玉手镯')).toHaveLength(1);
  expect(rival.last(SM.GOLDCHANGED).record).toBe(wealth);
  expect(worldRow('玉手镯')).toBe(undefined);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test('auction prices above 65535 are transmitted correctly', () => {
  const world = open('dear', {}, 99_000);
  const [seller, other] = [rivalIn(world), rivalIn(world, '云鹤')];
  world.world.order({ give: { account: '云鹤', gold: 90_000 } });
  seller.ask(CM.PUTONTHESHELF, { record: seller.addItem('斗笠').MakeIndex, param: 1, text: '70000|200000' });
  world.exchange();
  const price = () => Config.g_auctionList.find(({ sItemName }) => sItemName === '斗笠')?.nCurrentPrice;
  win()?.onClickTabBtns(null as never, 0);
  press(worldRow('斗笠')?.node, 'bidding_btn');
  press(bidTip()?.node, 'bidBtn');
  world.exchange();
  expect(price()).toBe(70_100);
  other.ask(CM.PLUSAUCTIONPRICE, { record: idOf('斗笠'), text: '90000' });
  world.exchange();
  expect(price()).toBe(90_000);
});

test('the auction does not confuse the player with another one whose name begins the same', () => {
  const world = open('alike');
  const rival = rivalIn(world);
  rival.ask(CM.PUTONTHESHELF, { record: rival.addItem('斗笠').MakeIndex, param: 1, text: '500|900' });
  rival.ask(CM.PLUSAUCTIONPRICE, { record: idOf('玉手镯'), text: '800' });
  world.exchange();
  const window = win();
  window?.onClickTabBtns(null as never, 0);
  expect([worldRow('斗笠')?.myAuction_lab.node.active, worldRow('玉手镯')?.bidTip_lab.text]).toEqual([false, '竞价中']);
  for (const tab of [1, 2]) window?.onClickTabBtns(null as never, tab);
  expect([window?.myAuctionList.numItems, window?.limitAuction_lab.text]).toEqual([0, '0/8']);
});

test('an open form for a bid follows the bids of other players', () => {
  const world = open('thinking', {}, 9000);
  const [rival, other] = [rivalIn(world), rivalIn(world, '云鹤')];
  press(worldRow('玉手镯')?.node, 'bidding_btn');
  const shown = () => [bidTip()?.curBidMoney_lab.text, bidTip()?.bidMoney_input.text];
  bidTip()?.bidMoney_input.typed('1200');
  other.ask(CM.PLUSAUCTIONPRICE, { record: idOf('玉手镯'), text: '950' });
  world.exchange();
  expect(shown()).toEqual(['950', '1200']);
  rival.ask(CM.PLUSAUCTIONPRICE, { record: idOf('玉手镯'), text: '1150' });
  world.exchange();
  expect(shown()).toEqual(['1150', '1250']);
  rival.ask(CM.AUCTIONBUYOUT, { record: idOf('玉手镯') });
  world.exchange();
  // The form stays: if it closed by itself, the player's tap would reach what lies behind it.
  expect([worldRow('玉手镯'), bidTip() !== undefined]).toEqual([undefined, true]);
  // One message tells the rival of both the money that he gets back and the item.
  expect(rival.all(SM.MOVEUPMESSAGE)).toHaveLength(1);
});

test('a bid that the player is typing is not changed by the bids of other players', () => {
  const world = open('typing', {}, 99_000);
  const rival = rivalIn(world);
  const bids = () => asked.flatMap((one) => (one.ident === CM.PLUSAUCTIONPRICE ? one.text() : []));
  const bid = (text: string) => {
    rival.ask(CM.PLUSAUCTIONPRICE, { record: idOf('玉手镯'), text });
    world.exchange();
  };
  press(worldRow('玉手镯')?.node, 'bidding_btn');
  const tip = bidTip();
  const box = tip?.bidMoney_input;
  box?.focus();
  box?.typed('1');
  bid('950');
  expect([tip?.curBidMoney_lab.text, box?.text]).toEqual(['950', '1']);
  box?.typed('1000');
  // Before the press counts, it takes the focus from the text field.
  box?.blur();
  press(tip?.node, 'bidBtn');
  expect([box?.text, bids()]).toEqual(['1050', []]);
  stage.run(1);
  press(tip?.node, 'bidBtn');
  expect(bids()).toEqual(['1050']);
});

test('an item is offered for the currency that the player has chosen, once he has the level for it', () => {
  const world = open('currency', { 斗笠: 1 });
  fillIn('斗笠', 1);
  const form = sale();
  form?.onClickComboHandler(form.CurrencyBtn);
  chooseFromList(1);
  const moneyAt = (Level: number) => {
    Object.assign(ObjectRole.own?.m_Abil ?? {}, { Level });
    press(form?.node, 'wordShelvesBtn');
    world.exchange();
    return Config.g_auctionList.find(({ sOwner }) => sOwner === '青云')?.btMoneyType;
  };
  expect([moneyAt(19), moneyAt(20)]).toEqual([undefined, GOLD_TYPE.g_GameGoldNum]);
});

test('the auction takes no more items of a player than the limit allows', () => {
  Config.g_customItemAttr = { ...auctionRules, AuctionMaxItemsPersonalLimited: 1 };
  const world = open('shelf', { 斗笠: 1, 皮甲: 1 });
  const told = ['斗笠', '皮甲'].map((name) => {
    offer(name, 1);
    world.exchange();
    return notice();
  });
  expect([told, own()]).toEqual([['上架成功', '上架数量已满，无法上架'], [['斗笠', 1]]]);
});

test('at the auction, an emptied price is set to 1 and the item is not offered yet', () => {
  const world = open('emptied', { 斗笠: 1 });
  fillIn('斗笠', 1);
  sale()?.bidPrice_input.typed('');
  sale()?.priceLimit();
  press(sale()?.node, 'wordShelvesBtn');
  world.exchange();
  expect([sale()?.bidPrice_input.text, own()]).toEqual(['1', []]);
});

test.each([
  ['below the minimum is raised to the minimum', '750', '800', null],
  ['above 2.1 billion is lowered with a notice', '3000000000', '2100000000', '最大金额为21亿'],
  ['above the buy-out price leads to a question', '1501', '1501', '当前竞价已超过一口价，是否直接一口价购买'],
  ['equal to the buy-out price is sent', '1500', '1500', null],
])('a typed bid %s', (_case, typed, kept, told) => {
  open('typed', {}, 9000);
  press(worldRow('玉手镯')?.node, 'bidding_btn');
  const tip = bidTip();
  tip?.bidMoney_input.typed(typed);
  tip?.changeBidMoney();
  const early = notice();
  stage.run(1);
  press(tip?.node, 'bidBtn');
  expect([tip?.bidMoney_input.text, early ?? notice()]).toEqual([kept, told]);
  expect(asked.some(({ ident }) => ident === CM.PLUSAUCTIONPRICE)).toBe(told === null);
});

test('an unsold item leaves the auction when its time is over and returns to its owner', () => {
  const world = open('expiry', { 斗笠: 1 });
  offer('斗笠', 1);
  world.exchange();
  const shelf = () => win()?.saleAuction_list.node.all(ShelvesItem)[0];
  expect([own(), shelf()?.rate_lab.text, win()?.limitAuction_lab.text]).toEqual([[['斗笠', 1]], '5%', '1/8']);
  const timeLeft = shelf()?.lastTime_lab.text;
  stage.run(1.1);
  expect(shelf()?.lastTime_lab.text).not.toBe(timeLeft);
  world.world.order({ age: DAY - 3000 });
  win()?.close();
  Config.MainScene?.open('AuctionhouseWin');
  world.exchange();
  expect(worldRow('斗笠')?.lastTime_lab.text).toBe('00:00:03');
  stage.run(1.1);
  expect(worldRow('斗笠')?.lastTime_lab.text).toBe('00:00:02');
  stage.run(3);
  expect(worldRow('斗笠')).toBe(undefined);
  world.world.order({ pass: 5000 });
  world.exchange();
  expect(pieces('斗笠')).toHaveLength(1);
});

test.each([
  ['when its countdown is over', () => stage.run(4.2)],
  ['when the server reports it', ({ world }: World) => world.order({ pass: 5000 })],
])("an ended auction disappears from the player's bids %s", (_case, pass) => {
  const world = open('late', {}, 9000);
  press(worldRow('玉手镯')?.node, 'bidding_btn');
  press(bidTip()?.node, 'bidBtn');
  world.exchange();
  win()?.close();
  const order = world.shared.auction.orders.find(({ bidder }) => bidder);
  const newest = Math.max(...world.shared.auction.orders.map(({ since }) => since));
  if (order) order.since = newest + 3000 - DAY;
  Config.MainScene?.open('AuctionhouseWin');
  world.exchange();
  const window = win();
  if (window) window.tabBarBtns.selectedIndex = 1;
  expect(window?.myAuctionList.numItems).toBe(1);
  const others = Config.g_auctionList.length - 1;
  pass(world);
  world.exchange();
  expect([window?.myAuctionList.numItems, Config.g_auctionList.length]).toEqual([0, others]);
});

const buyOut = (name: string) => {
  press(worldRow(name)?.node, 'buyBtn');
  press(bidTip()?.node, 'bidBtn');
};

test('on a slow connection a second press of an auction button sends no second request', () => {
  const world = open('slow', { 斗笠: 1 }, 9000);
  buyOut('玉手镯');
  stage.run(0.7);
  press(bidTip()?.node, 'bidBtn');
  world.exchange();
  expect([notice(), pieces('玉手镯').length, bidTip()]).toEqual(['一口价竞买成功', 1, undefined]);

  offer('斗笠', 1);
  stage.run(0.7);
  press(sale()?.node, 'wordShelvesBtn');
  world.exchange();
  expect([notice(), own(), sale()]).toEqual(['上架成功', [['斗笠', 1]], undefined]);

  // The player buys two other items. The first answer arrives before he has confirmed the second form.
  const [first = '', second = ''] = Config.g_auctionList
    .filter(({ btMoneyType, nBuyOutPrice, sOwner }) => btMoneyType === 1 && nBuyOutPrice < 3000 && sOwner !== '青云')
    .map(({ sItemName }) => sItemName);
  buyOut(first);
  press(worldRow(second)?.node, 'buyBtn');
  world.exchange();
  expect([worldRow(first), bidTip()?.propName_lab.text]).toEqual([undefined, second]);
  press(bidTip()?.node, 'bidBtn');
  world.exchange();
  expect([worldRow(second), bidTip()]).toEqual([undefined, undefined]);
});

test('after a lost connection, an auction form closes if its request was carried out', () => {
  const world = open('lost', { 斗笠: 1 }, 9000);
  const comeBack = () => {
    world.exchange(Infinity, 0);
    world.cut();
    world.ask(CM.AUCTIONLIST);
  };
  press(worldRow('玉手镯')?.node, 'bidding_btn');
  press(bidTip()?.node, 'bidBtn');
  comeBack();
  expect([worldRow('玉手镯')?.bidTip_lab.text, bidTip()]).toEqual(['您的出价最高', undefined]);
  buyOut('玉手镯');
  comeBack();
  expect([pieces('玉手镯').length, bidTip()]).toEqual([1, undefined]);
  offer('斗笠', 1);
  world.exchange();
  win()?.saleAuctionClickItem(null as never, 0);
  press(sale()?.node, 'noShelvesBtn');
  comeBack();
  expect([pieces('斗笠').length, sale()]).toEqual([1, undefined]);
});

test('a part refused by the auction is offered again without splitting the stack again', () => {
  const world = open('again', { 兽筋: 10 });
  const settle = () => {
    for (let round = 0; round < 3; round++) world.exchange();
  };
  offer('兽筋', 4, [900, 500]);
  settle();
  expect([notice(), pieces('兽筋')]).toEqual(['一口价不能低于竞拍价', [9]]);
  sale()?.onceProce_input.typed('900');
  world.faults.refuse([CM.PUTONTHESHELF], { reason: -2 });
  press(sale()?.node, 'wordShelvesBtn');
  settle();
  expect([notice(), pieces('兽筋')]).toEqual(['已达到个人上架订单最大数量', [3, 5]]);
  press(sale()?.node, 'wordShelvesBtn');
  settle();
  expect([own(), pieces('兽筋'), sale()]).toEqual([[['兽筋', 4]], [5], undefined]);
});

test('an item can be taken back from the auction until another player bids', () => {
  const world = open('back', { 皮甲: 2 }, 0);
  const rival = rivalIn(world);
  const takeOff = () => {
    win()?.saleAuctionClickItem(null as never, 0);
    press(sale()?.node, 'noShelvesBtn');
    stage.run(1);
    world.exchange();
  };
  offer('皮甲', 1);
  world.exchange();
  takeOff();
  expect([own(), sale()]).toEqual([[], undefined]);
  offer('皮甲', 1);
  world.exchange();
  rival.ask(CM.PLUSAUCTIONPRICE, { record: idOf('皮甲'), text: '600' });
  world.exchange();
  takeOff();
  expect([own(), notice()]).toEqual([[['皮甲', 1]], '物品已经被竞价无法下架']);
});

test('the auction says that it is empty only after the server has sent an empty list', () => {
  const world = enterWorld('empty');
  world.shared.auction.orders.length = 0;
  const looksEmpty = () => win()?.noAuction.active;
  EventMgr.raiseEvent('OPENAUCTIONWIN');
  const before = looksEmpty();
  world.exchange();
  expect([before, looksEmpty()]).toEqual([false, true]);
});

test.each([
  ['all items', {}, 20],
  ['equipment', { category: '装备' }, 11],
  ['skill books of one job', { category: '技能书', kind: '法师' }, 1],
  ['fashion items, which the filter for equipment leaves out', { category: '装备', kind: '时装' }, 1],
  ['items for ingots', { money: 2 }, 5],
  ['equipment for ingots', { category: '装备', money: 2 }, 4],
])('the auction list can show %s', (_case, wish: { category?: string; kind?: string; money?: number }, count) => {
  open('filters');
  const window = win();
  const toggle = wish.category && window?.categoryBarBtns.node.descendant(wish.category)?.get(Toggle);
  if (toggle) toggle.isChecked = true;
  const kinds = window?.categoryBarBtns.node.all(Button).map(({ node }) => node) ?? [];
  const kind = kinds.find((node) => node.name === 'categoryBtn' && node.child('word')?.get(Label)?.text === wish.kind);
  if (kind) window?.smallCategoryClick(kind);
  if (wish.money) {
    window?.onClickComboHandler(window.moneyFilter);
    chooseFromList(wish.money);
  }
  expect(window?.worldAuctionList.numItems).toBe(count);
});

test("a new list of an unchanged bag does not redraw the auction's list of items to sell", () => {
  const world = open('anew', { 斗笠: 1 });
  const window = win();
  if (!window) throw new Error('no window');
  window.tabBarBtns.selectedIndex = 2;
  const drawn = vi.spyOn(window.bag_list, 'numItems', 'set');
  askForBag();
  world.exchange();
  stage.run(0.1);
  expect(drawn).not.toHaveBeenCalled();
});

test('an auction item that finds no room in the bag waits with the warehouse keeper', () => {
  const world = open('parcels', { 斗笠: 1 });
  const keeper = world.npc('仓库');
  offer('斗笠', 1);
  world.exchange();
  const isRoom = () => Config.g_BagItemsList.includes(null);
  while (isRoom()) {
    world.world.order({ give: { items: { 木剑: 1 } } });
    world.exchange();
  }
  win()?.saleAuctionClickItem(null as never, 0);
  stage.run(1);
  press(sale()?.node, 'noShelvesBtn');
  world.exchange();
  keeper.choose('@parcels');
  expect([own(), pieces('斗笠')]).toEqual([[], []]);
  const sword = itemsIn(Config.g_BagItemsList).find(({ s }) => s.Name === '木剑');
  world.ask(CM.DROPITEM, { record: sword?.MakeIndex ?? 0, param: 1 });
  world.ask(CM.QUERYBAGITEMS);
  keeper.choose('@parcels');
  expect(pieces('斗笠')).toHaveLength(1);
});
