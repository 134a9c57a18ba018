import type { DrawItem, Tap } from './instructions';
import { type Content, type Pen, pictureOf, readNumber } from './pen';

/** Width of an item with a background picture. */
const GROUND = 42;
/** The largest side of a QR code. No screen shows a larger one. */
const MOST_SIDE = 2000;

/** ITEMSHOW:item:count:dx:dy:style:x:y, an item that can be looked at. */
export function LineText_ITEMSHOW(pen: Pen, { text, command }: Content) {
  const [, id, count = '', dx, dy, style = '', left, top] = text.split(':');
  if (dy === undefined) return;
  const found = pen.around.itemOf(Number(id));
  if (!found) return;
  const picture = { pack: 'items', frame: found.item.s.Looks };
  const taps: Tap[] = [{ kind: 'item', ...found }];
  if (command) taps.push({ kind: 'command', text: command.toUpperCase() });
  const inside = top === undefined ? { x: 0, y: 0 } : { x: readNumber(left), y: readNumber(top) };
  const grounds = new Map<string, DrawItem['ground']>([
    ['1', inside],
    ['3', 'middle'],
  ]);
  const ground = grounds.get(style);
  pen.draw({
    kind: 'item',
    picture,
    taps,
    count: Number(count) > 0 ? count : '',
    x: pen.x + readNumber(dx),
    y: pen.y + readNumber(dy),
    ...(ground && { ground }),
  });
  const width = pen.widthOf(picture);
  if (style === '3' || style === '4') pen.x += GROUND + readNumber(dx);
  else pen.x += style === '2' ? width + readNumber(dx) : width;
}

/** ITEMBOX:box:pack:frame:x:y:–:–:kinds:hint, a box for an item, at the position `x`, `y` on the page. */
export function LineText_ITEMBOX(pen: Pen, { text }: Content) {
  const [, box, pack, frame, x, y, , , accepts = '', hint = ''] = text.split(':');
  pen.draw({ kind: 'boxes' });
  if (pack === undefined || Number(pack) === -1) return;
  const number = readNumber(box);
  pen.draw({
    kind: 'box',
    box: number,
    picture: pictureOf(pen.around.packs, pack, frame),
    accepts,
    taps: [],
    x: readNumber(x),
    y: readNumber(y),
    ...(number !== -1 && { hint }),
  });
}

/** QRCode:–:side:dx:dy|link. */
export function QRCodeHandle(pen: Pen, text: string) {
  const [fields = '', link = ''] = text.split('|');
  const [, , side, dx, dy] = fields.split(':');
  const place = { x: pen.x + readNumber(dx), y: pen.y + readNumber(dy) };
  pen.draw({ kind: 'code', link, size: Math.min(MOST_SIDE, Math.abs(readNumber(side))) || 0, ...place, taps: [] });
}
