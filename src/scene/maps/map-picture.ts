import { rgbCode } from '../../defs/palette';
import { storage } from '../../engine/device/storage';
import { parseJson } from '../../engine/json';
import { Label } from '../../engine/text/label';
import { Node } from '../../engine/tree/node';
import type { Cell } from '../../world/map/directions';
import { Mapdata } from '../../world/map/map-data';
import { getMapLayerScript } from '../../world/map/map-layer';

/** Size of a cell on a picture of the whole map; `null` until both are known. */
export function cellSize({ width, height }: Node) {
  const { mapMaxX = 0, mapMaxY = 0 } = getMapLayerScript() ?? {};
  return width && height && mapMaxX && mapMaxY ? { x: width / mapMaxX, y: height / mapMaxY } : null;
}

/** Where a cell lies on the picture, from its upper left corner. */
export const placeOn = (size: Cell, { x, y }: Cell) => ({ x: x * size.x, y: -y * size.y });

const LABEL = 'descName';

export const placeNamesOn = (picture: Node) => picture.children.filter(({ name }) => name === LABEL);

/** Whether two names, of the same size, lie over each other. Their lines may touch, their letters not. */
const overlap = (a: Node, b: Node, letter: number) =>
  Math.abs(a.x - b.x) < ((a.width + b.width) / 2) * a.scale && Math.abs(a.y - b.y) < letter * a.scale;

interface LabelLook {
  /** "1" for names on small pictures, "0" on large ones. */
  readonly flag: '0' | '1';
  readonly size: number;
  readonly outline: number;
  readonly scale?: number;
}

/**
 * Names of places on the picture of the current map, in place of those that were there.
 * One that would cover an earlier one is left out.
 */
export function drawPlaceNames(picture: Node, { flag, size, outline, scale = 1 }: LabelLook) {
  for (const name of placeNamesOn(picture)) name.destroy();
  const cell = cellSize(picture);
  const stored = parseJson(storage.get('g_mapdesc'));
  if (!cell || !Array.isArray(stored)) return;
  const drawn: Node[] = [];
  for (const entry of stored) {
    if (!Array.isArray(entry) || entry.length <= 5) continue;
    const [map, x, y, text, colour, kind] = entry.map(String) as [string, string, string, string, string, string];
    if (map !== Mapdata.cur_name || kind.trim() !== flag) continue;
    const node = new Node(LABEL);
    const place = placeOn(cell, { x: Number(x), y: Number(y) });
    node.setPosition(place.x, place.y);
    node.scale = scale;
    node.add(Label).setup({
      text,
      size,
      bold: true,
      color: `#${rgbCode.Get3RGB(colour.slice(1))}`,
      outline: { color: '#000000', width: outline },
    });
    if (drawn.some((other) => overlap(node, other, size))) node.destroy();
    else drawn.push(picture.addChild(node));
  }
}
