import { clearRemarkInfoNPC, extractRemarkInfoNPC } from '../../res/rules/texts';
import { LINK, readColour, WHITE } from './colours';
import type { Tap } from './instructions';
import { type Content, type Pen, readNumber } from './pen';

const LEAST_FIELDS = 7;

/**
 * FONT:text|tip:dx:dy:size:style:–:colour, a text with its own size, style and colour. The next line starts below it.
 * For FONTEX, `dx` and `dy` are the position on the page, not the distance from the pen.
 */
export function LineText_FONT(pen: Pen, { text, whole, command }: Content) {
  const fields = (whole ?? text).split(':');
  if (fields.length < LEAST_FIELDS) return;
  const [keyword = '', word = '', dx, dy, ownSize, style, , ownColour] = fields;
  const isOnPage = keyword.toLowerCase() === 'fontex';
  const shown = clearRemarkInfoNPC(word);
  const colour = ownColour === undefined ? WHITE : readColour(ownColour.split('/@')[0] ?? '');
  const face = { size: readNumber(ownSize) || pen.around.textSize, bold: style === '1', italic: style === '2' };
  const isMoved = dx && dy;
  const x = isMoved ? readNumber(dx) : 0;
  const y = isMoved ? readNumber(dy) : 0;

  const taps: Tap[] = [];
  const remark = extractRemarkInfoNPC(word);
  if (command) taps.push({ kind: 'command', text: command });
  if (remark) taps.push({ kind: whole === undefined ? 'tip' : 'hint', text: remark });
  pen.draw({
    kind: 'text',
    text: shown,
    ...face,
    underline: style === '3',
    taps,
    color: command && colour === WHITE ? LINK : colour,
    ...(isOnPage ? { x, y } : { x: pen.x + x, y: pen.y + y }),
  });
  if (isOnPage) return;
  pen.x += pen.newcount(shown, face);
  pen.y += y + face.size;
}
