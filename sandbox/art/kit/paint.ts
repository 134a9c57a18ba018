import { type Canvas, createCanvas, type SKRSContext2D } from '@napi-rs/canvas';

export type Context = SKRSContext2D;
export type ColorStop = readonly [offset: number, color: string];

/** The angle of a whole circle. */
export const FULL_CIRCLE = 2 * Math.PI;

/** Makes a canvas of the given size and paints on it. */
export const renderCanvas = (width: number, height: number, paint: (g: Context) => void): Canvas => {
  const canvas = createCanvas(Math.round(width), Math.round(height));
  paint(canvas.getContext('2d'));
  return canvas;
};

/** A linear gradient from one point to another. */
export const linearGradient = (g: Context, x0: number, y0: number, x1: number, y1: number, ...stops: ColorStop[]) => {
  const gradient = g.createLinearGradient(x0, y0, x1, y1);
  for (const [offset, color] of stops) gradient.addColorStop(offset, color);
  return gradient;
};

/** A radial gradient from a centre outwards. */
export const radialGradient = (g: Context, x: number, y: number, radius: number, ...stops: ColorStop[]) => {
  const gradient = g.createRadialGradient(x, y, 0, x, y, radius);
  for (const [offset, color] of stops) gradient.addColorStop(offset, color);
  return gradient;
};

/** Begins a path with a rounded rectangle. The radius may be greater than fits. */
export const traceRoundRect = (g: Context, x: number, y: number, w: number, h: number, radius: number) => {
  g.beginPath();
  g.roundRect(x, y, w, h, Math.max(0, Math.min(radius, w / 2, h / 2)));
};

/** Paints, then restores the context's state. */
export const paintAndRestore = (g: Context, paint: () => void) => {
  g.save();
  paint();
  g.restore();
};
