import type { Heard } from '../../defs/bodies';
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

type Answer = Message<Heard[typeof SM.FRIENDS]>;

const DONE = 1;

const entryOf = ({ name, job, level, online, guild, offline }: FriendFields): FriendEntry => {
  const isOnline = online === '1';
  const offlineDate = getOfflineDate(offline, isOnline);
  return { name, level, job: returnJobHandle(Number(job)), guild: guild || '- -', offlineDate, online: isOnline };
};

const without = (list: readonly FriendEntry[], gone: string) => list.filter(({ name }) => name !== gone);

/** Adds the players who aren't in the list yet, but never the player himself. */
function added(list: readonly FriendEntry[], more: readonly FriendFields[]) {
  const own = ownName();
  const known = new Set(list.map(({ name }) => name));
  const fresh = more.filter(({ name }) => {
    if (!name || known.has(name) || name === own) return false;
    known.add(name);
    return true;
  });
  return [...list, ...fresh.map(entryOf)];
}

function heardList({ param, body, raw }: Answer) {
  if (!raw) return;
  if (param === 0) RelationManager.f_friendList = added(RelationManager.f_friendList, body.list);
  else RelationManager.f_blackList = added(RelationManager.f_blackList, body.list);
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** Results of an application, by the tag. */
const addResults = new Map<number, (answer: Answer['body']) => void>([
  [2, () => onShowTip(FRIEND_TIP[2])],
  [3, () => onShowTip(FRIEND_TIP[3])],
  [4, () => onShowTip(FRIEND_TIP[4])],
  [5, () => onShowTip(FRIEND_TIP[5])],
  [6, ({ name }) => onShowTip(name + FRIEND_TIP.J)],
  [
    10,
    ({ name }) => {
      const waiting = RelationManager.f_friendRequestList;
      if (!waiting.includes(name)) RelationManager.f_friendRequestList = [...waiting, name];
      EventMgr.raiseEvent('REDHINTCHECK', 'friend');
    },
  ],
  [11, ({ name }) => onShowTip(name + FRIEND_TIP.N)],
  [
    12,
    ({ list }) => {
      RelationManager.f_friendList = [...RelationManager.f_friendList, ...list.map(entryOf)];
      const made = list.map(({ name }) => name);
      RelationManager.f_friendRequestList = RelationManager.f_friendRequestList.filter((name) => !made.includes(name));
      EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
    },
  ],
]);

function deleted({ tag, body }: Answer) {
  if (tag !== DONE) onShowTip(FRIEND_TIP.O);
  RelationManager.f_friendList = without(RelationManager.f_friendList, body.name);
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

function cameOrWent({ tag, body }: Answer) {
  const online = tag !== 0;
  const state = { online, offlineDate: online ? '在线' : '离线' };
  RelationManager.f_friendList = RelationManager.f_friendList.map((friend) =>
    friend.name === body.name ? { ...friend, ...state } : friend,
  );
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

const BLOCK_TIPS = ['', FRIEND_TIP.V, FRIEND_TIP.W, FRIEND_TIP.X, FRIEND_TIP.Y, FRIEND_TIP.Z];

function blocked({ tag, body: { name } }: Answer) {
  const tip = BLOCK_TIPS[tag];
  if (tip) onShowTip(tip);
  if (tag !== DONE) return;
  const moved = RelationManager.f_friendList.filter((friend) => friend.name === name);
  RelationManager.f_friendList = without(RelationManager.f_friendList, name);
  RelationManager.f_blackList = [...RelationManager.f_blackList, ...moved];
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

function unblocked({ tag, body }: Answer) {
  onShowTip(`移除黑名单${tag === DONE ? '成功' : '失败'}`);
  if (tag !== DONE) return;
  RelationManager.f_blackList = without(RelationManager.f_blackList, body.name);
  EventMgr.raiseEvent('UPDATE_FRIEND_LIST');
}

/** Kinds of answers, by the record field. */
const kinds = [
  heardList,
  ({ tag, body }: Answer) => addResults.get(tag)?.(body),
  deleted,
  cameOrWent,
  blocked,
  unblocked,
];

export const heardOfFriends = (answer: Answer) => void kinds[answer.record]?.(answer);
