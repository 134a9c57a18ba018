import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { type ArtJob, encodeImage } from '../../kit/job';
import { encodeSkeleton, type SkeletonSource } from './encode';

export interface AtlasPart {
  name: string;
  canvas: Canvas;
}

const GAP_PIXELS = 2;
const MIN_ATLAS_WIDTH = 512;

/** Draws the parts in rows into one picture, and describes where each lies. */
const packAtlas = (name: string, parts: readonly AtlasPart[]) => {
  const width = Math.max(MIN_ATLAS_WIDTH, ...parts.map(({ canvas }) => canvas.width + GAP_PIXELS));
  let x = 0;
  let y = 0;
  let rowHeight = 0;
  const places = parts.map(({ name: part, canvas }) => {
    if (x + canvas.width > width) {
      x = 0;
      y += rowHeight + GAP_PIXELS;
      rowHeight = 0;
    }
    const place = { name: part, x, y, width: canvas.width, height: canvas.height };
    x += canvas.width + GAP_PIXELS;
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
  createSkeleton: () => { source: SkeletonSource; parts: readonly AtlasPart[] },
  costMs = 120,
): ArtJob => ({
  paths: ['_ske.dbbin', '_tex.json', '_tex.png'].map((end) => `resources/Animation/${folder}/${name}${end}`),
  costMs,
  make: () => {
    const { source, parts } = createSkeleton();
    const { picture, description } = packAtlas(name, parts);
    return [encodeSkeleton(source), JSON.stringify(description), encodeImage(picture)];
  },
});
