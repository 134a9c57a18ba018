/** Design size of the game, in design units. The height is fixed, the width follows the window. */
export const DESIGN_WIDTH = 1136;
export const DESIGN_HEIGHT = 600;

/** Where the game lies in the page, for HTML elements that lie over the canvas. */
export const screen = {
  /** `null` if there is no page, as in tests. */
  container: null as HTMLElement | null,
  /** CSS pixels for one design unit. */
  scale: 1,
};
