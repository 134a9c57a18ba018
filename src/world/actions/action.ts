import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { TMonFeature } from '../../defs/records/actor';
import { playMusicFormat } from '../../res/sound/sounds';
import type { ActorRecord } from '../actors/actor-record';
import type { ObjectRole } from '../actors/object-role';
import { SERVER_MADE } from '../looks/monster-models';
import { AStart } from '../map/a-start';
import { applyDoorState } from '../map/walk-matrix';
import { cry } from './monster-sounds';

export const SINKING_RACE = 33;
export const GATE_RACE = 99;

/** An action that the server has sent for an actor. */
export interface Told {
  actor: ObjectRole;
  record: ActorRecord;
  dir: number;
  /** Look of a monster or an NPC. */
  look: TMonFeature | null;
  number: number | undefined;
}
export type Action = (told: Told) => void;

export const goal = ({ param: x, tag: y }: ActorRecord) => ({ x, y });

export const place = ({ actor, record }: Told) => actor.standOn(goal(record));

/** Chooses the action of a server-made monster; `row` is a row of the monster's action table. */
export function setRow(actor: ObjectRole, row: number) {
  if (actor.monLook?.wRaceImg !== SERVER_MADE) return;
  actor.diyMonState = row;
  Config.g_diyMonState = row;
}

/** Blocks or frees the door cells of a castle gate. */
export function setGate({ actor: { grid }, look }: Told, state: number) {
  if (look?.wRaceImg === GATE_RACE && look.wAppr === 900) applyDoorState(AStart.cur_matx, grid.x, grid.y, state);
}

/** Plays a monster's sound; returns false for players and silent monsters. */
export const cryOf = ({ actor, look }: Told, what: number) =>
  actor.type === OBJECT_Type.MONSTER && look !== null && cry(look.wAppr, what);

export const groan = ({ humLook }: ObjectRole) =>
  playMusicFormat((humLook?.btGender ?? 1) === 0 ? Config.s_struck_m : Config.s_struck_w);
