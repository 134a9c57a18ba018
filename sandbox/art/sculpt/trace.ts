import { type Canvas, createCanvas } from '@napi-rs/canvas';
import { dot, type Field, type Form, type Point } from './form';
import { hall, type Lighting, shade, toKeyLight } from './light';
import type { Look } from './look';
import { spaceAround } from './space';

/** Forms that melt into one another and share one surface. */
export interface Piece {
  forms: readonly Form[];
  /** How far the forms melt into one another; 0 leaves sharp joints. */
  blend?: number;
  /** Height of small details of the surface, such as folds; at most `depth`. */
  relief?: Field;
  depth?: number;
  look: Look | ((x: number, y: number, z: number) => Look);
  /** Hides what is behind it without being drawn: the head under a layer of hair. */
  isUnseen?: boolean;
}

export interface Camera {
  /** Pixels for a unit of the model. */
  scale: number;
  /** Turns the model to the viewer's right, in radians. */
  turn?: number;
  /** How far the viewer looks down, in radians. */
  tilt?: number;
  lighting?: Lighting;
}

/** A piece as the viewer sees it. */
interface SeenPiece extends Piece {
  /** The middle of each form, from the viewer: x to the right, y up, z towards the viewer. */
  middles: readonly Point[];
}

/** Pictures are drawn this many times larger in both directions, which makes their edges smooth. */
const fine = 2;
/** Side of the squares, in fine pixels, for which the visible forms are looked up at once. */
const tile = 8;
const far = 1e9;

/** The distance to the nearest of the pieces, which `trace` needs for their shadows on themselves and one another. */
export const surroundings = (pieces: readonly Piece[]) => spaceAround(pieces.flatMap(({ forms }) => forms));

/** Draws pieces as a camera without perspective sees them. `foot` is the model's origin in the picture. */
export const trace = (pieces: readonly Piece[], camera: Camera, distanceToNearest = surroundings(pieces)) => {
  const view = viewOf(camera);
  const seen = pieces.map(
    (piece): SeenPiece => ({ ...piece, middles: piece.forms.map(({ middle }) => view.toViewer(middle)) }),
  );
  const box = boundsOf(seen, camera.scale);
  const width = box.right - box.left;
  const height = box.bottom - box.top;
  const w = width * fine;
  const h = height * fine;
  const film: Film = { w, h, depth: new Float32Array(w * h).fill(-far), color: new Float32Array(w * h * 3) };
  const scene: Scene = {
    view,
    distanceToNearest,
    toLight: view.toModel(...toKeyLight),
    lighting: camera.lighting ?? hall,
  };
  const step = 1 / (camera.scale * fine);
  const xAt = (column: number) => column * step + box.left / camera.scale;
  const yAt = (row: number) => -(row * step + box.top / camera.scale);
  const span = tile * step;
  const halfDiagonal = span * 0.71;
  for (let top = 0; top < h; top += tile)
    for (let left = 0; left < w; left += tile) {
      const middleX = xAt(left) + span / 2;
      const middleY = yAt(top) - span / 2;
      const parts = seen.flatMap((piece) => partsNear(piece, middleX, middleY, halfDiagonal));
      if (!parts.length) continue;
      const front = Math.max(...parts.map((part) => part.front));
      const back = Math.min(...parts.map((part) => part.back));
      for (let row = top; row < Math.min(h, top + tile); row++)
        for (let column = left; column < Math.min(w, left + tile); column++) {
          const hit = findSurface(parts, view, xAt(column + 0.5), yAt(row + 0.5), front, back);
          if (!hit || hit.piece.isUnseen) continue;
          const pixel = row * w + column;
          film.depth[pixel] = hit.depth;
          film.color.set(colorAt(hit, scene), pixel * 3);
        }
    }
  return { canvas: develop(film, width, height, camera.scale), foot: [-box.left, -box.top] as const };
};

type View = ReturnType<typeof viewOf>;

/** Turns places and directions between the model and the viewer. For the viewer, z is the depth. */
const viewOf = ({ turn = 0, tilt = 0 }: Camera) => {
  const cosTurn = Math.cos(turn);
  const sinTurn = Math.sin(turn);
  const cosTilt = Math.cos(tilt);
  const sinTilt = Math.sin(tilt);
  return {
    toViewer: ([x, y, z]: Point): Point => {
      const nearer = z * cosTurn - x * sinTurn;
      return [x * cosTurn + z * sinTurn, y * cosTilt - nearer * sinTilt, nearer * cosTilt + y * sinTilt];
    },
    toModel: (x: number, y: number, z: number): Point => {
      const nearer = z * cosTilt - y * sinTilt;
      return [x * cosTurn - nearer * sinTurn, y * cosTilt + z * sinTilt, nearer * cosTurn + x * sinTurn];
    },
  };
};

