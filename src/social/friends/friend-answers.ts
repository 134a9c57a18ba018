import type { ReceivedBodies } from '../../defs/bodies';
import { FRIEND_TIP } from '../../defs/friend-tips';
import type { SM } from '../../defs/ids';
import type { FriendFields } from '../../defs/records/friend';
import { EventMgr } from '../../engine/event-bus';
import type { Message } from '../../net/message';
import { returnJobHandle } from '../../res/rules/names';
import { onShowTip } from '../../ui/alert';
import { ownName } from '../../world/registry/targets';
import { getOfflineDate } from './offline-time';
import { type FriendEntry, RelationManager } from './relation-manager';

type Answer = Message<ReceivedBodies[typeof SM.FRIENDS]>;

const { J: IS_BLOCKED, N: HAS_ACCEPTED, O: DELETION_FAILED } = FRIEND_TIP;

const SUCCESS = 1;
/** Marks a list of friends; other lists are of blocked players. */
const FRIEND_LIST = 0;

const toFriendEntry = ({ name, job, level, online, guild, offline }: FriendFields): FriendEntry => {
  const isOnline = online === '1';
  const offlineDate = getOfflineDate(offline, isOnline);
  return { name, level, job: returnJobHandle(Number(job)), guild: guild || '- -', offlineDate, online: isOnline };
};

const withoutPlayer = (list: readonly FriendEntry[], removedName: string) =>
  list.filter(({ name }) => name !== removedName);

/** Adds the players who aren't in the list yet, but never the player himself. */
function withNewPlayers(list: readonly FriendEntry[], players: readonly FriendFields[]) {
  const entries = [...list];
  const knownNames = new Set([ownName(), ...list.map(({ name }) => name)]);
  for (const player of players) {
    if (!player.name || knownNames.has(player.name)) continue;
    knownNames.add(player.name);
    entries.push(toFriendEntry(player));
  }
  return entries;
}

/** The server lists the player's friends, or those whom he has blocked. */
function onListReceived({ param: listKind, body, raw }: Answer) {
  // A message without a body brings no list.
  if (!raw) return;
  if (listKind === FRIEND_LIST) RelationManager.f_friendList = withNewPlayers(RelationManager.f_friendList, body.list);
  else RelationManager.f_blackList = withNewPlayers(RelationManager.f_blackList, body.list);
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** Another player wants to become a friend. */
function addApplicant({ name }: Answer['body']) {
  const applicants = RelationManager.f_friendRequestList;
  if (!applicants.includes(name)) RelationManager.f_friendRequestList = [...applicants, name];
  EventMgr.raiseEvent('REDHINTCHECK', 'friend');
}

/** The server has added new friends, who no longer wait for the player's consent. */
function addFriends({ list }: Answer['body']) {
  RelationManager.f_friendList = [...RelationManager.f_friendList, ...list.map(toFriendEntry)];
  const addedNames = list.map(({ name }) => name);
  RelationManager.f_friendRequestList = RelationManager.f_friendRequestList.filter(
    (name) => !addedNames.includes(name),
  );
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** What to do with news about applications for friendship, by the server's number for the news. */
const applicationResults = new Map<number, (answer: Answer['body']) => void>([
  // 2 to 6 are refusals. The texts give the reason.
  [2, () => onShowTip(FRIEND_TIP[2])],
  [3, () => onShowTip(FRIEND_TIP[3])],
  [4, () => onShowTip(FRIEND_TIP[4])],
  [5, () => onShowTip(FRIEND_TIP[5])],
  [6, ({ name }) => onShowTip(name + IS_BLOCKED)],
  [10, addApplicant],
  // The other player has accepted.
  [11, ({ name }) => onShowTip(name + HAS_ACCEPTED)],
  [12, addFriends],
]);

/**
 * The server's answer when the player removes a friend, who has already left the list (`removeFriend`). After a refusal,
 * only the server's next list brings him back.
 */
function onDeleted({ tag: result, body }: Answer) {
  if (result !== SUCCESS) onShowTip(DELETION_FAILED);
  RelationManager.f_friendList = withoutPlayer(RelationManager.f_friendList, body.name);
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** A friend has logged in or out. */
function onPresenceChanged({ tag: onlineFlag, body }: Answer) {
  const online = onlineFlag !== 0;
  const state = { online, offlineDate: online ? '在线' : '离线' };
  RelationManager.f_friendList = RelationManager.f_friendList.map((friend) =>
    friend.name === body.name ? { ...friend, ...state } : friend,
  );
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** What the player is told after he has blocked someone, by the server's result. */
const BLOCK_RESULT_TEXTS = ['', FRIEND_TIP.V, FRIEND_TIP.W, FRIEND_TIP.X, FRIEND_TIP.Y, FRIEND_TIP.Z];

/** The server's answer when the player blocks someone, who then is no longer among his friends. */
function onBlocked({ tag: result, body: { name } }: Answer) {
  const message = BLOCK_RESULT_TEXTS[result];
  if (message) onShowTip(message);
  if (result !== SUCCESS) return;
  const blockedFriends = RelationManager.f_friendList.filter((friend) => friend.name === name);
  RelationManager.f_friendList = withoutPlayer(RelationManager.f_friendList, name);
  RelationManager.f_blackList = [...RelationManager.f_blackList, ...blockedFriends];
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** The server's answer when the player unblocks someone. */
function onUnblocked({ tag: result, body }: Answer) {
  onShowTip(`移除黑名单${result === SUCCESS ? '成功' : '失败'}`);
  if (result !== SUCCESS) return;
  RelationManager.f_blackList = withoutPlayer(RelationManager.f_blackList, body.name);
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** What to do with an answer about friends. Its `record` is the index in this list. */
const answerHandlers = [
  onListReceived,
  ({ tag: news, body }: Answer) => applicationResults.get(news)?.(body),
  onDeleted,
  onPresenceChanged,
  onBlocked,
  onUnblocked,
];

export const handleFriendAnswer = (answer: Answer) => void answerHandlers[answer.record]?.(answer);
