import { isRecord } from '../../engine/json';

/** One picture of a sprite sheet, as its description gives it. */
export interface SheetFrame {
  /** The frame's file name, such as "000123.png". */
  name: string;
  rect: { x: number; y: number; width: number; height: number };
  rotated: boolean;
  offset: { x: number; y: number };
}

/** Reads "{{x,y},{w,h}}"; what is missing is 0. */
export function parseRect(text: string): SheetFrame['rect'] {
  const [x = 0, y = 0, width = 0, height = 0] = text
    .replace(/[{}]/g, '')
    .split(',')
    .map((part) => (part === '' ? 0 : Number.parseFloat(part)));
  return { x, y, width, height };
}

/** Reads "{x,y}". */
export function parseVec2(text: string): SheetFrame['offset'] {
  const [x = Number.NaN, y = Number.NaN] = text.slice(1, -1).split(',').map(Number.parseFloat);
  return { x, y };
}

type Entry = Record<string, unknown>;
const text = (value: unknown) => (typeof value === 'string' ? value : '');
const number = (value: unknown) => Number(value) || 0;

const readTexts = (rectMember: string, offsetMember: string, rotatedMember: string) => (entry: Entry) => ({
  rect: parseRect(text(entry[rectMember])),
  offset: parseVec2(text(entry[offsetMember])),
  rotated: entry[rotatedMember] === true,
});

/** Reads the description of a frame, by the format number of the sheet. */
const FORMATS = new Map<unknown, (entry: Entry) => Omit<SheetFrame, 'name'>>([
  [
    0,
    ({ x, y, width, height, offsetX, offsetY }) => ({
      rect: { x: number(x), y: number(y), width: number(width), height: number(height) },
      offset: { x: number(offsetX), y: number(offsetY) },
      rotated: false,
    }),
  ],
  [1, readTexts('frame', 'offset', 'rotated')],
  [2, readTexts('frame', 'offset', 'rotated')],
  [3, readTexts('textureRect', 'spriteOffset', 'textureRotated')],
]);

/** The frames of a sheet by name, without the last extension; `false` if the description is invalid. */
export function parsePlist(description: unknown): Map<string, SheetFrame> | false {
  if (!isRecord(description) || !isRecord(description['metadata']) || !isRecord(description['frames'])) return false;
  const read = FORMATS.get(description['metadata']['format']);
  if (!read) return false;
  const frames = new Map<string, SheetFrame>();
  for (const [name, entry] of Object.entries(description['frames'])) {
    if (isRecord(entry)) frames.set(name.replace(/\.[^.]*$/, ''), { name, ...read(entry) });
  }
  return frames;
}
