// Kinds of items, as the server sends them in `StdMode`.
export const KIND_POTION = 0;
/** Incense and the like. */
export const KIND_INCENSE = 1;
/** Teleport stones and other scrolls with several uses. */
export const KIND_CHARGED_SCROLL = 2;
export const KIND_SCROLL = 3;
/** Books from which skills are learned. */
export const KIND_SKILL_BOOK = 4;
export const KIND_MALE_CLOTHES = 10;
export const KIND_FEMALE_CLOTHES = 11;
export const KIND_HAT = 16;
/** Amulets and poisons. */
export const KIND_AMULET = 25;
/** Packs of other items, and scrolls that give experience. */
export const KIND_BUNDLE = 31;
export const KIND_SHIELD = 48;
/** Orbs that collect experience. */
export const KIND_EXPERIENCE_ORB = 49;
export const KIND_MALE_FASHION = 66;
export const KIND_FEMALE_FASHION = 67;
/** Items that have many uses and stay in the bag when used. */
export const KIND_REUSABLE = 211;
