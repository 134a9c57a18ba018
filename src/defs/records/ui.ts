import type { TClientItem } from './item';
import type { TClientMagic } from './magic';

/** A picture of a sheet. */
export interface imageData {
  plist: string;
  img: string;
}

/** What an item cell shows. */
export interface EquipData {
  name: string;
  type: number | null;
  res: imageData | null;
  data: TClientItem | null;
  /** Context of the item window that the cell opens. */
  win_type: number | null;
}
export const equipData = (): EquipData => ({ name: '', type: null, res: null, data: null, win_type: null });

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
