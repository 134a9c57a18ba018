import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE, U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { type CardContext, showItemCard } from '../item-card';
import { getItemType, getItemTypeEx } from '../rules/slots';

export function bagContext({ s }: TClientItem): CardContext {
  const slot = getItemType(s);
  // A mark for several slots can't be used here: the item needs a single one.
  const place = slot >= U_Type.JEWELRYGODBLESSANYPOS ? getItemTypeEx(s) : slot;
  return { from: OPEN_ITEMINFO_WIN_TYPE.BAG, slot: place };
}

/** Opens the item window for what lies at a place of the bag; false when nothing does. */
export function showBagItem(index: number): boolean {
  const item = Config.g_BagItemsList[index];
  Config.g_nBagIdx = index;
  if (!item) return false;
  showItemCard(item, bagContext(item));
  return true;
}
