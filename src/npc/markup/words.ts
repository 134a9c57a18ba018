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
  readonly colourCycle?: readonly string[];
  readonly command?: string;
  readonly hint?: string;
  /** The link has its own colour, which replaces the common colour of links. */
  readonly hasOwnColour?: boolean;
}

/** Where a text stands if the pen has no valid position. */
const DEFAULT_POSITION = { x: 16, y: 30 };

/** Writes a text at the pen, and moves the pen behind it. "TEXT:word:dx:dy" moves the text away from the pen. */
function writeText(pen: Pen, text: string, { color, colourCycle, command, hint, hasOwnColour }: TextStyle) {
  if (!text) return;
  const fields = includesWord(text, 'TEXT:') ? text.split(':') : null;
  const [, word, dx, dy] = fields ?? [];
  const visibleText = word || text;
  let position = { x: pen.x, y: pen.y };
  // Without both numbers, the text stands in the corner of the page.
  if (fields && dy === undefined) position = { x: 0, y: 0 };
  else if (fields) position = { x: pen.x + parseNumber(dx), y: pen.y + parseNumber(dy) };
  // An earlier element has moved the pen by something that is no number.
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
    color: command && !hasOwnColour ? LINK_COLOUR : (colourCycle?.[0] ?? color ?? WHITE),
    ...(colourCycle && { colourCycle }),
  });
  const textWidth = pen.newcount(visibleText, { size });
  pen.x += textWidth;
}

/**
 * Draws the element "TEXT:word:dx:dy{FCOLOR=colour}" of an NPC's page: moves the pen by `dx` and `dy`, and puts the
 * middle of the word there. With FCOLOR, the word is in capitals.
 */
function writeCentredText(pen: Pen, text: string) {
  const coloured = splitColourGroup(text, '{FCOLOR=');
  const cycling = coloured ? null : splitColourGroup(text, '{AUTOCOLOR=');
  const { before } = coloured ?? cycling ?? { before: text };
  const [, word = '', dx, dy, ownColour] = (coloured ? before.toUpperCase() : before).split(':');
  if (dy === undefined) return;
  const size = pen.context.textSize;
  const colourCycle = cycling && ownColour === undefined ? parseColours(cycling.value) : undefined;
  const color = coloured ? parseColour(ownColour ?? coloured.value) : (colourCycle?.[0] ?? WHITE);
  pen.x += parseNumber(dx);
  pen.y += parseNumber(dy);
  const { x, y } = pen;
  pen.draw({
    kind: 'text',
    text: word,
    size,
    color,
    centred: true,
    x,
    y,
    taps: [],
    ...(colourCycle && { colourCycle }),
  });
  const textWidth = pen.newcount(word, { size });
  pen.x += textWidth;
}

/** The value of a reference may contain further references, even to itself. This limit ends such a loop. */
const MAX_REFERENCES = 200;

/** Replaces each "{#NEW(name)}" by the value that the server has set for this name, a "mission global". */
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

/**
 * Draws a piece of an NPC's page: plain text, or the text of a tag such as "<word>", which is red. A keyword makes it
 * an element, such as a picture. "TEXT" moves it: TEXT:word:dx:dy, or TEXT:word|hint:dx:dy{FCOLOR=colour}.
 */
export function drawText(pen: Pen, source: string, isTag: boolean) {
  const text = insertGlobals(source, pen.context.globalValue);
  const isPlaced = includesWord(text, 'TEXT');
  if (isPlaced && !text.includes('|')) return writeCentredText(pen, text);
  const coloured = isPlaced ? splitColourGroup(text, '{FCOLOR=') : null;
  if (coloured?.before.includes('|')) {
    // The numbers of "hint:dx:dy" move the word. They may stay in the hint, because nothing after a ":" is shown.
    const [, hintAndMovement] = splitHint(coloured.before);
    moveByHint(pen, hintAndMovement);
  }
  const keyword = isPlaced ? undefined : findKeyword(text, TEXT_KEYWORDS);
  if (keyword) elementBuilders[keyword](pen, { text });
  const isFont = includesWord(text, 'FONT');
  if (isFont) LineText_FONT(pen, { text });
  if (keyword || isFont) return;
  const [word, hint] = splitHint(text);
  const commonColour = isTag ? TAG_COLOUR : WHITE;
  writeText(pen, word, { hint, color: coloured ? parseColour(coloured.value) : commonColour });
}

/**
 * Splits the first part of a link, such as "text{FCOLOR=250}", into the text and its colour, or colours that alternate.
 * Null if it has none.
 */
function splitOwnColours(text: string): { word: string; style: TextStyle } | null {
  const start = text.endsWith('}') ? text.lastIndexOf('{') : -1;
  if (start < 0) return null;
  const group = text.slice(start);
  const word = text.slice(0, start);
  const value = group.slice(group.indexOf('=') + 1, -1);
  if (includesWord(group, 'AUTOCOLOR')) return { word, style: { colourCycle: parseColours(value) } };
  return /FCOLOR|SCOLOR/i.test(group) ? { word, style: { color: parseColour(value), hasOwnColour: true } } : null;
}

/** Parses the colours that a link may have instead of a command, such as "text/FCOLOR=250". */
function parseSuffixColours(suffix: string): TextStyle {
  const value = suffix.slice(suffix.indexOf('=') + 1);
  if (value.includes('$') || !value.includes(',')) return { color: parseWrappedColour(value) };
  return { colourCycle: parseColours(value) };
}

/** Draws the element that the text of a link names. Returns false if it names none. */
function drawElement(pen: Pen, content: Content): boolean {
  const keyword = findKeyword(content.text, LINK_KEYWORDS);
  // A link with an animation but without a command shows nothing.
  const isHidden = keyword === 'PLAYIMG' && !content.command;
  if (keyword && !isHidden) elementBuilders[keyword](pen, content);
  return keyword !== undefined;
}

/**
 * Draws a link of an NPC's page, such as "<Sell/@sell/5,6>". Its parts are the text, the command for the NPC or a
 * colour, and the kinds of items that he takes.
 */
export function drawLink(pen: Pen, parts: readonly string[]) {
  const [first = '', suffix = '', itemKinds] = parts;
  const command = suffix.includes('@') ? suffix : undefined;
  // Widens the middle dots of some names.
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
