import { expect, test } from 'vitest';
import { monsters } from '../../../sandbox/data/cast';
import { homes } from '../../../sandbox/world/monsters.data';
import { Config } from '../../../src/defs/config';
import { DIR_Type } from '../../../src/defs/enums';
import { CM, SM } from '../../../src/defs/ids';
import { Toggle } from '../../../src/engine/controls/toggle';
import { send } from '../../../src/net/send';
import { sendAddGroupMember } from '../../../src/scene/net/requests';
import { RelationManager } from '../../../src/social/friends/relation-manager';
import { enter, pass, server } from '../play/travel';
import { Visitor } from '../sandbox/visitor';
import {
  alertText,
  answer,
  at,
  BOX,
  isShown,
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

test('a team is formed and loses a member, each with its refusals', () => {
  enter('team');
  const other = visitor();
  openTab(2);
  expect(buttons()).toEqual(['CreateTeam']);
  found('');
  expect(alertText()).toBe('请输入玩家昵称');
  answer(true);
  found('无此人');
  expect(alertText()).toBe('组队失败！');
  answer(true);
  found('焚云子');
  expect([alertText(), members(), buttons()]).toEqual([
    '组队成功',
    ['战神', '焚云子'],
    ['LeaveTeam', 'InviteMember', 'CallTeammate'],
  ]);
  answer(true);
  expect(other.last(SM.GROUPMEMBERS).body.map(({ name, captain }) => [name, captain])).toEqual([
    ['战神', '1'],
    ['焚云子', '0'],
  ]);

  tapRow(`${TEAM}/myTeam/list`, 1);
  press(`${SOCIAL}/tipNode/TeamOperationTip/lay_BtnContent/btn_KickOutTeam`);
  expect([members(), buttons()]).toEqual([[], ['CreateTeam']]);
  expect(other.all(SM.GROUPCANCEL)).toHaveLength(1);
});

test('a team that ends while its window is closed is gone', () => {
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
  at(SOCIAL).active = false;
  other.ask(CM.DELGROUPMEMBER, { text: '焚云子' });
  pass(0.5);
  expect([members(), Config.G_Team_Grop_List]).toEqual([[], []]);
});

test('who applies is asked about, and joins', () => {
  enter('applicant');
  const [first, second] = [visitor(), visitor('清虚')];
  openTab(2);
  found('焚云子');
  answer(true);
  second.ask(CM.GROUPLIST);
  expect(second.last(SM.GROUPLIST).body).toContainEqual({ name: '战神', members: '2', captain: '战神' });
  second.ask(CM.GROUPAPPLY, { text: '战神' });
  second.ask(CM.GROUPAPPLY, { text: '战神' });
  expect(second.last(SM.GROUPAPPLY_FAIL).record).toBe(-5);
  pass(0.5);
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意清虚加入队伍');
  answer(true);
  expect(members()).toEqual(['战神', '焚云子', '清虚']);
  expect(second.last(SM.GROUPAPPLY).body.name).toBe('战神');
  expect(first.last(SM.GROUPMEMBERS).body).toHaveLength(3);
  press(`${TEAM}/myTeam/lay_BtnContent/btn_CallTeammate`);
  expect([first, second].map((one) => one.last(SM.GROUPMESSAGE).body)).toEqual(
    Array(2).fill(expect.stringContaining('战神:{pos|(')),
  );
});

test('who waits for a captain who leaves is asked about by the next one', () => {
  enter('heir');
  const [captain, , applicant] = [visitor(), visitor('清虚'), visitor('云鹤')];
  captain.ask(CM.CREATEGROUP, { text: '战神' });
  captain.ask(CM.ADDGROUPMEMBER, { text: '清虚' });
  applicant.ask(CM.GROUPAPPLY, { text: '焚云子' });
  captain.ask(CM.GROUPLEAVE);
  pass(0.5);
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意云鹤加入队伍');
  answer(true);
  expect(members()).toEqual(['战神', '清虚', '云鹤']);
});

test('who applies still waits when the captain sends somebody away', () => {
  enter('dismissal');
  const [, , applicant] = [visitor(), visitor('清虚'), visitor('云鹤')];
  openTab(2);
  found('焚云子');
  answer(true);
  send(sendAddGroupMember('清虚'));
  applicant.ask(CM.GROUPAPPLY, { text: '战神' });
  pass(0.5);
  tapRow(`${TEAM}/myTeam/list`, 1);
  press(`${SOCIAL}/tipNode/TeamOperationTip/lay_BtnContent/btn_KickOutTeam`);
  expect(members()).toEqual(['战神', '清虚']);
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意云鹤加入队伍');
});

test('who sends a member away has no menu of another one under his finger then', () => {
  enter('menus');
  for (const name of ['焚云子', '清虚']) visitor(name);
  openTab(2);
  found('焚云子');
  answer(true);
  send(sendAddGroupMember('清虚'));
  pass(0.5);
  for (const row of [1, 2]) tapRow(`${TEAM}/myTeam/list`, row);
  press(`${SOCIAL}/tipNode/TeamOperationTip/lay_BtnContent/btn_KickOutTeam`);
  expect([members(), isShown(`${SOCIAL}/tipNode/TeamOperationTip`)]).toEqual([['战神', '焚云子'], false]);
});

test('two who leave at the same moment are both told that there is no team', () => {
  enter('parting');
  const other = visitor();
  openTab(2);
  found('焚云子');
  answer(true);
  server.delay = 1500;
  other.ask(CM.GROUPLEAVE);
  press(`${TEAM}/myTeam/lay_BtnContent/btn_LeaveTeam`, 4);
  expect([members(), buttons(), isShown(`${BOX}/alert`)]).toEqual([[], ['CreateTeam'], false]);
});

test('of two who apply the first is asked about first', () => {
  enter('two');
  visitor();
  openTab(2);
  found('焚云子');
  answer(true);
  at(SOCIAL).active = false;
  for (const name of ['清虚', '云鹤']) visitor(name).ask(CM.GROUPAPPLY, { text: '战神' });
  pass(0.5);
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意清虚加入队伍');
  answer(true);
  press('Canvas/UIMain/hint_bg/img_team_hint');
  expect(alertText()).toBe('是否同意云鹤加入队伍');
});

test('impatient taps on the mode leave the box as the server has it', () => {
  enter('mode');
  openTab(2);
  const box = `${TEAM}/myTeam/tog_AllowTeam`;
  const taken = () => [at(box).need(Toggle).isChecked, server.role.parts?.social.takesInvitations];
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

test('who takes no invitations is told once of each who sends them, until he opens the panel again', () => {
  enter('pushy');
  const [pushy, other] = [visitor(), visitor('清虚')];
  openTab(2);
  press(`${TEAM}/myTeam/tog_AllowTeam`, 1);
  const told = (...inviters: Visitor[]) =>
    inviters.map((inviter) => {
      inviter.ask(CM.CREATEGROUP, { text: '战神' });
      pass(0.5);
      const name = /\[(.*)\]/.exec(alertText() ?? '')?.[1];
      if (name) answer(true);
      return name;
    });
  expect(told(pushy, pushy, other, pushy)).toEqual(['焚云子', undefined, '清虚', undefined]);
  for (const _twice of [1, 2]) {
    found('无此人');
    expect(alertText()).toBe('组队失败！');
    answer(true);
  }
  openTab(2);
  expect(told(pushy)).toEqual(['焚云子']);
});

test('what one kills teaches his companions near by, and all together learn more', () => {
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
