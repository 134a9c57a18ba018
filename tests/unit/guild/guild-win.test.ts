import { expect, test } from 'vitest';
import { serverPacket as says } from '../../../sandbox/server-packet';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { msToServerDate } from '../../../src/defs/wire/server-date';
import { Button } from '../../../src/engine/controls/button';
import { EditBox } from '../../../src/engine/controls/edit-box';
import { Toggle, ToggleGroup } from '../../../src/engine/controls/toggle';
import { storage } from '../../../src/engine/device/storage';
import { EventMgr } from '../../../src/engine/event-bus';
import { Label } from '../../../src/engine/text/label';
import type { Node } from '../../../src/engine/tree/node';
import { refreshTab } from '../../../src/guild/net/refresh';
import { GUILD_TAB, TITLE_CHANGE } from '../../../src/guild/net/requests';
import { connection, deliver, recordEvents, sentRequests } from '../items/belongings';
import { stage } from '../stage';
import { enterGuildWorld, findNode, isOpen, loggedLines, readNotice, useGuild } from './guild-world';

useGuild();

const MEMBER_LIST = 'GuildWin/memberView/list';
const openTab = (tab: number) => {
  findNode('GuildWin/tabBarButton').ensureComponent(ToggleGroup).selectedIndex = tab;
};
const enterText = (path: string, text: string) => {
  findNode(path).ensureComponent(EditBox).text = text;
};

test('a second press while the guild list loads does not cancel it, and the next press closes it', () => {
  const { settle } = enterGuildWorld();
  const press = () => Config.MainScene?.toggle('GuildWin');
  press();
  press();
  settle();
  expect(isOpen('GuildWorldWin')).toBe(true);
  press();
  settle();
  expect(isOpen('GuildWorldWin')).toBe(false);
});

test('a player founds, manages and leaves a guild, even if requests are refused at first', () => {
  const { ask, press, pick, rows, settle, visitor, faults } = enterGuildWorld();
  const refuseNext = (ident: number, reason?: number) =>
    faults.refuseRequests([ident], { times: 1, ...(reason && { reason }) });
  const gold = () => Config.g_GameCionNum.value;
  const create = () => {
    press('GuildWorldWin/createBtn');
    enterText('createNode/guildNameEdit', '青云阁');
    press('createNode/CreatGuildBtn');
    return readNotice();
  };

  /** Presses a button in vain while the connection is lost, and then again. */
  const whenConnected = (path: string) => {
    connection.isOpen = false;
    press(path);
    connection.isOpen = true;
    press(path);
  };

  ask(CM.OPENNEWGUILDDLG);
  expect([isOpen('GuildWorldWin'), isOpen('GuildWin')]).toEqual([true, false]);
  const before = gold();
  refuseNext(CM.GUILNEWCREATE, -2);
  expect([create(), gold()]).toEqual(['缺少创建费用', before]);
  expect([create(), gold(), isOpen('GuildWin')]).toEqual(['行会建立成功', before - 10_000, true]);
  expect(isOpen('GuildWorldWin')).toBe(false);
  press('summary/guildListBtn');
  settle();
  expect(rows('GuildWorldWin/list')).toEqual([['青云阁', '青云', '1/100', '40级以上']]);

  const guest = visitor('焚云子');
  guest.ask(CM.NEWGUILD, { series: 1, text: '青云阁' });
  openTab(2);
  settle();
  expect(rows('GuildWin/applyView/list').map(([name, job, level]) => [name, job, level])).toEqual([
    ['焚云子', '法师', '50'],
  ]);
  refuseNext(CM.GUILDMANAGEADD);
  for (const outcome of ['你没有权利使用这个命令。', undefined]) {
    pick('GuildWin/applyView/list', 0);
    press('GuildWin/applyView/aggreBtn');
    expect(readNotice()).toBe(outcome);
  }
  expect([rows('GuildWin/applyView/list'), guest.last(SM.CHANGEGUILDNAME).body]).toEqual([[], '青云阁/成员']);

  openTab(1);
  settle();
  enterText('addTitleNode/addTitleName', '长老');
  enterText('addTitleNode/addTitleNum', '1');
  whenConnected('addTitleNode/define');
  pick(MEMBER_LIST, 1);
  press('memberInfoNode/setTitleBtn');
  press('setTitleNode/setTitleLabel');
  pick('GuildWin/ComBoBox/scroll', 2);
  press('setTitleNode/define');
  pick(MEMBER_LIST, 1);
  press('memberInfoNode/jointeamBtn');
  expect(guest.last(SM.GROUPMEMBERS).body.map(({ name }) => name)).toEqual(['青云', '焚云子']);
  press('quitGuildNode/define');
  expect(loggedLines).toEqual(['会长请在转让会长头衔之后再退出行会。']);
  expect(guest.last(SM.CHANGEGUILDNAME).body).toBe('青云阁/长老');

  pick(MEMBER_LIST, 1);
  refuseNext(CM.GUILDOPERATE, -6);
  press('setPresidentNode/define');
  expect([readNotice(), Config.G_Guald_Admin]).toEqual(['你不是正会长,转让失败', 1]);
  pick(MEMBER_LIST, 1);
  press('setPresidentNode/define');
  expect([Config.G_Guald_Admin, Config.G_Guald_Admin_Name]).toEqual([0, '焚云子']);
  expect(rows(MEMBER_LIST).map(([name, title]) => [name, title])).toEqual([
    ['焚云子', '掌门人'],
    ['青云', '成员'],
  ]);

  whenConnected('quitGuildNode/define');
  expect([isOpen('GuildWin'), Config.G_Guild_Name]).toEqual([false, '']);
});

