import { rgbCode } from '../../defs/palette';
import { storage } from '../../engine/device/storage';
import { parseJson } from '../../engine/json';
import { Label } from '../../engine/text/label';
import { Node } from '../../engine/tree/node';
import type { Cell } from '../../world/map/directions';
import { Mapdata } from '../../world/map/map-data';
import { getMapLayerScript } from '../../world/map/map-layer';

/** Size of a cell on a picture of the whole map, in pixels, or `null` until both sizes are known. */
export function mapCellSize({ width, height }: Node) {
  const { mapMaxX = 0, mapMaxY = 0 } = getMapLayerScript() ?? {};
  return width && height && mapMaxX && mapMaxY ? { x: width / mapMaxX, y: height / mapMaxY } : null;
}

/** The position of a cell on the picture, from its upper left corner. */
export const positionOnPicture = (pixelsPerCell: Cell, { x, y }: Cell) => ({
  x: x * pixelsPerCell.x,
  y: -y * pixelsPerCell.y,
});

const PLACE_NAME_NODE = 'descName';

export const findPlaceNames = (picture: Node) => picture.children.filter(({ name }) => name === PLACE_NAME_NODE);

/** Whether two names of the same font size overlap. Their lines may touch, their letters not. */
const doNamesOverlap = (a: Node, b: Node, letterSize: number) =>
  Math.abs(a.x - b.x) < ((a.width + b.width) / 2) * a.scale && Math.abs(a.y - b.y) < letterSize * a.scale;

/** The last field of a stored place name: the size of the pictures on which it is written. */
export const PICTURE_SIZE = { large: '0', small: '1' } as const;

interface LabelLook {
  /** A value of `PICTURE_SIZE`. */
  readonly sizeFlag: '0' | '1';
  readonly size: number;
  readonly outline: number;
  readonly scale?: number;
}

/** Number of fields of a stored place name. */
const FIELD_COUNT = 6;

/**
 * Writes the names of places on the picture of the current map, in place of those that were there. Large and small
 * pictures have different names (`sizeFlag`). A name that would cover an earlier one is left out.
 */
export function drawPlaceNames(picture: Node, { sizeFlag, size, outline, scale = 1 }: LabelLook) {
  for (const name of findPlaceNames(picture)) name.destroy();
  const pixelsPerCell = mapCellSize(picture);
  const storedRows = parseJson(storage.get('g_mapdesc'));
  if (!pixelsPerCell || !Array.isArray(storedRows)) return;
  const drawnNames: Node[] = [];
  for (const row of storedRows) {
    if (!Array.isArray(row) || row.length < FIELD_COUNT) continue;
    const [mapName, x, y, text, colour, rowFlag] = row.map(String) as [string, string, string, string, string, string];
    if (mapName !== Mapdata.cur_name || rowFlag.trim() !== sizeFlag) continue;
    const node = new Node(PLACE_NAME_NODE);
    const position = positionOnPicture(pixelsPerCell, { x: Number(x), y: Number(y) });
    node.setPosition(position.x, position.y);
    node.scale = scale;
    node.addComponent(Label).setup({
      text,
      size,
      bold: true,
      color: `#${rgbCode.Get3RGB(colour.slice(1))}`,
      outline: { color: '#000000', width: outline },
    });
    if (drawnNames.some((other) => doNamesOverlap(node, other, size))) node.destroy();
    else drawnNames.push(picture.addChild(node));
  }
}
