import { expect, test } from 'vitest';
import { monsters } from '../../../sandbox/data/cast';
import { tell } from '../../../sandbox/tell';
import { homes } from '../../../sandbox/world/monsters.data';
import { Config } from '../../../src/defs/config';
import { DIR_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Button } from '../../../src/engine/controls/button';
import { Toggle } from '../../../src/engine/controls/toggle';
import { VirtualList } from '../../../src/engine/controls/virtual-list';
import { Label } from '../../../src/engine/text/label';
import { GameMessage } from '../../../src/net/dispatcher';
import { messageText } from '../../../src/net/message';
import { send } from '../../../src/net/send';
import { sendAddGroupMember } from '../../../src/scene/net/requests';
import { readLine } from '../../../src/social/chat/pieces';
import * as people from '../../../src/social/friends/people';
import { RelationManager } from '../../../src/social/friends/relation-manager';
import { enter, own, pass, server } from '../play/travel';
import { Visitor } from '../sandbox/visitor';
import {
  accept,
  alertText,
  BOX,
  decline,
  isShown,
  nodeAt,
  openTab,
  press,
  SOCIAL,
  tapRow,
  textsAt,
  type,
  useCompany,
  visitor,
} from './company';

useCompany();

const TEAM = `${SOCIAL}/Team`;
const NAME = `${SOCIAL}/tipNode/AddFriendTip`;
const members = () => RelationManager.teamGropList.map(({ name }) => name);
const buttons = () =>
  ['CreateTeam', 'LeaveTeam', 'InviteMember', 'CallTeammate'].filter((name) =>
    isShown(`${TEAM}/myTeam/lay_BtnContent/btn_${name}`),
  );
const found = (name: string) => {
  press(`${TEAM}/myTeam/lay_BtnContent/btn_CreateTeam`);
  type(`${NAME}/edit_FriendName`, name);
  press(`${NAME}/btn_Confirm`);
};

test('a team is formed with an existing player and ends when this player is removed', () => {
  enter('team');
  const other = visitor();
  openTab(2);
  expect(buttons()).toEqual(['CreateTeam']);
  found('');
  expect(alertText()).toBe('请输入玩家昵称');
  accept();
  found('无此人');
  expect(alertText()).toBe('组队失败！');
  accept();
  found('焚云子');
  expect([alertText(), members(), buttons()]).toEqual([
    '组队成功',
    ['战神', '焚云子'],
    ['LeaveTeam', 'InviteMember', 'CallTeammate'],
  ]);
  accept();
  expect(other.last(SM.GROUPMEMBERS).body.map(({ name, captain }) => [name, captain])).toEqual([
    ['战神', '1'],
    ['焚云子', '0'],
  ]);

  tapRow(`${TEAM}/myTeam/list`, 1);
  expect(isShown(`${SOCIAL}/tipNode/TeamOperationTip/lay_BtnContent/btn_ExitTeam`)).toBe(false);
  press(`${SOCIAL}/tipNode/TeamOperationTip/lay_BtnContent/btn_KickOutTeam`);
  expect([members(), buttons()]).toEqual([[], ['CreateTeam']]);
  expect(other.all(SM.GROUPCANCEL)).toHaveLength(1);
});

test('the client forgets a team that ends while the team window is closed', () => {
  enter('ended');
  const other = visitor();
  other.ask(CM.CREATEGROUP, { text: '战神' });
  pass(0.5);
  openTab(2);
  expect([members(), buttons(), Config.G_Team_Grop_List]).toEqual([
    ['焚云子', '战神'],
    ['LeaveTeam'],
    ['焚云子', '战神'],
  ]);
  nodeAt(SOCIAL).active = false;
  other.ask(CM.DELGROUPMEMBER, { text: '焚云子' });
  pass(0.5);
  expect([members(), Config.G_Team_Grop_List]).toEqual([[], []]);
});

test.each([
  ['a member has been removed', tell('GROUPDELMEM_OK')],
  ['the team has no members', tell('GROUPMEMBERS', { body: [] })],
])('after the server says that %s, the player can form a new team', (_case, news) => {
  enter('removed');
  visitor();
  openTab(2);
  found('焚云子');
  accept();
  GameMessage.onMsgFromSvr(messageText(news));
  expect([Config.G_Team_Grop_List, buttons()]).toEqual([[], ['CreateTeam']]);
});

