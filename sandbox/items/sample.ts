import { duraForCount } from './counts';
import { itemRecord, kindByName, kindNumberOf } from './item';

/**
 * The record of an item that belongs to nobody, for lists of goods, prizes and materials. The client reads the number of
 * pieces from the durability.
 */
export const sampleRecord = (name: string, count = 1) => {
  const kind = kindByName(name);
  return itemRecord({ id: kindNumberOf(name), name, dura: duraForCount(kind, count), duraMax: kind.DuraMax ?? 1 });
};
