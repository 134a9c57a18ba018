/** A newcomer hurts no other player, and can heal everybody. */
const PEACE = 1;

/** What the buttons of the screen keep of a character. Plain data, as it is kept in the file. */
export const freshScene = () => ({
  attackMode: PEACE,
  /** The day on which he was here last, and for how many seconds. */
  day: '',
  seconds: 0,
  /** Gifts by their names, with the day on which he took them. */
  taken: {} as Record<string, string>,
});
