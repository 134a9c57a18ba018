import { Config } from '../../defs/config';
import { SM } from '../../defs/ids';
import { TMonFeature } from '../../defs/records/actor';
import { MONSTER_ACTION, WALK } from '../actors/actor-fields';
import type { ActorRecord } from '../actors/actor-record';
import { type Action, GATE_RACE, SINKING_RACE, setGate, setRow } from './action';

const { CRITICAL, GROUND } = MONSTER_ACTION;
const RISING_RACE = 13;

const raceOf = ({ fea }: ActorRecord) => (fea ? TMonFeature.read(fea.buffer).wRaceImg : null);

export const digUp: Action = (told) => {
  const { actor, record, dir } = told;
  actor.ddl_state = record.state ?? 0;
  setRow(actor, 11);
  const race = raceOf(record);
  if (race === SINKING_RACE) actor.changestate(record, WALK, 0);
  else if (race !== null) {
    actor.reverseani = false;
    actor.changestate(record, GROUND, dir);
    actor.is_born = true;
  }
  actor.node.active = true;
  setGate(told, Config.dsOpen);
  if (told.look?.wRaceImg === GATE_RACE && told.look.wAppr === 900) actor.parts.sp.bare();
};

export const digDown: Action = (told) => {
  const { actor, record, dir } = told;
  const race = raceOf(record);
  if (race === null) return;
  setGate(told, Config.dsClose);
  if (race === SINKING_RACE) return actor.changestate(record, GROUND, 0);
  actor.reverseani = true;
  if (race === RISING_RACE) return actor.changestate(record, GROUND, dir);
  actor.changestate(null, CRITICAL, dir);
  actor.is_born = true;
};

/** Whether the actor is removed after it has sunk into the ground. */
export function sinksForGood(record: ActorRecord) {
  const race = record.ident === SM.DIGDOWN ? raceOf(record) : null;
  return race === SINKING_RACE || race === RISING_RACE;
}
