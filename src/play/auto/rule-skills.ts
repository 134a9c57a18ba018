import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import type { GlobalCfglist } from '../../defs/state/assistant-settings';
import { Skillmodule } from '../skills/skill-module';

/** The assistant's rules for which the player chooses a skill. Each offers the skills of one mode, or with null all. */
export const ruleModes = {
  exercise_list: null,
  ds_cure_list: 3,
  single_ds_list: 0,
  group_ds_list: 1,
  ds_summon_list: 4,
} as const satisfies { [K in keyof GlobalCfglist]?: number | null };
export type SkillRule = keyof typeof ruleModes;

/** Effect and magic id of the skills that have switches of their own in the warrior's settings. */
const SWITCHED = ['13 12', '24 26', '23 25', '43 95', '53 76', '38 43'];
const PASSIVE = 5;

/** Learned skills that a rule may use. */
export function usableSkills(mode: number | null): TClientMagic[] {
  return Config.g_UserMagicList.filter(({ Def }) => {
    const row = Skillmodule.getskilldata(Def.btEffect, Def.wMagicId);
    if (!row || SWITCHED.includes(`${Def.btEffect} ${Def.wMagicId}`)) return false;
    return mode === null ? row.mode !== PASSIVE : row.mode === mode;
  });
}

/** Sets the first usable skill where the player has never chosen one to fight with. */
export function chooseFirstSkills() {
  for (const rule of ['single_ds_list', 'group_ds_list'] as const) {
    const [first] = usableSkills(ruleModes[rule]);
    Config.GlobalCfglist[rule] ||= first?.Def.sMagicName ?? '';
  }
}
