/** Size of every screen in design units; the height is kept, the width follows the window. */
export const DESIGN_WIDTH = 1136;
export const DESIGN_HEIGHT = 600;

/** Where the page shows the game: for what stands over the canvas as an element of the page. */
export const screen = {
  /** `null` without a page. */
  frame: null as HTMLElement | null,
  /** CSS pixels for one design unit. */
  scale: 1,
};