test('the open guild list lets a player apply again after a refusal or a dismissal', () => {
  const { ask, press, rows, settle, rival } = enterGuildWorld();
  const leader = rival('焚云子', '听雨楼');
  const operation = () => rows('GuildWorldWin/list')[0]?.[4];
  ask(CM.OPENNEWGUILDDLG);
  settle();
  const apply = () => press('GuildWorldWin/list/applyButtonNode');

  apply();
  expect(operation()).toBe('申请中...');
  leader.ask(CM.GUILDMANAGEADD, { tag: 1, text: '青云;' });
  settle();
  expect([operation(), readNotice()]).toEqual(['申请', undefined]);

  apply();
  leader.ask(CM.GUILDMANAGEADD, { tag: 0, text: '青云;' });
  settle();
  expect(operation()).toBeUndefined();
  leader.ask(CM.GUILDOPERATE, { record: 9, text: '青云' });
  settle();
  expect(operation()).toBe('申请');
});

test('with the filter for online leaders, the player applies to the tapped guild', () => {
  const { ask, press, rows, settle, rival } = enterGuildWorld();
  const [away] = [rival('焚云子', '焚云子的行会'), rival('清风', '清风的行会')];
  away.world.leave(away.player);
  ask(CM.OPENNEWGUILDDLG);
  settle();
  findNode('GuildWorldWin/onlyOl').ensureComponent(Toggle).isChecked = true;
  // An application that could not be sent can be made again.
  for (const [isOpen, operation] of [
    [false, '申请'],
    [true, '申请中...'],
  ] as const) {
    connection.isOpen = isOpen;
    press('GuildWorldWin/list/applyButtonNode');
    expect(rows('GuildWorldWin/list').map((row) => [row[0], row[4]])).toEqual([['清风的行会', operation]]);
  }
  Config.MainScene?.closeWindow('GuildWorldWin');
  ask(CM.OPENNEWGUILDDLG);
  expect(Config.G_Guald_Last_Name).toBe('清风的行会');
});

