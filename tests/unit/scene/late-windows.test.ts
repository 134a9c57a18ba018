import { beforeAll, expect, test } from 'vitest';
import { dialogPictures } from '../../../sandbox/data/dialog-pictures';
import { townspeople } from '../../../sandbox/npc/townspeople.data';
import { tell } from '../../../sandbox/tell';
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
import { sendQFCMD } from '../../../src/net/requests';
import { send } from '../../../src/net/send';
import { noteEcho } from '../../../src/net/under-way';
import * as npc from '../../../src/npc/index';
import { SendNpcCMD } from '../../../src/npc/net/requests';
import { findNpcWindow } from '../../../src/npc/new-npc-win';
import { Objectcontrol } from '../../../src/play/index';
import { talkTo } from '../../../src/play/talking';
import { forgetImageSets } from '../../../src/res/animation/image-sets';
import { setSaveData } from '../../../src/res/loading/save-data';
import { getprefixname } from '../../../src/res/rules/texts';
import { sendQueryState, sendSay } from '../../../src/scene/net/requests';
import { SendGameMainBtnMsg } from '../../../src/scene/net/script-command';
import * as trade from '../../../src/trade/index';
import { distance } from '../../../src/world/map/directions';
import { object_list } from '../../../src/world/registry/object-list';
import { enter, own, pass, server, useJourney } from '../play/travel';
import { files, sheetText } from '../res/fake-files';

useJourney();
beforeAll(() => installFeatures([character, companions, guild, npc, trade]));

const isShown = (name: WindowName) => Config.MainScene?.instanceOfMem(name)?.active ?? false;
const close = (name: WindowName) => {
  const buttons = Config.MainScene?.instanceOfMem(name)?.all(Button) ?? [];
  buttons.find(({ node }) => /^(btn|but)_close$/i.test(node.name))?.clicked?.();
};

const toggle = (name: WindowName) => () => Config.MainScene?.toggle(name);
const command = (text: string) => () => send(sendQFCMD(text));
function talk() {
  const far = ({ grid }: { grid: { x: number; y: number } }) => distance(grid, own().grid);
  const [nearest] = object_list.filter(({ type }) => type === OBJECT_Type.NPC).sort((a, b) => far(a) - far(b));
  if (nearest) talkTo(nearest);
}

const storage = command('@远程仓库');

/** Milliseconds from a request to its answer. */
const [ORDINARY, SLOW] = [150, 3000];
/** Sets the connection's delay, then waits until the keep-alive has measured it. */
function useLine(delay: number) {
  server.delay = delay;
  pass(6);
}

/** The player asks for the window twice before it opens, and closes it as soon as it does. */
function askTwiceAndClose(name: WindowName, ask: () => unknown) {
  const seconds = server.delay / 1000;
  ask();
  pass(seconds / 3);
  ask();
  pass((2 * seconds) / 3 + 0.04);
  expect(isShown(name)).toBe(true);
  close(name);
}

test.each<[WindowName, () => unknown]>([
  ['HeroTreasureWin', toggle('HeroTreasureWin')],
  ['HeroTreasureWin', command('@寻宝')],
  ['NewHero', toggle('NewHero')],
  ['NewHero', command('@武将')],
  ['MyShop', toggle('MyShop')],
  ['NewNpcWin', talk],
  ['LookHum', () => send(sendQueryState(own().id, own().grid))],
  ['warehouseBg', storage],
  ['ShopWin', command('@商城')],
  ['RechargeWin', command('充值')],
])('the closed window %s opens again after a new request, but not after a late answer', (name, ask) => {
  enter(`late ${name}`);
  useLine(SLOW);
  askTwiceAndClose(name, ask);
  pass(3);
  expect(isShown(name)).toBe(false);
  ask();
  pass(3.2);
  expect(isShown(name)).toBe(true);
  // After a reconnection, a window that is still open sends its request again.
  server.cut();
  pass(7);
  if (isShown(name)) close(name);
  pass(4);
  expect(isShown(name)).toBe(false);
});

test('a late answer does not reopen a closed window, even if the player has walked since', () => {
  enter('late walk');
  useLine(SLOW);
  askTwiceAndClose('warehouseBg', storage);
  const { steps } = server;
  Objectcontrol.objectmove({ dir: 4, state: 1 });
  pass(3);
  expect([server.steps - steps, isShown('warehouseBg')]).toEqual([1, false]);
});

