/**
 * Pictures of the pack "dialog", which the pages of the NPCs show, by their numbers. None has the number 0: on a page
 * it stands for "no picture".
 */
export const dialogPictures = {
  slot: 1,
  button: 2,
  buttonDown: 3,
  track: 4,
  fill: 5,
  tab: 6,
  tabOn: 7,
  /** Background of a whole window. */
  scroll: 8,
  meadow: 9,
  lake: 10,
  cave: 11,
  /** Background of the page for a dead player, and his two choices. */
  fallen: 12,
  riseHere: 13,
  riseHome: 14,
} as const;
export type DialogPicture = keyof typeof dialogPictures;

/** Animations: the first picture, and how many there are. */
export const dialogAnimations = { forge: [16, 12], sparks: [28, 12] } as const;
export type DialogAnimation = keyof typeof dialogAnimations;