test('a player who applied or was dismissed during a lost connection can apply to a guild again', () => {
  const { ask, cut, press, rows, settle, rival } = enterGuildWorld();
  const leader = rival('焚云子', '听雨楼');
  const operation = () => rows('GuildWorldWin/list')[0]?.[4];
  ask(CM.OPENNEWGUILDDLG);
  settle();
  findNode('GuildWorldWin/list/applyButtonNode').getComponent(Button)?.onClick?.();
  cut();
  settle();
  expect(operation()).toBe('申请');

  press('GuildWorldWin/list/applyButtonNode');
  leader.ask(CM.GUILDMANAGEADD, { tag: 0, text: '青云;' });
  settle();
  Config.MainScene?.closeWindow('GuildWorldWin');
  expect(isOpen('GuildWin')).toBe(true);
  leader.ask(CM.GUILDOPERATE, { record: 9, text: '青云' });
  cut();
  ask(CM.OPENNEWGUILDDLG);
  settle();
  expect([isOpen('GuildWin'), operation()]).toEqual([false, '申请']);
});

test('a guild hint that is tapped after the player has left the guild leads to the list of all guilds', () => {
  const { settle } = enterGuildWorld();
  EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui' });
  settle();
  expect([isOpen('GuildWin'), isOpen('GuildWorldWin')]).toEqual([false, true]);
});

test('the guild window shows whether another guild is an ally, is an enemy or asks for an alliance', () => {
  const { ask, settle, found, rows, press, pick, rival } = enterGuildWorld();
  found('青云阁');
  const other = rival('焚云子', '听雨楼');
  const LIST = 'GuildWin/relationView/list';
  // The tab stays open and shows what the other guild does.
  const relation = () => {
    settle();
    return rows(LIST).map(([number, name, , , state]) => [number, name, state]);
  };
  openTab(3);
  expect(relation()).toEqual([['2', '听雨楼', '中立']]);
  pick(LIST, 0);
  press('relationView/manageNode/followBtn');
  expect(relation()).toEqual([['2', '听雨楼', '关注']]);
  pick(LIST, 0);
  press('relationView/cancelfollowBtn');
  expect(relation()).toEqual([['2', '听雨楼', '中立']]);

  const box = findNode('relationView/allowAlliance').ensureComponent(Toggle);
  for (const [isAllowed, state] of [
    [false, '中立'],
    [true, '申请联盟'],
  ] as const) {
    box.isChecked = isAllowed;
    settle();
    other.ask(CM.GUILDOPERATE, { record: 2, text: '青云阁' });
    expect([box.isChecked, ...relation()]).toEqual([isAllowed, ['2', '听雨楼', state]]);
  }
  pick(LIST, 0);
  press('relationView/allianceNode/allianceCancel');
  expect(relation()).toEqual([['2', '听雨楼', '中立']]);
  other.ask(CM.GUILDOPERATE, { record: 2, text: '青云阁' });
  expect(relation()).toEqual([['2', '听雨楼', '申请联盟']]);
  pick(LIST, 0);
  expect(findNode('relationView/allianceNode').active).toBe(true);
  // No row lies under the dialog's buttons, so a second tap on a row neither agrees nor refuses.
  const edge = (node: Node, y: number) => node.toWorld({ x: 0, y }).y;
  const [list, yes] = [findNode(LIST), findNode('relationView/allianceNode/allianceDefine')];
  expect(edge(yes, yes.top)).toBeLessThan(edge(list, list.bottom));
  press('relationView/allianceNode/allianceDefine');
  expect(rows(LIST).map((row) => row.at(-1))).toEqual(['联盟']);

  ask(CM.GUILDOPERATE, { record: 3, text: '听雨楼' });
  expect(readNotice()).toBe('宣战失败,请确定听雨楼不是盟友');
  pick(LIST, 0);
  press('relationView/cancelallanceBtn');
  expect(readNotice()).toBe('解除结盟');
  pick(LIST, 0);
  press('relationView/manageNode/warBtn');
  expect(rows(LIST).map((row) => row.at(-1))).toEqual(['宣战']);
  other.ask(CM.OPENNEWGUILDDLG, { tag: 3 });
  expect(other.last(SM.OPENNEWGUILDDLG).body.text).toMatch(/^\/\/青云阁\|\d+\/$/);
});

