import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { type ArtJob, encode } from '../../kit/job';
import { encodeSkeleton, type SkeletonSource } from './encode';

export interface Part {
  name: string;
  canvas: Canvas;
}

const gap = 2;

/** The parts side by side in one picture, and where each lies. */
const pack = (name: string, parts: readonly Part[]) => {
  const width = Math.max(512, ...parts.map(({ canvas }) => canvas.width + gap));
  let x = 0;
  let y = 0;
  let rowHeight = 0;
  const places = parts.map(({ name: part, canvas }) => {
    if (x + canvas.width > width) {
      x = 0;
      y += rowHeight + gap;
      rowHeight = 0;
    }
    const place = { name: part, x, y, width: canvas.width, height: canvas.height };
    x += canvas.width + gap;
    rowHeight = Math.max(rowHeight, canvas.height);
    return place;
  });
  const picture = createCanvas(width, y + rowHeight);
  const g = picture.getContext('2d');
  parts.forEach(({ canvas }, i) => {
    g.drawImage(canvas, places[i]?.x ?? 0, places[i]?.y ?? 0);
  });
  const description = { name, imagePath: `${name}_tex.png`, width, height: picture.height, SubTexture: places };
  return { picture, description };
};

/** The three files of a skeletal animation. */
export const skeletonJob = (
  folder: string,
  name: string,
  createSkeleton: () => { source: SkeletonSource; parts: readonly Part[] },
  cost = 120,
): ArtJob => ({
  paths: ['_ske.dbbin', '_tex.json', '_tex.png'].map((end) => `resources/Animation/${folder}/${name}${end}`),
  cost,
  make: () => {
    const { source, parts } = createSkeleton();
    const { picture, description } = pack(name, parts);
    return [encodeSkeleton(source), JSON.stringify(description), encode(picture)];
  },
});
