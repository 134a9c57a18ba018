/** Titles that players can wear. */
export const titles = ['青溪新秀', '百步穿杨', '气定神闲', '青溪勇士', '百毒不侵'] as const;

/** Pictures of each title: over the head, in a list, an unused one, and the plaque of the window. */
export const PICTURES_PER_TITLE = 4;
/**
 * Number of the first title's picture. The shop takes the pictures of titles from the pack "items", everything else
 * from the pack "title". So both packs have them, at numbers that no item uses.
 */
export const FIRST_TITLE_PICTURE = 2000;

export const titlePictureNumber = (name: string): number =>
  FIRST_TITLE_PICTURE + (titles as readonly string[]).indexOf(name) * PICTURES_PER_TITLE;