test('a guild found by a search can be followed, and the next update shows all guilds again', () => {
  const { found, pick, press, rows, settle, shared, rival } = enterGuildWorld();
  found('青云阁');
  for (const name of ['焚云子', '清风']) rival(name, `${name}的行会`);
  const LIST = 'GuildWin/relationView/list';
  const names = () => rows(LIST).map(([, name]) => name);
  openTab(3);
  settle();
  pick(LIST, 0);
  press('relationView/searchBtn');
  press('relationView/searchNode/searchNameLabel');
  pick('GuildWin/ComBoBox/scroll', 2);
  press('relationView/searchNode/searchDefine');
  expect(names()).toEqual(['清风的行会']);
  press('relationView/manageBtn');
  expect(loggedLines).toEqual(['请选择行会进行操作']);
  pick(LIST, 0);
  press('relationView/manageNode/followBtn');
  expect([names(), shared.guilds[0]?.follows]).toEqual([['焚云子的行会', '清风的行会'], ['清风的行会']]);
});

test('the leader sees and can answer what a guild does that his own guild follows', () => {
  const { settle, found, rows, press, pick, rival } = enterGuildWorld();
  found('青云阁');
  const other = rival('焚云子', '听雨楼');
  const LIST = 'GuildWin/relationView/list';
  const [ASK, PART, WAR] = [2, 22, 3];
  const relationAfter = (record: number) => {
    other.ask(CM.GUILDOPERATE, { record, text: '青云阁' });
    settle();
    return rows(LIST)[0]?.at(-1);
  };
  openTab(3);
  settle();
  pick(LIST, 0);
  press('relationView/manageNode/followBtn');
  expect(relationAfter(ASK)).toBe('申请联盟');
  pick(LIST, 0);
  press('relationView/allianceNode/allianceDefine');
  expect(rows(LIST)[0]?.at(-1)).toBe('联盟');
  expect([relationAfter(PART), relationAfter(WAR)]).toEqual(['关注', '宣战']);
});

test('an open guild tab shows new decisions of others and closes a form that is out of date', () => {
  const { settle, visitor, found, rows, press, pick, rival } = enterGuildWorld();
  found('青云阁');
  const other = rival('焚云子', '听雨楼');
  const LIST = 'GuildWin/relationView/list';
  openTab(3);
  settle();
  pick(LIST, 0);
  press('relationView/manageNode/allianceBtn');
  const [ACCEPT, WAR, PART] = [221, 3, 22];
  const outcomes = [ACCEPT, PART, WAR].map((record) => {
    pick(LIST, 0);
    press('relationView/manageBtn');
    other.ask(CM.GUILDOPERATE, { record, text: '青云阁' });
    settle();
    return [rows(LIST)[0]?.at(-1), findNode('relationView/manageNode').active];
  });
  expect(outcomes).toEqual([
    ['联盟', false],
    ['中立', false],
    ['宣战', false],
  ]);

  openTab(2);
  settle();
  visitor('清风').ask(CM.NEWGUILD, { series: 1, text: '青云阁' });
  settle();
  expect(rows('GuildWin/applyView/list').map(([name]) => name)).toEqual(['清风']);
});

