import { readdirSync, readFileSync } from 'node:fs';
import { beforeAll, expect, test, vi } from 'vitest';
import { external } from '../../src/boot/host/external';
import { Config } from '../../src/defs/config';
import { SM } from '../../src/defs/ids';
import { unboundFunctions } from '../../src/engine/bind';
import { Button } from '../../src/engine/controls/button';
import { EventMgr } from '../../src/engine/event-bus';
import { Label } from '../../src/engine/text/label';
import type { Component } from '../../src/engine/tree/component';
import { director } from '../../src/engine/tree/director';
import { activeVariants } from '../../src/engine/tree/layout';
import type { Node } from '../../src/engine/tree/node';
import { install } from '../../src/features';
import { GameMessage } from '../../src/net/dispatcher';
import { CallButton } from '../../src/scene/hud/call-button';
import { DrugBar } from '../../src/scene/hud/drug-bar';
import { ChatWin } from '../../src/social/chat/chat-win';
import { getMoneyPay } from '../../src/trade/recharge/pay-text';
import { CrystalWin } from '../../src/trade/wallet/crystal-win';
import { walletSettings } from '../../src/trade/wallet/settings';
import { windowRegistry } from '../../src/ui/windows';
import { useFakeFiles } from './res/fake-files';
import { stage, useStage } from './stage';

useStage();
useFakeFiles();

beforeAll(() => install());

test('no message handler, prefab or window is added twice, and every function declared with `boundLater` is implemented', () => {
  expect(unboundFunctions()).toEqual([]);
});

test.each(['touch', 'desktop', 'alternate'] as const)(
  'each button of the main screen that belongs to a window opens or closes this window: %s',
  (set) => {
    if (set !== 'touch') activeVariants.add(set);
    Config.isAlt = set === 'alternate';
    const error = vi.spyOn(console, 'error').mockImplementation(() => {});
    director.loadScene('GameScene');
    stage.run(0.1);
    const windows = Config.MainScene;
    const toggled: string[] = [];
    Object.assign(windows ?? {}, { toggle: (name: string) => toggled.push(name) });
    const screen = director.find('Canvas/UIMain');
    for (const { prefab, buttons = [] } of windowRegistry.all())
      for (const name of buttons) {
        toggled.length = 0;
        const found = screen?.findComponents(Button).filter(({ node }) => node.name === name) ?? [];
        for (const button of found) button.onClick?.();
        expect([name, new Set(toggled), toggled.length]).toEqual([name, new Set([prefab.name]), found.length]);
      }
    expect(error).not.toHaveBeenCalled();
    activeVariants.clear();
    Config.isAlt = false;
  },
);

test.each([
  { isAlt: false, isDesktop: false },
  { isAlt: true, isDesktop: false },
  { isAlt: false, isDesktop: true },
  { isAlt: true, isDesktop: true },
])('one button calls the companions, and the list of nearby actors does not cover the potions: %j', (set) => {
  Object.assign(Config, { isAlt: set.isAlt, g_isOnWindows: set.isDesktop });
  if (set.isAlt) activeVariants.add('alternate');
  if (set.isDesktop) activeVariants.add('desktop');
  director.loadScene('GameScene');
  stage.run(0.1);
  const shown = <T extends Component>(type: new () => T) =>
    (director.find('Canvas/UIMain')?.findComponents(type) ?? []).filter(({ node }) => node.activeInHierarchy);
  expect(shown(CallButton)).toHaveLength(1);
  const [potions] = shown(DrugBar);
  const list = Config.MainScene?.open('TargetBox');
  const height = (node: Node | undefined | null, edge: 'top' | 'bottom') => node?.toWorld({ x: 0, y: node[edge] }).y;
  expect(height(list, 'bottom')).toBeGreaterThanOrEqual(height(potions?.node, 'top') ?? Number.NaN);
  activeVariants.clear();
  Object.assign(Config, { isAlt: false, g_isOnWindows: false });
});

test.each([
  {
    place: 'the browser of a phone',
    hooks: [],
    ordered: [],
    opened: ['https://pay.example/', 'https://wallet.example/home?token=key'],
    chat: 'ChatWin',
    isPhotoOffered: false,
    told: '当前环境暂不支持充值。',
  },
  {
    place: 'an application',
    hooks: ['sendtonative', 'requestpaylist'],
    ordered: [
      ['gotowebview', 'openurl:https://pay.example/'],
      ['a=12&b='],
      ['openShop', 'key'],
      ['oncallLocalPhoto', 'https://photos.example/'],
    ],
    opened: [],
    chat: 'chatconfigWin',
    isPhotoOffered: true,
    told: '本服未开放发送图片。',
  },
] as const)('in $place, payment, wallet and photos open, or a notice says they are unavailable', async (expected) => {
  const [order, open] = [vi.fn(), vi.fn()];
  const former = { ...external };
  Object.assign(external, Object.fromEntries(expected.hooks.map((name) => [name, order])));
  vi.stubGlobal('open', open);
  vi.stubGlobal('fetch', async () => new Response('{}'));
  Object.assign(walletSettings, { url: 'https://wallet.example', page: 'https://wallet.example' });
  Config.g_serverconfig = { boPic: 1, sPicUrl: 'https://photos.example/' };
  director.loadScene('GameScene');
  stage.run(0.1);
  const windows = Config.MainScene;

  getMoneyPay('https://pay.example/');
  getMoneyPay('9|https://pay.example/?x&a=12&c=3');
  const wallet = windows?.open('CrystalBg')?.getComponent(CrystalWin);
  Object.assign(wallet?.account ?? {}, { isLogin: true, token: 'key' });
  wallet?.kxnTrade();
  await new Promise((next) => setTimeout(next, 5));

  const press = (name: string) =>
    director
      .find('Canvas')
      ?.findComponents(Button)
      .find(({ node }) => node.name === name && node.activeInHierarchy)
      ?.onClick?.();
  press('img_chat');
  const isChatOpen = windows?.instanceOfMem(expected.chat)?.activeInHierarchy;
  if (expected.chat !== 'ChatWin') EventMgr.raiseEvent('HIDE_CHAT_WIN');
  stage.run(1);
  const isPhotoOffered = windows?.instanceOfMem('ChatWin')?.getComponent(ChatWin)?.input.addNode.node.activeInHierarchy;
  press('addBtn');
  Config.g_serverconfig.boPic = '0';
  press('addBtn');
  stage.run(0.1);
  const told = director.find('Canvas/UIBox/alert/content')?.getComponent(Label)?.text;
  Object.assign(external, former);
  expect({ isChatOpen, isPhotoOffered, told }).toEqual({
    isChatOpen: true,
    isPhotoOffered: expected.isPhotoOffered,
    told: expected.told,
  });
  expect([order.mock.calls, open.mock.calls.map(([address]) => address)]).toEqual([expected.ordered, expected.opened]);
});

test('the client has a handler for each message that the sandbox sends to players in the world', () => {
  const sources = readdirSync('sandbox', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'));
  // Messages of the login gate and the role gate are handled by screens of their own.
  const inWorld = sources.filter((file) => !/gates.(login|role)\.ts$/.test(file));
  const text = inWorld.map((file) => readFileSync(`sandbox/${file}`, 'utf8')).join('\n');
  const names = new Set([...text.matchAll(/\bSM\.(\w+)|'(\w+)'/g)].map(([, one, other]) => one ?? other ?? ''));
  const unheard = Object.entries(SM).flatMap(([name, id]) => (names.has(name) && !GameMessage.has(id) ? name : []));
  expect(unheard).toEqual([]);
});
