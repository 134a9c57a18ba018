import { npcs } from '../data/cast';
import { type DialogAnimation, type DialogPicture, dialogAnimations, dialogPictures } from '../data/dialog-pictures';
import { packs } from '../data/packs';
import { serverPacket } from '../server-packet';
import type { DialogChoice, Townsman } from './townspeople.data';

/** The NPC whose face a page shows, and the id with which the player's choices come back. */
export interface Speaker {
  readonly id: number;
  readonly townsman: Pick<Townsman, 'kind' | 'name'>;
}

/** Number of the pack with the faces. It is one of those that every client knows. */
const FACE_PACK = 28;
export const DIALOG_PACK = packs.indexOf('dialog');

/** Position code that puts a window into the middle of the screen. */
export const SCREEN_CENTRE = 4;

/** Colours of the palette that are nearest to those of the windows. */
export const colour = { gold: 216, green: 150, red: 203, sky: 254, white: 255 } as const;

/** Letters that fit into a line beside the face. */
const MAX_LINE_LENGTH = 22;
const FONT_SIZE = 16;
const FONT_STYLE = { plain: 0, bold: 1, underlined: 3 };
/** Where the speaker's text begins: right of the face. */
const TEXT_X = 122;
const TEXT_Y = 46;
const LINE_HEIGHT = 24;

const PUNCTUATION = ['，', '。', '！', '？'];

/** Cuts a text into lines, if possible after a punctuation mark, and never before one. */
function wrapText(text: string, maxLength = MAX_LINE_LENGTH): string[] {
  const lines: string[] = [];
  let remainingText = text;
  while (remainingText.length > maxLength) {
    const lastMark = Math.max(...PUNCTUATION.map((mark) => remainingText.lastIndexOf(mark, maxLength)));
    const length = lastMark > maxLength / 2 ? lastMark + 1 : maxLength;
    lines.push(remainingText.slice(0, length));
    remainingText = remainingText.slice(length);
  }
  return remainingText ? [...lines, remainingText] : lines;
}

/** The markup of a text at a position of the page. */
export const textMarkup = (
  x: number,
  y: number,
  text: string,
  colourIndex: number = colour.white,
  size = FONT_SIZE,
  style = FONT_STYLE.plain,
) => `<FONTEX:${text}:${x}:${y}:${size}:${style}:0:${colourIndex}>`;

/**
 * The markup of a picture, or with `pressed` of a button. `dx` counts from the previous picture's end, `dy` from the
 * line's top.
 */
export const imageMarkup = (name: DialogPicture, dx: number, dy: number, pressed: DialogPicture = name) =>
  `IMGEX:${DIALOG_PACK}:${dialogPictures[name]}:0:${dialogPictures[pressed]}:${dx}:${dy}`;

/** The markup of an animation that never ends. */
export function animationMarkup(name: DialogAnimation, dx: number, dy: number) {
  const [first, count] = dialogAnimations[name];
  return `<PLAYIMG:${DIALOG_PACK}:${first}:${count}:60:${dx}:${dy}:0:0>`;
}

/** The markup of the speaker's face, his name, and what he says. */
export function speechMarkup({ townsman: { kind, name } }: Speaker, text: string) {
  const lines = wrapText(text).map((line, row) => textMarkup(TEXT_X, TEXT_Y + LINE_HEIGHT * row, line));
  return `<IMG:${npcs[kind].look}:${FACE_PACK}:38:44>${textMarkup(TEXT_X, 20, name, colour.gold, 17, FONT_STYLE.bold)}${lines.join('')}`;
}

/** The markup of a choice: words on the page that send a command. */
export const choiceMarkup = (x: number, y: number, words: string, command: string, size = 17) =>
  `<FONTEX:${words}:${x}:${y}:${size}:${FONT_STYLE.underlined}:0/${command}>`;

const COLUMN_X = [40, 270];
const ROW_HEIGHT = 36;
/** Where choices usually begin on a page: below what the speaker says. */
const CHOICES_Y = 132;

/** The markup of choices in two columns, far enough apart for a finger. */
export const choicesMarkup = (choices: readonly DialogChoice[], top = CHOICES_Y) =>
  choices
    .map(([words, command], index) => {
      const x = COLUMN_X[index % COLUMN_X.length] ?? 0;
      const y = top + ROW_HEIGHT * Math.floor(index / COLUMN_X.length);
      return choiceMarkup(x, y, words, command);
    })
    .join('');

export const FAREWELL_CHOICE: DialogChoice = ['告辞', '@exit'];

/** The message that shows a page in a speaker's name. */
export const dialogPage = ({ id: record, townsman }: Speaker, ...lines: readonly string[]) =>
  serverPacket('MERCHANTSAY', { record, body: `${townsman.name}\r${lines.join('\\')}\r` });

/**
 * Where choices that cost something begin on a page: below those of the page before, so that a player who goes on
 * tapping at the same place buys nothing.
 */
export const SAFE_FROM_STRAY_TAPS_Y = 204;

/** A page on which the speaker says something, with further choices. */
export const speechPage = (talker: Speaker, text: string, choices: readonly DialogChoice[] = [], top?: number) =>
  dialogPage(talker, speechMarkup(talker, text), choicesMarkup([...choices, FAREWELL_CHOICE], top));
