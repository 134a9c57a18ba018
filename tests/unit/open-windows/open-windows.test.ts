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
import { showScreen } from '../../../src/items/picker/screen-win';
import { send } from '../../../src/net/send';
import { forgetImageSets } from '../../../src/res/animation/image-sets';
import { setSaveData } from '../../../src/res/loading/save-data';
import { getprefixname } from '../../../src/res/rules/texts';
import { sendSay } from '../../../src/scene/net/requests';
import { enter, pass, server, useJourney } from '../play/travel';
import { files, sheetText } from '../res/fake-files';
import { stage } from '../stage';
import { appearanceOf } from './appearance';
import { news, prepareNews } from './news';

useJourney();
beforeAll(() => install());

/** Adds a pack of pictures, without which nobody could tell one item from another. */
function addPictures(pack: string, count: number) {
  const frames = Array.from({ length: count }, (_, number) => [getprefixname(number, 6), '{0,0}']);
  files.all.set(`${pack}/000000.plist`, sheetText(Object.fromEntries(frames)));
  files.all.set(`${pack}/000000.png`, 'picture');
}

beforeEach(() => {
  const inOneSheet = { '0-9999': 10_000 };
  setSaveData('g_atlasRule', JSON.stringify({ data: { items: inOneSheet, stateitem: inOneSheet } }));
  forgetImageSets(true);
  addPictures('data/items', itemIcons.length);
  addPictures('data/stateitem', itemIcons.length);
});

interface WindowView {
  /** How the player opens the window, unless a button opens it at once. */
  readonly open?: () => unknown;
  /** Words on the tabs. After a "/" comes a tab on the page of the first one. */
  readonly tabs?: readonly string[];
  /** What the server has told by the end, tab by tab. Without it, two empty windows would also look the same. */
  readonly told?: readonly string[];
}

const toggle = (name: WindowName) => () => Config.MainScene?.toggle(name);
const say = (command: string) => () => send(sendSay(command));

function openChat() {
  Config.MainScene?.open('ChatWin');
  EventMgr.raiseEvent('HIDE_CHAT_WIN');
}

/** All windows of the game. Those that can't be compared have the reason in place of a view. */
const windows: Readonly<Record<WindowName, WindowView | string>> = {
  BagWin: {},
  warehouseBg: { open: say('@远程仓库') },
  ScreenWin: { open: () => showScreen(0, SHOW_SCREEN_TYPE.DRUG) },
  DrugSetupWin: {},
  BuyGoods: 'a form about one item',
  SetSkill: {},
  MiniMapWin: 'changes with each step of the player',
  TargetBox: 'looks around by itself every second',
  MainAuxiliary: { tabs: ['常规', '职业', '保护', '拾取'] },
  HumWin: { tabs: ['装备', '时装', '状态', '属性', '称号', '技能'] },
  StatebonusWin: {},
  ShouShiWin: {},
  ShousWin: {},
  LookHum: 'shows another player as he was when it opened',
  LookShouShi: 'shows another player as he was when it opened',
  LookShous: 'shows another player as he was when it opened',
  RankWin: 'the server sends the rankings only on request',
  HeroWin: { tabs: ['装备', '时装', '状态', '属性', '技能'] },
  HeroBagWin: {},
  NewHero: { open: say('@武将'), told: ['铁山'] },
  HeroTreasureWin: 'the server sends its content only on request',
  NewNpcWin: 'shows one page of the server until the next one comes',
  ChatWin: { open: openChat },
  chatconfigWin: 'needs a host application',
  MainSocialize: { tabs: ['红包', '好友', '好友/屏蔽名单', '组队'], told: ['焚云子发了400金币的红包', '焚云子'] },
  Mail: {},
  GiveRedPacket: 'a form',
  RedPacketOpen: 'shows what the player has just got',
  RedPacketSend: 'shows the red packet that was opened last',
  GuildWin: {
    open: toggle('GuildWin'),
    tabs: ['信息', '成员', '申请', '外交'],
    told: ['创建了行会', '掌门人', '焚云子', '听雨楼'],
  },
  GuildWorldWin: 'the server sends the list of guilds only on request',
  MakeDeal: 'closing it ends the deal',
  MyShop: { open: toggle('MyShop') },
  OtherShop: 'the server sends the goods only on request',
  SetShopItemPrice: 'a form about one item',
  AuctionhouseWin: { tabs: ['世界拍卖', '我的竞拍', '我的上架'], told: ['缚灵阵'] },
  ShopWin: {
    tabs: ['热销', '补给', '强化', '装备', '时装'],
    told: ['小红药包', '大红药', '磨刀石', '圆盾', '紫霞时装'],
  },
  RechargeWin: 'shows the offers for which it was opened',
  CrystalBg: {},
};

