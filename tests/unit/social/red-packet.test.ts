import { expect, test, vi } from 'vitest';
import type { Guild } from '../../../sandbox/guild/guild';
import { serverPacket } from '../../../sandbox/server-packet';
import { freshSharedData } from '../../../sandbox/shared-data';
import { createWorld } from '../../../sandbox/world/index';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { GameMessage } from '../../../src/net/dispatcher';
import { encodePacket, type Packet } from '../../../src/net/message';
import { sendmessage } from '../../../src/net/send';
import { advanceTime, enterSandbox, server } from '../play/travel';
import { Visitor } from '../sandbox/visitor';
import {
  acceptAlert,
  addVisitor,
  alertText,
  declineAlert,
  enterText,
  findNode,
  isShown,
  openTab,
  pressButton,
  SOCIAL_PATH,
  tapRow,
  useSocialWorld,
  visibleTexts,
  WINDOWS_PATH,
} from './social-world';

useSocialWorld();

const TAB_PATH = `${SOCIAL_PATH}/RedPacket`;
const FORM_PATH = `${WINDOWS_PATH}/GiveRedPacket`;
const DETAILS_PATH = `${WINDOWS_PATH}/RedPacketSend`;

const giveRedPacket = (amount: string, packets: string, greeting = '恭喜') => {
  Config.MainScene?.open('GiveRedPacket');
  advanceTime(0.1);
  enterText(`${FORM_PATH}/edit_gold`, amount);
  enterText(`${FORM_PATH}/edit_count`, packets);
  enterText(`${FORM_PATH}/edit_msg`, greeting);
  pressButton(`${FORM_PATH}/btn_sure`);
};
const receiveMessage = (news: Packet) => GameMessage.onMsgFromSvr(encodePacket(news));
const ownGold = () => server.role.parts?.items.gold ?? 0;

test('several players share all gold of a red packet, and a late player gets nothing', () => {
  enterSandbox('packet');
  const friends = ['焚云子', '清虚', '阿晚'].map((name) => addVisitor(name));
  const [first, second, late] = friends as [(typeof friends)[0], (typeof friends)[0], (typeof friends)[0]];
  const purses = () => friends.map(({ player }) => player.role.parts?.items.gold ?? 0);
  const before = [ownGold(), ...purses()];
  openTab(0);
  giveRedPacket('1000', '3', '新/年/好');
  expect(alertText()).toContain('3 个红包，共计：1000 个金币,发放范围：全服');
  acceptAlert();
  expect([ownGold(), isShown(FORM_PATH)]).toEqual([(before[0] ?? 0) - 1000, false]);
  const id = first.last(SM.REDPACK).record;
  expect(first.last(SM.REDPACK).body).toMatchObject({ sender: '战神', greeting: '新/年/好', packets: '3' });
  expect(visibleTexts(`${TAB_PATH}/rows/0`)).toEqual(
    expect.arrayContaining(['[全服]', '战神发了1000金币的红包', '新/年/好']),
  );

  for (const one of [first, first, second]) one.ask(CM.OPENREDPACK, { record: id });
  first.ask(CM.SENDREDPACKEDREPLY, { record: id, text: '焚云子 谢谢' });
  pressButton(`${TAB_PATH}/rows/0/btn_Open`);
  expect(isShown(`${WINDOWS_PATH}/RedPacketOpen`)).toBe(true);
  late.ask(CM.OPENREDPACK, { record: id });

  const after = [ownGold(), ...purses()];
  const won = after.map((sum, index) => sum - (before[index] ?? 0));
  expect([won.reduce((sum, one) => sum + one, 0), won[3], isShown(`${TAB_PATH}/rows/0/had`)]).toEqual([0, 0, true]);
  pressButton(`${WINDOWS_PATH}/RedPacketOpen/btn_details`);
  const lines = visibleTexts(`${DETAILS_PATH}/listRedMsg`);
  expect(lines.filter((line) => line === '最佳手气!')).toHaveLength(1);
  expect(lines).toEqual(expect.arrayContaining(['焚云子', '清虚', '战神', '留言：谢谢']));

  // The player can leave one message for his share.
  pressButton(`${DETAILS_PATH}/btn_sendMsg`);
  expect(alertText()).toBe('留言不能为空！');
  acceptAlert();
  enterText(`${DETAILS_PATH}/edit_msg`, '同乐');
  pressButton(`${DETAILS_PATH}/btn_sendMsg`);
  expect(visibleTexts(`${DETAILS_PATH}/listRedMsg`)).toContain('留言：同乐');
  expect(findNode(`${DETAILS_PATH}/edit_msg`).ensureComponent(EditBox).interactable).toBe(false);
});

