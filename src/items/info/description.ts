import { rgbCode } from '../../defs/palette';

const SHORT_RULE = '—'.repeat(14);
const LONG_RULE = '-'.repeat(38);

/** A text, in the window's colour unless it has its own, or an element that plays an animation. */
type Piece = { readonly text: string; readonly color?: string } | { readonly picture: string };

/** "colour/text/colour/text": a number sets the colour of the next text, anything else is a text itself. */
function* colouredTexts(piece: string): Generator<Piece> {
  const parts = piece.split('/');
  let color: string | undefined;
  for (let at = 0; at < parts.length; at++) {
    const lineEnd = at + 2 === parts.length ? '\n' : '';
    let text = parts[at] ?? '';
    const colourNumber = Number.parseInt(text, 10);
    if (!Number.isNaN(colourNumber)) {
      color = rgbCode.Get2RGB(colourNumber);
      at++;
      text = parts[at] ?? '';
    }
    if (text) yield { text: text + lineEnd, ...(color && { color }) };
  }
}

function* pieceOf(piece: string): Generator<Piece> {
  if (piece.includes(':') && /IMG/i.test(piece)) {
    if (piece.includes('PLAYIMG')) yield { picture: piece };
  } else if (piece.includes('-/')) yield { text: `${SHORT_RULE}\n` };
  else if (piece.includes('/')) yield* colouredTexts(piece);
  else if (piece === '-') yield { text: `${LONG_RULE}\n` };
  else if (piece) yield { text: `${piece}\n` };
}

/**
 * Reads a description from the server. "\" separates its segments, in which elements stand between "<" and ">".
 * Anything else is shown unchanged. The last segment is a single line.
 */
export function readDescription(text: string): Piece[] {
  if (text.startsWith('{') && text.includes('}')) return [];
  const segments = text.replaceAll('\r', '').split('\\');
  return segments.flatMap((segment, index) => {
    const pieces = segment.includes('>') ? segment.split(/[<>]/) : [segment];
    const read = pieces.flatMap((piece) => [...pieceOf(piece)]);
    if (index + 1 < segments.length) return read;
    return read.map((one) => ('picture' in one ? one : { ...one, text: one.text.replaceAll('\n', '') }));
  });
}
