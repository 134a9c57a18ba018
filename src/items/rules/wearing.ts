import { Config } from '../../defs/config';
import { U_Type } from '../../defs/enums';
import {
  KIND_FEMALE_CLOTHES,
  KIND_FEMALE_FASHION,
  KIND_HAT,
  KIND_MALE_CLOTHES,
  KIND_MALE_FASHION,
} from '../../defs/item-kinds';
import type { TClientItem, TStdItem } from '../../defs/records/item';
import { _HIWORD, _LOWORD } from '../../net/words';
import { FEMALE, MALE, ownAbility, ownLevel, ownLook } from './player';

const HAND_SLOTS: readonly number[] = [U_Type.WEAPON, U_Type.RIGHTHAND];

/** Value of `btShowItemType` with which fashion is made for one gender, like clothes. */
const FASHION_BY_GENDER = 3;

/** Values of `Need`: what an item requires of its wearer. */
export const NEED = {
  REBIRTH_LEVEL: 4,
  FAME: 5,
  GUILD_MEMBER: 6,
  CASTLE_MEMBER: 7,
  VIP: 8,
  GUILD_LEADER: 60,
  CASTLE_LORD: 70,
} as const;

/** `Need` of items for one job: 10 also requires a level, 11 attack, 12 magic, 13 Taoism. */
export const FIRST_JOB_NEED = 10;
export const isJobNeed = (need: number) => need >= FIRST_JOB_NEED && need <= 13;

/** `Need` of items for reborn players: 40 also requires a level, 41 attack, 42 magic, 43 Taoism, 44 fame. */
export const FIRST_REBIRTH_NEED = 40;
export const isRebirthNeed = (need: number) => need >= FIRST_REBIRTH_NEED && need <= 44;

/** `Need` of items that last only for a time and require nothing. */
export const isTimeLimit = (need: number) => need >= 101 && need <= 104;

/** Values of `btCaseltGuild`: the player belongs to the guild that holds the castle, or is its lord. */
const CASTLE_MEMBER = 1;
const CASTLE_LORD = 2;

/** What the name of his guild contains if the player leads it. */
const GUILD_LEADER_MARK = '[掌门人]';

/** Weight of what is worn without the item in `slot`. Items in the hands don't count: they have their own limit. */
export function getWearItemWeight(slot: number): number {
  const otherItems = Config.g_UserItemList.filter((_item, index) => index !== slot && !HAND_SLOTS.includes(index));
  return otherItems.reduce((sum, item) => sum + (item ? item.s.Weight : 0), 0);
}

/** Clothes are made for one gender, fashion only where the server wants it. */
function fitsGender({ StdMode }: TStdItem, gender: number | undefined) {
  const isFashionBound = Config.g_ClientConfig.btShowItemType === FASHION_BY_GENDER;
  if (StdMode === KIND_MALE_CLOTHES || (StdMode === KIND_MALE_FASHION && isFashionBound)) return gender === MALE;
  if (StdMode === KIND_FEMALE_CLOTHES || (StdMode === KIND_FEMALE_FASHION && isFashionBound)) return gender === FEMALE;
  return true;
}

/**
 * What a requirement with a single value is about: 0 level, 1 attack, 2 magic, 3 Taoism. Undefined for all other
 * requirements.
 */
export function requiredAbilityIndex(need: number): number | undefined {
  if (need >= 0 && need <= 3) return need;
  // 18 to 21 and 22 to 25 mean the same.
  return need >= 18 && need <= 25 ? (need - 18) % 4 : undefined;
}

/** Whether the player has what an item requires: abilities, a job, rebirths, fame, or a rank in guild or castle. */
function meetsNeed({ Need, NeedLevel }: TStdItem): boolean {
  const ability = ownAbility();
  const ownValues = [ownLevel(), ability?.MaxDC, ability?.MaxMC, ability?.MaxSC, Config.g_gamePopNum.value];
  const hasAtLeast = (abilityIndex: number, min: number) => (ownValues[abilityIndex] ?? 0) >= min;
  const neededAbility = requiredAbilityIndex(Need);
  if (neededAbility !== undefined) return hasAtLeast(neededAbility, NeedLevel);
  const jobOrRebirths = _LOWORD(NeedLevel);
  const minAbility = _HIWORD(NeedLevel);
  if (isJobNeed(Need)) return ownLook()?.btJob === jobOrRebirths && hasAtLeast(Need - FIRST_JOB_NEED, minAbility);
  if (isRebirthNeed(Need))
    return Config.g_relevel >= jobOrRebirths && hasAtLeast(Need - FIRST_REBIRTH_NEED, minAbility);
  const guildName = Config.G_Guild_Name;
  switch (Need) {
    case NEED.REBIRTH_LEVEL:
      return Config.g_relevel >= NeedLevel;
    case NEED.FAME:
      return Config.g_gamePopNum.value >= NeedLevel;
    case NEED.GUILD_MEMBER:
      return guildName !== '' && !guildName.includes(GUILD_LEADER_MARK);
    case NEED.GUILD_LEADER:
      return guildName.includes(GUILD_LEADER_MARK);
    case NEED.CASTLE_MEMBER:
      return ownLook()?.btCaseltGuild === CASTLE_MEMBER;
    case NEED.CASTLE_LORD:
      return ownLook()?.btCaseltGuild === CASTLE_LORD;
    default:
      // Items that last only for a time require nothing.
      return isTimeLimit(Need);
  }
}

/** Whether the player may wear an item in a slot. */
export function checkEquipItem({ s }: TClientItem, slot: number): boolean {
  const ability = ownAbility();
  const isUnwearableHat = s.StdMode === KIND_HAT && s.AniCount === 2;
  if (!ability || !fitsGender(s, ownLook()?.btGender) || isUnwearableHat) return false;
  const canCarry = HAND_SLOTS.includes(slot)
    ? s.Weight <= ability.MaxHandWeight
    : s.Weight + getWearItemWeight(slot) <= ability.MaxWearWeight;
  return canCarry && meetsNeed(s);
}
