import { LINK_COLOUR, parseColour, parseColours, parseWrappedColour, TAG_COLOUR, WHITE } from './colours';
import { LineText_FONT } from './fonts';
import type { TapAction } from './instructions';
import { LineText_ITEMBOX, LineText_ITEMSHOW } from './items';
import { type Content, type Pen, parseNumber } from './pen';
import { appendCommand, LineText_GIMG, LineText_IMG, LineText_IMGEX, LineText_PLAYIMG } from './pictures';

const elementBuilders = {
  IMGEX: LineText_IMGEX,
  PLAYIMG: LineText_PLAYIMG,
  ITEMSHOW: LineText_ITEMSHOW,
  ITEMBOX: LineText_ITEMBOX,
  GIMG: LineText_GIMG,
  IMG: LineText_IMG,
  FONT: LineText_FONT,
};
type Keyword = keyof typeof elementBuilders;

/** Keywords of elements. Only the first one in this order counts. Links know fewer, in another order. */
const TEXT_KEYWORDS: readonly Keyword[] = ['IMGEX', 'PLAYIMG', 'ITEMSHOW', 'ITEMBOX', 'GIMG', 'IMG'];
const LINK_KEYWORDS: readonly Keyword[] = ['IMGEX', 'PLAYIMG', 'FONT', 'ITEMSHOW', 'IMG'];

const includesWord = (text: string, word: string) => text.toUpperCase().includes(word);
const findKeyword = (text: string, keywords: readonly Keyword[]) => keywords.find((word) => includesWord(text, word));

/** Splits "text|hint" into its two parts. */
function splitHint(text: string): [word: string, hint: string] {
  const at = text.indexOf('|');
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + 1)];
}

/** Finds a colour group such as "{FCOLOR=250}". Returns its value and the text before it. */
function splitColourGroup(text: string, group: string) {
  const start = text.toUpperCase().indexOf(group);
  if (start < 0) return null;
  const [value = ''] = text.slice(start + group.length).split('}');
  return { before: text.slice(0, start), value };
}

interface TextStyle {
  readonly color?: string;
  readonly cycle?: readonly string[];
  readonly command?: string;
  readonly hint?: string;
  /** The link has its own colour, which replaces the common colour of links. */
  readonly hasOwnColour?: boolean;
}

/** Where a text stands if an invalid number has made the pen's position useless. */
const DEFAULT_POSITION = { x: 16, y: 30 };

/** Writes a text at the pen, and moves the pen behind it. "TEXT:word:dx:dy" moves the text away from the pen. */
function writeText(pen: Pen, text: string, { color, cycle, command, hint, hasOwnColour }: TextStyle) {
  if (!text) return;
  const fields = includesWord(text, 'TEXT:') ? text.split(':') : null;
  const [, word, dx, dy] = fields ?? [];
  const visibleText = word || text;
  let position = { x: pen.x, y: pen.y };
  if (fields && dy === undefined) position = { x: 0, y: 0 };
  else if (fields) position = { x: pen.x + parseNumber(dx), y: pen.y + parseNumber(dy) };
  else if (Number.isNaN(pen.x)) position = DEFAULT_POSITION;
  const taps: TapAction[] = [];
  if (hint) taps.push({ kind: 'hint', text: hint });
  else if (command) taps.push({ kind: 'command', text: command });
  const size = pen.context.textSize;
  pen.draw({
    kind: 'text',
    text: visibleText,
    size,
    taps,
    underline: command !== undefined,
    ...position,
    color: command && !hasOwnColour ? LINK_COLOUR : (cycle?.[0] ?? color ?? WHITE),
    ...(cycle && { cycle }),
  });
  pen.x += pen.newcount(visibleText, { size });
}

/**
 * TEXT:word:dx:dy{FCOLOR=colour}. Moves the pen by `dx` and `dy`, and puts the middle of the word there. With FCOLOR,
 * the word is in capitals.
 */
function writeCentredText(pen: Pen, text: string) {
  const coloured = splitColourGroup(text, '{FCOLOR=');
  const cycling = coloured ? null : splitColourGroup(text, '{AUTOCOLOR=');
  const { before } = coloured ?? cycling ?? { before: text };
  const [, word = '', dx, dy, ownColour] = (coloured ? before.toUpperCase() : before).split(':');
  if (dy === undefined) return;
  const size = pen.context.textSize;
  const cycle = cycling && ownColour === undefined ? parseColours(cycling.value) : undefined;
  const color = coloured ? parseColour(ownColour ?? coloured.value) : (cycle?.[0] ?? WHITE);
  pen.x += parseNumber(dx);
  pen.y += parseNumber(dy);
  const { x, y } = pen;
  pen.draw({ kind: 'text', text: word, size, color, centred: true, x, y, taps: [], ...(cycle && { cycle }) });
  pen.x += pen.newcount(word, { size });
}

/** The value of a reference may contain further references, even to itself. This limit ends such a loop. */
const MAX_REFERENCES = 200;

