import { EventMgr } from '../../engine/event-bus';
import { send } from '../../net/send';
import { StartTrade } from '../../scene/net/requests';
import { tellTeamPlace } from '../chat/say';
import { openMenu } from '../friends/action-menu';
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
export function openTeamOperationTip({ name, isCaptain, clickCaptain }: TappedMember) {
  const isSelf = isCaptain && clickCaptain;
  const isFollower = isCaptain && !clickCaptain;
  const remove = () => name && send(sendDelGroupMember(name));
  const sendPos = () => {
    EventMgr.raiseEvent('SHOW_CHAT_NODE', true);
    tellTeamPlace();
  };
  openMenu('TeamOperationTip', name, [
    { name: 'btn_SendPos', word: '发送位置', isOffered: isSelf, run: sendPos },
    { name: 'btn_ExitTeam', word: '退出队伍', isOffered: isSelf, run: remove, closes: true },
    { name: 'btn_Check', word: '查看', isOffered: !isSelf, run: () => people.lookAt(name) },
    { name: 'btn_PrivateChat', word: '私聊', isOffered: !isSelf, run: () => people.whisperTo(name) },
    { name: 'btn_MakeDeal', word: '交易', isOffered: !isSelf, run: () => send(StartTrade()) },
    { name: 'btn_KickOutTeam', word: '踢出队伍', isOffered: isFollower, run: remove, closes: true },
    {
      name: 'btn_InviteMem',
      word: '邀请入会',
      isOffered: isFollower && people.leadsGuild(),
      run: () => people.inviteToGuild(name),
    },
  ]);
}
