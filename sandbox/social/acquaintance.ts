import type { Mail } from './mail';

/** Someone whom a character knows, as he was when they last heard of each other. */
export interface Friend {
  name: string;
  /** 0 warrior, 1 wizard, 2 Taoist. */
  job: number;
  sex: number;
  level: number;
  /** When he was in the world last. */
  seen: number;
}

/** What a character keeps of others. Plain data, as it is kept in the file. */
export const freshAcquaintance = () => ({
  friends: [] as Friend[],
  blocked: [] as Friend[],
  mails: [] as Mail[],
  takesInvitations: true,
  /** The town has greeted him. */
  isGreeted: false,
  /** Townspeople who have sent him something because he is their friend. */
  thankedBy: [] as string[],
});
