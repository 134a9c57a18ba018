import type { Actor } from '../world/actor';
import type { Realm } from '../world/realm';

/** A team. Its first member is the leader, and gives it his name. */
export interface Team {
  realm: Realm;
  members: Actor[];
  applicants: Set<Actor>;
  /** The list of members that was sent last, as JSON. */
  sentRows: string;
}

/** The team of each actor who is in one. */
export const teams = new WeakMap<Actor, Team>();

/** The members of a player's team, himself included; only himself without a team. */
export const teammates = (actor: Actor): readonly Actor[] => teams.get(actor)?.members ?? [actor];
