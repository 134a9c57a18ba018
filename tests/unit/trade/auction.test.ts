import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { auctionRules } from '../../../sandbox/trade/auction-rules';
import { Config } from '../../../src/defs/config';
import { GOLD_TYPE } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { input } from '../../../src/engine/controls/input';
import { Toggle } from '../../../src/engine/controls/toggle';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import type { Node } from '../../../src/engine/tree/node';
import { CommonClickItem } from '../../../src/items/cells/common-click-item';
import { sendAndTakeFromBag } from '../../../src/items/lists/bag';
import { requestBagList } from '../../../src/items/lists/requests-in-flight';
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
import { sentRequests } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { Owner } from '../sandbox/owner';
import { stage } from '../stage';
import { mailItems, useTradeWindows } from './trade-stage';

const DAY_MS = 24 * 3600_000;

useTradeWindows();
beforeAll(() => GameMessage.add(sessionHandlers, auctionWin.handlers ?? {}));
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  Config.g_customItemAttr = auctionRules;
  Config.g_auctionList = [];
  Object.assign(ObjectRole.own ?? {}, { labels: { text: '青溪\n青云' } });
});

const windowBox = () => stage.canvas.child('UIBox');
const auctionWindow = () => windowBox()?.child('AuctionhouseWin')?.ensureComponent(AuctionhouseWin) ?? null;
const pressButton = (root: Node | undefined | null, name: string) =>
  root?.descendant(name)?.getComponent(Button)?.onClick?.();
const saleForm = () => auctionWindow()?.node.findComponents(SaleAuctionTip)[0];
const bidForm = () => auctionWindow()?.node.findComponents(AuctionBidTip)[0];
/** The text of the open notice, or null. */
const noticeText = () => {
  stage.run(0.05);
  return windowBox()?.child('alert')?.ensureComponent(AlertCtrl).content.text ?? null;
};
/** Scrolls the list to the row of this item and returns the row. */
const findWorldRow = (name: string) => {
  const list = auctionWindow()?.worldAuctionList;
  for (let index = 0; index < (list?.numItems ?? 0); index++) {
    list?.scrollTo(index);
    const found = list?.node.findComponents(AuctionItem).find((row) => row.itemName_lab.text === name);
    if (found) return found;
  }
  return undefined;
};

/** Chooses an entry of the open drop-down list. */
function chooseFromList(index: number) {
  const choiceList = auctionWindow()?.node.child('ComBoBox')?.getComponent(ComBoBox)?.scroll;
  choiceList?.onSelect?.({ node: choiceList.node }, index);
}

type World = ReturnType<typeof enterWorld>;

function openAuction(seed: string, items: Readonly<Record<string, number>> = {}, gold = 0) {
  const world = enterWorld(seed);
  world.world.carryOutOrders({ give: { items, gold } });
  world.exchange();
  Config.MainScene?.open('AuctionhouseWin');
  world.exchange();
  return world;
}

/** Fills in the form for an item of the bag. */
function fillSaleForm(name: string, count: number, prices = [500, 900]) {
  const window = auctionWindow();
  if (window) window.tabBarBtns.selectedIndex = 2;
  const bagIndex = itemsIn(Config.g_BagItemsList).findIndex(({ s }) => s.Name === name);
  window?.bagListClickItem(null as never, bagIndex);
  const tip = saleForm();
  if (!tip) throw new Error('no form');
  tip.shelvesNum_input.handleInput(`${count}`);
  tip.bidPrice_input.handleInput(`${prices[0]}`);
  tip.onceProce_input.handleInput(`${prices[1]}`);
}
function sellItem(...args: Parameters<typeof fillSaleForm>) {
  fillSaleForm(...args);
  pressButton(saleForm()?.node, 'wordShelvesBtn');
}

function dropItems(name: string, count: number) {
  const item = itemsIn(Config.g_BagItemsList).find(({ s }) => s.Name === name);
  if (item) sendAndTakeFromBag(item, sendDropItem(item, count));
}

const ownOrders = () =>
  Config.g_auctionList.filter(({ sOwner }) => sOwner === '青云').map(({ sItemName, wCount }) => [sItemName, wCount]);
const durasInBag = (name: string) =>
  itemsIn(Config.g_BagItemsList)
    .filter(({ s }) => s.Name === name)
    .map(({ Dura }) => Dura)
    .sort();

