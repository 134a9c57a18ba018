import { type Canvas, createCanvas } from '@napi-rs/canvas';
import type { Paint, Point, Solid } from './solid';

/** How far the camera looks down at the ground, in radians. */
const tilt = 0.5;
const tiltCos = Math.cos(tilt);
const tiltSin = Math.sin(tilt);
/** Towards the light: from the upper left, above the viewer's shoulder. */
const light: Vector = { x: -0.46, y: 0.66, z: 0.59 };
/** Each pixel is the mean of `fine` × `fine` fine pixels. */
const fine = 2;
const outline = [20, 12, 18] as const;
const emptyDepth = -1e9;

export interface View {
  /** Where the model looks, in eighths of a turn: 0 is up the screen, then clockwise. Fractions are allowed. */
  dir: number;
  /** Pixels for a unit of the model. */
  scale: number;
  /** Radii of the shadow on the ground, in units of the model. */
  shadow?: readonly [number, number];
  /** What hides the solids without being drawn: the body under a layer of clothes. */
  hiddenBy?: readonly Solid[];
}

export interface Drawn {
  canvas: Canvas;
  /** Where the model's point [0, 0, 0] lies on the canvas. */
  foot: readonly [number, number];
}

/** On the screen: x right, y up, z towards the viewer. */
interface Vector {
  x: number;
  y: number;
  z: number;
}

const minus = (a: Vector, b: Vector): Vector => ({ x: a.x - b.x, y: a.y - b.y, z: a.z - b.z });
const dot = (a: Vector, b: Vector) => a.x * b.x + a.y * b.y + a.z * b.z;

/** A solid as it lies on the screen, in pixels. */
interface Shape {
  paint: Paint;
  /** False if it only hides what is behind it. */
  drawn: boolean;
  a: Vector;
  ra: number;
  b: Vector;
  rb: number;
  /** The axis along which the solid is pressed, and how much space is stretched along it to make the solid round. */
  axis: Vector;
  stretch: number;
}

/** What was drawn at each fine pixel. The buffers are used again for the next figure. */
let depth = new Float32Array(0);
let colors = new Float32Array(0);
let seen = new Uint8Array(0);

/** Draws solids with a depth buffer: each pixel shows the nearest one. */
export const render = (solids: readonly Solid[], view: View): Drawn => {
  const toScreen = projectionOf(view);
  const shapes = [
    ...(view.hiddenBy ?? []).map((solid) => shapeOf(solid, toScreen, view.scale, { drawn: false })),
    ...solids.map((solid) => shapeOf(solid, toScreen, view.scale, { drawn: true })),
  ];
  const box = bounds(shapes, view);
  const width = box.right - box.left;
  const height = box.bottom - box.top;
  const w = width * fine;
  const h = height * fine;
  if (depth.length < w * h) {
    depth = new Float32Array(w * h);
    colors = new Float32Array(w * h * 3);
    seen = new Uint8Array(w * h);
  }
  depth.fill(emptyDepth, 0, w * h);
  seen.fill(0, 0, w * h);
  for (const shape of shapes) drawShape(shape, box.left, box.top, w, h);
  return { canvas: shrink(width, height, box, view), foot: [-box.left, -box.top] };
};

type ToScreen = (point: Point) => Vector;

const projectionOf = ({ dir }: Pick<View, 'dir'>): ToScreen => {
  const yaw = (dir * Math.PI) / 4;
  const sin = Math.sin(yaw);
  const cos = Math.cos(yaw);
  return ([right, forward, up]) => {
    const near = sin * right - cos * forward;
    return {
      x: cos * right + sin * forward,
      y: up * tiltCos - near * tiltSin,
      z: near * tiltCos + up * tiltSin,
    };
  };
};

const shapeOf = (solid: Solid, toScreen: ToScreen, scale: number, { drawn }: Pick<Shape, 'drawn'>): Shape => {
  const inPixels = (point: Point): Vector => {
    const { x, y, z } = toScreen(point);
    return { x: x * scale, y: y * scale, z: z * scale };
  };
  return {
    paint: solid.paint,
    drawn,
    a: inPixels(solid.a),
    ra: solid.ra * scale,
    b: inPixels(solid.b),
    rb: solid.rb * scale,
    axis: solid.flat ? toScreen(solid.flat.axis) : { x: 0, y: 0, z: 1 },
    stretch: solid.flat ? 1 / solid.flat.by - 1 : 0,
  };
};

const bounds = (shapes: readonly Shape[], { shadow, scale }: View) => {
  let [left, top, right, bottom] = shadow
    ? [-shadow[0] * scale, -shadow[1] * scale, shadow[0] * scale, shadow[1] * scale]
    : [0, 0, 1, 1];
  for (const { drawn, a, ra, b, rb } of shapes) {
    if (!drawn) continue;
    left = Math.min(left, a.x - ra, b.x - rb);
    right = Math.max(right, a.x + ra, b.x + rb);
    top = Math.min(top, -a.y - ra, -b.y - rb);
    bottom = Math.max(bottom, -a.y + ra, -b.y + rb);
  }
  return {
    left: Math.floor(left) - 2,
    top: Math.floor(top) - 2,
    right: Math.ceil(right) + 2,
    bottom: Math.ceil(bottom) + 2,
  };
};

