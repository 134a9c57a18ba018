/** Titles that players can wear. */
export const titles = ['青溪新秀', '百步穿杨', '气定神闲', '青溪勇士', '百毒不侵'] as const;

/** Pictures of each title in the pack "title": over the head, in a list, one to spare, and as the window's plaque. */
export const TITLE_PICTURES = 4;

export const titleLooks = (name: string): number => (titles as readonly string[]).indexOf(name) * TITLE_PICTURES;
