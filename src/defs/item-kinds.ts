// Kinds of items, as the server sends them in `StdMode`.
export const POTION = 0;
/** Incense and the like. */
export const PROVISIONS = 1;
/** Teleport stones and other scrolls with several uses. */
export const CHARGED_SCROLL = 2;
export const SCROLL = 3;
/** Books from which skills are learned. */
export const BOOK = 4;
export const MALE_CLOTHES = 10;
export const FEMALE_CLOTHES = 11;
export const HAT = 16;
/** Amulets and poisons. */
export const AMULET = 25;
/** Packs of other items, and scrolls that give experience. */
export const BUNDLE = 31;
export const SHIELD = 48;
/** Orbs that collect experience. */
export const EXPERIENCE_ORB = 49;
export const MALE_FASHION = 66;
export const FEMALE_FASHION = 67;
/** Items that have many uses and stay in the bag when used. */
export const LASTING = 211;
