import { U_Type } from '../../defs/enums';
import type { TClientItem } from '../../defs/records/item';
import { getItemType } from '../../items/rules/slots';

/** Index of the weapon in the list below. */
export const WEAPON_PART = 0;

/** The kinds of items that a general can wear: name of the cell, label, and the slots of such items. */
export const equipParts = [
  { cell: 'btn_weapon', name: '武器', slots: [U_Type.WEAPON] },
  { cell: 'btn_necklace', name: '项链', slots: [U_Type.NECKLACE] },
  { cell: 'btn_bracelet', name: '手镯', slots: [U_Type.ARMRINGL, U_Type.ARMRINGR] },
  { cell: 'btn_helmet', name: '头盔', slots: [U_Type.HELMET] },
  { cell: 'btn_clothes', name: '衣服', slots: [U_Type.DRESS] },
  { cell: 'btn_shoes', name: '鞋子', slots: [U_Type.BOOTS] },
] as const;

/** The kind of equipment that an item is, as an index of `equipParts`. -1 if generals can't wear it. */
export function partIndexOf({ s }: TClientItem): number {
  const slot = getItemType(s);
  return equipParts.findIndex(({ slots }) => (slots as readonly number[]).includes(slot));
}