/** Sends a ray through each fine pixel at the shape, and draws the pixel if nothing nearer is there. */
const drawShape = (shape: Shape, left: number, top: number, w: number, h: number) => {
  const { a, ra, b, rb } = shape;
  const cone = coneOf(shape);
  const firstColumn = Math.max(0, Math.floor((Math.min(a.x - ra, b.x - rb) - left) * fine));
  const endColumn = Math.min(w, Math.ceil((Math.max(a.x + ra, b.x + rb) - left) * fine));
  const firstRow = Math.max(0, Math.floor((Math.min(-a.y - ra, -b.y - rb) - top) * fine));
  const endRow = Math.min(h, Math.ceil((Math.max(-a.y + ra, -b.y + rb) - top) * fine));
  for (let row = firstRow; row < endRow; row++) {
    const y = -((row + 0.5) / fine + top);
    for (let column = firstColumn; column < endColumn; column++) {
      const x = (column + 0.5) / fine + left;
      const hit = hitCone(cone, minus(stretched(shape, { x, y, z: 0 }), cone.a));
      if (!hit) continue;
      const at = row * w + column;
      const z = -hit.distance / cone.rayStretch;
      if (z <= (depth[at] ?? 0)) continue;
      depth[at] = z;
      seen[at] = shape.drawn ? 1 : 0;
      if (shape.drawn) shade(at * 3, shape.paint, stretched(shape, hit.normal));
    }
  }
};

/** Where a point or direction lies in the stretched space in which the shape is round. */
const stretched = ({ axis, stretch }: Shape, vector: Vector): Vector => {
  const more = dot(vector, axis) * stretch;
  return { x: vector.x + axis.x * more, y: vector.y + axis.y * more, z: vector.z + axis.z * more };
};

/** A shape in its stretched space, a cone with two round ends, with all that is the same for each ray. */
const coneOf = (shape: Shape) => {
  const { ra, rb } = shape;
  const a = stretched(shape, shape.a);
  const line = minus(stretched(shape, shape.b), a);
  const away = stretched(shape, { x: 0, y: 0, z: -1 });
  const rayStretch = Math.hypot(away.x, away.y, away.z);
  const ray: Vector = { x: away.x / rayStretch, y: away.y / rayStretch, z: away.z / rayStretch };
  const narrowing = ra - rb;
  const lineSquared = dot(line, line);
  const lineDotRay = dot(line, ray);
  const sideSquared = lineSquared - narrowing * narrowing;
  const k2 = sideSquared - lineDotRay * lineDotRay;
  // There is no side if one end lies within the other, or if the rays run along it.
  const hasSide = sideSquared > 1e-6 && Math.abs(k2) > 1e-6;
  return { a, ra, rb, line, ray, rayStretch, narrowing, lineSquared, lineDotRay, sideSquared, k2, hasSide };
};
type Cone = ReturnType<typeof coneOf>;

interface Hit {
  distance: number;
  /** Points out of the surface, with any length. */
  normal: Vector;
}

/** Where a ray first meets the cone. `start` is the ray's start, seen from the cone's end `a`. */
const hitCone = (cone: Cone, start: Vector): Hit | undefined => {
  const { ra, rb, line, ray, narrowing, lineSquared, lineDotRay, sideSquared, k2 } = cone;
  if (cone.hasSide) {
    // The distance solves k2 · distance² + 2 · k1 · distance + k0 = 0.
    const lineDotStart = dot(line, start);
    const k1 = sideSquared * dot(ray, start) - lineDotStart * lineDotRay + lineDotRay * narrowing * ra;
    const k0 =
      sideSquared * dot(start, start) -
      lineDotStart * lineDotStart +
      lineDotStart * narrowing * ra * 2 -
      lineSquared * ra * ra;
    const discriminant = k1 * k1 - k0 * k2;
    if (discriminant < 0) return undefined;
    const distance = (-Math.sqrt(discriminant) - k1) / k2;
    const along = lineDotStart - ra * narrowing + distance * lineDotRay;
    if (along > 0 && along < sideSquared) {
      const normal: Vector = {
        x: sideSquared * (start.x + distance * ray.x) - line.x * along,
        y: sideSquared * (start.y + distance * ray.y) - line.y * along,
        z: sideSquared * (start.z + distance * ray.z) - line.z * along,
      };
      return { distance, normal };
    }
  }
  const hitA = hitBall(ray, start, ra);
  const hitB = hitBall(ray, minus(start, line), rb);
  if (!hitA || !hitB) return hitA ?? hitB;
  return hitB.distance < hitA.distance ? hitB : hitA;
};

