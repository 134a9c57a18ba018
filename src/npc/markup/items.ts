import type { DrawItem, TapAction } from './instructions';
import { type Content, findPicture, type Pen, parseNumber } from './pen';

/** Width of an item with a background picture. */
const BACKGROUND_WIDTH = 42;
/** How an item is shown: on a background, at a position or in its middle; or alone, with more room. */
const STYLE = { PLACED: '1', MOVED: '2', IN_MIDDLE: '3', WIDE: '4' };
/** Pack of an item box without a picture. */
const NO_PICTURE = -1;
/** Number of an item box that the player can't use. Without a hint, a touch of it does nothing. */
const SHOWN_ONLY = -1;
/** The largest side of a QR code. No screen shows a larger one. */
const MAX_SIDE_PIXELS = 2000;

/**
 * Draws the element "ITEMSHOW:item:count:dx:dy:style:x:y" of an NPC's page: an item that can be looked at. The style
 * decides whether it lies on a background picture, at `x`, `y` or in its middle, and how far the next element moves.
 */
export function LineText_ITEMSHOW(pen: Pen, { text, command }: Content) {
  const [, id, count = '', dx, dy, style = '', left, top] = text.split(':');
  if (dy === undefined) return;
  const foundItem = pen.context.findItem(Number(id));
  if (!foundItem) return;
  const picture = { pack: 'items', frame: foundItem.item.s.Looks };
  const taps: TapAction[] = [{ kind: 'item', ...foundItem }];
  if (command) taps.push({ kind: 'command', text: command.toUpperCase() });
  const positionInside = top === undefined ? { x: 0, y: 0 } : { x: parseNumber(left), y: parseNumber(top) };
  const backgrounds = new Map<string, DrawItem['ground']>([
    [STYLE.PLACED, positionInside],
    [STYLE.IN_MIDDLE, 'middle'],
  ]);
  const ground = backgrounds.get(style);
  pen.draw({
    kind: 'item',
    picture,
    taps,
    count: Number(count) > 0 ? count : '',
    x: pen.x + parseNumber(dx),
    y: pen.y + parseNumber(dy),
    ...(ground && { ground }),
  });
  const width = pen.pictureWidth(picture);
  if (style === STYLE.IN_MIDDLE || style === STYLE.WIDE) pen.x += BACKGROUND_WIDTH + parseNumber(dx);
  else pen.x += style === STYLE.MOVED ? width + parseNumber(dx) : width;
}

/**
 * Draws the element "ITEMBOX:box:pack:frame:x:y:–:–:kinds:hint" of an NPC's page: a box into which the player puts an
 * item for the NPC.
 */
export function LineText_ITEMBOX(pen: Pen, { text }: Content) {
  const [, box, pack, frame, x, y, , , acceptedKinds = '', hint = ''] = text.split(':');
  pen.draw({ kind: 'boxes' });
  // A box without a picture isn't drawn, but the page counts as one with boxes.
  if (pack === undefined || Number(pack) === NO_PICTURE) return;
  const boxId = parseNumber(box);
  pen.draw({
    kind: 'box',
    box: boxId,
    picture: findPicture(pen.context.packs, pack, frame),
    accepts: acceptedKinds,
    taps: [],
    x: parseNumber(x),
    y: parseNumber(y),
    ...(boxId !== SHOWN_ONLY && { hint }),
  });
}

/** Draws the element "QRCode:–:side:dx:dy|link" of an NPC's page: a QR code that leads to a link. */
export function QRCodeHandle(pen: Pen, text: string) {
  const [fields = '', link = ''] = text.split('|');
  const [, , side, dx, dy] = fields.split(':');
  const position = { x: pen.x + parseNumber(dx), y: pen.y + parseNumber(dy) };
  pen.draw({
    kind: 'code',
    link,
    size: Math.min(MAX_SIDE_PIXELS, Math.abs(parseNumber(side))) || 0,
    ...position,
    taps: [],
  });
}
