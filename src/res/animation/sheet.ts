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

type FrameEntry = Record<string, unknown>;
const asText = (value: unknown) => (typeof value === 'string' ? value : '');
const asNumber = (value: unknown) => Number(value) || 0;

/** Reads a frame whose position and size are given as texts, such as "{{2,2},{40,60}}". */
const readTextFields = (rectKey: string, offsetKey: string, rotatedKey: string) => (entry: FrameEntry) => ({
  rect: parseRect(asText(entry[rectKey])),
  offset: parseVec2(asText(entry[offsetKey])),
  rotated: entry[rotatedKey] === true,
});

/** Functions that read the description of a frame, by the format number of the sheet. */
const FRAME_READERS = new Map<unknown, (entry: FrameEntry) => Omit<SheetFrame, 'name'>>([
  [
    0,
    ({ x, y, width, height, offsetX, offsetY }) => ({
      rect: { x: asNumber(x), y: asNumber(y), width: asNumber(width), height: asNumber(height) },
      offset: { x: asNumber(offsetX), y: asNumber(offsetY) },
      rotated: false,
    }),
  ],
  [1, readTextFields('frame', 'offset', 'rotated')],
  [2, readTextFields('frame', 'offset', 'rotated')],
  [3, readTextFields('textureRect', 'spriteOffset', 'textureRotated')],
]);

/** The frames of a sheet by name, without the last extension; `false` if the description is invalid. */
export function parsePlist(description: unknown): Map<string, SheetFrame> | false {
  if (!isRecord(description) || !isRecord(description['metadata']) || !isRecord(description['frames'])) return false;
  const readFrame = FRAME_READERS.get(description['metadata']['format']);
  if (!readFrame) return false;
  const frames = new Map<string, SheetFrame>();
  for (const [name, entry] of Object.entries(description['frames'])) {
    if (isRecord(entry)) frames.set(name.replace(/\.[^.]*$/, ''), { name, ...readFrame(entry) });
  }
  return frames;
}