test('refusing one guild applicant keeps the others, and clearing the list refuses them all', () => {
  const { found, pick, press, rows, settle, shared, visitor } = enterGuildWorld();
  found('青云阁');
  for (const name of ['焚云子', '清风', '云鹤']) visitor(name).ask(CM.NEWGUILD, { series: 1, text: '青云阁' });
  openTab(2);
  settle();
  const LIST = 'GuildWin/applyView/list';
  const names = () => rows(LIST).map(([name]) => name);
  pick(LIST, 0);
  press('applyView/refuseBtn');
  // No row is chosen any more, so a second press decides about nobody.
  press('applyView/refuseBtn');
  press('applyView/aggreBtn');
  expect(names()).toEqual(['清风', '云鹤']);
  press('applyView/cleanListBtn');
  expect([names(), shared.guilds[0]?.titles.flatMap(({ members }) => members.map(({ name }) => name))]).toEqual([
    [],
    ['青云'],
  ]);
});

test('a player with just enough gold founds a guild with the settings of the form', () => {
  const { ask, exchange, pick, press, role, rows, settle, world } = enterGuildWorld();
  world.carryOutOrders({ give: { gold: 10_000 - (role.parts?.items.gold ?? 0) } });
  exchange();
  ask(CM.OPENNEWGUILDDLG);
  press('GuildWorldWin/createBtn');
  press('createNode/levelLimit');
  pick('GuildWorldWin/ComBoBox/scroll', 1);
  findNode('createNode/checkAutoAgree').ensureComponent(Toggle).isChecked = true;
  enterText('createNode/guildNameEdit', '青云阁');
  enterText('createNode/guildNotice', '第一;第二');
  // Without a connection the form stays as it is.
  connection.isOpen = false;
  press('createNode/CreatGuildBtn');
  connection.isOpen = true;
  findNode('createNode/CreatGuildBtn').getComponent(Button)?.onClick?.();
  expect(sentRequests.map((request) => request.decodeText())).toEqual(['青云阁\u0001第一；第二']);
  settle();
  expect([readNotice(), findNode('summary/guildNotic').getComponent(Label)?.text]).toEqual([
    '行会建立成功',
    '第一；第二',
  ]);
  press('summary/guildListBtn');
  settle();
  expect([rows('GuildWorldWin/list')[0]?.[3], Config.G_Guald_HangHui_World_List]).toEqual([
    '60级以上',
    ['青云阁,青云,1,100,0,60,1,1'],
  ]);
});

test('a guild notice keeps its full text when it is saved repeatedly', () => {
  const { press, found } = enterGuildWorld();
  found('青云阁', '第一;第二\n第三');
  for (let time = 0; time < 2; time++) {
    press('summary/noticeEditBtn');
    press('editeNode/CreatGuildBtn');
  }
  expect(findNode('summary/guildNotic').getComponent(Label)?.text).toBe('第一；第二\n第三');
});

test('a guild notice that did not reach the server stays in its form and can be sent again', () => {
  const { cut, found, press, settle } = enterGuildWorld();
  found('青云阁', '第一');
  press('summary/noticeEditBtn');
  enterText('editeNode/editeGuildNotice', '第二');
  findNode('editeNode/CreatGuildBtn').getComponent(Button)?.onClick?.();
  cut();
  settle();
  press('summary/noticeEditBtn');
  press('editeNode/CreatGuildBtn');
  expect(findNode('summary/guildNotic').getComponent(Label)?.text).toBe('第二');
});

test('a question about a guild member still means this member after the list was refreshed', () => {
  const { ask, found, pick, press, rows, settle, visitor } = enterGuildWorld();
  found('青云阁');
  visitor('焚云子').ask(CM.NEWGUILD, { series: 1, text: '青云阁' });
  ask(CM.GUILDMANAGEADD, { tag: 0, text: '焚云子;' });
  openTab(1);
  settle();
  pick(MEMBER_LIST, 1);
  refreshTab(GUILD_TAB.MEMBERS);
  settle();
  press('memberInfoNode/memberkickBtn');
  expect(findNode('memberKickNode/memberKickName').getComponent(Label)?.text).toBe('你确定将焚云子踢出行会？');
  press('memberKickNode/define');
  expect(rows(MEMBER_LIST).map(([name]) => name)).toEqual(['青云']);

  // The open list is renewed after a lost connection.
  visitor('清风').ask(CM.NEWGUILD, { series: 1, text: '青云阁' });
  ask(CM.GUILDMANAGEADD, { tag: 0, text: '清风;' });
  EventMgr.raiseEvent('CREATE_PLAYER', {} as never);
  settle();
  expect(rows(MEMBER_LIST).map(([name]) => name)).toEqual(['青云', '清风']);
});

