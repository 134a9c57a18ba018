import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import { Button } from '../../../src/engine/controls/button';
import { Label } from '../../../src/engine/text/label';
import type { Node } from '../../../src/engine/tree/node';
import { tradeDeeds } from '../../../src/items/info/deeds/trade-deeds';
import { GameMessage } from '../../../src/net/dispatcher';
import { getMoneyPay } from '../../../src/trade/recharge/pay-text';
import { NewShopWin } from '../../../src/trade/shop/new-shop-win';
import { ShopPageItem } from '../../../src/trade/shop/shop-page-item';
import { ShopWin, shopWin } from '../../../src/trade/shop/shop-win';
import { asked, listenTo } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { stage } from '../stage';
import { useTrade } from './trade-stage';

useTrade();
beforeAll(() => GameMessage.add(shopWin.handlers ?? {}));
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  Config.isAlt = false;
});

const box = () => stage.canvas.child('UIBox');
const win = () => box()?.child('ShopWin')?.need(ShopWin);
const shown = (root = win()?.list.node) =>
  root
    ?.all(ShopPageItem)
    .flatMap(({ node, goodsName, price }) => (node.activeInHierarchy ? [`${goodsName.text} ${price.text}`] : [])) ?? [];
const pager = () => [win()?.pageNum.text, win()?.lastBtn.interactable, win()?.nextBtn.interactable];

function open(seed: string) {
  const world = enterWorld(seed);
  Config.MainScene?.open('ShopWin');
  world.exchange();
  return world;
}

test('the shop shows ten goods per page, and never a page that the chosen tab does not have', () => {
  open('pages');
  expect([shown()[0], pager()]).toEqual(['小红药包 110金币', ['1/1', false, false]]);
  const tab = (index: number) => {
    const tabs = win()?.tabBarButton;
    if (tabs) tabs.selectedIndex = index;
  };
  tab(1);
  expect([shown().length, pager()]).toEqual([10, ['1/2', false, true]]);
  win()?.nextBtn.clicked?.();
  expect([shown(), pager()]).toEqual([
    ['黄色药粉 200金币', '灵符匣 900金币'],
    ['2/2', true, false],
  ]);
  tab(2);
  expect([shown()[0], pager()]).toEqual(['磨刀石 8元宝', ['1/1', false, false]]);
});

const press = (node: Node | undefined) => node?.get(Button)?.clicked?.();

/** Buys through the card that a press on the goods shows. */
function buy(name: string, count: number) {
  const heard = listenTo('OPEN_NEW_ITEM_INFO');
  const cell = win()
    ?.node.all(ShopPageItem)
    .find(({ goodsName }) => goodsName.text === name);
  press(cell?.node);
  const [item] = (heard.at(-1)?.[1] ?? []) as TClientItem[];
  if (item) tradeDeeds['购买']?.({ item, slot: -1, count });
}

test('purchases in the shop cost gold, and fail when it is used up', () => {
  const world = open('buying');
  const log = listenTo('show_log');
  // The first order makes the server send the player's gold. The second leaves enough for two packs.
  for (const left of [null, 220]) {
    world.world.order({ give: { gold: left === null ? 0 : left - Config.g_GameCionNum.value } });
    world.exchange();
  }
  const packs = () => itemsIn(Config.g_BagItemsList).filter(({ s }) => s.Name === '小红药包').length;
  const before = packs();
  for (let time = 0; time < 3; time++) {
    buy('小红药包', 1);
    world.exchange();
  }
  expect([packs() - before, Config.g_GameCionNum.value]).toEqual([2, 0]);
  expect(log).toEqual([['show_log', [{ txt: '金额不足，无法购买。', color: '#ff0000' }]]]);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test('the alternate shop window requests the goods of three tabs and shows the first tab', () => {
  Config.isAlt = true;
  const world = enterWorld('alternate');
  asked.length = 0;
  Config.MainScene?.open('ShopWin');
  expect(asked.map(({ ident, param }) => [ident, param & 255])).toEqual(
    [0, 1, 2].map((kind) => [CM.GETSHOPITEMS, kind]),
  );
  world.exchange();
  const other = box()?.child('NewShopWin')?.need(NewShopWin);
  expect(shown(other?.shopList.node)[0]).toBe('小红药包 110金币');
  Config.MainScene?.toggle('ShopWin');
  stage.run(0.1);
  expect(Config.MainScene?.isOpen('ShopWin')).toBe(false);
});

test('the alternate shop window has a tab that sells ingots for real money', () => {
  Config.isAlt = true;
  const world = enterWorld('packages');
  Config.MainScene?.open('ShopWin');
  const other = box()?.child('NewShopWin')?.need(NewShopWin);
  if (other) other.tabBarButton.selectedIndex = 3;
  world.exchange();
  expect(other?.rechargeNode.active).toBe(true);
  const [first] = other?.contentNode.children ?? [];
  expect(first?.all(Label).map(({ text }) => text)).toEqual(['1000元宝', '￥10']);
  press(first);
  expect([other?.payNode.active, other?.payNum.text]).toEqual([true, '1000']);
  // A later text replaces all packages, also where it has none.
  getMoneyPay('3|元宝,100,2000:20');
  const rows = other?.contentNode.children.slice(0, 2);
  expect(rows?.map((row) => row.all(Label)[0]?.text)).toEqual(['2000元宝', '']);
});