test('the details of a red packet stay in front after the player leaves a message there', () => {
  enterSandbox('alone');
  openTab(0);
  giveRedPacket('1000', '3');
  acceptAlert();
  pressButton(`${TAB_PATH}/rows/0/btn_Open`);
  pressButton(`${WINDOWS_PATH}/RedPacketOpen/btn_details`);
  enterText(`${DETAILS_PATH}/edit_msg`, '同乐');
  pressButton(`${DETAILS_PATH}/btn_sendMsg`);
  expect(visibleTexts(`${DETAILS_PATH}/listRedMsg`)).toContain('留言：同乐');
  expect(findNode(DETAILS_PATH).siblingIndex).toBeGreaterThan(findNode(`${WINDOWS_PATH}/RedPacketOpen`).siblingIndex);
});

test('the details of an earlier red packet do not cover the one that the player opens next', () => {
  enterSandbox('next');
  openTab(0);
  for (const greeting of ['一', '二']) {
    giveRedPacket('1000', '3', greeting);
    acceptAlert();
  }
  pressButton(`${TAB_PATH}/rows/0/btn_Open`);
  pressButton(`${WINDOWS_PATH}/RedPacketOpen/btn_details`);
  pressButton(`${TAB_PATH}/rows/1/btn_Open`);
  expect([isShown(`${WINDOWS_PATH}/RedPacketOpen`), Config.MainScene?.isOpen('RedPacketSend')]).toEqual([true, false]);
});

test('the red packet form refuses greetings, amounts and numbers outside the limits', () => {
  enterSandbox('form');
  for (const [text, amount, packets, greeting] of [
    ['祝福语长度超过15个字！', '100', '1', '一二三四五六七八九十一二三四五六'],
    ['你没有足够的金币！', '99999999', '1', ''],
    ['金币数量最小：100最大：1000000', '99', '1', ''],
    ['金币数量最小：100最大：1000000', '100', '51', ''],
    ['金币数量最小：100最大：1000000', '100', '0', ''],
    ['金币数量最小：100最大：1000000', '', '1', ''],
    ['您确定要发放红包吗？', '100', '50', ''],
  ] as const) {
    giveRedPacket(amount, packets, greeting);
    expect([alertText(), isShown(FORM_PATH)]).toEqual([expect.stringContaining(text), true]);
    declineAlert();
  }
  expect(server.requestIds).not.toContain(CM.SENDREDPACKED);
});

test('a red packet of ingots reaches only the chosen friend and costs no gold', () => {
  enterSandbox('chosen');
  const friends = ['焚云子', '清虚', '阿晚'].map((name) => addVisitor(name));
  const list = friends.map(({ player }) => ({ name: player.role.name, online: 1 }));
  const choose = (field: string, choice: number) => {
    pressButton(`${FORM_PATH}/${field}`);
    tapRow(`${FORM_PATH}/ComBoBox/nodeState/scroll`, choice);
  };
  server.order({ give: { gold: 100, ingots: 50 } });
  advanceTime(0.5);
  const before = [ownGold(), server.role.parts?.items.ingots ?? 0] as const;
  Config.MainScene?.open('GiveRedPacket');
  advanceTime(0.1);
  choose('Btn_Area', 4);
  receiveMessage(serverPacket('FRIENDS', { body: { list: [{ name: '远行人' }] } }));
  pressButton(`${FORM_PATH}/btn_sure`);
  acceptAlert();
  expect(alertText()).toBe('未有好友在线，发送失败！');
  acceptAlert();
  receiveMessage(serverPacket('FRIENDS', { body: { list } }));
  choose('friends/Btn_FriendChoose', 2);
  choose('Btn_MoneyType', 1);
  // All that he has, and not a single one more.
  for (const amount of [before[1] + 1, before[1]]) {
    enterText(`${FORM_PATH}/edit_gold`, `${amount}`);
    pressButton(`${FORM_PATH}/btn_sure`);
    acceptAlert();
  }
  expect([ownGold(), server.role.parts?.items.ingots]).toEqual([before[0], 0]);
  expect(friends.map((friend) => friend.all(SM.REDPACK).length)).toEqual([0, 1, 0]);
});

