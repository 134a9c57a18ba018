import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import type { TClientItem, TStdItem } from '../../defs/records/item';
import { _HIWORD, _LOWORD } from '../../net/words';
import { kinds } from './kinds';
import { ownLook } from './player';
import { getItemScore } from './score';
import { GOD_BLESS_SLOTS, getItemType, JEWELLERY_SLOTS, partnerOf } from './slots';

const JEWELLERY = kinds([19, 24], 26);
const JOBS = { wizard: 1, taoist: 2 };

/** Whether the first pair that differs is in the item's favour; nothing when none does. */
function firstDifference(...pairs: (() => [item: number | bigint, worn: number | bigint])[]): boolean | undefined {
  for (const pair of pairs) {
    const [item, worn] = pair();
    if (item !== worn) return item > worn;
  }
  return undefined;
}

/** Whether somebody of this gender and job could wear it at all. */
function suits({ Need, NeedLevel, StdMode }: TStdItem, gender: number, job: number | undefined) {
  if (Need >= 10 && Need <= 13 && job !== _LOWORD(NeedLevel)) return false;
  if (StdMode === 10 || StdMode === 66) return gender === 0;
  return (StdMode !== 11 && StdMode !== 67) || gender === 1;
}

function isBetterForJob(item: TClientItem, worn: TClientItem | null | undefined): boolean {
  const look = ownLook();
  if (!suits(item.s, look?.btGender ?? 0, look?.btJob)) return false;
  if (!worn) return true;
  const [a, b] = [item.s, worn.s];
  return (
    firstDifference(
      () => {
        if (look?.btJob === JOBS.wizard) return [a.MaxMC, b.MaxMC];
        return look?.btJob === JOBS.taoist ? [a.MaxSC, b.MaxSC] : [0, 0];
      },
      () => [a.MaxDC, b.MaxDC],
      () => [getItemScore(item), getItemScore(worn)],
      () => (a.StdMode === 10 ? [_HIWORD(a.NeedLevel), _HIWORD(b.NeedLevel)] : [0, 0]),
    ) ?? a.Weight > b.Weight
  );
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
  if (OverLap === 2 || OverLap === 3) return place === 0 || place === 7 ? JEWELLERY_SLOTS : [inJewelleryBox(place)];
  if (OverLap === 4 || OverLap === 5) return place === 0 || place === 13 ? GOD_BLESS_SLOTS : [inGodBlessBag(place)];
  if (OverLap !== 6 && OverLap !== 7) return undefined;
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
  const plain = slot === U_Type.ARMRINGR || slot === U_Type.RINGL ? [slot, partnerOf(slot) ?? slot] : [slot];
  return (boxSlots(item.s) ?? plain).some((one) => isShowArrow(one, item));
}
