import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { clamp } from '../kit/interpolation';
import { dot, normalize } from '../kit/vector';
import { createDistanceGrid } from './distance-grid';
import { directionToKeyLight, type Exposure, type Lighting, nightHallLighting, shadeSurface } from './light';
import type { Material } from './material';
import type { Point, ScalarField, Shape } from './shape';

/** Shapes that blend into one another and share one surface. */
export interface ModelPart {
  shapes: readonly Shape[];
  /** How far the shapes blend into one another; 0 leaves sharp joints. */
  blendRadius?: number;
  /** Height of small details of the surface, such as folds; at most `maxRelief`. */
  relief?: ScalarField;
  maxRelief?: number;
  material: Material | ((x: number, y: number, z: number) => Material);
  /** Hides what is behind it without being drawn: the head under a layer of hair. */
  isOccluderOnly?: boolean;
}

export interface Camera {
  pixelsPerUnit: number;
  /** Turns the model to the viewer's right, in radians. */
  yaw?: number;
  /** How far the viewer looks down, in radians. */
  tilt?: number;
  lighting?: Lighting;
}

interface ViewedPart extends ModelPart {
  /** The centre of each shape, from the viewer: x to the right, y up, z towards the viewer. */
  viewedCenters: readonly Point[];
}

/** Samples for each pixel in both directions. Their mean makes the edges smooth. */
const SUPERSAMPLING = 2;
/** Side of the squares, in samples, for which the visible shapes are looked up at once. */
const TILE_SIZE = 8;
/** Depth of a sample where nothing is seen. */
const EMPTY_DEPTH = Number.NEGATIVE_INFINITY;

/** The distance to the nearest of the parts, which `renderModel` needs for the shadows that they cast. */
export const createDistanceField = (parts: readonly ModelPart[]) =>
  createDistanceGrid(parts.flatMap(({ shapes }) => shapes));

/** Draws a model as a camera without perspective sees it. `foot` is the model's origin in the picture. */
export const renderModel = (
  parts: readonly ModelPart[],
  camera: Camera,
  distanceField = createDistanceField(parts),
) => {
  const { pixelsPerUnit, lighting = nightHallLighting } = camera;
  const view = createView(camera);
  const viewedParts = parts.map(
    (part): ViewedPart => ({ ...part, viewedCenters: part.shapes.map(({ center }) => view.toViewer(center)) }),
  );
  const bounds = computePictureBounds(viewedParts, pixelsPerUnit);
  const samples = createSampleBuffer(bounds.right - bounds.left, bounds.bottom - bounds.top);
  const { columns, rows } = samples;
  const scene: Scene = { view, distanceField, directionToLight: view.toModel(...directionToKeyLight), lighting };
  const sampleSize = 1 / (pixelsPerUnit * SUPERSAMPLING);
  const xAt = (column: number) => column * sampleSize + bounds.left / pixelsPerUnit;
  const yAt = (row: number) => -(row * sampleSize + bounds.top / pixelsPerUnit);
  const tileSize = TILE_SIZE * sampleSize;
  const halfTileDiagonal = tileSize * 0.71;
  for (let top = 0; top < rows; top += TILE_SIZE)
    for (let left = 0; left < columns; left += TILE_SIZE) {
      const centerX = xAt(left) + tileSize / 2;
      const centerY = yAt(top) - tileSize / 2;
      const groups = viewedParts.flatMap((part) => findShapesNear(part, centerX, centerY, halfTileDiagonal));
      if (!groups.length) continue;
      const frontDepth = Math.max(...groups.map((group) => group.frontDepth));
      const backDepth = Math.min(...groups.map((group) => group.backDepth));
      for (let row = top; row < Math.min(rows, top + TILE_SIZE); row++)
        for (let column = left; column < Math.min(columns, left + TILE_SIZE); column++) {
          const hit = castRay(groups, view, xAt(column + 0.5), yAt(row + 0.5), frontDepth, backDepth);
          if (!hit || hit.part.isOccluderOnly) continue;
          const index = row * columns + column;
          samples.depths[index] = hit.depth;
          samples.colors.set(computeSurfaceColor(hit, scene), index * 3);
        }
    }
  return { canvas: drawSamples(samples, pixelsPerUnit), foot: [-bounds.left, -bounds.top] as const };
};

type View = ReturnType<typeof createView>;

