import { type BodyCodecs, compressedList } from '../wire/body';
import { adjusted, array, at, i32, nested, type RecordOf, record, seq, u8, u16, u16OrNone } from '../wire/record';

/** Frames of one layer; `FileID` −1 for none. */
export const TClientImageFrame = record(
  'TClientImageFrame',
  13,
  seq({ FileID: u16OrNone, ImageID: u16, Speed: u16, Count: u16, OffSetX: u16, OffSetY: u16, Mode: u8 }),
);
export type TClientImageFrame = RecordOf<typeof TClientImageFrame>;

const TDirectionFrames = record(
  'TDirectionFrames',
  52,
  seq({
    StandBaseImg: nested(TClientImageFrame),
    StandAddImg: nested(TClientImageFrame),
    ActBaseImg: nested(TClientImageFrame),
    ActAddImg: nested(TClientImageFrame),
  }),
);

/** The look of an NPC that a server has defined itself. */
export const TDiyNpcData = record('TDiyNpcData', 500, {
  /** The appearance that this look defines. */
  Index: at(24, i32),
  /** Not 0 when that direction is drawn. */
  UseDirs: at(75, array(u8, 8)),
  /** By direction. */
  ImgFrames: at(83, array(nested(TDirectionFrames), 8)),
});
export type TDiyNpcData = RecordOf<typeof TDiyNpcData>;

/** The look of an NPC without gaps: layers that the server hasn't defined are drawn like the standing figure. */
const TWholeLook = adjusted(TDiyNpcData, (look) => {
  for (const frames of look.ImgFrames) {
    for (const layer of ['StandAddImg', 'ActBaseImg', 'ActAddImg'] as const) {
      if (frames[layer].FileID === -1) frames[layer] = frames.StandBaseImg;
    }
  }
  return look;
});

export const diyNpcBodies = { BIGDATA: compressedList(TWholeLook) } satisfies BodyCodecs;
