import { beforeAll, expect, test, vi } from 'vitest';
import { serverPacket } from '../../../sandbox/server-packet';
import * as character from '../../../src/character/index';
import { Config } from '../../../src/defs/config';
import { CM, SM } from '../../../src/defs/ids';
import { EventMgr } from '../../../src/engine/event-bus';
import * as guild from '../../../src/guild/index';
import { installFeatures } from '../../../src/install';
import { GameMessage } from '../../../src/net/dispatcher';
import { encodePacket } from '../../../src/net/message';
import { send, sendmessage } from '../../../src/net/send';
import { sendCreateGroup } from '../../../src/scene/net/requests';
import { getOfflineDate } from '../../../src/social/friends/offline-time';
import * as people from '../../../src/social/friends/people';
import { RelationManager } from '../../../src/social/friends/relation-manager';
import { onShowTip } from '../../../src/ui/alert';
import { ObjectRole } from '../../../src/world/actors/object-role';
import { advanceTime, enterSandbox, server } from '../play/travel';
import { stage } from '../stage';
import {
  acceptAlert,
  addVisitor,
  alertText,
  declineAlert,
  enterText,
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
beforeAll(() => installFeatures([character, guild]));

const namesOf = (list = RelationManager.f_friendList) => list.map(({ name }) => name);
const receiveMessage = (...fields: Parameters<typeof serverPacket<'FRIENDS' | 'CHANGEGUILDNAME'>>) =>
  GameMessage.onMsgFromSvr(encodePacket(serverPacket(...fields)));
const [ASK, REMOVE, ONLINE, BLOCK, UNBLOCK] = [1, 2, 3, 4, 5];

test('in the alternate set, the form for a name has another hint', () => {
  enterSandbox('friends');
  openTab(1);
  Config.isAlt = true;
  pressButton(`${SOCIAL_PATH}/Friend/btn_addFriend`);
  Config.isAlt = false;
  expect(visibleTexts(`${SOCIAL_PATH}/tipNode/AddFriendTip/edit_FriendName`)).toEqual(['请输入玩家名称']);
});

test('a friend request is sent and accepted, and the friend can be deleted again', () => {
  enterSandbox('friends');
  const other = addVisitor('焚$$子');
  openTab(1);
  pressButton(`${SOCIAL_PATH}/Friend/btn_addFriend`);
  expect(visibleTexts(`${SOCIAL_PATH}/tipNode/AddFriendTip/edit_FriendName`)).toEqual(['请输入好友昵称']);
  enterText(`${SOCIAL_PATH}/tipNode/AddFriendTip/edit_FriendName`, other.player.role.name);
  // The form stays while the player looks up the name among the players nearby.
  for (const tab of [1, 0]) pressButton(`${SOCIAL_PATH}/Friend/tog_Container/${tab}`);
  pressButton(`${SOCIAL_PATH}/tipNode/AddFriendTip/btn_Confirm`);
  expect(alertText()).toBe('好友申请已发送，请耐心等待！');
  acceptAlert();
  expect(other.last(SM.FRIENDS)).toMatchObject({ record: ASK, tag: 10, body: { name: '战神' } });

  other.ask(CM.FRIENDS, { record: ASK, text: '战神' });
  advanceTime(0.5);
  expect([namesOf(), alertText()]).toEqual([['焚$$子'], '焚$$子已加你为好友!']);
  acceptAlert();
  expect(visibleTexts(`${SOCIAL_PATH}/Friend/list`)).toEqual(['焚$$子', '40', '法师', '- -', '在线']);

  other.world.leave(other.player);
  advanceTime(0.5);
  expect(visibleTexts(`${SOCIAL_PATH}/Friend/list`).at(-1)).toBe('离线');
  // The first deletion is refused: a notice says so, and the next list brings the friend back.
  server.faults.refuseRequests([CM.FRIENDS], { times: 1 });
  for (const [tip, left] of [
    ['删除好友操作失败！', ['焚$$子']],
    [undefined, []],
  ] as const) {
    tapRow(`${SOCIAL_PATH}/Friend/list`);
    pressButton(`${SOCIAL_PATH}/tipNode/FriendInfoTip/lay_BtnContent/btn_DelFriend`);
    expect(alertText()).toBe('确定要删除焚$$子吗？');
    acceptAlert();
    expect([namesOf(), alertText()]).toEqual([[], tip]);
    if (tip) acceptAlert();
    openTab(1);
    expect(namesOf()).toEqual(left);
  }
});

test('the menu of a friend lets the player view, invite, block and unblock the friend', () => {
  enterSandbox('menus');
  const [, friend, mate] = ['清虚子', '清虚', '云鹤'].map((name) => addVisitor(name));
  const LIST = `${SOCIAL_PATH}/Friend/list`;
  const act = (button: string) => {
    tapRow(LIST);
    pressButton(`${SOCIAL_PATH}/tipNode/FriendInfoTip/lay_BtnContent/btn_${button}`);
  };
  const lists = () => [namesOf(), namesOf(RelationManager.f_blackList)];
  receiveMessage('FRIENDS', { record: ASK, tag: 10, body: { name: '云鹤' } });
  friend?.ask(CM.FRIENDS, { record: ASK, text: '战神' });
  advanceTime(0.5);
  // Whoever is befriended needs no answer to his application, but the others still wait for theirs.
  people.requestFriendship('清虚');
  advanceTime(0.5);
  acceptAlert();
  expect(RelationManager.f_friendRequestList).toEqual(['云鹤']);
  openTab(1);
  act('CheckPlayer');
  expect(visibleTexts(`${WINDOWS_PATH}/LookHum`)).toContain('清虚');

  expect(isShown(`${SOCIAL_PATH}/tipNode/FriendInfoTip/lay_BtnContent/btn_InviteGroup`)).toBe(false);
  send(sendCreateGroup('云鹤'));
  advanceTime(0.5);
  act('InviteGroup');
  expect(mate?.last(SM.GROUPMEMBERS).body.map(({ name }) => name)).toEqual(['战神', '云鹤', '清虚']);

  // The server refuses each wish once.
  for (const [tab, button, after] of [
    [0, 'BeBad', [[], ['清虚']]],
    [2, 'CancelBeBad', [[], []]],
  ] as const) {
    pressButton(`${SOCIAL_PATH}/Friend/tog_Container/${tab}`);
    const before = lists();
    server.faults.refuseRequests([CM.FRIENDS], { times: 1 });
    for (const outcome of [before, after]) {
      act(button);
      acceptAlert();
      expect(lists()).toEqual(outcome);
    }
  }
});

test.each([
  ['the leader can', '青云阁/掌门人', true],
  ['a member cannot', '青云阁/成员', false],
])('only a guild leader can invite friends to the guild: %s', (name, guild, isOffered) => {
  enterSandbox(name);
  const other = addVisitor();
  RelationManager.f_friendList = [];
  receiveMessage('FRIENDS', { body: { list: [{ name: other.player.role.name, online: 1 }] } });
  receiveMessage('CHANGEGUILDNAME', { body: guild });
  openTab(1);
  tapRow(`${SOCIAL_PATH}/Friend/list`);
  expect(isShown(`${SOCIAL_PATH}/tipNode/FriendInfoTip/lay_BtnContent/btn_InviteMem`)).toBe(isOffered);
});

test('a guild leader invites a team member to the guild', () => {
  enterSandbox('recruit');
  receiveMessage('CHANGEGUILDNAME', { body: '青云阁/掌门人' });
  send(sendCreateGroup(addVisitor().player.role.name));
  openTab(2);
  tapRow(`${SOCIAL_PATH}/Team/myTeam/list`, 1);
  const hears = vi.spyOn(server.world, 'answer');
  pressButton(`${SOCIAL_PATH}/tipNode/TeamOperationTip/lay_BtnContent/btn_InviteMem`);
  const request = hears.mock.lastCall?.[1];
  expect([request?.ident, request?.record, request?.decodeText()]).toEqual([CM.GUILDOPERATE, 10, '焚云子']);
});

test('a friend request stays open if another notice covers its question or the answer cannot be sent', () => {
  enterSandbox('covered');
  for (const name of ['阿大', '阿二']) receiveMessage('FRIENDS', { record: ASK, tag: 10, body: { name } });
  EventMgr.raiseEvent('FRIEND_APPLY');
  advanceTime(0.1);
  expect(alertText()).toBe('阿大申请加你为好友，你是否同意？');
  onShowTip('别的事');
  advanceTime(0.1);
  acceptAlert();
  expect([RelationManager.f_friendRequestList, isShown('Canvas/UIMain/hint_bg/img_friend_hint')]).toEqual([
    ['阿大', '阿二'],
    true,
  ]);
  // An answer that can't be sent is asked for again.
  const gate = sendmessage.clsocket;
  sendmessage.clsocket = null;
  EventMgr.raiseEvent('FRIEND_APPLY');
  advanceTime(0.1);
  acceptAlert();
  sendmessage.clsocket = gate;
  EventMgr.raiseEvent('FRIEND_APPLY');
  advanceTime(0.1);
  expect(alertText()).toBe('阿大申请加你为好友，你是否同意？');
  declineAlert();
  expect(alertText()).toBe('阿二申请加你为好友，你是否同意？');
});

test('a character does not see the friends of the previously played character', () => {
  enterSandbox('first');
  const enterAs = (name: string) => {
    Config.resetConfig();
    Config.g_playerName = name;
    RelationManager.onEnterWorld();
    return [namesOf(), Config.G_Friend_HMD_List, RelationManager.f_friendRequestList];
  };
  enterAs('战神');
  receiveMessage('FRIENDS', { body: { list: [{ name: '阿大', online: 1 }] } });
  receiveMessage('FRIENDS', { param: 1, body: { list: [{ name: '坏人' }] } });
  receiveMessage('FRIENDS', { record: ASK, tag: 10, body: { name: '阿二' } });
  expect(enterAs('战神')).toEqual([['阿大'], ['坏人'], ['阿二']]);
  expect(enterAs('别人')).toEqual([[], [], []]);
});

test.each([
  [
    'names that are listed already are not added twice',
    { body: { list: [{ name: '阿大' }, { name: '阿三' }] } },
    ['阿大', '阿二', '阿三'],
    [],
  ],
  [
    'only the full name of the player is left out, not a part of it',
    { body: { list: [{ name: '战神' }, { name: '神' }] } },
    ['阿大', '阿二', '神'],
    [],
  ],
  [
    'a new friend is added even if the name is listed already',
    { body: { added: { name: '阿大' } } },
    ['阿大', '阿二', '阿大'],
    [],
  ],
  [
    'listed names end at a zero byte',
    { body: { list: [{ name: '阿大\0' }, { name: '阿三\0大' }] } },
    ['阿大', '阿二', '阿三'],
    [],
  ],
  [
    'the name of a new friend ends at a zero byte',
    { body: { added: { name: '阿三\0大', job: 1 } } },
    ['阿大', '阿二', '阿三'],
    [],
  ],
  [
    'the name of a blocked friend ends at a zero byte',
    { record: BLOCK, tag: 1, body: { name: '阿大\0,|大' } },
    ['阿二'],
    ['阿大'],
  ],
  [
    'a friend disappears even if the server refuses the deletion',
    { record: REMOVE, tag: 0, body: { name: '阿大' } },
    ['阿二'],
    [],
  ],
  [
    'a stranger who comes online is not added',
    { record: ONLINE, tag: 1, body: { name: '路人' } },
    ['阿大', '阿二'],
    [],
  ],
  ['a blocked friend moves to the black list', { record: BLOCK, tag: 1, body: { name: '阿大' } }, ['阿二'], ['阿大']],
  [
    'a blocked stranger is not added to the black list',
    { record: BLOCK, tag: 1, body: { name: '路人' } },
    ['阿大', '阿二'],
    [],
  ],
  [
    'an unblocked stranger does not become a friend',
    { record: UNBLOCK, tag: 1, body: { name: '路人' } },
    ['阿大', '阿二'],
    [],
  ],
] as const)('friend list: %s', (_case, answer, friends, blocked) => {
  ObjectRole.own = { labels: { text: '行会\n战神' } } as ObjectRole;
  RelationManager.f_friendList = RelationManager.f_blackList = [];
  receiveMessage('FRIENDS', { body: { list: [{ name: '阿大' }, { name: '阿二' }] } });
  receiveMessage('FRIENDS', answer);
  expect([namesOf(), namesOf(RelationManager.f_blackList), Config.G_Friend_HMD_List]).toEqual([
    friends,
    blocked,
    blocked,
  ]);
});

test.each([
  ['2026-05-10 12:10:00', '2026-05-10 14:40:00', '离线2小时'],
  ['2026-05-10 11:40:00', '2026-05-10 14:10:00', '离线3小时'],
  ['2025-12-31 23:50:00', '2026-01-01 00:10:00', '离线1年'],
  ['2026-05-10 14:10:00', '2026-05-10 14:10:59', '在线'],
  ['no date', '2026-05-10 14:10:00', '在线'],
  ['', '2026-05-10 14:10:00', '- -'],
])('a friend who left at "%s" is shown at %s as "%s"', (gone, now, text) => {
  stage.clock.advance(new Date(now).getTime() - stage.clock.now());
  expect(getOfflineDate(gone, false)).toBe(text);
});
