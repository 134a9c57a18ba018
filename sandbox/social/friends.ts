import { FRIEND_REQUEST } from '../../src/defs/records/friend';
import { formatServerDate, msToServerDate } from '../../src/defs/wire/server-date';
import type { Packet } from '../../src/net/message';
import { refuse } from '../answers';
import { serverPacket } from '../server-packet';
import type { Actor } from '../world/actor';
import { Character } from '../world/character';
import { onlineCharacters } from '../world/online-characters';
import type { Realm } from '../world/realm';
import type { WorldHandlers, WorldRequest } from '../world/request';
import type { Friend } from './acquaintance';
import { sendThanksMail } from './letters';
import { findPlayerActor, friendRecord, guildNameOf, hasBlocked } from './people';

const MAX_FRIENDS = 50;
/** Milliseconds until a simulated player answers. */
const ANSWER_DELAY_MS = 1500;

const KIND_ONLINE_STATE = 3;
const RESULT_DONE = 1;
const ADD_RESULT = { full: 2, alreadyFriend: 3, away: 4, self: 5, blocked: 6, asked: 10, agreed: 11 } as const;
const BLOCK_RESULT = { full: 2, alreadyBlocked: 3, noFriend: 4, self: 5 } as const;

const friendRequests = new WeakMap<Actor, Set<string>>();
/** Names of those who have asked somebody for his friendship and wait for an answer. */
const friendRequestsTo = (person: Actor) => {
  const names = friendRequests.get(person) ?? new Set();
  friendRequests.set(person, names);
  return names;
};

const friendRow = (realm: Realm, { name, job, sex, level, seen }: Friend) => {
  const isOnline = findPlayerActor(realm, name) !== undefined;
  const offlineSince = isOnline ? '' : formatServerDate(msToServerDate(seen));
  const guild = guildNameOf(realm, name);
  return { name, job, sex, level, online: Number(isOnline), guild, offline: offlineSince };
};

const hasName = (name: string) => (friend: Friend) => friend.name === name;

const resultMessage = (kind: number, tag: number, name: string): Packet =>
  serverPacket('FRIENDS', { record: kind, tag, body: { name } });

const friendListMessage = (realm: Realm, { savedData: { social } }: Character) =>
  serverPacket('FRIENDS', {
    tag: MAX_FRIENDS,
    body: { list: social.friends.map((friend) => friendRow(realm, friend)) },
  });
const blockListMessage = (realm: Realm, { savedData: { social } }: Character) =>
  serverPacket('FRIENDS', { param: 1, body: { list: social.blocked.map((blocked) => friendRow(realm, blocked)) } });

/**
 * Sends a character his friends, his blocked players and the requests for his friendship, which may have been lost with
 * his connection. Entries that the client still has from before are removed first.
 */
export function sendFriendLists(realm: Realm, character: Character) {
  const { friends, blocked } = character.savedData.social;
  character.send(
    ...[...friends, ...blocked].map(({ name }) => resultMessage(FRIEND_REQUEST.remove, RESULT_DONE, name)),
    friendListMessage(realm, character),
    blockListMessage(realm, character),
    ...[...friendRequestsTo(character)].map((name) => resultMessage(FRIEND_REQUEST.add, ADD_RESULT.asked, name)),
  );
}

function addFriend(realm: Realm, character: Actor, other: Actor) {
  // Simulated players keep no list of their friends.
  if (!(character instanceof Character)) return;
  const { friends } = character.savedData.social;
  if (friends.some(hasName(other.name))) return;
  const friend = friendRecord(other);
  friends.push(friend);
  character.send(serverPacket('FRIENDS', { body: { added: friendRow(realm, friend) } }));
}

/** Makes two people friends, and informs the one who has asked. */
function makeFriends(realm: Realm, requester: Actor, other: Actor) {
  friendRequestsTo(requester).delete(other.name);
  friendRequestsTo(other).delete(requester.name);
  addFriend(realm, requester, other);
  addFriend(realm, other, requester);
  if (requester instanceof Character) requester.send(resultMessage(FRIEND_REQUEST.add, ADD_RESULT.agreed, other.name));
}

