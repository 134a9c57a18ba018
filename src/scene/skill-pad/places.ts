/** Where the eight slots of both layouts lie, counted to the left and up from the pad's own corner of the screen. */

type Place = readonly [left: number, up: number];

export const SLOT_SIZE = 66;
const FIRST = 40;
const STEP = 73;

const at = (column: number, row: number): Place => [FIRST + STEP * column, FIRST + STEP * row];

/** Around the attack button, the nearest ones first. */
export const gridPlaces: readonly Place[] = [
  at(2, 0),
  at(2, 1),
  at(2, 2),
  at(1, 2),
  at(0, 2),
  at(3, 1),
  at(1, 3),
  at(0, 3),
];

export const attackPlace: Place = [70, 70];
export const stormPlace = at(3, 0);

/** Distance of the slots from the wheel's middle, which is the corner. */
export const WHEEL_RADIUS = 190;

/** Four slots are in view at a time, from below to above; a quarter turn brings the other four. */
export const wheelPlaces: readonly Place[] = Array.from({ length: 8 }, (_, slot) => {
  const turn = ((slot < 4 ? 168.75 : 348.75) - 22.5 * slot) * (Math.PI / 180);
  return [-WHEEL_RADIUS * Math.cos(turn), WHEEL_RADIUS * Math.sin(turn)];
});
