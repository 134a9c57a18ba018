import { Config } from '../../defs/config';
import type { TAbility } from '../../defs/records/ability';
import { ObjectRole } from '../../world/actors/object-role';

/** The player's abilities; null until the server has sent all of them. */
export function ownAbility(): TAbility | null {
  const known = ObjectRole.own?.m_Abil;
  return known && known.Exp !== undefined ? (known as TAbility) : null;
}

export const ownLook = () => ObjectRole.own?.humLook ?? null;

/** The level that requirements are measured by. */
export const ownLevel = () => Config.g_rolelevel || (ownAbility()?.Level ?? 0);
