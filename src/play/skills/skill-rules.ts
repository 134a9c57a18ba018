import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';
import { skillTable } from '../../res/rules/skill-table';

/** Skills whose target area the player always picks before they are cast. */
const RANGE_SKILLS = new Set([11, 12, 14, 17, 20, 27, 38, 40, 46, 85, 99, 119, 121]);

/** Skills that are aimed by hand only if the player wants it so. */
const BY_SETTING = {
  47: 'manualHurricaneSkill',
  31: 'manualIceRoar',
  21: 'manualBombFire',
  51: 'manualIncendiaryShower',
} as const;

const isBySetting = (effect: number): effect is keyof typeof BY_SETTING => effect in BY_SETTING;

const isManual = (effect: number) => isBySetting(effect) && Boolean(Config.GlobalCfglist[BY_SETTING[effect]]);

/** Whether the player picks the target area of a skill, by its effect number, before it is cast. */
export const israngeskill = (effect: number) => RANGE_SKILLS.has(effect) || isManual(effect);

const RAY = 8;
const THRUST = { effect: 13, magic: 12 };

/** Effects that are aimed straight ahead when no target is locked. */
const AHEAD = new Set([2, 5, 13, 15, 16, 19, 24, 25, 26, 28, 29]);
export const isselfskill = (effect: number) => AHEAD.has(effect);

/** Whether a skill is aimed at the locked target; the player may want to aim the ray himself. */
export const checkFastLightLockRelease = (effect: number) => effect !== RAY || !Config.GlobalCfglist.manualFastLight;

/** Whether the player wants to aim a skill himself that could find its target without him. */
export const isAimedByHand = (effect: number) => isManual(effect) || !checkFastLightLockRelease(effect);

export const isCiShaSkill = ({ Def }: TClientMagic) => Def.btEffect === THRUST.effect && Def.wMagicId === THRUST.magic;

/** The player knows the thrust and wants every blow to be one. */
export const checkUseCiSha = () =>
  Config.GlobalCfglist.z_autoskill_1 === true && Config.g_UserMagicList.some((magic) => magic && isCiShaSkill(magic));

/**
 * Name of a skill by its magic id.
 * @public
 */
export const FindMagicFromStatic = (magic: number) =>
  skillTable.skill_data?.find(({ id }) => id === magic)?.name ?? null;
