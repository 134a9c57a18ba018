/** Attack modes, by the client's numbers. */
export const ATTACK_MODE = { peace: 1, team: 4, guild: 5, redNames: 6 } as const;

/** What the main screen keeps of a character. Plain data, as it is kept in the file. */
export const freshSceneState = () => ({
  /** In this mode a new character can't hurt other players, and can heal all of them. */
  attackMode: ATTACK_MODE.peace as number,
  /** The day on which he was here last, and for how many seconds. */
  day: '',
  seconds: 0,
  /** Gifts by their names, with the day on which he took them. */
  taken: {} as Record<string, string>,
});
