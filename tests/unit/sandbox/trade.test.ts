import { expect, test } from 'vitest';
import { kindByName } from '../../../sandbox/items/item';
import { packContents } from '../../../sandbox/items/using';
import { GOODS_NAMES, PRIZE_NAMES } from '../../../sandbox/npc/barter';
import { townspeople } from '../../../sandbox/npc/townspeople.data';
import { merchantWares } from '../../../sandbox/trade/merchants.data';
import { goodsByTab } from '../../../sandbox/trade/shop.data';
import { GOLD_TYPE, SHOP_MONEY_TYPE } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { _MAKELONG, toParamAndTag } from '../../../src/net/words';
import { Owner } from './owner';

const [UP, RIGHT, DOWN] = [0, 2, 4];

/** Two players who stand face to face. The seller has an axe. */
function pair(role: { job?: number; level?: number } = {}) {
  const seller = new Owner(undefined, { name: '卖家', level: 1, ...role });
  const buyer = new Owner(seller.world, { name: '买家', level: 1 });
  seller.world.carryOutOrders({ place: { account: '卖家', x: 50, y: 44 } });
  seller.world.carryOutOrders({ place: { account: '买家', x: 50, y: 43 } });
  for (const [one, dir] of [[seller, UP] as const, [buyer, DOWN] as const]) {
    one.ask(CM.TURN, { record: _MAKELONG(one.x, one.y), tag: dir });
  }
  return { seller, buyer, axe: seller.addItem('战斧').MakeIndex };
}

const notices = (one: Owner) => one.all(SM.SYSMESSAGE).map((message) => message.decodeText());

test('items and gold of a deal change hands only when both players have agreed', () => {
  const { seller, buyer, axe } = pair();
  seller.ask(CM.DEALTRY);
  expect([seller, buyer].map((one) => one.last(SM.DEALMENU).decodeText())).toEqual(['买家', '卖家']);
  seller.ask(CM.DEALADDITEM, { record: axe });
  buyer.ask(CM.DEALCHGGOLD, { record: 1001 });
  expect(buyer.last(SM.DEALCHGGOLD_FAIL)).toMatchObject({ record: 0, param: 1000 });
  buyer.ask(CM.DEALCHGGOLD, { record: 600 });
  expect(buyer.last(SM.DEALCHGGOLD_OK)).toMatchObject({ record: 600, param: 400 });
  seller.world.advanceClock(1000);
  seller.ask(CM.DEALEND);
  expect([seller.hasItem(axe), buyer.hasItem(axe)]).toEqual([true, false]);
  expect(notices(buyer).at(-1)).toBe('卖家已确认交易，等你确认。');
  buyer.ask(CM.DEALEND);
  expect([seller.hasItem(axe), buyer.hasItem(axe)]).toEqual([false, true]);
  expect([seller, buyer].map((one) => one.last(SM.GOLDCHANGED).record)).toEqual([1600, 400]);
  // Both lines may be on the screen at the same time.
  const [agreement, result] = buyer.all(SM.MOVEUPMESSAGE);
  expect(result?.body).toBe('交易完成。');
  expect(result?.series).not.toBe(agreement?.series);
});

test('a player deals with whoever stands beside him, wherever that one looks', () => {
  const { seller } = pair();
  new Owner(seller.world, { name: '旁人', level: 1 });
  seller.world.carryOutOrders({ place: { account: '旁人', x: 51, y: 44 } });
  seller.ask(CM.TURN, { record: _MAKELONG(seller.x, seller.y), tag: RIGHT });
  seller.ask(CM.DEALTRY);
  expect(seller.last(SM.DEALMENU).decodeText()).toBe('旁人');
});