interface Shown {
  readonly name: WindowName;
  readonly open: () => unknown;
  readonly tab: string;
  readonly told: string;
}

/** Of each window the tab at this place, counted from 1. Windows without tabs come with the first ones. */
function windowsWithTab(place: number): Shown[] {
  const shown: Shown[] = [];
  for (const [key, view] of Object.entries(windows)) {
    if (typeof view === 'string') continue;
    const name = key as WindowName;
    const { open = () => Config.MainScene?.open(name), tabs = [''], told = [] } = view;
    const tab = tabs[place - 1];
    if (tab !== undefined) shown.push({ name, open, tab, told: told[place - 1] ?? '' });
  }
  return shown;
}

function nodeOf({ name }: Shown) {
  const node = Config.MainScene?.instanceOfMem(name);
  return node?.active ? node : undefined;
}

function chooseTab(window: Node, word: string) {
  const tabs = window.all(Toggle).filter(({ node }) => node.activeInHierarchy);
  const tab = tabs.find(({ node }) => node.all(Label).some(({ text }) => text === word));
  if (!tab) throw new Error(`${window.name} has no tab ${word}`);
  tab.isChecked = true;
}

/** Closes the windows and opens them again. Meanwhile the time of the server stands still, so that nothing happens. */
function openAnew(shown: readonly Shown[]) {
  for (const { name } of shown) Config.MainScene?.closeWindow(name);
  for (const { open } of shown) open();
  stage.run(0.05);
  for (const depth of [0, 1]) {
    for (const one of shown) {
      const word = one.tab.split('/')[depth];
      const window = nodeOf(one);
      if (word && window) chooseTab(window, word);
    }
    stage.run(0.05);
  }
  // The chat slides in, and draws its lines one after the other.
  stage.run(0.5);
}

/** What a player sees of the window; nothing if it is closed. */
function look(one: Shown): string[] | undefined {
  const window = nodeOf(one);
  // The time that is left of an auction runs out without any news.
  return window && appearanceOf(window).map((line) => line.replace(/\d+:\d\d:\d\d/, 'time left'));
}

const without = (lines: readonly string[], others: readonly string[]) => lines.filter((line) => !others.includes(line));

/** At each moment one thing of each list happens. */
const lists = news.map((list) => Object.entries(list));
const moments = Array.from({ length: Math.max(...lists.map(({ length }) => length)) }, (_, moment) =>
  lists.flatMap((list) => list.slice(moment, moment + 1)),
);

test.each([1, 2, 3, 4, 5, 6])(
  'open windows show all news at once, like windows that are opened after them (tab %i of each window)',
  (place) => {
    enter('open windows');
    server.delay = 0;
    prepareNews();
    const shown = windowsWithTab(place);
    openAnew(shown);
    const outdated: Record<string, unknown> = {};
    for (const moment of moments) {
      const open = shown.filter(nodeOf);
      for (const [, happen] of moment) happen();
      pass(0.5);
      stage.run(1);
      const before = new Map(open.map((one) => [one, look(one)]));
      openAnew(shown);
      for (const [one, seen] of before) {
        const anew = look(one);
        // Some news close a window.
        if (!seen) continue;
        const wrong = without(seen, anew ?? []);
        const missing = without(anew ?? [], seen);
        if (wrong.length + missing.length > 0)
          outdated[`${one.name} ${one.tab}, after ${moment.map(([event]) => event).join(' and ')}`] = {
            wrong,
            missing,
          };
      }
    }
    expect(outdated).toEqual({});
    const empty = shown.filter((one) => !look(one)?.join().includes(one.told));
    expect(empty).toEqual([]);
  },
);