test.each([
  ['the leader decides', false, undefined, ['0', '1']],
  ['the leader decides, whatever level was chosen', false, 2, ['0', '1']],
  ['everyone may join', true, undefined, ['1', '1']],
  ['players from a certain level may join', true, 2, ['1', '80']],
])('the rule for joining a guild is saved and shown again: %s', (_case, isOn, level, sent) => {
  const { found, press, pick, settle } = enterGuildWorld();
  storage.set('guild_join_guild_name', '别的行会');
  storage.set('guild_join_autoAgree', '1');
  found('青云阁');
  const box = () => findNode('editeNode/onlyOl').ensureComponent(Toggle);
  press('summary/noticeEditBtn');
  expect(box().isChecked).toBe(false);
  if (level !== undefined) {
    press('editeNode/levelLimit');
    pick('GuildWin/ComBoBox/scroll', level);
  }
  box().isChecked = isOn;
  findNode('editeNode/CreatGuildBtn').getComponent(Button)?.onClick?.();
  expect(sentRequests.map((request) => request.ident)).toEqual([
    CM.GUILDMANAGERECRUIT,
    CM.GUILDMANAGERECRUIT,
    CM.GUILDUPDATENOTICE,
  ]);
  expect(sentRequests.slice(0, 2).map((request) => request.decodeText())).toEqual(sent);
  settle();

  // The second time, the device has stored another guild's choice, so only the server knows this guild's.
  for (const guild of ['青云阁', '别的行会']) {
    storage.set('guild_join_guild_name', guild);
    Config.MainScene?.closeWindow('GuildWin');
    stage.run(0.1);
    EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui' });
    settle();
    press('summary/noticeEditBtn');
    const shown = findNode('editeNode/levelLimit/word').getComponent(Label)?.text;
    expect([box().isChecked, shown]).toEqual([isOn, sent[1] === '80' ? '80级以上' : '不限等级']);
  }
});

test('saving the guild notice keeps a minimum level that the form does not offer', () => {
  const { ask, press, settle } = enterGuildWorld();
  storage.set('guild_join_guild_name', '别的行会');
  ask(CM.GUILNEWCREATE, { record: 1, param: 50, text: '青云阁\u0001公告' });
  settle();
  for (let time = 0; time < 2; time++) {
    press('summary/noticeEditBtn');
    expect(findNode('editeNode/levelLimit/word').getComponent(Label)?.text).toBe('50级以上');
    press('editeNode/CreatGuildBtn');
  }
  press('summary/guildListBtn');
  expect(Config.G_Guald_HangHui_World_List.join()).toContain(',50,');
});

test('saving the guild notice keeps the minimum level if the leader decides about applicants', () => {
  const { ask, found, press } = enterGuildWorld();
  storage.set('guild_join_guild_name', '别的行会');
  found('青云阁');
  press('summary/noticeEditBtn');
  press('editeNode/CreatGuildBtn');
  ask(CM.OPENNEWGUILDDLG);
  expect(Config.G_Guald_HangHui_World_List.join()).toContain(',40,');
});

test('players of every level can apply again when the leader no longer accepts them automatically', () => {
  const { ask, press, settle } = enterGuildWorld();
  storage.set('guild_join_guild_name', '别的行会');
  ask(CM.GUILNEWCREATE, { record: 1, param: 80, text: '青云阁\u0001公告' });
  settle();
  press('summary/noticeEditBtn');
  findNode('editeNode/onlyOl').ensureComponent(Toggle).isChecked = false;
  press('editeNode/CreatGuildBtn');
  ask(CM.OPENNEWGUILDDLG);
  expect(Config.G_Guald_HangHui_World_List.join()).toContain(',1,0,');
});

