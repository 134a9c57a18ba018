import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { EFFECT, MAGIC_ID } from '../../defs/skill-numbers';
import { skillTable } from '../../res/rules/skill-table';

/** Skills whose target area the player always picks before they are cast. */
const AREA_EFFECTS = new Set<number>([
  EFFECT.MAGIC_WARD,
  EFFECT.ARMOUR_WARD,
  EFFECT.BINDING,
  EFFECT.GROUP_HIDING,
  EFFECT.FIRE_WALL,
  EFFECT.GROUP_HEALING,
  EFFECT.DRAGON_BLOW,
  EFFECT.REVIVAL,
  EFFECT.POISON_CLOUD,
  EFFECT.CHARM_STORM,
  EFFECT.THROWN_AXE,
  EFFECT.CASTER_RING,
  EFFECT.METEORS,
]);

/** Skills that are aimed by hand only if the player wants it so, and the settings for this. */
const AIM_SETTINGS = {
  [EFFECT.WHIRLWIND]: 'manualHurricaneSkill',
  [EFFECT.ICE_STORM]: 'manualIceRoar',
  [EFFECT.EXPLOSION]: 'manualBombFire',
  [EFFECT.FIRE_RAIN]: 'manualIncendiaryShower',
} as const;

const hasAimSetting = (effect: number): effect is keyof typeof AIM_SETTINGS => effect in AIM_SETTINGS;

const isAimSettingOn = (effect: number) => hasAimSetting(effect) && Boolean(Config.GlobalCfglist[AIM_SETTINGS[effect]]);

/** Whether the player picks the target area of a skill before it is cast. */
export const israngeskill = (effect: number) => AREA_EFFECTS.has(effect) || isAimSettingOn(effect);

const STRAIGHT_EFFECTS = new Set<number>([
  EFFECT.HEALING,
  EFFECT.POWER_BLOW,
  EFFECT.THRUST,
  EFFECT.SUMMON_SKELETON,
  EFFECT.HIDING,
  EFFECT.TRANSFER,
  EFFECT.FIRE_BLOW,
  EFFECT.CHARGE,
  EFFECT.TELEPORT,
  EFFECT.SUMMON_BEAST,
  EFFECT.SHIELD,
]);
/** Whether a skill is aimed straight ahead when no target is locked. */
export const isselfskill = (effect: number) => STRAIGHT_EFFECTS.has(effect);

/** Whether a skill is aimed at the locked target. The player may want to aim the ray himself. */
export const checkFastLightLockRelease = (effect: number) =>
  effect !== EFFECT.RAY || !Config.GlobalCfglist.manualFastLight;

/** Whether the player wants to aim a skill himself that could find its target without him. */
export const isAimedManually = (effect: number) => isAimSettingOn(effect) || !checkFastLightLockRelease(effect);

/** Whether a skill is the thrust. */
export const isCiShaSkill = ({ Def }: TClientMagic) =>
  Def.btEffect === EFFECT.THRUST && Def.wMagicId === MAGIC_ID.THRUST;

/** Whether the player knows the thrust and wants every blow to be one. */
export const checkUseCiSha = () =>
  Config.GlobalCfglist.z_autoskill_1 === true && Config.g_UserMagicList.some((magic) => magic && isCiShaSkill(magic));

/**
 * Name of a skill by its magic id.
 * @public
 */
export const FindMagicFromStatic = (magicId: number) =>
  skillTable.skill_data?.find(({ id }) => id === magicId)?.name ?? null;
