import { clearRemarkInfoNPC, extractRemarkInfoNPC } from '../../res/rules/texts';
import { LINK_COLOUR, parseColour, WHITE } from './colours';
import type { TapAction } from './instructions';
import { type Content, type Pen, parseNumber } from './pen';

const MIN_FIELDS = 7;

/**
 * Draws the element "FONT:text|tip:dx:dy:size:style:–:colour" of an NPC's page: a text with its own size, style and
 * colour. For FONTEX, `dx` and `dy` are the position on the page, not the distance from the pen.
 */
export function LineText_FONT(pen: Pen, { text, whole, command }: Content) {
  // Only links have a `whole`, which includes the parts after the text.
  const isLink = whole !== undefined;
  const fields = (whole ?? text).split(':');
  if (fields.length < MIN_FIELDS) return;
  const [keyword = '', wordAndHint = '', dx, dy, ownSize, style, , ownColour] = fields;
  const isOnPage = keyword.toLowerCase() === 'fontex';
  const visibleText = clearRemarkInfoNPC(wordAndHint);
  const colour = ownColour === undefined ? WHITE : parseColour(ownColour.split('/@')[0] ?? '');
  const fontStyle = { size: parseNumber(ownSize) || pen.context.textSize, bold: style === '1', italic: style === '2' };
  const isMoved = dx && dy;
  const x = isMoved ? parseNumber(dx) : 0;
  const y = isMoved ? parseNumber(dy) : 0;

  const taps: TapAction[] = [];
  const hint = extractRemarkInfoNPC(wordAndHint);
  if (command) taps.push({ kind: 'command', text: command });
  // A hint opens where the player touches the text, a tip always beside it.
  if (hint) taps.push({ kind: isLink ? 'hint' : 'tip', text: hint });
  pen.draw({
    kind: 'text',
    text: visibleText,
    ...fontStyle,
    underline: style === '3',
    taps,
    color: command && colour === WHITE ? LINK_COLOUR : colour,
    ...(isOnPage ? { x, y } : { x: pen.x + x, y: pen.y + y }),
  });
  if (isOnPage) return;
  const textWidth = pen.newcount(visibleText, fontStyle);
  pen.x += textWidth;
  // The next line starts below the text.
  pen.y += y + fontStyle.size;
}
