import type { TClientItem } from '../../defs/records/item';
import type { Measure, Typeface } from '../../engine/text/measure';
import type { Instruction, PackPicture } from './instructions';

const MARGIN = 30;
const TOP = 16;
const LINE = 16;
/** Each blank is this much wider than in the font. */
const BLANK = 3;

/** What a page needs to know of the game. */
export interface Surroundings {
  readonly textSize: number;
  /** Packs that the server names, and those that every client knows. */
  readonly packs: readonly string[];
  readonly npcPacks: readonly string[];
  readonly measure: Measure;
  /** Null if the picture isn't loaded. */
  sizeOf(picture: PackPicture): { readonly width: number; readonly height: number } | null;
  /** Value of a mission global. */
  globalOf(name: string): string;
  /** An item by its number. `isShown` marks an item that the server has sent only to be shown on pages. */
  itemOf(id: number): { readonly item: TClientItem; readonly isShown: boolean } | null;
}

/** What an element is read from: the text of a tag, or the first part of a link. */
export interface Content {
  readonly text: string;
  /** All parts of a link. */
  readonly whole?: string;
  /** The command that a link sends to the NPC. */
  readonly command?: string;
}

/** Puts elements on a page, one after another. `x`, `y` is the next position, from the upper left corner, y down. */
export class Pen {
  x = MARGIN;
  y = TOP;
  readonly drawn: Instruction[] = [];

  constructor(readonly around: Surroundings) {}

  newLine() {
    this.x = MARGIN;
    this.y += LINE;
  }

  draw(instruction: Instruction) {
    this.drawn.push(instruction);
  }

  widthOf(picture: PackPicture | null) {
    return (picture && this.around.sizeOf(picture)?.width) ?? 0;
  }

  /** How far the next element moves to the right after a text. */
  newcount(text: string, face: Typeface) {
    const blanks = text.split(' ').length - 1;
    if (blanks === text.length) return 2 * BLANK * blanks;
    const widths = text.split(/\r?\n/).map((row) => this.around.measure(row, face));
    return Math.max(...widths) + BLANK * blanks;
  }
}

/** Reads a number of the markup. An empty field is 0. */
export const readNumber = (field = '') => (field.trim() === '' ? 0 : Number.parseFloat(field));

/** The picture `frame` of the pack with the index `pack`. Null if one of them is missing. */
export function pictureOf(packs: readonly string[], pack = '', frame = ''): PackPicture | null {
  const name = packs[Number(pack)];
  const number = Number(frame);
  return name && pack.trim() && frame.trim() && number >= 0 ? { pack: name.toLowerCase(), frame: number } : null;
}
