/** A position on the skill pad, counted to the left and up from its lower right corner. */
type Offset = readonly [left: number, up: number];

export const SLOT_SIZE = 66;
const FIRST_SLOT_OFFSET = 40;
const SLOT_SPACING = 73;

/** The place of a skill in the grid. Columns count from the right, rows from below. */
const gridOffset = (column: number, row: number): Offset => [
  FIRST_SLOT_OFFSET + SLOT_SPACING * column,
  FIRST_SLOT_OFFSET + SLOT_SPACING * row,
];

/** The eight slots of the grid, which lie around the attack button. */
export const gridSlotOffsets: readonly Offset[] = [
  gridOffset(2, 0),
  gridOffset(2, 1),
  gridOffset(2, 2),
  gridOffset(1, 2),
  gridOffset(0, 2),
  gridOffset(3, 1),
  gridOffset(1, 3),
  gridOffset(0, 3),
];

export const attackButtonOffset: Offset = [70, 70];
export const stormButtonOffset = gridOffset(3, 0);

/** Distance of the slots from the wheel's middle, which is the corner. */
export const WHEEL_RADIUS = 190;

/** Angles between two slots of the wheel, and of the lowest visible one. */
const SLOT_DEGREES = 22.5;
const LOWEST_SLOT_DEGREES = 168.75;

/** The eight slots of the wheel. Four are visible at a time, the lowest first. A quarter turn shows the other four. */
export const wheelSlotOffsets: readonly Offset[] = Array.from({ length: 8 }, (_, slot) => {
  const quarterDegrees = slot < 4 ? 0 : 90;
  const degrees = LOWEST_SLOT_DEGREES + quarterDegrees - SLOT_DEGREES * (slot % 4);
  const angle = degrees * (Math.PI / 180);
  return [-WHEEL_RADIUS * Math.cos(angle), WHEEL_RADIUS * Math.sin(angle)];
});
