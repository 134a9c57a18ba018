import { ColorMatrixFilter, type Container } from 'pixi.js';

/** Filters by the colour that tints the grey. */
const filters = new Map<number, ColorMatrixFilter>();

function greyUnder(tint: number) {
  const known = filters.get(tint);
  if (known) return known;
  const filter = new ColorMatrixFilter();
  // At the default resolution of 1, grey pictures would also be blurred.
  filter.resolution = 'inherit';
  filter.tint(tint, false);
  filter.greyscale(0.33, true);
  filters.set(tint, filter);
  return filter;
}

/** Takes the colour out of a view and all below it. */
export function setGrey(view: Container, on: boolean, tint = 0xffffff) {
  // The filter needs a graphics card, and without a page, as in tests, there is none.
  if (typeof document === 'undefined') return;
  view.filters = on ? [greyUnder(tint)] : [];
}
