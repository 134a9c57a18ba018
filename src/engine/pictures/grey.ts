import { ColorMatrixFilter, type Container } from 'pixi.js';

/** By the colour that lies over the grey. */
const filters = new Map<number, ColorMatrixFilter>();

function greyUnder(tint: number) {
  const known = filters.get(tint);
  if (known) return known;
  const filter = new ColorMatrixFilter();
  // At the default of 1 whatever is grey would also be blurred.
  filter.resolution = 'inherit';
  filter.tint(tint, false);
  filter.greyscale(0.33, true);
  filters.set(tint, filter);
  return filter;
}

/** Takes the colour out of a view and all below it. */
export function setGrey(view: Container, on: boolean, tint = 0xffffff) {
  // The filter asks the graphics card for its abilities; without a screen there is none.
  if (typeof document === 'undefined') return;
  view.filters = on ? [greyUnder(tint)] : [];
}
