import { type Bodies, type Body, fieldsOf, lineOf, table, uncoded } from '../wire/body';

/** A friend as the server lists him. `offline` is the time at which he logged out. */
const FRIEND = ['name', 'job', 'sex', 'level', 'online', 'guild', 'offline'] as const;
export type FriendFields = ReturnType<typeof fieldsOf<(typeof FRIEND)[number]>>;
type FriendInput = { readonly [Field in keyof FriendFields]?: string | number };

/** What a request about friends asks for; its answer has the same number. */
export const FRIEND_KIND = { friends: 0, add: 1, remove: 2, blocked: 3, block: 4, unblock: 5 } as const;
/** Value of `tag` when a player has become a friend. */
const ADDED = 12;

const friends = table(FRIEND, { fields: ',', rows: '|' });

/**
 * An answer about friends. Its record field tells what it contains: a list of friends or blocked players, or the name
 * of one player. A new friend comes as one row of the list. Only the lists are in 6-bit code.
 */
const friendAnswer: Body<
  { list: FriendFields[]; name: string },
  { readonly list: readonly FriendInput[] } | { readonly name: string } | { readonly added: FriendInput }
> = {
  read(message) {
    if (message.record === FRIEND_KIND.friends) return { list: friends.read(message), name: '' };
    const text = uncoded.read(message);
    const isNewFriend = message.record === FRIEND_KIND.add && message.tag === ADDED;
    if (!isNewFriend) return { list: [], name: text.split('\0')[0] ?? '' };
    const friend = fieldsOf(FRIEND, text, ',');
    return { list: [friend], name: friend.name };
  },
  write(value, code) {
    if ('list' in value) return { ...friends.write(value.list, code), record: FRIEND_KIND.friends };
    if ('name' in value) return { raw: value.name };
    return { raw: lineOf(FRIEND, value.added, ','), record: FRIEND_KIND.add, tag: ADDED };
  },
};

export const friendBodies = { FRIENDS: friendAnswer } satisfies Bodies;
