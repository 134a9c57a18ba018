import { Config } from '../defs/config';
import { ObjectRole } from '../world/actors/object-role';
import type { Cell } from '../world/map/directions';
import { getMapLayerScript } from '../world/map/map-layer';
import { Movemodule } from './move-module';
import { moveing } from './path-following';
import { playerActions } from './player-actions';
import { Objectcontrol } from './player-control';

/** How far automatic pick-up looks around. */
const PICK_UP_RANGE = 5;

/** A spell or a blow that waits. Answers whether the player did anything. */
function act() {
  const { activate_skilluse, activate_skilltype, activate_skillpos, chaseing, attackerID } = Config;
  if (Objectcontrol.use_skill) {
    const { level, isDouble } = Objectcontrol.waitingCast ?? {};
    return Objectcontrol.useskill(activate_skilluse, activate_skilltype, activate_skillpos, level, isDouble);
  }
  return (Objectcontrol.use_attack || chaseing || attackerID !== 0) && Objectcontrol.fight();
}

/** The dead walk no further, nor do they when they have risen. */
function endWalk() {
  Movemodule.dropGoal();
  Movemodule.stopmove(true);
}

/** The player's figure has ended what it did, or stands: what comes next? */
export function actionEndChain() {
  const { own } = ObjectRole;
  if (!own) return;
  if (own.msg_list.length > 0) own.playorder();
  if (own.is_die && (Config.moveing || Movemodule.end_point)) endWalk();
  if (!act()) {
    if (Config.moveing || Movemodule.end_point) moveing(own.grid);
    else if (Config.autohookstate) playerActions.autoflow();
    else if (Config.autopickstate) Config.autopickstate = playerActions.getMapItem(PICK_UP_RANGE, false);
  }
  // A step that has just begun is not over.
  if (!own.is_die && own.ddl_state === 0 && !own.is_moveing) own.action_over = true;
}

/** The player has arrived on a cell; `isBrokenOff`: he does something else already. */
export function onStepEnd({ x, y }: Cell, isBrokenOff = false) {
  getMapLayerScript()?.drawmap(x, y);
  if (Config.autohookstate && !isBrokenOff) playerActions.autoflow();
}
