import { U_Type } from '../../src/defs/enums';
import type { Belongings } from '../items/belongings';
import { kindOf } from '../items/item';

/** The shape of a worn thing, or of the fashion that is seen over it. */
export const shapeIn = (worn: Belongings['worn'], slot: U_Type, fashion = slot): number => {
  const item = worn[fashion] ?? worn[slot];
  return item ? (kindOf(item).Shape ?? 0) : 0;
};

/** What everyone sees of the things that somebody wears. */
export const outfitOf = (worn: Belongings['worn'], showsFashion: boolean) => ({
  dress: shapeIn(worn, U_Type.DRESS, showsFashion ? U_Type.FASHIONDRESS : U_Type.DRESS),
  weapon: shapeIn(worn, U_Type.WEAPON, showsFashion ? U_Type.FASHIONWEAPON : U_Type.WEAPON),
  wShield: shapeIn(worn, U_Type.SHIELD),
});
