import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { Config } from '../../../src/defs/config';
import { CM } from '../../../src/defs/ids';
import type { TClientItem } from '../../../src/defs/records/item';
import { Button } from '../../../src/engine/controls/button';
import { Label } from '../../../src/engine/text/label';
import type { Node } from '../../../src/engine/tree/node';
import { tradeActions } from '../../../src/items/info/actions/trade-actions';
import { GameMessage } from '../../../src/net/dispatcher';
import { getMoneyPay } from '../../../src/trade/recharge/pay-text';
import { NewShopWin } from '../../../src/trade/shop/new-shop-win';
import { ShopPageItem } from '../../../src/trade/shop/shop-page-item';
import { ShopWin, shopWin } from '../../../src/trade/shop/shop-win';
import { recordEvents, sentRequests } from '../items/belongings';
import { enterWorld, itemsIn } from '../items/own-world';
import { stage } from '../stage';
import { useTradeWindows } from './trade-stage';

useTradeWindows();
beforeAll(() => GameMessage.add(shopWin.handlers ?? {}));
beforeEach(() => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  Config.isAlt = false;
});

const windowBox = () => stage.canvas.child('UIBox');
const shopWindow = () => windowBox()?.child('ShopWin')?.ensureComponent(ShopWin);
const shownGoods = (root = shopWindow()?.list.node) =>
  root
    ?.findComponents(ShopPageItem)
    .flatMap(({ node, goodsName, price }) => (node.activeInHierarchy ? [`${goodsName.text} ${price.text}`] : [])) ?? [];
const pagerState = () => [
  shopWindow()?.pageNum.text,
  shopWindow()?.lastBtn.interactable,
  shopWindow()?.nextBtn.interactable,
];

function openShop(seed: string) {
  const world = enterWorld(seed);
  Config.MainScene?.open('ShopWin');
  world.exchange();
  return world;
}

test('the shop shows ten goods per page, and never a page that the chosen tab does not have', () => {
  openShop('pages');
  expect([shownGoods()[0], pagerState()]).toEqual(['小红药包 110金币', ['1/1', false, false]]);
  const selectTab = (index: number) => {
    const tabs = shopWindow()?.tabBarButton;
    if (tabs) tabs.selectedIndex = index;
  };
  selectTab(1);
  expect([shownGoods().length, pagerState()]).toEqual([10, ['1/2', false, true]]);
  shopWindow()?.nextBtn.onClick?.();
  expect([shownGoods(), pagerState()]).toEqual([
    ['黄色药粉 200金币', '灵符匣 900金币'],
    ['2/2', true, false],
  ]);
  selectTab(2);
  expect([shownGoods()[0], pagerState()]).toEqual(['磨刀石 8元宝', ['1/1', false, false]]);
});

const pressButton = (node: Node | undefined) => node?.getComponent(Button)?.onClick?.();

/** Buys through the card that a press on the goods shows. */
function buy(name: string, count: number) {
  const openedCards = recordEvents('OPEN_NEW_ITEM_INFO');
  const cell = shopWindow()
    ?.node.findComponents(ShopPageItem)
    .find(({ goodsName }) => goodsName.text === name);
  pressButton(cell?.node);
  const [item] = (openedCards.at(-1)?.[1] ?? []) as TClientItem[];
  if (item) tradeActions['购买']?.({ item, slot: -1, count });
}

test('purchases in the shop cost gold, and fail when it is used up', () => {
  const world = openShop('buying');
  const logLines = recordEvents('show_log');
  // The first order makes the server send the player's gold. The second leaves enough for two packs.
  for (const remainingGold of [null, 220]) {
    world.world.carryOutOrders({
      give: { gold: remainingGold === null ? 0 : remainingGold - Config.g_GameCionNum.value },
    });
    world.exchange();
  }
  const countPacks = () => itemsIn(Config.g_BagItemsList).filter(({ s }) => s.Name === '小红药包').length;
  const initialCount = countPacks();
  for (let time = 0; time < 3; time++) {
    buy('小红药包', 1);
    world.exchange();
  }
  expect([countPacks() - initialCount, Config.g_GameCionNum.value]).toEqual([2, 0]);
  expect(logLines).toEqual([['show_log', [{ txt: '金额不足，无法购买。', color: '#ff0000' }]]]);
  const { client, server } = world.belongings();
  expect(client).toEqual(server);
});

test('the alternate shop window requests the goods of three tabs and shows the first tab', () => {
  Config.isAlt = true;
  const world = enterWorld('alternate');
  sentRequests.length = 0;
  Config.MainScene?.open('ShopWin');
  expect(sentRequests.map(({ ident, param }) => [ident, param & 255])).toEqual(
    [0, 1, 2].map((kind) => [CM.GETSHOPITEMS, kind]),
  );
  world.exchange();
  const alternateWindow = windowBox()?.child('NewShopWin')?.ensureComponent(NewShopWin);
  expect(shownGoods(alternateWindow?.shopList.node)[0]).toBe('小红药包 110金币');
  Config.MainScene?.toggle('ShopWin');
  stage.run(0.1);
  expect(Config.MainScene?.isOpen('ShopWin')).toBe(false);
});

test('the alternate shop window has a tab that sells ingots for real money', () => {
  Config.isAlt = true;
  const world = enterWorld('packages');
  Config.MainScene?.open('ShopWin');
  const alternateWindow = windowBox()?.child('NewShopWin')?.ensureComponent(NewShopWin);
  if (alternateWindow) alternateWindow.tabBarButton.selectedIndex = 3;
  world.exchange();
  expect(alternateWindow?.rechargeNode.active).toBe(true);
  const [firstPackage] = alternateWindow?.contentNode.children ?? [];
  expect(firstPackage?.findComponents(Label).map(({ text }) => text)).toEqual(['1000元宝', '￥10']);
  pressButton(firstPackage);
  expect([alternateWindow?.payNode.active, alternateWindow?.payNum.text]).toEqual([true, '1000']);
  // A later text replaces all packages, also where it has none.
  getMoneyPay('3|元宝,100,2000:20');
  const rows = alternateWindow?.contentNode.children.slice(0, 2);
  expect(rows?.map((row) => row.findComponents(Label)[0]?.text)).toEqual(['2000元宝', '']);
});
