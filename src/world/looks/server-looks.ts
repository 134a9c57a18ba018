import type { TClientImageFrame, TDiyNpcData } from '../../defs/records/diy-npc';
import type { TActionInfo, TClientSmartMonster } from '../../defs/records/smart-monster';
import { frameNames } from '../../res/rules/texts';
import { STATE_STAND } from '../actors/actor-fields';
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
  const dirImages = look.ImgFrames[dir];
  if (!dirImages) return undefined;
  const bodyImages = state === STATE_STAND ? dirImages.StandBaseImg : dirImages.ActBaseImg;
  const overlayImages = state === STATE_STAND ? dirImages.StandAddImg : dirImages.ActAddImg;
  const namesOfImages = ({ ImageID, Count }: TClientImageFrame) => frameNames(ImageID, Count);
  const body = { file: paks[bodyImages.FileID] ?? '', ftime: bodyImages.Speed, frames: namesOfImages(bodyImages) };
  // The look has no overlay. The standing figure in its place would glare on top of the body.
  if (overlayImages === dirImages.StandBaseImg) return body;
  return { ...body, sub_file: paks[overlayImages.FileID] ?? '', sub_frames: namesOfImages(overlayImages) };
}

const frameNamesOfDir = ({ ActionArr: [start = 0, count = 0, skip = 0] }: TActionInfo, dir: number) =>
  frameNames(start + dir * (count + skip), count);

/** Frames of a monster that the server defines. `BaseAction` lists its actions; `actionRow` is the current one. */
export function ruleByDiyMon(
  paks: readonly string[],
  monster: TClientSmartMonster,
  actionRow: number,
  dir: number,
): LayerFrames | undefined {
  const action = monster.BaseAction[actionRow];
  if (!action) return undefined;
  const [, , , frameMs = 0] = action.ActionInfo.ActionArr;
  // Here the server counts its packs from 1.
  return {
    file: paks[monster.ActionFileIdx - 1] ?? '',
    ftime: frameMs,
    frames: frameNamesOfDir(action.ActionInfo, dir),
    sub_file: paks[action.EffFileIdx - 1] ?? '',
    sub_frames: frameNamesOfDir(action.ActionEffInfo, dir),
  };
}
