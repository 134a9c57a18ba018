import { beforeAll, beforeEach, expect, test } from 'vitest';
import { Config } from '../../../src/defs/config';
import { HEROSUMMON_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { mayAct } from '../../../src/defs/may-act';
import type { WindowName } from '../../../src/defs/windows';
import { input } from '../../../src/engine/controls/input';
import { appEvents } from '../../../src/engine/device/app-events';
import { EventMgr } from '../../../src/engine/event-bus';
import { director } from '../../../src/engine/tree/director';
import { activeVariants } from '../../../src/engine/tree/layout';
import { install } from '../../../src/features';
import { delBagItemByName } from '../../../src/items/lists/bag';
import { GameMessage } from '../../../src/net/dispatcher';
import { encodePacket, packet } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { FakeSocket } from '../net/fake-socket';
import { advanceTime, getOwnActor, server, useSandboxGame, enterSandbox as visit } from '../play/travel';
import { stage } from '../stage';

useSandboxGame();
beforeAll(() => install());

function enterWorld(account: string, name: string) {
  const place = { g_server_area: { serverAddr: 'gate', port: 7000 }, GAME_IP: 'gate' };
  Object.assign(Config, { ...place, g_relogname: account, isAlt: false });
  activeVariants.clear();
  visit(name);
}

// ---- the ways out

const receiveMessage = (ident: number, fields = {}) => GameMessage.onMsgFromSvr(encodePacket(packet(ident, fields)));
const answerRequest = (ident: number, fields = {}) => {
  FakeSocket.last.onmessage?.({ data: `#${encodePacket(packet(ident, fields))}!` });
  stage.run(0.1);
};
/** Closes the sockets that the client wants to close, then lets time pass. */
function passTime(seconds = 0.5) {
  for (const socket of FakeSocket.all) if (socket.readyState === 2) socket.simulateClose();
  stage.run(seconds);
}
function confirmAlert() {
  const node = director.find('Canvas/UIBox/alert/sure');
  node?.emit('touch-end', { target: node } as never);
  passTime();
}
function logInAgain() {
  passTime();
  FakeSocket.last.simulateOpen();
  answerRequest(SM.WEBH5VERSION);
}
function goToRoleSelect() {
  EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'exit_to_role' });
  logInAgain();
  answerRequest(SM.PASSOK_SELECTSERVER, { text: '一区/0' });
  answerRequest(SM.SELECTSERVER_OK, { text: '127.0.0.1/7100/CODE2' });
  passTime(5);
}
const closeForReason = (record: number) => () => {
  receiveMessage(SM.SERVERCLOSE, { record });
  stage.run(0.2);
  confirmAlert();
};
const waysOut = {
  'his own exit': goToRoleSelect,
  'role select and back': () => {
    goToRoleSelect();
    const roles = director.find('Canvas/pref_role/Role');
    expect(roles).not.toBeNull();
    roles?.descendant('submit_btn')?.emit('touch-end', {} as never);
    passTime();
  },
  'a second window of the account': closeForReason(1),
  'a close for reason 2': closeForReason(2),
  'a close for reason 3': closeForReason(3),
  'a new login that is refused': () => {
    receiveMessage(SM.SERVERCLOSE, { record: 4 });
    logInAgain();
    answerRequest(SM.PASSWD_FAIL, { record: -1 });
    confirmAlert();
  },
  'a gate that is lost': () => {
    receiveMessage(SM.SERVERCLOSE, { record: 4 });
    passTime();
    FakeSocket.last.simulateError();
    stage.run(0.2);
    confirmAlert();
  },
};

// ---- what the player leaves behind

