import type { Cell } from '../map/directions';
import type { ObjectRole } from './object-role';

/** What the world asks of those who play the effects of skills. They bind themselves here at the start. */
export interface SkillEffects {
  /** What is seen of a skill at the caster; `level` is missing when the server does not tell it. */
  playself(effect: number, magic: number, caster: ObjectRole, cell: Cell, id: number, level?: number): void;
  /** A skill that the server made itself. */
  applyCustomSkillForOther(cast: CustomCast): void;
  /** The special blow `index` of a monster that the server made, at the actor with that id. */
  diyMonSpecilHit(attacker: ObjectRole, index: number, target: number): void;
  /** A magic shield takes a blow. */
  playEQsecurestruck(actor: ObjectRole): void;
}

export interface CustomCast {
  record: number;
  magicid: number;
  newlv: number;
  param: number;
  tag: number;
  series: number;
}

export const skillEffects: SkillEffects = {
  playself() {},
  applyCustomSkillForOther() {},
  diyMonSpecilHit() {},
  playEQsecurestruck() {},
};
