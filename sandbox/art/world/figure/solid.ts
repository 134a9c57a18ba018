import { type Station, smoothCurve } from '../../kit/smooth-curve';

/** A point of a model: to its right, forward and up. `scale` of `View` gives the pixels for a unit. */
export type Point = readonly [right: number, forward: number, up: number];

/** How a surface looks. */
export interface Paint {
  dark: Rgb;
  base: Rgb;
  light: Rgb;
  /** 0 cloth, 1 polished metal. */
  shine: number;
}

type Rgb = readonly [number, number, number];

/**
 * Balls of radius `ra` and `rb` around `a` and `b`, and all that lies between them. `flat` presses this thin along an
 * axis, as for a blade: 0.2 leaves a fifth of the thickness.
 */
export interface Solid {
  paint: Paint;
  a: Point;
  ra: number;
  b: Point;
  rb: number;
  flat?: { axis: Point; by: number };
}

const rgb = (hex: string): Rgb => {
  const value = Number.parseInt(hex.slice(1), 16);
  return [value >> 16, (value >> 8) & 255, value & 255];
};

const mix = (a: Rgb, b: Rgb, t: number): Rgb => [
  a[0] + (b[0] - a[0]) * t,
  a[1] + (b[1] - a[1]) * t,
  a[2] + (b[2] - a[2]) * t,
];

const night = rgb('#1a1030');
const sun = rgb('#fff0c8');
const paints = new Map<string, Paint>();

/** Paint of a colour such as "#7a1f24": shadows turn violet, lit sides warm. */
export const paint = (color: string, shine = 0): Paint => {
  const key = `${color}${shine}`;
  const known = paints.get(key);
  if (known) return known;
  const base = rgb(color);
  const made = { dark: mix(base, night, 0.58), base, light: mix(base, sun, 0.42), shine };
  paints.set(key, made);
  return made;
};

export const limb = (look: Paint, a: Point, ra: number, b: Point, rb: number, flat?: Solid['flat']): Solid => ({
  paint: look,
  a,
  ra,
  b,
  rb,
  flat,
});

export const ball = (look: Paint, at: Point, radius: number, flat?: Solid['flat']): Solid =>
  limb(look, at, radius, at, radius, flat);

/** A smooth body through points, each with its radius: no joints are seen. */
export const flow = (look: Paint, ...stations: readonly Station[]): Solid[] => {
  const points = smoothCurve(stations, 5).map(([right, forward, up, radius]) => ({
    place: [right, forward, up] as const,
    radius: Math.max(0.2, radius),
  }));
  return points.slice(1).map(({ place, radius }, i) => {
    const from = points[i];
    return from ? limb(look, from.place, from.radius, place, radius) : ball(look, place, radius);
  });
};

export const add = (a: Point, b: Point, times = 1): Point => [
  a[0] + b[0] * times,
  a[1] + b[1] * times,
  a[2] + b[2] * times,
];

export const between = (a: Point, b: Point, t: number): Point => [
  a[0] + (b[0] - a[0]) * t,
  a[1] + (b[1] - a[1]) * t,
  a[2] + (b[2] - a[2]) * t,
];

export const dot = (a: Point, b: Point) => a[0] * b[0] + a[1] * b[1] + a[2] * b[2];

export const cross = (a: Point, b: Point): Point => [
  a[1] * b[2] - a[2] * b[1],
  a[2] * b[0] - a[0] * b[2],
  a[0] * b[1] - a[1] * b[0],
];

export const unit = (a: Point): Point => {
  const length = Math.hypot(...a) || 1;
  return [a[0] / length, a[1] / length, a[2] / length];
};

/** The same solids with every point moved by `move`; an axis turns with them. */
export const moved = (solids: readonly Solid[], move: (point: Point) => Point): Solid[] => {
  const origin = move([0, 0, 0]);
  const turned = (axis: Point) => unit(add(move(axis), origin, -1));
  return solids.map((solid) => ({
    ...solid,
    a: move(solid.a),
    b: move(solid.b),
    flat: solid.flat && { axis: turned(solid.flat.axis), by: solid.flat.by },
  }));
};
