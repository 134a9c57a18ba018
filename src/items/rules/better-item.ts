import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import { KIND_FEMALE_CLOTHES, KIND_FEMALE_FASHION, KIND_MALE_CLOTHES, KIND_MALE_FASHION } from '../../defs/item-kinds';
import type { TClientItem, TStdItem } from '../../defs/records/item';
import { _HIWORD, _LOWORD } from '../../net/words';
import { rangeSet } from './kinds';
import { FEMALE, MALE, ownLook, TAOIST, WIZARD } from './player';
import { getItemScore } from './score';
import {
  ANY_GOD_BLESS_POSITION,
  ANY_JEWELLERY_POSITION,
  GOD_BLESS_SLOTS,
  getItemType,
  godBlessSlot,
  JEWELLERY_SLOTS,
  jewelleryBoxSlot,
  partnerSlot,
} from './slots';
import { isJobNeed } from './wearing';

const JEWELLERY_KINDS = rangeSet([19, 24], 26);

/** Whether somebody of this gender and job could wear it at all. */
function canEverWear({ Need, NeedLevel, StdMode }: TStdItem, gender: number, job: number | undefined) {
  const requiredJob = _LOWORD(NeedLevel);
  if (isJobNeed(Need) && job !== requiredJob) return false;
  if (StdMode === KIND_MALE_CLOTHES || StdMode === KIND_MALE_FASHION) return gender === MALE;
  if (StdMode === KIND_FEMALE_CLOTHES || StdMode === KIND_FEMALE_FASHION) return gender === FEMALE;
  return true;
}

/**
 * Whether an item suits the player's job better than a worn one. The first value that differs decides. The required
 * level counts only for men's clothes.
 */
function isBetterForJob(item: TClientItem, wornItem: TClientItem | null | undefined): boolean {
  const look = ownLook();
  if (!canEverWear(item.s, look?.btGender ?? MALE, look?.btJob)) return false;
  if (!wornItem) return true;
  const stats = item.s;
  const wornStats = wornItem.s;
  if (look?.btJob === WIZARD && stats.MaxMC !== wornStats.MaxMC) return stats.MaxMC > wornStats.MaxMC;
  if (look?.btJob === TAOIST && stats.MaxSC !== wornStats.MaxSC) return stats.MaxSC > wornStats.MaxSC;
  if (stats.MaxDC !== wornStats.MaxDC) return stats.MaxDC > wornStats.MaxDC;
  const score = getItemScore(item);
  const wornScore = getItemScore(wornItem);
  if (score !== wornScore) return score > wornScore;
  const requiredLevel = _HIWORD(stats.NeedLevel);
  const wornRequiredLevel = _HIWORD(wornStats.NeedLevel);
  if (stats.StdMode === KIND_MALE_CLOTHES && requiredLevel !== wornRequiredLevel)
    return requiredLevel > wornRequiredLevel;
  return stats.Weight > wornStats.Weight;
}

/** Whether an item beats what is worn in a slot. */
export function isShowArrow(slot: number, item: TClientItem): boolean {
  const wornItem = Config.g_UserItemList[slot];
  if (Config.g_ItemScoreRecord?.boJobShowItemScore) return isBetterForJob(item, wornItem);
  return !wornItem || getItemScore(item) > getItemScore(wornItem);
}

/** The slots of jewellery box and god-bless bag with which an item is compared; undefined when it fits into neither. */
function comparedBoxSlots({ StdMode, OverLap, Expand1: position }: TStdItem): readonly number[] | undefined {
  if (!JEWELLERY_KINDS.has(StdMode)) return undefined;
  const isForJewelleryBox = OverLap === 2 || OverLap === 3;
  const isForGodBlessBag = OverLap === 4 || OverLap === 5;
  const isForBoth = OverLap === 6 || OverLap === 7;
  const fitsAnyJewellerySlot = position === 0 || position === ANY_JEWELLERY_POSITION;
  const fitsAnyGodBlessSlot = position === 0 || position === ANY_GOD_BLESS_POSITION;
  if (isForJewelleryBox) return fitsAnyJewellerySlot ? JEWELLERY_SLOTS : [jewelleryBoxSlot(position)];
  if (isForGodBlessBag) return fitsAnyGodBlessSlot ? GOD_BLESS_SLOTS : [godBlessSlot(position)];
  if (!isForBoth) return undefined;
  if (position === 0) return [...JEWELLERY_SLOTS, ...GOD_BLESS_SLOTS];
  // This position means any slot of the jewellery box, but a single one of the god-bless bag.
  if (position === ANY_JEWELLERY_POSITION) return [U_Type.GODBLESS8, ...JEWELLERY_SLOTS];
  if (position === ANY_GOD_BLESS_POSITION) return GOD_BLESS_SLOTS;
  if (position <= JEWELLERY_SLOTS.length) return [jewelleryBoxSlot(position), godBlessSlot(position)];
  return position <= GOD_BLESS_SLOTS.length ? [godBlessSlot(position)] : undefined;
}

/** Whether an item is marked as better than what is worn. */
export function scoreComparison(item: TClientItem | null | undefined): boolean {
  if (!item || !Config.g_ItemScoreRecord?.BoOpen) return false;
  const slot = getItemType(item.s);
  // Bracelets and rings are compared with both pieces that are worn.
  const isPaired = slot === U_Type.ARMRINGR || slot === U_Type.RINGL;
  const bodySlots = isPaired ? [slot, partnerSlot(slot) ?? slot] : [slot];
  // What fits into the jewellery box or the god-bless bag is compared with the items there.
  const comparedSlots = comparedBoxSlots(item.s) ?? bodySlots;
  return comparedSlots.some((comparedSlot) => isShowArrow(comparedSlot, item));
}
