import { FRIEND_TIP } from '../../defs/friend-tips';
import { FRIEND_REQUEST } from '../../defs/records/friend';
import { EventMgr } from '../../engine/event-bus';
import { send } from '../../net/send';
import { FriendOpition, GuildOperate, sendQueryState } from '../../scene/net/requests';
import { onShowTip } from '../../ui/alert';
import { ObjectRole } from '../../world/actors/object-role';
import { findNearbyPlayer } from './nearby-players';
import { RelationManager } from './relation-manager';

const { B: REQUEST_SENT, C: ALREADY_FRIENDS, D: ENTER_NAME, H: CHOOSE_PLAYER } = FRIEND_TIP;

/** Actions towards another player, who is given by his name. */

export function inspectPlayer(name: string) {
  const actor = findNearbyPlayer(name);
  if (actor) send(sendQueryState(actor.id, actor.grid));
  else onShowTip('玩家不在附近，无法查看');
}

export const startWhisper = (name: string) => EventMgr.raiseEvent('SHOW_CHAT_DLG', { name: `/${name} `, is: true });

export const isGuildLeader = () => ObjectRole.own?.grildname.includes('掌门人') ?? false;

export function inviteToGuild(name: string) {
  if (name) send(GuildOperate(name));
  else onShowTip(CHOOSE_PLAYER);
}

export function requestFriendship(name: string) {
  if (!name) return onShowTip(ENTER_NAME);
  if (RelationManager.f_friendList.some((friend) => friend.name === name)) return onShowTip(ALREADY_FRIENDS);
  if (send(FriendOpition(name))) onShowTip(REQUEST_SENT);
}

/**
 * Removes the friend from the list at once. If the server refuses, a notice says so, and its next list restores him.
 */
export function removeFriend(name: string) {
  send(FriendOpition(name, FRIEND_REQUEST.remove));
  const remaining = RelationManager.f_friendList.filter((friend) => friend.name !== name);
  if (remaining.length === RelationManager.f_friendList.length) return;
  RelationManager.f_friendList = remaining;
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

export const blockPlayer = (name: string) => send(FriendOpition(name, FRIEND_REQUEST.block));
export const unblockPlayer = (name: string) => send(FriendOpition(name, FRIEND_REQUEST.unblock));
