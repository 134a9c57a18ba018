import { expect, test } from 'vitest';
import { freshSharedData } from '../../../sandbox/shared-data';
import { createWorld } from '../../../sandbox/world/index';
import { CM, SM } from '../../../src/defs/ids';
import { GUILD_ACTION } from '../../../src/guild/net/requests';
import { Visitor } from '../sandbox/visitor';

/** A guild with a leader and a member, and a stranger who has applied. */
function foundGuild() {
  const shared = freshSharedData();
  const world = createWorld({ seed: 'rights', shared });
  const [leader, member, stranger] = ['甲', '乙', '丙'].map((name) => new Visitor(world, { name, level: 50 }));
  if (!leader || !member || !stranger) throw new Error('nobody came');
  world.carryOutOrders({ give: { account: '甲', gold: 20_000, items: { 聚义旗: 1 } } });
  leader.ask(CM.GUILNEWCREATE, { record: 1, param: 40, text: '青云阁\u0001公告' });
  member.ask(CM.NEWGUILD, { series: 1, text: '青云阁' });
  leader.ask(CM.GUILDMANAGERECRUIT, { record: 1, text: '0' });
  stranger.ask(CM.NEWGUILD, { series: 1, text: '青云阁' });
  return { shared, leader, member, stranger };
}

function disbandGuild(leader: Visitor) {
  const { id, x, y } = leader.findActor('[青溪镇]');
  leader.world.carryOutOrders({ place: { account: '甲', map: 'town', x, y: y + 2 } });
  for (const text of ['@disband', '@disband 当真']) leader.ask(CM.MERCHANTDLGSELECT, { record: id, text });
}

test.each<[string, keyof typeof CM, object]>([
  ['write the notice', 'GUILDUPDATENOTICE', { text: '我的行会' }],
  ['open the guild to all', 'GUILDMANAGERECRUIT', { record: 1, text: '1' }],
  ['add a title', 'GUILDMANAGEEDIT', { param: 0, tag: 3, text: '长老' }],
  ['accept an applicant', 'GUILDMANAGEADD', { tag: 0, text: '丙;' }],
  ['turn all applicants away', 'GUILDMANAGEADD', { tag: 2 }],
  ['kick the leader', 'GUILDOPERATE', { record: GUILD_ACTION.KICK, text: '甲' }],
  ['become the leader', 'GUILDOPERATE', { record: GUILD_ACTION.TRANSFER, text: '乙' }],
  ['take a title', 'GUILDOPERATE', { record: GUILD_ACTION.GIVE_TITLE, text: '掌门人/乙' }],
  ['declare a war', 'GUILDOPERATE', { record: GUILD_ACTION.WAR, text: '青云阁' }],
])('neither a member nor a stranger can %s', (_deed, ident, fields) => {
  const { shared, member, stranger } = foundGuild();
  const before = JSON.stringify(shared);
  for (const someone of [member, stranger]) someone.ask(CM[ident], fields);
  expect(JSON.stringify(shared)).toBe(before);
});

test.each<[string, 'GUILDOPERATE' | 'GUILDMANAGEEDIT', object, number]>([
  [
    'appoint a second leader',
    'GUILDOPERATE',
    { record: GUILD_ACTION.GIVE_TITLE, text: '掌门人/乙' },
    SM.GUILDRANKUPDATE_FAIL,
  ],
  [
    'give his own title a name without the word for leader',
    'GUILDMANAGEEDIT',
    { param: 1, tag: 1, text: '掌门人;帮主' },
    SM.GUILDRANKUPDATE_FAIL,
  ],
  [
    'use a separator in the name of a title',
    'GUILDMANAGEEDIT',
    { param: 1, tag: 99, text: '成员;护;法' },
    SM.GUILDRANKUPDATE_FAIL,
  ],
  ['leave without naming a successor', 'GUILDOPERATE', { record: GUILD_ACTION.QUIT }, SM.GUILDMAKEALLY_FAIL],
  ['kick himself', 'GUILDOPERATE', { record: GUILD_ACTION.KICK, text: '甲' }, SM.GUILDDELMEMBER_FAIL],
  ['add a player who does not face the leader', 'GUILDOPERATE', { record: 10, text: '丙' }, SM.GUILDADDMEMBER_FAIL],
])('the leader of a guild cannot %s', (_wish, request, fields, ident) => {
  const { shared, leader } = foundGuild();
  const before = JSON.stringify(shared);
  leader.ask(CM[request], fields);
  expect([leader.received.at(-1)?.ident, JSON.stringify(shared)]).toEqual([ident, before]);
});

