import { CLIENT_ITEM, GEM_SIZE, ITEM_SOURCE_SIZE, STD_ITEM, USER_ITEM_ADD_SIZE } from '../provisional/layouts';
import { type BodyCodec, type BodyCodecs, compressedList, encryptedRecord, singleRecord } from '../wire/body';
import {
  adjusted,
  array,
  at,
  i8,
  i32,
  nested,
  type RecordInput,
  type RecordOf,
  record,
  seq,
  serverDate,
  str,
  u8,
  u16,
} from '../wire/record';
import { attributePairs } from './ability';

/** What all items of one kind have in common. */
export const TStdItem = record('TStdItem', 258, {
  /** Number of the kind of item. */
  nIdx: at(STD_ITEM.nIdx, u16),
  /** The name that players see. */
  Name: at(2, str(30)),
  /** The name that the server uses. */
  DBName: at(STD_ITEM.DBName, str(30)),
  /** Kind of item; see `item-kinds`. */
  StdMode: at(64, u8),
  /** What an item of this kind is or does. */
  Shape: at(STD_ITEM.Shape, u16),
  Weight: at(STD_ITEM.Weight, u8),
  /** Special power of equipment. */
  AniCount: at(STD_ITEM.AniCount, u16),
  Source: at(STD_ITEM.Source, i8),
  Reserved: at(STD_ITEM.Reserved, u8),
  /** Icon number. */
  Looks: at(73, u16),
  DuraMax: at(STD_ITEM.DuraMax, u16),
  ...seq(
    {
      HP: i32,
      MP: i32,
      ...attributePairs,
    },
    STD_ITEM.attributes,
  ),
  /** Above 1 for materials that come in stacks. */
  Reserved1: at(STD_ITEM.Reserved1, u16),
  /** What `NeedLevel` is about. */
  Need: at(127, i32),
  /** Level or attribute that the player needs. */
  NeedLevel: at(131, i32),
  /** Which box takes the item: 2 and 3 the jewellery box, 4 and 5 the god-bless bag, 6 and 7 either. */
  OverLap: at(STD_ITEM.OverLap, u16),
  /** Palette index of the name. */
  Color: at(STD_ITEM.Color, u8),
  Price: at(STD_ITEM.Price, i32),
  /** Upgrades, one byte for each attribute. */
  btValue: at(STD_ITEM.btValue, array(u8, 14)),
  /** How often the item was upgraded: its stars. */
  btUpgradeCount: at(STD_ITEM.btUpgradeCount, u8),
  /** Extra attributes. */
  NewValue: at(STD_ITEM.NewValue, array(u8, 20)),
  /** The item is bound to the player. */
  IsBind: at(STD_ITEM.IsBind, u8),
  /** Place in its box, 0 any. */
  Expand1: at(STD_ITEM.Expand1, u8),
  /** Pack of the icon's effect; 0 or 65535 for none. */
  EffectFileIndex: at(217, u16),
  ...seq(
    {
      /** First frame of the icon's effect. */
      EffectStartOffSet: u16,
      EffectImageCount: u16,
      EffectFrameTime: u16,
      /** Pack of the effect on the doll. */
      BodyEffectFileIndex: u16,
      BodyEffectStartOffSet: u16,
      BodyEffectImageCount: u16,
      BodyEffectFrameTime: u16,
    },
    STD_ITEM.effects,
  ),
});
export type TStdItem = RecordOf<typeof TStdItem>;

/** A gem in a socket. */
export const TOStdItem = record(
  'TOStdItem',
  GEM_SIZE,
  seq({ Name: str(30), StdMode: u8, Shape: u16, AniCount: u16, AC: i32, MaxAC: i32, MaxMAC: i32, w26: u16 }),
);
export type TOStdItem = RecordOf<typeof TOStdItem>;

