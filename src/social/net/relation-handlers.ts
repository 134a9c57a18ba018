import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { EventMgr } from '../../engine/event-bus';
import type { Handlers } from '../../net/dispatcher';
import { returnJobHandle } from '../../res/rules/names';
import { onShowTip } from '../../ui/alert';
import { handleFriendAnswer } from '../friends/friend-answers';
import { RelationManager } from '../friends/relation-manager';

/** Returns a function that shows the reason for a refusal: for -1 the first text, for -2 the second, and so on. */
const createFailureNotice = (messages: readonly string[]) => (reason: number) => {
  const message = messages[-1 - reason];
  if (message) onShowTip(message);
};

const showInviteFailure = createFailureNotice([
  '编组还未成立或者你还不够等级',
  '您输入的人物名称不正确',
  '已经加入编组',
  '对方不允许编组',
  '您邀请加入编组的人已经加入其它组',
  '不同国家禁止组队',
]);
const showApplyFailure = createFailureNotice([
  '已经拥有队伍',
  '申请的队伍不存',
  '已经被对方队长列入黑名单',
  '队伍已满员',
  '已经在此队伍申请名单中',
]);

/** News about applications for a team: a captain has accepted the player, or another player applies for his team. */
const APPLICATION = { accepted: 0, received: 1 } as const;
const NO_TEAM = -1;

function onTeamEnded() {
  RelationManager.clearTeam();
  EventMgr.raiseEvent('UPDATE_TEAMLIST');
}

/** Friends and teams. */
export const relationHandlers: Handlers = {
  [SM.FRIENDS]: handleFriendAnswer,

  [SM.GROUPMEMBERS]: ({ body }) => {
    if (!body.length) return onTeamEnded();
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
    const isFirstEntry = ({ name }: { name: string }, index: number) =>
      teams.findIndex((team) => team.name === name) === index;
    RelationManager.t_nearTeamList = teams
      .filter(isFirstEntry)
      .map(({ name, members }) => ({ teamName: name, teamNums: members }));
    EventMgr.raiseEvent('UPDATE_TEAMLIST');
  },
  [SM.GROUPAPPLY]: ({ record: news, body: { name } }) => {
    if (news === APPLICATION.accepted) onShowTip(`加入${name}队伍成功`);
    if (news !== APPLICATION.received) return;
    // After a lost connection the server sends the waiting applicants again.
    if (!RelationManager.t_applyTeamList.includes(name))
      RelationManager.t_applyTeamList = [...RelationManager.t_applyTeamList, name];
    EventMgr.raiseEvent('REDHINTCHECK', 'team');
  },
  [SM.GROUPAPPLY_FAIL]: ({ record: reason }) => showApplyFailure(reason),
  [SM.GROUPACCEPT_FAIL]: ({ record: reason }) => {
    if (reason === NO_TEAM) onShowTip('接受者没有队伍');
  },

  [SM.CREATEGROUP_OK]: () => EventMgr.raiseEvent('CREATETEAM_OK'),
  [SM.CREATEGROUP_FAIL]: ({ record: reason, body: name }) => EventMgr.raiseEvent('CREATETEAM_FAILD', [reason, name]),
  [SM.GROUPADDMEM_OK]: () => EventMgr.raiseEvent('UPDATE_TEAMLIST'),
  [SM.GROUPADDMEM_FAIL]: ({ record: reason }) => showInviteFailure(reason),
  // The server sends the remaining members next. The applicants stay in their list.
  [SM.GROUPDELMEM_OK]: () => {
    RelationManager.teamGropList = [];
    EventMgr.raiseEvent('UPDATE_TEAMLIST');
  },
  [SM.GROUPDELMEM_FAIL]: () => onShowTip('权限不够'),
  [SM.GROUPCANCEL]: onTeamEnded,
  [SM.GROUPMODECHANGED]: () => {
    const [takesInvitations] = Config.G_BaseSetList;
    if (takesInvitations) takesInvitations.val = !takesInvitations.val;
    EventMgr.raiseEvent('UPDATE_TEAMLIST');
  },
};
