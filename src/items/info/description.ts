import { rgbCode } from '../../defs/palette';

const SHORT_SEPARATOR = '—'.repeat(14);
const LONG_SEPARATOR = '-'.repeat(38);

/** A text, in the window's colour unless it has its own, or an element that plays an animation. */
type DescriptionPart = { readonly text: string; readonly color?: string } | { readonly picture: string };

/**
 * Reads "colour/text/colour/text": a number sets the colour of the next text, anything else is a text itself. The last
 * pair ends the line.
 */
function* parseColouredTexts(markup: string): Generator<DescriptionPart> {
  const fields = markup.split('/');
  let color: string | undefined;
  for (let index = 0; index < fields.length; index++) {
    const isLastPair = index + 2 === fields.length;
    const lineEnd = isLastPair ? '\n' : '';
    let text = fields[index] ?? '';
    const colourNumber = Number.parseInt(text, 10);
    if (!Number.isNaN(colourNumber)) {
      color = rgbCode.Get2RGB(colourNumber);
      index++;
      text = fields[index] ?? '';
    }
    if (text) yield { text: text + lineEnd, ...(color && { color }) };
  }
}

/** Reads an element, or the text between two elements. Pictures that are not animated are left out. */
function* parseElement(markup: string): Generator<DescriptionPart> {
  if (markup.includes(':') && /IMG/i.test(markup)) {
    if (markup.includes('PLAYIMG')) yield { picture: markup };
  } else if (markup.includes('-/')) yield { text: `${SHORT_SEPARATOR}\n` };
  else if (markup.includes('/')) yield* parseColouredTexts(markup);
  else if (markup === '-') yield { text: `${LONG_SEPARATOR}\n` };
  else if (markup) yield { text: `${markup}\n` };
}

/**
 * Reads a description from the server. "\" separates its segments, in which elements stand between "<" and ">".
 * Anything else is shown unchanged. The last segment is a single line. A text that begins with "{…}" isn't shown.
 */
export function parseDescription(text: string): DescriptionPart[] {
  if (text.startsWith('{') && text.includes('}')) return [];
  const segments = text.replaceAll('\r', '').split('\\');
  return segments.flatMap((segment, index) => {
    const elements = segment.includes('>') ? segment.split(/[<>]/) : [segment];
    const parts = elements.flatMap((element) => [...parseElement(element)]);
    const isLastSegment = index + 1 >= segments.length;
    if (!isLastSegment) return parts;
    return parts.map((part) => ('picture' in part ? part : { ...part, text: part.text.replaceAll('\n', '') }));
  });
}
