import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { returnJobHandle } from '../../res/rules/names';
import { onShowTip } from '../../ui/alert';
import { handleFriendAnswer } from '../friends/friend-answers';
import { RelationManager } from '../friends/relation-manager';

/** Returns a function that shows the reason for a refusal: for -1 the first text, for -2 the second, and so on. */
const showReasonFrom = (tips: readonly string[]) => (reason: number) => {
  const tip = tips[-1 - reason];
  if (tip) onShowTip(tip);
};

const showInviteFailure = showReasonFrom([
  '编组还未成立或者你还不够等级',
  '您输入的人物名称不正确',
  '已经加入编组',
  '对方不允许编组',
  '您邀请加入编组的人已经加入其它组',
  '不同国家禁止组队',
]);
const showApplyFailure = showReasonFrom([
  '已经拥有队伍',
  '申请的队伍不存',
  '已经被对方队长列入黑名单',
  '队伍已满员',
  '已经在此队伍申请名单中',
]);

function endTeam() {
  RelationManager.endTeam();
  EventMgr.raiseEvent('UPDATE_TEAMLIST');
}

/** Friends and teams. */
export const relationHandlers: Handlers = {
  [SM.FRIENDS]: handleFriendAnswer,

  [SM.GROUPMEMBERS]: ({ body }) => {
    if (!body.length) return endTeam();
    RelationManager.teamGropList = body.map(({ name, level, job, guild, captain, map }) => ({
      name,
      level,
      job: returnJobHandle(Number(job)),
      guildName: guild || '--',
      isCaptain: captain === '1',
      mapName: map,
    }));
    EventMgr.raiseEvent('UPDATE_TEAMLIST');
  },
  [SM.GROUPLIST]: ({ body }) => {
    const teams = body.filter(({ members }) => !(Number(members) < 1));
    const isFirst = ({ name }: { name: string }, index: number) =>
      teams.findIndex((team) => team.name === name) === index;
    RelationManager.t_nearTeamList = teams
      .filter(isFirst)
      .map(({ name, members }) => ({ teamName: name, teamNums: members }));
    EventMgr.raiseEvent('UPDATE_TEAMLIST');
  },
  [SM.GROUPAPPLY]: ({ record, body: { name } }) => {
    if (record === 0) onShowTip(`加入${name}队伍成功`);
    if (record !== 1) return;
    // After a lost connection the server sends the waiting applicants again.
    if (!RelationManager.t_applyTeamList.includes(name))
      RelationManager.t_applyTeamList = [...RelationManager.t_applyTeamList, name];
    EventMgr.raiseEvent('REDHINTCHECK', 'team');
  },
  [SM.GROUPAPPLY_FAIL]: ({ record }) => showApplyFailure(record),
  [SM.GROUPACCEPT_FAIL]: ({ record }) => {
    if (record === -1) onShowTip('接受者没有队伍');
  },

  [SM.CREATEGROUP_OK]: () => EventMgr.raiseEvent('CREATETEAM_OK'),
  [SM.CREATEGROUP_FAIL]: ({ record, body }) => EventMgr.raiseEvent('CREATETEAM_FAILD', [record, body]),
  [SM.GROUPADDMEM_OK]: () => EventMgr.raiseEvent('UPDATE_TEAMLIST'),
  [SM.GROUPADDMEM_FAIL]: ({ record }) => showInviteFailure(record),
  // The server sends the remaining members next. The applicants stay in their list.
  [SM.GROUPDELMEM_OK]: () => {
    RelationManager.teamGropList = [];
    EventMgr.raiseEvent('UPDATE_TEAMLIST');
  },
  [SM.GROUPDELMEM_FAIL]: () => onShowTip('权限不够'),
  [SM.GROUPCANCEL]: endTeam,
  [SM.GROUPMODECHANGED]: () => {
    const [takesInvitations] = Config.G_BaseSetList;
    if (takesInvitations) takesInvitations.val = !takesInvitations.val;
    EventMgr.raiseEvent('UPDATE_TEAMLIST');
  },
};
