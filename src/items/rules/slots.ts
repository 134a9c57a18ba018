import { U_Type } from '../../defs/enums';
import type { TStdItem } from '../../defs/records/item';

const NOT_WEARABLE = -1;
const RING_KINDS = [22, 23];

/** `Expand1` is the position of an item in the jewellery box or the god-bless bag, from 1. These and 0 mean any. */
export const ANY_JEWELLERY_POSITION = 7;
export const ANY_GOD_BLESS_POSITION = 13;

export const jewelleryBoxSlot = (position: number) => U_Type.JEWELRY1 + position - 1;
export const godBlessSlot = (position: number) => U_Type.GODBLESS1 + position - 1;

/** The kinds of items that are worn in each slot. */
const kindsOfSlot = new Map<U_Type, readonly number[]>([
  [U_Type.WEAPON, [5, 6, 95]],
  [U_Type.DRESS, [10, 11]],
  [U_Type.HELMET, [15]],
  [U_Type.HAT, [16]],
  [U_Type.NECKLACE, [19, 20, 21]],
  [U_Type.RINGL, RING_KINDS],
  [U_Type.ARMRINGR, [24, 26]],
  [U_Type.RIGHTHAND, [29, 30]],
  [U_Type.BUJUK, [25, 51, 96]],
  [U_Type.BELT, [27, 54, 64]],
  [U_Type.BOOTS, [28, 52, 62]],
  [U_Type.CHARM, [7, 53, 63]],
  [U_Type.SHIELD, [48]],
  [U_Type.DRUM, [65]],
  [U_Type.HORSE, [78]],
  [U_Type.ICON, [70, 71, 72, 73, 74]],
  [U_Type.FASHIONDRESS, [66, 67]],
  [U_Type.FASHIONWEAPON, [68, 69]],
  [U_Type.FASHIONNECKLACE, [75, 76, 77]],
  [U_Type.FASHIONHELMET, [178]],
  [U_Type.FASHIONARMRINGR, [79, 80]],
  [U_Type.FASHIONRINGL, [81, 82]],
  [U_Type.FASHIONRIGHTHAND, [83]],
  [U_Type.FASHIONBELT, [84, 85]],
  [U_Type.FASHIONBOOTS, [86, 87]],
  [U_Type.FASHIONCHARM, [88, 89]],
]);
const slotOfKind = new Map<number, U_Type>();
for (const [slot, kinds] of kindsOfSlot) for (const kind of kinds) slotOfKind.set(kind, slot);

/** The slot by the kind alone; −1 for kinds that can't be worn. */
export const getTakeOnPosition = (kind: number): number => slotOfKind.get(kind) ?? NOT_WEARABLE;

/** The slot in which an item of this kind is worn. Some rings have a place in the god-bless bag instead. */
export function getItemTypeEx({ StdMode, Expand1: position, OverLap }: TStdItem): number {
  const hasPosition = position >= 1 && position <= GOD_BLESS_SLOTS.length;
  const isForGodBlessBag = hasPosition && GOD_BLESS_OVERLAPS.includes(OverLap);
  const isBlessedRing = RING_KINDS.includes(StdMode) && isForGodBlessBag;
  return isBlessedRing ? godBlessSlot(position) : getTakeOnPosition(StdMode);
}

/** Slots on the body whose items may belong into the jewellery box or the god-bless bag instead. */
const BOXABLE_SLOTS: readonly number[] = [U_Type.RINGL, U_Type.ARMRINGR, U_Type.HELMET, U_Type.NECKLACE];