/** Turns points and directions between the model and the viewer. For the viewer, z is the depth. */
const createView = ({ yaw = 0, tilt = 0 }: Camera) => {
  const cosYaw = Math.cos(yaw);
  const sinYaw = Math.sin(yaw);
  const cosTilt = Math.cos(tilt);
  const sinTilt = Math.sin(tilt);
  return {
    toViewer: ([x, y, z]: Point): Point => {
      const untiltedDepth = z * cosYaw - x * sinYaw;
      return [x * cosYaw + z * sinYaw, y * cosTilt - untiltedDepth * sinTilt, untiltedDepth * cosTilt + y * sinTilt];
    },
    toModel: (x: number, y: number, z: number): Point => {
      const untiltedDepth = z * cosTilt - y * sinTilt;
      return [x * cosYaw - untiltedDepth * sinYaw, y * cosTilt + z * sinTilt, untiltedDepth * cosYaw + x * sinYaw];
    },
  };
};

/** Where a point of the model lies in a picture, in pixels from the model's origin (`foot`); y runs down. */
export const projectPoint = (point: Point, camera: Camera): readonly [x: number, y: number] => {
  const [x, y] = createView(camera).toViewer(point);
  return [x * camera.pixelsPerUnit, -y * camera.pixelsPerUnit];
};

/** Empty pixels around the model. */
const PICTURE_MARGIN = 2;

/** The rectangle that the parts fill in the picture, in pixels from the model's origin; y runs down. */
const computePictureBounds = (parts: readonly ViewedPart[], pixelsPerUnit: number) => {
  let left = Number.POSITIVE_INFINITY;
  let right = Number.NEGATIVE_INFINITY;
  let top = Number.POSITIVE_INFINITY;
  let bottom = Number.NEGATIVE_INFINITY;
  for (const { shapes, viewedCenters, maxRelief = 0 } of parts)
    shapes.forEach(({ boundingRadius }, i) => {
      const [x, y] = viewedCenters[i] ?? [0, 0];
      const radius = boundingRadius + maxRelief;
      left = Math.min(left, x - radius);
      right = Math.max(right, x + radius);
      top = Math.min(top, -y - radius);
      bottom = Math.max(bottom, radius - y);
    });
  return {
    left: Math.floor(left * pixelsPerUnit) - PICTURE_MARGIN,
    right: Math.ceil(right * pixelsPerUnit) + PICTURE_MARGIN,
    top: Math.floor(top * pixelsPerUnit) - PICTURE_MARGIN,
    bottom: Math.ceil(bottom * pixelsPerUnit) + PICTURE_MARGIN,
  };
};

/** Some shapes of a part, and the depths between which they lie. The front is nearer to the viewer, so it is greater. */
interface ShapeGroup {
  part: ModelPart;
  shapes: readonly Shape[];
  frontDepth: number;
  backDepth: number;
}

/** The shapes of a part that can be seen within `radius` of a point of the picture; an empty array if none can. */
const findShapesNear = (part: ViewedPart, x: number, y: number, radius: number): ShapeGroup[] => {
  const margin = (part.blendRadius ?? 0) + (part.maxRelief ?? 0) + radius;
  let frontDepth = Number.NEGATIVE_INFINITY;
  let backDepth = Number.POSITIVE_INFINITY;
  const shapes = part.shapes.filter(({ boundingRadius }, i) => {
    const [centerX, centerY, centerZ] = part.viewedCenters[i] ?? [0, 0, 0];
    const visibleRadius = boundingRadius + margin;
    if ((centerX - x) ** 2 + (centerY - y) ** 2 > visibleRadius * visibleRadius) return false;
    frontDepth = Math.max(frontDepth, centerZ + visibleRadius);
    backDepth = Math.min(backDepth, centerZ - visibleRadius);
    return true;
  });
  return shapes.length ? [{ part, shapes, frontDepth, backDepth }] : [];
};

/**
 * The distance where those of all shapes are NaN, as beyond the top of a cone with a fractional exponent. It is finite,
 * because the difference of two such distances must be 0.
 */
const NO_SHAPE_DISTANCE = 1e9;

/** The signed distance of a point from the surface that the shapes of a part share. */
const distanceToSurface = ({ part, shapes }: Pick<ShapeGroup, 'part' | 'shapes'>, x: number, y: number, z: number) => {
  const { blendRadius = 0, relief } = part;
  let nearest = NO_SHAPE_DISTANCE;
  for (const shape of shapes) {
    const distance = shape.signedDistance(x, y, z);
    if (blendRadius > 0) {
      // A smooth minimum: where two shapes are about equally near, the surface fills the corner between them.
      const overlap = Math.max(0, blendRadius - Math.abs(nearest - distance)) / blendRadius;
      nearest = Math.min(nearest, distance) - overlap * overlap * blendRadius * 0.25;
    } else if (distance < nearest) nearest = distance;
  }
  // Farther away, the relief makes no difference yet.
  return relief && nearest < 4 ? nearest - relief(x, y, z) : nearest;
};

