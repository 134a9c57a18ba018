import { Config } from '../../defs/config';
import { FRIEND_TIP } from '../../defs/friend-tips';
import type { Button } from '../../engine/controls/button';
import type { Toggle, ToggleGroup } from '../../engine/controls/toggle';
import type { VirtualList } from '../../engine/controls/virtual-list';
import { EventMgr } from '../../engine/event-bus';
import { Component } from '../../engine/tree/component';
import type { Node } from '../../engine/tree/node';
import { prefab, type RowOf } from '../../engine/tree/prefab';
import { send } from '../../net/send';
import { sendCreateGroup } from '../../scene/net/requests';
import { onShowTip } from '../../ui/alert';
import { ownName } from '../../world/registry/targets';
import { sendPositionToTeam } from '../chat/say';
import { closeActionMenus } from '../friends/action-menu';
import { openNameForm } from '../friends/add-friend-tip';
import { RelationManager } from '../friends/relation-manager';
import { fillTableRow } from '../panel';
import { sendDelGroupMember, sendGroupApply, sendGroupLeave, sendGroupList, sendGroupMode } from './requests';
import { type memberRow, type nearTeamRow, teamLayout } from './team.layout';
import { openTeamInviteList } from './team-invite-list';
import { openTeamOperationTip, type TappedMember } from './team-operation-tip';

const NEARBY_TAB = 1;
const { D: ENTER_NAME } = FRIEND_TIP;

/** Another player tried to form a team with the player, who refuses invitations. */
const INVITATIONS_REFUSED = -9;

/** Why no team was formed, by the server's numbers. */
const FAILURE_TEXTS = new Map([
  [-1, '你已经拥有队伍！'],
  [-3, '对方已经拥有队伍！'],
  [-4, '对方不允许组队！'],
  [-6, '已在黑名单中,组队失败！'],
]);

const takesInvitations = () => Config.G_BaseSetList[0]?.val ?? false;

/** The player's team, and the teams nearby. */
export class Team extends Component {
  declare readonly tog_Container: ToggleGroup;
  declare readonly myTeam: Node;
  declare readonly nearTeams: Node;
  declare readonly list: VirtualList;
  declare readonly nearList: VirtualList;
  declare readonly noTeam: Node;
  declare readonly tog_AllowTeam: Toggle;
  declare readonly btn_CreateTeam: Button;
  declare readonly btn_LeaveTeam: Button;
  declare readonly btn_InviteMember: Button;
  declare readonly btn_CallTeammate: Button;
  private selectedName = '';
  /** Players whose failed invitations were reported since the panel opened. */
  private readonly reportedPlayers = new Set<string>();

  protected override onLoad() {
    this.listen('UPDATE_TEAMLIST', () => this.updateListData());
    // Only while the panel is open.
    this.listen('CREATETEAM_OK', () => this.isRunning && this.onTeamCreated());
    this.listen('CREATETEAM_FAILD', ([reason, name]) => this.isRunning && this.showFailure(reason, name));
  }

  protected override onEnable() {
    // Refused invitations may be reported again.
    this.reportedPlayers.clear();
    this.updateListData();
    // Asks the player about the oldest applicant.
    EventMgr.raiseEvent('SHOW_APPLY_TEAM_TIP');
  }

  /** Shows the first tab, the player's own team. */
  resetView() {
    this.tog_Container.selectedIndex = 0;
  }

  /** Whether the player is the captain of his team. Null without a team. */
  private get selfCaptain(): boolean | null {
    const captain = RelationManager.teamGropList.find(({ isCaptain }) => isCaptain);
    return captain ? captain.name === ownName() : null;
  }

  /** Shows the player's own team, or the teams nearby. */
  onClickToggleContainerHandler(_tab: Toggle, kind: number) {
    if (kind === NEARBY_TAB) send(sendGroupList());
    this.selectedName = '';
    closeActionMenus();
    this.updateListData();
  }

  /** Draws the open tab: the player's own team, or the teams nearby. */
  updateListData() {
    const { teamGropList, t_nearTeamList } = RelationManager;
    const isNearby = this.tog_Container.selectedIndex === NEARBY_TAB;
    this.myTeam.active = !isNearby;
    this.nearTeams.active = isNearby;
    this.list.numItems = teamGropList.length;
    this.nearList.numItems = t_nearTeamList.length;
    this.noTeam.active = !(isNearby ? t_nearTeamList : teamGropList).length;
    this.tog_AllowTeam.setIsCheckedWithoutNotify(takesInvitations());
    this.showButtons(this.selfCaptain);
  }

