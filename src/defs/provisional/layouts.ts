// Provisional: replace when the real value is known.
// Offsets that `records/` does not fix itself. The offsets that are written in `records/` are certain.

/** `TStdItem`, 258 bytes. */
export const STD_ITEM = {
  nIdx: 0,
  DBName: 33,
  Shape: 65,
  Weight: 67,
  AniCount: 68,
  Source: 70,
  Reserved: 71,
  DuraMax: 75,
  /** HP, MP and the five pairs from AC to MaxSC, in a row. */
  attributes: 77,
  Reserved1: 125,
  OverLap: 135,
  Color: 137,
  Price: 138,
  btValue: 142,
  btUpgradeCount: 156,
  NewValue: 157,
  IsBind: 177,
  Expand1: 178,
  /** The other fields of both effects, in a row. */
  effects: 219,
} as const;

/** `TClientItem`, 1160 bytes. */
export const CLIENT_ITEM = {
  DuraMax: 264,
  ItemSrc: 266,
  nFlutCount: 368,
  nGemCount: 369,
  GemItem: 370,
  TUserItemAdd: 770,
} as const;
export const GEM_SIZE = 50;
export const ITEM_SOURCE_SIZE = 102;
export const USER_ITEM_ADD_SIZE = 106;

/** `THumFeature`, 84 bytes. */
export const HUM_FEATURE = {
  btMagBubbleLevel: 12,
  btCaseltGuild: 15,
  nIcon: 28,
  btIconColor: 33,
  sIconName: 34,
} as const;

/** `TClientMagic`, 172 bytes, begins with the 100 bytes of `TMagic`. */
export const MAGIC_SIZE = 100;

export const ABILITY_SIZE = 112;

/** `TClientConfig`: from here the fields without a known place follow one another. */
export const CLIENT_CONFIG_REST_OFFSET = 200;
