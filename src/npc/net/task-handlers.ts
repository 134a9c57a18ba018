import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { DelNewTaskNpc, SetNewTaskNpc } from '../tasks/task-npc';
import { AddNewTaskShow, DelNewTaskShow } from '../tasks/task-panel';

/** What the server tells about a task. The first three kinds are the task's steps. */
const KIND_OFFERED = 1;
const KIND_UNDER_WAY = 2;
const KIND_DONE = 3;
const KIND_REMOVED = 4;
const KIND_MARK_NPC = 5;
const KIND_UNMARK_NPC = 6;

/** Messages about the player's tasks: their rows in the task panel, and the mark over the NPC to whom a task leads. */
export const taskHandlers: Handlers = {
  [SM.NEWTASKLIST]: (message) => {
    // A message without a body brings no list.
    if (message.raw) Config.g_newTaskList = message.body;
  },

  [SM.NEWTASKOPERATE]: (message) => {
    const { record: kind, param: taskId } = message;
    if (kind === KIND_OFFERED || kind === KIND_DONE) AddNewTaskShow(taskId, kind);
    else if (kind === KIND_UNDER_WAY) AddNewTaskShow(taskId, kind, message.body.split('|'));
    else if (kind === KIND_REMOVED) DelNewTaskShow(taskId);
    else if (kind === KIND_MARK_NPC) {
      const { param: x, tag: y, series: type } = message;
      const [map = '', offsetx, offsety] = message.body.split('\u0001');
      Config.g_newTaskNpcIcon = {
        map: map.toLowerCase(),
        x,
        y,
        type,
        offsetx: Number(offsetx) || 0,
        offsety: Number(offsety) || 0,
      };
      SetNewTaskNpc();
    } else if (kind === KIND_UNMARK_NPC) {
      Config.g_newTaskNpcIcon = null;
      DelNewTaskNpc();
    }
  },
};
