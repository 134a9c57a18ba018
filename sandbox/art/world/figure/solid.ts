import { parseHexColor, type Rgb } from '../../kit/color';
import { subdivideCurve, type TubePoint } from '../../kit/smooth-curve';
import { addScaled, normalize } from '../../kit/vector';

/** A point or direction of a model: to its right, forward and up. `RenderOptions` give the size of a unit. */
export type Point = readonly [right: number, forward: number, up: number];

/** How a surface looks. */
export interface Material {
  dark: Rgb;
  base: Rgb;
  light: Rgb;
  /** 0 cloth, 1 polished metal. */
  shininess: number;
}

/** Makes a solid thin along an axis, as for a blade: a factor of 0.2 leaves a fifth of the thickness. */
export interface Flattening {
  axis: Point;
  factor: number;
}

/** A round cone: balls of radius `radiusA` and `radiusB` around `a` and `b`, and all that lies between them. */
export interface Solid {
  material: Material;
  a: Point;
  radiusA: number;
  b: Point;
  radiusB: number;
  flattening?: Flattening;
}

const lerpColor = (a: Rgb, b: Rgb, t: number): Rgb => [
  a[0] + (b[0] - a[0]) * t,
  a[1] + (b[1] - a[1]) * t,
  a[2] + (b[2] - a[2]) * t,
];

const shadowTint = parseHexColor('#1a1030');
const highlightTint = parseHexColor('#fff0c8');
const materialCache = new Map<string, Material>();

/** The material of a colour such as "#7a1f24": its shadows turn violet, its lit sides warm. */
export const createMaterial = (color: string, shininess = 0): Material => {
  const key = `${color}${shininess}`;
  const cached = materialCache.get(key);
  if (cached) return cached;
  const base = parseHexColor(color);
  const material = {
    dark: lerpColor(base, shadowTint, 0.58),
    base,
    light: lerpColor(base, highlightTint, 0.42),
    shininess,
  };
  materialCache.set(key, material);
  return material;
};

export const createRoundCone = (
  material: Material,
  a: Point,
  radiusA: number,
  b: Point,
  radiusB: number,
  flattening?: Flattening,
): Solid => ({ material, a, radiusA, b, radiusB, flattening });

export const createSphere = (material: Material, center: Point, radius: number, flattening?: Flattening): Solid =>
  createRoundCone(material, center, radius, center, radius, flattening);

const TUBE_SECTIONS_PER_POINT = 5;
const MIN_TUBE_RADIUS = 0.2;

/** A tube that runs smoothly through points, each with its radius. It consists of short round cones. */
export const createSmoothTube = (material: Material, ...points: readonly TubePoint[]): Solid[] => {
  const sections = subdivideCurve(points, TUBE_SECTIONS_PER_POINT).map(([right, forward, up, radius]) => ({
    center: [right, forward, up] as const,
    radius: Math.max(MIN_TUBE_RADIUS, radius),
  }));
  return sections.slice(1).map(({ center, radius }, i) => {
    const previous = sections[i];
    return previous
      ? createRoundCone(material, previous.center, previous.radius, center, radius)
      : createSphere(material, center, radius);
  });
};

/** Moves and turns solids: `transform` gives the new place of each point. Their radii stay. */
export const transformSolids = (solids: readonly Solid[], transform: (point: Point) => Point): Solid[] => {
  const origin = transform([0, 0, 0]);
  const transformDirection = (direction: Point) => normalize(addScaled(transform(direction), origin, -1));
  return solids.map((solid) => ({
    ...solid,
    a: transform(solid.a),
    b: transform(solid.b),
    flattening: solid.flattening && {
      axis: transformDirection(solid.flattening.axis),
      factor: solid.flattening.factor,
    },
  }));
};
