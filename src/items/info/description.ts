import { rgbCode } from '../../defs/palette';

const SHORT_RULE = '—'.repeat(14);
const LONG_RULE = '-'.repeat(38);

/** A text, without a colour in that of the window; or an element that plays a picture. */
type Piece = { readonly text: string; readonly color?: string } | { readonly picture: string };

/** "colour/text/colour/text": a number sets the colour of the text behind it, what is no number is a text itself. */
function* colouredTexts(piece: string): Generator<Piece> {
  const parts = piece.split('/');
  let color: string | undefined;
  for (let at = 0; at < parts.length; at++) {
    const end = at + 2 === parts.length ? '\n' : '';
    let text = parts[at] ?? '';
    const index = Number.parseInt(text, 10);
    if (!Number.isNaN(index)) {
      color = rgbCode.Get2RGB(index);
      text = parts[++at] ?? '';
    }
    if (text) yield { text: text + end, ...(color && { color }) };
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
 * A description of the server: segments between "\", in them elements between "<" and ">". All that is no mark of its
 * own is shown as it stands. The last segment is one line.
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
