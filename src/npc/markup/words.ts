import { LINK, RED, readColour, readColours, readWrappedColour, WHITE } from './colours';
import { LineText_FONT } from './fonts';
import type { Tap } from './instructions';
import { LineText_ITEMBOX, LineText_ITEMSHOW } from './items';
import { type Content, type Pen, readNumber } from './pen';
import { LineText_GIMG, LineText_IMG, LineText_IMGEX, LineText_PLAYIMG, withCommand } from './pictures';

const builders = {
  IMGEX: LineText_IMGEX,
  PLAYIMG: LineText_PLAYIMG,
  ITEMSHOW: LineText_ITEMSHOW,
  ITEMBOX: LineText_ITEMBOX,
  GIMG: LineText_GIMG,
  IMG: LineText_IMG,
  FONT: LineText_FONT,
};
type Keyword = keyof typeof builders;

/** Keywords of elements. The first one in this order that a text holds counts. Links know fewer, in another order. */
const IN_TEXT: readonly Keyword[] = ['IMGEX', 'PLAYIMG', 'ITEMSHOW', 'ITEMBOX', 'GIMG', 'IMG'];
const IN_LINK: readonly Keyword[] = ['IMGEX', 'PLAYIMG', 'FONT', 'ITEMSHOW', 'IMG'];

const holds = (text: string, word: string) => text.toUpperCase().includes(word);
const keywordOf = (text: string, known: readonly Keyword[]) => known.find((word) => holds(text, word));

/** Splits "text|hint" into its two parts. */
function cutHint(text: string): [word: string, hint: string] {
  const at = text.indexOf('|');
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + 1)];
}

/** Finds a colour group such as "{FCOLOR=250}". Returns its value and the text before it. */
function cutColour(text: string, group: string) {
  const start = text.toUpperCase().indexOf(group);
  if (start < 0) return null;
  const [value = ''] = text.slice(start + group.length).split('}');
  return { before: text.slice(0, start), value };
}

interface Look {
  readonly color?: string;
  readonly cycle?: readonly string[];
  readonly command?: string;
  readonly hint?: string;
  /** The link has its own colour, which replaces the common colour of links. */
  readonly isOwn?: boolean;
}

/** Writes a text at the pen, and moves the pen behind it. "TEXT:word:dx:dy" moves the text away from the pen. */
function write(pen: Pen, text: string, { color, cycle, command, hint, isOwn }: Look) {
  if (!text) return;
  const fields = holds(text, 'TEXT:') ? text.split(':') : null;
  const [, word, dx, dy] = fields ?? [];
  const shown = word || text;
  let place = { x: pen.x, y: pen.y };
  if (fields && dy === undefined) place = { x: 0, y: 0 };
  else if (fields) place = { x: pen.x + readNumber(dx), y: pen.y + readNumber(dy) };
  else if (Number.isNaN(pen.x)) place = { x: 16, y: 30 };
  const taps: Tap[] = [];
  if (hint) taps.push({ kind: 'hint', text: hint });
  else if (command) taps.push({ kind: 'command', text: command });
  const size = pen.around.textSize;
  pen.draw({
    kind: 'text',
    text: shown,
    size,
    taps,
    underline: command !== undefined,
    ...place,
    color: command && !isOwn ? LINK : (cycle?.[0] ?? color ?? WHITE),
    ...(cycle && { cycle }),
  });
  pen.x += pen.newcount(shown, { size });
}

/** TEXT:word:dx:dy{FCOLOR=colour}. Moves the pen by `dx` and `dy`, and puts the middle of the word there. */
function writePlaced(pen: Pen, text: string) {
  const coloured = cutColour(text, '{FCOLOR=');
  const cycling = coloured ? null : cutColour(text, '{AUTOCOLOR=');
  const { before } = coloured ?? cycling ?? { before: text };
  const [, word = '', dx, dy, ownColour] = (coloured ? before.toUpperCase() : before).split(':');
  if (dy === undefined) return;
  const size = pen.around.textSize;
  const cycle = cycling && ownColour === undefined ? readColours(cycling.value) : undefined;
  const color = coloured ? readColour(ownColour ?? coloured.value) : (cycle?.[0] ?? WHITE);
  pen.x += readNumber(dx);
  pen.y += readNumber(dy);
  const { x, y } = pen;
  pen.draw({ kind: 'text', text: word, size, color, centred: true, x, y, taps: [], ...(cycle && { cycle }) });
  pen.x += pen.newcount(word, { size });
}

/** The value of a reference may contain further references, even to itself. This limit ends such a loop. */
const MOST_REFERENCES = 200;

