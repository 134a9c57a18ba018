import { duraOf } from './counts';
import { itemRecord, kindNamed, numberOf } from './item';

/** The record of an item that belongs to nobody, for lists of goods, prizes and materials. */
export const sample = (name: string, count = 1) => {
  const kind = kindNamed(name);
  return itemRecord({ id: numberOf(name), name, dura: duraOf(kind, count), duraMax: kind.DuraMax ?? 1 });
};
