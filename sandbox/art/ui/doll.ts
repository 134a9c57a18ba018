import { type ItemIcon, itemIcons } from '../../data/item-icons';
import { type Context, renderCanvas } from '../kit/paint';
import type { SheetFrame } from '../kit/sheet';
import { type MaterialName, materialColors, type SymbolDrawing, symbols } from '../kit/symbols.data';
import { daylight } from '../sculpt/light';
import { createMaterial, type Material, scaleBrightness } from '../sculpt/material';
import { type ModelPart, renderModel } from '../sculpt/render';
import * as gear from '../world/hero/gear';
import { FEMALE, type Sex } from '../world/hero/hero';
import * as wardrobe from '../world/hero/wardrobe';
import { outfits } from '../world/outfits.data';
import { renderItemIcon } from './icons';
import { itemIconStyles } from './items.data';
import { createRecipe, type Recipe } from './recipes';

/**
 * The paper doll of the character window, and the pictures of what it wears: all are of one size and fit one another.
 */

export const dollSize = [200, 324] as const;
/** Where the doll stands in its picture. */
const dollFoot = [100, 312] as const;
const camera = { pixelsPerUnit: 1.5, tilt: 0.04, lighting: daylight };

const drawOnDoll = (g: Context, parts: readonly ModelPart[]) => {
  const { canvas, foot } = renderModel(parts, camera);
  g.drawImage(canvas, dollFoot[0] - foot[0], dollFoot[1] - foot[1]);
};

/** The doll without equipment: a man (sex 0) or woman in linen, or in festive dress for the fashion tab. */
export const paperDoll = (sex: Sex, dress: 'plain' | 'festive'): Recipe =>
  createRecipe(...dollSize, (g) => {
    if (dress === 'plain') drawOnDoll(g, wardrobe.createDollBody(sex));
    else drawOnDoll(g, wardrobe.createDressedPerson(sex === FEMALE ? outfits.碧波道袍 : outfits.紫霞袍, sex));
  });

export const FIRST_HAIR_IMAGE = 440;
/** Four styles for each sex. */
export const HAIR_IMAGE_COUNT = 8;

/** Hair for the doll: image number = `FIRST_HAIR_IMAGE` + 2 × style + sex. */
export const renderDollHair = (imageNumber: number): SheetFrame['canvas'] => {
  const style = Math.floor((imageNumber - FIRST_HAIR_IMAGE) / 2);
  const sex = imageNumber % 2 ? 1 : 0;
  return renderCanvas(...dollSize, (g) => drawOnDoll(g, wardrobe.createHair(style, sex)));
};

/**
 * Where the client puts the picture of each layer before it adds the picture's own offset, in pixels from the doll's
 * middle, y up. Each sum is the place of the slot on the doll plus the place of the picture in the slot.
 */
const layerPositions = {
  dress: [68.5 - 73, -70 + 18],
  weapon: [18 - 20, -5 - 52],
  shield: [-25, 24],
  head: [62 - 69, -30 - 18],
  fashionDress: [59 - 64, -72 + 18],
  fashionHead: [68 - 74.5, -21 - 28],
} as const;

type WornOutfit = readonly [outfit: keyof typeof outfits, sex: Sex];
const outfitsByItem: Partial<Record<ItemIcon, WornOutfit>> = {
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
const fashionOutfitsByItem: Partial<Record<ItemIcon, WornOutfit>> = {
  紫霞时装: ['紫霞袍', 0],
  碧波时装: ['碧波道袍', 1],
};

/** Headgear of the fashion tab. */
const FASHION_HEADGEAR: ItemIcon = '花翎冠';

const metallicMaterials = new Set<MaterialName>(['steel', 'iron', 'gold', 'copper', 'ice', 'jade', 'fire']);

/** On the doll, cloth and metal are darker than in the icons of the items. */
const createDollMaterial = (name: MaterialName): Material => {
  const [, baseColor] = materialColors[name];
  const shininess = metallicMaterials.has(name) ? 0.7 : 0;
  return scaleBrightness(createMaterial(baseColor, shininess), 0.74);
};

const renderDollLayer = (layer: keyof typeof layerPositions, parts: readonly ModelPart[]) => {
  const [x, y] = layerPositions[layer];
  return {
    canvas: renderCanvas(...dollSize, (g) => drawOnDoll(g, parts)),
    // The client adds the offset of the picture's upper left corner to (x, y).
    origin: [dollSize[0] / 2 + x, dollSize[1] / 2 - y] as const,
  };
};

/** Draws a worn item, by its `Looks`: shaped to fit the doll if the doll shows such items, else as its icon. */
export const renderWornItem = (looks: number): Omit<SheetFrame, 'name'> | undefined => {
  const name = itemIcons[looks];
  if (!name) return undefined;
  if (outfitsByItem[name]) {
    const [outfit, sex] = outfitsByItem[name];
    return renderDollLayer('dress', wardrobe.createGarment(outfits[outfit], sex));
  }
  if (fashionOutfitsByItem[name]) {
    const [outfit, sex] = fashionOutfitsByItem[name];
    return renderDollLayer('fashionDress', wardrobe.createDressedPerson(outfits[outfit], sex));
  }
  const iconStyle = itemIconStyles[name];
  const { symbol } = iconStyle;
  const drawing: SymbolDrawing = symbols[symbol];
  const main = createDollMaterial(iconStyle.main ?? drawing.main ?? 'steel');
  const second = createDollMaterial(iconStyle.second ?? drawing.second ?? 'leather');
  const createWeapon = gear.weaponFactories[symbol];
  if (createWeapon) return renderDollLayer('weapon', createWeapon(main, second));
  const createHeadgear = gear.headgearFactories[symbol];
  if (createHeadgear)
    return renderDollLayer(name === FASHION_HEADGEAR ? 'fashionHead' : 'head', createHeadgear(main, second));
  if (symbol === 'shield') return renderDollLayer('shield', gear.createShield(main));
  return { canvas: renderItemIcon(iconStyle) };
};
