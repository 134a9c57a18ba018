import { screen } from '../device/screen';
import type { Touch } from './pointer-event';

/** So far a hand slips in an ordinary tap or click, in CSS pixels. */
const SLIP = { finger: 10, mouse: 4 };

/** Design units that a touch may go before it is a drag: at least `units`, and on a small screen what the hand slips. */
export const slip = ({ isMouse }: Touch, units = 0) =>
  Math.max(units, (isMouse ? SLIP.mouse : SLIP.finger) / screen.scale);

/** How far a touch is from where it began. */
export const wayOf = ({ x, y, startX, startY }: Touch) => Math.hypot(x - startX, y - startY);
