/** Titles that players can wear. */
export const titles = ['青溪新秀', '百步穿杨', '气定神闲', '青溪勇士', '百毒不侵'] as const;

/** Pictures of each title: over the head, in a list, one to spare, and as the window's plaque. */
export const TITLE_PICTURES = 4;
/**
 * Number of the first. The shop shows titles by the pack "items", everything else by the pack "title": both have them, at
 * numbers that no item has.
 */
export const FIRST_TITLE_PICTURE = 2000;

export const titleLooks = (name: string): number =>
  FIRST_TITLE_PICTURE + (titles as readonly string[]).indexOf(name) * TITLE_PICTURES;