/** A point of a surface that the viewer sees. */
interface SurfaceHit {
  part: ModelPart;
  shapes: readonly Shape[];
  /** In the model. */
  point: Point;
  /** Greater for points nearer to the viewer. */
  depth: number;
}

const MAX_RAY_STEPS = 90;
/** A ray that is as near as this to a surface has hit it. */
const HIT_DISTANCE = 0.03;
/** Length of a ray's step where every distance is NaN (see `NO_SHAPE_DISTANCE`). */
const STEP_WITHOUT_DISTANCE = 1.02;

/**
 * Finds the surface that the viewer sees at (x, y) between two depths, which fall from front to back. The ray goes on
 * by the distance to the nearest shapes, again and again, until it arrives at a surface.
 */
const castRay = (
  groups: readonly ShapeGroup[],
  view: View,
  x: number,
  y: number,
  frontDepth: number,
  backDepth: number,
): SurfaceHit | undefined => {
  const [originX, originY, originZ] = view.toModel(x, y, 0);
  const [directionX, directionY, directionZ] = view.toModel(0, 0, 1);
  let depth = frontDepth;
  for (let step = 0; step < MAX_RAY_STEPS && depth > backDepth; step++) {
    const px = originX + directionX * depth;
    const py = originY + directionY * depth;
    const pz = originZ + directionZ * depth;
    let nearestDistance = NO_SHAPE_DISTANCE;
    let nearest: ShapeGroup | undefined;
    for (const group of groups) {
      const distanceToFront = depth - group.frontDepth;
      if (distanceToFront > nearestDistance || depth < group.backDepth) continue;
      const distance = depth > group.frontDepth + 0.5 ? distanceToFront : distanceToSurface(group, px, py, pz);
      if (distance < nearestDistance) {
        nearestDistance = distance;
        nearest = group;
      }
    }
    if (nearest && nearestDistance < HIT_DISTANCE)
      return { part: nearest.part, shapes: nearest.shapes, point: [px, py, pz], depth };
    // Blended shapes and reliefs are sometimes nearer than their distance says, so the steps are a little shorter.
    depth -= nearest ? Math.max(0.02, nearestDistance * 0.85) : STEP_WITHOUT_DISTANCE;
  }
  return undefined;
};

/** What all points of a picture have in common. */
interface Scene {
  view: View;
  distanceField: ScalarField;
  /** Towards the key light, in the model. */
  directionToLight: Point;
  lighting: Lighting;
}

/** The direction straight away from the surface, of any length: that in which the distance grows fastest. */
const computeGradient = (hit: SurfaceHit): Point => {
  const [x, y, z] = hit.point;
  // The distances of four points around the hit, the corners of a tetrahedron, show that direction.
  const offset = 0.12;
  const a = distanceToSurface(hit, x + offset, y - offset, z - offset);
  const b = distanceToSurface(hit, x - offset, y - offset, z + offset);
  const c = distanceToSurface(hit, x - offset, y + offset, z - offset);
  const d = distanceToSurface(hit, x + offset, y + offset, z + offset);
  return [a - b - c + d, -a - b + c + d, -a + b - c + d];
};

const computeSurfaceColor = (hit: SurfaceHit, { view, distanceField, directionToLight, lighting }: Scene) => {
  const { part, point } = hit;
  const gradient = computeGradient(hit);
  const normal = normalize(gradient);
  const viewedNormal = normalize(view.toViewer(gradient));
  const isFacingLight = dot(viewedNormal, directionToKeyLight) > 0;
  const exposure: Exposure = {
    keyLight: isFacingLight ? computeKeyLightExposure(distanceField, point, normal, directionToLight) : 0,
    ambientLight: computeAmbientExposure(distanceField, point, normal),
  };
  const material = typeof part.material === 'function' ? part.material(...point) : part.material;
  return shadeSurface(material, viewedNormal, exposure, lighting);
};

/** How much light from all around reaches a surface point: 1 where nothing is near, less in corners. */
const computeAmbientExposure = (distanceField: ScalarField, [x, y, z]: Point, [nx, ny, nz]: Point) => {
  let occlusion = 0;
  for (const [height, weight] of [
    [1.6, 0.26],
    [3.6, 0.15],
    [7.5, 0.075],
  ] as const)
    occlusion += Math.max(0, height - distanceField(x + nx * height, y + ny * height, z + nz * height)) * weight;
  return Math.max(0, 1 - occlusion);
};

