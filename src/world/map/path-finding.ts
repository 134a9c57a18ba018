import { type Cell, directionOf, distance, isSameCell, stepOf } from './directions';
import { WALKABLE, type WalkMatrix } from './walk-matrix';

/** The order in which the short search looks around: it decides which of several equal paths is taken. */
const NEIGHBOURS = [0, 7, 1, 4, 5, 3, 6, 2];
const MOST_EXPANSIONS = 150;

interface SearchNode extends Cell {
  g: number;
  f: number;
  father: SearchNode | null;
  closed: boolean;
}

/**
 * The short search, for taps, chases and hunting: it gives up after 150 expansions and goes around actors in the way,
 * except on the goal itself. Returns the cells to walk, the goal last; none when there is no path.
 */
export function findShortPath(matrix: WalkMatrix, from: Cell, to: Cell, isOccupied: (cell: Cell) => boolean): Cell[] {
  const width = matrix[0]?.length ?? 0;
  const seen = new Map<number, SearchNode>();
  const open: SearchNode[] = [];
  let current: SearchNode = { x: from.x, y: from.y, g: 0, f: distance(from, to), father: null, closed: true };
  seen.set(from.y * width + from.x, current);
  if (isSameCell(from, to)) return [{ x: to.x, y: to.y }];

  for (let expansions = 0; expansions < MOST_EXPANSIONS; expansions++) {
    current.closed = true;
    for (const direction of NEIGHBOURS) {
      const step = stepOf(direction);
      if (!step) continue;
      const cell = { x: current.x + step.x, y: current.y + step.y };
      if (matrix[cell.y]?.[cell.x] !== WALKABLE) continue;
      const key = cell.y * width + cell.x;
      const known = seen.get(key);
      const g = current.g + 1;
      if (known && (known.closed || known.g <= g)) continue;
      if (!known && !isSameCell(cell, to) && isOccupied(cell)) continue;
      const way = { g, f: g + distance(cell, to), father: current };
      if (known) {
        Object.assign(known, way);
      } else {
        const node = { ...cell, ...way, closed: false };
        seen.set(key, node);
        open.push(node);
      }
    }
    // Of equal nodes the earliest in the list wins.
    let best = 0;
    let least = Number.POSITIVE_INFINITY;
    for (let index = 0; index < open.length; index++) {
      const f = open[index]?.f ?? least;
      if (f >= least) continue;
      least = f;
      best = index;
    }
    const [next] = open.splice(best, 1);
    if (!next) return [];
    current = next;
    if (isSameCell(current, to)) return pathTo(current);
  }
  return [];
}

function pathTo(goal: SearchNode): Cell[] {
  const cells: Cell[] = [];
  for (let node = goal; node.father; node = node.father) cells.push({ x: node.x, y: node.y });
  return cells.reverse();
}

/** The order in which directions are tried when neither the goal's direction nor the previous one leads nearer. */
const STRAIGHT_FIRST = [0, 2, 4, 6, 1, 3, 5, 7];

/**
 * The long search, over the whole map: a path with the fewest steps that keeps its direction where it can, so that the
 * player can run. Returns the cells to walk, the goal last; none when there is no path. `occupied` cells are avoided.
 */
export function findLongPath(matrix: WalkMatrix, from: Cell, to: Cell, occupied: Iterable<Cell>): Cell[] {
  const columns = matrix[0]?.length ?? 0;
  const isInside = ({ x, y }: Cell) => x >= 0 && y >= 0 && x < columns && y < matrix.length;
  if (!isInside(from) || !isInside(to) || isSameCell(from, to)) return [];

  // With a border of blocked cells, no step has to be checked for leaving the map.
  const width = columns + 2;
  const indexOf = ({ x, y }: Cell) => (y + 1) * width + x + 1;
  const occupiedIndexes = [...occupied].filter(isInside).map(indexOf);
  const steps = stepsToGoal(matrix, width, occupiedIndexes, indexOf(from), indexOf(to));
  const path: Cell[] = [];
  let cell = from;
  let direction = 0;
  for (let stepsLeft = steps[indexOf(from)] ?? BLOCKED; stepsLeft > 0; stepsLeft--) {
    const isNearer = (way: number) => steps[indexOf(neighbour(cell, way))] === stepsLeft - 1;
    const ahead = directionOf(to.x - cell.x, to.y - cell.y) ?? direction;
    direction = [ahead, direction, ...STRAIGHT_FIRST].find(isNearer) ?? direction;
    cell = neighbour(cell, direction);
    path.push(cell);
  }
  return path;
}

function neighbour({ x, y }: Cell, direction: number): Cell {
  const step = stepOf(direction);
  return { x: x + (step?.x ?? 0), y: y + (step?.y ?? 0) };
}

// These take the place of a number of steps.
const BLOCKED = -1;
const UNKNOWN = -2;

/** Number of steps to the goal for every cell that is at most as far as the start. */
function stepsToGoal(matrix: WalkMatrix, width: number, occupied: number[], start: number, goal: number) {
  const steps = new Int32Array(width * (matrix.length + 2)).fill(BLOCKED);
  let index = width + 1;
  for (const row of matrix) {
    for (const value of row) steps[index++] = value === WALKABLE ? UNKNOWN : BLOCKED;
    index += 2;
  }
  for (const cell of occupied) steps[cell] = BLOCKED;
  if (steps[goal] === BLOCKED) return steps;
  // The player may stand on a blocked cell.
  steps[start] = UNKNOWN;
  steps[goal] = 0;
  const around = [-width - 1, -width, -width + 1, -1, 1, width - 1, width, width + 1];
  const queue = new Int32Array(steps.length);
  queue[0] = goal;
  for (let read = 0, written = 1; read < written && steps[start] === UNKNOWN; read++) {
    const cell = queue[read] ?? 0;
    const next = (steps[cell] ?? 0) + 1;
    for (const offset of around) {
      if (steps[cell + offset] !== UNKNOWN) continue;
      steps[cell + offset] = next;
      queue[written++] = cell + offset;
    }
  }
  return steps;
}
