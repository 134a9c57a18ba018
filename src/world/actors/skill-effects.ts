import { boundLater } from '../../engine/bind';
import type { Cell } from '../map/directions';
import type { ObjectRole } from './object-role';

/** Skill animations that the world calls; `play/index.ts` binds them. */
export interface SkillEffects {
  /** Plays a skill's effect at the caster; `level` is missing when the server does not send it. */
  playself(effect: number, magic: number, caster: ObjectRole, cell: Cell, id: number, level?: number): void;
  /** Plays a skill that the server defines. */
  applyCustomSkillForOther(cast: CustomCast): void;
  /** Plays special attack `index` of a server-defined monster at the actor with id `target`. */
  diyMonSpecilHit(attacker: ObjectRole, index: number, target: number): void;
  /** Plays the flash of a magic shield that is hit. */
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

export const skillEffects = boundLater<SkillEffects>('skillEffects', {
  playself() {},
  applyCustomSkillForOther() {},
  diyMonSpecilHit() {},
  playEQsecurestruck() {},
});
