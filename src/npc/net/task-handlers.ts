import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { DelNewTaskNpc, SetNewTaskNpc } from '../tasks/task-npc';
import { AddNewTaskShow, DelNewTaskShow } from '../tasks/task-panel';

/** What the server tells about a task, in the `record` of its message. The first three kinds are the task's steps. */
const KIND_OFFERED = 1;
const KIND_UNDER_WAY = 2;
const KIND_DONE = 3;
const KIND_REMOVED = 4;
const KIND_MARK_NPC = 5;
const KIND_UNMARK_NPC = 6;

export const taskHandlers: Handlers = {
  [SM.NEWTASKLIST]: (message) => {
    // A message without a body brings no list.
    if (message.raw) Config.g_newTaskList = message.body;
  },

  [SM.NEWTASKOPERATE]: (message) => {
    const { record: kind, param, tag, series } = message;
    if (kind === KIND_OFFERED || kind === KIND_DONE) AddNewTaskShow(param, kind);
    else if (kind === KIND_UNDER_WAY) AddNewTaskShow(param, kind, message.body.split('|'));
    else if (kind === KIND_REMOVED) DelNewTaskShow(param);
    else if (kind === KIND_MARK_NPC) {
      const [map = '', offsetx, offsety] = message.body.split('\u0001');
      Config.g_newTaskNpcIcon = {
        map: map.toLowerCase(),
        x: param,
        y: tag,
        type: series,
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
