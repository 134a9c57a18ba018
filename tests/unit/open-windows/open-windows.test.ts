import { beforeAll, beforeEach, expect, test } from 'vitest';
import { itemIcons } from '../../../sandbox/data/item-icons';
import { Config } from '../../../src/defs/config';
import { SHOW_SCREEN_TYPE } from '../../../src/defs/enums';
import type { WindowName } from '../../../src/defs/windows';
import { Toggle } from '../../../src/engine/controls/toggle';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import type { Node } from '../../../src/engine/tree/node';
import { install } from '../../../src/features';
import { openBuyGoods } from '../../../src/items/info/buy-goods';
import { showScreen } from '../../../src/items/picker/screen-win';
import { sendQFCMD } from '../../../src/net/requests';
import { send } from '../../../src/net/send';
import { QuerySelectShopInfo } from '../../../src/play/net/requests';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { setSaveData } from '../../../src/res/loading/save-data';
import { getprefixname } from '../../../src/res/rules/texts';
import { sendOpenMinimap, sendQueryState } from '../../../src/scene/net/requests';
import { showSetShopItemPrice } from '../../../src/trade/stall/set-shop-item-price';
import { advanceTime, enterSandbox, server, useSandboxGame } from '../play/travel';
import { createSheetText, files } from '../res/fake-files';
import { stage } from '../stage';
import { describeWindow } from './appearance';
import { bagItem, news, prepareNews, rival, trader } from './news';

useSandboxGame();
beforeAll(() => install());

/** Adds a pack of pictures, without which nobody could tell one item from another. */
function addPictures(pack: string, count: number) {
  const frames = Array.from({ length: count }, (_, number) => [getprefixname(number, 6), '{0,0}']);
  files.contents.set(`${pack}/000000.plist`, createSheetText(Object.fromEntries(frames)));
  files.contents.set(`${pack}/000000.png`, 'picture');
}

beforeEach(() => {
  const inOneSheet = { '0-9999': 10_000 };
  const data = { items: inOneSheet, stateitem: inOneSheet };
  const Animation = { equip: inOneSheet, equipment_comparison: inOneSheet };
  setSaveData('g_atlasRule', JSON.stringify({ data, Animation }));
  clearImageSetCache(true);
  for (const pack of ['data/items', 'data/stateitem']) addPictures(pack, itemIcons.length);
  for (const pack of ['Animation/equip', 'Animation/equipment_comparison']) addPictures(pack, 20);
});

interface WindowView {
  /** How the player opens the window, unless a button opens it at once. */
  readonly open?: () => unknown;
  /** Words on the tabs. After a "/" comes a tab on the page of the first one. */
  readonly tabs?: readonly string[];
  /** Words that the server has told by the end, tab by tab. Without them, two empty windows would also look the same. */
  readonly told?: readonly string[];
  /** Some of the news must close it. */
  readonly closes?: true;
}

const toggle = (name: WindowName) => () => Config.MainScene?.toggle(name);
const command = (text: string) => () => send(sendQFCMD(text));

const potion = () => bagItem('小红药');

function openMap() {
  Config.open_minimap = true;
  send(sendOpenMinimap());
}

function openChat() {
  Config.MainScene?.open('ChatWin');
  EventMgr.raiseEvent('HIDE_CHAT_WIN');
}

/** All windows of the game. Those that can't be compared have the reason in place of a view. */
const windows: Readonly<Record<WindowName, WindowView | string>> = {
  BagWin: {},
  warehouseBg: { open: command('@远程仓库'), closes: true },
  ScreenWin: { open: () => showScreen(0, SHOW_SCREEN_TYPE.DRUG), closes: true },
  DrugSetupWin: {},
  BuyGoods: { open: () => openBuyGoods(potion()) },
  SetSkill: {},
  MiniMapWin: { open: openMap, told: ['镇长'] },
  TargetBox: { tabs: ['玩家', '怪物'] },
  MainAuxiliary: { tabs: ['常规', '职业', '保护', '拾取'] },
  HumWin: { tabs: ['装备', '时装', '状态', '属性', '称号', '技能'] },
  StatebonusWin: {},
  ShouShiWin: {},
  ShousWin: {},
  LookHum: { open: () => send(sendQueryState(rival.id, rival)), told: ['听雨客'] },
  LookShouShi: {},
  LookShous: {},
  RankWin: 'the server sends the rankings only on request',
  HeroWin: { tabs: ['装备', '时装', '状态', '属性', '技能'] },
  HeroBagWin: {},
  NewHero: { open: command('@武将'), told: ['铁山'] },
  HeroTreasureWin: { open: command('@寻宝'), tabs: ['英雄寻宝', '英雄仓库', '积分兑换'] },
  NewNpcWin: 'shows one page of the server until the next one comes',
  // In the other channels more is said than a new window shows.
  ChatWin: { open: openChat, tabs: ['私 聊'], told: ['今晚攻城'] },
  chatconfigWin: {},
  MainSocialize: { tabs: ['红包', '好友', '好友/屏蔽名单', '组队'], told: ['焚云子发了400金币的红包', '焚云子'] },
  Mail: {},
  GiveRedPacket: {},
  RedPacketOpen: 'shows what the player has just got',
  RedPacketSend: 'shows the red packet that was opened last',
  GuildWin: {
    open: toggle('GuildWin'),
    tabs: ['信息', '成员', '申请', '外交'],
    told: ['青云阁 创建了行会', '战神 所有成员', '焚云子', '听雨楼'],
  },
  GuildWorldWin: { told: ['听雨楼'] },
  MakeDeal: 'closing it ends the deal',
  MyShop: { open: toggle('MyShop'), closes: true },
  OtherShop: { open: () => send(QuerySelectShopInfo('阿福', trader.id)), closes: true },
  SetShopItemPrice: { open: () => showSetShopItemPrice(potion()), told: ['小红药'], closes: true },
  AuctionhouseWin: { tabs: ['世界拍卖', '我的竞拍', '我的上架'], told: ['缚灵阵'] },
  ShopWin: {
    tabs: ['热销', '补给', '强化', '装备', '时装'],
    told: ['小红药包', '大红药', '磨刀石', '圆盾', '紫霞时装'],
  },
  RechargeWin: { open: command('充值'), told: ['1000元宝'] },
  CrystalBg: {},
};

