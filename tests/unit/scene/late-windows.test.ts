import { beforeAll, expect, test } from 'vitest';
import { dialogPictures } from '../../../sandbox/data/dialog-pictures';
import { townspeople } from '../../../sandbox/npc/townspeople.data';
import { serverPacket } from '../../../sandbox/server-packet';
import type { Character } from '../../../sandbox/world/character';
import * as character from '../../../src/character/index';
import * as companions from '../../../src/companions/index';
import { Config } from '../../../src/defs/config';
import { OBJECT_Type } from '../../../src/defs/enums';
import type { WindowName } from '../../../src/defs/windows';
import { Button } from '../../../src/engine/controls/button';
import { clock } from '../../../src/engine/time/clock';
import * as guild from '../../../src/guild/index';
import { installFeatures } from '../../../src/install';
import { recordEcho } from '../../../src/net/in-flight';
import { sendQFCMD } from '../../../src/net/requests';
import { send } from '../../../src/net/send';
import * as npc from '../../../src/npc/index';
import { SendNpcCMD } from '../../../src/npc/net/requests';
import { findNpcWindow } from '../../../src/npc/new-npc-win';
import { Objectcontrol } from '../../../src/play/index';
import { talkTo } from '../../../src/play/talking';
import { clearImageSetCache } from '../../../src/res/animation/image-sets';
import { setSaveData } from '../../../src/res/loading/save-data';
import { getprefixname } from '../../../src/res/rules/texts';
import { sendQueryState, sendSay } from '../../../src/scene/net/requests';
import { SendGameMainBtnMsg } from '../../../src/scene/net/script-command';
import * as trade from '../../../src/trade/index';
import { distance } from '../../../src/world/map/directions';
import { object_list } from '../../../src/world/registry/object-list';
import { advanceTime, enterSandbox, getOwnActor, server, useSandboxGame } from '../play/travel';
import { createSheetText, files } from '../res/fake-files';

useSandboxGame();
beforeAll(() => installFeatures([character, companions, guild, npc, trade]));

const isShown = (name: WindowName) => Config.MainScene?.instanceOfMem(name)?.active ?? false;
const closeWindow = (name: WindowName) => {
  const buttons = Config.MainScene?.instanceOfMem(name)?.findComponents(Button) ?? [];
  buttons.find(({ node }) => /^(btn|but)_close$/i.test(node.name))?.onClick?.();
};

const toggleWindow = (name: WindowName) => () => Config.MainScene?.toggle(name);
const sendCommand = (text: string) => () => send(sendQFCMD(text));
function talkToNearest() {
  const distanceToActor = ({ grid }: { grid: { x: number; y: number } }) => distance(grid, getOwnActor().grid);
  const [nearest] = object_list
    .filter(({ type }) => type === OBJECT_Type.NPC)
    .sort((a, b) => distanceToActor(a) - distanceToActor(b));
  if (nearest) talkTo(nearest);
}

const openStorage = sendCommand('@远程仓库');

/** Milliseconds from a request to its answer. */
const [USUAL_DELAY_MS, SLOW_DELAY_MS] = [150, 3000];
/** Sets the connection's delay, then waits until the keep-alive has measured it. */
function setDelay(delay: number) {
  server.delayMs = delay;
  advanceTime(6);
}

/** The player asks for the window twice before it opens, and closes it as soon as it does. */
function askTwiceAndClose(name: WindowName, ask: () => unknown) {
  const seconds = server.delayMs / 1000;
  ask();
  advanceTime(seconds / 3);
  ask();
  advanceTime((2 * seconds) / 3 + 0.04);
  expect(isShown(name)).toBe(true);
  closeWindow(name);
}

test.each<[WindowName, () => unknown]>([
  ['HeroTreasureWin', toggleWindow('HeroTreasureWin')],
  ['HeroTreasureWin', sendCommand('@寻宝')],
  ['NewHero', toggleWindow('NewHero')],
  ['NewHero', sendCommand('@武将')],
  ['MyShop', toggleWindow('MyShop')],
  ['NewNpcWin', talkToNearest],
  ['LookHum', () => send(sendQueryState(getOwnActor().id, getOwnActor().grid))],
  ['warehouseBg', openStorage],
  ['ShopWin', sendCommand('@商城')],
  ['RechargeWin', sendCommand('充值')],
])('the closed window %s opens again after a new request, but not after a late answer', (name, ask) => {
  enterSandbox(`late ${name}`);
  setDelay(SLOW_DELAY_MS);
  askTwiceAndClose(name, ask);
  advanceTime(3);
  expect(isShown(name)).toBe(false);
  ask();
  advanceTime(3.2);
  expect(isShown(name)).toBe(true);
  // After a reconnection, a window that is still open sends its request again.
  server.cut();
  advanceTime(7);
  if (isShown(name)) closeWindow(name);
  advanceTime(4);
  expect(isShown(name)).toBe(false);
});

test('a late answer does not reopen a closed window, even if the player has walked since', () => {
  enterSandbox('late walk');
  setDelay(SLOW_DELAY_MS);
  askTwiceAndClose('warehouseBg', openStorage);
  const { steps } = server;
  Objectcontrol.objectmove({ dir: 4, state: 1 });
  advanceTime(3);
  expect([server.steps - steps, isShown('warehouseBg')]).toEqual([1, false]);
});

