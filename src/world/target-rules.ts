/** Whom the player does not want to meet, as others know it. They bind themselves here at the start. */
export const targetRules = {
  /** The fight has given this actor up. */
  isGivenUp: (_id: number) => false,
  /** Automatic hunting leaves monsters of this name alone. */
  isSpared: (_name: string) => false,
  /** Names of the player's group. */
  team: (): readonly string[] => [],
};
