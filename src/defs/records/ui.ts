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

/** A row of an attribute list. */
export interface AttributeDate {
  name: string;
  attrValeMin: number;
  attrValeMax: number;
  undisAtrrMin: number;
  undisAtrrMax: number;
  disAtrr: number;
}

export interface RankData {
  rankNum: number;
  name: string;
  level: number;
  guild: string;
}
