import { getprefixname, PICTURES_PER_FOLDER } from '../rules/texts';

/** Path of an item's picture. */
export function parseNameFormat(looks: number) {
  const folderNumber = Math.floor(looks / PICTURES_PER_FOLDER);
  return `data/items${folderNumber || ''}/${getprefixname(looks % PICTURES_PER_FOLDER, 5)}.png`;
}

/** Path of a skill's icon. */
export const parseMagicResName = (icon: number) => `SkillIcon/${`${icon}`.padStart(5, '0')}.png`;

/** Skills whose icon belongs to another effect than their own: magic id and number of that effect. */
const ICON_EFFECTS = new Map([
  [38, 4],
  [39, 0],
  [46, 42],
]);

interface LearnedSkill {
  Def: { btEffect: number; wMagicId: number };
}

/** Number of a learned skill's icon. */
export const skillIconNumber = ({ Def }: LearnedSkill) => 2 * (ICON_EFFECTS.get(Def.wMagicId) ?? Def.btEffect);

/** Path of a learned skill's icon. */
export const formatData = (skill: LearnedSkill) => parseMagicResName(skillIconNumber(skill));
