import { writeFileSync } from 'node:fs';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import { allJobs } from './jobs';
import { font } from './kit/fonts';

/** Shows pictures of the package on one sheet: `npx tsx sandbox/art/preview.ts <out.png> <part of a path> [width]`. */
const [out, wanted = '', widest = '1400'] = process.argv.slice(2);
if (!out) throw new Error('Where should the sheet go?');
const width = Number(widest);
const shown: { path: string; image: Awaited<ReturnType<typeof loadImage>> }[] = [];
for (const job of allJobs()) {
  if (!job.paths.some((path) => path.endsWith('.png') && path.includes(wanted))) continue;
  const contents = job.make();
  for (const [i, path] of job.paths.entries()) {
    const content = contents[i];
    if (path.endsWith('.png') && content instanceof Uint8Array)
      shown.push({ path, image: await loadImage(Buffer.from(content)) });
  }
}
let [x, y, row] = [6, 6, 0];
const places = shown.map(({ image }) => {
  const w = Math.max(image.width, 60);
  if (x + w + 6 > width) {
    x = 6;
    y += row + 8;
    row = 0;
  }
  const place = { x, y };
  x += w + 8;
  row = Math.max(row, image.height + 12);
  return place;
});
const canvas = createCanvas(width, y + row + 6);
const g = canvas.getContext('2d');
g.fillStyle = '#5a6650';
g.fillRect(0, 0, canvas.width, canvas.height);
g.font = font('sans', 9);
shown.forEach(({ path, image }, i) => {
  const place = places[i];
  if (!place) return;
  g.drawImage(image, place.x, place.y);
  g.fillStyle = '#fff';
  g.fillText(path.slice(path.lastIndexOf('/') + 1).replace('.png', ''), place.x, place.y + image.height + 9);
});
writeFileSync(out, canvas.toBuffer('image/png'));
console.log(`${shown.length} pictures, ${canvas.width} x ${canvas.height}`);
