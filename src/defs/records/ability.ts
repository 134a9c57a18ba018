import { ABILITY_SIZE } from '../provisional/layouts';
import { type BodyCodec, type BodyCodecs, compressedRecord } from '../wire/body';
import { array, i32, type RecordInput, type RecordOf, record, seq, u8, u32 } from '../wire/record';

/** Minimum and maximum of each kind of defence and attack, in the order that all records use. */
export const attributePairs = {
  AC: i32,
  MaxAC: i32,
  MAC: i32,
  MaxMAC: i32,
  DC: i32,
  MaxDC: i32,
  MC: i32,
  MaxMC: i32,
  SC: i32,
  MaxSC: i32,
} as const;

/** Level, health, attack, defence and carrying capacity of an actor. */
export const TAbility = record(
  'TAbility',
  ABILITY_SIZE,
  seq({
    Level: i32,
    ...attributePairs,
    HP: u32,
    MP: u32,
    MaxHP: u32,
    MaxMP: u32,
    Exp: u32,
    MaxExp: u32,
    Weight: i32,
    MaxWeight: i32,
    WearWeight: i32,
    MaxWearWeight: i32,
    HandWeight: i32,
    MaxHandWeight: i32,
    CreditPoint: i32,
    NewValue: array(u8, 16),
  }),
);
export type TAbility = RecordOf<typeof TAbility> & {
  /** The hero's name; the client adds it. */
  name?: string;
};

/** Bonus points. In the base record, a pair's minimum is the low byte and its maximum the next one. */
export const TNakedAbility = record(
  'TNakedAbility',
  60,
  seq({
    ...attributePairs,
    HP: i32,
    MP: i32,
    Hit: i32,
    Speed: i32,
    X2: i32,
  }),
);
export type TNakedAbility = RecordOf<typeof TNakedAbility>;

const BONUS_PARTS = ['step', 'invested', 'base'] as const;

/** Points that one step costs, points invested, and base attributes: one record each, separated by "/". */
const bonusBody: BodyCodec<
  { [Part in (typeof BONUS_PARTS)[number]]: TNakedAbility },
  { readonly [Part in (typeof BONUS_PARTS)[number]]: RecordInput<typeof TNakedAbility> }
> = {
  read(message) {
    const [step = '', invested = '', base = ''] = message.raw.split('/');
    const read = (part: string) => TNakedAbility.read(message.decode(part));
    return { step: read(step), invested: read(invested), base: read(base) };
  },
  write: (value, encoder) => ({
    raw: BONUS_PARTS.map((part) => encoder.encode(TNakedAbility.write(value[part]))).join('/'),
  }),
};

export const abilityBodies = {
  ABILITY: compressedRecord(TAbility),
  HEROABILITY: compressedRecord(TAbility),
  ADJUST_BONUS: bonusBody,
} satisfies BodyCodecs;
