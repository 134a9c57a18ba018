import { expect, test } from 'vitest';
import { CM, SM } from '../../../src/defs/ids';
import { FRIEND_REQUEST } from '../../../src/defs/records/friend';
import { Visitor } from './visitor';

const SPEECH = [SM.HEAR, SM.CRY, SM.GROUPMESSAGE, SM.GUILDMESSAGE, SM.WHISPER, SM.SYSMESSAGE] as const;

/** Texts that a player has received since the last call, without the chatter of the town. */
const heard = (who: Visitor) =>
  who.received
    .splice(0)
    .filter(({ ident }) => SPEECH.some((one) => one === ident))
    .map((message) => (message as { body: string }).body)
    .filter((text) => /甲|乙|线|私聊|行会|队伍。/.test(text) && !text.includes('，你好'));

test.each([
  ['without a prefix is received by a player nearby', '你好', ['甲:你好'], ['甲:你好']],
  ['to everybody is received by another player', '!卖药', ['(!)甲:卖药'], ['(!)甲:卖药']],
  ['to the team is refused if the player has no team', '!!来', ['你还没有加入队伍。'], []],
  ['to the guild is refused if the player has no guild', '!~在吗', ['你还没有加入行会。'], []],
  ['to one player is received by that player', '/乙 密谈 一下', [], ['甲=> 密谈 一下']],
  ['to an unknown player is refused', '/丙 在吗', ['对方不在线，听不到你的话。'], []],
  ['to one player is refused if the name is missing', '/在吗', ['私聊请先写对方的名字，空一格，再写要说的话。'], []],
  ['to the player himself is refused', '/甲 在吗', ['对方不在线，听不到你的话。'], []],
])('a chat message %s', (_case, text, own, other) => {
  const a = new Visitor(undefined, { name: '甲' });
  const b = new Visitor(a.world, { name: '乙' });
  heard(a);
  heard(b);
  a.ask(CM.SAY, { text });
  expect([heard(a), heard(b)]).toEqual([own, other]);
});

test('a linked item is sent before its chat message, and only if the speaker has it', () => {
  const a = new Visitor(undefined, { name: '甲' });
  const b = new Visitor(a.world, { name: '乙' });
  const { id = 0, name = '' } = a.player.role.parts?.items.bag[0] ?? {};
  b.received.length = 0;
  a.ask(CM.SAY, { text: `看<[${name}\\${id}]>` });
  a.ask(CM.SAY, { text: '看<[屠龙令\\5]>' });
  expect(b.received.map(({ ident }) => ident)).toEqual([SM.GETITEMINFO, SM.HEAR, SM.HEAR]);
});

test('a simulated player answers a private message', () => {
  const a = new Visitor(undefined, { name: '甲' });
  a.ask(CM.SAY, { text: '/云中鹤 你好' });
  a.world.advanceClock(2000);
  expect(a.last(SM.WHISPER).body).toMatch(/^云中鹤=> 你好/);
});

test('a simulated player sends a gift only once, even if befriended again', () => {
  const a = new Visitor();
  const name = '云中鹤';
  for (let times = 0; times < 3; times++) {
    a.ask(CM.FRIENDS, { record: FRIEND_REQUEST.add, text: name });
    a.world.advanceClock(6000);
    a.ask(CM.FRIENDS, { record: FRIEND_REQUEST.remove, text: name });
  }
  expect(a.all(SM.ADDNEWMAIL).filter(({ body }) => body.sSendName === name)).toHaveLength(1);
});

test('a player who has removed a friend can win him back', () => {
  const a = new Visitor(undefined, { name: '甲' });
  const b = new Visitor(a.world, { name: '乙' });
  const befriend = () => {
    a.ask(CM.FRIENDS, { record: FRIEND_REQUEST.add, text: '乙' });
    b.ask(CM.FRIENDS, { record: FRIEND_REQUEST.add, text: '甲' });
    return a.player.role.parts?.social.friends.map(({ name }) => name);
  };
  expect(befriend()).toEqual(['乙']);
  a.ask(CM.FRIENDS, { record: FRIEND_REQUEST.remove, text: '乙' });
  expect(befriend()).toEqual(['乙']);
});

test('the result of a team invitation is announced above all windows', () => {
  const a = new Visitor(undefined, { name: '甲' });
  const b = new Visitor(a.world, { name: '乙' });
  const c = new Visitor(a.world, { name: '丙' });
  a.ask(CM.CREATEGROUP, { text: '乙' });
  expect(b.last(SM.MOVEUPMESSAGE).body).toBe('甲和乙组成了队伍。');
  c.ask(CM.CREATEGROUP, { text: '乙' });
  expect(c.last(SM.MOVEUPMESSAGE).body).toBe('对方已经有队伍了。');
});

test('a player who is away for less than a minute keeps the team and open friend requests', () => {
  const a = new Visitor(undefined, { name: '甲' });
  const b = new Visitor(a.world, { name: '乙' });
  const c = new Visitor(a.world, { name: '丙' });
  a.ask(CM.CREATEGROUP, { text: '乙' });
  c.ask(CM.FRIENDS, { record: FRIEND_REQUEST.add, text: '乙' });
  const leaveFor = (ms: number) => {
    a.world.leave(b.player);
    a.world.advanceClock(ms);
    b.received.length = 0;
    a.world.enter(b.player);
    b.ask(CM.NOTICE_REPLY);
    const asking = b
      .all(SM.FRIENDS)
      .filter(({ record, body }) => record === FRIEND_REQUEST.add && JSON.stringify(body).includes('丙'));
    return [b.last(SM.GROUPMEMBERS).body.length, asking.length];
  };
  expect(leaveFor(40_000)).toEqual([2, 1]);
  a.world.advanceClock(5000);
  // When he is back, more than a minute has passed since he first left.
  expect(leaveFor(40_000)).toEqual([2, 1]);
  expect(leaveFor(60_100)).toEqual([0, 0]);
});

test('a simulated player who is already a friend sends no friend request', () => {
  const a = new Visitor(undefined, { name: '甲' });
  const asked = () => a.all(SM.FRIENDS).filter(({ record, tag }) => record === FRIEND_REQUEST.add && tag === 10).length;
  a.ask(CM.FRIENDS, { record: FRIEND_REQUEST.add, text: '小药仙' });
  a.world.advanceClock(31_000);
  expect(asked()).toBe(0);
  const b = new Visitor(a.world, { name: '乙' });
  b.world.advanceClock(31_000);
  expect(b.all(SM.FRIENDS).some(({ record, tag }) => record === FRIEND_REQUEST.add && tag === 10)).toBe(true);
});
