import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { skillIconNumber } from '../../res/animation/icons';
import { customSkills, isCustomMagic } from '../../res/rules/custom-skills';

/** Pack and number of a skill's icon. Custom skills have icons from the server; null if it hasn't sent one. */
export function skillIcon(skill: TClientMagic): { id: number; kind: string } | null {
  const { wMagicId } = skill.Def;
  if (!isCustomMagic(wMagicId)) return { id: skillIconNumber(skill), kind: 'magicon' };
  const custom = customSkills.findCustomSkill(wMagicId, skill.Level);
  const kind = custom && Config.g_pak_list[custom.iconFileIndex];
  return kind ? { id: custom.wIconImageIndex, kind } : null;
}