test('the guild window opens only once, and closes when the player leaves the guild', () => {
  const { found } = enterGuildWorld();
  found('青云阁');
  const first = Config.MainScene?.instanceOfMem('GuildWin');
  const voice = recordEvents('VOICE_EVENT');
  EventMgr.raiseEvent('GAME_DLG_CMD', { id: 'show_hanghui' });
  expect(Config.MainScene?.instanceOfMem('GuildWin')).toBe(first);
  deliver(says('OPENNEWGUILDDLG', { param: 66, tag: 1, series: 99 }), says('SENDLEAVEGUILD'));
  expect([isOpen('GuildWin'), Config.G_Guild_Name]).toEqual([false, '']);
  expect(voice).toEqual([['VOICE_EVENT', 'onexitroom']]);
});

test('a late answer does not reopen a guild window that the player has closed', () => {
  const { exchange, settle, found, ask } = enterGuildWorld();
  found('青云阁');
  const press = () => Config.MainScene?.toggle('GuildWin');
  press();
  press();
  exchange();
  expect(isOpen('GuildWin')).toBe(true);
  press();
  settle();
  expect(isOpen('GuildWin')).toBe(false);
  // Here the server opens the window, without a press of the player.
  ask(CM.GUILDUPDATENOTICE, { text: '今晚集合' });
  expect(isOpen('GuildWin')).toBe(true);

  openTab(3);
  press();
  settle();
  expect(isOpen('GuildWin')).toBe(false);

  // After a reconnection, the open window sends its request again.
  press();
  settle();
  EventMgr.raiseEvent('CREATE_PLAYER', {} as never);
  press();
  settle();
  expect(isOpen('GuildWin')).toBe(false);
});

test('after a refused guild summary, the next one from the server opens the guild window', () => {
  const { exchange, settle, found, ask, faults } = enterGuildWorld();
  found('青云阁');
  Config.MainScene?.closeWindow('GuildWin');
  Config.MainScene?.toggle('GuildWin');
  exchange();
  // The open window sends its request once more, and the server refuses it.
  faults.refuseRequests([CM.OPENNEWGUILDDLG], { times: 1 });
  settle();
  expect(readNotice()).toBe('打开行会界面失败');
  Config.MainScene?.closeWindow('GuildWin');
  ask(CM.GUILDUPDATENOTICE, { text: '今晚集合' });
  settle();
  expect(isOpen('GuildWin')).toBe(true);
});

test('a new event appears at the top of the guild log', () => {
  const { found, rows } = enterGuildWorld();
  found('青云阁');
  const time = msToServerDate(Date.now() + 86_400_000);
  deliver(says('OPENNEWGUILDDLG', { tag: 1, series: 5, body: { events: [{ kind: 5, A: '焚云子', time }] } }));
  expect(rows('infoView/log/chatContentNode')).toEqual([
    [expect.stringContaining('成员「焚云子」退出行会')],
    [expect.stringContaining('会长「青云」创建了行会')],
  ]);
});

const dateDaysAgo = (days: number) => {
  const day = new Date(stage.clock.now() - days * 86_400_000);
  return `${day.getFullYear()}-${day.getMonth() + 1}-${day.getDate()} ${day.getHours()}:${day.getMinutes()}:00`;
};

