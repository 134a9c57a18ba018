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

const MAGICS = 5;
export const TClientMonMagicInfo = record(
  'TClientMonMagicInfo',
  195,
  seq({
    AttMaigcEffInfo: array(nested(TActionInfo), MAGICS),
    btFlyMaigcType: array(u8, MAGICS),
    DelayShowMagicTimeArr: array(u16, MAGICS),
    EffFileIdxArr: array(i32, MAGICS),
    EffSoundIdxAr: array(i32, MAGICS),
    boBlendArr: array(u8, MAGICS),
    AttBowMagic: array(nested(TActionInfo), MAGICS),
    BowFileIdxArr: array(i32, MAGICS),
    BowSoundIdxArr: array(i32, MAGICS),
    EffectFiyedDrawMethod: array(u8, MAGICS),
  }),
);

/** A monster that a server has defined itself. Indices of image packs count from 1. */
export const TClientSmartMonster = record(
  'TClientSmartMonster',
  502,
  seq({
    MonAppr: u16,
    ActionFileIdx: i32,
    SoundMonFileidx: i32,
    HPImageX: u16,
    HPImageY: u16,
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
