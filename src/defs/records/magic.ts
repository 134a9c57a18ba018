import { MAGIC_SIZE } from '../provisional/layouts';
import { type BodyCodecs, compressedList, singleRecord } from '../wire/body';
import { array, i32, nested, type RecordOf, record, seq, str, u8, u16, u32 } from '../wire/record';

/** The data of a skill that are the same for everyone who has learned it. */
export const TMagic = record(
  'TMagic',
  MAGIC_SIZE,
  seq({
    wMagicId: u16,
    sMagicName: str(20),
    /** Effect number, which also picks the icon. */
    btEffect: u8,
    btJob: u8,
    /** Mana that the skill costs at its highest level, besides `btDefSpell`. */
    wSpell: u16,
    /** Highest level that can be reached by training. */
    btTrainLv: u8,
    /** Mana that the skill costs at every level. */
    btDefSpell: u8,
    /** Cooldown in seconds. */
    w02: u16,
    /** Cooldown in milliseconds. */
    dwDelayTime: u32,
    MagicAttr: u8,
    /** Training needed, by level. */
    MaxTrain: array(i32, 16),
  }),
);
export type TMagic = RecordOf<typeof TMagic>;

/** A learned skill. */
export const TClientMagic = record(
  'TClientMagic',
  172,
  seq({
    Def: nested(TMagic),
    /** 49 to 56 on the skill pad, else 0; 112 for a hero's skill that is switched off. */
    Key: u8,
    Level: u8,
    /** How often the skill was strengthened. */
    btStrengLevel: u8,
    /** Training so far, up to `MaxTrain`. */
    CurTrain: i32,
  }),
);
export type TClientMagic = RecordOf<typeof TClientMagic>;

export const magicBodies = {
  SENDMYMAGIC: compressedList(TClientMagic),
  ADDMAGIC: singleRecord(TClientMagic),
  SENDMYHEROMAGIC: compressedList(TClientMagic),
  HEROADDMAGIC: singleRecord(TClientMagic),
} satisfies BodyCodecs;
