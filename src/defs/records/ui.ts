import type { TClientMagic } from './magic';

/** A picture of a sheet. */
export interface imageData {
  plist: string;
  img: string;
}

export interface mainMiniMapData {
  mapName: string;
  posX: number;
  posY: number;
  isSafe: boolean;
}

/** A row of a skill list. */
export interface HumSkillData {
  name: string;
  level: number;
  nowExp: number;
  maxExp: number;
  quickNum: number;
  obj: TClientMagic;
}

/** An attribute in the window where bonus points are spent. */
export interface AttributeDate {
  name: string;
  /** The range that the attribute will have once the pending points are sent. The minimum of a single value is 0. */
  attrValeMin: number;
  attrValeMax: number;
  /** Points spent on the attribute, including the pending ones. */
  undisAtrrMin: number;
  /** Points that one step of the attribute costs. */
  undisAtrrMax: number;
  /** Pending points: added in the window, but not sent yet. */
  disAtrr: number;
}

export interface RankData {
  rankNum: number;
  name: string;
  level: number;
  guild: string;
}
