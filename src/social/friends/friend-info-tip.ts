import { Config } from '../../defs/config';
import { FRIEND_TIP } from '../../defs/friend-tips';
import { send } from '../../net/send';
import { StartTrade, sendAddGroupMember } from '../../scene/net/requests';
import { confirm } from '../../ui/kit/index';
import { openMenu } from './action-menu';
import * as people from './people';
import type { FriendEntry } from './relation-manager';

/** The lists of the friends panel. */
export const LIST = { friends: 0, nearby: 1, blocked: 2 } as const;

const canInvite = () => Config.G_BaseSetList[0]?.val === true && Config.G_Team_Grop_List.length > 0;

/** Opens the menu of actions for a player from one of the lists. */
export function openFriendInfoTip(kind: number, { name, online }: FriendEntry) {
  const isFriend = kind === LIST.friends;
  const isBlocked = kind === LIST.blocked;
  const remove = () => confirm(FRIEND_TIP.E.replace('|', name), () => people.endFriendship(name));
  openMenu('FriendInfoTip', name, [
    { name: 'btn_CheckPlayer', word: '查看玩家', isOffered: online, run: () => people.lookAt(name) },
    { name: 'btn_MakeDeal', word: '交易', isOffered: online && !isBlocked, run: () => send(StartTrade()) },
    { name: 'btn_DelFriend', word: '删除好友', isOffered: isFriend, run: remove, closes: true },
    { name: 'btn_PrivateChat', word: '私聊', isOffered: online && !isBlocked, run: () => people.whisperTo(name) },
    {
      name: 'btn_InviteGroup',
      word: '邀请入队',
      isOffered: !isBlocked && canInvite(),
      run: () => send(sendAddGroupMember(name)),
    },
    { name: 'btn_BeBad', word: '拉黑', isOffered: isFriend, run: () => people.block(name) },
    {
      name: 'btn_InviteMem',
      word: '邀请入会',
      isOffered: !isBlocked && people.leadsGuild(),
      run: () => people.inviteToGuild(name),
    },
    { name: 'btn_AddFriend', word: '添加好友', isOffered: kind === LIST.nearby, run: () => people.befriend(name) },
    { name: 'btn_CancelBeBad', word: '取消拉黑', isOffered: isBlocked, run: () => people.unblock(name) },
  ]);
}
