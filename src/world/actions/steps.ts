import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { MONSTER_ACTION, PLAYER_ACTION, STAND, WALK } from '../actors/actor-fields';
import { ownPlay } from '../actors/own-play';
import { setBodyColor } from '../actors/status-colours';
import { AStart } from '../map/a-start';
import { canUseYeMan, getMovePoint } from '../map/grid';
import { Mapdata } from '../map/map-data';
import { testStep } from '../map/walk-matrix';
import { hasobstacleID } from '../registry/obstacles';
import { type Action, cryOf, goal, place, SINKING_RACE, setGate, setRow } from './action';
import { chargeTrail } from './charge-trail';
import { CRY } from './monster-sounds';
import { targetMoveHandle } from './target-moves';

const HELD = 2;

/**
 * `reach`: number of cells that this kind of step covers on foot. An actor on foot who is farther from the goal has
 * missed earlier steps.
 */
export const step =
  (state: number, reach: number): Action =>
  ({ actor, record, dir, look }) => {
    if (actor.isMe) return;
    // A newly created actor starts on the cell from which the step leads.
    if (actor.obj_frames.length === 0) {
      const cells = record.ident === SM.HORSERUN ? 3 : reach;
      actor.standOn(getMovePoint(goal(record), (dir + 4) % 8, cells));
    }
    const { grid } = actor;
    const isFar = Math.abs(grid.x - record.param) > reach || Math.abs(grid.y - record.tag) > reach;
    if (isFar) actor.updateselfpos(true);
    actor.target_pos = goal(record);
    targetMoveHandle(record, actor);
    setRow(actor, 1);
    const leaps = state === PLAYER_ACTION.RUN && look?.wRaceImg === 113 && look.wAppr === 340;
    actor.changestate(record, leaps ? MONSTER_ACTION.LEAP : state, dir);
  };

export const backstep: Action = ({ actor, record, dir }) => {
  actor.target_pos = goal(record);
  actor.is_backstep = true;
  setRow(actor, 1);
  actor.changestate(record, WALK, dir);
};

export const charge: Action = ({ actor, record, dir }) => {
  const tests = {
    CanMove: (...step: [typeof actor.grid, number, number]) => testStep(AStart.cur_matx, ...step, true).free,
  };
  const inTheWay = hasobstacleID(actor.grid, dir)?.type;
  if (!canUseYeMan(tests, inTheWay, actor.grid, dir, 1)) return;
  if (actor.isMe) ownPlay.stopmove();
  actor.is_springback = true;
  actor.target_pos = goal(record);
  actor.changestate(record, PLAYER_ACTION.CHARGE, dir);
  chargeTrail.begin(record.record, actor.target_pos);
};

export const turn: Action = (told) => {
  const { actor, record, look } = told;
  if (actor.isMe && Mapdata.cur_type === '1') return actor.syndata(record);
  const status = record.state ?? 0;
  if (status & HELD) {
    actor.changestate(record, MONSTER_ACTION.GROUND, told.dir, false, '', false, 2);
    actor.ddl_state = status;
  } else {
    setRow(actor, 0);
    const dir = look?.wRaceImg === SINKING_RACE ? 0 : told.dir;
    cryOf(told, CRY.stand);
    const isNew = actor.msg_list.length === 0 && actor.obj_frames.length === 0;
    if (isNew || look?.wAppr === 0) {
      if (!actor.isMe) place(told);
      actor.changestate(record, STAND, dir, true);
    }
    if (actor.cur_dir !== dir) actor.changestate(record, STAND, dir, actor.is_loop);
    actor.ddl_state = 0;
    setBodyColor(actor, record.state);
  }
  setGate(told, told.dir < 3 ? Config.dsClose : Config.dsOpen);
};
