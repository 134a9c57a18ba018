import { type ItemIcon, itemIcons } from '../../data/item-icons';
import { type Context, draw } from '../kit/paint';
import type { SheetFrame } from '../kit/sheet';
import { type Material, materials, type SymbolDrawing, symbols } from '../kit/symbols.data';
import { daylight } from '../sculpt/light';
import { type Look, look, shaded } from '../sculpt/look';
import { type Piece, trace } from '../sculpt/trace';
import * as gear from '../world/hero/gear';
import type { Sex } from '../world/hero/hero';
import * as wardrobe from '../world/hero/wardrobe';
import { outfits } from '../world/outfits.data';
import { itemIcon } from './icons';
import { itemLooks } from './items.data';
import { painted, type Recipe } from './recipes';

/**
 * The paper doll of the character window, and the pictures of what it wears: all are of one size and fit one another.
 */

export const dollSize = [200, 324] as const;
/** Where the doll stands in its picture. */
const foot = [100, 312] as const;
const camera = { scale: 1.5, tilt: 0.04, lighting: daylight };

const drawPieces = (g: Context, pieces: readonly Piece[]) => {
  const traced = trace(pieces, camera);
  g.drawImage(traced.canvas, foot[0] - traced.foot[0], foot[1] - traced.foot[1]);
};

/** The doll without equipment: a man (sex 0) or woman in linen, or in festive dress for the fashion tab. */
export const doll = (sex: Sex, dress: 'plain' | 'festive'): Recipe =>
  painted(...dollSize, (g) => {
    if (dress === 'plain') drawPieces(g, wardrobe.body(sex));
    else drawPieces(g, wardrobe.festive(sex ? outfits.碧波道袍 : outfits.紫霞袍, sex));
  });

/** Hair for the doll: number = 440 + 2 × style + sex. */
export const dollHair = (number: number): SheetFrame['canvas'] => {
  const style = Math.floor((number - 440) / 2);
  const sex = number % 2 ? 1 : 0;
  return draw(...dollSize, (g) => drawPieces(g, wardrobe.hairOf(style, sex)));
};

/**
 * Where the client puts the picture of each layer before it adds the picture's own offset, in pixels from the doll's
 * middle, y up. Each sum is the place of the slot on the doll plus the place of the picture in the slot.
 */
const places = {
  dress: [68.5 - 73, -70 + 18],
  weapon: [18 - 20, -5 - 52],
  shield: [-25, 24],
  head: [62 - 69, -30 - 18],
  fashionDress: [59 - 64, -72 + 18],
  fashionHead: [68 - 74.5, -21 - 28],
} as const;

type Clothes = readonly [dress: keyof typeof outfits, sex: Sex];
const clothes: Partial<Record<ItemIcon, Clothes>> = {
  布衣: ['布衣', 0],
  素布裙: ['布衣', 1],
  学徒法衣: ['学徒法衣', 0],
  学徒法裙: ['学徒法衣', 1],
  青布道衣: ['青布道衣', 0],
  青布道裙: ['青布道衣', 1],
  皮甲: ['皮甲', 0],
  轻皮甲: ['皮甲', 1],
  重锁铠: ['重锁铠', 0],
  银鳞战裙: ['重锁铠', 1],
  星纹法袍: ['星纹法袍', 0],
  星纹法裙: ['星纹法袍', 1],
  清风道袍: ['清风道袍', 0],
  清风道裙: ['清风道袍', 1],
};
/** Fashion clothes. The client hides the doll's body under them, so their pictures show the whole person. */
const fashionClothes: Partial<Record<ItemIcon, Clothes>> = {
  紫霞时装: ['紫霞袍', 0],
  碧波时装: ['碧波道袍', 1],
};

const metals = new Set<Material>(['steel', 'iron', 'gold', 'copper', 'ice', 'jade', 'fire']);

/** On the doll, cloth and metal are darker than in the icons of the items. */
const lookOnDoll = (material: Material): Look => {
  const [, color] = materials[material];
  return shaded(look(color, metals.has(material) ? 0.7 : 0), 0.74);
};

const layerPicture = (layer: keyof typeof places, pieces: readonly Piece[]) => {
  const [x, y] = places[layer];
  return {
    canvas: draw(...dollSize, (g) => drawPieces(g, pieces)),
    // The client adds the offset of the picture's upper left corner to (x, y).
    origin: [dollSize[0] / 2 + x, dollSize[1] / 2 - y] as const,
  };
};

/** The picture of a worn item, by its `Looks`: drawn to fit the doll if the doll shows such items, else the icon. */
export const wornPicture = (looks: number): Omit<SheetFrame, 'name'> | undefined => {
  const name = itemIcons[looks];
  if (!name) return undefined;
  if (clothes[name]) {
    const [dress, sex] = clothes[name];
    return layerPicture('dress', wardrobe.garment(outfits[dress], sex));
  }
  if (fashionClothes[name]) {
    const [dress, sex] = fashionClothes[name];
    return layerPicture('fashionDress', wardrobe.festive(outfits[dress], sex));
  }
  const itemLook = itemLooks[name];
  const { symbol } = itemLook;
  const drawing: SymbolDrawing = symbols[symbol];
  const main = lookOnDoll(itemLook.main ?? drawing.main ?? 'steel');
  const second = lookOnDoll(itemLook.second ?? drawing.second ?? 'leather');
  const weapon = gear.weapons[symbol];
  if (weapon) return layerPicture('weapon', weapon(main, second));
  const headgear = gear.headgear[symbol];
  if (headgear) return layerPicture(name === '花翎冠' ? 'fashionHead' : 'head', headgear(main, second));
  if (symbol === 'shield') return layerPicture('shield', gear.shield(main));
  return { canvas: itemIcon(itemLook) };
};