/** Replaces each "{#NEW(name)}" by the value of the mission global. */
function insertGlobals(source: string, globalOf: (name: string) => string): string {
  let text = source;
  for (let count = 0; count < MAX_REFERENCES; count++) {
    const start = text.indexOf('{#NEW');
    const end = text.indexOf('}');
    if (start < 0 || end < start) return text;
    const name = /\(([^)]*)\)/.exec(text.slice(start, end))?.[1];
    if (!name) return text;
    text = text.slice(0, start) + globalOf(name) + text.slice(end + 1);
  }
  return text;
}

/**
 * Moves the pen if a hint has the form "hint:dx:dy", and returns the hint without the numbers. A hint with colours,
 * such as "250#hint", never moves it.
 */
function moveByHint(pen: Pen, hint: string): string {
  const fields = hint.split(':');
  if (hint.includes('#') || fields.length !== 3) return hint;
  pen.x += parseNumber(fields[1]);
  pen.y += parseNumber(fields[2]);
  return fields[0] ?? '';
}

/** Draws a text, or a tag without parts. */
export function drawText(pen: Pen, source: string, isTag: boolean) {
  const text = insertGlobals(source, pen.context.globalValue);
  const isPlaced = includesWord(text, 'TEXT');
  const coloured = isPlaced && text.includes('|') ? splitColourGroup(text, '{FCOLOR=') : null;
  if (coloured?.before.includes('|')) {
    // The numbers for the movement may stay in the hint, because nothing after a ":" is shown.
    const [, hint] = splitHint(coloured.before);
    moveByHint(pen, hint);
  }
  if (isPlaced && !text.includes('|')) return writeCentredText(pen, text);
  const keyword = isPlaced ? undefined : findKeyword(text, TEXT_KEYWORDS);
  if (keyword) elementBuilders[keyword](pen, { text });
  const isFont = includesWord(text, 'FONT');
  if (isFont) LineText_FONT(pen, { text });
  if (keyword || isFont) return;
  const [word, hint] = splitHint(text);
  const commonColour = isTag ? TAG_COLOUR : WHITE;
  writeText(pen, word, { hint, color: coloured ? parseColour(coloured.value) : commonColour });
}

/** Splits a link's first part, such as "text{FCOLOR=250}", into the text and its colours. Null if it has none. */
function splitOwnColours(text: string): { word: string; style: TextStyle } | null {
  const start = text.endsWith('}') ? text.lastIndexOf('{') : -1;
  if (start < 0) return null;
  const group = text.slice(start);
  const word = text.slice(0, start);
  const value = group.slice(group.indexOf('=') + 1, -1);
  if (includesWord(group, 'AUTOCOLOR')) return { word, style: { cycle: parseColours(value) } };
  return /FCOLOR|SCOLOR/i.test(group) ? { word, style: { color: parseColour(value), hasOwnColour: true } } : null;
}

/** Parses the colours that a link may have instead of a command, such as "text/FCOLOR=250". */
function parseSuffixColours(suffix: string): TextStyle {
  const value = suffix.slice(suffix.indexOf('=') + 1);
  if (value.includes('$') || !value.includes(',')) return { color: parseWrappedColour(value) };
  return { cycle: parseColours(value) };
}

/** Draws the element that the text of a link names. Returns false if it names none. */
function drawElement(pen: Pen, content: Content): boolean {
  const keyword = findKeyword(content.text, LINK_KEYWORDS);
  if (keyword && (keyword !== 'PLAYIMG' || content.command)) elementBuilders[keyword](pen, content);
  return keyword !== undefined;
}

/** Draws a tag of several parts: its text, then a command or a colour, then kinds of items. */
export function drawLink(pen: Pen, parts: readonly string[]) {
  const [first = '', suffix = '', itemKinds] = parts;
  const command = suffix.includes('@') ? suffix : undefined;
  const text = changePoint(first);
  const coloured = splitOwnColours(text);
  const isElement = !coloured && drawElement(pen, { text, whole: parts.join('/'), ...(command && { command }) });
  let [word, rawHint] = splitHint(coloured?.word ?? text);
  // With a hint, the movement belongs to the hint: TEXT:word|hint:dx:dy.
  if (rawHint && word.includes('TEXT:')) word = word.slice(word.indexOf(':') + 1);
  const hint = rawHint && appendCommand(moveByHint(pen, rawHint), command);

  const isColour = /AUTOCOLOR|FCOLOR|SCOLOR/i.test(suffix);
  const isCommand = !isColour && suffix.startsWith('@');
  // The player can then sell or repair only these kinds of items.
  if (isCommand && itemKinds !== undefined && /sell|repair/.test(suffix))
    pen.draw({ kind: 'offer', types: itemKinds.split(',') });
  if (isElement) return;
  writeText(pen, word, {
    ...coloured?.style,
    ...(isColour && parseSuffixColours(suffix)),
    ...(isCommand && { command: suffix }),
    hint,
  });
}

/** If the text ends with a blank, adds blanks around its middle dots and removes that last one. */
const changePoint = (text: string) =>
  text.includes('·') && text.endsWith(' ') ? text.replaceAll('·', ' · ').slice(0, -1) : text;