test('a player who becomes guild leader, or logs in as one, is told of open applications', () => {
  const { leader, member } = foundGuild();
  const hints = () => [leader, member].map((one) => one.all(SM.OPENNEWGUILDDLG).filter(({ tag }) => tag === 3).length);
  expect(hints()).toEqual([1, 0]);
  leader.ask(CM.GUILDOPERATE, { record: GUILD_ACTION.TRANSFER, text: '乙' });
  expect(hints()).toEqual([1, 1]);
  for (const { world, player } of [leader, member]) world.leave(player);
  for (const one of [leader, member]) {
    one.world.enter(one.player);
    one.ask(CM.NOTICE_REPLY);
  }
  expect(hints()).toEqual([1, 2]);
});

test('members whose title is deleted stay in the guild, and a disbanded guild has no members', () => {
  const { shared, leader, member } = foundGuild();
  leader.ask(CM.GUILDMANAGEEDIT, { param: 0, tag: 3, text: '长老' });
  leader.ask(CM.GUILDOPERATE, { record: GUILD_ACTION.GIVE_TITLE, text: '长老/乙' });
  expect(member.last(SM.CHANGEGUILDNAME).body).toBe('青云阁/长老');
  leader.ask(CM.GUILDMANAGEEDIT, { param: 2, text: '长老' });
  expect(member.last(SM.CHANGEGUILDNAME).body).toBe('青云阁/成员');

  disbandGuild(leader);
  expect([shared.guilds, member.last(SM.CHANGEGUILDNAME).body]).toEqual([[], '']);
  expect(member.all(SM.SENDLEAVEGUILD)).toHaveLength(1);
});

test('a declaration of war cancels an alliance request, and the players concerned are told', () => {
  const { shared, leader, stranger, member } = foundGuild();
  leader.world.carryOutOrders({ give: { account: '丙', gold: 20_000, items: { 聚义旗: 1 } } });
  stranger.ask(CM.GUILNEWCREATE, { record: 1, param: 40, text: '听雨楼\u0001' });
  const [ours, theirs] = shared.guilds;
  const read = (one: Visitor) => one.last(SM.SYSMESSAGE).body;

  stranger.ask(CM.GUILDOPERATE, { record: GUILD_ACTION.ALLY, text: '青云阁' });
  expect([read(stranger), read(leader)]).toEqual([expect.stringContaining('青云阁'), '听雨楼请求与青云阁结盟。']);
  leader.ask(CM.GUILDOPERATE, { record: GUILD_ACTION.REFUSE_ALLIANCE, text: '听雨楼' });
  expect(read(stranger)).toBe('青云阁谢绝了听雨楼的结盟请求。');

  stranger.ask(CM.GUILDOPERATE, { record: GUILD_ACTION.ALLY, text: '青云阁' });
  stranger.ask(CM.GUILDOPERATE, { record: GUILD_ACTION.WAR, text: '青云阁' });
  expect(read(member)).toBe('听雨楼向青云阁宣战了！');
  leader.ask(CM.GUILDOPERATE, { record: GUILD_ACTION.ACCEPT_ALLIANCE, text: '听雨楼' });
  expect([ours?.suitors, ours?.allies, theirs?.allies]).toEqual([[], [], []]);

  leader.ask(CM.GUILDOPERATE, { record: GUILD_ACTION.KICK, text: '乙' });
  expect(read(member)).toBe('你已被请出青云阁。');
});

test('when a guild is disbanded, its enemies are told and are no longer at war', () => {
  const { shared, leader, stranger } = foundGuild();
  leader.world.carryOutOrders({ give: { account: '丙', gold: 20_000, items: { 聚义旗: 1 } } });
  stranger.ask(CM.GUILNEWCREATE, { record: 1, param: 40, text: '听雨楼\u0001' });
  stranger.ask(CM.GUILDOPERATE, { record: GUILD_ACTION.WAR, text: '青云阁' });
  stranger.received.length = 0;
  disbandGuild(leader);
  expect([shared.guilds[0]?.wars, stranger.last(SM.OPENNEWGUILDDLG).tag]).toEqual([[], 3]);
});

test('only the members of a guild receive its chat messages', () => {
  const { leader, member, stranger } = foundGuild();
  member.ask(CM.SAY, { text: '!~今晚攻城' });
  const heard = [leader, member, stranger].map((one) => one.all(SM.GUILDMESSAGE).map(({ body }) => body));
  expect(heard).toEqual([[expect.stringContaining('今晚攻城')], [expect.stringContaining('今晚攻城')], []]);
});
