/** A member, as he was when he was seen last. */
export interface Member {
  name: string;
  /** 0 warrior, 1 wizard, 2 Taoist. */
  job: number;
  /** 0 male, 1 female. */
  sex: number;
  level: number;
  /** When he was in the world last. */
  seen: number;
}

interface Title {
  name: string;
  /** How many may bear it. */
  most: number;
  members: Member[];
}

/** An entry of the guild's log: its kind, and up to three names or words for its text. */
interface Deed {
  kind: number;
  names: readonly string[];
  at: number;
}

/** A guild, as the file keeps it. */
export interface Guild {
  name: string;
  notice: string;
  /** The first is the leader's and he alone bears it; the second is what new members get. */
  titles: [leader: Title, member: Title, ...others: Title[]];
  /** Players who want to join; `seen` is the time when they applied. */
  applicants: Member[];
  /** Applicants become members at once. */
  isOpen: boolean;
  /** The lowest level of a new member. */
  level: number;
  takesAllies: boolean;
  /** Names of other guilds. */
  follows: string[];
  allies: string[];
  /** Guilds that ask for an alliance. */
  suitors: string[];
  wars: { guild: string; until: number }[];
  /** The oldest first. */
  log: Deed[];
}

/** This word is part of the leader's title: by it his client knows what he may do. */
export const LEADER = '掌门人';

/** Most members of one guild. */
export const MOST_MEMBERS = 100;
const LONGEST_LOG = 100;

export const membersOf = ({ titles }: Guild): Member[] => titles.flatMap(({ members }) => members);

export const leaderOf = ({ titles: [{ members }] }: Guild): string => members[0]?.name ?? '';

export const titleOf = ({ titles }: Guild, name: string): Title | undefined =>
  titles.find(({ members }) => members.some((member) => member.name === name));

export const guildOf = (guilds: readonly Guild[], name: string): Guild | undefined =>
  guilds.find((guild) => titleOf(guild, name));

/** Kinds of entries in the log, by the client's numbers. */
export const DEED = {
  founded: 1,
  accepted: 2,
  invited: 3,
  kicked: 4,
  left: 5,
  titled: 6,
  transferred: 7,
  allied: 8,
  parted: 9,
  war: 10,
  followed: 11,
  unfollowed: 12,
} as const;

export function note(guild: Guild, deed: keyof typeof DEED, ...names: string[]) {
  guild.log.push({ kind: DEED[deed], names, at: Date.now() });
  guild.log.splice(0, guild.log.length - LONGEST_LOG);
}

/** Whether a name or title can be used. The client splits texts that contain it at signs and spaces. */
export const isGoodName = (name: string): boolean => /^[\p{L}\p{N}]{1,10}$/u.test(name);
