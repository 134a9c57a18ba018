import { ColorMatrixFilter, type Container } from 'pixi.js';

let filter: ColorMatrixFilter | null = null;

/** Takes the colour out of a view and all below it. */
export function setGrey(view: Container, on: boolean) {
  // The filter asks the graphics card for its abilities; without a screen there is none.
  if (typeof document === 'undefined') return;
  if (on && !filter) {
    filter = new ColorMatrixFilter();
    // At the default of 1 whatever is grey would also be blurred.
    filter.resolution = 'inherit';
    filter.greyscale(0.33, false);
  }
  view.filters = on && filter ? [filter] : [];
}
