import type { TClientItem } from '../../defs/records/item';
import type { Measure, Typeface } from '../../engine/text/measure';
import type { Instruction, PackPicture } from './instructions';

const MARGIN = 30;
const TOP = 16;
const LINE = 16;
/** A blank is so much wider than its letters say. */
const BLANK = 3;

/** What a page needs to know of the game. */
export interface Surroundings {
  readonly textSize: number;
  /** Packs that the server names, and those that every client knows. */
  readonly packs: readonly string[];
  readonly npcPacks: readonly string[];
  readonly measure: Measure;
  /** Null for a picture that is not there. */
  sizeOf(picture: PackPicture): { readonly width: number; readonly height: number } | null;
  /** Value of a mission global. */
  globalOf(name: string): string;
  /** An item by its number; `isShown` when the server sent it for such pages. */
  itemOf(id: number): { readonly item: TClientItem; readonly isShown: boolean } | null;
}

/** What an element is read from: the text of a tag, or the first part of a link. */
export interface Content {
  readonly text: string;
  /** All parts of a link. */
  readonly whole?: string;
  /** What a link tells the NPC. */
  readonly command?: string;
}

/** Puts one thing after another on a page. Its place is that of the next one: from the upper left corner, y down. */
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

  /** How far a text moves the next thing. */
  newcount(text: string, face: Typeface) {
    const blanks = text.split(' ').length - 1;
    if (blanks === text.length) return 2 * BLANK * blanks;
    const widths = text.split(/\r?\n/).map((row) => this.around.measure(row, face));
    return Math.max(...widths) + BLANK * blanks;
  }
}

/** A number of the markup; what is left out is 0. */
export const readNumber = (field = '') => (field.trim() === '' ? 0 : Number.parseFloat(field));

/** A picture by the place of its pack in a list. */
export function pictureOf(packs: readonly string[], pack = '', frame = ''): PackPicture | null {
  const name = packs[Number(pack)];
  const number = Number(frame);
  return name && pack.trim() && frame.trim() && number >= 0 ? { pack: name.toLowerCase(), frame: number } : null;
}
