import { array, i32, nested, type RecordOf, record, seq, u8, u16 } from '../wire/record';

export const TActionInfo = record(
  'TActionInfo',
  9,
  seq({
    /** First frame, count, frames skipped between directions, frame time. */
    ActionArr: array(u16, 4),
    boDir_Boolean: u8,
  }),
);
export type TActionInfo = RecordOf<typeof TActionInfo>;

export const TCompleteActionInfo = record(
  'TCompleteActionInfo',
  22,
  seq({ ActionInfo: nested(TActionInfo), ActionEffInfo: nested(TActionInfo), EffFileIdx: i32 }),
);
export type TCompleteActionInfo = RecordOf<typeof TCompleteActionInfo>;

const MAGIC_COUNT = 5;
export const TClientMonMagicInfo = record(
  'TClientMonMagicInfo',
  195,
  seq({
    AttMaigcEffInfo: array(nested(TActionInfo), MAGIC_COUNT),
    btFlyMaigcType: array(u8, MAGIC_COUNT),
    DelayShowMagicTimeArr: array(u16, MAGIC_COUNT),
    EffFileIdxArr: array(i32, MAGIC_COUNT),
    EffSoundIdxAr: array(i32, MAGIC_COUNT),
    boBlendArr: array(u8, MAGIC_COUNT),
    AttBowMagic: array(nested(TActionInfo), MAGIC_COUNT),
    BowFileIdxArr: array(i32, MAGIC_COUNT),
    BowSoundIdxArr: array(i32, MAGIC_COUNT),
    EffectFiyedDrawMethod: array(u8, MAGIC_COUNT),
  }),
);

/** A monster that a server has defined itself. Indices of image packs count from 1. */
export const TClientSmartMonster = record(
  'TClientSmartMonster',
  502,
  seq({
    /** The appearance that this look defines. */
    MonAppr: u16,
    /** Image pack of the actions. */
    ActionFileIdx: i32,
    SoundMonFileidx: i32,
    HPImageX: u16,
    HPImageY: u16,
    /** Frames of each action. */
    BaseAction: array(nested(TCompleteActionInfo), 12),
    LiveAndDieEff: nested(TActionInfo),
    EffFileIdx: i32,
    ClientMonMagicInfo: nested(TClientMonMagicInfo),
    HPImageFileIdx: i32,
    HPimageIndex: i32,
    HPbgImageX: u16,
    HPbgImageY: u16,
    HPsImageX: u16,
    HPsImageY: u16,
  }),
);
export type TClientSmartMonster = RecordOf<typeof TClientSmartMonster>;
