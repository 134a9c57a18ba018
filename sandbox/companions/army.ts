import { HEROBATTLESTATUS_Type as Stage, U_Type } from '../../src/defs/enums';
import type { GeneralAttributes, GeneralRecord } from '../../src/defs/records/general';
import { getTakeOnPosition } from '../../src/items/rules/slots';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import { type GeneralName, generals } from '../data/generals';
import { itemRecord } from '../items/item';
import { type ItemKind, NEED_ONE_JOB } from '../items/item-kind';
import { VETERAN_LEVEL } from '../items/kits.data';
import { freshSkills, skillRecord } from '../play/skills';
import { expForLevel, statsOf } from '../play/stats';
import type { Character } from '../world/character';
import type { GeneralState } from './general-state';

export const MAX_GENERAL_LEVEL = 60;
/** Qualities for which the client has a letter. They change nothing here: the generals have them in turn. */
const QUALITY_COUNT = 6;
const NEWCOMER_GENERAL_COUNT = 3;
const VETERAN_GENERAL_LEVEL = 20;

/** The player's army. The first generals come as soon as he asks for them. */
export function armyOf({ savedData, level }: Character): GeneralState[] {
  if (savedData.army.length) return savedData.army;
  const isVeteran = level >= VETERAN_LEVEL;
  const firstGenerals = isVeteran ? generals : generals.slice(0, NEWCOMER_GENERAL_COUNT);
  for (const [index, { name }] of firstGenerals.entries()) {
    const initialState = { level: isVeteran ? VETERAN_GENERAL_LEVEL + index : 1, exp: 0, isOnStage: false, worn: {} };
    savedData.army.push({ id: index + 1, name, ...initialState });
  }
  return savedData.army;
}

const portraitIndexOf = (name: GeneralName) => generals.findIndex((general) => general.name === name);
export const profileOf = (name: GeneralName) => generals.find((general) => general.name === name) ?? generals[0];
/** Generals need a twentieth of a player's experience. */
export const expToNextLevel = ({ level }: GeneralState) => Math.ceil(expForLevel(level) / 20);

/** A general in the list of the player's army. */
export const generalRecord = (general: GeneralState): GeneralRecord => ({
  aid: general.id,
  name: general.name,
  level: general.level,
  maxLevel: MAX_GENERAL_LEVEL,
  exp: expToNextLevel(general),
  curExp: general.exp,
  battleStatus: general.isOnStage ? Stage.ONSTAGE : Stage.NOSTAGE,
  appr: portraitIndexOf(general.name),
  // Only a letter in the client's list.
  quality: 1 + (portraitIndexOf(general.name) % QUALITY_COUNT),
  sex: profileOf(general.name).sex,
});

/** A general's abilities with his equipment, as the client's window for the army shows them. */
export function attributesOf({ name, level, worn }: GeneralState): GeneralAttributes {
  const { job } = profileOf(name);
  const stats = statsOf({ job, level }, { worn, bag: [] });
  return {
    name,
    job,
    level,
    maxHP: stats.MaxHP,
    maxHandWeight: stats.MaxHandWeight,
    maxWeight: stats.MaxWeight,
    DC: stats.DC,
    maxDC: stats.MaxDC,
    MC: stats.MC,
    maxMC: stats.MaxMC,
    SC: stats.SC,
    maxSC: stats.MaxSC,
    AC: stats.AC,
    maxAC: stats.MaxAC,
    MAC: stats.MAC,
    maxMAC: stats.MaxMAC,
  };
}

/** Equipment, skills and attributes of a general, for the client's window. */
export const generalDetails = (general: GeneralState) => ({
  itemArr: Object.values(general.worn).map(itemRecord),
  skillArr: freshSkills(profileOf(general.name).job).map(skillRecord),
  attri: attributesOf(general),
  armyID: general.id,
});

const GENERAL_SLOTS: readonly number[] = [
  U_Type.WEAPON,
  U_Type.NECKLACE,
  U_Type.ARMRINGR,
  U_Type.HELMET,
  U_Type.DRESS,
  U_Type.BOOTS,
];
/** Values of `Need` that ask for a level: of everybody, and of one job. */
const LEVEL_ONLY_NEEDS = [0, NEED_ONE_JOB];

/** The slot where a general wears an item; none when he can't. Clothes for men and for women fit all generals. */
export function findSlotFor({ name, level }: GeneralState, { StdMode, Need = 0, NeedLevel = 0 }: ItemKind) {
  const { job } = profileOf(name);
  const slot = getTakeOnPosition(StdMode);
  if (!GENERAL_SLOTS.includes(slot)) return undefined;
  const isForOneJob = Need >= NEED_ONE_JOB;
  // `NeedLevel` of such an item holds two numbers: the job and the level.
  if (isForOneJob && job !== _LOWORD(NeedLevel)) return undefined;
  const requiredLevel = isForOneJob ? _HIWORD(NeedLevel) : NeedLevel;
  const isTooLow = LEVEL_ONLY_NEEDS.includes(Need) && level < requiredLevel;
  return isTooLow ? undefined : slot;
}
