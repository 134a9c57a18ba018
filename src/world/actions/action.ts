import { Config } from '../../defs/config';
import { OBJECT_Type } from '../../defs/enums';
import type { TMonFeature } from '../../defs/records/actor';
import { playMusicFormat } from '../../res/sound/sounds';
import { isCastleGate } from '../actors/actor-frames';
import type { ActorRecord } from '../actors/actor-record';
import type { ObjectRole } from '../actors/object-role';
import { CUSTOM_MONSTER_RACE } from '../looks/monster-models';
import { AStart } from '../map/a-start';
import { playSoundOfAppearance } from './monster-sounds';

/** Race of monsters that sink into the ground and come out of it. They always face in direction 0. */
export const FIXED_DIR_SINKING_RACE = 33;

/** Rows in the action table of a custom monster. */
export const ACTION_ROW = { stand: 0, walk: 1, struck: 2, die: 3, ground: 4, firstHit: 5, digUp: 11 } as const;

/** An action that the server has sent for an actor. */
export interface ActionDetails {
  actor: ObjectRole;
  record: ActorRecord;
  dir: number;
  /** Look of a monster or an NPC. */
  look: TMonFeature | null;
  /** Level of a skill, or target of a monster's attack. */
  levelOrTarget: number | undefined;
}
/** Applies one kind of server action to its actor. */
export type ActionHandler = (details: ActionDetails) => void;

/** The cell that a message names. */
export const cellOfRecord = ({ param: x, tag: y }: ActorRecord) => ({ x, y });

/** Places the actor on the cell that the message names. */
export const placeActor = ({ actor, record }: ActionDetails) => actor.placeOnCell(cellOfRecord(record));

/** Tells a custom monster from which row of its action table it takes its frames. Other actors have no such table. */
export function setCustomMonsterRow(actor: ObjectRole, row: number) {
  if (actor.monsterLook?.wRaceImg !== CUSTOM_MONSTER_RACE) return;
  actor.diyMonState = row;
  Config.g_diyMonState = row; // kept for its name, never read
}

/** If the actor is a castle gate, its cells are blocked or freed. `doorState`: `dsOpen`, `dsClose` or `dsBroken`. */
export function updateCellsIfCastleGate({ actor, look }: ActionDetails, doorState: number) {
  if (!isCastleGate(look)) return;
  actor.gateState = doorState;
  AStart.applyGates();
}

/** Plays a monster's sound; returns false for players and silent monsters. */
export const playMonsterSound = ({ actor, look }: ActionDetails, sound: number) =>
  actor.type === OBJECT_Type.MONSTER && look !== null && playSoundOfAppearance(look.wAppr, sound);

const MALE = 0;

/** Plays the sound of a player who is hit. Monsters without a sound of their own use the female one. */
export const playStruckSound = ({ playerLook }: ObjectRole) =>
  playMusicFormat(playerLook?.btGender === MALE ? Config.s_struck_m : Config.s_struck_w);
