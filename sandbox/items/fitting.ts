import { U_Type } from '../../src/defs/enums';
import { KIND_AMULET, KIND_FEMALE_CLOTHES, KIND_HAT, KIND_MALE_CLOTHES } from '../../src/defs/item-kinds';
import { TStdItem } from '../../src/defs/records/item';
import { getTakeOnPosition, partnerSlot, possibleSlots } from '../../src/items/rules/slots';
import type { Packet } from '../../src/net/message';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import { systemMessage } from '../social/chat-messages';
import type { EquippedFighter } from '../world/equipped-fighter';
import type { Inventory } from './inventory';
import { type Item, kindOf } from './item';
import { type ItemKind, NEED_ONE_JOB } from './item-kind';

const HAND_SLOTS: readonly number[] = [U_Type.WEAPON, U_Type.RIGHTHAND];
/** `AniCount` of hats that nobody can wear. */
const UNWEARABLE_HAT = 2;
/** `OverLap` of jewels that fit the jewellery box, and of those that fit the blessing box. */
const FITS_JEWELLERY_BOX: readonly number[] = [2, 3, 6, 7];
const FITS_BLESSING_BOX: readonly number[] = [4, 5, 6, 7];
/** `Expand1` of jewels that fit every slot of their box. Other jewels fit one slot, and `Expand1` is its number from 1. */
const ANY_JEWELLERY_SLOT: readonly number[] = [0, 7];
const ANY_BLESSING_SLOT: readonly number[] = [0, 13];
/** `Need` above this isn't about an ability; 101, for example, limits the time. */
const MAX_ABILITY_NEED = 100;

/** Whether a slot takes a kind of item. Some jewels fit the jewellery or the blessing box, often in one slot only. */
function fitsSlot({ StdMode, OverLap: boxFit = 0, Expand1: boxSlot = 0 }: ItemKind, slot: number): boolean {
  if (slot >= U_Type.JEWELRY1 && slot <= U_Type.JEWELRY6) {
    const slotNumber = slot - U_Type.JEWELRY1 + 1;
    return FITS_JEWELLERY_BOX.includes(boxFit) && (ANY_JEWELLERY_SLOT.includes(boxSlot) || boxSlot === slotNumber);
  }
  if (slot >= U_Type.GODBLESS1 && slot <= U_Type.GODBLESS12) {
    const slotNumber = slot - U_Type.GODBLESS1 + 1;
    return FITS_BLESSING_BOX.includes(boxFit) && (ANY_BLESSING_SLOT.includes(boxSlot) || boxSlot === slotNumber);
  }
  const usualSlot = getTakeOnPosition(StdMode);
  // An amulet can also take the place of the left bracelet.
  const isAmuletOnArm = StdMode === KIND_AMULET && slot === U_Type.ARMRINGL;
  return slot === usualSlot || slot === partnerSlot(usualSlot) || isAmuletOnArm;
}

/** The slot that a request means. If it allows several, such as the whole jewellery box, the first free one. */
function findSlot(worn: Inventory['worn'], kind: ItemKind, requestedSlot: number): number | undefined {
  const { icon: _icon, initialFields: _initialFields, ...record } = kind;
  // Writing and reading the record fills in the fields that the kind leaves out.
  const allowedSlots = possibleSlots(requestedSlot, TStdItem.read(TStdItem.write(record))).filter((slot) =>
    fitsSlot(kind, slot),
  );
  return allowedSlots.find((slot) => !worn[slot]) ?? allowedSlots[0];
}

/** Slots whose items can't be repaired: those of charms, stones and titles. */
const UNREPAIRABLE_SLOTS: readonly number[] = [U_Type.BUJUK, U_Type.CHARM, U_Type.ICON];

/** Whether an item loses durability that can be repaired. */
export function isRepairable(item: Item): boolean {
  const slot = getTakeOnPosition(kindOf(item).StdMode);
  return slot >= 0 && !UNREPAIRABLE_SLOTS.includes(slot);
}

export const needsRepair = (item: Item): boolean => isRepairable(item) && item.dura < item.duraMax;

export const JOB_NAMES = ['战士', '法师', '道士'];
/** Names of the abilities that an item may need, by the number in `Need`. */
const ABILITY_NAMES = ['等级', '攻击', '魔法', '道术'];

/** Why a person can't wear an item; nothing when he can. */
function whyNotWearable({ role, stats, items }: EquippedFighter, kind: ItemKind, slot: number): string | undefined {
  const { Name, StdMode, AniCount, Weight = 1, Need = 0, NeedLevel = 0 } = kind;
  if (StdMode === KIND_MALE_CLOTHES && role.sex !== 0) return `${Name}是男装。`;
  if (StdMode === KIND_FEMALE_CLOTHES && role.sex !== 1) return `${Name}是女装。`;
  // `NeedLevel` of a title is the time that it lasts.
  if (slot === U_Type.ICON) return undefined;
  if (StdMode === KIND_HAT && AniCount === UNWEARABLE_HAT) return `${Name}已经破得戴不上了。`;
  const previousItem = items.worn[slot];
  const previousWeight = previousItem ? (kindOf(previousItem).Weight ?? 1) : 0;
  const isHeavy = HAND_SLOTS.includes(slot)
    ? Weight > stats.MaxHandWeight
    : stats.WearWeight - previousWeight + Weight > stats.MaxWearWeight;
  if (isHeavy) return `${Name}太重了，等级高些才承受得起。`;
  const isAboutAbility = Need <= MAX_ABILITY_NEED;
  if (!isAboutAbility) return undefined;
  // `NeedLevel` of an item for one job holds two numbers: the job and the least value of the ability.
  const isForOneJob = Need >= NEED_ONE_JOB;
  const abilityIndex = isForOneJob ? Need - NEED_ONE_JOB : Need;
  const minValue = isForOneJob ? _HIWORD(NeedLevel) : NeedLevel;
  const { Level, MaxDC, MaxMC, MaxSC } = stats;
  const abilities = [Level, MaxDC, MaxMC, MaxSC];
  if (abilityIndex >= abilities.length) return `${Name}不是凡人能用的。`;
  const job = isForOneJob ? _LOWORD(NeedLevel) : role.job;
  if (job !== role.job) return `${Name}是${JOB_NAMES[job]}用的。`;
  const ownValue = abilities[abilityIndex] ?? 0;
  return ownValue >= minValue ? undefined : `${Name}需要${ABILITY_NAMES[abilityIndex]}${minValue}。`;
}

/** The slot where a person can wear an item if he asks for `requestedSlot`, or else why he can't. */
export function checkWearable(
  wearer: EquippedFighter,
  item: Item,
  requestedSlot: number,
): { slot: number } | { why: string } {
  const kind = kindOf(item);
  const slot = findSlot(wearer.items.worn, kind, requestedSlot);
  if (slot === undefined) return { why: `${item.name}不能穿戴在那里。` };
  const why = whyNotWearable(wearer, kind, slot);
  return why ? { why } : { slot };
}

/** A chat line with the reason why an item was refused; nothing when it would have fitted. */
export function explainNotWearable(wearer: EquippedFighter, item: Item | undefined, requestedSlot: number): Packet[] {
  const result = item && checkWearable(wearer, item, requestedSlot);
  return result && 'why' in result ? [systemMessage(result.why)] : [];
}
