import { type BodyCodecs, compressedRecord, recordList } from '../wire/body';
import { array, at, i32, nested, type RecordOf, record, seq, str, u8, zstr } from '../wire/record';
import { THumFeature } from './actor';
import { TClientItem } from './item';

const TUserFeature = record('TUserFeature', 88, seq({ word: i32, look: nested(THumFeature) }));

/** Another player, as the look window shows it. Only ever sent compressed. */
export const TUserStateInfo = record(
  'TUserStateInfo',
  96_462,
  seq({
    UserName: str(30),
    GuildName: str(60),
    Feature: nested(TUserFeature),
    btshowGodBless: u8,
    btVaskcasketState: u8,
    /** By slot; empty ones have `MakeIndex` 0. */
    UseItems: array(nested(TClientItem), 53),
    /** Titles. */
    UserIconList: array(nested(TClientItem), 30),
  }),
);
export type TUserStateInfo = RecordOf<typeof TUserStateInfo>;

/** A row of a ranking. */
export const TSimpleRankingData = record('TSimpleRankingData', 68, {
  name: at(0, zstr(30)),
  level: at(32, i32),
  guildName: at(36, zstr(30)),
});
export type TSimpleRankingData = RecordOf<typeof TSimpleRankingData>;

export const userStateBodies = {
  SENDUSERSTATE: compressedRecord(TUserStateInfo, { length: 'param' }),
  NEWRANKING: recordList(TSimpleRankingData, 'param'),
} satisfies BodyCodecs;
