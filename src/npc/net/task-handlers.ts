import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { DelNewTaskNpc, SetNewTaskNpc } from '../tasks/task-npc';
import { AddNewTaskShow, DelNewTaskShow } from '../tasks/task-panel';

/** What the server tells about a task. The first three are its steps. */
const OFFERED = 1;
const UNDER_WAY = 2;
const DONE = 3;
const REMOVED = 4;
const MARKS_NPC = 5;
const ENDS_MARK = 6;

export const taskHandlers: Handlers = {
  [SM.NEWTASKLIST]: (message) => {
    if (message.raw) Config.g_newTaskList = message.body;
  },

  [SM.NEWTASKOPERATE]: (message) => {
    const { record: kind, param, tag, series } = message;
    if (kind === OFFERED || kind === DONE) AddNewTaskShow(param, kind);
    else if (kind === UNDER_WAY) AddNewTaskShow(param, kind, message.body.split('|'));
    else if (kind === REMOVED) DelNewTaskShow(param);
    else if (kind === MARKS_NPC) {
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
    } else if (kind === ENDS_MARK) {
      Config.g_newTaskNpcIcon = null;
      DelNewTaskNpc();
    }
  },
};
