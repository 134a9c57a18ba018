/** A member, as he was when he was seen last. */
interface Member {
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

interface Applicant extends Member {
  /** When he asked. */
  at: number;
}

/** What happened: a kind of the guild's log, and up to three names or words that belong to it. */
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
  titles: Title[];
  applicants: Applicant[];
  /** Whoever applies comes in at once. */
  isOpen: boolean;
  /** The lowest level of a new member. */
  level: number;
  takesAllies: boolean;
  /** Names of other guilds. */
  follows: string[];
  wars: string[];
  allies: string[];
  /** Guilds that ask for an alliance. */
  suitors: string[];
  /** The oldest first. */
  log: Deed[];
}
