import { Config } from '../../defs/config';
import { releasePlayer } from '../../defs/may-act';
import { resourcesMgr } from '../../res/loading/resources-mgr';
import { object_list } from '../registry/object-list';
import { occupiesCell } from '../registry/obstacles';
import { type Cell, isSameCell } from './directions';
import { readMatrixText } from './grid-file';
import { findLongPath, findShortPath } from './path-finding';
import { applyDoorState, type WalkMatrix } from './walk-matrix';

/** Holds the walk matrix of the current map and finds paths on it. */
class Astart {
  /** Matrix of the previous map until the new one is loaded; movement is locked meanwhile. */
  cur_matx: WalkMatrix | null = null;
  /** File name of the current map. */
  cur_id = '';
  /** Loaded matrices by map; those of the old format are cached. */
  private path_data = new Map<string, WalkMatrix>();

  /** Width of the map in cells. */
  get maxX() {
    return this.cur_matx?.[0]?.length ?? 0;
  }
  /** Height of the map in cells. */
  get maxY() {
    return this.cur_matx?.length ?? 0;
  }

  /** Stores the walk matrix, which tells the blocked cells, of a map in the current format. */
  setMapData(id: string, matrix: WalkMatrix) {
    this.path_data.clear();
    this.cur_id = id;
    this.setCurrentMatrix(matrix);
  }

  /** Loads the walk matrix, which tells the blocked cells, for a map in the old format. */
  obsdata(id: string, onError: () => void) {
    this.cur_id = id;
    const cachedMatrix = this.path_data.get(id);
    if (cachedMatrix) return this.setCurrentMatrix(cachedMatrix);
    resourcesMgr.handleLoad(`data/mapdata/matrix/${id}matrix.txt`, (text) => {
      if (this.cur_id !== id) return;
      const matrix = text === false ? null : readMatrixText(text);
      if (matrix) this.setCurrentMatrix(matrix);
      else onError();
    });
  }

  /** Path for long walks, around all actors but the locked target: the cells up to the goal, or none. */
  findpath(from: Cell, to: Cell): Cell[] {
    const matrix = this.path_data.get(this.cur_id);
    if (!matrix) return [];
    const otherActors = object_list.filter(({ isMe, id }) => !isMe && id !== Config.lockingID);
    const occupied = otherActors.map(({ grid }) => grid);
    return findLongPath(matrix, from, to, occupied);
  }

  /**
   * Path for short walks, chases and hunting, around living actors and, if possible, the cells they are stepping onto: the
   * cells up to the goal, or none.
   */
  find2path(from: Cell, to: Cell): Cell[] {
    const matrix = this.path_data.get(this.cur_id);
    const findPathAround = (isInTheWay: typeof occupiesCell) => {
      const isOccupied = (cell: Cell) =>
        object_list.some((actor) => !actor.isMe && !actor.is_die && isInTheWay(actor, cell));
      return matrix ? findShortPath(matrix, from, to, isOccupied) : [];
    };
    const path = findPathAround(occupiesCell);
    return path.length ? path : findPathAround(({ grid }, cell) => isSameCell(grid, cell));
  }

  /** Makes a walk matrix the current one, and lets the player move, who has waited for it. */
  private setCurrentMatrix(matrix: WalkMatrix) {
    this.path_data.set(this.cur_id, matrix);
    this.cur_matx = matrix;
    this.applyGates();
    releasePlayer('map');
  }

  /** Blocks or frees the door cells of all castle gates. They often come into view before the matrix has loaded. */
  applyGates() {
    const matrix = this.path_data.get(this.cur_id);
    for (const { gateState, grid } of object_list)
      if (gateState !== undefined) applyDoorState(matrix, grid.x, grid.y, gateState);
  }
}

export const AStart = new Astart();
