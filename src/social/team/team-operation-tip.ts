import { EventMgr } from '../../engine/event-bus';
import { send } from '../../net/send';
import { StartTrade } from '../../scene/net/requests';
import { sendPositionToTeam } from '../chat/say';
import { openActionMenu } from '../friends/action-menu';
import * as people from '../friends/people';
import { sendDelGroupMember } from './requests';

export interface TappedMember {
  readonly name: string;
  /** Whether the player is the captain of his team. */
  readonly isCaptain: boolean;
  /** Whether the tapped member is the captain. */
  readonly clickCaptain: boolean;
}

/** Opens the menu of actions for a team member, or for a team nearby. */
export function openTeamOperationTip({
  name,
  isCaptain: isPlayerCaptain,
  clickCaptain: isTappedCaptain,
}: TappedMember) {
  const isSelf = isPlayerCaptain && isTappedCaptain;
  const isOwnMember = isPlayerCaptain && !isTappedCaptain;
  const removeMember = () => name && send(sendDelGroupMember(name));
  const sendPosition = () => {
    EventMgr.raiseEvent('SHOW_CHAT_NODE', true);
    sendPositionToTeam();
  };
  openActionMenu('TeamOperationTip', name, [
    { name: 'btn_SendPos', label: '发送位置', isVisible: isSelf, onSelect: sendPosition },
    { name: 'btn_ExitTeam', label: '退出队伍', isVisible: isSelf, onSelect: removeMember, closesMenu: true },
    { name: 'btn_Check', label: '查看', isVisible: !isSelf, onSelect: () => people.inspectPlayer(name) },
    { name: 'btn_PrivateChat', label: '私聊', isVisible: !isSelf, onSelect: () => people.startWhisper(name) },
    // A trade begins with the player whom the own actor faces, whoever was chosen here.
    { name: 'btn_MakeDeal', label: '交易', isVisible: !isSelf, onSelect: () => send(StartTrade()) },
    { name: 'btn_KickOutTeam', label: '踢出队伍', isVisible: isOwnMember, onSelect: removeMember, closesMenu: true },
    {
      name: 'btn_InviteMem',
      label: '邀请入会',
      isVisible: isOwnMember && people.isGuildLeader(),
      onSelect: () => people.inviteToGuild(name),
    },
  ]);
}
