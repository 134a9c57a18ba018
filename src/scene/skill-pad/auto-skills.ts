import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';

/** The warrior's skills that can be used automatically: effect, magic id and setting. */
const AUTOMATIC_SKILLS = [
  [13, 12, 'z_autoskill_1'], // thrust
  [24, 26, 'z_autoskill_2'], // fire sword
  [23, 25, 'z_autoskill_3'], // half-moon sweep
  [43, 95, 'z_autoskill_4'], // heaven splitter
  [53, 76, 'zs_zrjf'], // sun chaser
  [38, 43, 'zs_lyjf'], // dragon shadow
] as const;

/** Whether a skill on the pad is used automatically. */
export function isAutomatic({ Def }: TClientMagic) {
  const [, , setting] =
    AUTOMATIC_SKILLS.find(([effect, magic]) => effect === Def.btEffect && magic === Def.wMagicId) ?? [];
  return setting !== undefined && Boolean(Config.GlobalCfglist[setting]);
}
