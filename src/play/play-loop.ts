import { Config } from '../defs/config';
import { SM } from '../defs/ids';
import { PLAYER_STATE } from '../world/actors/actor-fields';
import { ObjectRole } from '../world/actors/object-role';
import type { Cell } from '../world/map/directions';
import { getMapLayerScript } from '../world/map/map-layer';
import { autoflow } from './auto/hunting';
import { getMapItem } from './auto/pick-up';
import { useskill } from './fight/casting';
import { fight } from './fight/fighting';
import { Movemodule } from './move-module';
import { moveing } from './path-following';
import { player } from './player';

/** Automatic pick-up only goes to items that are nearer than this. */
const PICK_UP_RANGE_CELLS = 5;

/** Carries out the spell or blow that waits. Returns whether the player did anything. */
function performPendingAction() {
  const { activate_skilluse: effect, activate_skilltype: magicId, activate_skillpos: cell } = Config;
  if (player.use_skill) {
    const { level, delaysCooldown } = player.pendingCast ?? {};
    return useskill(effect, magicId, cell, level, delaysCooldown);
  }
  const { chaseing: isChasing, attackerID: targetId } = Config;
  const isFighting = player.use_attack || isChasing || targetId !== 0;
  return isFighting && fight();
}

/** Ends the walk of a player who has died or keeps a stall. It doesn't go on when he is revived. */
function cancelWalk() {
  Movemodule.clearGoal();
  Movemodule.stopmove(true);
}

/**
 * Starts the next action: a blow or spell that waits, otherwise the next step of a walk, a walk to a tapped cell, or
 * automatic play. Called when the own actor has finished the last one or stands still.
 */
export function actionEndChain() {
  const { own } = ObjectRole;
  if (!own) return;
  // The server's messages about him have waited for the end of his action.
  if (own.msg_list.length > 0) {
    own.playorder();
    // He is pushed back. If he took a step instead, the server's corrections of it would be ignored.
    if (own.is_backstep) return;
  }
  const mustStay = own.is_die || Config.player_stalls;
  if (mustStay && (Config.moveing || Movemodule.end_point)) cancelWalk();
  const hasActed = performPendingAction();
  if (!hasActed) {
    if (Config.moveing || Movemodule.end_point) moveing(own.grid);
    else if (own.lastMoveTarget) player.objectmove(null, own.lastMoveTarget);
    else if (Config.autohookstate) autoflow();
    else if (Config.autopickstate) Config.autopickstate = getMapItem(PICK_UP_RANGE_CELLS, false);
  }
  const { ddl_state, is_moveing: hasBegunStep } = own;
  const isFrozen = ddl_state !== 0;
  if (!own.is_die && !isFrozen && !hasBegunStep) own.action_over = true;
}

/** Called when the player has arrived on a cell. `isInterrupted` means that he is already doing something else. */
export function onStepEnd({ x, y }: Cell, isInterrupted = false) {
  getMapLayerScript()?.drawmap(x, y);
  const { own } = ObjectRole;
  // Each RUSH is a step of a charge. If no other one waits, the charge is over.
  const isCharging = own?.cur_state === PLAYER_STATE.CHARGE;
  if (isCharging && !own.msg_list.some(({ ident }) => ident === SM.RUSH)) player.allowNextAction();
  if (Config.autohookstate && !isInterrupted) autoflow();
}
