/** A point of a model: x to the viewer's right, y up, z towards the viewer. People are modelled in centimetres. */
export type Point = readonly [x: number, y: number, z: number];

/** How far a point is from a surface; less than 0 inside. */
export type Field = (x: number, y: number, z: number) => number;

/** A body in space, and the ball that encloses it: `middle` is the centre of the ball, `reach` its radius. */
export interface Form {
  at: Field;
  middle: Point;
  reach: number;
}

export const add = (a: Point, b: Point, times = 1): Point => [
  a[0] + b[0] * times,
  a[1] + b[1] * times,
  a[2] + b[2] * times,
];
export const between = (a: Point, b: Point, t: number): Point => add(a, add(b, a, -1), t);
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

/** A round cone: balls of radius `ra` and `rb` around `a` and `b`, and all that lies between them. */
export const bone = (a: Point, ra: number, b: Point, rb: number): Form => {
  const [ax, ay, az] = a;
  const [bx, by, bz] = add(b, a, -1);
  const l2 = bx * bx + by * by + bz * bz || 1e-6;
  const rr = ra - rb;
  const a2 = l2 - rr * rr;
  const il2 = 1 / l2;
  const at: Field = (x, y, z) => {
    const px = x - ax;
    const py = y - ay;
    const pz = z - az;
    const along = px * bx + py * by + pz * bz;
    const rest = along - l2;
    const vx = px * l2 - bx * along;
    const vy = py * l2 - by * along;
    const vz = pz * l2 - bz * along;
    const x2 = vx * vx + vy * vy + vz * vz;
    const y2 = along * along * l2;
    const z2 = rest * rest * l2;
    const k = Math.sign(rr) * rr * rr * x2;
    if (Math.sign(rest) * a2 * z2 > k) return Math.sqrt(x2 + z2) * il2 - rb;
    if (Math.sign(along) * a2 * y2 < k) return Math.sqrt(x2 + y2) * il2 - ra;
    return (Math.sqrt(x2 * a2 * il2) + along * rr) * il2 - ra;
  };
  return { at, middle: between(a, b, 0.5), reach: Math.sqrt(l2) / 2 + Math.max(ra, rb) };
};

export const ball = (middle: Point, reach: number): Form => ({
  at: (x, y, z) => Math.hypot(x - middle[0], y - middle[1], z - middle[2]) - reach,
  middle,
  reach,
});

export type Station = readonly [...Point, radius: number];

/** A line of bones through points, each with its radius. */
export const limb = (...points: readonly Station[]): Form[] =>
  points.slice(1).flatMap(([x, y, z, r], i) => {
    const from = points[i];
    return from ? [bone([from[0], from[1], from[2]], from[3], [x, y, z], r)] : [];
  });

/** A limb without corners: it runs smoothly through its points. */
export const strand = (...points: readonly Station[]): Form[] => {
  const at = (i: number) => points[Math.min(points.length - 1, Math.max(0, i))] ?? [0, 0, 0, 0];
  const fine = 4;
  return limb(
    ...Array.from({ length: (points.length - 1) * fine + 1 }, (_, k): Station => {
      const i = Math.floor(k / fine);
      const t = (k % fine) / fine;
      const p = at(i - 1);
      const a = at(i);
      const b = at(i + 1);
      const n = at(i + 2);
      const value = (c: 0 | 1 | 2 | 3) =>
        a[c] +
        (t / 2) * (b[c] - p[c] + t * (2 * p[c] - 5 * a[c] + 4 * b[c] - n[c] + t * (3 * (a[c] - b[c]) + n[c] - p[c])));
      return [value(0), value(1), value(2), Math.max(0.1, value(3))];
    }),
  );
};

/** Where a turned form lies in the model: its own origin, and the directions of its own x and y. */
export interface Frame {
  origin: Point;
  right: Point;
  up: Point;
}

/** Places a form in the model, turned as `Frame` says; `size` stretches or flattens it along its own x, y and z. */
export const placed = (form: Form, { origin, right, up }: Frame, size: Point = [1, 1, 1]): Form => {
  const r = unit(right);
  const u = unit(add(up, r, -dot(up, r)));
  const f = cross(r, u);
  const [sx, sy, sz] = size;
  const least = Math.min(sx, sy, sz);
  const [mx, my, mz] = form.middle;
  return {
    at: (x, y, z) => {
      const px = x - origin[0];
      const py = y - origin[1];
      const pz = z - origin[2];
      return (
        form.at(
          (px * r[0] + py * r[1] + pz * r[2]) / sx,
          (px * u[0] + py * u[1] + pz * u[2]) / sy,
          (px * f[0] + py * f[1] + pz * f[2]) / sz,
        ) * least
      );
    },
    middle: add(add(add(origin, r, mx * sx), u, my * sy), f, mz * sz),
    reach: form.reach * Math.max(sx, sy, sz),
  };
};

/** A plate cut out along an outline. `thick` is half its thickness; within `sharp` of its edge it grows thinner. */
export const plate = (outline: readonly (readonly [number, number])[], thick: number, round = 0.4, sharp = 0): Form => {
  const count = outline.length;
  const xs = Float64Array.from(outline, ([x]) => x);
  const ys = Float64Array.from(outline, ([, y]) => y);
  const inPlane = (x: number, y: number) => {
    let best = Number.POSITIVE_INFINITY;
    let inside = false;
    for (let i = 0, j = count - 1; i < count; j = i++) {
      const xi = xs[i] as number;
      const yi = ys[i] as number;
      const ex = (xs[j] as number) - xi;
      const ey = (ys[j] as number) - yi;
      const wx = x - xi;
      const wy = y - yi;
      const t = Math.min(1, Math.max(0, (wx * ex + wy * ey) / (ex * ex + ey * ey || 1e-9)));
      const dx = wx - ex * t;
      const dy = wy - ey * t;
      best = Math.min(best, dx * dx + dy * dy);
      if (wy >= 0 !== y >= (ys[j] as number) && ex * wy < ey * wx === ey > 0) inside = !inside;
    }
    return inside ? -Math.sqrt(best) : Math.sqrt(best);
  };
  const middle: Point = [(Math.min(...xs) + Math.max(...xs)) / 2, (Math.min(...ys) + Math.max(...ys)) / 2, 0];
  const reach = Math.max(...outline.map(([x, y]) => Math.hypot(x - middle[0], y - middle[1]))) + thick;
  return {
    at: (x, y, z) => {
      const edge = inPlane(x, y) + round;
      const half = sharp > 0 ? thick * Math.min(1, Math.max(0.12, -edge / sharp)) : thick;
      const depth = Math.abs(z) - half + round;
      const out = Math.hypot(Math.max(edge, 0), Math.max(depth, 0)) + Math.min(0, Math.max(edge, depth)) - round;
      return sharp > 0 ? out * 0.8 : out;
    },
    middle,
    reach,
  };
};

/** A form with a distance function of its own. */
export const field = (middle: Point, reach: number, at: Field): Form => ({ at, middle, reach });

/** The part of a form that lies above a height. */
export const above = (form: Form, height: number): Form => ({
  ...form,
  at: (x, y, z) => Math.max(form.at(x, y, z), height - y),
});
