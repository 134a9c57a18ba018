import { U_Type } from '../../src/defs/enums';
import { TStdItem } from '../../src/defs/records/item';
import { getTakeOnPosition, partnerOf, slotsFor } from '../../src/items/rules/slots';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import type { Strength } from '../play/strength';
import type { Belongings } from './belongings';
import { type Item, kindOf } from './item';
import type { ItemKind } from './item-kind';

const HANDS: readonly number[] = [U_Type.WEAPON, U_Type.RIGHTHAND];
const CHARM_KIND = 25;
/** `AniCount` of hats that nobody can wear. */
const BROKEN_HAT = 2;

/** Whether a slot takes a kind of item. Jewels may fit the boxes, each its own place there. */
function fits({ StdMode, OverLap = 0, Expand1 = 0 }: ItemKind, slot: number): boolean {
  if (slot >= U_Type.JEWELRY1 && slot <= U_Type.JEWELRY6) {
    return [2, 3, 6, 7].includes(OverLap) && [0, 7, slot - U_Type.JEWELRY1 + 1].includes(Expand1);
  }
  if (slot >= U_Type.GODBLESS1 && slot <= U_Type.GODBLESS12) {
    return [4, 5, 6, 7].includes(OverLap) && [0, 13, slot - U_Type.GODBLESS1 + 1].includes(Expand1);
  }
  const plain = getTakeOnPosition(StdMode);
  return slot === plain || slot === partnerOf(plain) || (slot === U_Type.ARMRINGL && StdMode === CHARM_KIND);
}

/** The slot that a request means: one of several, such as "any place in the jewellery box", is the first free one. */
export function placeFor(worn: Belongings['worn'], kind: ItemKind, wanted: number): number | undefined {
  const { icon: _icon, fresh: _fresh, ...record } = kind;
  const places = slotsFor(wanted, TStdItem.read(TStdItem.write(record))).filter((slot) => fits(kind, slot));
  return places.find((slot) => !worn[slot]) ?? places[0];
}

/** What is worn here is used up, or only shows something. */
const LASTING: readonly number[] = [U_Type.BUJUK, U_Type.CHARM, U_Type.ICON];

/** Whether wear takes something off it that can be mended. */
export function wearsOut(item: Item): boolean {
  const slot = getTakeOnPosition(kindOf(item).StdMode);
  return slot >= 0 && !LASTING.includes(slot);
}

/** Someone who wears things. */
export interface Bearer {
  readonly role: { readonly job: number; readonly sex: number };
  readonly strength: Strength;
  readonly items: Pick<Belongings, 'worn'>;
}

/** Whether its bearer is strong enough for it and of the right sort. */
export function canBear({ role, strength, items }: Bearer, kind: ItemKind, slot: number): boolean {
  const { StdMode, AniCount, Weight = 1, Need = 0, NeedLevel = 0 } = kind;
  if ((StdMode === 10 && role.sex !== 0) || (StdMode === 11 && role.sex !== 1)) return false;
  // The level of a title is the time that it lasts.
  if (slot === U_Type.ICON) return true;
  if (StdMode === 16 && AniCount === BROKEN_HAT) return false;
  const former = items.worn[slot];
  const relief = former ? (kindOf(former).Weight ?? 1) : 0;
  const isHeavy = HANDS.includes(slot)
    ? Weight > strength.MaxHandWeight
    : strength.WearWeight - relief + Weight > strength.MaxWearWeight;
  if (isHeavy) return false;
  const { Level, MaxDC, MaxMC, MaxSC } = strength;
  const measures = [Level, MaxDC, MaxMC, MaxSC];
  if (Need < measures.length) return (measures[Need] ?? 0) >= NeedLevel;
  const isJobs = Need >= 10 && Need < 10 + measures.length;
  if (isJobs) return role.job === _LOWORD(NeedLevel) && (measures[Need - 10] ?? 0) >= _HIWORD(NeedLevel);
  return Need > 100;
}
