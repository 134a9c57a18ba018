import { Movemodule } from '../play/move-module';
import { nodeMgr } from '../res/node-mgr';

/** So many cells ahead are dotted. */
const AHEAD = 15;

/** The player has come further on his path: dots behind him go, as many come ahead. */
export function moveDotsOn() {
  const { move_list: path, move_index: index, xunlu_list: dots } = Movemodule;
  if (!Movemodule.end_point || index >= path.length) return;
  const passed = index - Movemodule.last_move_index;
  Movemodule.last_move_index = index;
  for (let step = 0; step < passed; step++) {
    const dot = dots.shift();
    if (dot) nodeMgr.putNode(dot, 'xunluPoint');
    const cell = path[index + AHEAD + step];
    if (cell) Movemodule.drawXunluPoint(cell.x, cell.y);
  }
}
