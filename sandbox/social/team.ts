import type { Actor } from '../world/actor';
import type { Realm } from '../world/realm';

/** The first member leads it, and it goes by his name. */
export interface Team {
  realm: Realm;
  members: Actor[];
  applicants: Set<Actor>;
  /** What its members were told last. */
  told: string;
}

/** Who is in which team. */
export const teams = new WeakMap<Actor, Team>();

/** The team of a player, with himself; himself alone without one. */
export const teammates = (actor: Actor): readonly Actor[] => teams.get(actor)?.members ?? [actor];
