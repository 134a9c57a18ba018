import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { type ArtJob, encodeImage } from './job';

/** Format number of a sheet's description: it decides how the frames' entries are written. */
export type SheetFormat = 0 | 1 | 2 | 3;

const DEFAULT_FORMAT: SheetFormat = 2;

export interface SheetFrame {
  /** Name without extension; numbered frames have six digits (`frameName`). */
  name: string;
  canvas: Canvas;
  /** The frame's foot point inside the canvas. Offsets in the sheet run from there to the top left corner, y down. */
  origin?: readonly [x: number, y: number];
}

export interface SheetOptions {
  format?: SheetFormat;
  /** Lays wide frames on their side (clockwise); formats 1 to 3 only. */
  rotate?: boolean;
  /** Cuts off empty borders. Icons keep theirs, so that they stay centred. */
  trim?: boolean;
}

export const frameName = (frame: number) => String(frame).padStart(6, '0');

interface Rect {
  x: number;
  y: number;
  w: number;
  h: number;
}

interface PlacedFrame {
  frame: SheetFrame;
  /** Part of the frame's canvas that is kept. */
  crop: Rect;
  rotated: boolean;
  /** Upper left corner on the sheet. */
  x: number;
  y: number;
}

/** A sheet: `path` + ".plist" describes the frames in `path` + ".png". */
export const sheetJob = (
  path: string,
  drawFrames: () => readonly SheetFrame[],
  options: SheetOptions = {},
  costMs = 200,
): ArtJob => ({
  paths: [`${path}.plist`, `${path}.png`],
  costMs,
  make: () => {
    const placedFrames = drawFrames().map((frame) => cropFrame(frame, options));
    const size = packFrames(placedFrames);
    const picture = renderSheet(placedFrames, size);
    return [describeSheet(placedFrames, options.format ?? DEFAULT_FORMAT, picture), encodeImage(picture)];
  },
});

/** Decides which part of a frame goes into the sheet, and how it is turned. `packFrames` finds its place. */
const cropFrame = (
  frame: SheetFrame,
  { rotate = false, trim = true, format = DEFAULT_FORMAT }: SheetOptions,
): PlacedFrame => {
  const { width, height } = frame.canvas;
  const crop = trim ? findVisibleArea(frame.canvas) : { x: 0, y: 0, w: width, h: height };
  // A description in format 0 can't say that a frame is turned.
  const rotated = rotate && format !== 0 && crop.w > crop.h;
  return { frame, crop, rotated, x: 0, y: 0 };
};

/** Smallest rectangle that holds everything visible; one empty pixel when nothing is. */
const findVisibleArea = (canvas: Canvas): Rect => {
  const { width, height } = canvas;
  const bytes = canvas.getContext('2d').getImageData(0, 0, width, height).data;
  const pixels = new Uint32Array(bytes.buffer, bytes.byteOffset, width * height);
  let left = width;
  let top = height;
  let right = -1;
  let bottom = -1;
  for (let y = 0; y < height; y++) {
    const row = y * width;
    let first = 0;
    while (first < width && pixels[row + first] === 0) first++;
    if (first === width) continue;
    let last = width - 1;
    while (pixels[row + last] === 0) last--;
    left = Math.min(left, first);
    right = Math.max(right, last);
    top = Math.min(top, y);
    bottom = y;
  }
  return right < 0 ? { x: 0, y: 0, w: 1, h: 1 } : { x: left, y: top, w: right - left + 1, h: bottom - top + 1 };
};

/** Empty pixels between the frames. */
const FRAME_GAP = 2;
const MAX_SHEET_WIDTH = 4096;

const sizeOnSheet = ({ crop, rotated }: PlacedFrame) => (rotated ? { w: crop.h, h: crop.w } : { w: crop.w, h: crop.h });