test.each<[string, (seller: Owner, axe: number) => void]>([
  ['takes an item back', (seller, record) => seller.ask(CM.DEALDELITEM, { record })],
  ['lowers the offered gold', (seller) => seller.ask(CM.DEALCHGGOLD, { record: 1 })],
])('a deal must be confirmed again after one player %s', (_case, cheat) => {
  const { seller, buyer, axe } = pair();
  seller.ask(CM.DEALTRY);
  seller.ask(CM.DEALADDITEM, { record: axe });
  seller.ask(CM.DEALCHGGOLD, { record: 500 });
  buyer.ask(CM.DEALCHGGOLD, { record: 600 });
  seller.world.advanceClock(1000);
  buyer.ask(CM.DEALEND);
  cheat(seller, axe);
  seller.ask(CM.DEALEND);
  expect([notices(buyer).at(-2), seller.all(SM.DEALSUCCESS)]).toEqual([expect.stringContaining('重新确认'), []]);
  // The buyer has confirmed too fast to have seen the change, so it doesn't count.
  buyer.ask(CM.DEALEND);
  expect(buyer.all(SM.DEALSUCCESS)).toEqual([]);
  buyer.world.advanceClock(1000);
  buyer.ask(CM.DEALEND);
  expect(buyer.all(SM.DEALSUCCESS)).toHaveLength(1);
});

test('an item offered in a deal cannot be split, dropped or merged until the deal is over', () => {
  const { seller, buyer } = pair();
  const { MakeIndex: record } = seller.addItem('狼牙', 4);
  seller.ask(CM.DEALTRY);
  seller.ask(CM.DEALADDITEM, { record });
  seller.ask(CM.PACKAGEITEM, { record, param: 3 });
  seller.ask(CM.DROPITEM, { record, param: 4 });
  seller.addItem('狼牙', 2);
  seller.ask(CM.SAY, { text: '@整理包裹' });
  seller.world.advanceClock(1000);
  for (const one of [seller, buyer]) one.ask(CM.DEALEND);
  expect(buyer.requestBag().find(({ MakeIndex }) => MakeIndex === record)?.Dura).toBe(3);
});

test('gold offered in a deal cannot be given away in a red packet', () => {
  const { seller, buyer } = pair();
  const GOLD = 1;
  seller.ask(CM.DEALTRY);
  seller.ask(CM.DEALCHGGOLD, { record: 600 });
  const give = (record: number) =>
    seller.ask(CM.SENDREDPACKED, { record, param: GOLD, tag: 1, series: 3, text: '恭喜' });
  give(401);
  expect(buyer.all(SM.REDPACK)).toEqual([]);
  give(400);
  expect([buyer.all(SM.REDPACK).length, seller.last(SM.GOLDCHANGED).record]).toEqual([1, 0]);
});

test('a charm offered in a deal is not used up by a spell', () => {
  const { seller } = pair({ job: 2, level: 20 });
  const HIDING = 18;
  const charm = seller.requestBag().find(({ s }) => s.Name === '护身符');
  seller.ask(CM.DEALTRY);
  seller.ask(CM.DEALADDITEM, { record: charm?.MakeIndex });
  seller.ask(CM.SPELL, { record: _MAKELONG(seller.x, seller.y), tag: HIDING });
  expect(seller.replies.at(-1)).toBe('+FAIL!');
  seller.ask(CM.DEALCANCEL);
  seller.ask(CM.SPELL, { record: _MAKELONG(seller.x, seller.y), tag: HIDING });
  expect(seller.replies.at(-1)).toBe('+GOOD!');
});

test('a deal that fails leaves both players their items and tells them the reason', () => {
  const { seller, buyer, axe } = pair();
  const begin = () => {
    seller.world.carryOutOrders({ place: { account: '卖家', x: 50, y: 44, dir: UP } });
    seller.world.carryOutOrders({ place: { account: '买家', x: 50, y: 43, dir: DOWN } });
    seller.ask(CM.DEALTRY);
    seller.ask(CM.DEALADDITEM, { record: axe });
    seller.world.advanceClock(1000);
  };
  begin();
  buyer.fillBag();
  for (const one of [seller, buyer]) one.ask(CM.DEALEND);
  for (const one of [seller, buyer]) expect(notices(one).at(-1)).toContain('买家的背包放不下');
  begin();
  buyer.step(0, -1);
  buyer.world.advanceClock(1000);
  for (const one of [seller, buyer]) expect(notices(one).at(-1)).toContain('不在一处');
  begin();
  buyer.ask(CM.DEALCANCEL);
  expect(notices(seller).at(-1)).toContain('买家取消了交易');
  begin();
  seller.world.leave(buyer.player);
  expect(notices(seller).at(-1)).toContain('买家离开了');
  expect([seller.all(SM.DEALCANCEL).length, seller.hasItem(axe)]).toEqual([4, true]);
  seller.ask(CM.DEALTRY);
  expect(seller.all(SM.DEALTRY_FAIL)).toHaveLength(1);
});