/** A stack of ten is put up for sale. The `Dura` of materials is one less than their number of pieces. */
test.each<[string, number, (world: World) => void, { listed: unknown; remaining: number[] }]>([
  ['a whole stack can be offered', 10, () => {}, { listed: [['兽筋', 10]], remaining: [] }],
  [
    'an offer of more pieces than the stack has takes the whole stack',
    99,
    () => {},
    { listed: [['兽筋', 10]], remaining: [] },
  ],
  ['a part of a stack can be offered', 4, () => {}, { listed: [['兽筋', 4]], remaining: [5] }],
  ['half of a stack can be offered', 5, () => {}, { listed: [['兽筋', 5]], remaining: [4] }],
  [
    'a part split off a stack is not offered if the form closes meanwhile',
    4,
    () => saleForm()?.close(),
    { listed: [], remaining: [3, 5] },
  ],
  [
    'a part split off a stack is not offered if the window closes meanwhile',
    4,
    () => auctionWindow()?.close(),
    { listed: [], remaining: [3, 5] },
  ],
  [
    'a second press of the button does not offer another part of the stack',
    4,
    () => {
      stage.run(1);
      pressButton(saleForm()?.node, 'wordShelvesBtn');
    },
    { listed: [['兽筋', 4]], remaining: [5] },
  ],
  [
    'a stack stays whole if the server refuses to split it',
    4,
    ({ faults }) => faults.refuseRequests([CM.PACKAGEITEM]),
    { listed: [], remaining: [9] },
  ],
  [
    'a part split off a stack stays in the bag if the server refuses the offer',
    4,
    ({ faults }) => faults.refuseRequests([CM.PUTONTHESHELF], { reason: -2 }),
    { listed: [], remaining: [3, 5] },
  ],
  [
    'a stack stays whole if the connection is lost during the offer',
    4,
    ({ cut }) => cut(),
    { listed: [], remaining: [9] },
  ],
])('auction: %s', (_case, count, meanwhile, { listed, remaining }) => {
  const world = openAuction('sale', { 兽筋: 10 });
  sellItem('兽筋', count);
  meanwhile(world);
  for (let round = 0; round < 3; round++) world.exchange();
  expect([ownOrders(), durasInBag('兽筋')]).toEqual([listed, remaining]);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
  expect(Config.g_auctionBreakUpInfo).toBe(null);
});

test.each<
  [string, number, (world: World) => void, { shown: unknown; notice: string; listed: unknown; remaining: number[] }]
>([
  [
    'grows while the form for its sale is open, the typed number is offered',
    7,
    (world) => mailItems(world, '兽筋', 3),
    { shown: ['x10', '7'], notice: '上架成功', listed: [['兽筋', 7]], remaining: [2] },
  ],
  [
    'shrinks while the form for its sale is open, the rest is offered',
    6,
    () => dropItems('兽筋', 4),
    { shown: ['x3', '3'], notice: '上架成功', listed: [['兽筋', 3]], remaining: [] },
  ],
  [
    'shrinks to a single piece while the form for its sale is open, that one is offered',
    6,
    () => dropItems('兽筋', 6),
    { shown: ['', '1'], notice: '上架成功', listed: [['兽筋', 1]], remaining: [] },
  ],
  [
    'is thrown away while the form for its sale is open, nothing is offered',
    6,
    () => dropItems('兽筋', 7),
    { shown: ['x7', '6'], notice: '物品不存在', listed: [], remaining: [] },
  ],
])('if a stack %s', (_case, count, meanwhile, expected) => {
  const world = openAuction('grown', { 兽筋: 7 });
  fillSaleForm('兽筋', count);
  meanwhile(world);
  for (let round = 0; round < 2; round++) world.exchange();
  expect([saleForm()?.propNode.itemNum.text, saleForm()?.shelvesNum_input.text]).toEqual(expected.shown);
  pressButton(saleForm()?.node, 'wordShelvesBtn');
  for (let round = 0; round < 3; round++) world.exchange();
  expect([noticeText(), ownOrders(), durasInBag('兽筋')]).toEqual([
    expected.notice,
    expected.listed,
    expected.remaining,
  ]);
});

