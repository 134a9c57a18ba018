import { ColorMatrixFilter, type Container } from 'pixi.js';

/** The filters that have been made, by the colour that tints the grey. */
const greyFilters = new Map<number, ColorMatrixFilter>();

function getGreyFilter(tint: number) {
  const cachedFilter = greyFilters.get(tint);
  if (cachedFilter) return cachedFilter;
  const filter = new ColorMatrixFilter();
  // At the default resolution of 1, grey pictures would also be blurred.
  filter.resolution = 'inherit';
  filter.tint(tint, false);
  // Red, green and blue count a third each.
  filter.greyscale(0.33, true);
  greyFilters.set(tint, filter);
  return filter;
}

/** Takes the colour out of a view and all below it. */
export function setGrey(view: Container, isGrey: boolean, tint = 0xffffff) {
  // The filter needs a graphics card, and without a page, as in tests, there is none.
  if (typeof document === 'undefined') return;
  view.filters = isGrey ? [getGreyFilter(tint)] : [];
}
