/** A value that is copied from the server's configuration without a change. */
export type ServerValue = boolean | number | string;

/** Display, sound and input. */
interface DisplaySettings {
  /** With `nameshow3`, players are shown with their bare names only. */
  ShowName?: boolean;
  /** True hides the titles of players. */
  ShowTitle?: boolean;
  /** Names of monsters without an owner are shown. */
  nameshow1?: boolean;
  /** Names of NPCs are shown. */
  nameshow2?: boolean;
  /** Names of players are shown. */
  nameshow3?: boolean;
  /** Names of pets are shown. */
  nameshow4?: boolean;
  /** Health bars are shown. */
  showhp?: boolean;
  /** Gains of experience are shown. */
  showExp?: boolean;
  /** A blue bar shows that an actor's magic shield is up. */
  showBlue?: boolean;
  /** Other players are hidden. */
  hidePlayer?: boolean;
  hideMonster?: boolean;
  /** Actors glide between cells. */
  smooth?: boolean;
  /** Corpses are hidden. */
  clear?: boolean;
  /** Players are drawn in simple clothes. */
  humsimple?: boolean;
  /** Monsters are drawn with a simple look. */
  monsimple?: boolean;
  /** Weapons are drawn with a simple look. */
  weaponsimple?: boolean;
  /** The latency is shown. */
  delayShow?: boolean;
  /** Taps on the ground don't move the player. */
  banCkilcMove?: boolean;
  /** No target is locked; only the window reads it. */
  notLock?: boolean;
  /** Bundles are unpacked by themselves; only the window reads it. */
  unpack?: boolean;
  /** Music is played; only the window reads it. */
  backmusic?: boolean;
  /** Volume in percent; the slider writes it as a text. */
  gameVoice?: number | string;
  /** Scale of the map in percent. */
  viewScale?: number;
  /** Two joysticks in place of one after loading: the player's saved choice or, without one, the server's default. */
  doubleRocker?: ServerValue;
  /** The player's choice of two joysticks in place of one. */
  doubleRockerLoaction?: boolean;
  /** Offers to wear a new item that beats the worn one. */
  autoWear?: ServerValue;
}

/** Skills of all professions, and automatic hunting. */
interface HuntingSettings {
  /** Steps away from monsters while hunting. */
  auto_dodge?: boolean;
  /** Picks up items before it fights. */
  pickItemsFirst?: boolean;
  /** Casts the skill `exercise_list` every `exercise_slider` seconds, to train it. */
  exercise?: boolean;
  exercise_list?: string;
  exercise_slider?: number;
  /** Heals with the skill `ds_cure_list` while hunting. */
  ds_cure?: boolean;
  ds_cure_list?: string;
  /** Heals at this percentage of health or less. */
  ds_limit_slider?: number;
  /** `ds_limit_slider` as the edit box shows it. */
  ds_cure_limit?: number | string;
  /** Least seconds between two heals. */
  ds_time_slider?: number;
  /** Summons a pet with the skill `ds_summon_list` while hunting. */
  ds_summon?: boolean;
  ds_summon_list?: string;
  /** Hunts with the skill `single_ds_list`, which hits one target. */
  single_ds?: boolean;
  single_ds_list?: string;
  single_fs_list?: string; // never read
  /** Hunts with the skill `group_ds_list`, which hits several targets. */
  group_ds?: boolean;
  group_ds_list?: string;
  /** Least number of monsters near the target for `group_ds`. */
  group_skill_num?: number;
  /** Place of the slider for `group_skill_num`, ten times the number. */
  group_skill_slider?: number;
  /** Poisons the target while hunting. */
  poison_ds?: boolean;
}

/** Skills of a warrior. */
interface WarriorSettings {
  /** Thrusts with every blow. */
  z_autoskill_1?: boolean;
  /** Uses the fire sword by itself. */
  z_autoskill_2?: boolean;
  /** Uses the half-moon sweep when it hits several monsters. */
  z_autoskill_3?: boolean;
  /** Uses the skill 开天斩 by itself. */
  z_autoskill_4?: boolean;
  /** Thrusts at targets two cells away. */
  zs_gwcs?: boolean;
  /** Uses the skill 逐日剑法 by itself. */
  zs_zrjf?: boolean;
  /** Uses the skill 龙影剑法 by itself. */
  zs_lyjf?: boolean;
}

/** Skills of a wizard. The player aims each `manual…` skill at a cell. */
interface WizardSettings {
  /** Keeps the magic shield up. */
  f_autoskill_1?: boolean;
  /** Repeats the last spell on the locked target. */
  f_keepskill_1?: boolean;
  manualIceRoar?: ServerValue;
  manualBombFire?: ServerValue;
  manualIncendiaryShower?: ServerValue;
  manualFastLight?: ServerValue;
  manualHurricaneSkill?: ServerValue;
}

