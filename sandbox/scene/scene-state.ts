/** Whom a player attacks. */
export const MODE = { peace: 1, team: 4, guild: 5, redNames: 6 } as const;

/** What the buttons of the screen keep of a character. Plain data, as it is kept in the file. */
export const freshScene = () => ({
  /** A newcomer hurts no other player, and can heal everybody. */
  attackMode: MODE.peace as number,
  /** The day on which he was here last, and for how many seconds. */
  day: '',
  seconds: 0,
  /** Gifts by their names, with the day on which he took them. */
  taken: {} as Record<string, string>,
});
