/** A column (to the right) and a row (downward) of the map; (0, 0) is its top-left corner. */
export interface Cell {
  x: number;
  y: number;
}

export const isSameCell = (a: Cell, b: Cell) => a.x === b.x && a.y === b.y;

/** Distance of two cells in a straight line, in cells. */
export const distance = (a: Cell, b: Cell) => Math.hypot(a.x - b.x, a.y - b.y);

/** The step of each direction. The eight directions run clockwise from up, as in `DIR_Type`; rows grow downward. */
const UNIT_STEPS: readonly Readonly<Cell>[] = [
  { x: 0, y: -1 },
  { x: 1, y: -1 },
  { x: 1, y: 0 },
  { x: 1, y: 1 },
  { x: 0, y: 1 },
  { x: -1, y: 1 },
  { x: -1, y: 0 },
  { x: -1, y: -1 },
];

/** The unit step of a direction, or undefined for an invalid number. */
export const unitStepOf = (direction: number): Readonly<Cell> | undefined => UNIT_STEPS[direction];

/** The direction whose unit step has these signs; none for the same cell. */
export function directionOf(dx: number, dy: number): number | undefined {
  const direction = UNIT_STEPS.findIndex((step) => step.x === Math.sign(dx) && step.y === Math.sign(dy));
  return direction < 0 ? undefined : direction;
}

/** The opposite direction. */
export const reverse8dis = (direction: number) => (unitStepOf(direction) ? (direction + 4) % 8 : undefined);

/** The next direction clockwise. */
export const countMoveDown = (direction: number) => (direction === 7 ? 0 : direction + 1);

/** The next direction counter-clockwise. */
export const countMoveUp = (direction: number) => (direction === 0 ? 7 : direction - 1);

/** All directions, the opposite one first, then onward clockwise. */
export const escapedir = (direction: number) =>
  unitStepOf(direction) ? UNIT_STEPS.map((_step, index) => (direction + 4 + index) % 8) : [];

/** Whether `other` is the direction or one of its two neighbours. */
export const isSameDir = (direction: number, other: number) =>
  unitStepOf(direction) !== undefined && [7, 0, 1].some((offset) => (direction + offset) % 8 === other);

/** Direction from one cell towards another; none for the same cell. */
export function getorientation(from: Cell, to: Cell): number | undefined {
  const dx = to.x - from.x;
  const dy = to.y - from.y;
  // A far cell within one column or row counts as straight ahead.
  const x = Math.abs(dy) > 2 && Math.abs(dx) <= 1 ? 0 : Math.sign(dx);
  const y = Math.abs(dx) > 2 && Math.abs(dy) <= 1 ? 0 : Math.sign(dy);
  return directionOf(x, y);
}

/**
 * Grid angle of the vector from `b` to `a`, in (0, 360]. With the acting cell first and its target second,
 * 90 means that the target lies up, 180 right, 270 down and 360 left.
 */
export function getAngle(a: Cell, b: Cell) {
  const degrees = (Math.atan2(a.y - b.y, a.x - b.x) * 180) / Math.PI;
  return degrees <= 0 ? degrees + 360 : degrees;
}

/** Number of the 45-degree sector of an angle. Sector 0 ends at 22.5 degrees; a sector includes its upper bound. */
const sector = (angle: number) => Math.max(0, Math.ceil((angle - 22.5) / 45));

/** Direction of a grid angle. */
export const get8orientation = (angle: number) => (sector(angle) + 6) % 8;

/** The sixteen-way direction to the left, at which grid angles begin. */
const SIXTEEN_WAY_LEFT = 12;
/** Upper bounds of the sixteen sectors, from the left on. As in the artwork, a sector begins at its direction. */
const SIXTEENTH_BOUNDS = [
  0.1, 44.9, 67.4, 89.9, 112.4, 134.9, 157.4, 179.9, 202.4, 224.9, 247.4, 269.9, 292.4, 314.9, 337.4, 359.9,
];

/** Sixteen-way direction of a grid angle, for the frames of effects: clockwise from up in steps of 22.5 degrees. */
export function getorientation16(angle: number) {
  const index = SIXTEENTH_BOUNDS.findIndex((bound) => angle <= bound);
  return index < 0 ? SIXTEEN_WAY_LEFT : (index + SIXTEEN_WAY_LEFT) % 16;
}

/** Screen angle in (0, 360] of a drag: 90 means down, 180 left, 270 up, 360 right. */
export const getAngleByRadian = (radian: number) => ((radian > 0 ? radian : 2 * Math.PI + radian) * 180) / Math.PI;

/** Direction of a screen angle. */
export const getMoveDirNumberByAngle = (angle: number) => (sector(angle) + 2) % 8;