test('on the second page, the tapped red packet opens even if a new one has just arrived', () => {
  enterSandbox('many');
  const giver = addVisitor();
  server.order({ give: { account: '焚云子', gold: 9000 } });
  const give = (amount: number) => {
    giver.ask(CM.SENDREDPACKED, { record: amount, param: 1, tag: 1, series: 3, text: `${amount}` });
    advanceTime(0.5);
  };
  for (let packet = 1; packet <= 7; packet++) give(100 * packet);
  openTab(0);
  pressButton(`${TAB_PATH}/Btn_Next`);
  give(800);
  const before = ownGold();
  pressButton(`${TAB_PATH}/rows/1/btn_Open`);
  expect([ownGold() - before, visibleTexts(`${WINDOWS_PATH}/RedPacketOpen/lab_gold`)]).toEqual([700, ['700金币']]);
  pressButton(`${WINDOWS_PATH}/RedPacketOpen/btn_details`);
  enterText(`${DETAILS_PATH}/edit_msg`, '多谢');
  pressButton(`${DETAILS_PATH}/btn_sendMsg`);
  expect([visibleTexts(`${DETAILS_PATH}/lab_msg`), visibleTexts(`${DETAILS_PATH}/listRedMsg`)]).toEqual([
    ['700'],
    expect.arrayContaining(['留言：多谢']),
  ]);
});

test('after fifty red packets, the next one can still be opened', () => {
  enterSandbox('flood');
  const giver = addVisitor();
  server.order({ give: { account: '焚云子', gold: 9000 } });
  for (let amount = 100; amount <= 150; amount++)
    giver.ask(CM.SENDREDPACKED, { record: amount, param: 1, tag: 1, series: 3, text: `${amount}` });
  advanceTime(0.5);
  openTab(0);
  for (let page = 1; page < 10; page++) pressButton(`${TAB_PATH}/Btn_Next`, 0.1);
  const before = ownGold();
  pressButton(`${TAB_PATH}/rows/4/btn_Open`);
  expect(ownGold() - before).toBe(150);
});

test('without a connection, the red packet form keeps its input and no packet counts as opened', () => {
  enterSandbox('down');
  addVisitor().ask(CM.SENDREDPACKED, { record: 200, param: 1, tag: 1, series: 3, text: '快来' });
  openTab(0);
  const gate = sendmessage.clsocket;
  sendmessage.clsocket = null;
  pressButton(`${TAB_PATH}/rows/0/btn_Open`);
  giveRedPacket('100', '2', '好运');
  acceptAlert();
  expect([isShown(FORM_PATH), findNode(`${FORM_PATH}/edit_msg`).ensureComponent(EditBox).text]).toEqual([true, '好运']);
  expect(Config.g_RedPack_List[0]?.bOpened).toBe(false);
  sendmessage.clsocket = gate;
  pressButton(`${FORM_PATH}/btn_sure`);
  acceptAlert();
  expect([isShown(FORM_PATH), Config.g_RedPack_List.length]).toEqual([false, 2]);
});

