import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import { Animationmodule } from '../../res/animation/animation-module';
import type { ObjectRole } from '../../world/actors/object-role';
import { isSameCell } from '../../world/map/directions';
import { Mapdata } from '../../world/map/map-data';
import { object_list } from '../../world/registry/object-list';

const MARK_NAME = 'tasknpc';
const MARK_HEIGHT = 100;
const FRAME_COUNT = 8;

/** Removes the mark from the NPC to whom the player's task leads. */
export const DelNewTaskNpc = () => Animationmodule.removeAniname(MARK_NAME);

/** Marks an NPC when the player's task leads to him. */
export function SetNewTaskNpcIcon({ node, type, grid }: ObjectRole) {
  const mark = Config.g_newTaskNpcIcon;
  if (!mark || type !== OBJECT_Type.NPC || mark.map !== Mapdata.cur_id.toLowerCase() || !isSameCell(grid, mark)) return;
  const hasSecondLook = mark.type === 2;
  const start = hasSecondLook ? FRAME_COUNT : 0;
  const position = { x: mark.offsetx, y: MARK_HEIGHT + mark.offsety };
  const path = 'Animation/tasknpc/';
  const ani = Animationmodule.playframe({ root: node, path, start, end: start + FRAME_COUNT - 1, time: 120, position });
  if (ani) ani.name = MARK_NAME;
}

/** Moves the mark to the NPC to whom the task leads now. There is only one mark. */
export function SetNewTaskNpc() {
  DelNewTaskNpc();
  for (const actor of object_list) SetNewTaskNpcIcon(actor);
}
