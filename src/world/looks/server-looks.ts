import type { TClientImageFrame, TDiyNpcData } from '../../defs/records/diy-npc';
import type { TActionInfo, TClientSmartMonster } from '../../defs/records/smart-monster';
import { frameNames } from '../../res/rules/texts';
import { STAND } from '../actors/actor-fields';
import type { LayerFrames } from './frames';

/** The custom look for an NPC's appearance. */
export const getDiyNpcData = (looks: readonly TDiyNpcData[], appearance: number) =>
  looks.find((look) => look.Index === appearance);

/** Frames of an NPC with a custom look; undefined when the look has no direction at all. */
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
  const body = { file: paks[base.FileID] ?? '', ftime: base.Speed, frames: names(base) };
  // The look has no second picture. The standing figure in its place would glare on top of the body.
  if (add === images.StandBaseImg) return body;
  return { ...body, sub_file: paks[add.FileID] ?? '', sub_frames: names(add) };
}

const directedNames = ({ ActionArr: [start = 0, count = 0, skip = 0] }: TActionInfo, dir: number) =>
  frameNames(start + dir * (count + skip), count);

/** Frames of a custom monster. `row` is the row of its current action in `BaseAction`, 0 for standing. */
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
