import { Config } from '../../defs/config';
import { ObjectRole } from '../../world/actors/object-role';
import { judgeMagicMp } from '../spell-cost';

/** A skill by its effect and magic id. */
export interface Skill {
  readonly effect: number;
  readonly magicId: number;
}

export const findLearnedMagic = ({ effect, magicId }: Skill) =>
  Config.g_UserMagicList.find(({ Def }) => Def.btEffect === effect && Def.wMagicId === magicId);

/** Whether the player knows the skill and has the mana for it. */
export const canuseskill = (skill: Skill) => judgeMagicMp(findLearnedMagic(skill), ObjectRole.own);
