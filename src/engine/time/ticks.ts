/** Game logic ticks this often a second, whatever the screen's rate. */
export const TICKS_PER_SECOND = 59;
