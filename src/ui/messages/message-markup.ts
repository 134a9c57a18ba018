import { rgbCode } from '../../defs/palette';

/** A piece of a coloured message. Without a colour or an outline the label keeps its own. */
export interface MessageRun {
  text: string;
  color?: string;
  outline?: { color: string; width: number };
}

/**
 * Cuts a text into tags ("<…>") and the pieces between them. If the rest lacks one of the characters that every tag
 * has, or a "<" is never closed, the rest is one piece.
 */
function* splitTags(text: string, tagCharacters: readonly string[]): Generator<{ text: string; isTag: boolean }> {
  let position = 0;
  while (position < text.length) {
    if (!tagCharacters.every((character) => text.includes(character, position))) {
      yield { text: text.slice(position), isTag: false };
      return;
    }
    const start = text.indexOf('<', position);
    if (start > position) yield { text: text.slice(position, start), isTag: false };
    const end = text.indexOf('>', start);
    yield { text: text.slice(start, end < 0 ? undefined : end + 1), isTag: end >= 0 };
    position = end < 0 ? text.length : end + 1;
  }
}

const COLOUR_MARK = '/FCOLOR=';

/**
 * Reads a piece of an announcement: the inside of a tag, "text/FCOLOR=250" or "text|colour:outline colour:1" (0 for no
 * outline), or the text between two tags. The colours are indexes of the palette.
 */
function parsePiece(piece: string, fcolor: number | undefined): MessageRun {
  // The mark counts in capitals and small letters. The text before it is shown in capitals.
  const upperCase = piece.toUpperCase();
  if (upperCase.includes(COLOUR_MARK)) {
    const [text = '', colour] = upperCase.split(COLOUR_MARK);
    return colour ? { text, color: rgbCode.Get2RGB(colour) } : { text };
  }
  if (!piece.includes('|')) return { text: piece, color: rgbCode.Get2RGB(fcolor) };
  const [text = '', style = ''] = piece.split('|');
  const styleFields = style.split(':');
  if (styleFields.length !== 3) return { text };
  const [colour, outlineColour, outlineSwitch] = styleFields;
  return {
    text,
    color: rgbCode.Get2RGB(Number(colour)),
    ...(outlineSwitch !== '0' && { outline: { color: rgbCode.Get2RGB(outlineColour), width: 2 } }),
  };
}

/**
 * Reads the markup of an announcement: "<text/FCOLOR=250>", or "<text|250:0:1>" with the colour, the colour of the
 * outline, and 0 instead of 1 for no outline. Braces may replace the angle brackets. In a text without markup `fcolor`
 * and `bcolor` are the colours of the whole text and its outline.
 */
export function parseMessage(message: string, fcolor?: number, bcolor?: number): MessageRun[] {
  const hasBraces = message.includes('{') && message.includes('}');
  const text = hasBraces ? message.replaceAll('{', '<').replaceAll('}', '>') : message;
  const hasMarkup =
    text.includes('<') && text.includes('>') && (text.toUpperCase().includes('/FCOLOR') || text.includes('|'));
  if (hasMarkup) {
    return [...splitTags(text, ['<', '>'])].map((piece) =>
      parsePiece(piece.isTag ? piece.text.slice(1, -1) : piece.text, fcolor),
    );
  }
  return [
    {
      text,
      ...(fcolor && { color: rgbCode.Get2RGB(fcolor) }),
      // An unmarked line has an outline in any case.
      outline: { color: bcolor ? rgbCode.Get2RGB(bcolor) : '#000000', width: 1 },
    },
  ];
}

/** Cuts the links to items ("<name\number>") out of chat texts into pieces of their own. */
export const check_showItem = (texts: readonly string[]) =>
  texts.flatMap((text) => (text ? [...splitTags(text, ['<', '\\', '>'])].map((piece) => piece.text) : [text]));

/**
 * Called for chat messages about the premium currency, which phones don't show in several colours: removes the colours if
 * there are more than one. In the segments, "{text|colour:…}" is a coloured text.
 */
export function checkStrYuanBao(segments: readonly string[]) {
  const colours = new Set(
    segments
      .filter((segment) => segment.includes('{') && segment.includes('}') && segment.includes('|'))
      .map((segment) => segment.slice(segment.indexOf('|') + 1, segment.indexOf('}')).split(':')[0])
      .map((colour) => rgbCode.Get2RGB(colour)),
  );
  if (colours.size < 2) return segments;
  return segments.map((segment) => segment.slice(segment.indexOf('{') + 1, Math.max(0, segment.indexOf('|'))));
}
