import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE, U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { type CardContext, showItemCard } from '../item-card';
import { getItemType, getItemTypeEx } from '../rules/slots';

/** The context for the card of an item of the bag. */
export function bagCardContext({ s }: TClientItem): CardContext {
  const slotOrWildcard = getItemType(s);
  // No wildcard for several slots: the card needs a single one.
  const slot = slotOrWildcard >= U_Type.JEWELRYGODBLESSANYPOS ? getItemTypeEx(s) : slotOrWildcard;
  return { source: OPEN_ITEMINFO_WIN_TYPE.BAG, targetSlot: slot };
}

/** Opens the card of the item in a cell of the bag; false when the cell is empty. */
export function showBagItemCard(index: number): boolean {
  const item = Config.g_BagItemsList[index];
  Config.g_nBagIdx = index;
  if (!item) return false;
  showItemCard(item, bagCardContext(item));
  return true;
}
