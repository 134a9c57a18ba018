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

/** A global of the missions; the server counts in texts. */
export interface TaskGloba {
  sName: string;
  nCount: string;
}

export interface MissionCaption {
  sTabName: string;
  sShowtxt: string;
  sList: { sShowtxt: string; sMemo: string; sNvStr: string; sCmdGo: string }[];
}

/** Task id, base, three states, effect kind of each state, order. The texts are JSON. */
export type NewTaskRow = [
  id: number,
  base: string,
  state1: string,
  state2: string,
  state3: string,
  effects: [number, number, number],
  order: number,
];

/** The mark over the NPC of a task. */
export interface TaskNpcIcon {
  map: string;
  x: number;
  y: number;
  type: number;
  offsetx: number;
  offsety: number;
}
