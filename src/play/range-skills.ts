import { Config } from '../defs/config';

const ALWAYS = new Set([11, 12, 14, 17, 20, 27, 38, 40, 46, 85, 99, 119, 121]);

/** Skills that are aimed by hand only if the player wants it so. */
const BY_SETTING = {
  47: 'manualHurricaneSkill',
  31: 'manualIceRoar',
  21: 'manualBombFire',
  51: 'manualIncendiaryShower',
} as const;

const isBySetting = (effect: number): effect is keyof typeof BY_SETTING => effect in BY_SETTING;

/** Whether the player picks the target area of a skill, by its effect number, before it is cast. */
export function israngeskill(effect: number) {
  return ALWAYS.has(effect) || (isBySetting(effect) && Config.GlobalCfglist[BY_SETTING[effect]] === true);
}