test('a player who applies to a team joins it when the captain agrees', () => {
  enter('applicant');
  const [first, second] = [visitor(), visitor('清虚')];
  openTab(2);
  found('焚云子');
  accept();
  second.ask(CM.GROUPLIST);
  expect(second.last(SM.GROUPLIST).body).toContainEqual({ name: '战神', members: '2', captain: '战神' });
  second.ask(CM.GROUPAPPLY, { text: '战神' });
  second.ask(CM.GROUPAPPLY, { text: '战神' });
  expect(second.last(SM.GROUPAPPLY_FAIL).record).toBe(-5);
  pass(0.5);
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意清虚加入队伍');
  accept();
  expect(members()).toEqual(['战神', '焚云子', '清虚']);
  expect(second.last(SM.GROUPAPPLY).body.name).toBe('战神');
  expect(first.last(SM.GROUPMEMBERS).body).toHaveLength(3);
  press(`${TEAM}/myTeam/lay_BtnContent/btn_CallTeammate`);
  expect([first, second].map((one) => one.last(SM.GROUPMESSAGE).body)).toEqual(
    Array(2).fill(expect.stringContaining('战神:{pos|(')),
  );
});

test('a tap on the place in a call to the team leads there, but not from another map', () => {
  enter('call');
  visitor();
  openTab(2);
  found('焚云子');
  accept();
  const { x, y } = own().grid;
  press(`${TEAM}/myTeam/lay_BtnContent/btn_CallTeammate`);
  const line = Config.all_chat_data.findLast(({ args }) => args?.info.includes('{pos|'));
  const follow = () => {
    const runs = line ? readLine(line, () => null).runs : [];
    runs.at(-1)?.tap?.(nodeAt(TEAM));
    pass(4);
  };
  server.order({ place: { x: x + 3, y: y + 1 } });
  pass(0.5);
  follow();
  expect(own().grid).toMatchObject({ x, y });
  server.order({ place: { map: 'cave' } });
  pass(1);
  follow();
  expect(alertText()).toBe('该玩家与你不在同一张地图!');
});

test('after the captain leaves a team, the next captain decides about open applications', () => {
  enter('heir');
  const [captain, , applicant] = [visitor(), visitor('清虚'), visitor('云鹤')];
  captain.ask(CM.CREATEGROUP, { text: '战神' });
  captain.ask(CM.ADDGROUPMEMBER, { text: '清虚' });
  applicant.ask(CM.GROUPAPPLY, { text: '焚云子' });
  captain.ask(CM.GROUPLEAVE);
  pass(0.5);
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意云鹤加入队伍');
  accept();
  expect(members()).toEqual(['战神', '清虚', '云鹤']);
});

test('an application to a team stays open when the captain removes a member', () => {
  enter('dismissal');
  const [, , applicant] = [visitor(), visitor('清虚'), visitor('云鹤')];
  openTab(2);
  found('焚云子');
  accept();
  send(sendAddGroupMember('清虚'));
  applicant.ask(CM.GROUPAPPLY, { text: '战神' });
  pass(0.5);
  tapRow(`${TEAM}/myTeam/list`, 1);
  press(`${SOCIAL}/tipNode/TeamOperationTip/lay_BtnContent/btn_KickOutTeam`);
  expect(members()).toEqual(['战神', '清虚']);
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意云鹤加入队伍');
});

test('the menu of a team member closes when this member is removed', () => {
  enter('menus');
  for (const name of ['焚云子', '清虚']) visitor(name);
  openTab(2);
  found('焚云子');
  accept();
  send(sendAddGroupMember('清虚'));
  pass(0.5);
  for (const row of [1, 2]) tapRow(`${TEAM}/myTeam/list`, row);
  press(`${SOCIAL}/tipNode/TeamOperationTip/lay_BtnContent/btn_KickOutTeam`);
  expect([members(), isShown(`${SOCIAL}/tipNode/TeamOperationTip`)]).toEqual([['战神', '焚云子'], false]);
});

test('a team ends without a notice when both members leave at the same moment', () => {
  enter('parting');
  const other = visitor();
  openTab(2);
  found('焚云子');
  accept();
  server.delay = 1500;
  other.ask(CM.GROUPLEAVE);
  press(`${TEAM}/myTeam/lay_BtnContent/btn_LeaveTeam`, 4);
  expect([members(), buttons(), isShown(`${BOX}/alert`)]).toEqual([[], ['CreateTeam'], false]);
});

/** Presses the button in the row of a list that shows this name. */
function pressIn(list: string, name: string) {
  const row = nodeAt(list)
    .need(VirtualList)
    .content.children.find((one) => one.all(Label).some(({ text }) => text === name));
  row?.descendant('btn_ApplyJoin')?.need(Button).clicked?.();
  pass(0.5);
}