/** Where an item came from. */
export const TItemSrcClient = record(
  'TItemSrcClient',
  ITEM_SOURCE_SIZE,
  seq({ MakeType: u8, MakeDate: serverDate, MakeObject: str(30), MakePlay: str(30), MakeMap: str(30) }),
);
export type TItemSrcClient = RecordOf<typeof TItemSrcClient>;

/** How many custom attributes an item can have. */
export const CUSTOMITEMABIL_LEN = 10;

/** Custom attributes; there are some when `nMakeIndex` is not 0. */
export const TUserItemAdd = record(
  'TUserItemAdd',
  USER_ITEM_ADD_SIZE,
  seq({
    nMakeIndex: i32,
    /** Heading of the custom attributes. */
    sTitle: str(30),
    nColor: u8,
    /** What each attribute is, counted from 1. */
    arrAbilType: array(u8, CUSTOMITEMABIL_LEN),
    arrAbilColor: array(u8, CUSTOMITEMABIL_LEN),
    arrAbilValue: array(i32, CUSTOMITEMABIL_LEN),
    /** Not 0 for percentages. */
    arrAbilMethod: array(u8, CUSTOMITEMABIL_LEN),
  }),
);
export type TUserItemAdd = RecordOf<typeof TUserItemAdd>;

/** One item, identified by its `MakeIndex`. */
export const TClientItem = record('TClientItem', 1160, {
  /** What all items of this kind have in common. */
  s: at(0, nested(TStdItem)),
  /** The number of this very item. */
  MakeIndex: at(258, i32),
  /** Durability; of a stack, the count. */
  Dura: at(262, u16),
  DuraMax: at(CLIENT_ITEM.DuraMax, u16),
  /** Where the item came from. */
  ItemSrc: at(CLIENT_ITEM.ItemSrc, nested(TItemSrcClient)),
  /** How many sockets the item has. */
  nFlutCount: at(CLIENT_ITEM.nFlutCount, u8),
  /** How many gems are in the sockets. */
  nGemCount: at(CLIENT_ITEM.nGemCount, u8),
  GemItem: at(CLIENT_ITEM.GemItem, array(nested(TOStdItem), 8)),
  TUserItemAdd: at(CLIENT_ITEM.TUserItemAdd, nested(TUserItemAdd)),
});
export type TClientItem = RecordOf<typeof TClientItem> & {
  /** The slot in which the item is worn; set by the client. */
  tag?: number;
};
export type ClientItemInput = RecordInput<typeof TClientItem>;

/** A place in a list of items. */
export type ItemSlot = TClientItem | null;

const WornItem = record('WornItem', TClientItem.size + 1, seq({ slot: u8, item: nested(TClientItem) }));

/** Worn items, each after its slot, which becomes its `tag`. */
const wornItemsBody = compressedList<TClientItem & { tag: number }, RecordInput<typeof WornItem>>({
  readMany: (bytes, count) => WornItem.readMany(bytes, count).map(({ slot, item }) => ({ ...item, tag: slot })),
  writeMany: WornItem.writeMany,
});

/** The id (`MakeIndex`) of each item, sent as "name/number/name/number". */
const itemNumbersBody: BodyCodec<number[], readonly { name: string; id: number }[]> = {
  read(message) {
    const fields = message.decodeText().split('/');
    const numbers = fields.filter((_field, index) => index % 2 === 1);
    return numbers.map((number) => Number.parseInt(number, 10)).filter((number) => number);
  },
  write: (items, encoder) => ({ raw: encoder.encode(items.map(({ name, id }) => `${name}/${id}/`).join('')) }),
};

/**
 * Converts an item's `NeedLevel`, which some messages carry in another unit, if the item is of this kind. With a `Need`
 * of 101 to 104 the item has a time limit, and `NeedLevel` is the remaining time. For all others it is the value that the
 * wearer needs.
 */