/** Sets the places of the frames: in rows, highest first. Returns the size of the sheet, which is about a square. */
const packFrames = (frames: readonly PlacedFrame[]) => {
  const area = frames.reduce((sum, { crop }) => sum + (crop.w + FRAME_GAP) * (crop.h + FRAME_GAP), 0);
  const widestFrame = Math.max(...frames.map((frame) => sizeOnSheet(frame).w));
  // Rows are never quite full, so the square is a little larger than the area of the frames.
  const squareSide = Math.ceil(Math.sqrt(area * 1.08) / 4) * 4;
  const width = Math.min(MAX_SHEET_WIDTH, Math.max(widestFrame + 2 * FRAME_GAP, squareSide));
  let x = FRAME_GAP;
  let y = FRAME_GAP;
  let rowHeight = 0;
  for (const frame of frames.toSorted((a, b) => sizeOnSheet(b).h - sizeOnSheet(a).h)) {
    const { w, h } = sizeOnSheet(frame);
    if (x + w + FRAME_GAP > width) {
      x = FRAME_GAP;
      y += rowHeight + FRAME_GAP;
      rowHeight = 0;
    }
    frame.x = x;
    frame.y = y;
    x += w + FRAME_GAP;
    rowHeight = Math.max(rowHeight, h);
  }
  return { width, height: y + rowHeight + FRAME_GAP };
};

const renderSheet = (frames: readonly PlacedFrame[], { width, height }: { width: number; height: number }): Canvas => {
  const canvas = createCanvas(width, height);
  const g = canvas.getContext('2d');
  for (const { frame, crop, rotated, x, y } of frames) {
    g.save();
    g.translate(x + (rotated ? crop.h : 0), y);
    if (rotated) g.rotate(Math.PI / 2);
    g.drawImage(frame.canvas, crop.x, crop.y, crop.w, crop.h, 0, 0, crop.w, crop.h);
    g.restore();
  }
  return canvas;
};

const describeSheet = (frames: readonly PlacedFrame[], format: SheetFormat, picture: Canvas): string =>
  serializePlist({
    frames: Object.fromEntries(frames.map((item) => [`${item.frame.name}.png`, describeFrame(item, format)])),
    metadata: { format, size: `{${picture.width},${picture.height}}` },
  });

const describeFrame = ({ frame, crop, rotated, x, y }: PlacedFrame, format: SheetFormat): PlistDict => {
  const { width, height } = frame.canvas;
  const [originX, originY] = frame.origin ?? [0, 0];
  const offsetX = crop.x - originX;
  const offsetY = crop.y - originY;
  const rect = `{{${x},${y}},{${crop.w},${crop.h}}}`;
  const offset = `{${offsetX},${offsetY}}`;
  switch (format) {
    case 0:
      return { x, y, width: crop.w, height: crop.h, offsetX, offsetY, originalWidth: width, originalHeight: height };
    case 3:
      return {
        textureRect: rect,
        spriteOffset: offset,
        textureRotated: rotated,
        spriteSourceSize: `{${width},${height}}`,
      };
    case 1:
    case 2:
      return { frame: rect, offset, rotated, sourceSize: `{${width},${height}}` };
  }
};

interface PlistDict {
  [key: string]: string | number | boolean | PlistDict;
}

const escapeXml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;');

const serializePlistValue = (value: PlistDict[string]): string => {
  if (typeof value === 'string') return `<string>${escapeXml(value)}</string>`;
  if (typeof value === 'number')
    return Number.isInteger(value) ? `<integer>${value}</integer>` : `<real>${value}</real>`;
  if (typeof value === 'boolean') return value ? '<true/>' : '<false/>';
  const members = Object.entries(value).map(
    ([key, member]) => `<key>${escapeXml(key)}</key>${serializePlistValue(member)}`,
  );
  return `<dict>${members.join('\n')}</dict>`;
};

const serializePlist = (root: PlistDict) =>
  `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple Computer//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">${serializePlistValue(root)}</plist>
`;
