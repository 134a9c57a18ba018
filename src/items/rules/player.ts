import { Config } from '../../defs/config';
import type { TAbility } from '../../defs/records/ability';
import { ObjectRole } from '../../world/actors/object-role';

/** Values of `btGender`. */
export const MALE = 0;
export const FEMALE = 1;

/** Values of `btJob`. */
export const WIZARD = 1;
export const TAOIST = 2;

/** The player's abilities; null until the server has sent all of them. */
export function ownAbility(): TAbility | null {
  const ability = ObjectRole.own?.m_Abil;
  return ability && ability.Exp !== undefined ? (ability as TAbility) : null;
}

export const ownLook = () => ObjectRole.own?.playerLook ?? null;

/** The level that requirements are measured by. */
export const ownLevel = () => Config.g_rolelevel || (ownAbility()?.Level ?? 0);