/** Where a ray first meets a ball. `start` is the ray's start, seen from the ball's middle. */
const hitBall = (ray: Vector, start: Vector, radius: number): Hit | undefined => {
  const rayDotStart = dot(ray, start);
  const discriminant = rayDotStart * rayDotStart - dot(start, start) + radius * radius;
  if (discriminant <= 0) return undefined;
  const distance = -rayDotStart - Math.sqrt(discriminant);
  const normal: Vector = {
    x: start.x + distance * ray.x,
    y: start.y + distance * ray.y,
    z: start.z + distance * ray.z,
  };
  return { distance, normal };
};

/** 0 up to `from`, 1 beyond `to`, and a smooth rise between them. */
const soft = (from: number, to: number, value: number) => {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)));
  return t * t * (3 - 2 * t);
};

/** Writes the colour of a surface that faces along `normal` to the place `at` in `colors`. */
const shade = (at: number, paint: Paint, normal: Vector) => {
  const length = Math.sqrt(dot(normal, normal)) || 1;
  const lit = dot(normal, light) / length;
  const body = soft(-0.35, 0.55, lit);
  const gloss = soft(0.62 + paint.shine * 0.1, 1, lit) * (0.75 + paint.shine * 0.6);
  // Metal mirrors the dark ground in a band below its highlight.
  const band = paint.shine * 0.45 * (1 - soft(0, 0.3, Math.abs(lit - 0.3)));
  for (let i = 0; i < 3; i++) {
    const dark = paint.dark[i] ?? 0;
    const tone = dark + ((paint.base[i] ?? 0) - dark) * body * (1 - band);
    const top = paint.shine > 0.5 ? 255 : (paint.light[i] ?? 0);
    colors[at + i] = tone + (top - tone) * Math.min(1, gloss);
  }
};

/** Draws dark lines where a nearer solid ends, then makes each pixel the mean of its fine pixels. */
const shrink = (width: number, height: number, box: { left: number; top: number }, { shadow, scale }: View) => {
  const canvas = createCanvas(width, height);
  const g = canvas.getContext('2d');
  const image = g.createImageData(width, height);
  const w = width * fine;
  const h = height * fine;
  // Larger figures have thicker lines.
  const lineWidth = Math.round(fine * Math.max(1, scale * 0.45));
  // How much nearer the other solid must be.
  const leastStep = 1.6 * scale;
  const isNearer = (column: number, row: number, limit: number) => {
    if (column < 0 || column >= w || row < 0 || row >= h) return false;
    const at = row * w + column;
    return seen[at] === 1 && (depth[at] ?? 0) > limit;
  };
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      let [red, green, blue, alpha] = [0, 0, 0, 0];
      for (let row = y * fine; row < (y + 1) * fine; row++) {
        for (let column = x * fine; column < (x + 1) * fine; column++) {
          const at = row * w + column;
          const limit = (depth[at] ?? 0) + leastStep;
          const isOnLine =
            isNearer(column - lineWidth, row, limit) ||
            isNearer(column + lineWidth, row, limit) ||
            isNearer(column, row - lineWidth, limit) ||
            isNearer(column, row + lineWidth, limit);
          if (seen[at]) {
            const keep = isOnLine ? 0.42 : 1;
            red += (colors[at * 3] ?? 0) * keep + outline[0] * (1 - keep);
            green += (colors[at * 3 + 1] ?? 0) * keep + outline[1] * (1 - keep);
            blue += (colors[at * 3 + 2] ?? 0) * keep + outline[2] * (1 - keep);
            alpha++;
          } else if (isOnLine) {
            red += outline[0] * 0.8;
            green += outline[1] * 0.8;
            blue += outline[2] * 0.8;
            alpha += 0.8;
          }
        }
      }
      const figureAlpha = alpha / (fine * fine);
      const shadowAlpha = shadow ? shadowAt(x + 0.5 + box.left, y + 0.5 + box.top, shadow, scale) : 0;
      const wholeAlpha = figureAlpha + shadowAlpha * (1 - figureAlpha);
      if (wholeAlpha <= 0.004) continue;
      const at = (y * width + x) * 4;
      const part = 1 / (fine * fine * wholeAlpha);
      image.data[at] = red * part;
      image.data[at + 1] = green * part;
      image.data[at + 2] = blue * part;
      image.data[at + 3] = wholeAlpha * 255;
    }
  }
  g.putImageData(image, 0, 0);
  return canvas;
};

/** How dark the shadow on the ground is, from 0 to 1. */
const shadowAt = (x: number, y: number, shadow: readonly [number, number], scale: number) => {
  const distance = Math.hypot(x / (shadow[0] * scale), y / (shadow[1] * scale));
  return 0.36 * (1 - soft(0.45, 1, distance));
};
