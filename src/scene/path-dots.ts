import { nodeMgr } from '../res/node-mgr';
import type { PathWalk } from './modules';

/** So many cells ahead are dotted. */
const AHEAD = 15;

/** The player has come further on his path: dots behind him go, as many come ahead. */
export function moveDotsOn(walk: PathWalk) {
  const { move_list: path, move_index: index, xunlu_list: dots } = walk;
  if (!walk.end_point || index >= path.length) return;
  const passed = index - walk.last_move_index;
  walk.last_move_index = index;
  for (let step = 0; step < passed; step++) {
    const dot = dots.shift();
    if (dot) nodeMgr.putNode(dot, 'xunluPoint');
    const cell = path[index + AHEAD + step];
    if (cell) walk.drawXunluPoint(cell.x, cell.y);
  }
}