const sendRequest = (ident: number, fields = {}) => {
  send(packet(ident, fields));
  advanceTime(0.5);
};
const situations = {
  dead: () => {
    server.order({ hurt: { power: 1e9 } });
    advanceTime(0.5);
    expect(Config.roledielock).toBe(true);
  },
  'at his stall': () => {
    sendRequest(CM.OPENMYBAITAN);
    const item = Config.g_BagItemsList.find((one) => one?.s.Name === '战斧');
    sendRequest(CM.ADDPAIMAIITEM, { record: item?.MakeIndex, param: 10, series: 256 });
    sendRequest(CM.STARTBAITAN, { raw: '剑' });
    expect(Config.player_stalls).toBe(true);
  },
};
function playOn() {
  server.order({ place: { map: 'town', x: 50, y: 40 }, give: { items: { 战斧: 1, 小红药: 3 }, gold: 5 } });
  advanceTime(0.5);
  sendRequest(CM.SAY, { text: '我的秘密' });
  sendRequest(CM.HEROLIST);
  sendRequest(CM.HERO_BATTLE_ONOFF, { text: JSON.stringify({ status: 1, aid: 1 }) });
  sendRequest(CM.ARMY_FIGHT_ONOFF_ALL, { text: JSON.stringify({ status: 1 }) });
  expect(Config.isSummon).toBe(HEROSUMMON_Type.ONSTAGE);
  for (const name of ['BagWin', 'HumWin', 'Mail', 'ShopWin', 'SetSkill', 'AuctionhouseWin'] as WindowName[])
    Config.MainScene?.open(name);
  advanceTime(0.5);
}

/** Fields of `Config` that aren't compared: the device and the program keep them, and the dates of mails differ. */
const IGNORED_FIELDS = new Set([
  'CurScene',
  'MainScene',
  'g_external',
  'quorlNative',
  'releaseChannel',
  'g_mailList',
  'g_relogname',
  'g_DrugItemsList',
]);
const configState = () =>
  Object.fromEntries(
    Object.entries(Config)
      .filter(([name, value]) => typeof value !== 'function' && !IGNORED_FIELDS.has(name))
      .map(([name, value]) => [
        name,
        JSON.stringify(value, (_key, one) => (one instanceof Map || one instanceof Set ? [...one] : one)),
      ]),
  );
const potions = () => Config.g_DrugItemsList.map((item) => item?.s.Name);
const windows = () => director.find('Canvas/UIBox')?.children.map(({ name }) => name);

let fresh: { known: unknown; windows: unknown };
beforeEach(() => {
  if (fresh) return;
  enterWorld('first', 'newcomer');
  fresh = { known: configState(), windows: windows() };
});

test.each(
  Object.entries(waysOut).flatMap(([way, go]) =>
    Object.entries(situations).map(([state, be]) => ({ way, go, state, be })),
  ),
)('a login keeps no data of the previous character ($state, left by $way)', ({ way, state, go, be }) => {
  enterWorld('owner', 'owner');
  playOn();
  be();
  Config.isAlt = true;
  activeVariants.add('alternate');
  const bar = potions();
  go();
  expect([director.sceneName, Config.isAlt]).toEqual(['LoginScene', Config.g_backToRole]);
  enterWorld(`${way} ${state}`, 'newcomer');
  expect({ known: configState(), windows: windows() }).toEqual(fresh);
  // The potion bar is stored on the device, so the next character has the same one.
  expect([potions(), bar.includes('小红药')]).toEqual([bar, true]);
  const { x } = getOwnActor().grid;
  input.down(1, 150, 200);
  input.move(1, 163, 200);
  advanceTime(2);
  input.up(1, 150, 200);
  expect(getOwnActor().grid.x).not.toBe(x);
});

// ---- a bad connection on the way to the role selection

