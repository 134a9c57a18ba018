import { type Canvas, createCanvas } from '@napi-rs/canvas';
import type { Point, Solid } from './solid';

/** The camera looks down at the ground by half a radian. */
const rise = Math.cos(0.5);
const slope = Math.sin(0.5);
/** Towards the light: from the upper left, above the viewer's shoulder. */
const light = [-0.46, 0.66, 0.59] as const;
const fine = 2;
const outline = [20, 12, 18] as const;
const nothing = -1e9;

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

interface Shape {
  solid: Solid;
  drawn: boolean;
  ax: number;
  ay: number;
  az: number;
  bx: number;
  by: number;
  bz: number;
  ra: number;
  rb: number;
  sx: number;
  sy: number;
  sz: number;
  /** How much the space is stretched along the axis to make a pressed solid round again. */
  stretch: number;
}

let depth = new Float32Array(0);
let colors = new Float32Array(0);
let seen = new Uint8Array(0);

/** Draws solids with a depth buffer: each pixel shows the nearest one. */
export const render = (solids: readonly Solid[], view: View): Drawn => {
  const turn = turning(view);
  const shapes = [
    ...(view.hiddenBy ?? []).map((solid) => shapeOf(solid, turn, view.scale, false)),
    ...solids.map((solid) => shapeOf(solid, turn, view.scale, true)),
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
  depth.fill(nothing, 0, w * h);
  seen.fill(0, 0, w * h);
  for (const shape of shapes) fill(shape, box.left, box.top, w, h);
  return { canvas: shrink(width, height, box, view), foot: [-box.left, -box.top] };
};

type Turn = (point: Point) => [number, number, number];

/** From the model to the screen: x right, y up, z towards the viewer. */
const turning = ({ dir }: Pick<View, 'dir'>): Turn => {
  const yaw = (dir * Math.PI) / 4;
  const fx = Math.sin(yaw);
  const fy = -Math.cos(yaw);
  return ([right, forward, up]) => {
    const x = -fy * right + fx * forward;
    const near = fx * right + fy * forward;
    return [x, up * rise - near * slope, near * rise + up * slope];
  };
};

const shapeOf = (solid: Solid, turn: Turn, scale: number, drawn: boolean): Shape => {
  const [ax, ay, az] = turn(solid.a);
  const [bx, by, bz] = turn(solid.b);
  const [sx, sy, sz] = solid.flat ? turn(solid.flat.axis) : [0, 0, 1];
  return {
    solid,
    drawn,
    ax: ax * scale,
    ay: ay * scale,
    az: az * scale,
    bx: bx * scale,
    by: by * scale,
    bz: bz * scale,
    ra: solid.ra * scale,
    rb: solid.rb * scale,
    sx,
    sy,
    sz,
    stretch: solid.flat ? 1 / solid.flat.by - 1 : 0,
  };
};

const bounds = (shapes: readonly Shape[], { shadow, scale }: View) => {
  let [left, top, right, bottom] = shadow
    ? [-shadow[0] * scale, -shadow[1] * scale, shadow[0] * scale, shadow[1] * scale]
    : [0, 0, 1, 1];
  for (const s of shapes) {
    if (!s.drawn) continue;
    left = Math.min(left, s.ax - s.ra, s.bx - s.rb);
    right = Math.max(right, s.ax + s.ra, s.bx + s.rb);
    top = Math.min(top, -s.ay - s.ra, -s.by - s.rb);
    bottom = Math.max(bottom, -s.ay + s.ra, -s.by + s.rb);
  }
  return {
    left: Math.floor(left) - 2,
    top: Math.floor(top) - 2,
    right: Math.ceil(right) + 2,
    bottom: Math.ceil(bottom) + 2,
  };
};

/** Sends a ray through each fine pixel at a cone with two round ends and keeps the nearest hit. */
const fill = (s: Shape, left: number, top: number, w: number, h: number) => {
  const q = s.stretch;
  const along = (x: number, y: number, z: number) => (x * s.sx + y * s.sy + z * s.sz) * q;
  const ka = along(s.ax, s.ay, s.az);
  const pax = s.ax + s.sx * ka;
  const pay = s.ay + s.sy * ka;
  const paz = s.az + s.sz * ka;
  const kb = along(s.bx, s.by, s.bz);
  const pbx = s.bx + s.sx * kb;
  const pby = s.by + s.sy * kb;
  const pbz = s.bz + s.sz * kb;
  const kd = -s.sz * q;
  let [dx, dy, dz] = [s.sx * kd, s.sy * kd, -1 + s.sz * kd];
  const length = Math.hypot(dx, dy, dz);
  dx /= length;
  dy /= length;
  dz /= length;
  const cx = pbx - pax;
  const cy = pby - pay;
  const cz = pbz - paz;
  const { ra, rb } = s;
  const rr = ra - rb;
  const m0 = cx * cx + cy * cy + cz * cz;
  const m2 = cx * dx + cy * dy + cz * dz;
  const d2 = m0 - rr * rr;
  const k2 = d2 - m2 * m2;
  const hasSide = d2 > 1e-6 && Math.abs(k2) > 1e-6;

  const x0 = Math.max(0, Math.floor((Math.min(s.ax - ra, s.bx - rb) - left) * fine));
  const x1 = Math.min(w, Math.ceil((Math.max(s.ax + ra, s.bx + rb) - left) * fine));
  const y0 = Math.max(0, Math.floor((Math.min(-s.ay - ra, -s.by - rb) - top) * fine));
  const y1 = Math.min(h, Math.ceil((Math.max(-s.ay + ra, -s.by + rb) - top) * fine));
  for (let row = y0; row < y1; row++) {
    const y = -((row + 0.5) / fine + top);
    for (let column = x0; column < x1; column++) {
      const x = (column + 0.5) / fine + left;
      const k = (x * s.sx + y * s.sy) * q;
      const ox = x + s.sx * k - pax;
      const oy = y + s.sy * k - pay;
      const oz = s.sz * k - paz;
      const m1 = cx * ox + cy * oy + cz * oz;
      const m3 = dx * ox + dy * oy + dz * oz;
      const m5 = ox * ox + oy * oy + oz * oz;
      let t = Number.POSITIVE_INFINITY;
      let nx = 0;
      let ny = 0;
      let nz = 0;
      if (hasSide) {
        const k1 = d2 * m3 - m1 * m2 + m2 * rr * ra;
        const k0 = d2 * m5 - m1 * m1 + m1 * rr * ra * 2 - m0 * ra * ra;
        const inside = k1 * k1 - k0 * k2;
        if (inside < 0) continue;
        const hit = (-Math.sqrt(inside) - k1) / k2;
        const part = m1 - ra * rr + hit * m2;
        if (part > 0 && part < d2) {
          t = hit;
          nx = d2 * (ox + hit * dx) - cx * part;
          ny = d2 * (oy + hit * dy) - cy * part;
          nz = d2 * (oz + hit * dz) - cz * part;
        }
      }
      if (t === Number.POSITIVE_INFINITY) {
        const endA = m3 * m3 - m5 + ra * ra;
        if (endA > 0) {
          t = -m3 - Math.sqrt(endA);
          nx = ox + t * dx;
          ny = oy + t * dy;
          nz = oz + t * dz;
        }
        const ex = ox - cx;
        const ey = oy - cy;
        const ez = oz - cz;
        const m6 = dx * ex + dy * ey + dz * ez;
        const endB = m6 * m6 - (ex * ex + ey * ey + ez * ez) + rb * rb;
        if (endB > 0) {
          const hit = -m6 - Math.sqrt(endB);
          if (hit < t) {
            t = hit;
            nx = ex + t * dx;
            ny = ey + t * dy;
            nz = ez + t * dz;
          }
        }
        if (t === Number.POSITIVE_INFINITY) continue;
      }
      const at = row * w + column;
      const z = -t / length;
      if (z <= (depth[at] ?? 0)) continue;
      depth[at] = z;
      seen[at] = s.drawn ? 1 : 0;
      if (!s.drawn) continue;
      const kn = (nx * s.sx + ny * s.sy + nz * s.sz) * q;
      shade(at * 3, s.solid, nx + s.sx * kn, ny + s.sy * kn, nz + s.sz * kn);
    }
  }
};

const soft = (from: number, to: number, value: number) => {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)));
  return t * t * (3 - 2 * t);
};