/** A window on one of its tabs. */
interface Page {
  readonly window: WindowName;
  readonly tab: string;
  /** Words that it must show at the end. Without others, this is the window's name, with which each line begins. */
  readonly told: string;
  readonly closes: boolean;
  readonly open: () => unknown;
}

/** Of each window the tab at this place, counted from 1. Windows without tabs come with the first ones. */
function pagesAt(place: number): Page[] {
  const pages: Page[] = [];
  for (const [name, view] of Object.entries(windows)) {
    if (typeof view === 'string') continue;
    const window = name as WindowName;
    const { open = () => Config.MainScene?.open(window), tabs = [''], told = [], closes = false } = view;
    const tab = tabs[place - 1];
    if (tab !== undefined) pages.push({ window, tab, told: told[place - 1] ?? window, closes, open });
  }
  return pages;
}

function nodeOf({ window }: Page) {
  const node = Config.MainScene?.instanceOfMem(window);
  return node?.active ? node : undefined;
}

function chooseTab(window: Node, word: string) {
  const tabs = window.findComponents(Toggle).filter(({ node }) => node.activeInHierarchy);
  const tab = tabs.find(({ node }) => node.findComponents(Label).some(({ text }) => text === word));
  if (!tab) throw new Error(`${window.name} has no tab ${word}`);
  tab.isChecked = true;
}

/** Closes the windows and opens them again. Meanwhile the server's time stands still, so that nothing else happens. */
function openAnew(pages: readonly Page[]) {
  for (const { window } of pages) Config.MainScene?.closeWindow(window);
  for (const { open } of pages) open();
  stage.run(0.05);
  for (const depth of [0, 1]) {
    for (const page of pages) {
      const word = page.tab.split('/')[depth];
      const node = nodeOf(page);
      if (word && node) chooseTab(node, word);
    }
    stage.run(0.05);
  }
  // The chat slides in, and draws its lines one after the other.
  stage.run(0.5);
}

/** What a player sees of the page: nothing if its window is closed. */
function look(page: Page): string[] {
  const node = nodeOf(page);
  const lines = node ? describeWindow(node) : [];
  // The time that is left of an auction runs out without any news.
  return lines.map((line) => line.replace(/\d+:\d\d:\d\d/, 'time left'));
}

/** One thing of each list of news, until the longest list is over. */
function* moments() {
  const lists = news.map((list) => Object.entries(list));
  const longest = Math.max(...lists.map(({ length }) => length));
  for (let moment = 0; moment < longest; moment++) yield lists.flatMap((list) => list.slice(moment, moment + 1));
}

test.each([1, 2, 3, 4, 5, 6])(
  'open windows show all news at once, as new windows do (tab %i of each)',
  (place) => {
    enterSandbox('open windows');
    server.delayMs = 0;
    prepareNews();
    const pages = pagesAt(place);
    openAnew(pages);

    const closed = new Set<WindowName>();
    for (const moment of moments()) {
      // Other windows may be opened by the news, perhaps on another tab.
      const open = pages.filter(nodeOf);
      for (const [, happen] of moment) happen();
      advanceTime(0.5);
      stage.run(1);
      const before = new Map(open.map((page) => [page, look(page)]));
      openAnew(pages);
      const events = moment.map(([event]) => event).join(', ');
      for (const [page, old] of before) {
        if (old.length === 0) closed.add(page.window);
        else expect.soft(old, `${page.window} ${page.tab}, after: ${events}`).toEqual(look(page));
      }
    }
    expect(closed).toEqual(new Set(pages.filter(({ closes }) => closes).map(({ window }) => window)));

    for (const page of pages) for (const word of page.told.split(' ')) expect(look(page).join()).toContain(word);
  },
  // On a busy machine the first tabs take more than a minute.
  300_000,
);
