import type { Cell } from '../data/maps';
import type { Actor } from '../world/actor';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import type { Learned } from './skills';
import type { Skill } from './skills.data';

/** A spell on its way. */
export interface Cast<S extends Skill = Skill> {
  realm: Realm;
  caster: Character;
  skill: S;
  learned: Learned;
  /** Where it is aimed. A charge has its direction in `x`. */
  goal: Cell;
  /** Whom it is aimed at, when he is in reach. */
  target: Actor | undefined;
  /** What the caster's job does best, as one hit of a spell has it. */
  force: number;
  /** Name of the charm or powder that was used up for it. */
  charm?: string;
}
export type Deed<Does extends Skill['does']> = (cast: Cast<Skill & { does: Does }>) => void;
