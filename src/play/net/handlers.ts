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

  // The player's charge is over.
  [SM.RUSHKUNG_STOP]: () => {
    Config.g_furious_collision_end = true;
    player.allowNextAction();
  },

  // The server makes the player walk to a cell, for example to an NPC.
  [SM.AUTOGOTOXY]: ({ record: actorId, param: x, tag: y, body: npcText }) => {
    const goal = { x, y };
    const { end_point, autoMovePos } = Movemodule;
    const isOnTheWay = end_point && autoMovePos && isSameCell(autoMovePos, goal);
    if (isOnTheWay) return;
    Fightmodule.leavefight();
    // The order only counts while the actor that it names is in view.
    if (!findobject(actorId)) return;
    const isNpcThere = npcText !== '';
    const hasStarted = Movemodule.autoMove(goal, isNpcThere ? goal : null);
    if (hasStarted && isNpcThere) Movemodule.autoMovePos = goal;
  },
};
