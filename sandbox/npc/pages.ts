import { npcs } from '../data/cast';
import { type DialogFilm, type DialogPicture, dialogFilms, dialogPictures } from '../data/dialog-pictures';
import { packs } from '../data/packs';
import { tell } from '../tell';
import type { Offer, Townsman } from './townspeople.data';

/** The NPC whose face a page shows, and the id with which the player's choices come back. */
export interface Speaker {
  readonly id: number;
  readonly townsman: Pick<Townsman, 'kind' | 'name'>;
}

/** Number of the pack with the faces. It is one of those that every client knows. */
const FACES = 28;
export const DIALOG = packs.indexOf('dialog');

/** Puts a window into the middle of the screen. */
export const MIDDLE = 4;

/** Colours of the palette that are nearest to those of the windows. */
export const colour = { gold: 216, green: 150, red: 203, sky: 254, white: 255 } as const;

/** Letters in a line beside the face. */
const LINE = 22;
const SIZE = 16;
/** Where the speaker's text begins: right of the face. */
const LEFT = 122;
const TOP = 46;

const SIGNS = ['，', '。', '！', '？'];

/** Cuts a text into lines, if possible after a punctuation mark, and never before one. */
function wrap(text: string, most = LINE): string[] {
  const lines: string[] = [];
  let rest = text;
  while (rest.length > most) {
    const sign = Math.max(...SIGNS.map((one) => rest.lastIndexOf(one, most)));
    const length = sign > most / 2 ? sign + 1 : most;
    lines.push(rest.slice(0, length));
    rest = rest.slice(length);
  }
  return rest ? [...lines, rest] : lines;
}

/** Words at a place of the page. */
export const textAt = (x: number, y: number, text: string, index: number = colour.white, size = SIZE, style = 0) =>
  `<FONTEX:${text}:${x}:${y}:${size}:${style}:0:${index}>`;

/** A picture, or with `pressed` a button. `dx` counts from the previous picture's end, `dy` from the line's top. */
export const image = (name: DialogPicture, dx: number, dy: number, pressed: DialogPicture = name) =>
  `IMGEX:${DIALOG}:${dialogPictures[name]}:0:${dialogPictures[pressed]}:${dx}:${dy}`;

/** A moving picture that never ends. */
export function film(name: DialogFilm, dx: number, dy: number) {
  const [first, count] = dialogFilms[name];
  return `<PLAYIMG:${DIALOG}:${first}:${count}:60:${dx}:${dy}:0:0>`;
}

/** The face of the one who speaks, his name, and what he says. */
export function speech({ townsman: { kind, name } }: Speaker, text: string) {
  const lines = wrap(text).map((line, row) => textAt(LEFT, TOP + 24 * row, line));
  return `<IMG:${npcs[kind].look}:${FACES}:38:44>${textAt(LEFT, 20, name, colour.gold, 17, 1)}${lines.join('')}`;
}

const COLUMNS = [40, 270];
const ROW = 36;

/** Choices in two columns, far enough apart for a finger. */
export const choicesAt = (offers: readonly Offer[], top = 132) =>
  offers
    .map(([words, command], index) => {
      const place = `${COLUMNS[index % COLUMNS.length]}:${top + ROW * Math.floor(index / COLUMNS.length)}`;
      return `<FONTEX:${words}:${place}:17:3:0/${command}>`;
    })
    .join('');

export const FAREWELL: Offer = ['告辞', '@exit'];

/** A page in a speaker's name. */
export const page = ({ id: record, townsman }: Speaker, ...lines: readonly string[]) =>
  tell('MERCHANTSAY', { record, body: `${townsman.name}\r${lines.join('\\')}\r` });

/**
 * Where choices that cost something begin on a page: below those of the page before, so that a player who goes on
 * tapping at the same place buys nothing.
 */
export const LOWER = 204;

/** A page on which the speaker says something, with further choices. */
export const answer = (talker: Speaker, text: string, offers: readonly Offer[] = [], top?: number) =>
  page(talker, speech(talker, text), choicesAt([...offers, FAREWELL], top));
