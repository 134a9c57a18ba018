import { Config } from '../../defs/config';
import { OPEN_ITEMINFO_WIN_TYPE, U_Type } from '../../defs/enums';
import { EventMgr } from '../../engine/event-bus';
import { getItemType, getItemTypeEx } from '../rules/slots';

/** Opens the item window for what lies at a place of the bag; false when nothing does. */
export function showBagItem(index: number): boolean {
  const item = Config.g_BagItemsList[index];
  Config.g_nBagIdx = index;
  if (!item) return false;
  const slot = getItemType(item.s);
  Config.g_OpenIdx = OPEN_ITEMINFO_WIN_TYPE.BAG;
  // A mark for several slots is no place to compare with.
  Config.g_SelectIndex = slot >= U_Type.JEWELRYRandom ? getItemTypeEx(item.s) : slot;
  Config.g_MoveItems = { Items: item, Index: -1 };
  EventMgr.raiseEvent('OPEN_NEW_ITEM_INFO', [item]);
  return true;
}