test('a stall sells an item only if it is still as the buyer saw it', () => {
  const { seller, buyer } = pair();
  const { MakeIndex: record } = seller.addItem('狼牙', 4);
  const open = () => {
    seller.ask(CM.OPENMYBAITAN);
    seller.ask(CM.ADDPAIMAIITEM, { record, param: 900, series: 256 });
    seller.ask(CM.STARTBAITAN, { raw: '小店' });
  };
  const buy = () => buyer.ask(CM.BUYBAITANITEM, { record: seller.id, ...toParamAndTag(record), text: '1|900' });
  const look = () => buyer.ask(CM.QUERYSELECTSHOPINFO, { record: seller.id });
  open();
  look();
  seller.ask(CM.PACKAGEITEM, { record, param: 3 });
  expect(seller.all(SM.PACKAGEITEM_FAIL)).toHaveLength(1);
  const { x, y } = seller;
  expect([seller.step(0, 1), seller.x, seller.y]).toEqual(['+FAIL!', x, y]);
  // The stall closes, the stack is split, and the stall opens again. A buyer who saw four pieces doesn't get one for
  // their price.
  seller.ask(CM.STOPBAITAN);
  seller.ask(CM.PACKAGEITEM, { record, param: 3 });
  open();
  buy();
  expect([buyer.hasItem(record), notices(buyer).at(-1)]).toEqual([false, expect.stringContaining('重新摆过')]);
  look();
  // From another map the item can't be bought, but it is still there.
  const told = buyer.all(SM.BUYBAITANITEM).length;
  buyer.world.carryOutOrders({ place: { account: '买家', map: 'cave' } });
  buy();
  expect([buyer.all(SM.BUYBAITANITEM).length, notices(buyer).at(-1)]).toEqual([told, expect.stringContaining('太远')]);
  buyer.world.carryOutOrders({ place: { account: '买家', map: 'town', x: 50, y: 43 } });
  buy();
  expect(buyer.hasItem(record)).toBe(true);
  seller.world.carryOutOrders({ place: { account: '卖家', x: 40, y: 50 } });
  seller.world.advanceClock(300);
  expect(seller.all(SM.STOPBAITAN)).toHaveLength(2);
  buy();
  expect(notices(buyer).at(-1)).toContain('摊位已经不在');
});

test("a player with the name of a merchant does not own the merchant's auction items", () => {
  const owner = new Owner(undefined, { name: '沈七娘' });
  owner.ask(CM.AUCTIONLIST);
  const record = owner.last(SM.AUCTIONLIST).body.find(({ sOwner }) => sOwner === '沈七娘')?.nRecog ?? 0;
  owner.ask(CM.OFFTHESHELF, { record });
  expect(owner.last(SM.AUCTIONOFFTHESHELF).param).toBe(1);
  owner.ask(CM.AUCTIONBUYOUT, { record });
  expect(owner.last(SM.AUCTIONBUYOUT).record).toBe(0);
});

test('a player who buys at the auction with a full bag is told where the item waits', () => {
  const { buyer } = pair();
  buyer.world.carryOutOrders({ give: { gold: 9000 } });
  buyer.ask(CM.AUCTIONLIST);
  const order = buyer.last(SM.AUCTIONLIST).body.find(({ sItemName }) => sItemName === '战斧');
  buyer.fillBag();
  buyer.ask(CM.AUCTIONBUYOUT, { record: order?.nRecog ?? 0 });
  expect(notices(buyer).at(-1)).toContain('仓库管理员');
});