const player = () => server.world.realm.actors.get(getOwnActor().id) as Character;
const bagMessage = (param: number) => serverPacket('H5FUNCBTN', { record: 1, param });
const offerGoods = () => player().send(serverPacket('MERCHANTSAY', { record: 77, body: '只卖今天' }));
const tidyAndClose = () => {
  toggleWindow('BagWin')();
  sendCommand('@整理包裹')();
  advanceTime(0.5);
  closeWindow('BagWin');
};
/** Closes an NPC's page while a request that opens no window is on its way. `meanwhile` runs a second earlier. */
const readAndClose = (meanwhile = () => {}) => {
  SendGameMainBtnMsg('在线领奖');
  advanceTime(server.delayMs / 1000 + 0.2);
  meanwhile();
  advanceTime(1);
  expect(isShown('NewNpcWin')).toBe(true);
  sendCommand('stophook')();
  closeWindow('NewNpcWin');
};
const storeAndClose = () => {
  sendCommand('@整理包裹')();
  askTwiceAndClose('warehouseBg', openStorage);
};
const sayStorage = () => send(sendSay('@远程仓库'));

test.each<[what: string, name: WindowName, delay: number, before: () => void, pause: number, then: () => void]>([
  ['asked for in the chat', 'warehouseBg', USUAL_DELAY_MS, storeAndClose, 1, sayStorage],
  ['asked for at once', 'warehouseBg', SLOW_DELAY_MS, storeAndClose, 0, sayStorage],
  [
    'asked for when the connection has just become fast',
    'NewNpcWin',
    USUAL_DELAY_MS,
    readAndClose,
    0,
    () => {
      recordEcho(clock.monotonic() - SLOW_DELAY_MS);
      talkToNearest();
    },
  ],
  ['opened by the server', 'BagWin', USUAL_DELAY_MS, tidyAndClose, 1, () => player().send(bagMessage(1))],
  ['sent unasked', 'NewNpcWin', USUAL_DELAY_MS, readAndClose, 1, offerGoods],
  [
    'sent unasked while no question is on its way',
    'NewNpcWin',
    SLOW_DELAY_MS,
    () => {
      talkToNearest();
      advanceTime(4);
      offerGoods();
      advanceTime(1);
      closeWindow('NewNpcWin');
    },
    0,
    () => {},
  ],
  [
    'closed and opened by the server in one go',
    'BagWin',
    SLOW_DELAY_MS,
    () => {
      toggleWindow('BagWin')();
      player().send(bagMessage(0), bagMessage(1));
    },
    1,
    sendCommand('@整理包裹'),
  ],
  [
    'sent to the dead',
    'NewNpcWin',
    SLOW_DELAY_MS,
    () =>
      readAndClose(() => {
        player().send(player().messageWithLook('NOWDEATH'));
        offerGoods();
      }),
    0,
    () => {},
  ],
])('a recently closed window opens again if it is %s: %s', (what, name, delay, before, pause, then) => {
  enterSandbox(what);
  setDelay(delay);
  before();
  advanceTime(pause);
  then();
  advanceTime(server.delayMs / 1000 + 0.2);
  expect(isShown(name)).toBe(true);
});

const die = () => server.order({ hurt: { power: 1e9 } });

test.each<[string, number, () => void]>([
  [
    'a while after he closed a talk',
    USUAL_DELAY_MS,
    () => {
      readAndClose();
      advanceTime(1);
      die();
    },
  ],
  ['just as he closes a talk', SLOW_DELAY_MS, () => readAndClose(die)],
  [
    'and gets the question before the news of his death',
    SLOW_DELAY_MS,
    () => readAndClose(() => player().offerRevival()),
  ],
])('a player who dies %s sees the revival dialog', (when, delay, fall) => {
  enterSandbox(when);
  // The background of the window in which he chooses.
  setSaveData('g_atlasRule', JSON.stringify({ data: { dialog: { '0-99': 100 } } }));
  clearImageSetCache(true);
  files.contents.set(
    'data/dialog/000000.plist',
    createSheetText({ [getprefixname(dialogPictures.fallen, 6)]: '{0,0}' }),
  );
  files.contents.set('data/dialog/000000.png', 'picture');
  setDelay(delay);
  fall();
  advanceTime(delay / 1000 + 0.2);
  expect(findNpcWindow()?.npcBgPosObj?.obj.xid).toBe(dialogPictures.fallen);
});

test('the NPC dialog closes when the coachman takes the player to another place', () => {
  enterSandbox('ride');
  const { x, y } =
    townspeople.find(({ choices }) => choices.some(([, word]) => word === '@travel')) ?? getOwnActor().grid;
  server.order({ place: { map: 'town', x, y: y + 1 } });
  advanceTime(1);
  talkToNearest();
  advanceTime(1);
  expect(isShown('NewNpcWin')).toBe(true);
  send(SendNpcCMD('@ride 枯骨洞口'));
  advanceTime(1);
  expect([getOwnActor().grid.y < 20, isShown('NewNpcWin')]).toEqual([true, false]);
});

test('the list of items to sell closes when the player is moved to another map', () => {
  enterSandbox('carried off');
  const { x, y } = townspeople.find(({ kind }) => kind === 'apothecary') ?? getOwnActor().grid;
  server.order({ place: { map: 'town', x, y: y + 2 } });
  advanceTime(1);
  talkToNearest();
  advanceTime(1);
  send(SendNpcCMD('@sell'));
  advanceTime(1);
  expect(isShown('ScreenWin')).toBe(true);
  server.order({ place: { map: 'cave' } });
  advanceTime(1);
  expect(isShown('ScreenWin')).toBe(false);
});
