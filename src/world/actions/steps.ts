import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { MONSTER_ACTION, PLAYER_ACTION, STAND, WALK } from '../actors/actor-fields';
import { ownPlay } from '../actors/own-play';
import { setBodyColor } from '../actors/status-colours';
import { AStart } from '../map/a-start';
import type { Cell } from '../map/directions';
import { canUseYeMan, getMovePoint } from '../map/grid';
import { Mapdata } from '../map/map-data';
import { testStep } from '../map/walk-matrix';
import { hasobstacleID } from '../registry/obstacles';
import { type Action, cellOf, placeActor, playCry, ROW, SINKING_RACE, setGate, setRow } from './action';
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
      actor.standOn(getMovePoint(cellOf(record), (dir + 4) % 8, cells));
    }
    const { grid } = actor;
    const { x, y } = cellOf(record);
    const isFar = Math.abs(grid.x - x) > reach || Math.abs(grid.y - y) > reach;
    if (isFar) actor.updateselfpos({ endNow: true });
    actor.target_pos = cellOf(record);
    targetMoveHandle(record, actor);
    setRow(actor, ROW.walk);
    const leaps = state === PLAYER_ACTION.RUN && look?.wRaceImg === 113 && look.wAppr === 340;
    actor.changestate(leaps ? MONSTER_ACTION.LEAP : state, dir, { record });
  };

export const backstep: Action = ({ actor, record, dir }) => {
  actor.target_pos = cellOf(record);
  actor.is_backstep = true;
  setRow(actor, ROW.walk);
  actor.changestate(WALK, dir, { record });
};

export const charge: Action = ({ actor, record, dir }) => {
  const ignoresDoors = true;
  const tests = {
    CanMove: (from: Cell, direction: number, steps: number) =>
      testStep(AStart.cur_matx, from, direction, steps, ignoresDoors).free,
  };
  const neighbour = hasobstacleID(actor.grid, dir)?.type;
  if (!canUseYeMan(tests, neighbour, actor.grid, dir, 1)) return;
  if (actor.isMe) ownPlay.stopmove();
  actor.is_springback = true;
  actor.target_pos = cellOf(record);
  actor.changestate(PLAYER_ACTION.CHARGE, dir, { record });
  chargeTrail.begin(record.record, actor.target_pos);
};

export const turn: Action = (details) => {
  const { actor, record, look } = details;
  if (actor.isMe && Mapdata.cur_type === '1') return actor.syndata(record);
  const status = record.state ?? 0;
  if (status & HELD) {
    actor.changestate(MONSTER_ACTION.GROUND, details.dir, { record, keepFrame: 'first' });
    actor.ddl_state = status;
  } else {
    setRow(actor, ROW.stand);
    const dir = look?.wRaceImg === SINKING_RACE ? 0 : details.dir;
    playCry(details, CRY.stand);
    const isNew = actor.msg_list.length === 0 && actor.obj_frames.length === 0;
    if (isNew || look?.wAppr === 0) {
      if (!actor.isMe) placeActor(details);
      actor.changestate(STAND, dir, { record, loop: true });
    }
    if (actor.cur_dir !== dir) actor.changestate(STAND, dir, { record, loop: actor.is_loop });
    actor.ddl_state = 0;
    setBodyColor(actor, record.state);
  }
  setGate(details, details.dir < 3 ? Config.dsClose : Config.dsOpen);
};
