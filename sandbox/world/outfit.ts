import { U_Type } from '../../src/defs/enums';
import type { Inventory } from '../items/inventory';
import { kindOf } from '../items/item';

/** What the item in a slot looks like when it is worn (`Shape`), or the fashion over it. */
export const wornShape = (worn: Inventory['worn'], slot: U_Type, fashionSlot = slot): number => {
  const item = worn[fashionSlot] ?? worn[slot];
  return item ? (kindOf(item).Shape ?? 0) : 0;
};

/** Shapes of the worn items that other players can see. */
export const visibleOutfit = (worn: Inventory['worn'], showsFashion: boolean) => ({
  dress: wornShape(worn, U_Type.DRESS, showsFashion ? U_Type.FASHIONDRESS : U_Type.DRESS),
  weapon: wornShape(worn, U_Type.WEAPON, showsFashion ? U_Type.FASHIONWEAPON : U_Type.WEAPON),
  wShield: wornShape(worn, U_Type.SHIELD),
});