test('at the auction, a stack shows its number of pieces and a single piece none', () => {
  const world = openAuction('pieces', { 兽筋: 1, 山泉酒曲: 3 });
  const items = ['兽筋', '山泉酒曲'];
  fillSaleForm('兽筋', 1);
  const bagNames = itemsIn(Config.g_BagItemsList).map(({ s }) => s.Name);
  const bagList = auctionWindow()?.bag_list;
  const bagCounts = items.map((name) => {
    const cell = bagList?.rowNode(bagNames.indexOf(name));
    return cell?.getComponent(CommonClickItem)?.itemNum.text;
  });
  expect(bagCounts).toEqual(['', 'x3']);
  for (const name of items) {
    sellItem(name, 3);
    world.exchange();
    world.exchange();
  }
  auctionWindow()?.onClickTabBtns(null as never, 0);
  const orderCounts = items.map((name) => {
    const row = findWorldRow(name);
    world.exchange();
    pressButton(row?.node, 'buyBtn');
    return [row?.propNode.itemNum.text, bidForm()?.propNode.itemNum.text];
  });
  expect(orderCounts).toEqual([
    ['', ''],
    ['x3', 'x3'],
  ]);
});

const ownGold = () => Config.g_GameCionNum.value;
const addRival = ({ world }: World, name = '青云客') => {
  const rival = new Owner(world, { name, level: 40 });
  world.carryOutOrders({ give: { account: name, gold: 10_000 } });
  return rival;
};
const orderIdOf = (name: string) => Config.g_auctionList.find(({ sItemName }) => sItemName === name)?.nRecog ?? 0;

