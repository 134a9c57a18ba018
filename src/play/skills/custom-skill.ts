import type { TClientDiySkillEffectsFileData } from '../../defs/records/diy-skill';

/** One level index of a skill that the server made itself. */
export interface CustomSkillEntry {
  isCustomSkill: boolean;
  id: number;
  name: string;
  /** How it is shown: 0 flies, 1 breaks out on the ground, 2 and 3 on the caster. */
  type: number;
  levelIndex: number;
  boCanLockTarget: boolean;
  /** Aimed at a cell of the player's choice; it breaks out there even if nobody is hit. */
  boFiyFried: boolean;
  boNewEffect: boolean;
  btWarriorSkillType: number;
  /** Place of the icon's pack in the list of packs. */
  iconFileIndex: number;
  wIconImageIndex: number;
  usesActionType: number;
  WSoundID: number;
  sSoundFileNameUses: string;
  sSoundFileNameFly: string;
  sSoundFileNameExp: string;
  sSoundFileNameAttackMan: string;
  sSoundFileNameAttackMon: string;
  /** Its pictures at the caster, in flight and where it breaks out. */
  effect: TClientDiySkillEffectsFileData;
  /** Time of the player's last cast. */
  use_time?: number;
}