const player = () => server.world.realm.actors.get(own().id) as Character;
const bag = (param: number) => tell('H5FUNCBTN', { record: 1, param });
const offer = () => player().send(tell('MERCHANTSAY', { record: 77, body: '只卖今天' }));
const tidyAndClose = () => {
  toggle('BagWin')();
  command('@整理包裹')();
  pass(0.5);
  close('BagWin');
};
/** Closes an NPC's page while a request that opens no window is on its way. `meanwhile` runs a second earlier. */
const readAndClose = (meanwhile = () => {}) => {
  SendGameMainBtnMsg('在线领奖');
  pass(server.delay / 1000 + 0.2);
  meanwhile();
  pass(1);
  expect(isShown('NewNpcWin')).toBe(true);
  command('stophook')();
  close('NewNpcWin');
};
const storeAndClose = () => {
  command('@整理包裹')();
  askTwiceAndClose('warehouseBg', storage);
};
const sayStorage = () => send(sendSay('@远程仓库'));

test.each<[what: string, name: WindowName, delay: number, before: () => void, pause: number, then: () => void]>([
  ['asked for in the chat', 'warehouseBg', ORDINARY, storeAndClose, 1, sayStorage],
  ['asked for at once', 'warehouseBg', SLOW, storeAndClose, 0, sayStorage],
  [
    'asked for when the connection has just become fast',
    'NewNpcWin',
    ORDINARY,
    readAndClose,
    0,
    () => {
      noteEcho(clock.monotonic() - SLOW);
      talk();
    },
  ],
  ['opened by the server', 'BagWin', ORDINARY, tidyAndClose, 1, () => player().send(bag(1))],
  ['sent unasked', 'NewNpcWin', ORDINARY, readAndClose, 1, offer],
  [
    'sent unasked while no question is on its way',
    'NewNpcWin',
    SLOW,
    () => {
      talk();
      pass(4);
      offer();
      pass(1);
      close('NewNpcWin');
    },
    0,
    () => {},
  ],
  [
    'closed and opened by the server in one go',
    'BagWin',
    SLOW,
    () => {
      toggle('BagWin')();
      player().send(bag(0), bag(1));
    },
    1,
    command('@整理包裹'),
  ],
  [
    'sent to the dead',
    'NewNpcWin',
    SLOW,
    () =>
      readAndClose(() => {
        player().send(player().appearance('NOWDEATH'));
        offer();
      }),
    0,
    () => {},
  ],
])('a recently closed window opens again if it is %s: %s', (what, name, delay, before, pause, then) => {
  enter(what);
  useLine(delay);
  before();
  pass(pause);
  then();
  pass(server.delay / 1000 + 0.2);
  expect(isShown(name)).toBe(true);
});

const die = () => server.order({ hurt: { power: 1e9 } });

test.each<[string, number, () => void]>([
  [
    'a while after he closed a talk',
    ORDINARY,
    () => {
      readAndClose();
      pass(1);
      die();
    },
  ],
  ['just as he closes a talk', SLOW, () => readAndClose(die)],
  ['and gets the question before the news of his death', SLOW, () => readAndClose(() => player().askToRise())],
])('a player who dies %s sees the revival dialog', (when, delay, fall) => {
  enter(when);
  // The background of the window in which he chooses.
  setSaveData('g_atlasRule', JSON.stringify({ data: { dialog: { '0-99': 100 } } }));
  forgetImageSets(true);
  files.all.set('data/dialog/000000.plist', sheetText({ [getprefixname(dialogPictures.fallen, 6)]: '{0,0}' }));
  files.all.set('data/dialog/000000.png', 'picture');
  useLine(delay);
  fall();
  pass(delay / 1000 + 0.2);
  expect(findNpcWindow()?.npcBgPosObj?.obj.xid).toBe(dialogPictures.fallen);
});

test('the NPC dialog closes when the coachman takes the player to another place', () => {
  enter('ride');
  const { x, y } = townspeople.find(({ offers }) => offers.some(([, word]) => word === '@travel')) ?? own().grid;
  server.order({ place: { map: 'town', x, y: y + 1 } });
  pass(1);
  talk();
  pass(1);
  expect(isShown('NewNpcWin')).toBe(true);
  send(SendNpcCMD('@ride 枯骨洞口'));
  pass(1);
  expect([own().grid.y < 20, isShown('NewNpcWin')]).toEqual([true, false]);
});

test('the list of items to sell closes when the player is moved to another map', () => {
  enter('carried off');
  const { x, y } = townspeople.find(({ kind }) => kind === 'apothecary') ?? own().grid;
  server.order({ place: { map: 'town', x, y: y + 2 } });
  pass(1);
  talk();
  pass(1);
  send(SendNpcCMD('@sell'));
  pass(1);
  expect(isShown('ScreenWin')).toBe(true);
  server.order({ place: { map: 'cave' } });
  pass(1);
  expect(isShown('ScreenWin')).toBe(false);
});
