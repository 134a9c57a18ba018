import { screen } from '../device/screen';
import type { Touch } from './pointer-event';

/** How far a finger or the mouse slips in an ordinary tap or click, in CSS pixels. */
const TOUCH_SLOP_PIXELS = { finger: 10, mouse: 4 };

/**
 * How far a touch may move before it is a drag, in design units: at least `minDistance`, and on a small screen at least
 * as far as a hand slips.
 */
export const dragThreshold = ({ isMouse }: Touch, minDistance = 0) =>
  Math.max(minDistance, (isMouse ? TOUCH_SLOP_PIXELS.mouse : TOUCH_SLOP_PIXELS.finger) / screen.scale);

/** How far a touch is from where it began. */
export const distanceMoved = ({ x, y, startX, startY }: Touch) => Math.hypot(x - startX, y - startY);
