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
interface LogEntry {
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
  /** Names of other guilds: those that it watches on its list of relations, and its allies. */
  follows: string[];
  allies: string[];
  /** Guilds that ask for an alliance. */
  suitors: string[];
  wars: { guild: string; until: number }[];
  /** The oldest first. */
  log: LogEntry[];
}

/** This word is part of the leader's title: by it his client knows what he may do. */
export const LEADER_TITLE = '掌门人';

/** Most members of one guild. */
export const MAX_MEMBERS = 100;
const MAX_LOG_ENTRIES = 100;

export const membersOf = ({ titles }: Guild): Member[] => titles.flatMap(({ members }) => members);

export const leaderName = ({ titles: [{ members }] }: Guild): string => members[0]?.name ?? '';

export const titleOfMember = ({ titles }: Guild, name: string): Title | undefined =>
  titles.find(({ members }) => members.some((member) => member.name === name));

export const guildOfMember = (guilds: readonly Guild[], name: string): Guild | undefined =>
  guilds.find((guild) => titleOfMember(guild, name));

/** Kinds of entries in the log, by the client's numbers. */
export const LOG_ENTRY_KIND = {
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

export function addLogEntry(guild: Guild, kind: keyof typeof LOG_ENTRY_KIND, ...names: string[]) {
  guild.log.push({ kind: LOG_ENTRY_KIND[kind], names, at: Date.now() });
  guild.log.splice(0, guild.log.length - MAX_LOG_ENTRIES);
}

/** Whether a name or title can be used. The client splits texts that contain it at signs and spaces. */
export const isValidName = (name: string): boolean => /^[\p{L}\p{N}]{1,10}$/u.test(name);