test('a player who opens an empty red packet gets a notice', () => {
  enterSandbox('late');
  const other = addVisitor();
  server.order({ give: { account: '焚云子', gold: 1000 } });
  other.ask(CM.SENDREDPACKED, { record: 500, param: 1, tag: 1, series: 3, text: '快来' });
  other.ask(CM.OPENREDPACK, { record: other.last(SM.REDPACK).record });
  advanceTime(0.5);
  pressButton('Canvas/UIMain/hint_bg/img_red_hint');
  pressButton(`${TAB_PATH}/rows/0/btn_Open`);
  expect([alertText(), isShown(`${WINDOWS_PATH}/RedPacketOpen`)]).toEqual(['手太慢，红包已派送完', false]);
});

test('gold left in a red packet returns to the giver after a day, even after a server restart', () => {
  vi.useFakeTimers({ toFake: ['Date'] });
  const DAY = 24 * 3_600_000;
  const shared = freshSharedData();
  const role = { name: '甲' };
  const first = new Visitor(createWorld({ seed: 'before', shared }), role);
  first.world.carryOutOrders({ give: { gold: 1000 } });
  const gold = first.last(SM.GOLDCHANGED).record;
  first.ask(CM.SENDREDPACKED, { record: 600, param: 1, tag: 2, series: 1, text: '留着' });
  vi.setSystemTime(Date.now() + DAY - 5000);
  const giver = new Visitor(createWorld({ seed: 'after', shared }), role);
  const { record } = giver.last(SM.REDPACK);
  giver.ask(CM.SENDREDPACKEDREPLY, { record, text: '甲 谢谢' });
  expect(giver.last(SM.SYSMESSAGE).body).toContain('抢到');
  vi.setSystemTime(Date.now() + 10_000);
  // From now on, nobody can take a share any more.
  giver.ask(CM.OPENREDPACK, { record });
  expect(giver.all(SM.OPENREDPAC)).toEqual([]);
  giver.world.advanceClock(10_000);
  expect([giver.last(SM.GOLDCHANGED).record, shared.redPackets]).toEqual([gold, []]);
  vi.useRealTimers();
});

test.each([
  ['the guild', 0, '', ['甲', '乙']],
  ['the team', 1, '', ['甲', '丙']],
  ['everyone', 3, '', ['甲', '乙', '丙', '丁']],
  ['named friends', 4, '丁\\|', ['甲', '丁']],
])('red packets and chat messages reach only the players they are meant for: %s', (_case, audience, names, heard) => {
  const shared = freshSharedData();
  const member = (name: string) => ({ name, job: 0, sex: 0, level: 1, seen: 0 });
  const titles = ['甲', '乙'].map((name) => ({ name: '', most: 1, members: [member(name)] }));
  shared.guilds.push({ name: '青云会', titles } as unknown as Guild);
  const world = createWorld({ seed: 'audience', shared });
  const people = ['甲', '乙', '丙', '丁'].map((name) => new Visitor(world, { name }));
  const [giver, , mate, last] = people;
  giver?.ask(CM.CREATEGROUP, { text: '丙' });
  giver?.ask(CM.SENDREDPACKED, { record: 100, param: 1, tag: 2, series: audience, text: `${names}好` });
  const reached = (ident: number) =>
    people
      .filter((one) => one.received.some((message) => message.ident === ident))
      .map(({ player }) => player.role.name);
  expect(reached(SM.REDPACK)).toEqual(heard);
  expect(giver?.last(SM.REDPACK).body.greeting).toBe('好');
  // Players outside this audience can't open the packet.
  const outsider = heard.includes('丁') ? undefined : last;
  outsider?.ask(CM.OPENREDPACK, { record: giver?.last(SM.REDPACK).record ?? 0 });
  expect(outsider?.all(SM.OPENREDPAC) ?? []).toEqual([]);
  mate?.ask(CM.SAY, { text: '!!集合' });
  giver?.ask(CM.SAY, { text: '!~集合' });
  expect([reached(SM.GROUPMESSAGE), reached(SM.GUILDMESSAGE)]).toEqual([
    ['甲', '丙'],
    ['甲', '乙'],
  ]);
});
