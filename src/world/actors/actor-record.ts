import type { TFeature } from '../../defs/records/actor';

/** Decoded server message about one actor. Attack and spell messages have no look. */
export interface ActorRecord {
  ident: number;
  /** Id of the actor. */
  record: number;
  /** Column of the actor's cell, or of the target cell of a spell. */
  param: number;
  /** Row of that cell. */
  tag: number;
  /** The low byte is the direction; for a spell the whole value is the effect number. */
  series: number;
  /** The actor's look, still encoded. */
  fea?: TFeature;
  /** Status bits. */
  state?: number;
  /** Name string as the server sent it. */
  str?: string;
  level?: number;
  /** Skill of a spell. */
  magicid?: number;
  /** Level of that skill. */
  newlv?: number;
}