/** A ray towards the light starts this far from its surface point, so that the surface doesn't shade itself. */
const SHADOW_START_DISTANCE = 2.4;
/** Shapes farther away cast no shadow on a point. */
const MAX_SHADOW_DISTANCE = 50;
const MAX_SHADOW_STEPS = 24;

/**
 * How much of the key light reaches a surface point, from 0 to 1. It is dimmed where it only just passes a shape, which
 * makes the edges of shadows soft.
 */
const computeKeyLightExposure = (
  distanceField: ScalarField,
  [x, y, z]: Point,
  [nx, ny, nz]: Point,
  [lightX, lightY, lightZ]: Point,
) => {
  let exposure = 1;
  let travelled = SHADOW_START_DISTANCE;
  for (let step = 0; step < MAX_SHADOW_STEPS && travelled < MAX_SHADOW_DISTANCE; step++) {
    const distance = distanceField(
      x + nx + lightX * travelled,
      y + ny + lightY * travelled,
      z + nz + lightZ * travelled,
    );
    exposure = Math.min(exposure, (distance * 5) / travelled + 0.15);
    if (exposure <= 0.05) return 0;
    travelled += Math.max(1, distance);
  }
  return clamp(exposure);
};

/** What is seen at each sample of a picture. */
interface SampleBuffer {
  columns: number;
  rows: number;
  /** Depth of the surface, or `EMPTY_DEPTH`. */
  depths: Float32Array;
  /** Red, green and blue of each sample. */
  colors: Float32Array;
}

/** Empty samples for a picture of the given size in pixels. */
const createSampleBuffer = (width: number, height: number): SampleBuffer => {
  const columns = width * SUPERSAMPLING;
  const rows = height * SUPERSAMPLING;
  return {
    columns,
    rows,
    depths: new Float32Array(columns * rows).fill(EMPTY_DEPTH),
    colors: new Float32Array(columns * rows * 3),
  };
};

const outlineColor = [22, 12, 20] as const;

/** Draws dark lines where a nearer shape ends, and makes each pixel the mean of its samples. */
const drawSamples = ({ columns, rows, depths, colors }: SampleBuffer, pixelsPerUnit: number): Canvas => {
  const width = columns / SUPERSAMPLING;
  const height = rows / SUPERSAMPLING;
  const canvas = createCanvas(width, height);
  const g = canvas.getContext('2d');
  const image = g.createImageData(width, height);
  // How much nearer to the viewer a neighbour must be for a line.
  const minDepthStep = 2.2 + 1 / pixelsPerUnit;
  const isOnOutline = (column: number, row: number) => {
    const index = row * columns + column;
    const limit = (depths[index] ?? EMPTY_DEPTH) + minDepthStep;
    const isNearer = (neighbour: number) => (depths[neighbour] ?? 0) > limit;
    return (
      (column > 0 && isNearer(index - 1)) ||
      (column + 1 < columns && isNearer(index + 1)) ||
      (row > 0 && isNearer(index - columns)) ||
      (row + 1 < rows && isNearer(index + columns))
    );
  };
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const colorSum = [0, 0, 0];
      let opacitySum = 0;
      for (let row = y * SUPERSAMPLING; row < (y + 1) * SUPERSAMPLING; row++)
        for (let column = x * SUPERSAMPLING; column < (x + 1) * SUPERSAMPLING; column++) {
          const index = row * columns + column;
          const isEmpty = depths[index] === EMPTY_DEPTH;
          const isOutline = isOnOutline(column, row);
          if (isEmpty && !isOutline) continue;
          const opacity = isEmpty ? 0.85 : 1;
          // The rest of the colour is that of the outline.
          let surfaceShare = isOutline ? 0.35 : 1;
          if (isEmpty) surfaceShare = 0;
          opacitySum += opacity;
          for (const channel of [0, 1, 2] as const) {
            const surfaceColor = colors[index * 3 + channel] ?? 0;
            const color = surfaceColor * surfaceShare + outlineColor[channel] * (1 - surfaceShare);
            colorSum[channel] = (colorSum[channel] ?? 0) + opacity * color;
          }
        }
      if (!opacitySum) continue;
      const offset = (y * width + x) * 4;
      for (let channel = 0; channel < 3; channel++)
        image.data[offset + channel] = (colorSum[channel] ?? 0) / opacitySum;
      image.data[offset + 3] = (opacitySum / SUPERSAMPLING ** 2) * 255;
    }
  g.putImageData(image, 0, 0);
  return canvas;
};
