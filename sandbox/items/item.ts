import type { ClientItemInput } from '../../src/defs/records/item';
import { msToServerDate } from '../../src/defs/wire/server-date';
import { itemIcons } from '../data/item-icons';
import { titlePictureNumber } from '../data/titles';
import { type ItemKind, isTitle } from './item-kind';
import { itemKinds } from './item-kinds';

/** Where an item came from, by the numbers of its record. */
export const ITEM_ORIGIN = { shop: 3, monster: 4, given: 5, chest: 8, firstGift: 15 } as const;

export interface Origin {
  how: (typeof ITEM_ORIGIN)[keyof typeof ITEM_ORIGIN];
  /** Who got it, from what and where. */
  whose?: string;
  what?: string;
  where?: string;
  /** Milliseconds since 1970. */
  at: number;
}

/** One item. Plain data, so that it can be kept in a file. */
export interface Item {
  /** `MakeIndex`: no other item has it. */
  id: number;
  name: string;
  /** Durability, charges or the number of pieces. */
  dura: number;
  duraMax: number;
  origin?: Origin;
  /** How often the smith has made it sharper. */
  tempered?: number;
}

const iconNumbers = new Map<string, number>(itemIcons.map((name, i) => [name, i]));
/** Number of the colour in the palette. */
const COLOUR_WHITE = 255;

export function kindByName(name: string): ItemKind {
  const kind = itemKinds.get(name);
  if (!kind) throw new Error(`there is no item called ${name}`);
  return kind;
}

const ATTACK_FIELDS = ['MaxDC', 'MaxMC', 'MaxSC'] as const;

/** The kind of an item. Tempering a weapon raises the maximum of each attack value. */
export function kindOf({ name, tempered }: Item): ItemKind {
  const kind = kindByName(name);
  if (!tempered) return kind;
  const attacks = ATTACK_FIELDS.filter((field) => kind[field]);
  const raisedAttacks = attacks.map((field) => [field, (kind[field] ?? 0) + tempered]);
  return { ...kind, ...Object.fromEntries(raisedAttacks) };
}

/** The name of an item in a list that doesn't show its attack values. */
export const listedNameOf = ({ name, tempered }: Item): string => (tempered ? `${name}+${tempered}` : name);

/** Whether the kind of an item still exists. */
export const isKindKnown = ({ name }: Item): boolean => itemKinds.has(name);

/** Removes items from a list whose kind no longer exists. */
export function removeUnknownItems(list: Item[]) {
  const knownItems = list.filter(isKindKnown);
  list.splice(0, list.length, ...knownItems);
}

/** Number of the icon of a kind of item, or of the picture of a title: `Looks` in its record. */
export function iconNumberOf(kind: ItemKind): number {
  return isTitle(kind) ? titlePictureNumber(kind.Name) : (iconNumbers.get(kind.icon ?? kind.Name) ?? 0);
}

const kindNumbers = new Map([...itemKinds.keys()].map((name, index) => [name, index + 1]));
/** `nIdx` of a kind of item. */
export const kindNumberOf = (name: string): number => kindNumbers.get(name) ?? 0;

/** The item as the client keeps it. */
export function itemRecord(item: Item): ClientItemInput {
  const { icon: _icon, initialFields, ...kind } = kindOf(item);
  const { id, dura, origin } = item;
  // For the client, a title with 0 lasts for ever. The item itself always has at least 1.
  const duraMax = isTitle(kind) ? (kind.DuraMax ?? 0) : item.duraMax;
  return {
    s: {
      nIdx: kindNumberOf(item.name),
      DBName: kind.Name,
      Weight: 1,
      Color: COLOUR_WHITE,
      ...kind,
      Looks: iconNumberOf(kindOf(item)),
    },
    ...initialFields,
    MakeIndex: id,
    Dura: dura,
    DuraMax: duraMax,
    ...(origin && {
      ItemSrc: {
        MakeType: origin.how,
        MakeDate: msToServerDate(origin.at),
        MakeObject: origin.what ?? '',
        MakePlay: origin.whose ?? '',
        MakeMap: origin.where ?? '',
      },
    }),
  };
}

/** What someone wears, by slots, as the client keeps it. */
export const wornRecords = (worn: Readonly<Record<number, Item>>) =>
  Object.entries(worn).map(([slot, item]) => ({ slot: Number(slot), item: itemRecord(item) }));
