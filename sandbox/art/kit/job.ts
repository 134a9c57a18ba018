import type { Canvas } from '@napi-rs/canvas';

/** Something that the generator can make: one or more files of the resource package, always the same bytes. */
export interface ArtJob {
  /** Files below the package's root, in the order in which `make` gives their contents. */
  paths: readonly string[];
  /** Rough time in milliseconds; long jobs start first. */
  costMs: number;
  make(): readonly (Uint8Array | string)[];
}

/** A file that is no picture: text, JSON or bytes. */
export const fileJob = (path: string, make: () => Uint8Array | string, costMs = 1): ArtJob => ({
  paths: [path],
  costMs,
  make: () => [make()],
});

/** One picture in a file of its own. */
export const pictureJob = (path: string, draw: () => Canvas, costMs = 2): ArtJob => ({
  paths: [path],
  costMs,
  make: () => [encodeImage(draw())],
});

const MIN_WEBP_PIXELS = 32 * 32;
/** From 0 to 100. */
const WEBP_QUALITY = 92;

/**
 * Small pictures are PNG. Larger ones are WebP with a loss that can't be seen.
 * Browsers go by the content, so the file may still be called ".png".
 */
export const encodeImage = (canvas: Canvas): Uint8Array =>
  canvas.width * canvas.height < MIN_WEBP_PIXELS
    ? canvas.toBuffer('image/png')
    : canvas.toBuffer('image/webp', WEBP_QUALITY);
