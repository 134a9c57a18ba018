import { boundLater } from '../../engine/bind';
import type { Cell } from '../map/directions';
import type { ObjectRole } from './object-role';

/** Skill animations that the world calls; `play/index.ts` binds them. */
export interface SkillEffects {
  /** Plays a skill's effect at the caster; `level` is missing when the server does not send it. */
  playself(effect: number, magicId: number, caster: ObjectRole, cell: Cell, casterId: number, level?: number): void;
  /** Plays a skill that the server defines. */
  applyCustomSkillForOther(cast: CustomCast): void;
  /** Plays an attack of a custom monster. */
  diyMonSpecilHit(attacker: ObjectRole, attackIndex: number, targetId: number): void;
  /** Plays the flash of a magic shield that is hit. */
  playEQsecurestruck(actor: ObjectRole): void;
}

/** The message about a spell whose skill the server defines, with skill and level. */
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
