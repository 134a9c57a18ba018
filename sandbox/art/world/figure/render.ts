import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { smoothstep } from '../../kit/interpolation';
import type { Material, Point, Solid } from './solid';

/** How far the camera looks down at the ground. */
const CAMERA_TILT_RADIANS = 0.5;
const CAMERA_TILT_COS = Math.cos(CAMERA_TILT_RADIANS);
const CAMERA_TILT_SIN = Math.sin(CAMERA_TILT_RADIANS);
/** From the upper left, above the viewer's shoulder. */
const directionToLight: Vector = { x: -0.46, y: 0.66, z: 0.59 };
/** Each pixel is the mean of this many samples across and as many down. */
const SUPERSAMPLING = 2;
const SAMPLES_PER_PIXEL = SUPERSAMPLING ** 2;
const EMPTY_DEPTH = -1e9;

const outlineColor = [20, 12, 18] as const;
/** How much of a surface's own colour shows in the outlines on it. */
const SURFACE_SHARE_IN_OUTLINE = 0.42;
/** How opaque an outline is where it lies beside the model. */
const OUTER_OUTLINE_OPACITY = 0.8;

export interface RenderOptions {
  /** Where the model looks, in eighths of a turn: 0 is up the screen, then clockwise. Fractions are allowed. */
  dir: number;
  pixelsPerUnit: number;
  /** Radii of the shadow on the ground, in units of the model. */
  shadowRadii?: readonly [number, number];
  /** What hides the solids without being drawn: the body under a layer of clothes. */
  occluders?: readonly Solid[];
}

