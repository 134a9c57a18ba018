import { U_Type } from '../../defs/enums';
import type { TStdItem } from '../../defs/records/item';

const NONE = -1;
const RINGS = [22, 23];

/** The kinds of items that are worn in each slot. */
const kindsOfSlot = new Map<U_Type, readonly number[]>([
  [U_Type.WEAPON, [5, 6, 95]],
  [U_Type.DRESS, [10, 11]],
  [U_Type.HELMET, [15]],
  [U_Type.HAT, [16]],
  [U_Type.NECKLACE, [19, 20, 21]],
  [U_Type.RINGL, RINGS],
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
export const getTakeOnPosition = (kind: number): number => slotOfKind.get(kind) ?? NONE;

/** The slot by the kind, except for blessed rings, which have their places in the god-bless bag. */
export function getItemTypeEx({ StdMode, Expand1, OverLap }: TStdItem): number {
  const isBlessed = RINGS.includes(StdMode) && Expand1 >= 1 && Expand1 <= 12 && OverLap >= 4 && OverLap <= 7;
  return isBlessed ? U_Type.GODBLESS1 + Expand1 - 1 : getTakeOnPosition(StdMode);
}

const JEWELLERY: readonly number[] = [U_Type.RINGL, U_Type.ARMRINGR, U_Type.HELMET, U_Type.NECKLACE];

/** Where an item is worn: a slot, or a mark for several of them (207 to 209); −1 for what is not worn. */
export function getItemType(item: TStdItem): number {
  const slot = getItemTypeEx(item);
  const { OverLap, Expand1 } = item;
  if (!JEWELLERY.includes(slot)) return slot;
  if (OverLap === 4) return U_Type.GODBLESS1;
  if (OverLap === 6) return U_Type.JEWELRYGODBLESSANYPOS;
  if (OverLap === 7) return U_Type.ANYPOS;
  if (OverLap !== 2) return slot;
  if (Expand1 === 0 || Expand1 === 7) return U_Type.JEWELRYRandom;
  return Expand1 <= 6 ? U_Type.JEWELRY1 + Expand1 - 1 : slot;
}

const slotsBetween = (first: number, last: number) =>
  Array.from({ length: last - first + 1 }, (_none, index) => first + index);
export const JEWELLERY_SLOTS: readonly number[] = slotsBetween(U_Type.JEWELRY1, U_Type.JEWELRY6);
export const GOD_BLESS_SLOTS: readonly number[] = slotsBetween(U_Type.GODBLESS1, U_Type.GODBLESS12);

/** Whether a slot of the jewellery box takes an item: `Expand1` names its place, 0 and 7 any. */
export const fitsJewelleryBox = ({ OverLap, Expand1 }: TStdItem, slot: number): boolean =>
  [2, 3, 6, 7].includes(OverLap) && [0, 7, slot - U_Type.JEWELRY1 + 1].includes(Expand1);

/** Whether a slot of the god-bless bag takes an item: `Expand1` names its place, 0 any. */
export const fitsGodBlessBag = ({ OverLap, Expand1 }: TStdItem, slot: number): boolean =>
  [4, 5, 6, 7].includes(OverLap) && [0, slot - U_Type.GODBLESS1 + 1].includes(Expand1);

/** The slots that a slot or a mark stands for, the preferred ones first. */
export function slotsFor(place: number, item: TStdItem): readonly number[] {
  const jewellery = JEWELLERY_SLOTS.filter((slot) => fitsJewelleryBox(item, slot));
  const blessed = GOD_BLESS_SLOTS.filter((slot) => item.Expand1 === 13 || fitsGodBlessBag(item, slot));
  switch (place) {
    case U_Type.JEWELRYRandom:
      return jewellery;
    case U_Type.JEWELRYGODBLESSANYPOS:
      return [...jewellery, ...blessed];
    case U_Type.ANYPOS:
      return [getItemTypeEx(item), ...jewellery, ...blessed];
    default:
      return [place];
  }
}

/** Heroes have no jewellery box and no god-bless bag: there is no window to take an item off there again. */
export const canHeroWearAt = (slot: number): boolean =>
  slot >= 0 && !JEWELLERY_SLOTS.includes(slot) && !GOD_BLESS_SLOTS.includes(slot);

/** Bracelets and rings are worn in pairs: the slot of their kind, and its partner. */
const PAIRS: ReadonlyMap<number, number> = new Map([
  [U_Type.ARMRINGR, U_Type.ARMRINGL],
  [U_Type.RINGL, U_Type.RINGR],
  [U_Type.FASHIONARMRINGR, U_Type.FASHIONARMRINGL],
  [U_Type.FASHIONRINGL, U_Type.FASHIONRINGR],
]);
export const partnerOf = (slot: number): number | undefined => PAIRS.get(slot);
/** The slot that stands for a pair, or the slot itself. */
export const pairOf = (slot: number): number => [...PAIRS].find(([, partner]) => partner === slot)?.[0] ?? slot;
