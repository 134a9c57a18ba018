import type { TFeature } from '../../defs/records/actor';

/** Decoded server message about one actor. Attack and spell messages have no look. */
export interface ActorRecord {
  ident: number;
  /** Id of the actor. */
  record: number;
  /** Cell of the actor, or target cell of a spell. */
  param: number;
  tag: number;
  /** The low byte is the direction; for a spell the whole value is the effect number. */
  series: number;
  fea?: TFeature;
  /** Status bits. */
  state?: number;
  /** Name string as the server sent it. */
  str?: string;
  level?: number;
  magicid?: number;
  newlv?: number;
}
