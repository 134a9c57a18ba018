import { type Canvas, createCanvas } from '@napi-rs/canvas';
import type { Field, Form, Point } from './form';
import { hall, key, type Lighting, shade } from './light';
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

interface Made extends Piece {
  places: readonly Point[];
}

const fine = 2;
const tile = 8;
const far = 1e9;

/** The distance to the nearest of the pieces, which `trace` needs for their shadows on themselves and one another. */
export const surroundings = (pieces: readonly Piece[]) => spaceAround(pieces.flatMap(({ forms }) => forms));

/** Draws pieces as a camera without perspective sees them. */
export const trace = (pieces: readonly Piece[], camera: Camera, near = surroundings(pieces)) => {
  const view = viewOf(camera);
  const make = (piece: Piece): Made => ({ ...piece, places: piece.forms.map(({ middle }) => view.see(middle)) });
  const shown = pieces.map(make);
  const box = boundsOf(shown, camera.scale);
  const width = box.right - box.left;
  const height = box.bottom - box.top;
  const w = width * fine;
  const h = height * fine;
  const film = { w, h, depth: new Float32Array(w * h).fill(-far), color: new Float32Array(w * h * 3) };
  const toLight = view.back(...key);
  const step = 1 / (camera.scale * fine);
  for (let top = 0; top < h; top += tile)
    for (let left = 0; left < w; left += tile) {
      const x0 = left * step + box.left / camera.scale;
      const y0 = -(top * step + box.top / camera.scale);
      const span = tile * step;
      const parts = shown.flatMap((piece) => partsNear(piece, x0 + span / 2, y0 - span / 2, span * 0.71));
      if (!parts.length) continue;
      const start = Math.max(...parts.map((part) => part.front));
      const end = Math.min(...parts.map((part) => part.back));
      for (let row = top; row < Math.min(h, top + tile); row++)
        for (let column = left; column < Math.min(w, left + tile); column++) {
          const x = (column + 0.5) * step + box.left / camera.scale;
          const y = -((row + 0.5) * step + box.top / camera.scale);
          const hit = march(parts, view, x, y, start, end);
          if (hit && !hit.piece.isUnseen)
            paint(film, row * w + column, hit, near, view, toLight, camera.lighting ?? hall);
        }
    }
  return { canvas: develop(film, width, height, camera.scale), foot: [-box.left, -box.top] as const };
};

type View = ReturnType<typeof viewOf>;

const viewOf = ({ turn = 0, tilt = 0 }: Camera) => {
  const c = Math.cos(turn);
  const s = Math.sin(turn);
  const d = Math.cos(tilt);
  const e = Math.sin(tilt);
  return {
    /** From the model to the viewer. */
    see: ([x, y, z]: Point): Point => {
      const nearer = z * c - x * s;
      return [x * c + z * s, y * d - nearer * e, nearer * d + y * e];
    },
    /** From the viewer to the model. */
    back: (x: number, y: number, z: number): Point => {
      const nearer = z * d - y * e;
      return [x * c - nearer * s, y * d + z * e, nearer * c + x * s];
    },
  };
};

/** Where a point of the model lies in a picture, in pixels from the model's origin (`foot`); y runs down. */
export const project = (point: Point, camera: Camera): readonly [number, number] => {
  const [x, y] = viewOf(camera).see(point);
  return [x * camera.scale, -y * camera.scale];
};

