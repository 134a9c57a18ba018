import { FRIEND_KIND } from '../../src/defs/records/friend';
import { msToServerDate, serverDateText } from '../../src/defs/wire/server-date';
import type { Packet } from '../../src/net/message';
import { refuse } from '../answers';
import { tell } from '../tell';
import type { Actor } from '../world/actor';
import type { Ask, Requests } from '../world/ask';
import { Character } from '../world/character';
import { playersIn } from '../world/people';
import type { Realm } from '../world/realm';
import type { Friend } from './acquaintance';
import { thank } from './letters';
import { guildName, hasBlocked, personNamed, profileOf } from './people';

const MOST = 50;
/** Milliseconds until a simulated player answers. */
const THOUGHT = 1500;

const ONLINE = 3;
const DONE = 1;
const ADD = { full: 2, known: 3, away: 4, self: 5, blocked: 6, asked: 10, agreed: 11 } as const;
const BLOCK = { full: 2, known: 3, noFriend: 4, self: 5 } as const;

/** Names of those who have asked somebody for his friendship and wait for an answer. */
const applicants = new WeakMap<Actor, Set<string>>();
const applicantsOf = (person: Actor) => {
  const names = applicants.get(person) ?? new Set();
  applicants.set(person, names);
  return names;
};

const rowOf = (realm: Realm, { name, job, sex, level, seen }: Friend) => {
  const online = personNamed(realm, name) !== undefined;
  const offline = online ? '' : serverDateText(msToServerDate(seen));
  return { name, job, sex, level, online: Number(online), guild: guildName(realm, name), offline };
};

const named = (name: string) => (one: Friend) => one.name === name;

const answer = (kind: number, tag: number, name: string): Packet =>
  tell('FRIENDS', { record: kind, tag, body: { name } });

const friendList = (realm: Realm, { parts: { social } }: Character) =>
  tell('FRIENDS', { tag: MOST, body: { list: social.friends.map((friend) => rowOf(realm, friend)) } });
const blackList = (realm: Realm, { parts: { social } }: Character) =>
  tell('FRIENDS', { param: 1, body: { list: social.blocked.map((one) => rowOf(realm, one)) } });

/**
 * Sends a character his friends, his blocked players and the requests for his friendship, which may have been lost with
 * his connection. Entries that the client still has from before are removed first.
 */
export function tellAcquaintance(realm: Realm, character: Character) {
  const { friends, blocked } = character.parts.social;
  character.send(
    ...[...friends, ...blocked].map(({ name }) => answer(FRIEND_KIND.remove, DONE, name)),
    friendList(realm, character),
    blackList(realm, character),
    ...[...applicantsOf(character)].map((name) => answer(FRIEND_KIND.add, ADD.asked, name)),
  );
}

function addFriend(realm: Realm, character: Actor, other: Actor) {
  if (!(character instanceof Character)) return;
  const { friends } = character.parts.social;
  if (friends.some(named(other.name))) return;
  const friend = profileOf(other);
  friends.push(friend);
  character.send(tell('FRIENDS', { body: { added: rowOf(realm, friend) } }));
}

/** Makes two people friends, and informs the one who has asked. */
function befriend(realm: Realm, asker: Actor, other: Actor) {
  applicantsOf(asker).delete(other.name);
  applicantsOf(other).delete(asker.name);
  addFriend(realm, asker, other);
  addFriend(realm, other, asker);
  if (asker instanceof Character) asker.send(answer(FRIEND_KIND.add, ADD.agreed, other.name));
}

export function askForFriendship(realm: Realm, asker: Actor, other: Actor) {
  applicantsOf(other).add(asker.name);
  if (other instanceof Character) return other.send(answer(FRIEND_KIND.add, ADD.asked, asker.name));
  realm.after(THOUGHT, () => {
    if (!applicantsOf(other).has(asker.name)) return;
    befriend(realm, asker, other);
    if (asker instanceof Character) thank(realm, asker, other.name);
  });
}

type Deed = (ask: Ask, name: string) => void;

const deeds: { readonly [kind: number]: Deed } = {
  [FRIEND_KIND.friends]: ({ realm, character }) => character.send(friendList(realm, character)),
  [FRIEND_KIND.blocked]: ({ realm, character }) => character.send(blackList(realm, character)),

  [FRIEND_KIND.add]: ({ realm, character }, name) => {
    const { friends, blocked } = character.parts.social;
    if (name === character.name) refuse(ADD.self);
    if (friends.some(named(name))) refuse(ADD.known);
    if (friends.length >= MOST) refuse(ADD.full);
    const other = personNamed(realm, name) ?? refuse(ADD.away);
    if (blocked.some(named(name)) || hasBlocked(other, character.name)) refuse(ADD.blocked);
    if (applicantsOf(character).has(name)) befriend(realm, other, character);
    else askForFriendship(realm, character, other);
  },

  /** The other player keeps him as a friend. */
  [FRIEND_KIND.remove]: ({ character }, name) => {
    const { social } = character.parts;
    if (!social.friends.some(named(name))) refuse();
    social.friends = social.friends.filter((friend) => friend.name !== name);
    character.send(answer(FRIEND_KIND.remove, DONE, name));
  },

  [FRIEND_KIND.block]: ({ character }, name) => {
    const { social } = character.parts;
    if (name === character.name) refuse(BLOCK.self);
    if (social.blocked.some(named(name))) refuse(BLOCK.known);
    if (social.blocked.length >= MOST) refuse(BLOCK.full);
    const friend = social.friends.find(named(name)) ?? refuse(BLOCK.noFriend);
    social.friends = social.friends.filter((one) => one !== friend);
    social.blocked.push(friend);
    character.send(answer(FRIEND_KIND.block, DONE, name));
  },
  /** Also succeeds when the player has been unblocked already. */
  [FRIEND_KIND.unblock]: ({ character }, name) => {
    const { social } = character.parts;
    social.blocked = social.blocked.filter((one) => one.name !== name);
    character.send(answer(FRIEND_KIND.unblock, DONE, name));
  },
};

/** Reason codes for refusals without a reason. */
const usualReasons: { readonly [kind: number]: number } = {
  [FRIEND_KIND.add]: ADD.away,
  [FRIEND_KIND.block]: BLOCK.noFriend,
};

export const friendAnswers: Requests = {
  FRIENDS: {
    grant: (ask) => {
      const deed = deeds[ask.message.record] ?? refuse();
      deed(ask, ask.message.text());
    },
    refusal: ({ message }, reason = usualReasons[message.record] ?? 0) => {
      const isList = message.record === FRIEND_KIND.friends || message.record === FRIEND_KIND.blocked;
      return isList ? [] : answer(message.record, reason, message.text());
    },
  },
};

/** Deletes the requests for his friendship. */
export const forgetApplicants = (character: Character) => applicants.delete(character);

/** Informs a player's friends that he has come or gone. */
export function tellFriends(realm: Realm, character: Character, { isOnline }: { isOnline: boolean }) {
  for (const other of playersIn(realm)) {
    const friend = other.parts.social.friends.find(named(character.name));
    if (!friend || other === character) continue;
    Object.assign(friend, profileOf(character));
    other.send(answer(ONLINE, Number(isOnline), character.name));
  }
}