/** Replaces each "{#NEW(name)}" by the value of the mission global. */
function insertGlobals(source: string, globalOf: (name: string) => string): string {
  let text = source;
  for (let count = 0; count < MOST_REFERENCES; count++) {
    const start = text.indexOf('{#NEW');
    const end = text.indexOf('}');
    if (start < 0 || end < start) return text;
    const name = /\(([^)]*)\)/.exec(text.slice(start, end))?.[1];
    if (!name) return text;
    text = text.slice(0, start) + globalOf(name) + text.slice(end + 1);
  }
  return text;
}

/** Moves the pen if a hint has the form "hint:dx:dy", and returns the hint without the numbers. */
function moveByHint(pen: Pen, hint: string): string {
  const fields = hint.split(':');
  if (hint.includes('#') || fields.length !== 3) return hint;
  pen.x += readNumber(fields[1]);
  pen.y += readNumber(fields[2]);
  return fields[0] ?? '';
}

/** Draws a text, or a tag without parts. */
export function drawText(pen: Pen, source: string, isTag: boolean) {
  const text = insertGlobals(source, pen.around.globalOf);
  const isPlaced = holds(text, 'TEXT');
  const coloured = isPlaced && text.includes('|') ? cutColour(text, '{FCOLOR=') : null;
  if (coloured?.before.includes('|')) {
    const [, hint] = cutHint(coloured.before);
    moveByHint(pen, hint);
  }
  if (isPlaced && !text.includes('|')) return writePlaced(pen, text);
  const keyword = isPlaced ? undefined : keywordOf(text, IN_TEXT);
  if (keyword) builders[keyword](pen, { text });
  const isFont = holds(text, 'FONT');
  if (isFont) LineText_FONT(pen, { text });
  if (keyword || isFont) return;
  const [word, hint] = cutHint(text);
  const commonColour = isTag ? RED : WHITE;
  write(pen, word, { hint, color: coloured ? readColour(coloured.value) : commonColour });
}

/** Splits a link's first part, such as "text{FCOLOR=250}", into the text and its colours. Null if it has none. */
function cutOwnColours(text: string): { word: string; look: Look } | null {
  const start = text.endsWith('}') ? text.lastIndexOf('{') : -1;
  if (start < 0) return null;
  const group = text.slice(start);
  const word = text.slice(0, start);
  const value = group.slice(group.indexOf('=') + 1, -1);
  if (holds(group, 'AUTOCOLOR')) return { word, look: { cycle: readColours(value) } };
  return /FCOLOR|SCOLOR/i.test(group) ? { word, look: { color: readColour(value), isOwn: true } } : null;
}

/** Reads the colours that a link may have instead of a command, such as "text/FCOLOR=250". */
function readSuffixColours(suffix: string): Look {
  const value = suffix.slice(suffix.indexOf('=') + 1);
  if (value.includes('$') || !value.includes(',')) return { color: readWrappedColour(value) };
  return { cycle: readColours(value) };
}

/** Draws an element of a link; false when the text names none. */
function drawElement(pen: Pen, content: Content): boolean {
  const keyword = keywordOf(content.text, IN_LINK);
  if (keyword && (keyword !== 'PLAYIMG' || content.command)) builders[keyword](pen, content);
  return keyword !== undefined;
}

/** Draws a tag of several parts: its text, then a command or a colour, then kinds of items. */
export function drawLink(pen: Pen, parts: readonly string[]) {
  const [first = '', suffix = '', types] = parts;
  const command = suffix.includes('@') ? suffix : undefined;
  const text = changePoint(first);
  const coloured = cutOwnColours(text);
  const isElement = !coloured && drawElement(pen, { text, whole: parts.join('/'), ...(command && { command }) });
  let [word, remark] = cutHint(coloured?.word ?? text);
  if (remark && word.includes('TEXT:')) word = word.slice(word.indexOf(':') + 1);
  const hint = remark && withCommand(moveByHint(pen, remark), command);

  const isColour = /AUTOCOLOR|FCOLOR|SCOLOR/i.test(suffix);
  const isCommand = !isColour && suffix.startsWith('@');
  if (isCommand && types !== undefined && /sell|repair/.test(suffix))
    pen.draw({ kind: 'offer', types: types.split(',') });
  if (isElement) return;
  write(pen, word, {
    ...coloured?.look,
    ...(isColour && readSuffixColours(suffix)),
    ...(isCommand && { command: suffix }),
    hint,
  });
}

/** Adds blanks around middle dots, if the text ends with a blank. */
const changePoint = (text: string) =>
  text.includes('·') && text.endsWith(' ') ? text.replaceAll('·', ' · ').slice(0, -1) : text;
