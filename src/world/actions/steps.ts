import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import type { TMonFeature } from '../../defs/records/actor';
import { MONSTER_STATE, PLAYER_STATE, STATE_STAND, STATE_WALK } from '../actors/actor-fields';
import { ownPlay } from '../actors/own-play';
import { setBodyColor } from '../actors/status-colours';
import { AStart } from '../map/a-start';
import type { Cell } from '../map/directions';
import { canUseYeMan, getMovePoint } from '../map/grid';
import { Mapdata, PERCENTAGE_MAP_TYPE } from '../map/map-data';
import { testStep } from '../map/walk-matrix';
import { hasobstacleID } from '../registry/obstacles';
import {
  ACTION_ROW,
  type ActionHandler,
  cellOfRecord,
  FIXED_DIR_SINKING_RACE,
  placeActor,
  playMonsterSound,
  setCustomMonsterRow,
  updateCellsIfCastleGate,
} from './action';
import { chargeTrail } from './charge-trail';
import { MONSTER_SOUND } from './monster-sounds';
import { targetMoveHandle } from './target-moves';

/** Status bit of an actor that cannot move. */
const STATUS_HELD = 2;
/** The direction of a castle gate tells its state: from this one on, the gate is open. */
const FIRST_OPEN_GATE_DIR = 3;

/** This monster runs by leaps. */
const isLeapingMonster = (look: TMonFeature | null) => look?.wRaceImg === 113 && look.wAppr === 340;

/**
 * Another actor takes a step. `maxCells` is the number of cells that this kind of step covers on foot. An actor on foot
 * who is farther from the goal has missed earlier steps.
 */
export const applyStep =
  ({ state, maxCells }: { state: number; maxCells: number }): ActionHandler =>
  ({ actor, record, dir, look }) => {
    if (actor.isMe) return;
    // A newly created actor starts on the cell from which the step leads.
    if (actor.obj_frames.length === 0) {
      const stepCells = record.ident === SM.HORSERUN ? 3 : maxCells;
      const oppositeDir = (dir + 4) % 8;
      actor.placeOnCell(getMovePoint(cellOfRecord(record), oppositeDir, stepCells));
    }
    const { grid } = actor;
    const { x, y } = cellOfRecord(record);
    const hasMissedSteps = Math.abs(grid.x - x) > maxCells || Math.abs(grid.y - y) > maxCells;
    if (hasMissedSteps) actor.updateselfpos({ endNow: true });
    actor.target_pos = cellOfRecord(record);
    targetMoveHandle(record, actor);
    setCustomMonsterRow(actor, ACTION_ROW.walk);
    const isLeaping = state === PLAYER_STATE.RUN && isLeapingMonster(look);
    actor.changestate(isLeaping ? MONSTER_STATE.LEAP : state, dir, { record });
  };

/** The actor is pushed back by one cell. */
export const applyBackstep: ActionHandler = ({ actor, record, dir }) => {
  actor.target_pos = cellOfRecord(record);
  actor.is_backstep = true;
  setCustomMonsterRow(actor, ACTION_ROW.walk);
  actor.changestate(STATE_WALK, dir, { record });
};

/** The actor charges one cell ahead, unless a wall or an NPC stops it. */
export const applyCharge: ActionHandler = ({ actor, record, dir }) => {
  const ignoresDoors = true;
  const stepTests = {
    CanMove: (from: Cell, direction: number, steps: number) =>
      testStep(AStart.cur_matx, from, direction, steps, ignoresDoors).free,
  };
  const neighbourType = hasobstacleID(actor.grid, dir)?.type;
  const canCharge = canUseYeMan(stepTests, neighbourType, actor.grid, dir, 1);
  if (!canCharge) return;
  if (actor.isMe) ownPlay.stopmove();
  // Marks the step as a charge.
  actor.is_springback = true;
  actor.target_pos = cellOfRecord(record);
  actor.changestate(PLAYER_STATE.CHARGE, dir, { record });
  chargeTrail.start(record.record, actor.target_pos);
};

/** The actor turns, or comes into view. Also applies its status. */
export const applyTurn: ActionHandler = (details) => {
  const { actor, record, look } = details;
  // On maps that show health as a percentage, the server does not turn the own actor.
  if (actor.isMe && Mapdata.cur_type === PERCENTAGE_MAP_TYPE) return actor.syndata(record);
  const status = record.state ?? 0;
  if (status & STATUS_HELD) {
    // He shows only the first frame of coming out of the ground.
    actor.changestate(MONSTER_STATE.GROUND, details.dir, { record, keepFrame: 'first' });
    // This freezes the actor, so it comes last: he takes no more actions.
    actor.ddl_state = status;
  } else {
    setCustomMonsterRow(actor, ACTION_ROW.stand);
    const dir = look?.wRaceImg === FIXED_DIR_SINKING_RACE ? 0 : details.dir;
    playMonsterSound(details, MONSTER_SOUND.stand);
    const isNew = actor.msg_list.length === 0 && actor.obj_frames.length === 0;
    // An actor that is on the map already only turns. Decorations, whose appearance is 0, are placed anew.
    if (isNew || look?.wAppr === 0) {
      if (!actor.isMe) placeActor(details);
      actor.changestate(STATE_STAND, dir, { record, loop: true });
    }
    if (actor.cur_dir !== dir) actor.changestate(STATE_STAND, dir, { record, loop: actor.is_loop });
    actor.ddl_state = 0;
    setBodyColor(actor, record.state);
  }
  updateCellsIfCastleGate(details, details.dir < FIRST_OPEN_GATE_DIR ? Config.dsClose : Config.dsOpen);
};
