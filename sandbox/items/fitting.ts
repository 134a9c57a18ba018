import { U_Type } from '../../src/defs/enums';
import { AMULET, FEMALE_CLOTHES, HAT, MALE_CLOTHES } from '../../src/defs/item-kinds';
import { TStdItem } from '../../src/defs/records/item';
import { getTakeOnPosition, partnerOf, slotsFor } from '../../src/items/rules/slots';
import type { Packet } from '../../src/net/message';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import { notice } from '../social/speech';
import type { Person } from '../world/person';
import type { Belongings } from './belongings';
import { type Item, kindOf } from './item';
import type { ItemKind } from './item-kind';

const HANDS: readonly number[] = [U_Type.WEAPON, U_Type.RIGHTHAND];
/** `AniCount` of hats that nobody can wear. */
const BROKEN_HAT = 2;

/** Whether a slot takes a kind of item. Some jewels fit the jewellery or the blessing box, often in one slot only. */
function fits({ StdMode, OverLap = 0, Expand1 = 0 }: ItemKind, slot: number): boolean {
  if (slot >= U_Type.JEWELRY1 && slot <= U_Type.JEWELRY6) {
    return [2, 3, 6, 7].includes(OverLap) && [0, 7, slot - U_Type.JEWELRY1 + 1].includes(Expand1);
  }
  if (slot >= U_Type.GODBLESS1 && slot <= U_Type.GODBLESS12) {
    return [4, 5, 6, 7].includes(OverLap) && [0, 13, slot - U_Type.GODBLESS1 + 1].includes(Expand1);
  }
  const plain = getTakeOnPosition(StdMode);
  return slot === plain || slot === partnerOf(plain) || (slot === U_Type.ARMRINGL && StdMode === AMULET);
}

/** The slot that a request means. If it allows several, such as the whole jewellery box, the first free one. */
function placeFor(worn: Belongings['worn'], kind: ItemKind, wanted: number): number | undefined {
  const { icon: _icon, fresh: _fresh, ...record } = kind;
  const places = slotsFor(wanted, TStdItem.read(TStdItem.write(record))).filter((slot) => fits(kind, slot));
  return places.find((slot) => !worn[slot]) ?? places[0];
}

/** Slots whose items can't be repaired: those of charms, stones and titles. */
const LASTING: readonly number[] = [U_Type.BUJUK, U_Type.CHARM, U_Type.ICON];

/** Whether an item loses durability that can be repaired. */
export function wearsOut(item: Item): boolean {
  const slot = getTakeOnPosition(kindOf(item).StdMode);
  return slot >= 0 && !LASTING.includes(slot);
}

export const JOBS = ['战士', '法师', '道士'];
const MEASURES = ['等级', '攻击', '魔法', '道术'];

/** Why a person can't wear an item; nothing when he can. */
function whyUnwearable({ role, strength, items }: Person, kind: ItemKind, slot: number): string | undefined {
  const { Name, StdMode, AniCount, Weight = 1, Need = 0, NeedLevel = 0 } = kind;
  if (StdMode === MALE_CLOTHES && role.sex !== 0) return `${Name}是男装。`;
  if (StdMode === FEMALE_CLOTHES && role.sex !== 1) return `${Name}是女装。`;
  // `NeedLevel` of a title is the time that it lasts.
  if (slot === U_Type.ICON) return undefined;
  if (StdMode === HAT && AniCount === BROKEN_HAT) return `${Name}已经破得戴不上了。`;
  const former = items.worn[slot];
  const formerWeight = former ? (kindOf(former).Weight ?? 1) : 0;
  const isHeavy = HANDS.includes(slot)
    ? Weight > strength.MaxHandWeight
    : strength.WearWeight - formerWeight + Weight > strength.MaxWearWeight;
  if (isHeavy) return `${Name}太重了，等级高些才承受得起。`;
  if (Need > 100) return undefined;
  const isForOneJob = Need >= 10;
  const measure = isForOneJob ? Need - 10 : Need;
  const least = isForOneJob ? _HIWORD(NeedLevel) : NeedLevel;
  const { Level, MaxDC, MaxMC, MaxSC } = strength;
  const measures = [Level, MaxDC, MaxMC, MaxSC];
  if (measure >= measures.length) return `${Name}不是凡人能用的。`;
  const job = isForOneJob ? _LOWORD(NeedLevel) : role.job;
  if (job !== role.job) return `${Name}是${JOBS[job]}用的。`;
  const own = measures[measure] ?? 0;
  return own >= least ? undefined : `${Name}需要${MEASURES[measure]}${least}。`;
}

/** The slot where a person can wear an item if he asks for the slot `wanted`, or else why he can't. */
export function tryOn(bearer: Person, item: Item, wanted: number): { slot: number } | { why: string } {
  const kind = kindOf(item);
  const slot = placeFor(bearer.items.worn, kind, wanted);
  if (slot === undefined) return { why: `${item.name}不能穿戴在那里。` };
  const why = whyUnwearable(bearer, kind, slot);
  return why ? { why } : { slot };
}

/** A chat line with the reason why an item was refused; nothing when it would have fitted. */
export function reasonFor(bearer: Person, item: Item | undefined, wanted: number): Packet[] {
  const fit = item && tryOn(bearer, item, wanted);
  return fit && 'why' in fit ? [notice(fit.why)] : [];
}
