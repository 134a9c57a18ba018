import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import { FEMALE_CLOTHES, FEMALE_FASHION, MALE_CLOTHES, MALE_FASHION } from '../../defs/item-kinds';
import type { TClientItem, TStdItem } from '../../defs/records/item';
import { _HIWORD, _LOWORD } from '../../net/words';
import { kinds } from './kinds';
import { ownLook } from './player';
import { getItemScore } from './score';
import { GOD_BLESS_SLOTS, getItemType, JEWELLERY_SLOTS, partnerOf } from './slots';

const JEWELLERY = kinds([19, 24], 26);
const JOBS = { wizard: 1, taoist: 2 };

/** Whether somebody of this gender and job could wear it at all. */
function suits({ Need, NeedLevel, StdMode }: TStdItem, gender: number, job: number | undefined) {
  if (Need >= 10 && Need <= 13 && job !== _LOWORD(NeedLevel)) return false;
  if (StdMode === MALE_CLOTHES || StdMode === MALE_FASHION) return gender === 0;
  if (StdMode === FEMALE_CLOTHES || StdMode === FEMALE_FASHION) return gender === 1;
  return true;
}

/** The first value that differs decides. */
function isBetterForJob(item: TClientItem, worn: TClientItem | null | undefined): boolean {
  const look = ownLook();
  if (!suits(item.s, look?.btGender ?? 0, look?.btJob)) return false;
  if (!worn) return true;
  const a = item.s;
  const b = worn.s;
  if (look?.btJob === JOBS.wizard && a.MaxMC !== b.MaxMC) return a.MaxMC > b.MaxMC;
  if (look?.btJob === JOBS.taoist && a.MaxSC !== b.MaxSC) return a.MaxSC > b.MaxSC;
  if (a.MaxDC !== b.MaxDC) return a.MaxDC > b.MaxDC;
  const score = getItemScore(item);
  const wornScore = getItemScore(worn);
  if (score !== wornScore) return score > wornScore;
  const level = _HIWORD(a.NeedLevel);
  const wornLevel = _HIWORD(b.NeedLevel);
  if (a.StdMode === MALE_CLOTHES && level !== wornLevel) return level > wornLevel;
  return a.Weight > b.Weight;
}

/** Whether an item beats what is worn in a slot. */
export function isShowArrow(slot: number, item: TClientItem): boolean {
  const worn = Config.g_UserItemList[slot];
  if (Config.g_ItemScoreRecord?.boJobShowItemScore) return isBetterForJob(item, worn);
  return !worn || getItemScore(item) > getItemScore(worn);
}

const inJewelleryBox = (place: number) => U_Type.JEWELRY1 + place - 1;
const inGodBlessBag = (place: number) => U_Type.GODBLESS1 + place - 1;

/** The slots of jewellery box and god-bless bag with which an item is compared; undefined when it fits into neither. */
function boxSlots({ StdMode, OverLap, Expand1: place }: TStdItem): readonly number[] | undefined {
  if (!JEWELLERY.has(StdMode)) return undefined;
  const isForJewelleryBox = OverLap === 2 || OverLap === 3;
  const isForGodBlessBag = OverLap === 4 || OverLap === 5;
  const isForBoth = OverLap === 6 || OverLap === 7;
  if (isForJewelleryBox) return place === 0 || place === 7 ? JEWELLERY_SLOTS : [inJewelleryBox(place)];
  if (isForGodBlessBag) return place === 0 || place === 13 ? GOD_BLESS_SLOTS : [inGodBlessBag(place)];
  if (!isForBoth) return undefined;
  if (place === 0) return [...JEWELLERY_SLOTS, ...GOD_BLESS_SLOTS];
  if (place === 7) return [U_Type.GODBLESS8, ...JEWELLERY_SLOTS];
  if (place === 13) return GOD_BLESS_SLOTS;
  if (place <= 6) return [inJewelleryBox(place), inGodBlessBag(place)];
  return place <= 12 ? [inGodBlessBag(place)] : undefined;
}

/** Whether an item is marked as better than what is worn. */
export function scoreComparison(item: TClientItem | null | undefined): boolean {
  if (!item || !Config.g_ItemScoreRecord?.BoOpen) return false;
  const slot = getItemType(item.s);
  const isPaired = slot === U_Type.ARMRINGR || slot === U_Type.RINGL;
  const bodySlots = isPaired ? [slot, partnerOf(slot) ?? slot] : [slot];
  const slots = boxSlots(item.s) ?? bodySlots;
  return slots.some((one) => isShowArrow(one, item));
}