test('the player applies to the tapped team nearby, and invites the tapped players', () => {
  enter('nearby');
  const [mate] = [visitor('阿大'), visitor('阿二')];
  const [first, second] = ['焚云子', '清虚'].map((name) => {
    const captain = visitor(name);
    captain.ask(CM.CREATEGROUP, { text: visitor(`${name}之友`).player.role.name });
    return captain;
  });
  const friend = visitor('云鹤');
  RelationManager.f_friendList = [];
  friend.ask(CM.FRIENDS, { record: 1, text: '战神' });
  people.befriend('云鹤');
  pass(0.5);
  accept();
  openTab(2);
  press(`${TEAM}/tog_Container/1`);
  pressIn(`${TEAM}/nearTeams/nearList`, '清虚');
  expect([first, second].map((one) => one?.all(SM.GROUPAPPLY).length)).toEqual([0, 1]);

  press(`${TEAM}/tog_Container/0`);
  found('阿大');
  accept();
  expect(nodeAt(`${TEAM}/myTeam/tog_AllowTeam`).need(Toggle).isChecked).toBe(true);
  press(`${TEAM}/myTeam/lay_BtnContent/btn_InviteMember`);
  expect(textsAt(`${BOX}/TeamInviteList/list`)).not.toContain('战神');
  pressIn(`${BOX}/TeamInviteList/list`, '阿二');
  press(`${BOX}/TeamInviteList/tog_Container/1`);
  pressIn(`${BOX}/TeamInviteList/list`, '云鹤');
  expect(members()).toEqual(['战神', '阿大', '阿二', '云鹤']);
  press(`${TEAM}/myTeam/lay_BtnContent/btn_LeaveTeam`);
  expect(server.asked.at(-1)).toBe(CM.DELGROUPMEMBER);
  expect([members(), mate.last(SM.GROUPMEMBERS).body.map(({ name }) => name)]).toEqual([[], ['阿大', '阿二', '云鹤']]);
});

test('the captain is asked about applicants in the order in which they applied', () => {
  enter('two');
  visitor();
  openTab(2);
  found('焚云子');
  accept();
  nodeAt(SOCIAL).active = false;
  for (const name of ['清虚', '云鹤']) visitor(name).ask(CM.GROUPAPPLY, { text: '战神' });
  pass(0.5);
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意清虚加入队伍');
  accept();
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意云鹤加入队伍');
  // The first one joins, and the second one is turned away.
  decline();
  expect(members()).toEqual(['战神', '焚云子', '清虚']);
});

test('after quick taps, the checkbox for team invitations shows the state on the server', () => {
  enter('mode');
  openTab(2);
  const box = `${TEAM}/myTeam/tog_AllowTeam`;
  const taken = () => [nodeAt(box).need(Toggle).isChecked, server.role.parts?.social.takesInvitations];
  expect(taken()).toEqual([true, true]);
  server.delay = 400;
  press(box, 0.1);
  press(box, 0.1);
  pass(1);
  expect(taken()).toEqual([false, false]);
  press(box, 1);
  expect(taken()).toEqual([true, true]);
  expect(textsAt(TEAM)).toContain('允许组队');
});

test('a player who refuses invitations gets one notice per inviter until the panel is reopened', () => {
  enter('pushy');
  const [pushy, other] = [visitor(), visitor('清虚')];
  openTab(2);
  press(`${TEAM}/myTeam/tog_AllowTeam`, 1);
  const told = (...inviters: Visitor[]) =>
    inviters.map((inviter) => {
      inviter.ask(CM.CREATEGROUP, { text: '战神' });
      pass(0.5);
      const name = /\[(.*)\]/.exec(alertText() ?? '')?.[1];
      if (name) accept();
      return name;
    });
  expect(told(pushy, pushy, other, pushy)).toEqual(['焚云子', undefined, '清虚', undefined]);
  for (const _twice of [1, 2]) {
    found('无此人');
    expect(alertText()).toBe('组队失败！');
    accept();
  }
  openTab(2);
  expect(told(pushy)).toEqual(['焚云子']);
});

test('team members nearby share the experience of a kill, and get more of it in total', () => {
  const deer = homes.find(({ kind }) => kind === 'deer');
  const learn = (hasTeam: boolean, isNear: boolean) => {
    const hunter = new Visitor(undefined, { name: '猎人', level: 40 });
    const other = new Visitor(hunter.world, { name: '同伴', level: 40 });
    if (hasTeam) hunter.ask(CM.CREATEGROUP, { text: '同伴' });
    hunter.world.order({ place: deer && { x: deer.x, y: deer.y } });
    const prey = hunter.all(SM.TURN).find((turn) => turn.body.name === monsters.deer.name);
    const { param: x = 0, tag: y = 0 } = prey ?? {};
    hunter.world.order({ place: { x: x - 1, y } });
    if (!isNear) hunter.world.order({ place: { account: '同伴', map: 'cave' } });
    for (let i = 0; i < 12 && !hunter.all(SM.DEATH).length; i++) hunter.ask(CM.HIT, { tag: DIR_Type.RIGHT });
    return [hunter, other].map((one) => one.all(SM.WINEXP)[0]?.record ?? 0);
  };
  const [alone = 0, nothing] = learn(false, true);
  expect([alone > 0, nothing]).toEqual([true, 0]);
  const [mine = 0, his = 0] = learn(true, true);
  expect([mine === his, mine < alone, mine + his > alone]).toEqual([true, true, true]);
  expect(learn(true, false)).toEqual([alone, 0]);
});
