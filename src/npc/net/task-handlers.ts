import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { DelNewTaskNpc, SetNewTaskNpc } from '../tasks/task-npc';
import { AddNewTaskShow, DelNewTaskShow } from '../tasks/task-panel';

export const taskHandlers: Handlers = {
  [SM.NEWTASKLIST]: (message) => {
    if (message.raw) Config.g_newTaskList = message.body;
  },

  [SM.NEWTASKOPERATE]: (message) => {
    const { record: kind, param, tag, series } = message;
    if (kind === 1 || kind === 3) AddNewTaskShow(param, kind);
    else if (kind === 2) AddNewTaskShow(param, kind, message.body.split('|'));
    else if (kind === 4) DelNewTaskShow(param);
    else if (kind === 5) {
      const [map = '', offsetx, offsety] = message.body.split('\u0001');
      Config.g_newTaskNpcIcon = {
        ...{ map: map.toLowerCase(), x: param, y: tag, type: series },
        ...{ offsetx: Number(offsetx) || 0, offsety: Number(offsety) || 0 },
      };
      SetNewTaskNpc();
    } else if (kind === 6) {
      Config.g_newTaskNpcIcon = null;
      DelNewTaskNpc();
    }
  },
};
