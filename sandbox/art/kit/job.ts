import type { Canvas } from '@napi-rs/canvas';

/** Something that the generator can make: one or more files of the resource package, always the same bytes. */
export interface ArtJob {
  /** Files below the package's root, in the order in which `make` gives their contents. */
  paths: readonly string[];
  /** Rough time in milliseconds; long jobs start first. */
  cost: number;
  make(): readonly (Uint8Array | string)[];
}

/** A file that is no picture: text, JSON or bytes. */
export const fileJob = (path: string, make: () => Uint8Array | string, cost = 1): ArtJob => ({
  paths: [path],
  cost,
  make: () => [make()],
});

/** One picture in a file of its own. */
export const picture = (path: string, draw: () => Canvas, cost = 2): ArtJob => ({
  paths: [path],
  cost,
  make: () => [encode(draw())],
});

const largeFrom = 32 * 32;
const quality = 92;

/**
 * Small pictures are PNG. Larger ones are WebP with a loss that can't be seen.
 * Browsers go by the content, so the file may still be called ".png".
 */
export const encode = (canvas: Canvas): Uint8Array =>
  canvas.width * canvas.height < largeFrom ? canvas.toBuffer('image/png') : canvas.toBuffer('image/webp', quality);
