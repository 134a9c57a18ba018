import { U_Type } from '../../defs/enums';
import { prefab } from '../../engine/tree/prefab';
import { Doll } from './doll';
import { humEquipItem } from './hum-equip-item';

type Place = readonly [x: number, y: number];
type Box = readonly [x: number, y: number, width: number, height: number];

/** A slot on the figure: the origin for the offsets of its pictures, and the box in which it can be touched. */
const layer = (slot: U_Type, name: string, [x, y]: Place, [left, bottom, width, height]: Box) => ({
  name: `${slot}`,
  at: [x, y] as Place,
  anchor: [(x - left) / width, (y - bottom) / height] as Place,
  size: [width, height] as Place,
  children: [{ name, anchor: [0, 1] as Place, image: {} }] as const,
});

const HEAD: Box = [-32, 76, 64, 74];
const BODY: Box = [-42, -120, 84, 194];
const LEFT_HAND: Box = [-100, -110, 56, 200];
const RIGHT_HAND: Box = [46, -70, 54, 110];

const size: Place = [200, 324];
const body = { name: 'hum_img', size, image: { fixed: true }, bind: 'hum_img' } as const;

const figure = {
  name: 'figure',
  size,
  bind: 'figure',
  children: [
    body,
    layer(U_Type.DRESS, 'clothesSprite', [68.5, -70], BODY),
    layer(U_Type.WEAPON, 'weaponSprite', [18, -5], LEFT_HAND),
    layer(U_Type.SHIELD, 'shieldSprite', [0, 0], RIGHT_HAND),
    { name: 'hairSprite', size, image: { fixed: true }, bind: 'hairSprite' },
    layer(U_Type.HELMET, 'hatSprite', [62, -30], HEAD),
  ],
} as const;

const fashionLayers = {
  name: 'figure',
  size,
  bind: 'figure',
  children: [
    body,
    layer(U_Type.FASHIONDRESS, 'clothesSprite', [59, -72], BODY),
    layer(U_Type.FASHIONWEAPON, 'weaponSprite', [19, -5], LEFT_HAND),
    layer(U_Type.FASHIONHELMET, 'hatSprite', [68, -21], HEAD),
  ],
} as const;

const cell = (slot: U_Type, ground: string, at: Place) => ({
  name: `${slot}`,
  at,
  size: [56, 56] as Place,
  image: `HumWin/item_${ground}.png`,
  children: [{ name: `${slot}`, prefab: humEquipItem }] as const,
});

const LEFT = -158;
const RIGHT = 158;
const ROWS = [134, 74, 14, -46, -106] as const;
const BELOW = -196;

const cells = {
  name: 'cells',
  children: [
    cell(U_Type.NECKLACE, 'necklace', [LEFT, ROWS[0]]),
    cell(U_Type.ARMRINGL, 'bracelet', [LEFT, ROWS[1]]),
    cell(U_Type.RINGL, 'ring', [LEFT, ROWS[2]]),
    cell(U_Type.BELT, 'belt', [LEFT, ROWS[3]]),
    cell(U_Type.BUJUK, 'amulet', [LEFT, ROWS[4]]),
    cell(U_Type.RIGHTHAND, 'medal', [RIGHT, ROWS[0]]),
    cell(U_Type.ARMRINGR, 'bracelet', [RIGHT, ROWS[1]]),
    cell(U_Type.RINGR, 'ring', [RIGHT, ROWS[2]]),
    cell(U_Type.BOOTS, 'shoes', [RIGHT, ROWS[3]]),
    cell(U_Type.CHARM, 'stone', [RIGHT, ROWS[4]]),
    cell(U_Type.HAT, 'hat', [LEFT, BELOW]),
    cell(U_Type.DRUM, 'drum', [LEFT + 60, BELOW]),
    cell(U_Type.HORSE, 'horse', [LEFT + 120, BELOW]),
    cell(U_Type.HELMET, 'helmet', [LEFT + 180, BELOW]),
  ],
} as const;

const fashionCells = {
  name: 'cells',
  children: [
    cell(U_Type.FASHIONNECKLACE, 'necklace', [LEFT, ROWS[0]]),
    cell(U_Type.FASHIONARMRINGL, 'bracelet', [LEFT, ROWS[1]]),
    cell(U_Type.FASHIONRINGL, 'ring', [LEFT, ROWS[2]]),
    cell(U_Type.FASHIONBELT, 'belt', [LEFT, ROWS[3]]),
    cell(U_Type.FASHIONRIGHTHAND, 'medal', [RIGHT, ROWS[0]]),
    cell(U_Type.FASHIONARMRINGR, 'bracelet', [RIGHT, ROWS[1]]),
    cell(U_Type.FASHIONRINGR, 'ring', [RIGHT, ROWS[2]]),
    cell(U_Type.FASHIONBOOTS, 'shoes', [RIGHT, ROWS[3]]),
    cell(U_Type.FASHIONCHARM, 'stone', [RIGHT, ROWS[4]]),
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
