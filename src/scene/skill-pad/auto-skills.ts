import { Config } from '../../defs/config';
import type { TClientMagic } from '../../defs/records/magic';

/** The warrior's skills that can be used automatically: effect, magic id and setting. */
const SETTINGS = [
  [13, 12, 'z_autoskill_1'],
  [24, 26, 'z_autoskill_2'],
  [23, 25, 'z_autoskill_3'],
  [43, 95, 'z_autoskill_4'],
  [53, 76, 'zs_zrjf'],
  [38, 43, 'zs_lyjf'],
] as const;

/** Whether a skill on the pad is used automatically. */
export function isAutomatic({ Def }: TClientMagic) {
  const setting = SETTINGS.find(([effect, magic]) => effect === Def.btEffect && magic === Def.wMagicId)?.[2];
  return setting !== undefined && Boolean(Config.GlobalCfglist[setting]);
}
