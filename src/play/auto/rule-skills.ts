import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { SKILL_MODE } from '../../defs/skill-numbers';
import type { GlobalCfglist } from '../../defs/state/assistant-settings';
import { Skillmodule } from '../skills/skill-module';

/** The assistant's rules for which the player chooses a skill. Each offers the skills of one mode, or with null all. */
export const MODE_BY_RULE = {
  exercise_list: null,
  ds_cure_list: SKILL_MODE.HEALING,
  single_ds_list: SKILL_MODE.SINGLE_TARGET,
  group_ds_list: SKILL_MODE.AREA,
  ds_summon_list: SKILL_MODE.SUMMONING,
} as const satisfies { [K in keyof GlobalCfglist]?: number | null };
export type SkillRule = keyof typeof MODE_BY_RULE;

/** Effect and magic id of the skills that have switches of their own in the warrior's settings. */
const SKILLS_WITH_SWITCH = ['13 12', '24 26', '23 25', '43 95', '53 76', '38 43'];

/** Finds the learned skills that a rule may use: those with this `SKILL_MODE`, or with null those of any useful one. */
export function findUsableSkills(mode: number | null): TClientMagic[] {
  return Config.g_UserMagicList.filter(({ Def }) => {
    const row = Skillmodule.getskilldata(Def.btEffect, Def.wMagicId);
    if (!row || SKILLS_WITH_SWITCH.includes(`${Def.btEffect} ${Def.wMagicId}`)) return false;
    return mode === null ? row.mode !== SKILL_MODE.OTHER : row.mode === mode;
  });
}

/** Sets the first usable skill where the player has never chosen one to fight with. */
export function chooseFirstSkills() {
  for (const rule of ['single_ds_list', 'group_ds_list'] as const) {
    const [first] = findUsableSkills(MODE_BY_RULE[rule]);
    Config.GlobalCfglist[rule] ||= first?.Def.sMagicName ?? '';
  }
}
