import type { ClientItemInput } from '../../src/defs/records/item';
import { itemIcons } from '../data/item-icons';
import { type ItemKind, itemKinds } from './items.data';

/** One item, with the kind that says what it does. */
export interface Item {
  id: number;
  kind: ItemKind;
  dura: number;
}

const kinds = new Map(itemKinds.map((kind) => [kind.name, kind]));
const looks = new Map<string, number>(itemIcons.map((name, i) => [name, i]));
const FULL = 10_000;

export function newItem(id: number, name: string): Item {
  const kind = kinds.get(name);
  if (!kind) throw new Error(`there is no item called ${name}`);
  return { id, kind, dura: FULL };
}

export const looksOf = ({ name }: ItemKind): number => looks.get(name) ?? 0;

/** The item as the client keeps it. */
export function itemRecord({ id, kind, dura }: Item): ClientItemInput {
  const { name, mode, shape = 0, weight = 1, price = 0, level = 0, ...values } = kind;
  const s = { ...values, Name: name, DBName: name, StdMode: mode, Shape: shape, Weight: weight, Price: price };
  return {
    s: { ...s, Looks: looksOf(kind), NeedLevel: level, DuraMax: FULL, Color: 255 },
    MakeIndex: id,
    Dura: dura,
    DuraMax: FULL,
  };
}