export function convertNeedLevel<Item extends { readonly s?: ClientItemInput['s'] }>(
  item: Item,
  kind: 'timeLimited' | 'ordinary',
  change: (needLevel: number) => number,
): Item {
  const { Need = 0, NeedLevel = 0 } = item.s ?? {};
  const actualKind = Need > 100 && Need < 105 ? 'timeLimited' : 'ordinary';
  if (actualKind !== kind) return item;
  return { ...item, s: { ...item.s, NeedLevel: change(NeedLevel) } };
}
/**
 * An item that a dialog shows. The server multiplies every `NeedLevel` by 60, as if it were a time limit. For an
 * ordinary item it is the value that the wearer needs, and is divided again.
 */
const TShownItem = adjusted(
  TClientItem,
  (item) => convertNeedLevel(item, 'ordinary', (level) => (level % 60 === 0 ? level / 60 : level)),
  (item) => convertNeedLevel(item, 'ordinary', (level) => level * 60),
);

/** Values of the record field of BOXITEM. */
const ITEM_CHANGED = 2;
const ITEM_PUT_IN = 3;

/** An item in a dialog's box has changed, or the text "box/name/…" puts that item of the bag into the box. */
const boxItemBody: BodyCodec<
  { item: TClientItem | null; text: string },
  { readonly item: ClientItemInput } | { readonly text: string }
> = {
  read: (message) => ({
    item: message.raw && message.record === ITEM_CHANGED ? TClientItem.read(message.decode()) : null,
    text: message.record === ITEM_PUT_IN ? message.decodeText() : '',
  }),
  write: (value, encoder) =>
    'item' in value
      ? { record: ITEM_CHANGED, raw: encoder.encode(TClientItem.write(value.item)) }
      : { record: ITEM_PUT_IN, raw: encoder.encode(value.text) },
};

/** The items in the warehouse. The highest possible number of its slots may stand before them, with a ";". */
const storageBody: BodyCodec<
  { maxSlots: number | null; items: TClientItem[] },
  { readonly maxSlots: number; readonly items: readonly ClientItemInput[] }
> = {
  /** Reads the items in the warehouse. The number of slots that it can have may stand before them, as in "48;…". */
  read(message) {
    const { raw, series: itemCount } = message;
    const separatorIndex = raw.indexOf(';');
    return {
      maxSlots: separatorIndex < 0 ? null : Number.parseInt(raw, 10) || 0,
      items: itemCount ? TClientItem.readMany(message.decompress(raw.slice(separatorIndex + 1)), itemCount) : [],
    };
  },
  /** Writes the items in the warehouse, after the number of slots that it can have. */
  write({ maxSlots, items }, encoder) {
    const raw = `${maxSlots};${encoder.compress(TClientItem.writeMany(items))}`;
    return { raw, param: raw.length, series: items.length };
  },
};

export const itemBodies = {
  ADDITEM: singleRecord(TClientItem),
  DELITEM: singleRecord(TClientItem),
  DELITEMS: itemNumbersBody,
  UPDATEITEM: singleRecord(TClientItem),
  SENDSETTINGGEM_OK: singleRecord(TClientItem),
  PACKAGEITEM_OK: singleRecord(TClientItem),
  BAGITEMS: compressedList(TClientItem),
  SENDUSEITEMS: wornItemsBody,
  USERICONLIST: compressedList(TClientItem),

  HEROADDITEM: singleRecord(TClientItem),
  HERODELITEM: singleRecord(TClientItem),
  HERODELITEMS: itemNumbersBody,
  HEROUPDATEITEM: singleRecord(TClientItem),
  HEROPACKAGEITEM_OK: singleRecord(TClientItem),
  HEROBAGITEMS: compressedList(TClientItem),
  SENDHEROUSEITEMS: wornItemsBody,

  DEALREMOTEADDITEM: singleRecord(TClientItem),
  DEALREMOTEDELITEM: singleRecord(TClientItem),

  STORAGEVIEW: storageBody,
  BOXITEM: boxItemBody,
  GETITEMINFO: encryptedRecord(TClientItem, { length: 'param' }),
  NPCITEMSHOW: compressedList(TShownItem),
  NEWGUIITEMSHOW: compressedList(TShownItem),
} satisfies BodyCodecs;
