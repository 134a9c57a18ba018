import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ObjectRole } from '../../world/actors/object-role';
import { isSameCell } from '../../world/map/directions';
import { Mapdata } from '../../world/map/map-data';
import { object_list } from '../../world/registry/object-list';

const MARK = 'tasknpc';
const HEIGHT = 100;
const COUNT = 8;

export const DelNewTaskNpc = () => Animationmodule.removeAniname(MARK);

/** Marks an NPC when the player's task leads to him. */
export function SetNewTaskNpcIcon({ node, type, grid }: ObjectRole) {
  const mark = Config.g_newTaskNpcIcon;
  if (!mark || type !== OBJECT_Type.NPC || mark.map !== Mapdata.cur_id.toLowerCase() || !isSameCell(grid, mark)) return;
  const start = mark.type === 2 ? COUNT : 0;
  const position = { x: mark.offsetx, y: HEIGHT + mark.offsety };
  const path = 'Animation/tasknpc/';
  const ani = Animationmodule.playframe({ root: node, path, start, end: start + COUNT - 1, time: 120, position });
  if (ani) ani.name = MARK;
}

/** Moves the mark to the NPC to whom the task leads now. There is only one mark. */
export function SetNewTaskNpc() {
  DelNewTaskNpc();
  for (const actor of object_list) SetNewTaskNpcIcon(actor);
}
