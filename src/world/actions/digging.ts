import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { TMonFeature } from '../../defs/records/actor';
import { MONSTER_STATE, STATE_WALK } from '../actors/actor-fields';
import { isCastleGate } from '../actors/actor-frames';
import type { ActorRecord } from '../actors/actor-record';
import { ACTION_ROW, type ActionHandler, SINKING_RACE, setActionRow, updateGateCells } from './action';

/** Another race of monsters that are gone once they have sunk into the ground. */
const RISING_RACE = 13;

/** The race in the look of a message; null without a look. */
const raceOf = ({ fea }: ActorRecord) => (fea ? TMonFeature.read(fea.buffer).wRaceImg : null);

/** A monster comes out of the ground, or a castle gate opens. */
export const applyDigUp: ActionHandler = (details) => {
  const { actor, record, dir } = details;
  actor.ddl_state = record.state ?? 0;
  setActionRow(actor, ACTION_ROW.digUp);
  const race = raceOf(record);
  if (race === SINKING_RACE) actor.changestate(STATE_WALK, 0, { record });
  else if (race !== null) {
    actor.reverseani = false;
    // Otherwise a monster that was frozen in this action, or is just sinking, would not show how it comes out.
    actor.is_born ||= actor.ddl_state === 0;
    actor.changestate(MONSTER_STATE.GROUND, dir, { record });
    actor.is_born = true;
  }
  actor.node.active = true;
  updateGateCells(details, Config.dsOpen);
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
  updateGateCells(details, Config.dsClose);
  if (race === SINKING_RACE) return actor.changestate(MONSTER_STATE.GROUND, 0, { record });
  actor.reverseani = true;
  if (race === RISING_RACE) return actor.changestate(MONSTER_STATE.GROUND, dir, { record });
  // All others, such as a castle gate, stay on the map and stand again afterwards.
  actor.changestate(MONSTER_STATE.CRITICAL, dir);
  actor.is_born = true;
};

/** Whether the actor is removed after it has sunk into the ground. */
export function isRemovedAfterSinking(record: ActorRecord) {
  const race = record.ident === SM.DIGDOWN ? raceOf(record) : null;
  return race === SINKING_RACE || race === RISING_RACE;
}