const boundsOf = (pieces: readonly Made[], scale: number) => {
  let [left, right, top, bottom] = [far, -far, far, -far];
  for (const { forms, places, depth = 0 } of pieces)
    forms.forEach(({ reach }, i) => {
      const [x, y] = places[i] ?? [0, 0];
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

interface Part {
  piece: Piece;
  forms: readonly Form[];
  front: number;
  back: number;
}

/** The forms of a piece that can be seen in a small square of the picture, and between which depths they lie. */
const partsNear = (piece: Made, x: number, y: number, around: number): Part[] => {
  const more = (piece.blend ?? 0) + (piece.depth ?? 0) + around;
  let [front, back] = [-far, far];
  const forms = piece.forms.filter(({ reach }, i) => {
    const [px, py, pz] = piece.places[i] ?? [0, 0, 0];
    const r = reach + more;
    if ((px - x) ** 2 + (py - y) ** 2 > r * r) return false;
    front = Math.max(front, pz + r);
    back = Math.min(back, pz - r);
    return true;
  });
  return forms.length ? [{ piece, forms, front, back }] : [];
};

const distance = (piece: Piece, forms: readonly Form[], x: number, y: number, z: number) => {
  const k = piece.blend ?? 0;
  let d = far;
  for (const form of forms) {
    const one = form.at(x, y, z);
    if (k > 0) {
      const h = Math.max(0, k - Math.abs(d - one)) / k;
      d = Math.min(d, one) - h * h * k * 0.25;
    } else if (one < d) d = one;
  }
  return piece.relief && d < 4 ? d - piece.relief(x, y, z) : d;
};

interface Hit {
  piece: Piece;
  forms: readonly Form[];
  place: Point;
  z: number;
}

const march = (
  parts: readonly Part[],
  view: View,
  x: number,
  y: number,
  start: number,
  end: number,
): Hit | undefined => {
  const [ox, oy, oz] = view.back(x, y, 0);
  const [tx, ty, tz] = view.back(0, 0, 1);
  let z = start;
  for (let i = 0; i < 90 && z > end; i++) {
    const px = ox + tx * z;
    const py = oy + ty * z;
    const pz = oz + tz * z;
    let nearest = far;
    let found: Part | undefined;
    for (const part of parts) {
      if (z - part.front > nearest || z < part.back) continue;
      const d = z > part.front + 0.5 ? z - part.front : distance(part.piece, part.forms, px, py, pz);
      if (d < nearest) {
        nearest = d;
        found = part;
      }
    }
    if (nearest < 0.03 && found) return { piece: found.piece, forms: found.forms, place: [px, py, pz], z };
    if (!found) z -= 1;
    z -= Math.max(0.02, nearest === far ? 0 : nearest * 0.85);
  }
  return undefined;
};

interface Film {
  w: number;
  h: number;
  depth: Float32Array;
  color: Float32Array;
}

const paint = (
  film: Film,
  at: number,
  { piece, forms, place: [x, y, z], z: depth }: Hit,
  near: Field,
  view: View,
  toLight: Point,
  lighting: Lighting,
) => {
  const e = 0.12;
  const a = distance(piece, forms, x + e, y - e, z - e);
  const b = distance(piece, forms, x - e, y - e, z + e);
  const c = distance(piece, forms, x - e, y + e, z - e);
  const d = distance(piece, forms, x + e, y + e, z + e);
  const model: Point = [a - b - c + d, -a - b + c + d, -a + b - c + d];
  const [nx, ny, nz] = view.see(model);
  const length = Math.hypot(nx, ny, nz) || 1;
  const sx = nx / length;
  const sy = ny / length;
  const sz = nz / length;
  const out = 1 / length;
  const place: Point = [x, y, z];
  const normal: Point = [model[0] * out, model[1] * out, model[2] * out];
  const open = openness(near, place, normal);
  const facing = sx * key[0] + sy * key[1] + sz * key[2];
  const sun = facing > 0 ? shadow(near, place, normal, toLight) : 0;
  const look = typeof piece.look === 'function' ? piece.look(x, y, z) : piece.look;
  shade(look, sx, sy, sz, open, sun, lighting, film.color, at * 3);
  film.depth[at] = depth;
};

/** 1 where nothing is near the surface, less in corners. */
const openness = (near: Field, [x, y, z]: Point, [nx, ny, nz]: Point) => {
  let closed = 0;
  for (const [step, weight] of [
    [1.6, 0.26],
    [3.6, 0.15],
    [7.5, 0.075],
  ] as const)
    closed += Math.max(0, step - near(x + nx * step, y + ny * step, z + nz * step)) * weight;
  return Math.max(0, 1 - closed);
};

/** How much of the front light comes through to a point. */
const shadow = (near: Field, [x, y, z]: Point, [nx, ny, nz]: Point, [lx, ly, lz]: Point) => {
  let through = 1;
  let t = 2.4;
  for (let i = 0; i < 24 && t < 50; i++) {
    const d = near(x + nx + lx * t, y + ny + ly * t, z + nz + lz * t);
    through = Math.min(through, (d * 5) / t + 0.15);
    if (through <= 0.05) return 0;
    t += Math.max(1, d);
  }
  return Math.min(1, Math.max(0, through));
};

const ink = [22, 12, 20] as const;

/** Draws dark lines where a nearer form ends, then makes each pixel the mean of its fine pixels. */
const develop = ({ w, h, depth, color }: Film, width: number, height: number, scale: number): Canvas => {
  const canvas = createCanvas(width, height);
  const g = canvas.getContext('2d');
  const image = g.createImageData(width, height);
  const step = 2.2 + 1 / scale;
  const reach = 1;
  const part = 1 / (fine * fine);
  for (let y = 0; y < height; y++)
    for (let x = 0; x < width; x++) {
      const sum = [0, 0, 0];
      let alpha = 0;
      for (let j = y * fine; j < (y + 1) * fine; j++)
        for (let i = x * fine; i < (x + 1) * fine; i++) {
          const at = j * w + i;
          const own = depth[at] ?? -far;
          const limit = own + step;
          const behind =
            (i >= reach && (depth[at - reach] ?? 0) > limit) ||
            (i + reach < w && (depth[at + reach] ?? 0) > limit) ||
            (j >= reach && (depth[at - reach * w] ?? 0) > limit) ||
            (j + reach < h && (depth[at + reach * w] ?? 0) > limit);
          const cover = own > -far ? 1 : behind ? 0.85 : 0;
          if (!cover) continue;
          const keep = own === -far ? 0 : behind ? 0.35 : 1;
          alpha += cover;
          for (let k = 0; k < 3; k++)
            sum[k] = (sum[k] ?? 0) + cover * ((color[at * 3 + k] ?? 0) * keep + (ink[k] ?? 0) * (1 - keep));
        }
      if (!alpha) continue;
      const o = (y * width + x) * 4;
      for (let k = 0; k < 3; k++) image.data[o + k] = (sum[k] ?? 0) / alpha;
      image.data[o + 3] = alpha * part * 255;
    }
  g.putImageData(image, 0, 0);
  return canvas;
};
