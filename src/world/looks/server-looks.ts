import type { TClientImageFrame, TDiyNpcData } from '../../defs/records/diy-npc';
import type { TActionInfo, TClientSmartMonster } from '../../defs/records/smart-monster';
import { frameNames } from '../../res/rules/texts';
import { STAND } from '../actors/actor-fields';
import { type Cell, getAngle, getorientation16 } from '../map/directions';
import type { LayerFrames } from './frames';

/** The look that the server made for an NPC's appearance. */
export const getDiyNpcData = (looks: readonly TDiyNpcData[], appearance: number) =>
  looks.find((look) => look.Index === appearance);

/** An NPC with a look made by the server; nothing when that look has no direction at all. */
export function ruleByDiyNpc(
  paks: readonly string[],
  look: TDiyNpcData,
  state: number,
  direction: number,
): LayerFrames | undefined {
  const dir = look.UseDirs[direction] ? direction : look.UseDirs.findLastIndex((used) => used !== 0);
  const images = look.ImgFrames[dir];
  if (!images) return undefined;
  const base = state === STAND ? images.StandBaseImg : images.ActBaseImg;
  const add = state === STAND ? images.StandAddImg : images.ActAddImg;
  const names = ({ ImageID, Count }: TClientImageFrame) => frameNames(ImageID, Count);
  return {
    file: paks[base.FileID] ?? '',
    ftime: base.Speed,
    frames: names(base),
    sub_file: paks[add.FileID] ?? '',
    sub_frames: names(add),
  };
}

function directedFrames({ ActionArr: [start = 0, count = 0, skip = 0] }: TActionInfo, dir: number) {
  return { start: start + dir * (count + skip), count };
}

const directedNames = (action: TActionInfo, dir: number) => {
  const { start, count } = directedFrames(action, dir);
  return frameNames(start, count);
};

/** A monster with a look made by the server. `row` is the action that this monster was last told, 0 for standing. */
export function ruleByDiyMon(
  paks: readonly string[],
  monster: TClientSmartMonster,
  row: number,
  dir: number,
): LayerFrames | undefined {
  const action = monster.BaseAction[row];
  if (!action) return undefined;
  return {
    file: paks[monster.ActionFileIdx - 1] ?? '',
    ftime: action.ActionInfo.ActionArr[3] ?? 0,
    frames: directedNames(action.ActionInfo, dir),
    sub_file: paks[action.EffFileIdx - 1] ?? '',
    sub_frames: directedNames(action.ActionEffInfo, dir),
  };
}

/** Frames of an effect, `count` of them from `start` in a folder. */
export interface EffectFrames {
  path: string;
  start: number;
  count: number;
}

export interface SpecialHit {
  /** Flies from the attacker's cell to the target's in `duration` seconds, before the hit. */
  flight?: EffectFrames & { duration: number };
  /** Plays once on the target. */
  hit: EffectFrames;
}

const FLIGHT_SECONDS_PER_CELL = 0.06;

/** What the special attack `index` of a monster made by the server shows. */
export function getSpecialHit(
  paks: readonly string[],
  monster: TClientSmartMonster,
  index: number,
  from: Cell,
  to: Cell,
): SpecialHit | undefined {
  const magic = monster.ClientMonMagicInfo;
  const effect = magic.AttMaigcEffInfo[index];
  const bow = magic.AttBowMagic[index];
  if (!effect || !bow) return undefined;
  const pathOf = (pak: number | undefined) => `data/${paks[(pak ?? 0) - 1] ?? ''}/`;
  const path = pathOf(magic.EffFileIdxArr[index]);
  const flies = magic.btFlyMaigcType[index] === 1 || magic.btFlyMaigcType[index] === 2;
  if (!flies) return { hit: { path, ...directedFrames(effect, 0) } };
  return {
    flight: {
      path,
      ...directedFrames(effect, getorientation16(getAngle(from, to))),
      duration: Math.hypot(to.x - from.x, to.y - from.y) * FLIGHT_SECONDS_PER_CELL,
    },
    hit: { path: pathOf(magic.BowFileIdxArr[index]), ...directedFrames(bow, 0) },
  };
}