test('a player who is outbid at the auction gets his gold back and can still buy the item', () => {
  const world = openAuction('bids', {}, 9000);
  const rival = addRival(world);
  const rivalGold = rival.last(SM.GOLDCHANGED).record;
  const initialGold = ownGold();
  // Each currency has its own least raise.
  for (const [name, minBid] of Object.entries({ 流云剑: '61', 玉手镯: '800' })) {
    pressButton(findWorldRow(name)?.node, 'bidding_btn');
    expect(bidForm()?.bidMoney_input.text).toBe(minBid);
  }
  pressButton(bidForm()?.node, 'bidBtn');
  world.exchange();
  expect([bidForm(), ownGold(), noticeText()]).toEqual([undefined, initialGold - 800, '竞价成功']);
  expect(findWorldRow('玉手镯')?.bidTip_lab.text).toBe('您的出价最高');
  expect(Config.g_auctionList.filter(({ sHighestBidder }) => sHighestBidder === '青云')).toHaveLength(1);

  rival.ask(CM.PLUSAUCTIONPRICE, { record: orderIdOf('玉手镯'), text: '950' });
  world.exchange();
  expect([ownGold(), findWorldRow('玉手镯')?.bidMoney_lab.text]).toEqual([initialGold, '950']);

  pressButton(findWorldRow('玉手镯')?.node, 'buyBtn');
  expect(bidForm()?.curBidMoney_lab.text).toBe('1500');
  pressButton(bidForm()?.node, 'bidBtn');
  world.exchange();
  expect(ownGold()).toBe(initialGold - 1500);
  expect(durasInBag('玉手镯')).toHaveLength(1);
  expect(rival.last(SM.GOLDCHANGED).record).toBe(rivalGold);
  expect(findWorldRow('玉手镯')).toBe(undefined);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test('auction prices above 65535 are transmitted correctly', () => {
  const world = openAuction('dear', {}, 99_000);
  const [seller, other] = [addRival(world), addRival(world, '云鹤')];
  world.world.carryOutOrders({ give: { account: '云鹤', gold: 90_000 } });
  seller.ask(CM.PUTONTHESHELF, { record: seller.addItem('斗笠').MakeIndex, param: 1, text: '70000|200000' });
  world.exchange();
  const currentPrice = () => Config.g_auctionList.find(({ sItemName }) => sItemName === '斗笠')?.nCurrentPrice;
  auctionWindow()?.onClickTabBtns(null as never, 0);
  pressButton(findWorldRow('斗笠')?.node, 'bidding_btn');
  pressButton(bidForm()?.node, 'bidBtn');
  world.exchange();
  expect(currentPrice()).toBe(70_100);
  other.ask(CM.PLUSAUCTIONPRICE, { record: orderIdOf('斗笠'), text: '90000' });
  world.exchange();
  expect(currentPrice()).toBe(90_000);
});

test('the auction does not confuse the player with another one whose name begins the same', () => {
  const world = openAuction('alike');
  const rival = addRival(world);
  rival.ask(CM.PUTONTHESHELF, { record: rival.addItem('斗笠').MakeIndex, param: 1, text: '500|900' });
  rival.ask(CM.PLUSAUCTIONPRICE, { record: orderIdOf('玉手镯'), text: '800' });
  world.exchange();
  const window = auctionWindow();
  window?.onClickTabBtns(null as never, 0);
  expect([findWorldRow('斗笠')?.myAuction_lab.node.active, findWorldRow('玉手镯')?.bidTip_lab.text]).toEqual([
    false,
    '竞价中',
  ]);
  for (const tab of [1, 2]) window?.onClickTabBtns(null as never, tab);
  expect([window?.myAuctionList.numItems, window?.limitAuction_lab.text]).toEqual([0, '0/8']);
});

test('the order that the player presses is the one that he can buy, even if another one takes its row meanwhile', () => {
  const world = openAuction('moving');
  const rival = addRival(world);
  const list = auctionWindow()?.worldAuctionList;
  list?.scrollToTop();
  const row = list?.rowNode(1);
  const nameOf = (node: Node | null | undefined) => node?.getComponent(AuctionItem)?.itemName_lab.text;
  const pressedName = nameOf(row);
  const { x, y } = row?.descendant('buyBtn')?.toWorld() ?? { x: 0, y: 0 };
  input.down(1, x, y);
  rival.ask(CM.AUCTIONBUYOUT, { record: orderIdOf(nameOf(list?.rowNode(0)) ?? '') });
  world.exchange();
  input.up(1, x, y);
  expect([nameOf(list?.rowNode(0)), bidForm()?.propName_lab.text]).toEqual([pressedName, pressedName]);
});

test('an open form for a bid follows the bids of other players', () => {
  const world = openAuction('thinking', {}, 9000);
  const [rival, other] = [addRival(world), addRival(world, '云鹤')];
  pressButton(findWorldRow('玉手镯')?.node, 'bidding_btn');
  const shown = () => [bidForm()?.curBidMoney_lab.text, bidForm()?.bidMoney_input.text];
  bidForm()?.bidMoney_input.handleInput('1200');
  other.ask(CM.PLUSAUCTIONPRICE, { record: orderIdOf('玉手镯'), text: '950' });
  world.exchange();
  expect(shown()).toEqual(['950', '1200']);
  rival.ask(CM.PLUSAUCTIONPRICE, { record: orderIdOf('玉手镯'), text: '1150' });
  world.exchange();
  expect(shown()).toEqual(['1150', '1250']);
  rival.ask(CM.AUCTIONBUYOUT, { record: orderIdOf('玉手镯') });
  world.exchange();
  // The form stays: if it closed by itself, the player's tap would reach what lies behind it.
  expect([findWorldRow('玉手镯'), bidForm() !== undefined]).toEqual([undefined, true]);
  // One message tells the rival of both the money that he gets back and the item.
  expect(rival.all(SM.MOVEUPMESSAGE)).toHaveLength(1);
});

test('a bid that the player is typing is not changed by the bids of other players', () => {
  const world = openAuction('typing', {}, 99_000);
  const rival = addRival(world);
  const sentBids = () =>
    sentRequests.flatMap((request) => (request.ident === CM.PLUSAUCTIONPRICE ? request.decodeText() : []));
  const bidAsRival = (text: string) => {
    rival.ask(CM.PLUSAUCTIONPRICE, { record: orderIdOf('玉手镯'), text });
    world.exchange();
  };
  pressButton(findWorldRow('玉手镯')?.node, 'bidding_btn');
  const tip = bidForm();
  const amountField = tip?.bidMoney_input;
  amountField?.focus();
  amountField?.handleInput('1');
  bidAsRival('950');
  expect([tip?.curBidMoney_lab.text, amountField?.text]).toEqual(['950', '1']);
  amountField?.handleInput('1000');
  // Before the press counts, it takes the focus from the text field.
  amountField?.blur();
  pressButton(tip?.node, 'bidBtn');
  expect([amountField?.text, sentBids()]).toEqual(['1050', []]);
  stage.run(1);
  pressButton(tip?.node, 'bidBtn');
  expect(sentBids()).toEqual(['1050']);
});

test('an item is offered for the currency that the player has chosen, once he has the level for it', () => {
  const world = openAuction('currency', { 斗笠: 1 });
  fillSaleForm('斗笠', 1);
  const form = saleForm();
  form?.onClickComboHandler(form.CurrencyBtn);
  chooseFromList(1);
  const currencyAtLevel = (Level: number) => {
    Object.assign(ObjectRole.own?.m_Abil ?? {}, { Level });
    pressButton(form?.node, 'wordShelvesBtn');
    world.exchange();
    return Config.g_auctionList.find(({ sOwner }) => sOwner === '青云')?.btMoneyType;
  };
  expect([currencyAtLevel(19), currencyAtLevel(20)]).toEqual([undefined, GOLD_TYPE.g_GameGoldNum]);
});

test('the auction takes no more items of a player than the limit allows', () => {
  Config.g_customItemAttr = { ...auctionRules, AuctionMaxItemsPersonalLimited: 1 };
  const world = openAuction('shelf', { 斗笠: 1, 皮甲: 1 });
  const notices = ['斗笠', '皮甲'].map((name) => {
    sellItem(name, 1);
    world.exchange();
    return noticeText();
  });
  expect([notices, ownOrders()]).toEqual([['上架成功', '上架数量已满，无法上架'], [['斗笠', 1]]]);
});

test('at the auction, an emptied price is set to 1 and the item is not offered yet', () => {
  const world = openAuction('emptied', { 斗笠: 1 });
  fillSaleForm('斗笠', 1);
  saleForm()?.bidPrice_input.handleInput('');
  saleForm()?.priceLimit();
  pressButton(saleForm()?.node, 'wordShelvesBtn');
  world.exchange();
  expect([saleForm()?.bidPrice_input.text, ownOrders()]).toEqual(['1', []]);
});

test.each([
  ['below the minimum is raised to the minimum', '750', '800', null],
  ['above 2.1 billion is lowered with a notice', '3000000000', '2100000000', '最大金额为21亿'],
  ['above the buy-out price leads to a question', '1501', '1501', '当前竞价已超过一口价，是否直接一口价购买'],
  ['equal to the buy-out price is sent', '1500', '1500', null],
])('a typed bid %s', (_case, typedBid, correctedBid, expectedNotice) => {
  openAuction('typed', {}, 9000);
  pressButton(findWorldRow('玉手镯')?.node, 'bidding_btn');
  const tip = bidForm();
  tip?.bidMoney_input.handleInput(typedBid);
  tip?.changeBidMoney();
  const earlyNotice = noticeText();
  stage.run(1);
  pressButton(tip?.node, 'bidBtn');
  expect([tip?.bidMoney_input.text, earlyNotice ?? noticeText()]).toEqual([correctedBid, expectedNotice]);
  expect(sentRequests.some(({ ident }) => ident === CM.PLUSAUCTIONPRICE)).toBe(expectedNotice === null);
});

test('an unsold item leaves the auction when its time is over and returns to its owner', () => {
  const world = openAuction('expiry', { 斗笠: 1 });
  sellItem('斗笠', 1);
  world.exchange();
  const findShelfRow = () => auctionWindow()?.saleAuction_list.node.findComponents(ShelvesItem)[0];
  expect([ownOrders(), findShelfRow()?.rate_lab.text, auctionWindow()?.limitAuction_lab.text]).toEqual([
    [['斗笠', 1]],
    '5%',
    '1/8',
  ]);
  const timeLeft = findShelfRow()?.lastTime_lab.text;
  stage.run(1.1);
  expect(findShelfRow()?.lastTime_lab.text).not.toBe(timeLeft);
  world.world.carryOutOrders({ age: DAY_MS - 3000 });
  auctionWindow()?.close();
  Config.MainScene?.open('AuctionhouseWin');
  world.exchange();
  expect(findWorldRow('斗笠')?.lastTime_lab.text).toBe('00:00:03');
  stage.run(1.1);
  expect(findWorldRow('斗笠')?.lastTime_lab.text).toBe('00:00:02');
  stage.run(3);
  expect(findWorldRow('斗笠')).toBe(undefined);
  world.world.carryOutOrders({ pass: 5000 });
  world.exchange();
  expect(durasInBag('斗笠')).toHaveLength(1);
});

test.each([
  ['when its countdown is over', () => stage.run(4.2)],
  ['when the server reports it', ({ world }: World) => world.carryOutOrders({ pass: 5000 })],
])("an ended auction disappears from the player's bids %s", (_case, endAuction) => {
  const world = openAuction('late', {}, 9000);
  pressButton(findWorldRow('玉手镯')?.node, 'bidding_btn');
  pressButton(bidForm()?.node, 'bidBtn');
  world.exchange();
  auctionWindow()?.close();
  const order = world.shared.auction.orders.find(({ bidder }) => bidder);
  const latestStart = Math.max(...world.shared.auction.orders.map(({ since }) => since));
  if (order) order.since = latestStart + 3000 - DAY_MS;
  Config.MainScene?.open('AuctionhouseWin');
  world.exchange();
  const window = auctionWindow();
  if (window) window.tabBarBtns.selectedIndex = 1;
  expect(window?.myAuctionList.numItems).toBe(1);
  const otherOrderCount = Config.g_auctionList.length - 1;
  endAuction(world);
  world.exchange();
  expect([window?.myAuctionList.numItems, Config.g_auctionList.length]).toEqual([0, otherOrderCount]);
});

const buyOut = (name: string) => {
  pressButton(findWorldRow(name)?.node, 'buyBtn');
  pressButton(bidForm()?.node, 'bidBtn');
};

test('on a slow connection a second press of an auction button sends no second request', () => {
  const world = openAuction('slow', { 斗笠: 1 }, 9000);
  buyOut('玉手镯');
  stage.run(0.7);
  pressButton(bidForm()?.node, 'bidBtn');
  world.exchange();
  expect([noticeText(), durasInBag('玉手镯').length, bidForm()]).toEqual(['一口价竞买成功', 1, undefined]);

  sellItem('斗笠', 1);
  stage.run(0.7);
  pressButton(saleForm()?.node, 'wordShelvesBtn');
  world.exchange();
  expect([noticeText(), ownOrders(), saleForm()]).toEqual(['上架成功', [['斗笠', 1]], undefined]);

  // The player buys two other items. The first answer arrives before he has confirmed the second form.
  const [firstItem = '', secondItem = ''] = Config.g_auctionList
    .filter(({ btMoneyType, nBuyOutPrice, sOwner }) => btMoneyType === 1 && nBuyOutPrice < 3000 && sOwner !== '青云')
    .map(({ sItemName }) => sItemName);
  buyOut(firstItem);
  pressButton(findWorldRow(secondItem)?.node, 'buyBtn');
  world.exchange();
  expect([findWorldRow(firstItem), bidForm()?.propName_lab.text]).toEqual([undefined, secondItem]);
  pressButton(bidForm()?.node, 'bidBtn');
  world.exchange();
  expect([findWorldRow(secondItem), bidForm()]).toEqual([undefined, undefined]);
});

test('after a lost connection, an auction form closes if its request was carried out', () => {
  const world = openAuction('lost', { 斗笠: 1 }, 9000);
  const loseConnection = () => {
    world.exchange(Infinity, 0);
    world.cut();
    world.ask(CM.AUCTIONLIST);
  };
  pressButton(findWorldRow('玉手镯')?.node, 'bidding_btn');
  pressButton(bidForm()?.node, 'bidBtn');
  loseConnection();
  expect([findWorldRow('玉手镯')?.bidTip_lab.text, bidForm()]).toEqual(['您的出价最高', undefined]);
  buyOut('玉手镯');
  loseConnection();
  expect([durasInBag('玉手镯').length, bidForm()]).toEqual([1, undefined]);
  sellItem('斗笠', 1);
  world.exchange();
  auctionWindow()?.saleAuctionClickItem(null as never, 0);
  pressButton(saleForm()?.node, 'noShelvesBtn');
  loseConnection();
  expect([durasInBag('斗笠').length, saleForm()]).toEqual([1, undefined]);
});

test('a part refused by the auction is offered again without splitting the stack again', () => {
  const world = openAuction('again', { 兽筋: 10 });
  const exchangeAll = () => {
    for (let round = 0; round < 3; round++) world.exchange();
  };
  sellItem('兽筋', 4, [900, 500]);
  exchangeAll();
  expect([noticeText(), durasInBag('兽筋')]).toEqual(['一口价不能低于竞拍价', [9]]);
  saleForm()?.onceProce_input.handleInput('900');
  world.faults.refuseRequests([CM.PUTONTHESHELF], { reason: -2 });
  pressButton(saleForm()?.node, 'wordShelvesBtn');
  exchangeAll();
  expect([noticeText(), durasInBag('兽筋')]).toEqual(['已达到个人上架订单最大数量', [3, 5]]);
  pressButton(saleForm()?.node, 'wordShelvesBtn');
  exchangeAll();
  expect([ownOrders(), durasInBag('兽筋'), saleForm()]).toEqual([[['兽筋', 4]], [5], undefined]);
});

test('an item can be taken back from the auction until another player bids', () => {
  const world = openAuction('back', { 皮甲: 2 }, 0);
  const rival = addRival(world);
  const takeBack = () => {
    auctionWindow()?.saleAuctionClickItem(null as never, 0);
    pressButton(saleForm()?.node, 'noShelvesBtn');
    stage.run(1);
    world.exchange();
  };
  sellItem('皮甲', 1);
  world.exchange();
  takeBack();
  expect([ownOrders(), saleForm()]).toEqual([[], undefined]);
  sellItem('皮甲', 1);
  world.exchange();
  rival.ask(CM.PLUSAUCTIONPRICE, { record: orderIdOf('皮甲'), text: '600' });
  world.exchange();
  takeBack();
  expect([ownOrders(), noticeText()]).toEqual([[['皮甲', 1]], '物品已经被竞价无法下架']);
});

test('the auction says that it is empty only after the server has sent an empty list', () => {
  const world = enterWorld('empty');
  world.shared.auction.orders.length = 0;
  const looksEmpty = () => auctionWindow()?.noAuction.active;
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
])('the auction list can show %s', (_case, filter: { category?: string; kind?: string; money?: number }, count) => {
  openAuction('filters');
  const window = auctionWindow();
  const toggle = filter.category && window?.categoryBarBtns.node.descendant(filter.category)?.getComponent(Toggle);
  if (toggle) toggle.isChecked = true;
  const subcategoryButtons = window?.categoryBarBtns.node.findComponents(Button).map(({ node }) => node) ?? [];
  const subcategoryButton = subcategoryButtons.find(
    (node) => node.name === 'categoryBtn' && node.child('word')?.getComponent(Label)?.text === filter.kind,
  );
  if (subcategoryButton) window?.smallCategoryClick(subcategoryButton);
  if (filter.money) {
    window?.onClickComboHandler(window.moneyFilter);
    chooseFromList(filter.money);
  }
  expect(window?.worldAuctionList.numItems).toBe(count);
});

test("a new list of an unchanged bag does not redraw the auction's list of items to sell", () => {
  const world = openAuction('anew', { 斗笠: 1 });
  const window = auctionWindow();
  if (!window) throw new Error('no window');
  window.tabBarBtns.selectedIndex = 2;
  const redraw = vi.spyOn(window.bag_list, 'numItems', 'set');
  requestBagList();
  world.exchange();
  stage.run(0.1);
  expect(redraw).not.toHaveBeenCalled();
});

test('an auction item that finds no room in the bag waits with the warehouse keeper', () => {
  const world = openAuction('parcels', { 斗笠: 1 });
  const keeper = world.npc('仓库');
  sellItem('斗笠', 1);
  world.exchange();
  const hasRoom = () => Config.g_BagItemsList.includes(null);
  while (hasRoom()) {
    world.world.carryOutOrders({ give: { items: { 木剑: 1 } } });
    world.exchange();
  }
  auctionWindow()?.saleAuctionClickItem(null as never, 0);
  stage.run(1);
  pressButton(saleForm()?.node, 'noShelvesBtn');
  world.exchange();
  keeper.choose('@parcels');
  expect([ownOrders(), durasInBag('斗笠')]).toEqual([[], []]);
  const sword = itemsIn(Config.g_BagItemsList).find(({ s }) => s.Name === '木剑');
  world.ask(CM.DROPITEM, { record: sword?.MakeIndex ?? 0, param: 1 });
  world.ask(CM.QUERYBAGITEMS);
  keeper.choose('@parcels');
  expect(durasInBag('斗笠')).toHaveLength(1);
});
