import { U_Type } from '../../defs/enums';
import { prefab } from '../../engine/tree/prefab';
import { Doll } from './doll';
import { humEquipItem } from './hum-equip-item';

type Pair = readonly [x: number, y: number];
type Box = readonly [x: number, y: number, width: number, height: number];

/** A slot on the figure: the origin for the offsets of its pictures, and the box in which it can be touched. */
const layerLayout = (slot: U_Type, name: string, [x, y]: Pair, [left, bottom, width, height]: Box) => ({
  name: `${slot}`,
  at: [x, y] as Pair,
  anchor: [(x - left) / width, (y - bottom) / height] as Pair,
  size: [width, height] as Pair,
  children: [{ name, anchor: [0, 1] as Pair, image: {} }] as const,
});

const HEAD_BOX: Box = [-32, 76, 64, 74];
const BODY_BOX: Box = [-42, -120, 84, 194];
const LEFT_HAND_BOX: Box = [-100, -110, 56, 200];
const RIGHT_HAND_BOX: Box = [46, -70, 54, 110];

const figureSize: Pair = [200, 324];
const body = { name: 'hum_img', size: figureSize, image: { fixedSize: true }, bind: 'hum_img' } as const;

const figure = {
  name: 'figure',
  size: figureSize,
  bind: 'figure',
  children: [
    body,
    layerLayout(U_Type.DRESS, 'clothesSprite', [68.5, -70], BODY_BOX),
    layerLayout(U_Type.WEAPON, 'weaponSprite', [18, -5], LEFT_HAND_BOX),
    layerLayout(U_Type.SHIELD, 'shieldSprite', [0, 0], RIGHT_HAND_BOX),
    { name: 'hairSprite', size: figureSize, image: { fixedSize: true }, bind: 'hairSprite' },
    layerLayout(U_Type.HELMET, 'hatSprite', [62, -30], HEAD_BOX),
  ],
} as const;

const fashionLayers = {
  name: 'figure',
  size: figureSize,
  bind: 'figure',
  children: [
    body,
    layerLayout(U_Type.FASHIONDRESS, 'clothesSprite', [59, -72], BODY_BOX),
    layerLayout(U_Type.FASHIONWEAPON, 'weaponSprite', [19, -5], LEFT_HAND_BOX),
    layerLayout(U_Type.FASHIONHELMET, 'hatSprite', [68, -21], HEAD_BOX),
  ],
} as const;

/** The cell of a slot beside the figure, with the picture that it shows while it is empty. */
const cellLayout = (slot: U_Type, emptyPicture: string, at: Pair) => ({
  name: `${slot}`,
  at,
  size: [56, 56] as Pair,
  image: `HumWin/item_${emptyPicture}.png`,
  children: [{ name: `${slot}`, prefab: humEquipItem }] as const,
});

const LEFT_X = -158;
const RIGHT_X = 158;
const ROWS_Y = [134, 74, 14, -46, -106] as const;
const BOTTOM_Y = -196;

const cells = {
  name: 'cells',
  children: [
    cellLayout(U_Type.NECKLACE, 'necklace', [LEFT_X, ROWS_Y[0]]),
    cellLayout(U_Type.ARMRINGL, 'bracelet', [LEFT_X, ROWS_Y[1]]),
    cellLayout(U_Type.RINGL, 'ring', [LEFT_X, ROWS_Y[2]]),
    cellLayout(U_Type.BELT, 'belt', [LEFT_X, ROWS_Y[3]]),
    cellLayout(U_Type.BUJUK, 'amulet', [LEFT_X, ROWS_Y[4]]),
    cellLayout(U_Type.RIGHTHAND, 'medal', [RIGHT_X, ROWS_Y[0]]),
    cellLayout(U_Type.ARMRINGR, 'bracelet', [RIGHT_X, ROWS_Y[1]]),
    cellLayout(U_Type.RINGR, 'ring', [RIGHT_X, ROWS_Y[2]]),
    cellLayout(U_Type.BOOTS, 'shoes', [RIGHT_X, ROWS_Y[3]]),
    cellLayout(U_Type.CHARM, 'stone', [RIGHT_X, ROWS_Y[4]]),
    cellLayout(U_Type.HAT, 'hat', [LEFT_X, BOTTOM_Y]),
    cellLayout(U_Type.DRUM, 'drum', [LEFT_X + 60, BOTTOM_Y]),
    cellLayout(U_Type.HORSE, 'horse', [LEFT_X + 120, BOTTOM_Y]),
    cellLayout(U_Type.HELMET, 'helmet', [LEFT_X + 180, BOTTOM_Y]),
  ],
} as const;

const fashionCells = {
  name: 'cells',
  children: [
    cellLayout(U_Type.FASHIONNECKLACE, 'necklace', [LEFT_X, ROWS_Y[0]]),
    cellLayout(U_Type.FASHIONARMRINGL, 'bracelet', [LEFT_X, ROWS_Y[1]]),
    cellLayout(U_Type.FASHIONRINGL, 'ring', [LEFT_X, ROWS_Y[2]]),
    cellLayout(U_Type.FASHIONBELT, 'belt', [LEFT_X, ROWS_Y[3]]),
    cellLayout(U_Type.FASHIONRIGHTHAND, 'medal', [RIGHT_X, ROWS_Y[0]]),
    cellLayout(U_Type.FASHIONARMRINGR, 'bracelet', [RIGHT_X, ROWS_Y[1]]),
    cellLayout(U_Type.FASHIONRINGR, 'ring', [RIGHT_X, ROWS_Y[2]]),
    cellLayout(U_Type.FASHIONBOOTS, 'shoes', [RIGHT_X, ROWS_Y[3]]),
    cellLayout(U_Type.FASHIONCHARM, 'stone', [RIGHT_X, ROWS_Y[4]]),
  ],
} as const;

/** A doll with its cells is 372 wide and 386 high. Its upper edge is 162 above the middle of the figure. */
export const equipDoll = prefab('prefab/HumWin/EquipDoll', { name: 'EquipDoll', children: [figure, cells] }, Doll);
export const fashionDoll = prefab(
  'prefab/HumWin/FashionDoll',
  { name: 'FashionDoll', children: [fashionLayers, fashionCells] },
  Doll,
);
/** The figures without cells. */
export const equipFigure = prefab('prefab/HumWin/EquipFigure', { name: 'EquipFigure', children: [figure] }, Doll);
export const fashionFigure = prefab(
  'prefab/HumWin/FashionFigure',
  { name: 'FashionFigure', children: [fashionLayers] },
  Doll,
);
