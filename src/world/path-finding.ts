import { type Cell, countMoveDown, getorientation, stepOf } from './directions';
import type { WalkMatrix } from './walk-matrix';

/** The order in which the short search looks around: it decides which of several equal paths is taken. */
const NEIGHBOURS = [0, 7, 1, 4, 5, 3, 6, 2];
const MOST_EXPANSIONS = 150;

interface SearchNode extends Cell {
  g: number;
  f: number;
  father: SearchNode | null;
  closed: boolean;
}

const distance = (from: Cell, to: Cell) => Math.hypot(from.x - to.x, from.y - to.y);
const isSame = (a: Cell, b: Cell) => a.x === b.x && a.y === b.y;

/**
 * The short search, for taps, chases and hunting: it gives up after 150 expansions and goes around whoever stands in
 * the way, except on the goal itself. Answers the cells to walk, the goal last; none when there is no path.
 */
export function findShortPath(matrix: WalkMatrix, from: Cell, to: Cell, isOccupied: (cell: Cell) => boolean): Cell[] {
  const width = matrix[0]?.length ?? 0;
  const seen = new Map<number, SearchNode>();
  const open: SearchNode[] = [];
  let current: SearchNode = { x: from.x, y: from.y, g: 0, f: distance(from, to), father: null, closed: true };
  seen.set(from.y * width + from.x, current);
  if (isSame(from, to)) return [{ x: to.x, y: to.y }];

  for (let expansions = 0; expansions < MOST_EXPANSIONS; expansions++) {
    current.closed = true;
    for (const direction of NEIGHBOURS) {
      const step = stepOf(direction);
      if (!step) continue;
      const cell = { x: current.x + step.x, y: current.y + step.y };
      if (matrix[cell.y]?.[cell.x] !== 0) continue;
      const key = cell.y * width + cell.x;
      const known = seen.get(key);
      const g = current.g + 1;
      if (known ? known.closed || known.g <= g : !isSame(cell, to) && isOccupied(cell)) continue;
      const better = { g, f: g + distance(cell, to), father: current };
      if (known) {
        Object.assign(known, better);
      } else {
        const node = { ...cell, ...better, closed: false };
        seen.set(key, node);
        open.push(node);
      }
    }
    // Of equal nodes the earliest in the list wins.
    let best = 0;
    for (const [index, node] of open.entries()) if (node.f < (open[best]?.f ?? 0)) best = index;
    const [next] = open.splice(best, 1);
    if (!next) return [];
    current = next;
    if (isSame(current, to)) return trace(current);
  }
  return [];
}

function trace(goal: SearchNode): Cell[] {
  const cells: Cell[] = [];
  for (let node = goal; node.father; node = node.father) cells.push({ x: node.x, y: node.y });
  return cells.reverse();
}

/** A step costs the same in every direction; the odd part only prefers straight ones among equally long paths. */
const STRAIGHT = 1000;
const DIAGONAL = 1001;

/**
 * The long search, over the whole map: a path with the fewest steps, with as few turns as come for free, so that the
 * player can run. Answers the cells to walk, the goal last; none when there is no path. `occupied` cells are avoided.
 */
export function findLongPath(matrix: WalkMatrix, from: Cell, to: Cell, occupied: Iterable<Cell>): Cell[] {
  const height = matrix.length;
  const width = matrix[0]?.length ?? 0;
  const isInside = ({ x, y }: Cell) => x >= 0 && y >= 0 && x < width && y < height;
  if (!isInside(from) || !isInside(to) || isSame(from, to)) return [];

  const start = from.y * width + from.x;
  const goal = to.y * width + to.x;
  /** Cost of the best way to a cell so far, or -1 where nobody may go. */
  const costs = new Int32Array(width * height).fill(0x7fffffff);
  /** The direction in which a cell was entered. */
  const entered = new Uint8Array(width * height);
  for (const cell of occupied) if (isInside(cell)) costs[cell.y * width + cell.x] = -1;
  if (costs[goal] === -1 || matrix[to.y]?.[to.x] !== 0) return [];

  const estimate = (x: number, y: number) => {
    const dx = Math.abs(x - to.x);
    const dy = Math.abs(y - to.y);
    return STRAIGHT * Math.max(dx, dy) + (DIAGONAL - STRAIGHT) * Math.min(dx, dy);
  };
  const open = new OpenHeap();
  costs[start] = 0;
  entered[start] = getorientation(from, to) ?? 0;
  open.push(start, estimate(from.x, from.y), 0);
  for (let entry = open.pop(); entry; entry = open.pop()) {
    const { cell, cost } = entry;
    if (cell === goal) return walkBack(entered, start, goal, width);
    if (cost !== costs[cell]) continue;
    const x = cell % width;
    const y = (cell - x) / width;
    const ahead = entered[cell] ?? 0;
    // Straight on comes last and so, among equals, is taken first.
    for (let turn = 0, direction = countMoveDown(ahead); turn < 8; turn++, direction = countMoveDown(direction)) {
      const step = stepOf(direction);
      if (!step || matrix[y + step.y]?.[x + step.x] !== 0) continue;
      const next = cell + step.y * width + step.x;
      const nextCost = cost + (step.x && step.y ? DIAGONAL : STRAIGHT);
      if ((costs[next] ?? -1) <= nextCost) continue;
      costs[next] = nextCost;
      entered[next] = direction;
      open.push(next, nextCost + estimate(x + step.x, y + step.y), nextCost);
    }
  }
  return [];
}

function walkBack(entered: Uint8Array, start: number, goal: number, width: number): Cell[] {
  const cells: Cell[] = [];
  for (let cell = goal; cell !== start; ) {
    cells.push({ x: cell % width, y: Math.floor(cell / width) });
    const step = stepOf(entered[cell] ?? 0);
    if (!step) break;
    cell -= step.y * width + step.x;
  }
  return cells.reverse();
}

interface OpenEntry {
  cell: number;
  /** Cost so far plus the estimate of the rest. */
  total: number;
  cost: number;
  order: number;
}

/** Gives the cheapest entry first and, among equals, the one that was pushed last. */
class OpenHeap {
  private readonly entries: OpenEntry[] = [];
  private pushed = 0;

  push(cell: number, total: number, cost: number) {
    const entry = { cell, total, cost, order: this.pushed++ };
    let index = this.entries.length;
    while (index > 0) {
      const parent = this.entries[(index - 1) >> 1];
      if (!parent || !isBefore(entry, parent)) break;
      this.entries[index] = parent;
      index = (index - 1) >> 1;
    }
    this.entries[index] = entry;
  }

  pop(): OpenEntry | undefined {
    const first = this.entries[0];
    const last = this.entries.pop();
    if (!last || last === first) return first;
    let index = 0;
    for (;;) {
      const left = this.entries[2 * index + 1];
      const right = this.entries[2 * index + 2];
      const child = left && right && isBefore(right, left) ? right : left;
      if (!child || !isBefore(child, last)) break;
      this.entries[index] = child;
      index = 2 * index + (child === left ? 1 : 2);
    }
    this.entries[index] = last;
    return first;
  }
}

const isBefore = (a: OpenEntry, b: OpenEntry) => (a.total === b.total ? a.order > b.order : a.total < b.total);
