import type { Mail } from './mail';

/** A friend of a character, or a player whom he has blocked, as he was when he was seen last. */
export interface Friend {
  name: string;
  /** 0 warrior, 1 wizard, 2 Taoist. */
  job: number;
  sex: number;
  level: number;
  /** When he was in the world last. */
  seen: number;
}

/** A character's friends, mails and the like. Plain data, as it is kept in the file. */
export const freshSocialData = () => ({
  friends: [] as Friend[],
  blocked: [] as Friend[],
  mails: [] as Mail[],
  takesInvitations: true,
  /** He has received the mail that greets new players. */
  isGreeted: false,
  /** Names of simulated players who have sent him a gift as a new friend. */
  thankedBy: [] as string[],
});