/** Where a point of the model lies in a picture, in pixels from the model's origin (`foot`); y runs down. */
export const project = (point: Point, camera: Camera): readonly [number, number] => {
  const [x, y] = viewOf(camera).toViewer(point);
  return [x * camera.scale, -y * camera.scale];
};

/** The part of the picture that the pieces fill, in pixels from the model's origin; y runs down. */
const boundsOf = (pieces: readonly SeenPiece[], scale: number) => {
  let left = far;
  let right = -far;
  let top = far;
  let bottom = -far;
  for (const { forms, middles, depth = 0 } of pieces)
    forms.forEach(({ reach }, i) => {
      const [x, y] = middles[i] ?? [0, 0];
      const r = reach + depth;
      left = Math.min(left, x - r);
      right = Math.max(right, x + r);
      top = Math.min(top, -y - r);
      bottom = Math.max(bottom, r - y);
    });
  return {
    left: Math.floor(left * scale) - 2,
    right: Math.ceil(right * scale) + 2,
    top: Math.floor(top * scale) - 2,
    bottom: Math.ceil(bottom * scale) + 2,
  };
};

/** Some forms of a piece, and the depths between which they lie. `front` is nearer to the viewer, so it is greater. */
interface Part {
  piece: Piece;
  forms: readonly Form[];
  front: number;
  back: number;
}

/** The forms of a piece that can be seen within `around` of a point of the picture; nothing if there are none. */
const partsNear = (piece: SeenPiece, x: number, y: number, around: number): Part[] => {
  const more = (piece.blend ?? 0) + (piece.depth ?? 0) + around;
  let front = -far;
  let back = far;
  const forms = piece.forms.filter(({ reach }, i) => {
    const [middleX, middleY, middleZ] = piece.middles[i] ?? [0, 0, 0];
    const r = reach + more;
    if ((middleX - x) ** 2 + (middleY - y) ** 2 > r * r) return false;
    front = Math.max(front, middleZ + r);
    back = Math.min(back, middleZ - r);
    return true;
  });
  return forms.length ? [{ piece, forms, front, back }] : [];
};

/** How far a point is from the surface that the forms share. */
const distanceTo = ({ piece, forms }: Pick<Part, 'piece' | 'forms'>, x: number, y: number, z: number) => {
  const blend = piece.blend ?? 0;
  let nearest = far;
  for (const form of forms) {
    const distance = form.distance(x, y, z);
    if (blend > 0) {
      const overlap = Math.max(0, blend - Math.abs(nearest - distance)) / blend;
      nearest = Math.min(nearest, distance) - overlap * overlap * blend * 0.25;
    } else if (distance < nearest) nearest = distance;
  }
  // Farther away, the relief makes no difference yet.
  return piece.relief && nearest < 4 ? nearest - piece.relief(x, y, z) : nearest;
};

/** A point of a surface that the viewer sees. */
interface Hit {
  piece: Piece;
  forms: readonly Form[];
  /** In the model. */
  place: Point;
  /** Greater for points nearer to the viewer. */
  depth: number;
}

/**
 * Looks straight into the picture at (x, y), from the depth `front` to `back`. It goes on by the distance to the
 * nearest part, again and again, until it arrives at a surface.
 */
const findSurface = (
  parts: readonly Part[],
  view: View,
  x: number,
  y: number,
  front: number,
  back: number,
): Hit | undefined => {
  const [startX, startY, startZ] = view.toModel(x, y, 0);
  const [towardsX, towardsY, towardsZ] = view.toModel(0, 0, 1);
  let depth = front;
  for (let i = 0; i < 90 && depth > back; i++) {
    const px = startX + towardsX * depth;
    const py = startY + towardsY * depth;
    const pz = startZ + towardsZ * depth;
    let distance = far;
    let nearest: Part | undefined;
    for (const part of parts) {
      const beforePart = depth - part.front;
      if (beforePart > distance || depth < part.back) continue;
      const toPart = depth > part.front + 0.5 ? beforePart : distanceTo(part, px, py, pz);
      if (toPart < distance) {
        distance = toPart;
        nearest = part;
      }
    }
    if (distance < 0.03 && nearest) return { piece: nearest.piece, forms: nearest.forms, place: [px, py, pz], depth };
    // Blended forms and reliefs are sometimes nearer than their distance says, so the steps are a little shorter.
    // Where the distance of every part is NaN, the step is fixed.
    depth -= nearest ? Math.max(0.02, distance * 0.85) : 1.02;
  }
  return undefined;
};

/** What all points of a picture have in common. */
interface Scene {
  view: View;
  distanceToNearest: Field;
  /** Towards the key light, in the model. */
  toLight: Point;
  lighting: Lighting;
}

