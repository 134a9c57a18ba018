import { itemIcons } from '../../data/item-icons';
import { type Context, draw } from '../kit/paint';
import type { SheetFrame } from '../kit/sheet';
import { type Material, materials, type SymbolDrawing, symbols } from '../kit/symbols.data';
import { daylight } from '../sculpt/light';
import { type Look, look } from '../sculpt/look';
import { type Piece, trace } from '../sculpt/trace';
import type { Sex } from '../world/hero/body';
import { paintFace } from '../world/hero/face';
import * as wardrobe from '../world/hero/wardrobe';
import { itemIcon } from './icons';
import { itemLooks } from './items.data';
import { painted, type Recipe } from './recipes';

/** The paper doll of the character window, and the pictures of what it wears: all are of one size and fit one another. */

const size = [160, 260] as const;
const foot = [80, 252] as const;
const camera = { scale: 1.3, tilt: 0.04, lighting: daylight };

const put = (g: Context, pieces: readonly Piece[], face?: Sex) => {
  const made = trace(pieces, camera);
  g.drawImage(made.canvas, foot[0] - made.foot[0], foot[1] - made.foot[1]);
  if (face === undefined) return;
  g.translate(...foot);
  paintFace(g, face, camera);
};

/** A man (sex 0) or woman in linen, or in the festive dress that fashion shows. */
export const doll = (sex: Sex, dress: 'plain' | 'fashion'): Recipe =>
  painted(...size, (g) => put(g, wardrobe.doll(sex, dress === 'fashion'), sex));

/** Hair for the doll: number = 440 + 2 × style + sex. */
export const dollHair = (number: number): SheetFrame['canvas'] =>
  draw(...size, (g) => put(g, wardrobe.hairOf(Math.floor((number - 440) / 2), number % 2 ? 1 : 0)));

/** Where the client puts a layer's picture besides its own offset, seen from the doll's middle, y up. */
const places = { dress: [-73, 18], weapon: [-20, -52], shield: [-25, 24], head: [-69, -18] } as const;

/** Cloth and metal are duller than the icons that stand for them. */
const colour = (material: Material, shine = 0): Look => {
  const { base, ...rest } = look(materials[material][1], shine);
  return { ...rest, base: [base[0] * 0.74, base[1] * 0.74, base[2] * 0.74] };
};
const metals = new Set<Material>(['steel', 'iron', 'gold', 'copper', 'ice', 'jade', 'fire']);

/** The picture of a worn thing, by its `Looks`: made for the doll when it covers a part of it, else its icon. */
export const wornPicture = (looks: number): Omit<SheetFrame, 'name'> | undefined => {
  const name = itemIcons[looks];
  if (!name) return undefined;
  const { symbol, ...own } = itemLooks[name];
  const usual: SymbolDrawing = symbols[symbol];
  const colours = { main: 'steel', second: 'leather', trim: 'gold', ...usual, ...own } as const;
  const [main, second] = [colour(colours.main, metals.has(colours.main) ? 0.7 : 0), colour(colours.second)];
  const layer = (place: keyof typeof places, pieces: readonly Piece[]) => {
    const [x, y] = places[place];
    // The client adds the offset of the picture's upper left corner to that place.
    return { canvas: draw(...size, (g) => put(g, pieces)), origin: [size[0] / 2 + x, size[1] / 2 - y] as const };
  };
  if (symbol === 'robe' || symbol === 'armour') {
    const cut = symbol === 'armour' ? 'armour' : /衣|裙/.test(name) ? 'tunic' : 'robe';
    const sex = own.sex ?? 0;
    return layer('dress', wardrobe.garment({ cut, main, second, trim: colour(colours.trim, 0.3) }, sex));
  }
  const weapon = wardrobe.weapons[symbol];
  if (weapon) return layer('weapon', weapon(main, second));
  const headgear = wardrobe.headgear[symbol];
  if (headgear) return layer('head', headgear(main, second));
  if (symbol === 'shield') return layer('shield', wardrobe.shield(main));
  return { canvas: itemIcon(itemLooks[name]) };
};