  /** Shows the buttons for the captain, for another member, or for a player without a team (null). */
  private showButtons(selfCaptain: boolean | null) {
    this.btn_CreateTeam.node.active = selfCaptain === null;
    this.btn_LeaveTeam.node.active = selfCaptain !== null;
    this.btn_InviteMember.node.active = this.btn_CallTeammate.node.active = selfCaptain === true;
  }

  // ---- rows

  renderItemHandler(row: RowOf<typeof memberRow>, index: number) {
    const member = RelationManager.teamGropList[index];
    if (!member) return;
    const { name, level, job, guildName, mapName, isCaptain } = member;
    row.icon.active = isCaptain;
    row.chosen.active = name === this.selectedName;
    fillTableRow(row, [name, level, job, guildName, mapName]);
  }

  /** Opens the menu for a member: `isCaptain` is about the player himself, `clickCaptain` about the tapped member. */
  onClickRenderItemHandler(_line: unknown, index: number) {
    const member = RelationManager.teamGropList[index];
    if (!member) return;
    this.openMenu({ name: member.name, isCaptain: this.selfCaptain === true, clickCaptain: member.isCaptain });
  }

  /** Draws the row of a team nearby: its name and the number of its members. */
  renderNearItem({ lab1, lab2, chosen }: RowOf<typeof nearTeamRow>, index: number) {
    const { teamName = '', teamNums = '' } = RelationManager.t_nearTeamList[index] ?? {};
    lab1.text = teamName;
    lab2.text = teamNums;
    chosen.active = teamName === this.selectedName;
  }

  /** Opens the menu for a team nearby, which is named after its captain. */
  onClickNearItem(_line: unknown, index: number) {
    const team = RelationManager.t_nearTeamList[index];
    if (team) this.openMenu({ name: team.teamName, isCaptain: false, clickCaptain: false });
  }

  /** Marks the tapped member or team, and opens the menu of what can be done. */
  private openMenu(tapped: TappedMember) {
    this.selectedName = tapped.name;
    this.updateListData();
    openTeamOperationTip(tapped);
  }

  /** Asks a team nearby to let the player in. */
  onClickBtnApplyHandler(button: Node) {
    const team = RelationManager.t_nearTeamList[this.nearList.rowIndexOf(button)];
    if (team) send(sendGroupApply(team.teamName));
  }

  // ---- what the player does with his team

  /** Forms a team with another player, whose name is asked for. */
  onClickBtnCreateTeamHandler() {
    openNameForm(ENTER_NAME, (name) => {
      if (name) send(sendCreateGroup(name));
      else onShowTip(ENTER_NAME);
    });
  }

  onClickBtnLeaveTeamHandler() {
    send(this.selfCaptain ? sendDelGroupMember(ownName()) : sendGroupLeave());
  }

  onClickBtnInviteMemberHandler() {
    openTeamInviteList();
  }

  onClickBtnCallTeammateHandler() {
    sendPositionToTeam();
  }

  /** The mode changes only with the server's answer. Until then, any update of the panel resets the checkbox. */
  onAllowTeam(isOn: boolean) {
    if (isOn !== takesInvitations()) send(sendGroupMode());
  }

  // ---- the server's answers

  private onTeamCreated() {
    // Whoever forms a team also takes invitations from then on.
    if (!takesInvitations()) send(sendGroupMode());
    this.showButtons(true);
    onShowTip('组队成功');
  }

  /** Tells why no team was formed. Refused invitations of the same player are reported once, however often he tries. */
  private showFailure(reason: number, name: string) {
    if (reason !== INVITATIONS_REFUSED) return onShowTip(FAILURE_TEXTS.get(reason) ?? '组队失败！');
    if (this.reportedPlayers.has(name)) return;
    this.reportedPlayers.add(name);
    onShowTip(`你不允许组队，[${name}]无法邀请你组队！`);
  }
}

export const team = prefab('prefab/socialize/Team', teamLayout, Team);
