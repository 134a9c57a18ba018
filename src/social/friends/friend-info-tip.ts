import { Config } from '../../defs/config';
import { FRIEND_TIP } from '../../defs/friend-tips';
import { send } from '../../net/send';
import { replacePlaceholder } from '../../res/rules/texts';
import { StartTrade, sendAddGroupMember } from '../../scene/net/requests';
import { confirm } from '../../ui/kit/index';
import { openActionMenu } from './action-menu';
import * as people from './people';
import type { FriendEntry } from './relation-manager';

const { E: CONFIRM_REMOVAL } = FRIEND_TIP;

/** The lists of the friends panel. */
export const LIST_KIND = { friends: 0, nearby: 1, blocked: 2 } as const;

/** The button for invitations is only for players who are in a team and take invitations themselves. */
function canInviteToTeam() {
  const [takesInvitations] = Config.G_BaseSetList;
  return takesInvitations?.val === true && Config.G_Team_Grop_List.length > 0;
}

/** Opens the menu of actions for a player from one of the lists. */
export function openFriendInfoTip(listKind: number, { name, online }: FriendEntry) {
  const isFriend = listKind === LIST_KIND.friends;
  const isBlocked = listKind === LIST_KIND.blocked;
  const confirmRemoval = () => confirm(replacePlaceholder(CONFIRM_REMOVAL, name), () => people.removeFriend(name));
  openActionMenu('FriendInfoTip', name, [
    { name: 'btn_CheckPlayer', label: '查看玩家', isVisible: online, onSelect: () => people.inspectPlayer(name) },
    // A trade begins with the player whom the own actor faces, whoever was chosen here.
    { name: 'btn_MakeDeal', label: '交易', isVisible: online && !isBlocked, onSelect: () => send(StartTrade()) },
    { name: 'btn_DelFriend', label: '删除好友', isVisible: isFriend, onSelect: confirmRemoval, closesMenu: true },
    {
      name: 'btn_PrivateChat',
      label: '私聊',
      isVisible: online && !isBlocked,
      onSelect: () => people.startWhisper(name),
    },
    {
      name: 'btn_InviteGroup',
      label: '邀请入队',
      isVisible: !isBlocked && canInviteToTeam(),
      onSelect: () => send(sendAddGroupMember(name)),
    },
    { name: 'btn_BeBad', label: '拉黑', isVisible: isFriend, onSelect: () => people.blockPlayer(name) },
    {
      name: 'btn_InviteMem',
      label: '邀请入会',
      isVisible: !isBlocked && people.isGuildLeader(),
      onSelect: () => people.inviteToGuild(name),
    },
    {
      name: 'btn_AddFriend',
      label: '添加好友',
      isVisible: listKind === LIST_KIND.nearby,
      onSelect: () => people.requestFriendship(name),
    },
    { name: 'btn_CancelBeBad', label: '取消拉黑', isVisible: isBlocked, onSelect: () => people.unblockPlayer(name) },
  ]);
}
