/** The thing that founding a guild takes. */
export const FOUNDING_ITEM = '聚义旗';
