import type { HEROBATTLESTATUS_Type } from '../enums';
import type { TClientItem } from './item';
import type { TClientMagic } from './magic';

/** A general of the army, as the server's JSON describes it. */
export interface GeneralRecord {
  aid: number;
  name: string;
  level: number;
  /** Needed for the next level. */
  exp: number;
  curExp: number;
  maxLevel: number;
  battleStatus: HEROBATTLESTATUS_Type;
  /** Portrait. */
  appr: number;
  quality: number;
  sex: number;
}

export interface GeneralAttributes {
  name: string;
  job: number;
  level: number;
  maxHP: number;
  DC: number;
  maxDC: number;
  MC: number;
  maxMC: number;
  SC: number;
  maxSC: number;
  maxHandWeight: number;
  maxWeight: number;
  AC: number;
  maxAC: number;
  MAC: number;
  maxMAC: number;
}

/** What a general wears and can do. */
export interface GeneralDetail {
  itemArr: TClientItem[];
  skillArr: TClientMagic[];
  attri?: GeneralAttributes;
  armyID?: number;
}

export interface GeneralLevel {
  level: number;
  curExp: number;
  exp: number;
}
