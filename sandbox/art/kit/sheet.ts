import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { type ArtJob, encode } from './job';

/** Format number of a sheet's description: it decides how the frames' entries are written. */
export type SheetFormat = 0 | 1 | 2 | 3;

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

interface Placed {
  frame: SheetFrame;
  /** Part of the frame's canvas that is kept. */
  from: { x: number; y: number; w: number; h: number };
  rotated: boolean;
  x: number;
  y: number;
}

/** A sheet: `path` + ".plist" describes the frames in `path` + ".png". */
export const sheet = (
  path: string,
  frames: () => readonly SheetFrame[],
  options: SheetOptions = {},
  cost = 200,
): ArtJob => ({
  paths: [`${path}.plist`, `${path}.png`],
  cost,
  make: () => {
    const placed = frames().map((frame) => place(frame, options));
    const picture = pack(placed);
    return [describe(placed, options.format ?? 2, picture), encode(picture)];
  },
});

const place = (frame: SheetFrame, { rotate = false, trim = true, format = 2 }: SheetOptions): Placed => {
  const { width, height } = frame.canvas;
  const from = trim ? visiblePart(frame.canvas) : { x: 0, y: 0, w: width, h: height };
  return { frame, from, rotated: rotate && format !== 0 && from.w > from.h, x: 0, y: 0 };
};

/** Smallest rectangle that holds everything visible; one empty pixel when nothing is. */
const visiblePart = (canvas: Canvas) => {
  const { width, height } = canvas;
  const bytes = canvas.getContext('2d').getImageData(0, 0, width, height).data;
  const pixels = new Uint32Array(bytes.buffer, bytes.byteOffset, width * height);
  let [left, top, right, bottom] = [width, height, -1, -1];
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

const gap = 2;
const taken = (p: Placed) => (p.rotated ? { w: p.from.h, h: p.from.w } : { w: p.from.w, h: p.from.h });

/** Lays the frames in rows, highest first, and draws them. */
const pack = (placed: Placed[]): Canvas => {
  const area = placed.reduce((sum, p) => sum + (p.from.w + gap) * (p.from.h + gap), 0);
  const widest = Math.max(...placed.map((p) => taken(p).w));
  const width = Math.min(4096, Math.max(widest + 2 * gap, Math.ceil(Math.sqrt(area * 1.08) / 4) * 4));
  let [x, y, row] = [gap, gap, 0];
  for (const p of [...placed].sort((a, b) => taken(b).h - taken(a).h)) {
    const { w, h } = taken(p);
    if (x + w + gap > width) {
      x = gap;
      y += row + gap;
      row = 0;
    }
    p.x = x;
    p.y = y;
    x += w + gap;
    row = Math.max(row, h);
  }
  const canvas = createCanvas(width, y + row + gap);
  const g = canvas.getContext('2d');
  for (const p of placed) {
    const { x: fromX, y: fromY, w, h } = p.from;
    g.save();
    g.translate(p.x + (p.rotated ? h : 0), p.y);
    if (p.rotated) g.rotate(Math.PI / 2);
    g.drawImage(p.frame.canvas, fromX, fromY, w, h, 0, 0, w, h);
    g.restore();
  }
  return canvas;
};

const describe = (placed: readonly Placed[], format: SheetFormat, picture: Canvas): string =>
  plist({
    frames: Object.fromEntries(placed.map((p) => [`${p.frame.name}.png`, entry(p, format)])),
    metadata: { format, size: `{${picture.width},${picture.height}}` },
  });

const entry = ({ frame, from, rotated, x, y }: Placed, format: SheetFormat): PlistDict => {
  const { width, height } = frame.canvas;
  const origin = frame.origin ?? [0, 0];
  const offsetX = from.x - origin[0];
  const offsetY = from.y - origin[1];
  const rect = `{{${x},${y}},{${from.w},${from.h}}}`;
  const offset = `{${offsetX},${offsetY}}`;
  switch (format) {
    case 0:
      return { x, y, width: from.w, height: from.h, offsetX, offsetY, originalWidth: width, originalHeight: height };
    case 3:
      return {
        textureRect: rect,
        spriteOffset: offset,
        textureRotated: rotated,
        spriteSourceSize: `{${width},${height}}`,
      };
    default:
      return { frame: rect, offset, rotated, sourceSize: `{${width},${height}}` };
  }
};

interface PlistDict {
  [key: string]: string | number | boolean | PlistDict;
}

const escapeXml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;');

const plistValue = (value: PlistDict[string]): string => {
  if (typeof value === 'string') return `<string>${escapeXml(value)}</string>`;
  if (typeof value === 'number')
    return Number.isInteger(value) ? `<integer>${value}</integer>` : `<real>${value}</real>`;
  if (typeof value === 'boolean') return value ? '<true/>' : '<false/>';
  const members = Object.entries(value).map(([key, member]) => `<key>${escapeXml(key)}</key>${plistValue(member)}`);
  return `<dict>${members.join('\n')}</dict>`;
};

const plist = (root: PlistDict) =>
  `<?xml version="1.0" encoding="UTF-8"?>
<!DOCTYPE plist PUBLIC "-//Apple Computer//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
<plist version="1.0">${plistValue(root)}</plist>
`;
