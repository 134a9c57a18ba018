/** How far a character has come in the town. Plain data, as it is kept in the file. */
export interface Progress {
  /** The task that comes next, or is under way. */
  task: number;
  begun: boolean;
  /** How much of the task is done. */
  count: number;
  /** Monsters that he has killed for the bounty. */
  hunted: number;
  /** Rewards of the bounty that have been fetched. */
  fetched: number[];
}

export const freshProgress = (): Progress => ({ task: 0, begun: false, count: 0, hunted: 0, fetched: [] });
