import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { TMonFeature } from '../../defs/records/actor';
import { playMusicFormat } from '../../res/sound/sounds';
import type { ActorRecord } from '../actors/actor-record';
import { isCastleGate } from '../actors/dress';
import type { ObjectRole } from '../actors/object-role';
import { CUSTOM_RACE } from '../looks/monster-models';
import { AStart } from '../map/a-start';
import { cry } from './monster-sounds';

export const SINKING_RACE = 33;

/** Rows in the action table of a custom monster. */
export const ROW = { stand: 0, walk: 1, struck: 2, die: 3, ground: 4, firstHit: 5, digUp: 11 } as const;

/** An action that the server has sent for an actor. */
export interface ActionDetails {
  actor: ObjectRole;
  record: ActorRecord;
  dir: number;
  /** Look of a monster or an NPC. */
  look: TMonFeature | null;
  /** Level of a skill, or target of a monster's attack. */
  number: number | undefined;
}
export type Action = (details: ActionDetails) => void;

export const cellOf = ({ param: x, tag: y }: ActorRecord) => ({ x, y });

export const placeActor = ({ actor, record }: ActionDetails) => actor.standOn(cellOf(record));

/** Chooses the action of a custom monster. */
export function setRow(actor: ObjectRole, row: number) {
  if (actor.monLook?.wRaceImg !== CUSTOM_RACE) return;
  actor.diyMonState = row;
  Config.g_diyMonState = row;
}

/** Blocks or frees the door cells of a castle gate. */
export function setGate({ actor, look }: ActionDetails, state: number) {
  if (!isCastleGate(look)) return;
  actor.gateState = state;
  AStart.applyGates();
}

/** Plays a monster's sound; returns false for players and silent monsters. */
export const playCry = ({ actor, look }: ActionDetails, what: number) =>
  actor.type === OBJECT_Type.MONSTER && look !== null && cry(look.wAppr, what);

export const groan = ({ humLook }: ObjectRole) =>
  playMusicFormat((humLook?.btGender ?? 1) === 0 ? Config.s_struck_m : Config.s_struck_w);