test('guild members can be filtered by title, even if one title has no name', () => {
  const { found, rows, pick, press } = enterGuildWorld();
  found('青云阁');
  openTab(1);
  const away = (days: number) => `|0|2|0|9|${dateDaysAgo(days)}`;
  deliver(
    says('OPENNEWGUILDDLG', {
      tag: 1,
      series: 1,
      body: { text: `会长,1,1,甲|1|0|0|50|,,x;,9,0,乙${away(0.5)};长老,9,0,丙${away(3.5)},丁${away(-2)}` },
    }),
  );
  expect(rows('titleContentNode').flat()).toEqual(['所有成员', '会长', '长老']);
  expect(rows('memberView/list').map((row) => [row[0], row[4], row[5]])).toEqual([
    ['甲', '战士', '在线'],
    ['乙', '道士', '离线小于1天'],
    ['丙', '道士', '离线3天'],
    ['丁', '道士', '离线小于1天'],
  ]);
  // A title without a name has no button, and the buttons behind it still show their own members.
  pick('titleContentNode', 2);
  expect(rows('memberView/list').map(([name]) => name)).toEqual(['丙', '丁']);
  press('titleDelNode/define');
  expect([rows('memberView/list'), findNode('memberView/empty').getComponent(Label)?.text]).toEqual([
    [],
    '请选择一个封号',
  ]);
});

const receiveTitles = (...titles: string[]) =>
  deliver(
    says('OPENNEWGUILDDLG', { tag: 1, series: 1, body: { text: titles.map((title) => `${title},9,0`).join(';') } }),
  );

test('a form for a guild title changes the chosen title, even if the list has changed since', () => {
  const { found, pick, press } = enterGuildWorld();
  found('青云阁');
  openTab(1);
  const sent = (path: string) => {
    sentRequests.length = 0;
    findNode(path).getComponent(Button)?.onClick?.();
    return sentRequests
      .filter(({ ident }) => ident === CM.GUILDMANAGEEDIT)
      .map((one) => [one.param, one.tag, one.decodeText()]);
  };
  const open = (form: string) => {
    receiveTitles('会长', '成员', '护法', '长老');
    pick('titleContentNode', 3);
    press(form);
  };
  open('editTitleBtn');
  enterText('editTitleNode/editTitleNum', '5');
  press('editTitleNode/cancel');
  open('editTitleBtn');
  expect(findNode('editTitleNode/editTitleNum').ensureComponent(EditBox).text).toBe('');
  enterText('editTitleNode/editTitleName', '左护法');
  receiveTitles('会长', '成员', '长老', '护法');
  enterText('editTitleNode/editTitleNum', '2');
  expect(sent('editTitleNode/define')).toEqual([[TITLE_CHANGE.EDIT, 2, '护法;左护法']]);
  open('delTitleBtn');
  receiveTitles('会长', '成员', '长老', '护法');
  expect(sent('titleDelNode/define')).toEqual([[TITLE_CHANGE.DELETE, 0, '护法']]);

  // The chosen title itself has gone.
  pick('titleContentNode', 4);
  receiveTitles('会长', '成员', '长老');
  loggedLines.length = 0;
  for (const form of ['editTitle', 'delTitle']) press(`${form}Btn`);
  expect([loggedLines, findNode('editTitleNode').active, findNode('titleDelNode').active]).toEqual([
    ['请选择一个封号', '请选择一个封号'],
    false,
    false,
  ]);
});

test('the longest names in guild lists do not reach the next column', () => {
  const { settle, found, visitor, press } = enterGuildWorld();
  found('天下第一武林盟主大行');
  const guest = visitor('焚云紫霄真人子大罗金仙不老翁');
  guest.ask(CM.NEWGUILD, { series: 1, text: '天下第一武林盟主大行' });
  openTab(2);
  settle();
  press('summary/guildListBtn');
  settle();
  for (const path of ['GuildWin/applyView/list', 'GuildWorldWin/list']) {
    const cells = findNode(path)
      .findComponents(Label)
      .filter(({ node, text }) => text && node.anchorX === 0);
    expect(cells.length).toBeGreaterThan(3);
    for (const [index, { node }] of cells.entries()) {
      const next = cells[index + 1]?.node;
      if (next) expect(node.x + node.width).toBeLessThan(next.x);
    }
  }
});
