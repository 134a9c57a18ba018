import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { TMonFeature } from '../../defs/records/actor';
import { MONSTER_STATE, STATE_WALK } from '../actors/actor-fields';
import { isCastleGate } from '../actors/actor-frames';
import type { ActorRecord } from '../actors/actor-record';
import {
  ACTION_ROW,
  type ActionHandler,
  FIXED_DIR_SINKING_RACE,
  setCustomMonsterRow,
  updateCellsIfCastleGate,
} from './action';

/** Another race of monsters that sink into the ground and come out of it. */
const SINKING_RACE = 13;

/** The race in the look of a message; null without a look. */
const raceOf = ({ fea }: ActorRecord) => (fea ? TMonFeature.read(fea.buffer).wRaceImg : null);

/** A monster comes out of the ground, or a castle gate opens. */
export const applyDigUp: ActionHandler = (details) => {
  const { actor, record, dir } = details;
  actor.ddl_state = record.state ?? 0;
  setCustomMonsterRow(actor, ACTION_ROW.digUp);
  const race = raceOf(record);
  // This race shows with its walk how it comes out.
  if (race === FIXED_DIR_SINKING_RACE) actor.changestate(STATE_WALK, 0, { record });
  else if (race !== null) {
    actor.reverseani = false;
    // A monster that lies in the ground, or is just sinking, is in this state already. With `is_born`, the state begins
    // anew, and the monster stands afterwards.
    actor.is_born ||= actor.ddl_state === 0;
    actor.changestate(MONSTER_STATE.GROUND, dir, { record });
    actor.is_born = true;
  }
  actor.node.active = true;
  updateCellsIfCastleGate(details, Config.dsOpen);
  if (!isCastleGate(details.look)) return;
  // The opened gate vanishes, and stays so if the frames are built anew.
  actor.keptFrame = 'none';
  actor.parts.reduceToFrame('none');
};

/** A monster sinks into the ground, or a castle gate closes. */
export const applyDigDown: ActionHandler = (details) => {
  const { actor, record, dir } = details;
  const race = raceOf(record);
  if (race === null) return;
  updateCellsIfCastleGate(details, Config.dsClose);
  if (race === FIXED_DIR_SINKING_RACE) return actor.changestate(MONSTER_STATE.GROUND, 0, { record });
  // Sinking and closing are shown by frames in reverse order.
  actor.reverseani = true;
  if (race === SINKING_RACE) return actor.changestate(MONSTER_STATE.GROUND, dir, { record });
  // All others, such as a castle gate, have the frames for this in the place of a critical hit. They stay on the map:
  // `is_born` lets them stand again afterwards.
  actor.changestate(MONSTER_STATE.CRITICAL, dir);
  actor.is_born = true;
};

/** Whether a message lets a monster sink into the ground and disappear. Those of other races stay on the map. */
export function isRemovedAfterSinking(record: ActorRecord) {
  const race = record.ident === SM.DIGDOWN ? raceOf(record) : null;
  return race === FIXED_DIR_SINKING_RACE || race === SINKING_RACE;
}
