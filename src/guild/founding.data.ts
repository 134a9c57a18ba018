/** The item that a player needs to found a guild. */
export const FOUNDING_ITEM = '聚义旗';
