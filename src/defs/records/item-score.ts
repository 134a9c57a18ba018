import { type BodyCodec, type BodyCodecs, singleRecord } from '../wire/body';
import { i32, type RecordOf, record, seq, u8 } from '../wire/record';
import { attributePairs } from './ability';

/** How much each attribute counts for an item's score. */
export const TItemScoreRecord = record(
  'TItemScoreRecord',
  201,
  seq({
    BoOpen: u8,
    ...attributePairs,
    MaxHP: i32,
    HPRecover: i32,
    MPRecover: i32,
    PoisonRecover: i32,
    AddDnger: i32,
    Crit: i32,
    Preciseness: i32,
    Alacrity: i32,
    AckSpeed: i32,
    Lucky: i32,
    TeamUpHurt: i32,
    ADDHurt: i32,
    CloseDefense: i32,
    DecAC: i32,
    DecMAC: i32,
    Rebound: i32,
    ItemAttachEXP: i32,
    AntiPoison: i32,
    AntiMC: i32,
    Teleport: i32,
    HideMode: i32,
    Paralysis: i32,
    Revival: i32,
    FlameRing: i32,
    RecoveryRing: i32,
    MagicShield: i32,
    MuscleRing: i32,
    FastTrain: i32,
    ProbeNecklace: i32,
    SupermanItem: i32,
    HongMoSuite: i32,
    MoXieSuite: i32,
    DropExp: i32,
    DroLevel: i32,
    NoDropItem: i32,
    NoDropUseItem: i32,
    UnParalysis: i32,
    UnRevival: i32,
    UnMagicShield: i32,
    boBagShow: u8,
    boItemBaseScore: u8,
    boOpenShowItemScore: u8,
    boJobShowItemScore: u8,
  }),
);
export type TItemScoreRecord = RecordOf<typeof TItemScoreRecord>;

/** The extra score of one single item, in addition to that of its kind. */
export const TClientItemItemScore = record(
  'TClientItemItemScore',
  12,
  seq({ MakeIndex: i32, stdIndex: i32, iExtItemScore: i32 }),
);
export type TClientItemItemScore = RecordOf<typeof TClientItemItemScore>;

/** The descriptions of items, as one text. The server may code it in two parts; `param` is the length of the first. */
const itemDescriptionsBody: BodyCodec<string> = {
  read: (message) =>
    message.decodeText(message.raw.slice(0, message.param)) + message.decodeText(message.raw.slice(message.param)),
  write(value, encoder) {
    const raw = encoder.encode(value);
    return { raw, param: raw.length };
  },
};

/** Messages with scores and descriptions of items. */
export const knowledgeBodies = {
  ITEMSCORE: singleRecord(TItemScoreRecord),
  UPDATEITEMSCORE: singleRecord(TClientItemItemScore),
  ITEMDESCLIST: itemDescriptionsBody,
} satisfies BodyCodecs;
