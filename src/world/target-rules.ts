/** Whom the player does not want to meet, as others know it. They bind themselves here at the start. */
export const targetRules = {
  /** The fight has given this actor up. */
  isGivenUp: (_id: number) => false,
  /** Names of the player's group. */
  team: (): readonly string[] => [],
};
