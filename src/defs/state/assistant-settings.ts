/** A value that is copied from the server's configuration without a change. */
export type AsItCame = boolean | number | string;

/** Display, sound and input. */
type DisplaySwitch =
  | 'ShowName'
  | 'ShowTitle'
  | 'nameshow1'
  | 'nameshow2'
  | 'nameshow3'
  | 'nameshow4'
  | 'showhp'
  | 'showExp'
  | 'showBlue'
  | 'hidePlayer'
  | 'hideMonster'
  | 'smooth'
  | 'clear'
  | 'humsimple'
  | 'monsimple'
  | 'weaponsimple'
  | 'delayShow'
  | 'banCkilcMove'
  | 'notLock'
  | 'unpack'
  | 'backmusic'
  | 'doubleRockerLoaction';

/** Skills and hunting. */
type SkillSwitch =
  | 'auto_dodge'
  | 'pickItemsFirst'
  | 'exercise'
  | 'ds_cure'
  | 'ds_summon'
  | 'single_ds'
  | 'group_ds'
  | 'poison_ds'
  | 'z_autoskill_1'
  | 'z_autoskill_2'
  | 'z_autoskill_3'
  | 'z_autoskill_4'
  | 'zs_gwcs'
  | 'zs_zrjf'
  | 'zs_lyjf'
  | 'f_autoskill_1'
  | 'f_keepskill_1'
  | 'd_autoskill_2'
  | 'd_autoskill_3'
  | 'd_autoskill_4'
  | 'd_autoskill_5'
  | 'd_autoskill_6'
  | 'heroeqsecure'
  | 'single_fs'
  | 'group_fs';

/** Potions and teleports of the character, and with a final H those of the hero. */
type ProtectionSwitch =
  | 'autohp'
  | 'automp'
  | 'autohp_mp'
  | 'autohp_mp2'
  | 'autotp'
  | 'autotp1'
  | 'autohpH'
  | 'autompH'
  | 'autohp_mpH'
  | 'autohp_mp2H'
  | 'autotpH';

/** Percentages, seconds and counts. */
type Amount =
  | 'viewScale'
  | 'exercise_slider'
  | 'ds_limit_slider'
  | 'ds_time_slider'
  | 'group_skill_num'
  | 'group_skill_slider'
  | 'd_autoskill_7'
  | 'd_autoskill_8';

/** Thresholds in percent, and gaps in seconds. */
type Protection =
  | 'hppercentagetext'
  | 'hp_vs'
  | 'mppercentagetext'
  | 'mp_vs'
  | 'hppercentagetext1'
  | 'Hp_mp_vs'
  | 'hppercentagetext2'
  | 'Hp_mp_vs2'
  | 'tppercentagetext'
  | 'tp_vs'
  | 'tppercentagetext1'
  | 'tp_vs1'
  | 'hptimetext'
  | 'mptimetext'
  | 'hptimetext1'
  | 'tptimetext'
  | 'tptimetext1'
  | 'hppercentagetextH'
  | 'mppercentagetextH'
  | 'hppercentagetext1H'
  | 'hppercentagetext2H'
  | 'tppercentagetextH'
  | 'hptimetextH'
  | 'mptimetextH'
  | 'hptimetext1H'
  | 'tptimetextH';

/** Pictures of the chosen items, and the pick-up plan. */
type Choice = 'hpN_imgdrug' | 'mpN_imgdrug' | 'hpS_imgdrug' | 'mpS_imgdrug' | 'tp_imgdrug' | 'tp1_imgdrug' | 'pickPlan';

/** Stored, but never read. */
type Unread =
  | 'hp_time'
  | 'mp_time'
  | 'hp_mp_time'
  | 'hp_mp_time2'
  | 'mptimetext1'
  | 'tp_time_vs'
  | 'tp_time_vs2'
  | 'hp_vsH'
  | 'mp_vsH'
  | 'Hp_mp_vsH'
  | 'Hp_mp_vs2H'
  | 'tp_vsH'
  | 'hp_timeH'
  | 'mp_timeH'
  | 'hp_mp_timeH'
  | 'hp_mp_time2H'
  | 'mptimetext1H'
  | 'tp_time_vsH'
  | 'ds_cure_time'
  | 'exercise_time';

/** Names of chosen items and skills. */
type Name =
  | 'exercise_list'
  | 'exercise_ds_list'
  | 'ds_cure_list'
  | 'ds_summon_list'
  | 'single_ds_list'
  | 'group_ds_list'
  | 'single_fs_list'
  | 'd_autoskill_1'
  | 'hpN_img'
  | 'mpN_img'
  | 'hpS_img'
  | 'mpS_img'
  | 'tp_img'
  | 'tp1_img'
  | 'hpN_imgH'
  | 'mpN_imgH'
  | 'hpS_imgH'
  | 'mpS_imgH';

/** Switches that may hold any truthy or falsy value from the server's configuration. */
type ServerSwitch =
  | 'autoWear'
  | 'doubleRocker'
  | 'manualIceRoar'
  | 'manualBombFire'
  | 'manualIncendiaryShower'
  | 'manualFastLight'
  | 'manualHurricaneSkill'
  | 'boUpdate';

/** Pictures of chosen skills: image number and pack. */
type Icon =
  'exercise_listIcon' | 'ds_cure_listIcon' | 'single_ds_listIcon' | 'group_ds_listIcon' | 'ds_summon_listIcon';

/** What the player chose in the assistant window. A key that was never set is absent: a switch is off then. */
export type GlobalCfglist = { [K in DisplaySwitch | SkillSwitch | ProtectionSwitch]?: boolean } & {
  [K in Amount | Protection | Choice | Unread]?: number;
} & { [K in Name]?: string } & { [K in ServerSwitch]?: AsItCame } & { [K in Icon]?: [image: number, pack: string] } & {
  /** By pick-up category. */
  dropShowChecks?: boolean[];
  pickUpCheckss?: boolean[];
  itemtype?: number | string;
  /** Healing limit as the edit box shows it. */
  ds_cure_limit?: number | string;
  maxPackSize?: number;
  /** Percent; the slider writes it as a text. */
  gameVoice?: number | string;
};
