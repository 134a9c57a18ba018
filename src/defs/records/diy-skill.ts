import { array, i32, nested, type RecordOf, record, seq, str, u8, u16 } from '../wire/record';

/** One layer of frames. */
export const TClientDiySkillBaseEffect = record(
  'TClientDiySkillBaseEffect',
  11,
  seq({
    /** Image pack, counted from 1; 0 for none. */
    btFileIndex: u8,
    /** First frame. */
    dwStartIndex: i32,
    /** Number of frames in each direction. */
    btCount: u8,
    /** Frames between those of two directions. */
    btSkip: u8,
    btBlendMode: u8,
    /** Milliseconds of one frame. */
    wFrameTime: u16,
    /** Whether there are frames for 8 or 16 directions. */
    btDirType: u8,
  }),
);
export type TClientDiySkillBaseEffect = RecordOf<typeof TClientDiySkillBaseEffect>;

export const TClientDiySkillEffect = record(
  'TClientDiySkillEffect',
  22,
  seq({ Base: nested(TClientDiySkillBaseEffect), Add: nested(TClientDiySkillBaseEffect) }),
);

export const TClientDiySkillEffectsFileData = record(
  'TClientDiySkillEffectsFileData',
  66,
  seq({
    /** At the caster. */
    Action: nested(TClientDiySkillEffect),
    /** Between caster and target. */
    Fly: nested(TClientDiySkillEffect),
    /** At the target. */
    Exp: nested(TClientDiySkillEffect),
  }),
);

/** Icon, action and sounds. */
export const TClientDiySkillBaseData = record(
  'TClientDiySkillBaseData',
  111,
  seq({
    /** Image pack of the icon, counted from 1. */
    btIconFileIndex: u8,
    wIconImageIndex: u16,
    btUsesActionType: u8,
    wSoundID: u16,
    sSoundFileNameUses: str(20),
    sSoundFileNameFly: str(20),
    sSoundFileNameExp: str(20),
    sSoundFileNameAttackMan: str(20),
    sSoundFileNameAttackMon: str(20),
  }),
);

/** A skill that a server has defined itself. `Bases` and `Effect` hold an entry for every four levels. */
export const TClientDiySkillFileData = record(
  'TClientDiySkillFileData',
  903,
  seq({
    wMagicId: u16,
    /** How the effects are played. */
    btType: u8,
    boCanLockTarget: u8,
    boNewEffect: u8,
    /** The player aims the skill at a cell. */
    boFiyFried: u8,
    btWarriorSkillType: u8,
    Bases: array(nested(TClientDiySkillBaseData), 5),
    Effect: array(nested(TClientDiySkillEffectsFileData), 5),
    WarriorSkillAddEff: nested(TClientDiySkillBaseEffect),
  }),
);
export type TClientDiySkillFileData = RecordOf<typeof TClientDiySkillFileData>;