test('a second login of a character cancels the deal and removes the hero of the first login', () => {
  const { seller, buyer } = pair();
  seller.ask(CM.HEROLOGON);
  seller.ask(CM.DEALTRY);
  const again = new Owner(seller.world, seller.player.role);
  expect(buyer.all(SM.DEALCANCEL)).toHaveLength(1);
  buyer.received.length = 0;
  buyer.ask(CM.REFRESHVIEWRANGE);
  const near = buyer.all(SM.TURN).filter(({ body }) => body.name.includes('卖家'));
  expect(near.map(({ record }) => record).sort()).toEqual([again.id, again.last(SM.HEROLOGON_OK).record].sort());
  seller.world.leave(seller.player);
  again.ask(CM.OPENMYBAITAN);
  expect(again.all(SM.OPENMYBAITAN)).toHaveLength(1);
});

test('the shop takes the price of each piece, in the currency of the item', () => {
  const buyer = new Owner(undefined, { level: 1 });
  buyer.ask(CM.GETSHOPITEMS, { param: 0 });
  const stone = buyer.last(SM.SENGSHOPITEMS).body.find(({ s }) => s.Name === '回城石');
  expect(stone).toMatchObject({ s: { Name: '回城石', Price: 10 }, GameMoney: 0 });
  buyer.ask(CM.BUYSHOPITEM, { param: 1, text: '回城石' });
  buyer.world.carryOutOrders({ give: { gold: 9000 } });
  buyer.ask(CM.BUYSHOPITEM, { param: 99, text: '大红药' });
  expect(buyer.all(SM.BUYSHOPITEM_FAIL).map(({ record }) => record)).toEqual([-2, -3]);
  buyer.received.length = 0;
  buyer.ask(CM.BUYSHOPITEM, { param: 25, text: '小红药' });
  expect(buyer.all(SM.ADDITEM)).toHaveLength(1);
  expect(buyer.last(SM.GOLDCHANGED).record).toBe(9500);
});

test('a title can be bought only once, and a second attempt costs nothing', () => {
  const buyer = new Owner(undefined, { level: 1 });
  const buy = (count: number) => buyer.ask(CM.BUYSHOPITEM, { param: count, text: '青溪勇士' });
  buyer.world.carryOutOrders({ give: { ingots: 1000 } });
  buyer.fillBag();
  buyer.received.length = 0;
  for (const count of [2, 1, 1]) buy(count);
  expect([buyer.all(SM.ADDITEM).length, notices(buyer).length]).toEqual([1, 2]);
  expect(buyer.player.role.parts?.items.ingots).toBe(700);
});

test("items can be moved into the hero's bag only while the hero is present", () => {
  const owner = new Owner();
  const { MakeIndex: record } = owner.addItem('铁剑');
  owner.ask(CM.MASTERBAGTOHEROBAG, { record });
  expect(owner.all(SM.MASTERBAGTOHEROBAG_FAIL)).toHaveLength(1);
  owner.ask(CM.HEROLOGON);
  owner.ask(CM.MASTERBAGTOHEROBAG, { record });
  expect(owner.hasItem(record)).toBe(false);
  owner.ask(CM.HEROTAKEONITEM, { record, param: 1 });
  owner.ask(CM.HEROTAKEOFFITEM, { record, param: 1 });
  expect([SM.HEROTAKEON_OK, SM.HEROTAKEOFF_OK].map((ident) => owner.last(ident).record)).toEqual([record, record]);
  owner.ask(CM.HEROBAGTOMASTERBAG, { record });
  expect(owner.hasItem(record)).toBe(true);
});

test.each([
  ['UPGRADEDLGITEM', '镇长', '旧书信', '铁剑', ''],
  ['OPENITEMBOXEX', '铁匠', '铁剑', '旧书信', ''],
  ['SELLOFFITEM', '仓库管理员', '铁剑', '铜牌', '铁剑/400'],
] as const)('%s: the NPC %s accepts %s but refuses %s', (request, name, taken, refused, text) => {
  const owner = new Owner();
  const npc = owner.goToNpc(name);
  const ids = [taken, refused].map((item) => owner.addItem(item).MakeIndex);
  for (const id of ids) owner.ask(CM[request], { record: npc, ...toParamAndTag(id), text });
  expect(ids.map((id) => owner.hasItem(id))).toEqual([false, true]);
});

