import type { Cell } from '../data/maps';
import type { Actor } from '../world/actor';
import type { Character } from '../world/character';
import type { Realm } from '../world/realm';
import type { LearnedSkill } from './skills';
import type { Skill } from './skills.data';

/** A spell that is being cast. */
export interface SpellCast<S extends Skill = Skill> {
  realm: Realm;
  caster: Character;
  skill: S;
  learnedSkill: LearnedSkill;
  /** Where it is aimed. A charge has its direction in `x`. */
  goal: Cell;
  /** The actor it is aimed at, when he is in reach. */
  target: Actor | undefined;
  /** Strength of one hit: a random value between the least and the most of what the caster's job does best. */
  casterPower: number;
  /** Name of the charm or powder that was used up for it. */
  charm?: string;
}
export type SpellEffect<EffectType extends Skill['effectType']> = (
  cast: SpellCast<Skill & { effectType: EffectType }>,
) => void;
