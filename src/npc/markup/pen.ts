import type { TClientItem } from '../../defs/records/item';
import type { FontStyle, MeasureText } from '../../engine/text/measure';
import type { Instruction, PackPicture } from './instructions';

const LEFT_MARGIN = 30;
const TOP_MARGIN = 16;
const LINE_HEIGHT = 16;
/** Each blank is this much wider than in the font. */
const EXTRA_BLANK_WIDTH = 3;
/** Width of each blank in a text that has only blanks, whatever its font is. */
const LONE_BLANK_WIDTH = 6;

/** What a page needs to know of the game. */
export interface PageContext {
  readonly textSize: number;
  /** Packs that the server names, and those that every client knows. */
  readonly packs: readonly string[];
  readonly npcPacks: readonly string[];
  readonly measure: MeasureText;
  /** Null if the picture isn't loaded. */
  pictureSize(picture: PackPicture): { readonly width: number; readonly height: number } | null;
  /** Value of a mission global. */
  globalValue(name: string): string;
  /** An item by its number. `isDisplayOnly` marks an item that the server has sent only to be shown on pages. */
  findItem(id: number): { readonly item: TClientItem; readonly isDisplayOnly: boolean } | null;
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
  x = LEFT_MARGIN;
  y = TOP_MARGIN;
  readonly instructions: Instruction[] = [];

  constructor(readonly context: PageContext) {}

  /** Moves to the start of the next line of the page. */
  newLine() {
    this.x = LEFT_MARGIN;
    this.y += LINE_HEIGHT;
  }

  draw(instruction: Instruction) {
    this.instructions.push(instruction);
  }

  pictureWidth(picture: PackPicture | null) {
    return (picture && this.context.pictureSize(picture)?.width) ?? 0;
  }

  /** How far the next element moves to the right after a text. */
  newcount(text: string, fontStyle: FontStyle) {
    const blanks = text.split(' ').length - 1;
    const isOnlyBlanks = blanks === text.length;
    if (isOnlyBlanks) return LONE_BLANK_WIDTH * blanks;
    const widths = text.split(/\r?\n/).map((row) => this.context.measure(row, fontStyle));
    return Math.max(...widths) + EXTRA_BLANK_WIDTH * blanks;
  }
}

/** Parses a number of the markup. An empty field is 0. */
export const parseNumber = (field = '') => (field.trim() === '' ? 0 : Number.parseFloat(field));

/** Finds the picture `frame` of the pack with the index `pack`. Null if one of them is missing. */
export function findPicture(packs: readonly string[], pack = '', frame = ''): PackPicture | null {
  const name = packs[Number(pack)];
  const frameNumber = Number(frame);
  return name && pack.trim() && frame.trim() && frameNumber >= 0
    ? { pack: name.toLowerCase(), frame: frameNumber }
    : null;
}
