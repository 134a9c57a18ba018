import { duraOf } from './counts';
import { itemRecord, kindNamed, numberOf } from './item';

/** A thing of no one, as lists of goods, prizes and materials show it. */
export const sample = (name: string, count = 1) => {
  const kind = kindNamed(name);
  return itemRecord({ id: numberOf(name), name, dura: duraOf(kind, count), duraMax: kind.DuraMax ?? 1 });
};
