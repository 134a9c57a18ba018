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

const DONE = 1;
/** Marks a list of friends; other lists are of blocked players. */
const FRIENDS = 0;

const entryOf = ({ name, job, level, online, guild, offline }: FriendFields): FriendEntry => {
  const isOnline = online === '1';
  const offlineDate = getOfflineDate(offline, isOnline);
  return { name, level, job: returnJobHandle(Number(job)), guild: guild || '- -', offlineDate, online: isOnline };
};

const without = (list: readonly FriendEntry[], gone: string) => list.filter(({ name }) => name !== gone);

/** Adds the players who aren't in the list yet, but never the player himself. */
function withNewPlayers(list: readonly FriendEntry[], players: readonly FriendFields[]) {
  const entries = [...list];
  const known = new Set([ownName(), ...list.map(({ name }) => name)]);
  for (const player of players) {
    if (!player.name || known.has(player.name)) continue;
    known.add(player.name);
    entries.push(entryOf(player));
  }
  return entries;
}

function onList({ param, body, raw }: Answer) {
  if (!raw) return;
  if (param === FRIENDS) RelationManager.f_friendList = withNewPlayers(RelationManager.f_friendList, body.list);
  else RelationManager.f_blackList = withNewPlayers(RelationManager.f_blackList, body.list);
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** Another player wants to become a friend. */
function addApplicant({ name }: Answer['body']) {
  const applicants = RelationManager.f_friendRequestList;
  if (!applicants.includes(name)) RelationManager.f_friendRequestList = [...applicants, name];
  EventMgr.raiseEvent('REDHINTCHECK', 'friend');
}

function addFriends({ list }: Answer['body']) {
  RelationManager.f_friendList = [...RelationManager.f_friendList, ...list.map(entryOf)];
  const added = list.map(({ name }) => name);
  RelationManager.f_friendRequestList = RelationManager.f_friendRequestList.filter((name) => !added.includes(name));
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** News about applications, by the tag. */
const applicationNews = new Map<number, (answer: Answer['body']) => void>([
  [2, () => onShowTip(FRIEND_TIP[2])],
  [3, () => onShowTip(FRIEND_TIP[3])],
  [4, () => onShowTip(FRIEND_TIP[4])],
  [5, () => onShowTip(FRIEND_TIP[5])],
  [6, ({ name }) => onShowTip(name + FRIEND_TIP.J)],
  [10, addApplicant],
  [11, ({ name }) => onShowTip(name + FRIEND_TIP.N)],
  [12, addFriends],
]);

function onDeleted({ tag, body }: Answer) {
  if (tag !== DONE) onShowTip(FRIEND_TIP.O);
  RelationManager.f_friendList = without(RelationManager.f_friendList, body.name);
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

function onCameOrWent({ tag, body }: Answer) {
  const online = tag !== 0;
  const state = { online, offlineDate: online ? '在线' : '离线' };
  RelationManager.f_friendList = RelationManager.f_friendList.map((friend) =>
    friend.name === body.name ? { ...friend, ...state } : friend,
  );
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

const BLOCK_TIPS = ['', FRIEND_TIP.V, FRIEND_TIP.W, FRIEND_TIP.X, FRIEND_TIP.Y, FRIEND_TIP.Z];

function onBlocked({ tag, body: { name } }: Answer) {
  const tip = BLOCK_TIPS[tag];
  if (tip) onShowTip(tip);
  if (tag !== DONE) return;
  const moved = RelationManager.f_friendList.filter((friend) => friend.name === name);
  RelationManager.f_friendList = without(RelationManager.f_friendList, name);
  RelationManager.f_blackList = [...RelationManager.f_blackList, ...moved];
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

function onUnblocked({ tag, body }: Answer) {
  onShowTip(`移除黑名单${tag === DONE ? '成功' : '失败'}`);
  if (tag !== DONE) return;
  RelationManager.f_blackList = without(RelationManager.f_blackList, body.name);
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** What to do with an answer, by its record field. */
const answerHandlers = [
  onList,
  ({ tag, body }: Answer) => applicationNews.get(tag)?.(body),
  onDeleted,
  onCameOrWent,
  onBlocked,
  onUnblocked,
];

export const handleFriendAnswer = (answer: Answer) => void answerHandlers[answer.record]?.(answer);
