import { HEROBATTLESTATUS_Type as Stage, U_Type } from '../../src/defs/enums';
import type { GeneralAttributes, GeneralRecord } from '../../src/defs/records/general';
import { getTakeOnPosition } from '../../src/items/rules/slots';
import { _HIWORD, _LOWORD } from '../../src/net/words';
import { type General, generals } from '../data/generals';
import { itemRecord } from '../items/item';
import type { ItemKind } from '../items/item-kind';
import { VETERAN_LEVEL } from '../items/kits.data';
import { freshSkills, skillRecord } from '../play/skills';
import { expFor, strengthOf } from '../play/strength';
import type { Character } from '../world/character';
import type { GeneralState } from './general-state';

export const MOST_LEVEL = 60;
const QUALITIES = 6;
const NEWCOMER_ARMY = 3;

/** The player's army. The first generals come as soon as he asks for them. */
export function armyOf({ parts, level }: Character): GeneralState[] {
  if (parts.army.length) return parts.army;
  const isVeteran = level >= VETERAN_LEVEL;
  const recruits = isVeteran ? generals : generals.slice(0, NEWCOMER_ARMY);
  for (const [index, { name }] of recruits.entries()) {
    const start = { level: isVeteran ? 20 + index : 1, exp: 0, isOnStage: false, worn: {} };
    parts.army.push({ id: index + 1, name, ...start });
  }
  return parts.army;
}

const faceOf = (name: General) => generals.findIndex((one) => one.name === name);
export const natureOf = (name: General) => generals.find((one) => one.name === name) ?? generals[0];
export const neededExp = ({ level }: GeneralState) => Math.ceil(expFor(level) / 20);

export const generalRecord = (general: GeneralState): GeneralRecord => ({
  aid: general.id,
  name: general.name,
  level: general.level,
  maxLevel: MOST_LEVEL,
  exp: neededExp(general),
  curExp: general.exp,
  battleStatus: general.isOnStage ? Stage.ONSTAGE : Stage.NOSTAGE,
  appr: faceOf(general.name),
  quality: 1 + (faceOf(general.name) % QUALITIES),
  sex: natureOf(general.name).sex,
});

export function attributesOf({ name, level, worn }: GeneralState): GeneralAttributes {
  const { job } = natureOf(name);
  const able = strengthOf({ job, level }, { worn, bag: [] });
  return {
    name,
    job,
    level,
    maxHP: able.MaxHP,
    maxHandWeight: able.MaxHandWeight,
    maxWeight: able.MaxWeight,
    DC: able.DC,
    maxDC: able.MaxDC,
    MC: able.MC,
    maxMC: able.MaxMC,
    SC: able.SC,
    maxSC: able.MaxSC,
    AC: able.AC,
    maxAC: able.MaxAC,
    MAC: able.MAC,
    maxMAC: able.MaxMAC,
  };
}

export const detailOf = (general: GeneralState) => ({
  itemArr: Object.values(general.worn).map(itemRecord),
  skillArr: freshSkills(natureOf(general.name).job).map(skillRecord),
  attri: attributesOf(general),
  armyID: general.id,
});

const SLOTS: readonly number[] = [
  U_Type.WEAPON,
  U_Type.NECKLACE,
  U_Type.ARMRINGR,
  U_Type.HELMET,
  U_Type.DRESS,
  U_Type.BOOTS,
];
const BY_LEVEL = [0, 10];

/** The slot where a general wears an item; none when he can't. Clothes for men and for women fit all generals. */
export function slotFor({ name, level }: GeneralState, { StdMode, Need = 0, NeedLevel = 0 }: ItemKind) {
  const { job } = natureOf(name);
  const slot = getTakeOnPosition(StdMode);
  if (!SLOTS.includes(slot)) return undefined;
  const isForOneJob = Need >= 10;
  if (isForOneJob && job !== _LOWORD(NeedLevel)) return undefined;
  const leastLevel = isForOneJob ? _HIWORD(NeedLevel) : NeedLevel;
  const isTooLow = BY_LEVEL.includes(Need) && level < leastLevel;
  return isTooLow ? undefined : slot;
}
