/*
 * Works in two passes, because the sheet's height is known only after the last picture is placed.
 * The loop over the jobs loads the matching pictures and fixes their positions in rows, with `x`,
 * `y` and `rowHeight` carried on from job to job. Then the canvas is created, painted and written.
 */
import { writeFileSync } from 'node:fs';
import { basename } from 'node:path';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { allJobs } from './jobs';
import { loadFont } from './kit/fonts';

/** Shows pictures of the package on one sheet: `npx tsx sandbox/art/preview.ts <out.png> <part of a path> [width]`. */
const [outputFile, pathPart = '', sheetWidth = '1400'] = process.argv.slice(2);
if (!outputFile) throw new Error('Where should the sheet go?');
const width = Number(sheetWidth);
const MARGIN = 6;
const GAP = 8;
/** Height of the name under each picture. */
const NAME_HEIGHT = 12;
/** Width that the name needs, even under a small picture. */
const MIN_COLUMN_WIDTH = 60;

type Picture = Awaited<ReturnType<typeof loadImage>>;
const shown: { name: string; image: Picture; x: number; y: number }[] = [];
let x = MARGIN;
let y = MARGIN;
let rowHeight = 0;
for (const job of allJobs()) {
  // One matching PNG path is enough: the job's other PNGs are then shown too.
  if (!job.paths.some((path) => path.endsWith('.png') && path.includes(pathPart))) continue;
  const contents = job.make();
  for (const [i, path] of job.paths.entries()) {
    // Contents are paired with paths by index, so both must have the same order.
    const content = contents[i];
    if (!path.endsWith('.png') || !(content instanceof Uint8Array)) continue;
    const image = await loadImage(Buffer.from(content));
    const columnWidth = Math.max(image.width, MIN_COLUMN_WIDTH);
    // At the default width, 300 pixels at x = 1100 would need 1406, so a new row starts.
    if (x + columnWidth + MARGIN > width) {
      x = MARGIN;
      y += rowHeight + GAP;
      rowHeight = 0;
    }
    shown.push({ name: basename(path, '.png'), image, x, y });
    x += columnWidth + GAP;
    rowHeight = Math.max(rowHeight, image.height + NAME_HEIGHT);
  }
}

/**
 * `y` is still the top of the last row, so its height is added here.
 */
const canvas = createCanvas(width, y + rowHeight + MARGIN);
const g = canvas.getContext('2d');
g.fillStyle = '#5a6650';
g.fillRect(0, 0, canvas.width, canvas.height);
g.font = loadFont('sans', 9);
g.fillStyle = '#fff';
for (const picture of shown) {
  g.drawImage(picture.image, picture.x, picture.y);
  // The text's y is its baseline, which leaves 3 of the 12 pixels for descenders.
  g.fillText(picture.name, picture.x, picture.y + picture.image.height + 9);
}
writeFileSync(outputFile, canvas.toBuffer('image/png'));
console.log(`${shown.length} pictures, ${canvas.width} x ${canvas.height}`);
