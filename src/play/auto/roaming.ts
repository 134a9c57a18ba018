import type { ObjectRole } from '../../world/actors/object-role';
import { AStart } from '../../world/map/a-start';
import { isWalkable } from '../../world/map/cells';
import type { Cell } from '../../world/map/directions';

/** Maps smaller than this are roamed as a whole. */
const SMALL = { width: 72, height: 48 };
const BOX = { width: 24, height: 16 };
/** Places of the eight boxes around the player's own, in boxes to the right and down. */
const BOXES = [
  [-1, -1],
  [0, -1],
  [1, -1],
  [1, 0],
  [1, 1],
  [0, 1],
  [-1, 1],
  [-1, 0],
] as const;
const TRIES = 20;
/** How often the player may be found standing still before he gets another place to go to. */
const PATIENCE = 3;

const randomBetween = (min: number, max: number) => min + Math.floor(Math.random() * (max - min + 1)) - 1;

/** A random cell that the player can walk to, in the box whose upper left corner is `left`, `top`. */
function randomPoint(own: ObjectRole, left: number, top: number, width: number, height: number): Cell | null {
  for (let tries = 0; tries < TRIES; tries++) {
    const cell = { x: randomBetween(left, left + width), y: randomBetween(top, top + height) };
    if (cell.x <= 0 || cell.y <= 0 || !isWalkable(cell)) continue;
    if (AStart.find2path(own.grid, cell).length > 0) return cell;
  }
  return null;
}

/** Where automatic hunting goes when there is no monster to fight. */
export const roaming = {
  randPos: null as Cell | null,
  /** −1: the next direction is left to chance. */
  goDir: -1,
  errCount: 0,

  /** Chooses a place to go to. */
  getPos(own: ObjectRole) {
    const { maxX, maxY } = AStart;
    const isSmall = maxX < SMALL.width && maxY < SMALL.height;
    this.randPos = isSmall ? randomPoint(own, 0, 0, maxX, maxY) : null;
    if (this.randPos) return;
    const goesAhead = BOXES[this.goDir] !== undefined;
    this.goDir = goesAhead ? (own.cur_dir ?? 0) : Math.floor(Math.random() * BOXES.length);
    const [right, down] = BOXES[this.goDir] ?? BOXES[0];
    const left = own.grid.x - BOX.width / 2 + right * BOX.width;
    const top = own.grid.y - BOX.height / 2 + down * BOX.height;
    this.randPos = randomPoint(own, left, top, BOX.width, BOX.height);
    if (!this.randPos) this.goDir = -1;
  },

  /** The player stands although he has a place to go to. After some time he wants another one. */
  countRest() {
    this.errCount += 1;
    if (this.errCount <= PATIENCE) return;
    this.errCount = 0;
    this.goDir = -1;
    this.randPos = null;
  },
};