const colorAt = (hit: Hit, { view, distanceToNearest, toLight, lighting }: Scene) => {
  const { piece, place } = hit;
  const [x, y, z] = place;
  // The distance grows fastest straight away from the surface. Four points around the place show that direction.
  const e = 0.12;
  const a = distanceTo(hit, x + e, y - e, z - e);
  const b = distanceTo(hit, x - e, y - e, z + e);
  const c = distanceTo(hit, x - e, y + e, z - e);
  const d = distanceTo(hit, x + e, y + e, z + e);
  const away: Point = [a - b - c + d, -a - b + c + d, -a + b - c + d];
  const [seenX, seenY, seenZ] = view.toViewer(away);
  const length = Math.hypot(seenX, seenY, seenZ) || 1;
  const seenNormal: Point = [seenX / length, seenY / length, seenZ / length];
  const out = 1 / length;
  const normal: Point = [away[0] * out, away[1] * out, away[2] * out];
  const isFacingLight = dot(seenNormal, toKeyLight) > 0;
  const exposure = {
    key: isFacingLight ? lightThrough(distanceToNearest, place, normal, toLight) : 0,
    around: openness(distanceToNearest, place, normal),
  };
  const look = typeof piece.look === 'function' ? piece.look(x, y, z) : piece.look;
  return shade(look, seenNormal, exposure, lighting);
};

/** 1 where nothing is near the surface, less in corners. */
const openness = (distanceToNearest: Field, [x, y, z]: Point, [nx, ny, nz]: Point) => {
  let closed = 0;
  for (const [step, weight] of [
    [1.6, 0.26],
    [3.6, 0.15],
    [7.5, 0.075],
  ] as const)
    closed += Math.max(0, step - distanceToNearest(x + nx * step, y + ny * step, z + nz * step)) * weight;
  return Math.max(0, 1 - closed);
};

/** How much of the key light comes through to a point, from 0 to 1. It is dimmed where it only just passes a form. */
const lightThrough = (distanceToNearest: Field, [x, y, z]: Point, [nx, ny, nz]: Point, [lx, ly, lz]: Point) => {
  let through = 1;
  let way = 2.4;
  for (let i = 0; i < 24 && way < 50; i++) {
    const distance = distanceToNearest(x + nx + lx * way, y + ny + ly * way, z + nz + lz * way);
    through = Math.min(through, (distance * 5) / way + 0.15);
    if (through <= 0.05) return 0;
    way += Math.max(1, distance);
  }
  return Math.min(1, Math.max(0, through));
};

interface Film {
  /** Width and height in fine pixels. */
  w: number;
  h: number;
  /** Depth of the surface in each fine pixel, or `-far` where nothing is. */
  depth: Float32Array;
  /** Three values for each fine pixel. */
  color: Float32Array;
}

const ink = [22, 12, 20] as const;

/** Draws dark lines where a nearer form ends, then makes each pixel the mean of its fine pixels. */
const develop = ({ w, h, depth, color }: Film, width: number, height: number, scale: number): Canvas => {
  const canvas = createCanvas(width, height);
  const g = canvas.getContext('2d');
  const image = g.createImageData(width, height);
  // How much nearer to the viewer a neighbour must be for a line.
  const leastStep = 2.2 + 1 / scale;
  const finePixels = fine * fine;
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const sum = [0, 0, 0];
      let covered = 0;
      for (let j = y * fine; j < (y + 1) * fine; j++)
        for (let i = x * fine; i < (x + 1) * fine; i++) {
          const at = j * w + i;
          const own = depth[at] ?? -far;
          const isBehind = (neighbour: number) => (depth[neighbour] ?? 0) > own + leastStep;
          const isLine =
            (i > 0 && isBehind(at - 1)) ||
            (i + 1 < w && isBehind(at + 1)) ||
            (j > 0 && isBehind(at - w)) ||
            (j + 1 < h && isBehind(at + w));
          const isEmpty = own === -far;
          if (isEmpty && !isLine) continue;
          const cover = isEmpty ? 0.85 : 1;
          // The rest of the colour is ink.
          let surfaceShare = isLine ? 0.35 : 1;
          if (isEmpty) surfaceShare = 0;
          covered += cover;
          for (let k = 0; k < 3; k++)
            sum[k] =
              (sum[k] ?? 0) + cover * ((color[at * 3 + k] ?? 0) * surfaceShare + (ink[k] ?? 0) * (1 - surfaceShare));
        }
      if (!covered) continue;
      const o = (y * width + x) * 4;
      for (let k = 0; k < 3; k++) image.data[o + k] = (sum[k] ?? 0) / covered;
      image.data[o + 3] = (covered / finePixels) * 255;
    }
  g.putImageData(image, 0, 0);
  return canvas;
};
