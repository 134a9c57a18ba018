import { THumFeature, TMonFeature } from '../../src/defs/records/actor';
import { type Creature, hairByJob, NO_HAT } from '../data/cast';

/** Look record of a monster or an NPC. */
export const creatureLook = ({ race, look }: Pick<Creature, 'race' | 'look'>) =>
  TMonFeature.write({ wRaceImg: race, wAppr: look });

interface PlayerLookOptions
  extends Pick<
    Parameters<typeof THumFeature.write>[0],
    'btHair' | 'btHorseType' | 'boShopStall' | 'wDressEffType' | 'wShield' | 'wRace'
  > {
  sex: number;
  job: number;
  dress: number;
  /** 0 for the bare hand. */
  weapon: number;
  /** A title and its icon, shown above the name. */
  title?: { text: string; icon: number } | undefined;
}

/** Number of a picture pack that stands for "no glow". */
const NO_GLOW = 65535;
const noGlows = { nWeaponEffectIndex: NO_GLOW, nDressEffectIndex: NO_GLOW, nShieldEffectIndex: NO_GLOW };
const NO_TITLE_ICON = -1;

/** The look of a player: the numbers from which the client draws him. */
export const playerLook = ({ sex, job, dress, weapon, title, ...otherFields }: PlayerLookOptions) =>
  THumFeature.write({
    ...noGlows,
    btGender: sex,
    btJob: job,
    btHair: hairByJob[job]?.[sex ? 1 : 0] ?? 0,
    btHat: NO_HAT,
    ...otherFields,
    // Clothes and weapons have one number for men and the next one for women.
    wDress: 2 * dress + sex,
    wWeapon: weapon === 0 ? 0 : 2 * weapon + sex,
    ...(title ? { nIcon: title.icon, sIconName: title.text } : { nIcon: NO_TITLE_ICON }),
  });
