import { expect, test } from 'vitest';
import { monsters } from '../../../sandbox/data/cast';
import { serverPacket } from '../../../sandbox/server-packet';
import { spawnAreas } from '../../../sandbox/world/monsters.data';
import { Config } from '../../../src/defs/config';
import { DIR_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { Toggle } from '../../../src/engine/controls/toggle';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { Label } from '../../../src/engine/text/label';
import { GameMessage } from '../../../src/net/dispatcher';
import { encodePacket } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { sendAddGroupMember } from '../../../src/scene/net/requests';
import { readLine } from '../../../src/social/chat/pieces';
import * as people from '../../../src/social/friends/people';
import { RelationManager } from '../../../src/social/friends/relation-manager';
import { advanceTime, enterSandbox, getOwnActor, server } from '../play/travel';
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

const TEAM_PATH = `${SOCIAL_PATH}/Team`;
const NAME_FORM_PATH = `${SOCIAL_PATH}/tipNode/AddFriendTip`;
const memberNames = () => RelationManager.teamGropList.map(({ name }) => name);
const visibleButtons = () =>
  ['CreateTeam', 'LeaveTeam', 'InviteMember', 'CallTeammate'].filter((name) =>
    isShown(`${TEAM_PATH}/myTeam/lay_BtnContent/btn_${name}`),
  );
const createTeamWith = (name: string) => {
  pressButton(`${TEAM_PATH}/myTeam/lay_BtnContent/btn_CreateTeam`);
  enterText(`${NAME_FORM_PATH}/edit_FriendName`, name);
  pressButton(`${NAME_FORM_PATH}/btn_Confirm`);
};

test('a team is formed with an existing player and ends when this player is removed', () => {
  enterSandbox('team');
  const other = addVisitor();
  openTab(2);
  expect(visibleButtons()).toEqual(['CreateTeam']);
  createTeamWith('');
  expect(alertText()).toBe('请输入玩家昵称');
  acceptAlert();
  createTeamWith('无此人');
  expect(alertText()).toBe('组队失败！');
  acceptAlert();
  pressButton(`${TEAM_PATH}/myTeam/lay_BtnContent/btn_CreateTeam`);
  enterText(`${NAME_FORM_PATH}/edit_FriendName`, '焚云子');
  // The form stays while the player looks at the teams nearby.
  for (const tab of [1, 0]) pressButton(`${TEAM_PATH}/tog_Container/${tab}`);
  pressButton(`${NAME_FORM_PATH}/btn_Confirm`);
  expect([alertText(), memberNames(), visibleButtons()]).toEqual([
    '组队成功',
    ['战神', '焚云子'],
    ['LeaveTeam', 'InviteMember', 'CallTeammate'],
  ]);
  acceptAlert();
  expect(other.last(SM.GROUPMEMBERS).body.map(({ name, captain }) => [name, captain])).toEqual([
    ['战神', '1'],
    ['焚云子', '0'],
  ]);

  tapRow(`${TEAM_PATH}/myTeam/list`, 1);
  expect(isShown(`${SOCIAL_PATH}/tipNode/TeamOperationTip/lay_BtnContent/btn_ExitTeam`)).toBe(false);
  pressButton(`${SOCIAL_PATH}/tipNode/TeamOperationTip/lay_BtnContent/btn_KickOutTeam`);
  expect([memberNames(), visibleButtons()]).toEqual([[], ['CreateTeam']]);
  expect(other.all(SM.GROUPCANCEL)).toHaveLength(1);
});

test('the client forgets a team that ends while the team window is closed', () => {
  enterSandbox('ended');
  const other = addVisitor();
  other.ask(CM.CREATEGROUP, { text: '战神' });
  advanceTime(0.5);
  openTab(2);
  expect([memberNames(), visibleButtons(), Config.G_Team_Grop_List]).toEqual([
    ['焚云子', '战神'],
    ['LeaveTeam'],
    ['焚云子', '战神'],
  ]);
  findNode(SOCIAL_PATH).active = false;
  other.ask(CM.DELGROUPMEMBER, { text: '焚云子' });
  advanceTime(0.5);
  expect([memberNames(), Config.G_Team_Grop_List]).toEqual([[], []]);
});

test.each([
  ['a member has been removed', serverPacket('GROUPDELMEM_OK')],
  ['the team has no members', serverPacket('GROUPMEMBERS', { body: [] })],
])('after the server says that %s, the player can form a new team', (_case, news) => {
  enterSandbox('removed');
  addVisitor();
  openTab(2);
  createTeamWith('焚云子');
  acceptAlert();
  GameMessage.onMsgFromSvr(encodePacket(news));
  expect([Config.G_Team_Grop_List, visibleButtons()]).toEqual([[], ['CreateTeam']]);
});

test('a player who applies to a team joins it when the captain agrees', () => {
  enterSandbox('applicant');
  const [first, second] = [addVisitor(), addVisitor('清虚')];
  openTab(2);
  createTeamWith('焚云子');
  acceptAlert();
  second.ask(CM.GROUPLIST);
  expect(second.last(SM.GROUPLIST).body).toContainEqual({ name: '战神', members: '2', captain: '战神' });
  second.ask(CM.GROUPAPPLY, { text: '战神' });
  second.ask(CM.GROUPAPPLY, { text: '战神' });
  expect(second.last(SM.GROUPAPPLY_FAIL).record).toBe(-5);
  advanceTime(0.5);
  pressButton('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意清虚加入队伍');
  acceptAlert();
  expect(memberNames()).toEqual(['战神', '焚云子', '清虚']);
  expect(second.last(SM.GROUPAPPLY).body.name).toBe('战神');
  expect(first.last(SM.GROUPMEMBERS).body).toHaveLength(3);
  pressButton(`${TEAM_PATH}/myTeam/lay_BtnContent/btn_CallTeammate`);
  expect([first, second].map((one) => one.last(SM.GROUPMESSAGE).body)).toEqual(
    Array(2).fill(expect.stringContaining('战神:{pos|(')),
  );
});

test('a tap on the place in a call to the team leads there, but not from another map', () => {
  enterSandbox('call');
  addVisitor();
  openTab(2);
  createTeamWith('焚云子');
  acceptAlert();
  const { x, y } = getOwnActor().grid;
  pressButton(`${TEAM_PATH}/myTeam/lay_BtnContent/btn_CallTeammate`);
  const line = Config.all_chat_data.findLast(({ args }) => args?.info.includes('{pos|'));
  const follow = () => {
    const runs = line ? readLine(line, () => null).runs : [];
    runs.at(-1)?.tap?.(findNode(TEAM_PATH));
    advanceTime(4);
  };
  server.order({ place: { x: x + 3, y: y + 1 } });
  advanceTime(0.5);
  follow();
  expect(getOwnActor().grid).toMatchObject({ x, y });
  server.order({ place: { map: 'cave' } });
  advanceTime(1);
  follow();
  expect(alertText()).toBe('该玩家与你不在同一张地图!');
});

test('after the captain leaves a team, the next captain decides about open applications', () => {
  enterSandbox('heir');
  const [captain, , applicant] = [addVisitor(), addVisitor('清虚'), addVisitor('云鹤')];
  captain.ask(CM.CREATEGROUP, { text: '战神' });
  captain.ask(CM.ADDGROUPMEMBER, { text: '清虚' });
  applicant.ask(CM.GROUPAPPLY, { text: '焚云子' });
  captain.ask(CM.GROUPLEAVE);
  advanceTime(0.5);
  pressButton('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意云鹤加入队伍');
  acceptAlert();
  expect(memberNames()).toEqual(['战神', '清虚', '云鹤']);
});

test('an application to a team stays open when the captain removes a member', () => {
  enterSandbox('dismissal');
  const [, , applicant] = [addVisitor(), addVisitor('清虚'), addVisitor('云鹤')];
  openTab(2);
  createTeamWith('焚云子');
  acceptAlert();
  send(sendAddGroupMember('清虚'));
  applicant.ask(CM.GROUPAPPLY, { text: '战神' });
  advanceTime(0.5);
  tapRow(`${TEAM_PATH}/myTeam/list`, 1);
  pressButton(`${SOCIAL_PATH}/tipNode/TeamOperationTip/lay_BtnContent/btn_KickOutTeam`);
  expect(memberNames()).toEqual(['战神', '清虚']);
  pressButton('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意云鹤加入队伍');
});

test('the menu of a team member closes when this member is removed', () => {
  enterSandbox('menus');
  for (const name of ['焚云子', '清虚']) addVisitor(name);
  openTab(2);
  createTeamWith('焚云子');
  acceptAlert();
  send(sendAddGroupMember('清虚'));
  advanceTime(0.5);
  for (const row of [1, 2]) tapRow(`${TEAM_PATH}/myTeam/list`, row);
  pressButton(`${SOCIAL_PATH}/tipNode/TeamOperationTip/lay_BtnContent/btn_KickOutTeam`);
  expect([memberNames(), isShown(`${SOCIAL_PATH}/tipNode/TeamOperationTip`)]).toEqual([['战神', '焚云子'], false]);
});

test('a team ends without a notice when both members leave at the same moment', () => {
  enterSandbox('parting');
  const other = addVisitor();
  openTab(2);
  createTeamWith('焚云子');
  acceptAlert();
  server.delayMs = 1500;
  other.ask(CM.GROUPLEAVE);
  pressButton(`${TEAM_PATH}/myTeam/lay_BtnContent/btn_LeaveTeam`, 4);
  expect([memberNames(), visibleButtons(), isShown(`${WINDOWS_PATH}/alert`)]).toEqual([[], ['CreateTeam'], false]);
});

/** Presses the button in the row of a list that shows this name. */
function pressRowButton(list: string, name: string) {
  const row = findNode(list)
    .ensureComponent(VirtualList)
    .content.children.find((one) => one.findComponents(Label).some(({ text }) => text === name));
  row?.descendant('btn_ApplyJoin')?.ensureComponent(Button).onClick?.();
  advanceTime(0.5);
}

test('the player applies to the tapped team nearby, and invites the tapped players', () => {
  enterSandbox('nearby');
  const [mate] = [addVisitor('阿大'), addVisitor('阿二')];
  const [first, second] = ['焚云子', '清虚'].map((name) => {
    const captain = addVisitor(name);
    captain.ask(CM.CREATEGROUP, { text: addVisitor(`${name}之友`).player.role.name });
    return captain;
  });
  const friend = addVisitor('云鹤');
  RelationManager.f_friendList = [];
  friend.ask(CM.FRIENDS, { record: 1, text: '战神' });
  people.requestFriendship('云鹤');
  advanceTime(0.5);
  acceptAlert();
  openTab(2);
  pressButton(`${TEAM_PATH}/tog_Container/1`);
  pressRowButton(`${TEAM_PATH}/nearTeams/nearList`, '清虚');
  expect([first, second].map((one) => one?.all(SM.GROUPAPPLY).length)).toEqual([0, 1]);

  pressButton(`${TEAM_PATH}/tog_Container/0`);
  createTeamWith('阿大');
  acceptAlert();
  expect(findNode(`${TEAM_PATH}/myTeam/tog_AllowTeam`).ensureComponent(Toggle).isChecked).toBe(true);
  pressButton(`${TEAM_PATH}/myTeam/lay_BtnContent/btn_InviteMember`);
  expect(visibleTexts(`${WINDOWS_PATH}/TeamInviteList/list`)).not.toContain('战神');
  pressRowButton(`${WINDOWS_PATH}/TeamInviteList/list`, '阿二');
  pressButton(`${WINDOWS_PATH}/TeamInviteList/tog_Container/1`);
  pressRowButton(`${WINDOWS_PATH}/TeamInviteList/list`, '云鹤');
  expect(memberNames()).toEqual(['战神', '阿大', '阿二', '云鹤']);
  pressButton(`${TEAM_PATH}/myTeam/lay_BtnContent/btn_LeaveTeam`);
  expect(server.requestIds).toContain(CM.DELGROUPMEMBER);
  expect([memberNames(), mate.last(SM.GROUPMEMBERS).body.map(({ name }) => name)]).toEqual([
    [],
    ['阿大', '阿二', '云鹤'],
  ]);
});

test('the captain is asked about applicants in the order in which they applied', () => {
  enterSandbox('two');
  addVisitor();
  openTab(2);
  createTeamWith('焚云子');
  acceptAlert();
  findNode(SOCIAL_PATH).active = false;
  for (const name of ['清虚', '云鹤']) addVisitor(name).ask(CM.GROUPAPPLY, { text: '战神' });
  advanceTime(0.5);
  pressButton('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意清虚加入队伍');
  acceptAlert();
  pressButton('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意云鹤加入队伍');
  // The first one joins, and the second one is turned away.
  declineAlert();
  expect(memberNames()).toEqual(['战神', '焚云子', '清虚']);
});

test('after quick taps, the checkbox for team invitations shows the state on the server', () => {
  enterSandbox('mode');
  openTab(2);
  const box = `${TEAM_PATH}/myTeam/tog_AllowTeam`;
  const taken = () => [findNode(box).ensureComponent(Toggle).isChecked, server.role.parts?.social.takesInvitations];
  expect(taken()).toEqual([true, true]);
  server.delayMs = 400;
  pressButton(box, 0.1);
  pressButton(box, 0.1);
  advanceTime(1);
  expect(taken()).toEqual([false, false]);
  pressButton(box, 1);
  expect(taken()).toEqual([true, true]);
  expect(visibleTexts(TEAM_PATH)).toContain('允许组队');
});

test('a player who refuses invitations gets one notice per inviter until the panel is reopened', () => {
  enterSandbox('pushy');
  const [pushy, other] = [addVisitor(), addVisitor('清虚')];
  openTab(2);
  pressButton(`${TEAM_PATH}/myTeam/tog_AllowTeam`, 1);
  const told = (...inviters: Visitor[]) =>
    inviters.map((inviter) => {
      inviter.ask(CM.CREATEGROUP, { text: '战神' });
      advanceTime(0.5);
      const name = /\[(.*)\]/.exec(alertText() ?? '')?.[1];
      if (name) acceptAlert();
      return name;
    });
  expect(told(pushy, pushy, other, pushy)).toEqual(['焚云子', undefined, '清虚', undefined]);
  for (const _twice of [1, 2]) {
    createTeamWith('无此人');
    expect(alertText()).toBe('组队失败！');
    acceptAlert();
  }
  openTab(2);
  expect(told(pushy)).toEqual(['焚云子']);
});

test('team members nearby share the experience of a kill, and get more of it in total', () => {
  const deer = spawnAreas.find(({ kind }) => kind === 'deer');
  const learn = (hasTeam: boolean, isNear: boolean) => {
    const hunter = new Visitor(undefined, { name: '猎人', level: 40 });
    const other = new Visitor(hunter.world, { name: '同伴', level: 40 });
    if (hasTeam) hunter.ask(CM.CREATEGROUP, { text: '同伴' });
    hunter.world.carryOutOrders({ place: deer && { x: deer.x, y: deer.y } });
    const prey = hunter.all(SM.TURN).find((turn) => turn.body.name === monsters.deer.name);
    const { param: x = 0, tag: y = 0 } = prey ?? {};
    hunter.world.carryOutOrders({ place: { x: x - 1, y } });
    if (!isNear) hunter.world.carryOutOrders({ place: { account: '同伴', map: 'cave' } });
    for (let i = 0; i < 12 && !hunter.all(SM.DEATH).length; i++) hunter.ask(CM.HIT, { tag: DIR_Type.RIGHT });
    return [hunter, other].map((one) => one.all(SM.WINEXP)[0]?.record ?? 0);
  };
  const [alone = 0, nothing] = learn(false, true);
  expect([alone > 0, nothing]).toEqual([true, 0]);
  const [mine = 0, his = 0] = learn(true, true);
  expect([mine === his, mine < alone, mine + his > alone]).toEqual([true, true, true]);
  expect(learn(true, false)).toEqual([alone, 0]);
});