/** Where an item is worn: a slot, or a wildcard for several slots (`U_Type` 207 to 209); −1 for what is not worn. */
export function getItemType(item: TStdItem): number {
  const slot = getItemTypeEx(item);
  const { OverLap, Expand1 } = item;
  if (!BOXABLE_SLOTS.includes(slot)) return slot;
  switch (OverLap) {
    // Only in the jewellery box.
    case 2:
      if (Expand1 === 0 || Expand1 === ANY_JEWELLERY_POSITION) return U_Type.JEWELRYRandom;
      return Expand1 <= JEWELLERY_SLOTS.length ? jewelleryBoxSlot(Expand1) : slot;
    // Only in the god-bless bag.
    case 4:
      return U_Type.GODBLESS1;
    // In either of the two.
    case 6:
      return U_Type.JEWELRYGODBLESSANYPOS;
    // On the body too.
    case 7:
      return U_Type.ANYPOS;
    default:
      return slot;
  }
}

const slotsBetween = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_none, index) => first + index);
export const JEWELLERY_SLOTS: readonly number[] = slotsBetween(U_Type.JEWELRY1, U_Type.JEWELRY6);
export const GOD_BLESS_SLOTS: readonly number[] = slotsBetween(U_Type.GODBLESS1, U_Type.GODBLESS12);

/** `OverLap` of the items that each box takes. */
const JEWELLERY_OVERLAPS = [2, 3, 6, 7];
const GOD_BLESS_OVERLAPS = [4, 5, 6, 7];

/** Whether a slot of the jewellery box takes an item. */
export const fitsJewelleryBox = ({ OverLap, Expand1 }: TStdItem, slot: number): boolean =>
  JEWELLERY_OVERLAPS.includes(OverLap) &&
  (Expand1 === 0 || Expand1 === ANY_JEWELLERY_POSITION || jewelleryBoxSlot(Expand1) === slot);

/** Whether a slot of the god-bless bag takes an item. */
export const fitsGodBlessBag = ({ OverLap, Expand1 }: TStdItem, slot: number): boolean =>
  GOD_BLESS_OVERLAPS.includes(OverLap) && (Expand1 === 0 || godBlessSlot(Expand1) === slot);

/** The slots that a wildcard such as `U_Type.ANYPOS` stands for, the preferred ones first; for a slot only itself. */
export function possibleSlots(slotOrWildcard: number, item: TStdItem): readonly number[] {
  const fitsAnyGodBlessSlot = item.Expand1 === ANY_GOD_BLESS_POSITION;
  const jewellerySlots = JEWELLERY_SLOTS.filter((slot) => fitsJewelleryBox(item, slot));
  const godBlessSlots = GOD_BLESS_SLOTS.filter((slot) => fitsAnyGodBlessSlot || fitsGodBlessBag(item, slot));
  switch (slotOrWildcard) {
    case U_Type.JEWELRYRandom:
      return jewellerySlots;
    case U_Type.JEWELRYGODBLESSANYPOS:
      return [...jewellerySlots, ...godBlessSlots];
    case U_Type.ANYPOS:
      return [getItemTypeEx(item), ...jewellerySlots, ...godBlessSlots];
    default:
      return [slotOrWildcard];
  }
}

/** Heroes have no jewellery box and no god-bless bag: there is no window to take an item off there again. */
export const canHeroWearAt = (slot: number): boolean =>
  slot >= 0 && !JEWELLERY_SLOTS.includes(slot) && !GOD_BLESS_SLOTS.includes(slot);

/** Bracelets and rings are worn in pairs: the slot of their kind, and its partner. */
const PARTNER_SLOTS: ReadonlyMap<number, number> = new Map([
  [U_Type.ARMRINGR, U_Type.ARMRINGL],
  [U_Type.RINGL, U_Type.RINGR],
  [U_Type.FASHIONARMRINGR, U_Type.FASHIONARMRINGL],
  [U_Type.FASHIONRINGL, U_Type.FASHIONRINGR],
]);
export const partnerSlot = (slot: number): number | undefined => PARTNER_SLOTS.get(slot);
/** The slot that stands for a pair, or the slot itself. */
export function mainPairSlot(slot: number): number {
  const [mainSlot = slot] = [...PARTNER_SLOTS].find(([, partner]) => partner === slot) ?? [];
  return mainSlot;
}