/** Skills of a Taoist. */
interface TaoistSettings {
  /** Poison to use: "红毒", "绿毒", or "互换" for both in turn. */
  d_autoskill_1?: string;
  /** Stays invisible. */
  d_autoskill_2?: boolean;
  /** Puts on the amulet or poison that a spell needs. */
  d_autoskill_3?: boolean;
  /** Heals only himself. */
  d_autoskill_4?: boolean;
  /** Casts 幽灵盾 every `d_autoskill_7` seconds. */
  d_autoskill_5?: boolean;
  /** Casts 神圣战甲术 every `d_autoskill_8` seconds. */
  d_autoskill_6?: boolean;
  d_autoskill_7?: number;
  d_autoskill_8?: number;
}

/** Potions and teleports of the player. Thresholds are in percent; each slider holds the same number. */
interface ProtectionSettings {
  /** Uses ordinary health potions. */
  autohp?: boolean;
  hppercentagetext?: number;
  hp_vs?: number;
  /** Least seconds between two ordinary health potions. */
  hptimetext?: number;
  /** Uses ordinary mana potions. */
  automp?: boolean;
  mppercentagetext?: number;
  mp_vs?: number;
  /** Least seconds between two ordinary mana potions. */
  mptimetext?: number;
  /** Uses instant health potions. */
  autohp_mp?: boolean;
  hppercentagetext1?: number;
  Hp_mp_vs?: number;
  /** Uses instant mana potions. */
  autohp_mp2?: boolean;
  hppercentagetext2?: number;
  Hp_mp_vs2?: number;
  /** Least seconds between two instant potions. */
  hptimetext1?: number;
  /** Teleports at low health. */
  autotp?: boolean;
  tppercentagetext?: number;
  tp_vs?: number;
  /** Least seconds between two teleports at low health. */
  tptimetext?: number;
  /** Teleports at low mana. */
  autotp1?: boolean;
  tppercentagetext1?: number;
  tp_vs1?: number;
  /** Least seconds between two teleports at low mana. */
  tptimetext1?: number;
}

/** Names of the items that the player has chosen for his protection, and with "drug" the numbers of their pictures. */
interface ChosenItems {
  /** Ordinary health potion; without a name any will do, as for the other potions. */
  hpN_img?: string;
  hpN_imgdrug?: number;
  /** Ordinary mana potion. */
  mpN_img?: string;
  mpN_imgdrug?: number;
  /** Instant health potion. */
  hpS_img?: string;
  hpS_imgdrug?: number;
  /** Instant mana potion. */
  mpS_img?: string;
  mpS_imgdrug?: number;
  /** Teleport item for low health. */
  tp_img?: string;
  tp_imgdrug?: number;
  /** Teleport item for low mana. */
  tp1_img?: string;
  tp1_imgdrug?: number;
}

/** The protection of the hero. Each field is the one of `ProtectionSettings` or `ChosenItems` without the final H. */
interface HeroProtectionSettings {
  autohpH?: boolean;
  autompH?: boolean;
  autohp_mpH?: boolean;
  autohp_mp2H?: boolean;
  /** Recalls the hero at low health. */
  autotpH?: boolean;
  hppercentagetextH?: number;
  mppercentagetextH?: number;
  hppercentagetext1H?: number;
  hppercentagetext2H?: number;
  tppercentagetextH?: number;
  hptimetextH?: number;
  mptimetextH?: number;
  hptimetext1H?: number;
  tptimetextH?: number;
  hpN_imgH?: string;
  mpN_imgH?: string;
  hpS_imgH?: string;
  mpS_imgH?: string;
}

/** Picking up items, and what the server decides. */
interface OtherSettings {
  /** By pick-up category: names of these items are shown on the ground. */
  dropShowChecks?: boolean[];
  /** By pick-up category: these items are picked up. */
  pickUpCheckss?: boolean[];
  /** The saved pick-up plan in use, 1 or 2. */
  pickPlan?: number;
  itemtype?: number | string; // never read
  maxPackSize?: number;
  /** The server's defaults replace the settings that the player has saved. */
  boUpdate?: ServerValue;
}

/** Pictures of chosen skills. */
type SkillIcons = {
  [Key in
    | 'exercise_listIcon'
    | 'ds_cure_listIcon'
    | 'single_ds_listIcon'
    | 'group_ds_listIcon'
    | 'ds_summon_listIcon']?: [image: number, pack: string];
};

/** Stored, but never read. */
type UnreadSettings = { [Key in 'heroeqsecure' | 'single_fs' | 'group_fs']?: boolean } & {
  [Key in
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
    | 'exercise_time']?: number;
} & { exercise_ds_list?: string };

/** What the player chose in the assistant window. A key that was never set is absent: a switch is off then. */
export type GlobalCfglist = DisplaySettings &
  HuntingSettings &
  WarriorSettings &
  WizardSettings &
  TaoistSettings &
  ProtectionSettings &
  ChosenItems &
  HeroProtectionSettings &
  OtherSettings &
  SkillIcons &
  UnreadSettings;
