/** When the player last cast spells for himself and his creature. */
export const lastCast = { cure: -1, summon: 0 };