/** Asks somebody for his friendship. Simulated players agree after a moment. */
export function requestFriendship(realm: Realm, requester: Actor, other: Actor) {
  friendRequestsTo(other).add(requester.name);
  if (other instanceof Character)
    return other.send(resultMessage(FRIEND_REQUEST.add, ADD_RESULT.asked, requester.name));
  realm.after(ANSWER_DELAY_MS, () => {
    if (!friendRequestsTo(other).has(requester.name)) return;
    makeFriends(realm, requester, other);
    if (requester instanceof Character) sendThanksMail(realm, requester, other.name);
  });
}

type FriendAction = (request: WorldRequest, name: string) => void;

const friendActions: { readonly [kind: number]: FriendAction } = {
  [FRIEND_REQUEST.friends]: ({ realm, character }) => character.send(friendListMessage(realm, character)),
  [FRIEND_REQUEST.blocked]: ({ realm, character }) => character.send(blockListMessage(realm, character)),

  [FRIEND_REQUEST.add]: ({ realm, character }, name) => {
    const { friends, blocked } = character.savedData.social;
    if (name === character.name) refuse(ADD_RESULT.self);
    const isAwaited = friendRequestsTo(character).has(name);
    // A friend who has removed him, and now asks again, is still in his list.
    if (friends.some(hasName(name)) && !isAwaited) refuse(ADD_RESULT.alreadyFriend);
    if (friends.length >= MAX_FRIENDS) refuse(ADD_RESULT.full);
    const other = findPlayerActor(realm, name) ?? refuse(ADD_RESULT.away);
    if (blocked.some(hasName(name)) || hasBlocked(other, character.name)) refuse(ADD_RESULT.blocked);
    if (isAwaited) makeFriends(realm, other, character);
    else requestFriendship(realm, character, other);
  },

  /** The other player keeps him as a friend. */
  [FRIEND_REQUEST.remove]: ({ character }, name) => {
    const { social } = character.savedData;
    if (!social.friends.some(hasName(name))) refuse();
    social.friends = social.friends.filter((friend) => friend.name !== name);
    character.send(resultMessage(FRIEND_REQUEST.remove, RESULT_DONE, name));
  },

  [FRIEND_REQUEST.block]: ({ character }, name) => {
    const { social } = character.savedData;
    if (name === character.name) refuse(BLOCK_RESULT.self);
    if (social.blocked.some(hasName(name))) refuse(BLOCK_RESULT.alreadyBlocked);
    if (social.blocked.length >= MAX_FRIENDS) refuse(BLOCK_RESULT.full);
    const friend = social.friends.find(hasName(name)) ?? refuse(BLOCK_RESULT.noFriend);
    social.friends = social.friends.filter((other) => other !== friend);
    social.blocked.push(friend);
    character.send(resultMessage(FRIEND_REQUEST.block, RESULT_DONE, name));
  },
  /** Also succeeds when the player has been unblocked already. */
  [FRIEND_REQUEST.unblock]: ({ character }, name) => {
    const { social } = character.savedData;
    social.blocked = social.blocked.filter((blocked) => blocked.name !== name);
    character.send(resultMessage(FRIEND_REQUEST.unblock, RESULT_DONE, name));
  },
};

/** Reason codes for refusals without a reason. */
const defaultReasons: { readonly [kind: number]: number } = {
  [FRIEND_REQUEST.add]: ADD_RESULT.away,
  [FRIEND_REQUEST.block]: BLOCK_RESULT.noFriend,
};

export const friendAnswers: WorldHandlers = {
  FRIENDS: {
    handle: (request) => {
      const { record: kind } = request.message;
      const action = friendActions[kind] ?? refuse();
      action(request, request.message.decodeText());
    },
    refusal: ({ message }, reason) => {
      const { record: kind } = message;
      const isList = kind === FRIEND_REQUEST.friends || kind === FRIEND_REQUEST.blocked;
      return isList ? [] : resultMessage(kind, reason ?? defaultReasons[kind] ?? 0, message.decodeText());
    },
  },
};

/** Deletes the requests for his friendship. */
export const deleteFriendRequests = (character: Character) => friendRequests.delete(character);

/** Informs a player's friends that he has come or gone, and updates what they know about him. */
export function notifyFriends(realm: Realm, character: Character, { isOnline }: { isOnline: boolean }) {
  for (const other of onlineCharacters(realm)) {
    const friend = other.savedData.social.friends.find(hasName(character.name));
    if (!friend || other === character) continue;
    Object.assign(friend, friendRecord(character));
    other.send(resultMessage(KIND_ONLINE_STATE, Number(isOnline), character.name));
  }
}
