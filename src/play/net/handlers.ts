import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { isSameCell } from '../../world/map/directions';
import { findobject } from '../../world/registry/object-list';
import { Fightmodule } from '../fight-module';
import { Movemodule } from '../move-module';
import { player } from '../player';

/** Messages that correct the player's position, end his charge or make him walk to a cell. */
export const playHandlers: Handlers = {
  [SM.CORRECTPOINT]: ({ tag: x, series: y }) => player.springback(x, y),

  [SM.RUSHKUNG_STOP]: () => {
    Config.g_furious_collision_end = true;
    player.allowNextAction();
  },

  [SM.AUTOGOTOXY]: (message) => {
    const goal = { x: message.param, y: message.tag };
    const { end_point, autoMovePos } = Movemodule;
    if (end_point && autoMovePos && isSameCell(autoMovePos, goal)) return;
    Fightmodule.leavefight();
    if (!findobject(message.record)) return;
    const isNpcThere = message.body !== '';
    const hasStarted = Movemodule.autoMove(goal, isNpcThere ? goal : null);
    if (hasStarted && isNpcThere) Movemodule.autoMovePos = goal;
  },
};
