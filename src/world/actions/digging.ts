import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { TMonFeature } from '../../defs/records/actor';
import { MONSTER_ACTION, WALK } from '../actors/actor-fields';
import type { ActorRecord } from '../actors/actor-record';
import { isCastleGate } from '../actors/dress';
import { type Action, ROW, SINKING_RACE, setGate, setRow } from './action';

const { CRITICAL, GROUND } = MONSTER_ACTION;
const RISING_RACE = 13;

const raceOf = ({ fea }: ActorRecord) => (fea ? TMonFeature.read(fea.buffer).wRaceImg : null);

export const digUp: Action = (details) => {
  const { actor, record, dir } = details;
  actor.ddl_state = record.state ?? 0;
  setRow(actor, ROW.digUp);
  const race = raceOf(record);
  if (race === SINKING_RACE) actor.changestate(WALK, 0, { record });
  else if (race !== null) {
    actor.reverseani = false;
    actor.changestate(GROUND, dir, { record });
    actor.is_born = true;
  }
  actor.node.active = true;
  setGate(details, Config.dsOpen);
  if (isCastleGate(details.look)) actor.parts.sp.undress();
};

export const digDown: Action = (details) => {
  const { actor, record, dir } = details;
  const race = raceOf(record);
  if (race === null) return;
  setGate(details, Config.dsClose);
  if (race === SINKING_RACE) return actor.changestate(GROUND, 0, { record });
  actor.reverseani = true;
  if (race === RISING_RACE) return actor.changestate(GROUND, dir, { record });
  actor.changestate(CRITICAL, dir);
  actor.is_born = true;
};

/** Whether the actor is removed after it has sunk into the ground. */
export function sinksForGood(record: ActorRecord) {
  const race = record.ident === SM.DIGDOWN ? raceOf(record) : null;
  return race === SINKING_RACE || race === RISING_RACE;
}
