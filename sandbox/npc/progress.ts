/** How far a character has come in the town. Plain data, as it is kept in the file. */
export interface Progress {
  /** The task that comes next, or is under way. */
  task: number;
  begun: boolean;
  /** What has been done for it. */
  count: number;
  /** Monsters of the bounty. */
  hunted: number;
  /** Rewards of the bounty that have been fetched. */
  fetched: number[];
}

export const freshProgress = (): Progress => ({ task: 0, begun: false, count: 0, hunted: 0, fetched: [] });
