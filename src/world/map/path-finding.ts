import { type Cell, directionOf, distance, isSameCell, unitStepOf } from './directions';
import { WALKABLE, type WalkMatrix } from './walk-matrix';

/** The order in which the short search looks around: it decides which of several equal paths is taken. */
const DIRECTION_ORDER = [0, 7, 1, 4, 5, 3, 6, 2];
const MAX_EXPANSIONS = 150;

/** A cell that the short search has reached. */
interface SearchNode extends Cell {
  stepsFromStart: number;
  /** Steps from the start plus the distance to the goal in a straight line. */
  estimatedTotal: number;
  /** The cell before this one on the path. */
  father: SearchNode | null;
  /** The neighbours of the cell have been examined. */
  isClosed: boolean;
}

/**
 * The short search, for taps, chases and hunting: it gives up after 150 expansions and goes around actors in the way,
 * except on the goal itself. Returns the cells to walk, the goal last; none when there is no path.
 */
export function findShortPath(matrix: WalkMatrix, from: Cell, to: Cell, isOccupied: (cell: Cell) => boolean): Cell[] {
  const width = matrix[0]?.length ?? 0;
  const nodesByCell = new Map<number, SearchNode>();
  const openNodes: SearchNode[] = [];
  let current: SearchNode = {
    x: from.x,
    y: from.y,
    stepsFromStart: 0,
    estimatedTotal: distance(from, to),
    father: null,
    isClosed: true,
  };
  nodesByCell.set(from.y * width + from.x, current);
  if (isSameCell(from, to)) return [{ x: to.x, y: to.y }];

  for (let expansions = 0; expansions < MAX_EXPANSIONS; expansions++) {
    current.isClosed = true;
    for (const direction of DIRECTION_ORDER) {
      const step = unitStepOf(direction);
      if (!step) continue;
      const cell = { x: current.x + step.x, y: current.y + step.y };
      if (matrix[cell.y]?.[cell.x] !== WALKABLE) continue;
      const key = cell.y * width + cell.x;
      const knownNode = nodesByCell.get(key);
      const stepsFromStart = current.stepsFromStart + 1;
      if (knownNode && (knownNode.isClosed || knownNode.stepsFromStart <= stepsFromStart)) continue;
      if (!knownNode && !isSameCell(cell, to) && isOccupied(cell)) continue;
      const route = {
        stepsFromStart,
        estimatedTotal: stepsFromStart + distance(cell, to),
        father: current,
      };
      if (knownNode) {
        Object.assign(knownNode, route);
      } else {
        const node = { ...cell, ...route, isClosed: false };
        nodesByCell.set(key, node);
        openNodes.push(node);
      }
    }
    const next = removeBestNode(openNodes);
    if (!next) return [];
    current = next;
    if (isSameCell(current, to)) return tracePath(current);
  }
  return [];
}

/** Removes and returns the node with the lowest estimate. Of equal nodes the earliest in the list wins. */
function removeBestNode(nodes: SearchNode[]): SearchNode | undefined {
  let bestIndex = 0;
  let lowestTotal = Number.POSITIVE_INFINITY;
  for (let index = 0; index < nodes.length; index++) {
    const estimatedTotal = nodes[index]?.estimatedTotal ?? lowestTotal;
    if (estimatedTotal >= lowestTotal) continue;
    lowestTotal = estimatedTotal;
    bestIndex = index;
  }
  return nodes.splice(bestIndex, 1)[0];
}

/** The cells of the path that the search has found, from the first step to the goal. */
function tracePath(goal: SearchNode): Cell[] {
  const cells: Cell[] = [];
  for (let node = goal; node.father; node = node.father) cells.push({ x: node.x, y: node.y });
  return cells.reverse();
}

/** The order in which directions are tried when neither the goal's direction nor the previous one leads nearer. */
const STRAIGHT_DIRECTIONS_FIRST = [0, 2, 4, 6, 1, 3, 5, 7];

/**
 * The long search, over the whole map: a path with the fewest steps that keeps its direction where it can, so that the
 * player can run. Returns the cells to walk, the goal last; none when there is no path. `occupied` cells are avoided.
 */
export function findLongPath(matrix: WalkMatrix, from: Cell, to: Cell, occupied: Iterable<Cell>): Cell[] {
  const columnCount = matrix[0]?.length ?? 0;
  const isInside = ({ x, y }: Cell) => x >= 0 && y >= 0 && x < columnCount && y < matrix.length;
  if (!isInside(from) || !isInside(to) || isSameCell(from, to)) return [];

  // With a border of blocked cells, no step has to be checked for leaving the map.
  const width = columnCount + 2;
  const indexOf = ({ x, y }: Cell) => (y + 1) * width + x + 1;
  const occupiedIndexes = [...occupied].filter(isInside).map(indexOf);
  const stepsToGoal = countStepsToGoal(matrix, width, occupiedIndexes, indexOf(from), indexOf(to));
  const path: Cell[] = [];
  let cell = from;
  let direction = 0;
  for (let remainingSteps = stepsToGoal[indexOf(from)] ?? BLOCKED_STEPS; remainingSteps > 0; remainingSteps--) {
    const leadsNearer = (candidate: number) => stepsToGoal[indexOf(neighbour(cell, candidate))] === remainingSteps - 1;
    const goalDirection = directionOf(to.x - cell.x, to.y - cell.y) ?? direction;
    direction = [goalDirection, direction, ...STRAIGHT_DIRECTIONS_FIRST].find(leadsNearer) ?? direction;
    cell = neighbour(cell, direction);
    path.push(cell);
  }
  return path;
}

/** The next cell in a direction. */
function neighbour({ x, y }: Cell, direction: number): Cell {
  const step = unitStepOf(direction);
  return { x: x + (step?.x ?? 0), y: y + (step?.y ?? 0) };
}

// These take the place of a number of steps.
const BLOCKED_STEPS = -1;
const UNKNOWN_STEPS = -2;

/**
 * For the long search: the number of steps to the goal from every cell that is at most as far as the start. Cells are
 * given by their index, row by row, on the map with a border of blocked cells; `width` includes it.
 */
function countStepsToGoal(matrix: WalkMatrix, width: number, occupied: number[], start: number, goal: number) {
  const steps = new Int32Array(width * (matrix.length + 2)).fill(BLOCKED_STEPS);
  let index = width + 1;
  for (const row of matrix) {
    for (const value of row) steps[index++] = value === WALKABLE ? UNKNOWN_STEPS : BLOCKED_STEPS;
    index += 2;
  }
  for (const cell of occupied) steps[cell] = BLOCKED_STEPS;
  if (steps[goal] === BLOCKED_STEPS) return steps;
  // The player may stand on a blocked cell.
  steps[start] = UNKNOWN_STEPS;
  steps[goal] = 0;
  const neighbourOffsets = [-width - 1, -width, -width + 1, -1, 1, width - 1, width, width + 1];
  const queue = new Int32Array(steps.length);
  queue[0] = goal;
  for (let readIndex = 0, writeIndex = 1; readIndex < writeIndex && steps[start] === UNKNOWN_STEPS; readIndex++) {
    const cell = queue[readIndex] ?? 0;
    const nextSteps = (steps[cell] ?? 0) + 1;
    for (const offset of neighbourOffsets) {
      if (steps[cell + offset] !== UNKNOWN_STEPS) continue;
      steps[cell + offset] = nextSteps;
      queue[writeIndex++] = cell + offset;
    }
  }
  return steps;
}
