import type { TFeature } from '../../defs/records/actor';

/** What one server message says about an actor. Attacks and spells come without a look. */
export interface ActorRecord {
  ident: number;
  /** Id of the actor. */
  record: number;
  /** Its cell, or that which a spell aims at. */
  param: number;
  tag: number;
  /** The low byte is the direction; for a spell the whole is its effect. */
  series: number;
  fea?: TFeature;
  /** Status bits. */
  state?: number;
  /** The name as the server writes it. */
  str?: string;
  level?: number;
  magicid?: number;
  newlv?: number;
}