const waitLong = () => stage.run(14);
test.each<[string, 'roles' | 'login', () => void]>([
  [
    'always answers late',
    'roles',
    () => {
      waitLong();
      FakeSocket.last.simulateOpen();
      for (const [ident, text] of [
        [SM.WEBH5VERSION, ''],
        [SM.PASSOK_SELECTSERVER, '一区/0'],
        [SM.SELECTSERVER_OK, '127.0.0.1/7100/CODE2'],
      ] as const) {
        waitLong();
        answerRequest(ident, { text });
      }
    },
  ],
  ['never opens', 'login', waitLong],
  ['refuses the connection', 'login', () => FakeSocket.last.simulateError()],
  ['opens but sends nothing', 'login', () => FakeSocket.last.simulateOpen()],
  [
    'is lost after its first message',
    'login',
    () => {
      FakeSocket.last.simulateOpen();
      answerRequest(SM.WEBH5VERSION);
      FakeSocket.last.simulateClose();
    },
  ],
  [
    'sends only an unexpected message',
    'login',
    () => {
      FakeSocket.last.simulateOpen();
      answerRequest(SM.RANDOMCODE);
    },
  ],
])('on the way back to role select, a login gate that %s leads to the %s', (_case, end, go) => {
  enterWorld('owner', 'leaver');
  // The server sends him there.
  receiveMessage(SM.SOFTCLOSE);
  passTime();
  go();
  passTime(5);
  if (end === 'login') stage.run(15);
  expect([director.sceneName, Config.g_backToRole]).toEqual(['LoginScene', end === 'roles']);
});

// ---- back in the same scene

test('an automatic login refused because the player is still logged in is repeated after a second', () => {
  enterWorld('owner', 'held');
  receiveMessage(SM.SERVERCLOSE, { record: 4 });
  logInAgain();
  const { sent } = FakeSocket.last;
  const before = sent.length;
  answerRequest(SM.PASSWD_FAIL, { record: -3 });
  expect(sent).toHaveLength(before);
  stage.run(1);
  expect(sent).toHaveLength(before + 1);
});

test('a player disconnected while the page is hidden is logged in again when the page is shown', () => {
  enterWorld('owner', 'away');
  const { length } = FakeSocket.all;
  appEvents.emit('hide');
  receiveMessage(SM.SERVERCLOSE, { record: 4 });
  passTime(3);
  expect(FakeSocket.all).toHaveLength(length);
  appEvents.emit('show');
  logInAgain();
  expect(FakeSocket.last.sent.at(-1)).toContain(encodePacket(packet(CM.IDPASSWORD, { tag: 1 })));
});

test('a dead player is still dead after a reconnection, and alive after a server restart', () => {
  enterWorld('owner', 'fallen');
  playOn();
  situations.dead();
  expect(Config.isSummon).toBe(HEROSUMMON_Type.NOSTAGE);
  const isFallen = () => [getOwnActor().is_die, Config.CurScene?.maplayer?.grey, mayAct('move')];
  server.cut();
  advanceTime(6);
  expect(isFallen()).toEqual([true, true, false]);
  server.restart();
  advanceTime(6);
  expect(isFallen()).toEqual([false, false, true]);
});

test('a potion stack in use when the connection is lost is back in the bag after reconnecting', () => {
  enterWorld('owner', 'thirsty');
  server.order({ give: { items: { 小红药: 3 } } });
  advanceTime(0.5);
  const stack = Config.g_BagItemsList.find((item) => item?.s.Name === '小红药');
  const isThere = () => Config.g_BagItemsList.some((item) => item?.MakeIndex === stack?.MakeIndex);
  delBagItemByName('小红药');
  const isMeanwhile = isThere();
  server.cut();
  advanceTime(3);
  expect([stack === undefined, isMeanwhile, isThere()]).toEqual([false, false, true]);
});

test('windows that are open during a reconnection request their data again', () => {
  enterWorld('owner', 'watcher');
  const asked = () => new Set(server.requestIds.splice(0));
  for (const name of ['ShopWin', 'AuctionhouseWin', 'Mail', 'RankWin'] as WindowName[]) Config.MainScene?.open(name);
  for (const name of ['HeroTreasureWin', 'NewHero'] as const) {
    Config.MainScene?.toggle(name);
    advanceTime(1);
  }
  const hidden = Config.MainScene?.instanceOfMem('NewHero');
  if (hidden) hidden.active = false;
  const first = asked();
  server.cut();
  advanceTime(6);
  const again = asked();
  const lists = [CM.GETMAIL, CM.NEWRANKING, CM.HERO_TREASURE_FIND_LIST, CM.AUCTIONLIST];
  expect(lists.filter((ident) => !first.has(ident) || !again.has(ident))).toEqual([]);
  expect([Config.MainScene?.isOpen('HeroTreasureWin'), hidden?.active]).toEqual([true, false]);
});
