import type { ObjectRole } from '../../world/actors/object-role';
import { AStart } from '../../world/map/a-start';
import { isWalkable } from '../../world/map/cells';
import type { Cell } from '../../world/map/directions';

/** Maps smaller than this are roamed as a whole. */
const SMALL_MAP_CELLS = { width: 72, height: 48 };
const BOX_CELLS = { width: 24, height: 16 };
/** Where the eight boxes around the player's own lie, in boxes to the right and down. */
const BOX_OFFSETS = [
  [-1, -1],
  [0, -1],
  [1, -1],
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
] as const;
const MAX_TRIES = 20;
/** After more checks that find the player standing still, he gets another place to go to. */
const MAX_IDLE_CHECKS = 3;

const randomBetween = (min: number, max: number) => min + Math.floor(Math.random() * (max - min + 1)) - 1;

/** Finds a random cell that the player can walk to, in the box whose upper left corner is `left`, `top`. */
function randomPoint(own: ObjectRole, left: number, top: number, width: number, height: number): Cell | null {
  for (let tries = 0; tries < MAX_TRIES; tries++) {
    const cell = { x: randomBetween(left, left + width), y: randomBetween(top, top + height) };
    if (cell.x <= 0 || cell.y <= 0 || !isWalkable(cell)) continue;
    if (AStart.find2path(own.grid, cell).length > 0) return cell;
  }
  return null;
}

/** Where automatic hunting goes when there is no monster to fight. */
export const roaming = {
  /** The place to go to. */
  randPos: null as Cell | null,
  /** Index of the last box in `BOX_OFFSETS`. With −1, the next box is left to chance. */
  goDir: -1,
  /** Counts the checks that found the player standing still. */
  errCount: 0,

  /** Chooses a place to go to. On a large map it lies ahead of the player or, if that has failed, at a random side. */
  getPos(own: ObjectRole) {
    const { maxX, maxY } = AStart;
    const isSmall = maxX < SMALL_MAP_CELLS.width && maxY < SMALL_MAP_CELLS.height;
    this.randPos = isSmall ? randomPoint(own, 0, 0, maxX, maxY) : null;
    if (this.randPos) return;
    // `goDir` is -1 at first and after a failure.
    const goesAhead = BOX_OFFSETS[this.goDir] !== undefined;
    this.goDir = goesAhead ? (own.cur_dir ?? 0) : Math.floor(Math.random() * BOX_OFFSETS.length);
    const [right, down] = BOX_OFFSETS[this.goDir] ?? BOX_OFFSETS[0];
    const left = own.grid.x - BOX_CELLS.width / 2 + right * BOX_CELLS.width;
    const top = own.grid.y - BOX_CELLS.height / 2 + down * BOX_CELLS.height;
    this.randPos = randomPoint(own, left, top, BOX_CELLS.width, BOX_CELLS.height);
    if (!this.randPos) this.goDir = -1;
  },

  /** Called when the player stands although he has a place to go to. After some time he gets another one. */
  countIdleCheck() {
    this.errCount += 1;
    if (this.errCount <= MAX_IDLE_CHECKS) return;
    this.errCount = 0;
    this.goDir = -1;
    this.randPos = null;
  },
};