const shade = (at: number, { paint }: Solid, nx: number, ny: number, nz: number) => {
  const length = Math.sqrt(nx * nx + ny * ny + nz * nz) || 1;
  const lit = (nx * light[0] + ny * light[1] + nz * light[2]) / length;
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
  const reach = Math.round(fine * Math.max(1, scale * 0.45));
  const edge = 1.6 * scale;
  for (let y = 0; y < height; y++) {
    for (let x = 0; x < width; x++) {
      let [red, green, blue, alpha] = [0, 0, 0, 0];
      for (let j = y * fine; j < (y + 1) * fine; j++) {
        for (let i = x * fine; i < (x + 1) * fine; i++) {
          const at = j * w + i;
          const z = (depth[at] ?? 0) + edge;
          const behind =
            (i >= reach && seen[at - reach] && (depth[at - reach] ?? 0) > z) ||
            (i + reach < w && seen[at + reach] && (depth[at + reach] ?? 0) > z) ||
            (j >= reach && seen[at - reach * w] && (depth[at - reach * w] ?? 0) > z) ||
            (j + reach < h && seen[at + reach * w] && (depth[at + reach * w] ?? 0) > z);
          if (seen[at]) {
            const keep = behind ? 0.42 : 1;
            red += (colors[at * 3] ?? 0) * keep + outline[0] * (1 - keep);
            green += (colors[at * 3 + 1] ?? 0) * keep + outline[1] * (1 - keep);
            blue += (colors[at * 3 + 2] ?? 0) * keep + outline[2] * (1 - keep);
            alpha++;
          } else if (behind) {
            red += outline[0] * 0.8;
            green += outline[1] * 0.8;
            blue += outline[2] * 0.8;
            alpha += 0.8;
          }
        }
      }
      const cover = alpha / (fine * fine);
      const under = shadow ? shade2d(x + 0.5 + box.left, y + 0.5 + box.top, shadow, scale) * (1 - cover) : 0;
      const whole = cover + under;
      if (whole <= 0.004) continue;
      const o = (y * width + x) * 4;
      const part = 1 / (fine * fine * whole);
      image.data[o] = red * part;
      image.data[o + 1] = green * part;
      image.data[o + 2] = blue * part;
      image.data[o + 3] = whole * 255;
    }
  }
  g.putImageData(image, 0, 0);
  return canvas;
};

const shade2d = (x: number, y: number, shadow: readonly [number, number], scale: number) => {
  const far = Math.hypot(x / (shadow[0] * scale), y / (shadow[1] * scale));
  return 0.36 * (1 - soft(0.45, 1, far));
};
