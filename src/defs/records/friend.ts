import { type BodyCodec, type BodyCodecs, gbkText, joinFields, splitFields, textTable } from '../wire/body';

/** A friend as the server lists him. `offline` is the time at which he logged out. */
const FRIEND_FIELDS = ['name', 'job', 'sex', 'level', 'online', 'guild', 'offline'] as const;
export type FriendFields = ReturnType<typeof splitFields<(typeof FRIEND_FIELDS)[number]>>;
type FriendInput = { readonly [Field in keyof FriendFields]?: string | number };

/** What a request about friends asks for; its answer has the same number. */
export const FRIEND_REQUEST = { friends: 0, add: 1, remove: 2, blocked: 3, block: 4, unblock: 5 } as const;
/** Value of `tag` when a player has become a friend. */
const FRIEND_ADDED = 12;

const friends = textTable(FRIEND_FIELDS, { fields: ',', rows: '|' });

/**
 * An answer about friends. Its record field tells what it contains: a list of friends or blocked players, or the name
 * of one player. A new friend comes as one row of the list. Only the lists are in 6-bit code.
 */
const friendAnswerBody: BodyCodec<
  { list: FriendFields[]; name: string },
  { readonly list: readonly FriendInput[] } | { readonly name: string } | { readonly added: FriendInput }
> = {
  /** Reads a list of friends, or the name of the one player whom the answer is about. */
  read(message) {
    const { record: request, tag: result } = message;
    if (request === FRIEND_REQUEST.friends) return { list: friends.read(message), name: '' };
    const text = gbkText.read(message);
    const isNewFriend = request === FRIEND_REQUEST.add && result === FRIEND_ADDED;
    if (!isNewFriend) return { list: [], name: text.split('\0')[0] ?? '' };
    const friend = splitFields(FRIEND_FIELDS, text, ',');
    return { list: [friend], name: friend.name };
  },
  /** Writes a list of friends, the name of the one player whom the answer is about, or a new friend. */
  write(value, encoder) {
    if ('list' in value) return { ...friends.write(value.list, encoder), record: FRIEND_REQUEST.friends };
    if ('name' in value) return { raw: value.name };
    return { raw: joinFields(FRIEND_FIELDS, value.added, ','), record: FRIEND_REQUEST.add, tag: FRIEND_ADDED };
  },
};

export const friendBodies = { FRIENDS: friendAnswerBody } satisfies BodyCodecs;
