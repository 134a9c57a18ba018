import { Config } from '../../defs/config';
import { lift } from '../../defs/may-act';
import { resourcesMgr } from '../../res/resources-mgr';
import { object_list } from '../registry/object-list';
import type { Cell } from './directions';
import { readMatrixText } from './grid-file';
import { findLongPath, findShortPath } from './path-finding';
import type { WalkMatrix } from './walk-matrix';

/** Keeps the current map's walk matrix and finds the ways on it. */
class Astart {
  /** The last map's until that of the new one is there; the locks keep everybody from walking on it. */
  cur_matx: WalkMatrix | null = null;
  cur_id = '';
  /** Matrices by map. In the old format they stay, as each is a file of its own. */
  private path_data = new Map<string, WalkMatrix>();

  get maxX() {
    return this.cur_matx?.[0]?.length ?? 0;
  }
  get maxY() {
    return this.cur_matx?.length ?? 0;
  }

  /** A map has been read whose matrix lies in its grid file. */
  setMapData(id: string, matrix: WalkMatrix) {
    this.path_data.clear();
    this.cur_id = id;
    this.take(matrix);
  }

  /** A map in the old format is entered: its matrix is a file of its own. */
  obsdata(id: string, failed: () => void) {
    this.cur_id = id;
    const known = this.path_data.get(id);
    if (known) return this.take(known);
    resourcesMgr.handleLoad(`data/mapdata/matrix/${id}matrix.txt`, (text) => {
      if (this.cur_id !== id) return;
      const matrix = text === false ? null : readMatrixText(text);
      if (matrix) this.take(matrix);
      else failed();
    });
  }

  /** For long walks: around everybody but the locked target. The cells to walk, the goal last; none without a path. */
  findpath(from: Cell, to: Cell): Cell[] {
    const matrix = this.path_data.get(this.cur_id);
    const others = object_list.filter(({ isMe, id }) => !isMe && id !== Config.lockingID);
    return matrix
      ? findLongPath(
          matrix,
          from,
          to,
          others.map(({ grid }) => grid),
        )
      : [];
  }

  /** For short walks, chases and hunting: the dead are walked over. The cells to walk, the goal last. */
  find2path(from: Cell, to: Cell): Cell[] {
    const matrix = this.path_data.get(this.cur_id);
    const inTheWay = (cell: Cell) =>
      object_list.some(({ isMe, is_die, grid }) => !isMe && !is_die && grid.x === cell.x && grid.y === cell.y);
    return matrix ? findShortPath(matrix, from, to, inTheWay) : [];
  }

  /** The player may move from now on. */
  private take(matrix: WalkMatrix) {
    this.path_data.set(this.cur_id, matrix);
    this.cur_matx = matrix;
    lift('map');
  }
}

export const AStart = new Astart();
