import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import { FEMALE_CLOTHES, FEMALE_FASHION, HAT, MALE_CLOTHES, MALE_FASHION } from '../../defs/item-kinds';
import type { TClientItem, TStdItem } from '../../defs/records/item';
import { _HIWORD, _LOWORD } from '../../net/words';
import { ownAbility, ownLevel, ownLook } from './player';

const HANDS: readonly number[] = [U_Type.WEAPON, U_Type.RIGHTHAND];
const LEADER = '[掌门人]';

/** Total weight of the worn items, without those in the given slot and in the hands. */
export function getWearItemWeight(slot: number): number {
  const others = Config.g_UserItemList.filter((_item, index) => index !== slot && !HANDS.includes(index));
  return others.reduce((sum, item) => sum + (item ? item.s.Weight : 0), 0);
}

function fitsGender({ StdMode }: TStdItem, gender: number | undefined) {
  const isFashionBound = Config.g_ClientConfig.btShowItemType === 3;
  if (StdMode === MALE_CLOTHES || (StdMode === MALE_FASHION && isFashionBound)) return gender === 0;
  if (StdMode === FEMALE_CLOTHES || (StdMode === FEMALE_FASHION && isFashionBound)) return gender === 1;
  return true;
}

/**
 * What a requirement with a single value is about: 0 level, 1 attack, 2 magic, 3 Taoism. Undefined for all other
 * requirements.
 */
export function measureOf(need: number): number | undefined {
  if (need >= 0 && need <= 3) return need;
  return need >= 18 && need <= 25 ? (need - 18) % 4 : undefined;
}

function meetsNeed({ Need, NeedLevel }: TStdItem): boolean {
  const own = ownAbility();
  const ownValues = [ownLevel(), own?.MaxDC, own?.MaxMC, own?.MaxSC, Config.g_gamePopNum.value];
  const reaches = (measure: number, least: number) => (ownValues[measure] ?? 0) >= least;
  const low = _LOWORD(NeedLevel);
  const high = _HIWORD(NeedLevel);
  const single = measureOf(Need);
  if (single !== undefined) return reaches(single, NeedLevel);
  if (Need >= 10 && Need <= 13) return ownLook()?.btJob === low && reaches(Need - 10, high);
  if (Need >= 40 && Need <= 44) return Config.g_relevel >= low && reaches(Need - 40, high);
  const guild = Config.G_Guild_Name;
  switch (Need) {
    case 4:
      return Config.g_relevel >= NeedLevel;
    case 5:
      return Config.g_gamePopNum.value >= NeedLevel;
    case 6:
      return guild !== '' && !guild.includes(LEADER);
    case 60:
      return guild.includes(LEADER);
    case 7:
      return ownLook()?.btCaseltGuild === 1;
    case 70:
      return ownLook()?.btCaseltGuild === 2;
    default:
      return Need >= 101 && Need <= 104;
  }
}

/** Whether the player may wear an item in a slot. */
export function checkEquipItem({ s }: TClientItem, slot: number): boolean {
  const own = ownAbility();
  if (!own || !fitsGender(s, ownLook()?.btGender) || (s.StdMode === HAT && s.AniCount === 2)) return false;
  const isBearable = HANDS.includes(slot)
    ? s.Weight <= own.MaxHandWeight
    : s.Weight + getWearItemWeight(slot) <= own.MaxWearWeight;
  return isBearable && meetsNeed(s);
}