test('a player who offers an item for sale at the warehouse is paid at once', () => {
  const owner = new Owner();
  const gold = () => owner.player.role.parts?.items.gold ?? 0;
  const before = gold();
  const record = owner.goToNpc('仓库管理员');
  const { MakeIndex } = owner.addItem('铁剑');
  owner.ask(CM.SELLOFFITEM, { record, ...toParamAndTag(MakeIndex), text: '铁剑/400' });
  expect([gold() - before, notices(owner).at(-1)]).toEqual([400, '当场有人买下铁剑，付了400金币。']);
});

/** The lowest price in gold for a piece of each item: bought, won at the first bid, taken out of a pack, or made. */
function leastCosts() {
  const costs = new Map<string, number>();
  const offer = (name: string, cost: number) => costs.set(name, Math.min(cost, costs.get(name) ?? cost));
  const costOf = (name: string) => costs.get(name) ?? Number.POSITIVE_INFINITY;
  for (const good of townspeople.flatMap(({ soldItems = [] }) => soldItems)) offer(good, kindByName(good).Price ?? 0);
  for (const { name, price, money } of goodsByTab.flat())
    if (money === SHOP_MONEY_TYPE.g_GameCionNum) offer(name, price);
  for (const { name, start, count = 1, money } of merchantWares)
    if (money === GOLD_TYPE.g_GameCionNum) offer(name, start / count);
  for (const [pack, [name, count]] of packContents) offer(name, costOf(pack) / count);
  offer('护身符', costOf('灵符匣') / 5);
  const melted = [...costs.keys()].filter((name) => kindByName(name).MaxDC || kindByName(name).MaxAC);
  offer('赤铜锭', Math.min(...melted.map(costOf)));
  const hillGoods = [...costs.keys()].filter((name) => GOODS_NAMES.includes(name));
  const three = hillGoods
    .map(costOf)
    .sort((a, b) => a - b)
    .slice(0, 3);
  for (const prize of PRIZE_NAMES)
    offer(
      prize,
      three.reduce((sum, one) => sum + one),
    );
  return costs;
}

test('no item can be sold for more than it costs to buy or make', () => {
  const owner = new Owner(undefined, { level: 40 });
  const costs = leastCosts();
  expect(costs.size).toBeGreaterThan(40);
  const bargains: string[] = [];
  for (const { name: merchant } of townspeople) {
    const record = owner.goToNpc(merchant);
    for (const [name, cost] of costs) {
      const item = owner.addItem(name, 1);
      const place = { record, ...toParamAndTag(item.MakeIndex) };
      owner.ask(CM.MERCHANTQUERYSELLPRICE, place);
      owner.ask(CM.SELLOFFITEM, { ...place, text: `${name}/${Math.floor(cost) + 1}` });
      const isSold = !owner.hasItem(item.MakeIndex);
      if (isSold || owner.last(SM.ITEMPRICE).record > cost) bargains.push(`${merchant}: ${name}`);
      owner.ask(CM.DROPITEM, { record: item.MakeIndex, param: 1 });
    }
  }
  expect(bargains).toEqual([]);
});

test('only items that wear out can be repaired', () => {
  const owner = new Owner();
  const [potion, charm, sword] = [owner.addItem('小红药', 1), owner.addItem('护身符', 1), owner.addItem('铁剑', 1)];
  const parts = owner.player.role.parts;
  for (const item of parts?.items.bag ?? []) if (item.id !== potion.MakeIndex) item.dura = 100;
  for (const [merchant, { MakeIndex }] of [
    ['药师', potion],
    ['药师', charm],
    ['铁匠', sword],
  ] as const) {
    owner.ask(CM.USERREPAIRITEM, { record: owner.goToNpc(merchant), ...toParamAndTag(MakeIndex) });
  }
  const duraOf = (id: number) => owner.requestBag().find(({ MakeIndex }) => MakeIndex === id)?.Dura;
  expect([potion, charm, sword].map(({ MakeIndex }) => duraOf(MakeIndex))).toEqual([1, 100, 10_000]);
});
