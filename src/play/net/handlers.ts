import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { Handlers } from '../../net/dispatcher';
import { isSameCell } from '../../world/map/directions';
import { findobject } from '../../world/registry/object-list';
import { Fightmodule } from '../fight-module';
import { Movemodule } from '../move-module';
import { player } from '../player';

/** Where the server puts the player, and where it sends him. */
export const playHandlers: Handlers = {
  [SM.CORRECTPOINT]: ({ tag: x, series: y }) => player.springback(x, y),

  [SM.RUSHKUNG_STOP]: () => {
    Config.g_furious_collision_end = true;
    player.settle();
  },

  [SM.AUTOGOTOXY]: (message) => {
    const text = message.body;
    const goal = { x: message.param, y: message.tag };
    if (Movemodule.autoMovePos && isSameCell(Movemodule.autoMovePos, goal)) return;
    Fightmodule.leavefight();
    if (findobject(message.record)) Movemodule.autoMove(goal);
    if (!text) return;
    Config.g_mapnpc = goal;
    Movemodule.autoMovePos = goal;
  },
};
