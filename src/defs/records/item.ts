import { CLIENT_ITEM, GEM_SIZE, ITEM_SOURCE_SIZE, STD_ITEM, USER_ITEM_ADD_SIZE } from '../provisional/layouts';
import { type Bodies, type Body, one, packedMany, secretOne } from '../wire/body';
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
  Name: at(2, str(30)),
  DBName: at(STD_ITEM.DBName, str(30)),
  StdMode: at(64, u8),
  Shape: at(STD_ITEM.Shape, u16),
  Weight: at(STD_ITEM.Weight, u8),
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
  Reserved1: at(STD_ITEM.Reserved1, u16),
  Need: at(127, i32),
  NeedLevel: at(131, i32),
  /** Which box takes the item: 2 and 3 the jewellery box, 4 and 5 the god-bless bag, 6 and 7 either. */
  OverLap: at(STD_ITEM.OverLap, u16),
  /** Palette index of the name. */
  Color: at(STD_ITEM.Color, u8),
  Price: at(STD_ITEM.Price, i32),
  btValue: at(STD_ITEM.btValue, array(u8, 14)),
  btUpgradeCount: at(STD_ITEM.btUpgradeCount, u8),
  NewValue: at(STD_ITEM.NewValue, array(u8, 20)),
  IsBind: at(STD_ITEM.IsBind, u8),
  /** Place in its box, 0 any. */
  Expand1: at(STD_ITEM.Expand1, u8),
  /** Pack of the icon's effect; 0 or 65535 for none. */
  EffectFileIndex: at(217, u16),
  ...seq(
    {
      EffectStartOffSet: u16,
      EffectImageCount: u16,
      EffectFrameTime: u16,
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
    sTitle: str(30),
    nColor: u8,
    arrAbilType: array(u8, CUSTOMITEMABIL_LEN),
    arrAbilColor: array(u8, CUSTOMITEMABIL_LEN),
    arrAbilValue: array(i32, CUSTOMITEMABIL_LEN),
    arrAbilMethod: array(u8, CUSTOMITEMABIL_LEN),
  }),
);
export type TUserItemAdd = RecordOf<typeof TUserItemAdd>;

/** One item, identified by its `MakeIndex`. */
export const TClientItem = record('TClientItem', 1160, {
  s: at(0, nested(TStdItem)),
  MakeIndex: at(258, i32),
  /** Durability; of a stack, the count. */
  Dura: at(262, u16),
  DuraMax: at(CLIENT_ITEM.DuraMax, u16),
  ItemSrc: at(CLIENT_ITEM.ItemSrc, nested(TItemSrcClient)),
  nFlutCount: at(CLIENT_ITEM.nFlutCount, u8),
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

/** Worn items, each after its slot. */
const wornItems = packedMany<TClientItem & { tag: number }, RecordInput<typeof WornItem>>({
  readMany: (bytes, count) => WornItem.readMany(bytes, count).map(({ slot, item }) => ({ ...item, tag: slot })),
  writeMany: WornItem.writeMany,
});

/** The `MakeIndex` of each item, sent as "name/number/name/number". */
const itemNumbers: Body<number[], readonly { name: string; id: number }[]> = {
  read(message) {
    const fields = message.text().split('/');
    const numbers = fields.filter((_field, index) => index % 2 === 1);
    return numbers.map((number) => Number.parseInt(number, 10)).filter((number) => number);
  },
  write: (items, code) => ({ raw: code.plain(items.map(({ name, id }) => `${name}/${id}/`).join('')) }),
};

/** Changes an item's required level if it is of this kind. It is special if the item's `Need` is 101 to 104. */
export function withLevel<Item extends { readonly s?: ClientItemInput['s'] }>(
  item: Item,
  kind: 'special' | 'ordinary',
  change: (level: number) => number,
): Item {
  const { Need = 0, NeedLevel = 0 } = item.s ?? {};
  const itsKind = Need > 100 && Need < 105 ? 'special' : 'ordinary';
  if (itsKind !== kind) return item;
  return { ...item, s: { ...item.s, NeedLevel: change(NeedLevel) } };
}
/** An item that a dialog shows: its required level comes multiplied by 60. */
const TShownItem = adjusted(
  TClientItem,
  (item) => withLevel(item, 'ordinary', (level) => (level % 60 === 0 ? level / 60 : level)),
  (item) => withLevel(item, 'ordinary', (level) => level * 60),
);

/** Values of the record field of BOXITEM. */
const BOX_CHANGED = 2;
const BOX_FILLED = 3;

/** An item in a dialog's box has changed, or the text "box/name/…" puts that item of the bag into the box. */
const boxItem: Body<
  { item: TClientItem | null; text: string },
  { readonly item: ClientItemInput } | { readonly text: string }
> = {
  read: (message) => ({
    item: message.raw && message.record === BOX_CHANGED ? TClientItem.read(message.bytes()) : null,
    text: message.record === BOX_FILLED ? message.text() : '',
  }),
  write: (value, code) =>
    'item' in value
      ? { record: BOX_CHANGED, raw: code.plain(TClientItem.write(value.item)) }
      : { record: BOX_FILLED, raw: code.plain(value.text) },
};

/** The items in the warehouse. The highest possible number of its places may stand before them, with a ";". */
const storage: Body<
  { most: number | null; items: TClientItem[] },
  { readonly most: number; readonly items: readonly ClientItemInput[] }
> = {
  read(message) {
    const mark = message.raw.indexOf(';');
    return {
      most: mark < 0 ? null : Number.parseInt(message.raw, 10) || 0,
      items: message.series ? TClientItem.readMany(message.inflated(message.raw.slice(mark + 1)), message.series) : [],
    };
  },
  write({ most, items }, code) {
    const raw = `${most};${code.packed(TClientItem.writeMany(items))}`;
    return { raw, param: raw.length, series: items.length };
  },
};

export const itemBodies = {
  ADDITEM: one(TClientItem),
  DELITEM: one(TClientItem),
  DELITEMS: itemNumbers,
  UPDATEITEM: one(TClientItem),
  SENDSETTINGGEM_OK: one(TClientItem),
  PACKAGEITEM_OK: one(TClientItem),
  BAGITEMS: packedMany(TClientItem),
  SENDUSEITEMS: wornItems,
  USERICONLIST: packedMany(TClientItem),

  HEROADDITEM: one(TClientItem),
  HERODELITEM: one(TClientItem),
  HERODELITEMS: itemNumbers,
  HEROUPDATEITEM: one(TClientItem),
  HEROPACKAGEITEM_OK: one(TClientItem),
  HEROBAGITEMS: packedMany(TClientItem),
  SENDHEROUSEITEMS: wornItems,

  DEALREMOTEADDITEM: one(TClientItem),
  DEALREMOTEDELITEM: one(TClientItem),

  STORAGEVIEW: storage,
  BOXITEM: boxItem,
  GETITEMINFO: secretOne(TClientItem, { length: 'param' }),
  NPCITEMSHOW: packedMany(TShownItem),
  NEWGUIITEMSHOW: packedMany(TShownItem),
} satisfies Bodies;