export interface ModelPicture {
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

const subtract = (a: Vector, b: Vector): Vector => ({ x: a.x - b.x, y: a.y - b.y, z: a.z - b.z });
const dot = (a: Vector, b: Vector) => a.x * b.x + a.y * b.y + a.z * b.z;

/** A solid as it lies on the screen, in pixels. */
interface ProjectedSolid {
  material: Material;
  /** False if it only hides what is behind it. */
  isVisible: boolean;
  a: Vector;
  radiusA: number;
  b: Vector;
  radiusB: number;
  /** The axis along which the solid is flattened, and how much space is stretched along it to make the solid round. */
  axis: Vector;
  stretch: number;
}

/** The part of the screen that a model fills, in pixels from its point [0, 0, 0]; y runs down. */
interface Bounds {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** What each sample shows, in rows from the upper left. The buffers are used again for the next model. */
let depthBuffer = new Float32Array(0);
/** Red, green and blue of each sample. */
let colorBuffer = new Float32Array(0);
/** 1 where a solid is seen, 0 where nothing is or only an occluder. */
let visibilityBuffer = new Uint8Array(0);

const resetBuffers = (sampleCount: number) => {
  if (depthBuffer.length < sampleCount) {
    depthBuffer = new Float32Array(sampleCount);
    colorBuffer = new Float32Array(sampleCount * 3);
    visibilityBuffer = new Uint8Array(sampleCount);
  }
  depthBuffer.fill(EMPTY_DEPTH, 0, sampleCount);
  visibilityBuffer.fill(0, 0, sampleCount);
};

/** Draws solids with a depth buffer: each sample shows the nearest one. */
export const renderSolids = (solids: readonly Solid[], options: RenderOptions): ModelPicture => {
  const { dir, pixelsPerUnit, occluders = [] } = options;
  const rotate = createRotation(dir);
  const projectedSolids = [
    ...occluders.map((solid) => projectSolid(solid, rotate, pixelsPerUnit, { isVisible: false })),
    ...solids.map((solid) => projectSolid(solid, rotate, pixelsPerUnit, { isVisible: true })),
  ];
  const bounds = measureBounds(projectedSolids, options);
  const width = bounds.right - bounds.left;
  const height = bounds.bottom - bounds.top;
  resetBuffers(width * height * SAMPLES_PER_PIXEL);
  for (const solid of projectedSolids) rasterizeSolid(solid, bounds);
  return { canvas: createPictureFromBuffers(bounds, options), foot: [-bounds.left, -bounds.top] };
};

type Rotation = (point: Point) => Vector;

/** Turns the model to its direction, and then towards the camera, which looks down at it. */
const createRotation = (dir: number): Rotation => {
  const yaw = (dir * Math.PI) / 4;
  const sin = Math.sin(yaw);
  const cos = Math.cos(yaw);
  return ([right, forward, up]) => {
    const towardsCamera = sin * right - cos * forward;
    return {
      x: cos * right + sin * forward,
      y: up * CAMERA_TILT_COS - towardsCamera * CAMERA_TILT_SIN,
      z: towardsCamera * CAMERA_TILT_COS + up * CAMERA_TILT_SIN,
    };
  };
};

const projectSolid = (
  solid: Solid,
  rotate: Rotation,
  pixelsPerUnit: number,
  { isVisible }: Pick<ProjectedSolid, 'isVisible'>,
): ProjectedSolid => {
  const projectPoint = (point: Point): Vector => {
    const { x, y, z } = rotate(point);
    return { x: x * pixelsPerUnit, y: y * pixelsPerUnit, z: z * pixelsPerUnit };
  };
  return {
    material: solid.material,
    isVisible,
    a: projectPoint(solid.a),
    radiusA: solid.radiusA * pixelsPerUnit,
    b: projectPoint(solid.b),
    radiusB: solid.radiusB * pixelsPerUnit,
    axis: solid.flattening ? rotate(solid.flattening.axis) : { x: 0, y: 0, z: 1 },
    stretch: solid.flattening ? 1 / solid.flattening.factor - 1 : 0,
  };
};

/** The bounds of all visible solids and of the shadow, with a margin for the outlines. */
const measureBounds = (solids: readonly ProjectedSolid[], { shadowRadii, pixelsPerUnit }: RenderOptions): Bounds => {
  const margin = 2;
  let [left, top, right, bottom] = [0, 0, 1, 1];
  if (shadowRadii) {
    right = shadowRadii[0] * pixelsPerUnit;
    bottom = shadowRadii[1] * pixelsPerUnit;
    left = -right;
    top = -bottom;
  }
  for (const { isVisible, a, radiusA, b, radiusB } of solids) {
    if (!isVisible) continue;
    left = Math.min(left, a.x - radiusA, b.x - radiusB);
    right = Math.max(right, a.x + radiusA, b.x + radiusB);
    top = Math.min(top, -a.y - radiusA, -b.y - radiusB);
    bottom = Math.max(bottom, -a.y + radiusA, -b.y + radiusB);
  }
  return {
    left: Math.floor(left) - margin,
    top: Math.floor(top) - margin,
    right: Math.ceil(right) + margin,
    bottom: Math.ceil(bottom) + margin,
  };
};

/** Sends a ray through each sample at the solid, and writes the sample to the buffers if nothing nearer is there. */
const rasterizeSolid = (solid: ProjectedSolid, { left, top, right, bottom }: Bounds) => {
  const { a, radiusA, b, radiusB, material, isVisible } = solid;
  const columns = (right - left) * SUPERSAMPLING;
  const rows = (bottom - top) * SUPERSAMPLING;
  const firstColumn = Math.max(0, Math.floor((Math.min(a.x - radiusA, b.x - radiusB) - left) * SUPERSAMPLING));
  const endColumn = Math.min(columns, Math.ceil((Math.max(a.x + radiusA, b.x + radiusB) - left) * SUPERSAMPLING));
  const firstRow = Math.max(0, Math.floor((Math.min(-a.y - radiusA, -b.y - radiusB) - top) * SUPERSAMPLING));
  const endRow = Math.min(rows, Math.ceil((Math.max(-a.y + radiusA, -b.y + radiusB) - top) * SUPERSAMPLING));
  const cone = createStretchedCone(solid);
  for (let row = firstRow; row < endRow; row++) {
    const y = -((row + 0.5) / SUPERSAMPLING + top);
    for (let column = firstColumn; column < endColumn; column++) {
      const x = (column + 0.5) / SUPERSAMPLING + left;
      const rayStart = subtract(stretchAlongAxis(solid, { x, y, z: 0 }), cone.a);
      const hit = intersectCone(cone, rayStart);
      if (!hit) continue;
      const sample = row * columns + column;
      const depth = -hit.distance / cone.rayStretch;
      if (depth <= (depthBuffer[sample] ?? 0)) continue;
      depthBuffer[sample] = depth;
      visibilityBuffer[sample] = isVisible ? 1 : 0;
      if (isVisible) shadeSample(sample, material, stretchAlongAxis(solid, hit.normal));
    }
  }
};

/**
 * Rays meet a flattened solid in a space that is stretched along its axis until the solid is round. Gives the place of
 * a point or direction in that space.
 */
const stretchAlongAxis = ({ axis, stretch }: ProjectedSolid, vector: Vector): Vector => {
  const shift = dot(vector, axis) * stretch;
  return { x: vector.x + axis.x * shift, y: vector.y + axis.y * shift, z: vector.z + axis.z * shift };
};

/** A solid as a round cone in its stretched space (`stretchAlongAxis`), with all that is the same for each ray. */
const createStretchedCone = (solid: ProjectedSolid) => {
  const { radiusA, radiusB } = solid;
  const a = stretchAlongAxis(solid, solid.a);
  const line = subtract(stretchAlongAxis(solid, solid.b), a);
  const awayFromViewer = stretchAlongAxis(solid, { x: 0, y: 0, z: -1 });
  const rayStretch = Math.hypot(awayFromViewer.x, awayFromViewer.y, awayFromViewer.z);
  const ray: Vector = {
    x: awayFromViewer.x / rayStretch,
    y: awayFromViewer.y / rayStretch,
    z: awayFromViewer.z / rayStretch,
  };
  const taper = radiusA - radiusB;
  const squaredLength = dot(line, line);
  const lineDotRay = dot(line, ray);
  const squaredSlantLength = squaredLength - taper * taper;
  const quadraticCoefficient = squaredSlantLength - lineDotRay * lineDotRay;
  // There is no side if one end lies within the other, or if the rays run along it.
  const hasSide = squaredSlantLength > 1e-6 && Math.abs(quadraticCoefficient) > 1e-6;
  return {
    a,
    radiusA,
    radiusB,
    line,
    ray,
    rayStretch,
    taper,
    squaredLength,
    lineDotRay,
    squaredSlantLength,
    quadraticCoefficient,
    hasSide,
  };
};
type StretchedCone = ReturnType<typeof createStretchedCone>;

interface Hit {
  distance: number;
  /** Points out of the surface, with any length. */
  normal: Vector;
}

/** Where a ray first meets the cone. `start` is the ray's start, seen from the cone's end `a`. */
const intersectCone = (cone: StretchedCone, start: Vector): Hit | undefined => {
  const { radiusA, radiusB, line, ray, taper, squaredLength, lineDotRay, squaredSlantLength, quadraticCoefficient } =
    cone;
  if (cone.hasSide) {
    // quadraticCoefficient · distance² + 2 · halfLinearCoefficient · distance + constantTerm = 0 at the cone's side.
    const lineDotStart = dot(line, start);
    const halfLinearCoefficient =
      squaredSlantLength * dot(ray, start) - lineDotStart * lineDotRay + lineDotRay * taper * radiusA;
    const constantTerm =
      squaredSlantLength * dot(start, start) -
      lineDotStart * lineDotStart +
      lineDotStart * taper * radiusA * 2 -
      squaredLength * radiusA * radiusA;
    const discriminant = halfLinearCoefficient * halfLinearCoefficient - constantTerm * quadraticCoefficient;
    if (discriminant < 0) return undefined;
    const distance = (-Math.sqrt(discriminant) - halfLinearCoefficient) / quadraticCoefficient;
    const positionOnSide = lineDotStart - radiusA * taper + distance * lineDotRay;
    if (positionOnSide > 0 && positionOnSide < squaredSlantLength) {
      const normal: Vector = {
        x: squaredSlantLength * (start.x + distance * ray.x) - line.x * positionOnSide,
        y: squaredSlantLength * (start.y + distance * ray.y) - line.y * positionOnSide,
        z: squaredSlantLength * (start.z + distance * ray.z) - line.z * positionOnSide,
      };
      return { distance, normal };
    }
  }
  const hitA = intersectSphere(ray, start, radiusA);
  const hitB = intersectSphere(ray, subtract(start, line), radiusB);
  if (!hitA || !hitB) return hitA ?? hitB;
  return hitB.distance < hitA.distance ? hitB : hitA;
};

/** Where a ray first meets a sphere. `start` is the ray's start, seen from the sphere's centre. */
const intersectSphere = (ray: Vector, start: Vector, radius: number): Hit | undefined => {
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

/** Writes the colour of a surface that faces along `normal` to the colour buffer. */
const shadeSample = (sample: number, { dark, base, light, shininess }: Material, normal: Vector) => {
  const normalLength = Math.sqrt(dot(normal, normal)) || 1;
  /** From -1, turned away from the light, to 1, turned towards it. */
  const facing = dot(normal, directionToLight) / normalLength;
  const diffuse = smoothstep(-0.35, 0.55, facing);
  const highlight = Math.min(1, smoothstep(0.62 + shininess * 0.1, 1, facing) * (0.75 + shininess * 0.6));
  // Metal mirrors the dark ground in a band below its highlight.
  const darkBand = shininess * 0.45 * (1 - smoothstep(0, 0.3, Math.abs(facing - 0.3)));
  const isMetal = shininess > 0.5;
  for (let channel = 0; channel < 3; channel++) {
    const darkest = dark[channel] ?? 0;
    const color = darkest + ((base[channel] ?? 0) - darkest) * diffuse * (1 - darkBand);
    const brightest = isMetal ? 255 : (light[channel] ?? 0);
    colorBuffer[sample * 3 + channel] = color + (brightest - color) * highlight;
  }
};

/** Makes each pixel the mean of its samples, and adds the outlines and the shadow. */
const createPictureFromBuffers = (
  { left, top, right, bottom }: Bounds,
  { shadowRadii, pixelsPerUnit }: RenderOptions,
) => {
  const width = right - left;
  const height = bottom - top;
  const canvas = createCanvas(width, height);
  const g = canvas.getContext('2d');
  const image = g.createImageData(width, height);
  const isOnOutline = createOutlineTest(width * SUPERSAMPLING, height * SUPERSAMPLING, pixelsPerUnit);
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      const { red, green, blue, coverage } = sumSamples(x, y, width * SUPERSAMPLING, isOnOutline);
      const modelAlpha = coverage / SAMPLES_PER_PIXEL;
      const shadowAlpha = shadowRadii
        ? getShadowAlpha(x + 0.5 + left, y + 0.5 + top, shadowRadii[0] * pixelsPerUnit, shadowRadii[1] * pixelsPerUnit)
        : 0;
      const alpha = modelAlpha + shadowAlpha * (1 - modelAlpha);
      const isInvisible = alpha <= 0.004;
      if (isInvisible) continue;
      // The shadow is black: it adds nothing to the colours.
      const weight = 1 / (SAMPLES_PER_PIXEL * alpha);
      const pixel = (y * width + x) * 4;
      image.data[pixel] = red * weight;
      image.data[pixel + 1] = green * weight;
      image.data[pixel + 2] = blue * weight;
      image.data[pixel + 3] = alpha * 255;
    }
  }
  g.putImageData(image, 0, 0);
  return canvas;
};

type SampleTest = (column: number, row: number) => boolean;

/** Outlines run where a solid ends in front of something that is much further away. */
const createOutlineTest = (columns: number, rows: number, pixelsPerUnit: number): SampleTest => {
  // Larger models have thicker lines.
  const lineWidth = Math.round(SUPERSAMPLING * Math.max(1, pixelsPerUnit * 0.45));
  const minDepthDifference = 1.6 * pixelsPerUnit;
  const isNearerThan = (depth: number, column: number, row: number) => {
    if (column < 0 || column >= columns || row < 0 || row >= rows) return false;
    const sample = row * columns + column;
    return visibilityBuffer[sample] === 1 && (depthBuffer[sample] ?? 0) > depth;
  };
  return (column, row) => {
    const depth = (depthBuffer[row * columns + column] ?? 0) + minDepthDifference;
    return (
      isNearerThan(depth, column - lineWidth, row) ||
      isNearerThan(depth, column + lineWidth, row) ||
      isNearerThan(depth, column, row - lineWidth) ||
      isNearerThan(depth, column, row + lineWidth)
    );
  };
};

/** Adds up the colours of a pixel's samples, and how many of them the model covers. */
const sumSamples = (x: number, y: number, columns: number, isOnOutline: SampleTest) => {
  const [outlineRed, outlineGreen, outlineBlue] = outlineColor;
  let [red, green, blue, coverage] = [0, 0, 0, 0];
  for (let row = y * SUPERSAMPLING; row < (y + 1) * SUPERSAMPLING; row++) {
    for (let column = x * SUPERSAMPLING; column < (x + 1) * SUPERSAMPLING; column++) {
      const sample = row * columns + column;
      const hasOutline = isOnOutline(column, row);
      if (visibilityBuffer[sample]) {
        const surfaceShare = hasOutline ? SURFACE_SHARE_IN_OUTLINE : 1;
        red += (colorBuffer[sample * 3] ?? 0) * surfaceShare + outlineRed * (1 - surfaceShare);
        green += (colorBuffer[sample * 3 + 1] ?? 0) * surfaceShare + outlineGreen * (1 - surfaceShare);
        blue += (colorBuffer[sample * 3 + 2] ?? 0) * surfaceShare + outlineBlue * (1 - surfaceShare);
        coverage++;
      } else if (hasOutline) {
        red += outlineRed * OUTER_OUTLINE_OPACITY;
        green += outlineGreen * OUTER_OUTLINE_OPACITY;
        blue += outlineBlue * OUTER_OUTLINE_OPACITY;
        coverage += OUTER_OUTLINE_OPACITY;
      }
    }
  }
  return { red, green, blue, coverage };
};

/** How dark the shadow on the ground is at a point, from 0 to 1. All lengths are pixels, `x` and `y` from its centre. */
const getShadowAlpha = (x: number, y: number, radiusX: number, radiusY: number) => {
  const distance = Math.hypot(x / radiusX, y / radiusY);
  return 0.36 * (1 - smoothstep(0.45, 1, distance));
};
