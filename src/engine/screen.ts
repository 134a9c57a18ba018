/** Where the page shows the game: for what stands over the canvas as an element of the page. */
export const screen = {
  /** `null` without a page. */
  frame: null as HTMLElement | null,
  /** CSS pixels for one design unit. */
  scale: 1,
  /** In design units. */
  height: 600,
};
